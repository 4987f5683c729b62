#pragma once

#include <deque>

#include "engine/core/event.h"
#include "engine/scene/routine.h"
#include "ui/store/chests/chest_open_item_card.h"

namespace UISystem {

/// Deals won things, one at each call. An epic one bursts into light.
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
    Routine Reveal(bool isEpic);

    Ref<Client::Services> _services;
    std::deque<WonThing> _things;
    Handle<ChestOpenItemCard> _card;
    Handle<SceneObject> _light, _explosion;
    RoutineHandle _reveal;
};

}    // namespace UISystem
