#pragma once

#include <array>
#include <deque>

#include "engine/core/event.h"
#include "engine/scene/routine.h"
#include "ui/kit/sheet.h"
#include "ui/store/chests/won_things.h"

namespace Kit {
class Confetti;
class LightRing;
}    // namespace Kit

namespace UISystem {

class Backlight;
class ChestOpenBoxBehaviour;
class DealtThing;

/// Deals won things, one at each call, each in the light of its rarity. A new ball is shown large, and so is an epic
/// thing: with confetti. Cards for an upgrade are counted up to what the player has now.
class ChestOpenCardBehaviour : public Component {
public:
    static Ref<ChestOpenCardBehaviour> Add(SceneObject& parent, Kit::Box box);

    Handle<Backlight> Behind;
    Handle<ChestOpenBoxBehaviour> Chest;    // they fly out of it, if it is there

    Event<> OnCardOpened;       // it lies there
    Event<> OnAllCardOpened;    // there is none left

    void SetupData(const Ref<Client::Services>& services, std::vector<WonThing> things);
    void ToNextCard();
    void HideCard();

    void OnDeactivated() override { _reveal.Stop(); }

private:
    void HideLights();
    Routine Reveal(bool isGreat);

    Ref<Client::Services> _services;
    std::deque<WonThing> _things;
    std::array<Handle<DealtThing>, 2> _places;    // the first lies there; the other may still be leaving
    Handle<Kit::LightRing> _landing;
    Handle<Kit::Confetti> _coins;    // burst out behind money
    Handle<SceneObject> _explosion;
    Kit::Box _box;
    RoutineHandle _reveal;
};

}    // namespace UISystem
