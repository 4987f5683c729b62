#include "ui/store/chests/chest_open_card_behaviour.h"

#include <utility>

#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/pieces.h"
#include "ui/kit/sparks.h"
#include "ui/store/chests/backlight.h"
#include "ui/store/chests/chest_open_box.h"
#include "ui/store/chests/dealt_thing.h"

using namespace Kit;
using Shared::Messages::Entities::EntityRarity;

namespace UISystem {

namespace {
constexpr float HalfWaySeconds = 0.25f;    // a card lands, and as long again until it lies there
constexpr float Reach = 770;               // of its light
}    // namespace

Ref<ChestOpenCardBehaviour> ChestOpenCardBehaviour::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Dealer");
    const Ref<ChestOpenCardBehaviour> dealer = object.Add<ChestOpenCardBehaviour>();
    dealer->_box = box;
    const Vector2 middle{box.Width / 2, box.Height / 2};
    dealer->_landing = AddArea(object, Box{middle.X, middle.Y, 0, 0}.Shrunk(-Reach), "Landing").Add<LightRing>();
    dealer->_landing->DelaySeconds = HalfWaySeconds;
    dealer->_explosion = &AddBurst(object, middle, Reach, true);
    dealer->_coins =
        AddArea(object, Box{middle.X, middle.Y, 0, 0}.Shrunk(-Reach), "Coins").Add<Confetti>([](Confetti& coins) {
            coins.IsBurst = true;
            coins.Count = 24;
            coins.DelaySeconds = HalfWaySeconds;
        });
    SceneObject& places = AddArea(object, {0, 0, box.Width, box.Height}, "Places");
    for (auto& place : dealer->_places) place = DealtThing::Add(places, {0, 0, box.Width, box.Height});
    dealer->HideCard();
    return dealer;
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
    HideLights();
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
    _landing->SetTint(dealt.Light().Top);
    _landing->Host().SetActive(true);
    _coins->Coin = PictureAt(thing.Money == CurrencyType::Gold ? "UI/Icons/gold" : "UI/Icons/silver");
    _coins->Host().SetActive(!thing.Template);
    _reveal = StartRoutine(Reveal(isGreat));
}

void ChestOpenCardBehaviour::HideCard() {
    _reveal.Stop();
    HideLights();
    for (const auto& place : _places) place->Host().SetActive(false);
}

void ChestOpenCardBehaviour::HideLights() {
    for (SceneObject* light : {&_landing->Host(), &_coins->Host(), _explosion.Get()}) light->SetActive(false);
}

Routine ChestOpenCardBehaviour::Reveal(bool isGreat) {
    co_await Seconds(HalfWaySeconds);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::ChestItemShow, false);
    co_await Seconds(HalfWaySeconds);
    _places[0]->ShowCardsNow();
    _explosion->SetActive(isGreat);
    OnCardOpened.Raise();
}

}    // namespace UISystem
