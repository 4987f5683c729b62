/*
 * Announces an extra effect with a sound, a word and a glow over the screen, and holds the light
 * that blinks for a hit. PlayExtraEffectFX picks word, colours and sound by the effect and starts
 * them together. The word goes away by itself, but the glow stays until StopFullScreenFX is
 * called.
 */
#include "match_flow/hud/extra_effect_fx.h"

#include "ui/kit/movement.h"

using namespace Engine;
using namespace Kit;

namespace Game {

Ref<ExtraEffectFXHolder> ExtraEffectFXHolder::Add(SceneObject& behind, SceneObject& above) {
    SceneObject& root = AddLayer(above, "ExtraEffects");
    const Ref<ExtraEffectFXHolder> holder = root.Add<ExtraEffectFXHolder>();
    SceneObject& charge = AddLayer(behind, "Charge");
    ComeIn(charge, Way::Fades);
    holder->_charge = charge.Add<Image>();
    charge.SetActive(false);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    const Ref<Glow> hit = AddGlow(sheet, {-260, 560, 1600, 1100}, Color::FromHex(0xffb850, 0.25f));
    holder->_hit =
        hit->Host().Add<HitBlink>([](HitBlink& blink) { blink.AnimationCurve = Curve::Linear(0, 0.15f, 0.15f, 0); });
    holder->_word = CheerWord::Add(sheet, {150, 574, 780, 240});    // above the banner of the turn
    holder->_sound = root.Add<SoundBehaviour>();
    return holder;
}

void ExtraEffectFXHolder::PlayExtraEffectFX(ExtraEffectHelper::ExtraEffectType effect) {
    using Effect = ExtraEffectHelper::ExtraEffectType;
    if (effect == Effect::None) return;
    struct Look {
        const char* Word;
        Tone Colors;
        SoundTypes Sound;
    };
    // Whatever is neither critical nor focus is shown as luck, so a new kind of effect needs a
    // branch of its own here.
    const Look look = effect == Effect::Critical ? Look{"CRITICAL BALL!", Orange, SoundTypes::CritFX}
                      : effect == Effect::Focus  ? Look{"FOCUS!", Blue, SoundTypes::FocusFX}
                                                 : Look{"LUCKY THROW!", Green, SoundTypes::LuckFX};
    _sound->Play(look.Sound, false);
    _word->Show(look.Word, look.Colors, 0.5f, 1.4f);
    ShowFullScreenFX(look.Colors.Middle);
}

/// The edges glow until the throw has been counted.
void ExtraEffectFXHolder::ShowFullScreenFX(Color tint) {
    const Color clear = tint.WithAlpha(0);
    Gradient upwards;
    // Strongest at the two ends and clear from 0.28 to 0.8. The clear stops keep the tint and
    // change only its alpha, so the colour does not shift on the way.
    upwards.Colors = {{0, tint.WithAlpha(0.55f)}, {0.28f, clear}, {0.8f, clear}, {1, tint.WithAlpha(0.4f)}};
    _charge->SetColors(std::move(upwards));
    _charge->Host().SetActive(true);
}

}    // namespace Game
