#include "ui/store/chests/chest_open_card_behaviour.h"

#include <utility>

#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/store/chests/backlight.h"
#include "ui/store/chests/chest_open_box.h"
#include "ui/store/chests/dealt_thing.h"
#include "ui/store/chests/sparks.h"

using namespace Kit;
using Shared::Messages::Entities::EntityRarity;

namespace UISystem {

Ref<ChestOpenCardBehaviour> ChestOpenCardBehaviour::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Dealer");
    const Ref<ChestOpenCardBehaviour> dealer = object.Add<ChestOpenCardBehaviour>();
    dealer->_box = box;
    dealer->AddLights();
    SceneObject& places = AddArea(object, {0, 0, box.Width, box.Height}, "Places");
    for (auto& place : dealer->_places) place = DealtThing::Add(places, {0, 0, box.Width, box.Height});
    dealer->HideCard();
    return dealer;
}

/// Behind the cards.
void ChestOpenCardBehaviour::AddLights() {
    constexpr float Landed = 0.25f;
    const float reach = _box.Height * 0.8f;
    const Box around{_box.Width / 2 - reach, _box.Height / 2 - reach, 2 * reach, 2 * reach},
        whole{0, 0, 2 * reach, 2 * reach};
    SceneObject& landing = AddArea(Host(), around, "Landing");
    _ring = AddArea(landing, whole, "Ring").Add<LightRing>([](LightRing& ring) { ring.DelaySeconds = Landed; });
    SceneObject& explosion = AddArea(Host(), around, "Explosion");
    AddArea(explosion, whole, "Confetti").Add<Confetti>()->IsBurst = true;
    AddArea(explosion, whole, "Sparks").Add<Sparks>([](Sparks& sparks) {
        sparks.IsBurst = true;
        sparks.Count = 40;
        sparks.SetTint(Gold.Top);
    });
    ComeIn(AddGlow(explosion, whole, Color::White(), 1)->Host(), Way::Flashes);
    _landing = &landing;
    _explosion = &explosion;
}

void ChestOpenCardBehaviour::SetupData(const Ref<Client::Services>& services, std::vector<WonThing> things) {
    _services = services;
    _things.assign(things.begin(), things.end());
    Behind->GoOut();
    HideCard();
}

void ChestOpenCardBehaviour::ToNextCard() {
    constexpr float FromBelowScreen = 1300, TopAlone = 400;
    _reveal.Stop();
    for (SceneObject* light : {_landing.Get(), _explosion.Get()}) light->SetActive(false);
    _places[0]->Leave();
    if (_things.empty()) return OnAllCardOpened.Raise();

    const WonThing thing = _things.front();
    _things.pop_front();
    std::swap(_places[0], _places[1]);
    DealtThing& dealt = *_places[0];
    const bool hasChest = Chest && Chest->Host().IsActive();
    const float top = hasChest ? _box.Top : TopAlone, middle = top + _box.Height / 2;
    Rectangle::On(Host())->SetAnchoredPosition({_box.Left, -top});
    dealt.Host().MoveToFront();
    dealt.Come(*_services, thing, hasChest ? Chest->Mouth() - middle : FromBelowScreen);
    if (hasChest) Chest->Give();
    const bool isGreat = dealt.IsNewBall() || (thing.Template && thing.Template->Rarity == EntityRarity::Epic);
    Behind->Shine(dealt.Light().Middle, middle, isGreat ? 1 : 0.7f);
    _ring->SetTint(dealt.Light().Top);
    _landing->SetActive(true);
    _reveal = StartRoutine(Reveal(isGreat));
}

void ChestOpenCardBehaviour::HideCard() {
    _reveal.Stop();
    for (SceneObject* part : {&_places[0]->Host(), &_places[1]->Host(), _landing.Get(), _explosion.Get()})
        part->SetActive(false);
}

Routine ChestOpenCardBehaviour::Reveal(bool isGreat) {
    constexpr float HalfWay = 0.25f;
    co_await Seconds(HalfWay);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::ChestItemShow, false);
    co_await Seconds(HalfWay);
    _places[0]->ShowCardsNow();
    _explosion->SetActive(isGreat);
    OnCardOpened.Raise();
}

}    // namespace UISystem
