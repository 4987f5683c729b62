#pragma once

#include "engine/ui/graphic.h"
#include "ui/kit/tones.h"
#include "ui/store/chests/chest_open_item_card.h"

namespace Kit {
class BallOnStage;
}

namespace UISystem {

class DealtCard;

/// A won thing on its way out of the chest: a card that turns once, or a new ball, large, that then lies down on its
/// card. When the next one is wanted, it leaves upwards.
class DealtThing : public Engine::Appearance {
public:
    static Ref<DealtThing> Add(SceneObject& parent, Kit::Box box);

    /// From so far below its place.
    void Come(const Client::Services& services, const WonThing& thing, float fromBelow);
    void Leave();
    void ShowCardsNow();    // with those just won

    bool IsNewBall() const;
    const Kit::Tone& Light() const;    // of its rarity

    void OnActivated() override;
    void Update() override;

private:
    void ShowCardsBefore(std::uint32_t won);

    Handle<ChestOpenItemCard> _card;
    Handle<DealtCard> _flight;
    Handle<Kit::BallOnStage> _ball;
    float _leaving = -1;    // since it began to, seconds; below 0: it has not
};

}    // namespace UISystem
