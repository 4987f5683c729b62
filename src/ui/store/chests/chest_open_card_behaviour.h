#pragma once

#include <deque>

#include "engine/core/event.h"
#include "engine/scene/routine.h"
#include "engine/ui/graphic.h"
#include "ui/store/chests/chest_open_item_card.h"

namespace Kit {
class BallOnStage;
}

namespace UISystem {

/// Deals won things, one at each call, each in the light of its rarity. A new ball is shown large, and so is an epic
/// thing: with confetti. Cards for an upgrade are counted up to what the player has now.
class ChestOpenCardBehaviour : public Component {
public:
    static Ref<ChestOpenCardBehaviour> Add(SceneObject& parent, Kit::Box box);

    Event<> OnCardOpened;       // it lies there
    Event<> OnAllCardOpened;    // there is none left

    void SetupData(const Ref<Client::Services>& services, std::vector<WonThing> things);
    void ToNextCard();
    void HideCard();

    void OnDeactivated() override { _reveal.Stop(); }

private:
    void AddLights(float reach, Vector2 middle);
    void ShowCardsBefore(std::uint32_t won);
    void ShowNewBall(const WonThing& thing);
    Routine Reveal(bool isGreat);

    Ref<Client::Services> _services;
    std::deque<WonThing> _things;
    Handle<ChestOpenItemCard> _card;
    Handle<Kit::BallOnStage> _ball;
    Handle<SceneObject> _light, _explosion;
    std::vector<Handle<Graphic>> _shine;    // has the colour of the rarity
    RoutineHandle _reveal;
};

}    // namespace UISystem
