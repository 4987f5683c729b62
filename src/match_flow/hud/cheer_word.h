#pragma once

#include <string_view>
#include <vector>

#include "ui/kit/pieces.h"

namespace Game {

/// A short word in great letters on an arc. They fall in one after another, stay for a moment and fade.
class CheerWord : public Component {
public:
    static Ref<CheerWord> Add(SceneObject& parent, Kit::Box box);

    void Show(std::string_view word, const Kit::Tone& tone, float size, float seconds);    // size 1: the greatest

    void Update() override;

private:
    /// Drawn twice, so that the wide edge of a letter lies behind its neighbours.
    struct Letter {
        Handle<Label> Back, Front;
        Handle<Engine::Appearance> BackSeen, FrontSeen;
    };

    void AddLetter();
    void Place(const Letter& letter, Vector2 middle, float degrees) const;

    Handle<SceneObject> _backs, _fronts;
    std::vector<Letter> _letters;
    std::size_t _count = 0;    // of those shown
    float _time = 0, _seconds = 0;
};

}    // namespace Game
