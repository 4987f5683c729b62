#include "pve_tutorial/tower/pve_tower_stage.h"

#include "common/vocabulary.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/recolor.h"
#include "foundation/util/format.h"
#include "gameplay/looks/visual_configs.h"
#include "network/data/entity_templates_holder.h"
#include "pve_tutorial/match/pve_match_module.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr const char* SILVER_ICON_NAME = "ICN_coins_silver_2";
constexpr Box Window{150, 136, 660, 400};
constexpr float WindowRounding = 56;
constexpr float RuleWidth = 280, RuleTop = 446;
constexpr float PinHeight = 14;    // above the middle of the floor

void CenterInFloor(SceneObject& object, float height) {
    Rectangle& place = *Rectangle::On(object);
    place.SetPivot({0.5f, 0.5f});
    place.SetAnchors({0.5f, 0.5f});
    place.SetAnchoredPosition({0, height});
}
}    // namespace

Tone TowerTone(int towerType) {
    const HSVSettings shift = Game::LocalConfigHolder::Default()->VisualHSVConfig->GetHSVSettingForTower(
        VisualHSVConfig::HSVTowerType(towerType));
    const auto shifted = [&](Color color) {
        return Engine::Recolored(color, {shift.Hue, shift.Saturation, shift.Value, Blue.Middle, shift.Range}, 0);
    };
    return {shifted(Blue.Top),  shifted(Blue.Middle),  shifted(Blue.Bottom),
            shifted(Blue.Foot), shifted(Blue.Outline), Blue.Edge};
}

// ---- Layout ----

Ref<PVETowerStage> PVETowerStage::Add(SceneObject& tower) {
    const Ref<Rectangle> place = Rectangle::Create("Floor", &tower);
    place->SetAnchors({0.5f, 0});
    place->SetPivot({0.5f, 0});
    place->SetSizeDelta({Width, Height});
    const Ref<PVETowerStage> stage = place->Host().Add<PVETowerStage>();
    stage->LayOut();
    stage->UpdateTowerType(1);
    return stage;
}

void PVETowerStage::LayOut() {
    SceneObject& root = Host();
    LayOutWalls(root);
    LayOutPrize(root);
    LayOutRules(root);
    LayOutPlayer(root);
    _lip = AddPlate(root, {0, 0, Width, 84}, {});
    _notch = AddPlate(root, {300, 8, 360, 100}, Raised(Cream, {36, 6, 10, 6, 24, 20}));
    _lblNotchTitle = AddText(_notch->Host(), {10, 0, 340, 96}, "", Letters::Title, Cream);
    _lblNotchTitle->SetOutline(0, Color::Clear());
    _lblNotchTitle->SetTint(BrownLetters);
    ResetStageState();
}

void PVETowerStage::LayOutWalls(SceneObject& root) {
    _wall = AddPlate(root, {44, 40, Width - 88, Height - 40}, {});
    constexpr Color red = Color::FromHex(0xf2505a);
    for (const float left : {66.0f, Width - 66 - 58}) {
        SceneObject& post = AddPlate(root, {left, 118, 58, Height - 118}, Flat(16, Cream.Top, Cream.Bottom))->Host();
        for (const float stripe : {64.0f, 94.0f}) AddPlate(post, {0, stripe, 58, 16}, Flat(0, red, red));
    }
    _window = AddPlate(root, Window, {});
}

void PVETowerStage::LayOutRules(SceneObject& root) {
    SceneObject& rules = AddArea(root, {0, 0, Width, Height}, "Rules");
    _objRuleBack = &rules;
    _pinMonitor = PVE::PVEPinMonitorScreen::AddPins(rules, {330, 162, 300, 264}, 56);
    CenterInFloor(_pinMonitor->Host(), PinHeight);
    const auto addRule = [&](Handle<Engine::Label>& label) {
        PlateStyle pill = Flat(46, Color::FromHex(0x3a1f70), Color::FromHex(0x1e0f45));
        pill.Behind = {{Cream.Top, 0, 0, 5}, {Color::Black().WithAlpha(0.5f), 10, 12}};
        SceneObject& holder = AddPlate(rules, {0, RuleTop, RuleWidth, 92}, std::move(pill))->Host();
        label = AddText(holder, {12, 0, RuleWidth - 24, 90}, "", Letters::Title);
        label->SetSize(48);
        return &holder;
    };
    _objShotHolder = addRule(_lblShotRule);
    _objTimeHolder = addRule(_lblTimeRule);
    _lblTimeRule->SetTint(WarmLetters);
}

