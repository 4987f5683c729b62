#include "ui/store/chests/chest_open_card_behaviour.h"

#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/store/arsenal/item_card.h"

using namespace Kit;
using Shared::Messages::Entities::EntityRarity;

namespace UISystem {

Ref<ChestOpenCardBehaviour> ChestOpenCardBehaviour::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Dealer");
    const Ref<ChestOpenCardBehaviour> dealer = object.Add<ChestOpenCardBehaviour>();
    const float reach = box.Height * 0.75f;
    SceneObject& light =
        AddArea(object, {box.Width / 2 - reach, box.Height / 2 - reach, 2 * reach, 2 * reach}, "Light");
    AddRays(light, {0, 0, 2 * reach, 2 * reach}, Gold.Middle, 0.6f);
    AddGlow(light, {reach * 0.3f, reach * 0.3f, reach * 1.4f, reach * 1.4f}, Gold.Middle, 0.8f);
    SceneObject& explosion =
        AddArea(object, {box.Width / 2 - reach, box.Height / 2 - reach, 2 * reach, 2 * reach}, "Explosion");
    AddRays(explosion, {0, 0, 2 * reach, 2 * reach}, Violet.Middle, 0.9f);
    AddArea(explosion, {0, 0, 2 * reach, 2 * reach}, "Confetti").Add<Confetti>();
    dealer->_card = ChestOpenItemCard::Add(object, {0, 0, box.Width, box.Height});
    ComeIn(dealer->_card->Host(), Way::ShootsUp);
    SceneObject& flash = AddGlow(explosion, {0, 0, 2 * reach, 2 * reach}, Color::White(), 1)->Host();
    ComeIn(flash, Way::Flashes);
    dealer->_light = &light;
    dealer->_explosion = &explosion;
    dealer->HideCard();
    return dealer;
}

void ChestOpenCardBehaviour::SetupData(const Ref<Client::Services>& services, std::vector<WonThing> things) {
    _services = services;
    _things.assign(things.begin(), things.end());
    HideCard();
}

void ChestOpenCardBehaviour::ToNextCard() {
    if (_things.empty()) return OnAllCardOpened.Raise();
    const WonThing thing = _things.front();
    _things.pop_front();
    HideCard();
    _card->Show(*_services, thing, false);
    _card->Host().SetActive(true);    // it flies in anew
    _light->SetActive(true);
    _reveal = StartRoutine(Reveal(thing.Template && thing.Template->Rarity == EntityRarity::Epic));
}

void ChestOpenCardBehaviour::HideCard() {
    _reveal.Stop();
    for (const Handle<SceneObject>& part : {Handle<SceneObject>(&_card->Host()), _light, _explosion})
        part->SetActive(false);
}

Routine ChestOpenCardBehaviour::Reveal(bool isEpic) {
    constexpr float HalfWay = 0.25f;
    co_await Seconds(HalfWay);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::ChestItemShow, false);
    co_await Seconds(HalfWay);
    _explosion->SetActive(isEpic);
    OnCardOpened.Raise();
}

}    // namespace UISystem
