#include "match_flow/hud/game_result_fx.h"

#include "engine/scene/time.h"
#include "ui/kit/movement.h"

using namespace Engine;
using namespace Kit;
using Shared::Messages::ThrowResult;

namespace Game {
namespace {

struct CheerLook {
    const char* Word;    // none: the pins are told
    Color Tint;
    SoundTypes Sound;
    float Seconds;
    bool IsFeast;    // with flash and confetti
};

CheerLook LookOf(ThrowResult result) {
    switch (result) {
        case ThrowResult::Strike:
            return {"STRIKE!", Gold.Middle, SoundTypes::StrikeFx, 2, true};
        case ThrowResult::Spare:
            return {"SPARE!", Green.Middle, SoundTypes::SpareFx, 1.8f, true};
        case ThrowResult::SpareAfterSplit:
            return {"SPLIT CLEARED!", Green.Middle, SoundTypes::SpareFx, 2, true};
        case ThrowResult::Split:
            return {"SPLIT", Red.Middle, SoundTypes::SplitFX, 1.1f, false};
        case ThrowResult::Miss:
        case ThrowResult::OpenMiss:
            return {"MISS", SoftLetters, SoundTypes::MissFX, 1.1f, false};
        case ThrowResult::Open:
            return {nullptr, Blue.Middle, SoundTypes::OpenFX, 1.1f, false};
        default:
            return {nullptr, Blue.Middle, SoundTypes::NiceFx, 1.1f, false};
    }
}

/// Paper that rains over the pin deck.
Ref<Particles> MakeConfetti() {
    static constexpr unsigned Colors[] = {0xffb627, 0x2fbf63, 0x3d7bff, 0xe8505b, 0xffffff};
    const Ref<SceneObject> rain = SceneObject::Create("Confetti");
    rain->SetPosition({0, 1.2f, 18});
    const auto addTo = [](SceneObject& object, unsigned color) {
        return object.Add<Particles>([&](Particles& paper) {
            paper.IsLooping = false;
            paper.PlaysWhenShown = false;
            paper.Duration = 0.8f;
            paper.RateOverTime = 90;
            paper.Shape = Particles::Emitter::Box;
            paper.ShapeScale = {1.8f, 0.2f, 0.8f};
            paper.Speed = {0, 0.4f};
            paper.Lifetime = {1.4f, 2.2f};
            paper.Size = {0.012f, 0.022f};
            paper.SizeMultiplier = {1, 0.6f};
            paper.Angle = {0, 360};
            paper.Spin = {-400, 400};
            paper.Acceleration = {0, -1.6f, 0};
            paper.Drag = 0.3f;
            paper.StartColor = Color::FromHex(color);
            paper.Materials = {Make<Material>("Particles/Blended")};
        });
    };
    for (std::size_t i = 1; i < std::size(Colors); ++i) {
        const Ref<SceneObject> color = rain->AddChild("Color");
        color->SetLocalAngles({0, 72 * static_cast<float>(i), 0});    // else all colours fly the same way
        addTo(*color, Colors[i]);
    }
    return addTo(*rain, Colors[0]);
}

}    // namespace

Ref<GameResultFXHolder> GameResultFXHolder::Add(SceneObject& parent) {
    const Ref<GameResultFXHolder> holder = AddLayer(parent, "Cheers").Add<GameResultFXHolder>();
    SceneObject& root = holder->Host();
    holder->_flash = AddLayer(root, "Flash").Add<Image>([](Image& image) { image.SetTint(Color::Clear()); });
    SceneObject& charge = AddLayer(root, "Charge");
    ComeIn(charge, Way::Fades);
    holder->_charge = charge.Add<Image>();
    charge.SetActive(false);
    SceneObject& hit = AddLayer(root, "Hit");
    hit.Add<Image>([](Image& image) { image.SetTint(Color::White().WithAlpha(0.18f)); });
    holder->_hit = hit.Add<HitBlink>([](HitBlink& blink) { blink.AnimationCurve = Curve::Linear(0, 0.15f, 0.15f, 0); });

    const Ref<Rectangle> cheer = Rectangle::Create("Cheer", &root);
    cheer->SetAnchors({0.5f, 0.66f});    // above the pins
    cheer->SetSize({1060, 420});
    holder->_cheer = &cheer->Host();
    holder->_shine = AddGlow(cheer->Host(), {-120, -70, 1300, 560}, Color::Clear());
    holder->_word = AddText(cheer->Host(), {10, 80, 1040, 260}, "", Letters::Huge, Night);
    holder->_word->SetSize(190);
    holder->_word->SetLeastSize(80);
    cheer->Host().Add<GroupOpacity>();
    cheer->Host().SetActive(false);
    holder->_confetti = MakeConfetti();
    holder->_sound = root.Add<SoundBehaviour>();
    return holder;
}

void GameResultFXHolder::PlayThrowResultFX(ThrowResult result, int pinsDown) {
    constexpr float PauseAfter = 0.25f, FeastSeconds = 0.8f, WordSeconds = 0.4f;    // the word itself stays longer
    if (result == ThrowResult::None) {
        _timeToEnd = PauseAfter;
        return;
    }
    const CheerLook look = LookOf(result);
    const std::string told = std::to_string(pinsDown) + (pinsDown == 1 ? " PIN" : " PINS");
    _sound->Play(look.Sound, false);
    ShowWord(look.Word ? look.Word : told, look.Tint, look.IsFeast ? 1 : 0.6f, look.Seconds);
    _timeToEnd = (look.IsFeast ? FeastSeconds : WordSeconds) + PauseAfter;
    if (!look.IsFeast) return;
    Flash(look.Tint);
    _confetti->Play();
}

void GameResultFXHolder::PlayExtraEffectFX(ExtraEffectHelper::ExtraEffectType effect) {
    using Effect = ExtraEffectHelper::ExtraEffectType;
    if (effect == Effect::None) return;
    struct Look {
        const char* Word;
        Color Tint;
        SoundTypes Sound;
    };
    const Look look = effect == Effect::Critical ? Look{"CRITICAL BALL!", Orange.Middle, SoundTypes::CritFX}
                      : effect == Effect::Focus  ? Look{"FOCUS!", Blue.Middle, SoundTypes::FocusFX}
                                                 : Look{"LUCKY THROW!", Green.Middle, SoundTypes::LuckFX};
    _sound->Play(look.Sound, false);
    ShowWord(look.Word, look.Tint, 0.5f, 1.4f);
    ShowFullScreenFX(look.Tint);
}

/// The edges glow until the throw has been counted.
void GameResultFXHolder::ShowFullScreenFX(Color tint) {
    const Color clear = tint.WithAlpha(0);
    Gradient upwards;
    upwards.Colors = {{0, tint.WithAlpha(0.55f)}, {0.28f, clear}, {0.8f, clear}, {1, tint.WithAlpha(0.4f)}};
    _charge->SetColors(std::move(upwards));
    _charge->Host().SetActive(true);
}

void GameResultFXHolder::ShowWord(const std::string& word, Color tint, float size, float seconds) {
    _word->SetText(word);
    _shine->SetTint(tint.WithAlpha(0.85f));
    _cheer->SetActive(true);
    GroupOpacity* opacity = _cheer->Find<GroupOpacity>().Get();
    opacity->SetAlpha(1);
    const auto grow = TweenScale(*_cheer, Vector3::One() * size, 0.35f, Ease::OutBack);
    grow->SetStart(Vector3::Zero());
    const auto fade = TweenValue<float>(
        opacity, [opacity] { return opacity->Alpha(); }, [opacity](float alpha) { opacity->SetAlpha(alpha); }, 0,
        0.25f);
    if (_cheering) _cheering->Kill();
    const auto show = Make<Sequence>();
    show->Append(grow).AppendPause(seconds - 0.6f).Append(fade);
    show->Play();
    _cheering = show;
}

void GameResultFXHolder::Flash(Color tint) {
    Image* flash = _flash.Get();
    const auto fade = TweenValue<Color>(
        flash, [flash] { return flash->Tint(); }, [flash](Color now) { flash->SetTint(now); }, tint.WithAlpha(0), 0.5f,
        Ease::OutQuad);
    fade->SetStart(Lerp(tint, Color::White(), 0.5f).WithAlpha(0.55f));
    fade->Play();
}

void GameResultFXHolder::Update() {
    if (_timeToEnd <= 0) return;
    _timeToEnd -= Time::FrameSeconds();
    if (_timeToEnd <= 0) OnFXEnded.Raise();
}

}    // namespace Game