void PVETowerStage::LayOutPlayer(SceneObject& root) {
    SceneObject& player = AddArea(root, {190, 196, 210, 210}, "Player");
    _objPlayerHolder = &player;
    CenterInFloor(player, PlayerHeight);
    player.Add<GroupOpacity>();
    _playerSoundBehaviour = root.Add<SoundBehaviour>();
    AddPlate(player, {0, 0, 210, 210}, Raised(Gold, AvatarRelief));
    SceneObject& clip = AddRoundClip(player, {9, 9, 192, 192}, 31);
    AddLayer(clip, "Ground").Add<Image>()->SetTint(Night.Middle);
    _imgPlayerAvatar = AddPicture(clip, {0, 0, 192, 192}, "");
    _imgCheckSign = &AddPlate(root, {105, 204, 190, 190}, Raised(Green, {60, 7, 12, 7, 24, 24}))->Host();
    AddPicture(*_imgCheckSign, {20, 20, 150, 150}, "UI/Icons/check");
    _imgCrossSign = &AddPlate(root, {385, 204, 190, 190}, Raised(Red, {60, 7, 12, 7, 24, 24}))->Host();
    AddPicture(*_imgCrossSign, {20, 20, 150, 150}, "UI/Icons/cross");
}

void PVETowerStage::LayOutPrize(SceneObject& root) {
    SceneObject& prize = AddArea(root, {0, 0, Width, Height}, "Prize");
    _objPrizeBack = &prize;
    SceneObject& clip = AddRoundClip(prize, Window, WindowRounding);
    AddRays(clip, {-170, -300, 1000, 1000}, Cream.Top, 0.8f);
    _imgChest = AddPicture(prize, {270, 120, 420, 420}, "");
    _imgChest->Area().SetPivot({0.5f, 0.5f});
    _imgChest->Area().SetAnchoredPosition({480, -330});
    _imgSilver = AddPicture(prize, {270, 120, 420, 420}, "");
    _imgSponsor = AddPicture(prize, {606, 326, 170, 170}, "");
}

// ---- What it shows ----

void PVETowerStage::SetupPlayerAvatar(const Text& avatarId) {
    const auto* avatar = Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(avatarId);
    if (avatar) _imgPlayerAvatar->SetSource(avatar->AvatarTexture);
}

void PVETowerStage::ShowAsPrize(bool isPrize) {
    _isPrize = isPrize;
    _objRuleBack->SetActive(!isPrize);
    _objPrizeBack->SetActive(isPrize);
    UpdateTowerColors();
}

void PVETowerStage::ToRuleState(const Shared::Messages::Configs::PVEFrame& frame) {
    ShowAsPrize(false);
    _lblNotchTitle->SetText(Format(Game::Vocabulary::TOWER_STAGE_TITLE_FORMAT, frame.Order));
    _lblShotRule->SetText(frame.ThrowCount >= 1 ? Format(Game::Vocabulary::TOWER_SHOT_RULE_FORMAT, frame.ThrowCount)
                                                : "");
    _lblTimeRule->SetText(frame.FrameTime < 1 ? ""
                                              : PVE::FrameTimeText(frame.FrameTime / 60 % 60, frame.FrameTime % 60));
    const PVE::FramePins pins = PVE::GeneratePinDataForFrame(frame);
    _pinMonitor->SetupPinLayout(pins.Layout, pins.Types);
    _pinMonitor->SetupPins();
    ViewTransition(_view);
}

