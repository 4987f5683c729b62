#include "ui/store/chests/chest_open_card_behaviour.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/ease.h"
#include "engine/scene/time.h"
#include "foundation/sound/sound_behaviour.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/stage.h"
#include "ui/store/arsenal/ball_look.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/chests/sparks.h"
#include "ui/store/store/shop_item_cell.h"

using namespace Kit;
using Shared::Messages::Entities::EntityRarity;

namespace UISystem {

namespace {

/// Fills the screen before it settles down in its place.
class ShownLarge : public Engine::Appearance {
public:
    void OnActivated() override {
        Appearance::OnActivated();
        _time = 0;
        Update();
    }
    void Update() override {
        constexpr float Comes = 0.35f, Grown = 0.7f, Stays = 1.2f, Settled = 1.5f, Largest = 1.75f;
        using Engine::Ease;
        _time = std::min(_time + Time::FrameSeconds(), Settled);
        const auto share = [this](float from, float to) { return Engine::Clamp01((_time - from) / (to - from)); };
        Size = _time < Stays ? Largest * Engine::Easing(Ease::OutBack).At(share(Comes, Grown))
                             : Engine::Mix(Largest, 1, Engine::Easing(Ease::InOutSine).At(share(Stays, Settled)));
        Alpha = _time > Comes ? 1 : 0;
    }

private:
    float _time = 0;
};

/// Turns around while it flies in.
class TurnsOnce : public Component {
public:
    void OnActivated() override {
        _time = 0;
        Update();
    }
    void Update() override {
        constexpr float Seconds = 0.45f;
        _time = std::min(_time + Time::FrameSeconds(), Seconds);
        const float left = 1 - _time / Seconds;
        Host().SetLocalScale({std::abs(std::cos(2 * float(M_PI) * left * left)), 1, 1});
    }

private:
    float _time = 0;
};

}    // namespace

Ref<ChestOpenCardBehaviour> ChestOpenCardBehaviour::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Dealer");
    const Ref<ChestOpenCardBehaviour> dealer = object.Add<ChestOpenCardBehaviour>();
    dealer->AddLights(box.Height * 0.75f, {box.Width / 2, box.Height / 2});
    dealer->_card = ChestOpenItemCard::Add(object, {0, 0, box.Width, box.Height});
    SceneObject& card = dealer->_card->Host();
    Rectangle::On(card)->SetPivot({0.5f, 0.5f});
    Rectangle::On(card)->SetAnchoredPosition({box.Width / 2, -box.Height / 2});
    card.Add<TurnsOnce>();
    ComeIn(card, Way::ShootsUp);
    dealer->_card->Shop->LblCount->Host().Add<CountsUp>()->StartsAtZero = true;
    dealer->_card->Item->Host().FindBelow<UIProgressBarView>()->LblProgressText->Host().Add<CountsUp>();
    const float side = box.Width * 0.8f;
    dealer->_ball = AddBall(object, {(box.Width - side) / 2, box.Height * 0.12f, side, side}, "", Color::White());
    dealer->_ball->Host().Add<ShownLarge>();
    dealer->HideCard();
    return dealer;
}

void ChestOpenCardBehaviour::AddLights(float reach, Vector2 middle) {
    const Box around{middle.X - reach, middle.Y - reach, 2 * reach, 2 * reach}, whole{0, 0, 2 * reach, 2 * reach};
    SceneObject& light = AddArea(Host(), around, "Light");
    _shine = {AddRays(light, whole, Gold.Middle, 0.7f), AddGlow(light, whole.Shrunk(reach * 0.1f), Gold.Middle, 0.9f)};
    ComeIn(light, Way::Fades);
    SceneObject& explosion = AddArea(Host(), around, "Explosion");
    AddArea(explosion, whole, "Confetti").Add<Confetti>();
    AddArea(explosion, whole, "Sparks").Add<Sparks>([](Sparks& sparks) {
        sparks.IsBurst = true;
        sparks.Count = 40;
        sparks.Reach = 44;
        sparks.SetTint(Gold.Top);
    });
    ComeIn(AddGlow(explosion, whole, Color::White(), 1)->Host(), Way::Flashes);
    _light = &light;
    _explosion = &explosion;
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
    _card->Show(*_services, thing);
    _card->Host().SetActive(true);    // it flies in anew
    if (_card->Data() && !thing.IsNew) ShowCardsBefore(thing.Count);
    const Tone& tone = _card->Data() ? ToneOf(*_card->Data()) : Gold;
    for (const auto& light : _shine) light->SetTint(tone.Middle.WithAlpha(light->Tint().A));
    _light->SetActive(true);
    ShowNewBall(thing);
    _reveal = StartRoutine(
        Reveal(_ball->Host().IsActive() || (thing.Template && thing.Template->Rarity == EntityRarity::Epic)));
}

void ChestOpenCardBehaviour::ShowCardsBefore(std::uint32_t won) {
    const auto before = Make<ItemCardData>(*_card->Data());
    before->CardCount -= std::min(before->CardCount, won);
    _card->Item->Setup(before);
}

/// In front of its card, where the picture would be.
void ChestOpenCardBehaviour::ShowNewBall(const WonThing& thing) {
    const bool isBall = thing.Template && thing.IsNew && ShowBall(*_services, thing.Template->Id, *_ball);
    _card->Item->ImgIcon->Host().SetActive(!isBall);
}

void ChestOpenCardBehaviour::HideCard() {
    _reveal.Stop();
    for (SceneObject* part : {&_card->Host(), &_ball->Host(), _light.Get(), _explosion.Get()}) part->SetActive(false);
}

Routine ChestOpenCardBehaviour::Reveal(bool isGreat) {
    constexpr float HalfWay = 0.25f;
    co_await Seconds(HalfWay);
    Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::ChestItemShow, false);
    co_await Seconds(HalfWay);
    if (_card->Data()) _card->Item->Setup(_card->Data());
    _explosion->SetActive(isGreat);
    OnCardOpened.Raise();
}

}    // namespace UISystem
