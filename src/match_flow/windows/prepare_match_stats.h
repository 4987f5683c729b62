#pragma once

#include "ui/kit/pieces.h"

namespace UISystem {

/// What two players are good at, side by side. The better value of each line is green.
class PrepareMatchStats : public Component {
public:
    struct Figures {
        float WinRate = 0;
        std::uint64_t EquipRate = 0;
        double Charisma = 0;
    };
    static Ref<PrepareMatchStats> Add(SceneObject& parent, Kit::Box box);

    void Setup(const Figures& player, const Figures& opponent);

private:
    void AddLine(int line, std::string_view picture, std::string_view words);
    void Show(int line, const std::string& player, const std::string& opponent, int better);    // above 0: the player

    Handle<Label> _player[3], _opponent[3];
};

}    // namespace UISystem