void PVETowerStage::ToChestState(const std::string& chestIconPath, const Ref<Sprite>& sponsorIcon) {
    ShowAsPrize(true);
    _lblNotchTitle->SetText(Game::Vocabulary::TOWER_FINAL_STAGE_TITLE);
    _imgSilver->Host().SetActive(false);
    _imgChest->Host().SetActive(!chestIconPath.empty());
    if (!chestIconPath.empty()) _imgChest->SetSource(Engine::Catalogue::Load<Sprite>(chestIconPath));
    if (sponsorIcon) _imgSponsor->SetSource(sponsorIcon);
    _imgSponsor->Host().SetActive(_imgSponsor->Source().Get() != nullptr);
}

void PVETowerStage::ToSilverState() {
    ShowAsPrize(true);
    _lblNotchTitle->SetText(Game::Vocabulary::TOWER_FINAL_STAGE_TITLE);
    _imgChest->Host().SetActive(false);
    _imgSponsor->Host().SetActive(false);
    _imgSilver->Host().SetActive(true);
    _imgSilver->SetSource(
        Engine::Catalogue::Load<Sprite>(Client::EntityTemplatesHolder::GetPathToCurrencyIcon(SILVER_ICON_NAME)));
}

void PVETowerStage::UpdateTowerType(int towerType) {
    _tone = TowerTone(towerType);
    _imgChest->Host().SetLocalScale(towerType == 1 ? 0.8f : towerType == 2 ? 0.9f : 1);
    UpdateTowerColors();
}

void PVETowerStage::UpdateTowerColors() {
    PlateStyle wall = Flat(0, _tone.Middle, _tone.Bottom);
    wall.Behind = {{_tone.Outline, 0, 0, 6}};
    _wall->SetStyle(std::move(wall));
    _lip->SetStyle(Raised(_tone, {34, 8, 12, 6, 30, 24}));
    PlateStyle window = _isPrize ? Flat(WindowRounding, Color::FromHex(0xfff3b0), Color::FromHex(0xf79a13))
                                 : Flat(WindowRounding, Color::FromHex(0x1d1140), Color::FromHex(0x3a2170));
    if (_isPrize) window.Middle = Color::FromHex(0xffc94d);
    if (!_isPrize && _isCurrent) window = Flat(WindowRounding, Color::FromHex(0x8a5cf0), Color::FromHex(0x45288f));
    window.Behind = {{_tone.Foot, 0, 0, 12}, {Color::White().WithAlpha(0.25f), 8, 0, 12}};
    _window->SetStyle(std::move(window));
}

void PVETowerStage::SetCurrent(bool isCurrent) {
    _isCurrent = isCurrent;
    UpdateTowerColors();
}

/// In the small view the signs and rules would not be readable; the pins are drawn larger instead.
void PVETowerStage::ViewTransition(float fromSmallToBig) {
    constexpr float SmallViewScale = 1.82f;
    _view = std::clamp(fromSmallToBig, 0.0f, 1.0f);
    const float scale = SmallViewScale + (1 - SmallViewScale) * _view;
    _notch->Host().SetActive(_view == 1);
    _pinMonitor->Host().SetLocalScale(1 + (scale - 1) * 0.42f);
    Rectangle& pins = *Rectangle::On(_pinMonitor->Host());
    pins.SetAnchoredPosition({pins.AnchoredPosition().X, PinHeight - 44 * (1 - _view)});    // no rules below them
    _objPlayerHolder->SetLocalScale(scale);
    const bool hasShots = !_lblShotRule->Written().empty(), hasTime = !_lblTimeRule->Written().empty();
    _objShotHolder->SetActive(hasShots && _view >= 0.5f);
    _objTimeHolder->SetActive(hasTime && _view >= 0.5f);
    const float middle = (Width - RuleWidth) / 2, aside = hasShots && hasTime ? 154 : 0;
    Rectangle::On(*_objShotHolder)->SetAnchoredPosition({middle - aside, -RuleTop});
    Rectangle::On(*_objTimeHolder)->SetAnchoredPosition({middle + aside, -RuleTop});
}

void PVETowerStage::ResetStageState() {
    _imgCheckSign->SetActive(false);
    _imgCrossSign->SetActive(false);
    _objPlayerHolder->SetActive(false);
    ShowPinsAt(0);
    SetCurrent(false);
}

void PVETowerStage::RewindToCompleteState() {
    ResetStageState();
    _imgCheckSign->SetActive(true);
}

}    // namespace UISystem
