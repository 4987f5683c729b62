/*
 * Builds one row of the list of leagues, styles it and plays its promotion. LayOut makes the
 * parts, Setup fills them for a league, and ShowAsOwn switches between the golden look and the
 * plain one. For a promotion the plain look is set beforehand; RunPromotionAnimation then turns
 * the row golden and calls back at the end, unless the row is deactivated first.
 */
#include "progression/leagues/league_info_cell.h"

#include "engine/scene/catalogue.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float Height = 264, Margin = 36;
}

void LeagueInfoCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({1080, Height});
    _ground = AddLayer(root, "Row").Add<Engine::Plate>();
    _ground->Area().Stretch(Margin, 0, Margin, 0);
    SceneObject& row = _ground->Host();

    // Rays, pins and gloss are cut at this rounded edge, 5 inside the frame. The shield, the texts
    // and the tag hang on the row itself, so the clip does not cut them.
    SceneObject& clip = AddRoundClip(row, {}, 40);
    Rectangle::On(clip)->Stretch(5, 5, 5, 5);
    SceneObject& rays = AddRays(clip, {-238, -270, 800, 800}, Cream.Middle, 0.7f)->Host();
    _rays = &rays;
    SceneObject& pins = AddArea(clip, {}, "Pins");
    Rectangle::On(pins)->Place({1, 1}, {}, {380, Height});
    for (const float left : {0.0f, 256.0f})
        AddPicture(pins, {left, 0, 256, 256}, "UI/Offers/PIC_pattern_pins")->SetAlpha(0.32f);
    SceneObject& gloss = AddLayer(clip, "Gloss");
    gloss.Add<Engine::Image>()->SetTint(Color::White().WithAlpha(0.01f));
    _gloss = gloss.Add<Engine::ShineSweep>();
    LayOutShield(row);

    LblLeagueName = AddLeftText(row, {316, 36, 540, 78}, "", Letters::Title, Forest);
    _bonus = AddPlate(row, {322, 130, 286, 96}, Pill(96));
    AddPicture(_bonus->Host(), {-6, -10, 116, 116}, "UI/Icons/card");
    LblIncreasedCard = AddLeftText(_bonus->Host(), {112, 0, 166, 92}, "", Letters::Title);
    LblIncreasedCard->SetSize(58);
    LblIncreasedCard->SetTint(WarmLetters);

    SceneObject& phrase = AddArea(row, {}, "Phrase");
    Rectangle::On(phrase)->Place({1, 0}, {-24, -20}, {320, 76});
    AddTag(phrase, {0, 0, 320, 76}, Green, "YOU CAN DO IT!")->SetSize(36);
    ObjMotivatedPhrase = &phrase;
}

void LeagueInfoCell::LayOutShield(SceneObject& row) {
    AddGlow(row, {-10, -40, 340, 340}, Teal.Middle, 0.5f);
    SceneObject& shield = AddPicture(row, {34, 4, 256, 256}, "")->Host();
    // With the pivot in the middle, the jump in RunPromotionAnimation grows the shield from its
    // centre. The new position makes up for the change: 34 + 128 = 162 across and 4 + 128 = 132
    // down.
    Rectangle::On(shield)->SetPivot({0.5f, 0.5f});
    Rectangle::On(shield)->SetAnchoredPosition({162, -132});
    ImgLeagueIcon = shield.Find<Engine::Image>();
}

void LeagueInfoCell::Setup(const Text& leagueName, const std::string& leagueIconPath, float cardMultiplier,
                           bool isPlayerLeague, bool isNextAfterPlayerLeague) {
    LblLeagueName->SetText(UIUtils::GetUpperString(leagueName.OrEmpty()));
    ImgLeagueIcon->SetSource(Engine::Catalogue::Load<Sprite>(leagueIconPath));
    // 0.25 becomes +25%; the cast drops a fraction, so 0.125 becomes +12%.
    LblIncreasedCard->SetText(Format("+{0}%", static_cast<int>(cardMultiplier * 100)));
    ObjMotivatedPhrase->SetActive(isNextAfterPlayerLeague);
    ShowAsOwn(isPlayerLeague);
}

void LeagueInfoCell::ShowAsOwn(bool isOwn) {
    // Each styled part is set in both cases, since LightUp changes a row that already has the
    // plain look.
    const Tone& tone = isOwn ? Gold : Forest;
    _ground->SetStyle(isOwn ? Raised(Gold, {44, 4, 8, 4, 20, 26}) : Framed(Forest, 44, 4, 8));
    _rays->SetActive(isOwn);
    PlateStyle bonus = Pill(96);
    if (isOwn) bonus.Top = bonus.Middle = bonus.Bottom = Gold.Outline.WithAlpha(0.75f);
    _bonus->SetStyle(bonus);
    LblLeagueName->SetOutline(6, tone.Outline, 2);
}

void LeagueInfoCell::RunPromotionAnimation(const Callback<>& callback) {
    constexpr float RevealTime = 0.8f, JumpTime = 0.2f, Most = 1.2f;
    // The first shine starts at once. At 0.8 seconds the row turns golden with a second shine,
    // while the shield swells to 1.2 and back in two passes of 0.2, so the callback comes after
    // about 1.2 seconds.
    _promotionAnimationCallback = callback;
    Sweep(0.6f);
    const Ref<Engine::Tween> jump = TweenScale(ImgLeagueIcon->Host(), {Most, Most, 1}, JumpTime);
    jump->Times = 2;
    jump->Swings = true;
    _promotion = Make<Engine::Sequence>();
    _promotion->AppendPause(RevealTime);
    _promotion->AppendCall(Bind<&LeagueInfoCell::LightUp>(this));
    _promotion->Append(jump);
    _promotion->AppendCall(Bind<&LeagueInfoCell::EndPromotion>(this));
    _promotion->Play();
}

void LeagueInfoCell::Sweep(float seconds) {
    _gloss->Seconds = seconds;
    _gloss->Play();
}

void LeagueInfoCell::LightUp() {
    ShowAsOwn(true);
    Sweep(0.4f);
}

// The stored callback is emptied before it runs, so one promotion calls it once.
void LeagueInfoCell::EndPromotion() { std::exchange(_promotionAnimationCallback, {})(); }

/// A row that leaves the screen stops where it is, and nobody is called.
void LeagueInfoCell::OnDeactivated() {
    if (_promotion) std::exchange(_promotion, nullptr)->Kill();
    _gloss->Stop();
    // A jump that was cut off can leave the shield enlarged, so its size is put back for the next
    // showing.
    ImgLeagueIcon->Host().SetLocalScale(1);
    UIScrollViewCell::OnDeactivated();
}

}    // namespace UISystem
