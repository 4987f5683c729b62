#include "ui/store/chests/dealt_thing.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/ease.h"
#include "engine/scene/time.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/stage.h"
#include "ui/store/arsenal/ball_look.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/store/shop_item_cell.h"

using namespace Kit;
using Engine::Eased;

namespace UISystem {

namespace {

constexpr float FliesSeconds = 0.28f, SettledSeconds = 0.5f;    // until it arrives, too large, and until it lies there
constexpr float LieDownSeconds = 1.05f, LiesSeconds = 1.35f;    // of a new ball

float Share(float time, float from, float to) { return Engine::Clamp01((time - from) / (to - from)); }

/// From a point to beyond the last size, and back to it.
float Arriving(float time, float size, float beyond) {
    return time < FliesSeconds
               ? Engine::Mix(0.1f, size * beyond, Eased(Ease::OutQuad, Share(time, 0, FliesSeconds)))
               : Engine::Mix(size * beyond, size, Eased(Ease::InOutSine, Share(time, FliesSeconds, SettledSeconds)));
}

}    // namespace

/// Its movement, and its back.
class DealtCard : public Movement {
public:
    Handle<Plate> Back;
    float FromBelow = 0;
    bool HasNewBall = false;    // then it appears when that lies down

private:
    void Show(float seconds) override {
        if (HasNewBall) {
            const float share = Share(seconds, LieDownSeconds, LiesSeconds);
            Turn(0);
            Shift = {};
            Size = Engine::Mix(0.7f, 1, Eased(Ease::OutBack, share));
            Alpha = std::min(1.0f, share * 3);
            return;
        }
        const float left = 1 - Share(seconds, 0, FliesSeconds + 0.06f);
        Turn(left * left);
        Shift.Y = -FromBelow * (1 - Eased(Ease::OutBack, Share(seconds, 0, SettledSeconds)));
        Size = Arriving(seconds, 1, 1.15f);
        Alpha = 1;
    }
    void Turn(float rounds) {
        const float seen = std::cos(2 * float(M_PI) * rounds);
        Back->Host().SetActive(seen < 0);
        Host().SetLocalScale({std::max(0.02f, std::abs(seen)), 1, 1});
    }
};

namespace {

/// Fills the screen before it lies down on its card.
class DealtBall : public Movement {
public:
    float FromBelow = 0;

private:
    void Show(float seconds) override {
        constexpr float Largest = 1.6f, Lower = 60, Slow = 40, Fast = 900;    // units, degrees a second
        const float left = 1 - Share(seconds, 0, LieDownSeconds);
        const float lain = Eased(Ease::InOutSine, Share(seconds, LieDownSeconds, LiesSeconds));
        Shift.Y = -FromBelow * (1 - Eased(Ease::OutBack, Share(seconds, 0, SettledSeconds))) - Lower * (1 - lain);
        Size = seconds < LieDownSeconds ? Arriving(seconds, Largest, 1.12f) : Engine::Mix(Largest, 1, lain);
        Host().Find<BallOnStage>()->DegreesPerSecond = Slow + Fast * left * left * left;
    }
};

}    // namespace

Ref<DealtThing> DealtThing::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Dealt");
    const Ref<DealtThing> thing = object.Add<DealtThing>();
    const Ref<ChestOpenItemCard> made = ChestOpenItemCard::Add(object, {0, 0, box.Width, box.Height});
    SceneObject& card = made->Host();
    Rectangle::On(card)->SetPivot({0.5f, 0.5f});
    Rectangle::On(card)->SetAnchoredPosition({box.Width / 2, -box.Height / 2});
    made->Shop->LblCount->Host().Add<CountsUp>()->StartsAtZero = true;
    made->Item->Host().FindBelow<UIProgressBarView>()->LblProgressText->Host().Add<CountsUp>();
    thing->_card = made;
    const Ref<Plate> back = AddPlate(card, {0, 0, box.Width, box.Height}, {});
    constexpr Color frame = Color::White().WithAlpha(0.5f);
    PlateStyle line = Flat(30, Color::Clear(), Color::Clear());
    line.Inside = {{frame, 0, 0, 8}};
    SceneObject& sign = AddPlate(back->Host(), Box{0, 0, box.Width, box.Height}.Shrunk(40), line)->Host();
    const float pin = box.Width * 0.7f;
    AddPicture(sign, {(box.Width - pin) / 2 - 40, (box.Height - pin) / 2 - 40, pin, pin}, "UI/Icons/pin");
    thing->_flight = card.Add<DealtCard>([&](DealtCard& flight) { flight.Back = back; });
    const float side = box.Width * 0.78f;
    thing->_ball = AddBall(object, {(box.Width - side) / 2, box.Height * 0.165f, side, side}, "", Color::White());
    thing->_ball->Host().Add<DealtBall>();
    object.SetActive(false);
    return thing;
}

void DealtThing::Come(const Client::Services& services, const WonThing& thing, float fromBelow) {
    Host().SetActive(false);    // what moves begins anew
    _card->Show(services, thing);
    if (_card->Data() && !thing.IsNew) ShowCardsBefore(thing.Count);
    if (!thing.Template || !thing.IsNew || !ShowBall(services.Templates, thing.Template->Id, *_ball))
        _ball->Host().SetActive(false);
    const bool isBall = IsNewBall();
    _card->Item->ImgIcon->Host().SetActive(!isBall);    // the ball itself lies there
    _flight->HasNewBall = isBall;
    _flight->FromBelow = _ball->Host().Find<DealtBall>()->FromBelow = fromBelow;
    _flight->Back->SetStyle(Raised(thing.Money == CurrencyType::Silver ? Grey : Light(), LargeCardRelief));
    Host().SetActive(true);
}

bool DealtThing::IsNewBall() const { return _ball->Host().IsActiveSelf(); }

const Tone& DealtThing::Light() const { return _card->Data() ? ToneOf(*_card->Data()) : Gold; }

void DealtThing::ShowCardsBefore(std::uint32_t won) {
    const auto before = Make<ItemCardData>(*_card->Data());
    before->CardCount -= std::min(before->CardCount, won);
    _card->Item->Setup(before);
}
void DealtThing::ShowCardsNow() {
    if (_card->Data()) _card->Item->Setup(_card->Data());
}

void DealtThing::OnActivated() {
    Appearance::OnActivated();
    _leaving = -1;
    Shift = {};
    Size = Alpha = 1;
}

void DealtThing::Leave() { _leaving = 0; }

void DealtThing::Update() {
    constexpr float Seconds = 0.22f, Rises = 620;
    if (_leaving < 0) return;
    _leaving += Time::FrameSeconds();
    const float share = _leaving / Seconds;
    if (share >= 1) return Host().SetActive(false);
    Shift.Y = Rises * share * share;
    Size = 1 - 0.5f * share * share;
    Alpha = 1 - share * share;
}

}    // namespace UISystem
