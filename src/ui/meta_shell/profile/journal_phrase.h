#pragma once

#include "engine/ui/label.h"
#include "ui/kit/sheet.h"

namespace UISystem {

/// What the player's bowler has to say, typed in letter by letter once for each ResetPhare.
class ProfileMenuContentTopJournal : public Component {
public:
    static Ref<ProfileMenuContentTopJournal> Add(SceneObject& parent, Kit::Box box);

    void ResetPhare();

    void Update() override;
    void OnDeactivated() override { Show(_lblPhrase->Written().size()); }

private:
    void Show(std::size_t letters);

    Handle<Engine::Label> _lblPhrase;
    float _seconds = 0;
    bool _isWhole = true;
};

}    // namespace UISystem
