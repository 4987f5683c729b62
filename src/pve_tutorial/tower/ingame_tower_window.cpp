#include "pve_tutorial/tower/ingame_tower_window.h"

#include "engine/animation/tween.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "player_rules/purchases.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;
using Engine::Sequence;

namespace UISystem {

// ---- Layout ----

namespace {

constexpr const char* RewardPoints = "UI/Sponsors/ICN_reward_pass";

SceneObject& AddStamp(SceneObject& sheet, const Tone& tone, std::string_view words) {
    SceneObject& stamp = AddPlate(sheet, {130, 590, 820, 200}, Raised(tone, {40, 8, 14, 8, 50, 50, 8}))->Host();
    Rectangle::On(stamp)->SetPivot({0.5f, 0.5f});
    Rectangle::On(stamp)->SetAnchoredPosition({540, -690});
    AddText(stamp, {30, 20, 760, 150}, words, Letters::Huge, tone)->SetSize(116);
    return stamp;
}

SceneObject& AddPrizeCard(SceneObject& sheet, float left, const Tone& tone, const char* picture,
                          Handle<Engine::Label>& amount) {
    SceneObject& card = AddCard(sheet, {left, 1010, 300, 258}, tone)->Host();
    Rectangle::On(card)->SetPivot({0.5f, 0.5f});
    Rectangle::On(card)->SetAnchoredPosition({left + 150, -1139});
    AddRays(AddRoundClip(card, {4, 4, 292, 250}, 28), {-100, -150, 500, 500}, Cream.Middle, 0.4f);
    AddPicture(card, {60, 6, 180, 180}, picture);
    amount = AddText(card, {16, 172, 268, 74}, "", Letters::Title, tone);
    return card;
}

}    // namespace

void PVEIngameTowerView::LayOut(SceneObject& root) {
    constexpr Color dusk = Color::FromHex(0x140b2b, 0.9f), plum = Color::FromHex(0x2a1058, 0.82f);
    Engine::Gradient colors;
    colors.Colors = {{0, dusk}, {0.5f, plum}, {1, dusk}};
    const Ref<Image> veil = AddVeil(root);
    veil->SetTint(Color::White());
    veil->SetColors(std::move(colors));
    AddGlow(AddSheet(root, Edge::Middle), {-60, 0, 1200, 1200}, Violet.Middle, 0.8f);
    ObjPrizeBack = &AddLayer(root, "PrizeBack");
    AddPrizeBackdrop(*ObjPrizeBack);
    SceneObject& light = AddSheet(*ObjPrizeBack, Edge::Middle);
    AddRays(light, {-360, -320, 1800, 1800}, Gold.Middle, 0.6f);
    AddGlow(light, {-60, -20, 1200, 1200}, Orange.Middle, 0.7f);
    AddLayer(light, "Confetti").Add<Confetti>();

    SceneObject& sheet = AddSheet(root, Edge::Middle);
    Tower = PVETower::Add(sheet, {540, 900});
    ObjCompleted = &AddStamp(sheet, Gold, "COMPLETED");
    ObjFailed = &AddStamp(sheet, Red, "FAILED");
    LayOutPrizes(sheet);
    LayOutButtons(sheet);
    Sound = root.Add<SoundBehaviour>();
    HideResult();
}

void PVEIngameTowerView::LayOutPrizes(SceneObject& sheet) {
    ObjSilverHolder = &AddPrizeCard(sheet, 216, Blue, "Items/Currency/ICN_coins_silver_2", LblSilver);
    ObjMatchPointHolder = &AddPrizeCard(sheet, 564, Violet, RewardPoints, LblMatchPoint);
}

void PVEIngameTowerView::LayOutButtons(SceneObject& sheet) {
    BtnCollect = AddPlayButton(sheet, {230, 1370, 620, 184}, Green, "COLLECT");
    BtnAdReward = AddButton(sheet, {330, 1650, 420, 120}, Violet, "x2", "UI/Ads/PTN_ad");
    const Ref<FaceButton> supplies = AddPlayButton(sheet, {130, 1230, 820, 196}, Violet, "");
    BtnLoseAdReward = supplies;
    SceneObject& face = supplies->Face->Host();
    AddPicture(face, {50, 46, 90, 90}, "UI/Ads/PTN_ad");
    LblAdLoseSilver = AddPrice(face, {160, 40, 330, 100}, "Items/Currency/ICN_coins_silver_2", "", Violet);
    LblAdLoseMatchPoint = AddPrice(face, {500, 40, 280, 100}, RewardPoints, "", Violet);
    BtnContinue = AddButton(sheet, {320, 1530, 440, 120}, Blue, "CONTINUE");
}

void PVEIngameTowerView::HideResult() {
    for (SceneObject* part :
         {ObjPrizeBack.Get(), ObjCompleted.Get(), ObjFailed.Get(), ObjSilverHolder.Get(), ObjMatchPointHolder.Get(),
          &BtnCollect->Host(), &BtnAdReward->Host(), &BtnContinue->Host(), &BtnLoseAdReward->Host()})
        part->SetActive(false);
}

// ---- The window ----

PVEIngameTowerController::PVEIngameTowerController(const Ref<Client::Services>& services,
                                                   const Ref<PVE::PVEMatchModule>& rules)
    : _services(services), _pveMatchModule(rules) {}

void PVEIngameTowerController::OnWindowDidShow() {
    PVEIngameTowerView& view = Shown();
    view.HideResult();
    Listen(view.BtnCollect->Command().OnClick(), Bind<&PVEIngameTowerController::HandleCollect>(this));
    Listen(view.BtnAdReward->Command().OnClick(), Bind<&PVEIngameTowerController::HandleAd>(this));
    Listen(view.BtnContinue->Command().OnClick(), Bind<&PVEIngameTowerController::HandleContinue>(this));
    Listen(view.BtnLoseAdReward->Command().OnClick(), Bind<&PVEIngameTowerController::HandleLoseAd>(this));
    if (_services->Ads) {
        Listen(_services->Ads->AdForPlacementLoaded, Bind<&PVEIngameTowerController::HandleAdLoaded>(this));
        Listen(_services->Ads->AdRewardForPlacementReceived, Bind<&PVEIngameTowerController::HandleAdReward>(this));
        Listen(_services->Ads->AdRewardForPlacementHidden, Bind<&PVEIngameTowerController::HandleAdClosed>(this));
        Listen(_services->Ads->AdRewardForPlacementFailed, Bind<&PVEIngameTowerController::HandleAdClosed>(this));
    }
    AddCommands();
}

void PVEIngameTowerController::OnWindowWillHide() {
    _commands.Clear();
    Shown().HideResult();
}

void PVEIngameTowerController::AddCommands() {
    using namespace Console;
    const auto fail = Bind(this, [this](int frame) { FailFrame(frame, false); });
    _commands.Add({Make<ConsoleCommand>("PVETowerIntro", "", Bind<&PVEIngameTowerController::StartTower>(this)),
                   Make<ConsoleCommandWithArgument<int>>("PVETowerCompleteStage", "",
                                                         Bind<&PVEIngameTowerController::CompleteFrame>(this)),
                   Make<ConsoleCommandWithArgument<int>>("PVETowerFail", "", fail),
                   Make<ConsoleCommand>("PVETowerComplete", "", Bind<&PVEIngameTowerController::CompleteTower>(this)),
                   Make<ConsoleCommand>("PVETowerReset", "", Bind<&PVEIngameTowerController::ResetTower>(this)),
                   Make<ConsoleCommandWithArgument<int>>("PVETowerRewind", "",
                                                         Bind<&PVEIngameTowerController::RewindTower>(this)),
                   Make<ConsoleCommand>("PVETowerAdLose", "", Bind<&PVEIngameTowerController::ShowAdOnLose>(this))});
}

void PVEIngameTowerController::SetupTower() {
    const auto& level = *_pveMatchModule->PVELevel;
    PVEIngameTowerView& view = Shown();
    view.Tower->SetupTower(level, _pveMatchModule->FameLevelId, *_services->Templates, *_services->Player,
                           _pveMatchModule->IsFirstPlay);
    view.Tower->UpdateTowerType(_pveMatchModule->TowerType);
    const PlayerRules::TowerPrize prize = PlayerRules::PrizeOf(level, !_pveMatchModule->IsFirstPlay);
    view.LblSilver->SetText(UIUtils::CurrencyFormat(prize.Silver));
    view.LblMatchPoint->SetText(UIUtils::CurrencyFormat(static_cast<std::uint64_t>(prize.RewardPoints)));
    _isSetUp = true;
}

void PVEIngameTowerController::ResetTower() {
    Shown().HideResult();
    Shown().Tower->ResetTowerState();
}

void PVEIngameTowerController::StartTower() {
    ResetTower();
    Shown().Tower->ViewTransition(1);
    Shown().Tower->PlayStartTowerAnimation(Bind<&PVEIngameTowerController::End>(this));
}

void PVEIngameTowerController::TrackFrame(int order, const char* result, const char* reason) const {
    Track(*_services, "pve_betweenframes_result",
          {{"pve_level_id", _pveMatchModule->PVELevel->PVELevelId},
           {"pve_frame_order", order},
           {"pve_frame_result", result},
           {"pve_throw_count", _pveMatchModule->FrameCompletedThrows},
           {"pve_lose_reason", reason}});
}

void PVEIngameTowerController::CompleteFrame(int frameNumber) {
    TrackFrame(_pveMatchModule->CompletedFrames, "win", "");
    Shown().Tower->PlayCompleteFrameAnimation(frameNumber, Bind<&PVEIngameTowerController::End>(this));
}

void PVEIngameTowerController::RewindTower(int completedFrameNumber) {
    Shown().ObjFailed->SetActive(false);
    Shown().Tower->PlayRewindTowerAnimation(completedFrameNumber, Bind<&PVEIngameTowerController::End>(this));
}

// ---- The end of the tower ----

namespace {

/// Falls onto the screen, from this size.
void AppendFall(Sequence& steps, SceneObject& object, float fromScale, bool isNext, float seconds = 0.2f) {
    object.SetActive(true);
    object.SetLocalScale(fromScale);
    GroupOpacity* const group = object.GetOrAdd<GroupOpacity>().Get();
    group->SetAlpha(0);
    const auto scale = Engine::TweenScale(object, {1, 1, 1}, seconds, Ease::OutBounce);
    isNext ? steps.Append(scale) : steps.Join(scale);
    steps.Join(Engine::TweenValue<float>(
        group, [group] { return group->Alpha(); }, [group](float alpha) { group->SetAlpha(alpha); }, 1, seconds,
        Ease::InCubic));
}

void AppendStamp(Sequence& steps, SceneObject& stamp) {
    stamp.SetLocalRotation({});
    AppendFall(steps, stamp, 4, true);
    steps.Join(Engine::TweenRoll(stamp, 8, 0.2f, Ease::InCubic));
}

}    // namespace

void PVEIngameTowerController::FailFrame(int frameNumber, bool isLeaved) {
    if (!_isSetUp) SetupTower();    // left before the match had begun
    TrackFrame(_pveMatchModule->CompletedFrames + 1, "lose", isLeaved ? "leave" : "default");
    Shown().Tower->PlayFailFrameAnimation(frameNumber, Bind<&PVEIngameTowerController::ShowFailed>(this));
}

void PVEIngameTowerController::PlayFailed() { Shown().Sound->Play(SoundTypes::PVEFail, false); }

void PVEIngameTowerController::ShowFailed() {
    const auto steps = Make<Sequence>();
    steps->AppendPause(0.25f);
    steps->AppendCall(Bind<&PVEIngameTowerController::PlayFailed>(this));
    AppendStamp(*steps, *Shown().ObjFailed);
    steps->AppendPause(0.5f);
    steps->AppendCall(Bind<&PVEIngameTowerController::End>(this));
    steps->Play();
}

void PVEIngameTowerController::CompleteTower() {
    TrackFrame(_pveMatchModule->CompletedFrames, "win", "");
    Shown().Tower->PlayCompleteTowerAnimation(Bind<&PVEIngameTowerController::ShowRewards>(this));
}

void PVEIngameTowerController::PlayWinStamp() { Shown().Sound->Play(SoundTypes::PVEWinStamp, false); }
void PVEIngameTowerController::PlayButtons() { Shown().Sound->Play(SoundTypes::PVEWinButtonAppear, false); }

void PVEIngameTowerController::ShowRewards() {
    PVEIngameTowerView& view = Shown();
    view.ObjPrizeBack->SetActive(true);
    view.ObjPrizeBack->GetOrAdd<SoundBehaviour>()->Play(SoundTypes::PVEWinFX, false);
    const auto steps = Make<Sequence>();
    steps->AppendPause(0.5f);
    steps->AppendCall(Bind<&PVEIngameTowerController::PlayWinStamp>(this));
    AppendStamp(*steps, *view.ObjCompleted);
    steps->AppendPause(0.7f);
    AppendFall(*steps, *view.ObjSilverHolder, 4, true);
    AppendFall(*steps, *view.ObjMatchPointHolder, 4, true);
    steps->AppendPause(0.45f);
    steps->AppendCall(Bind<&PVEIngameTowerController::PlayButtons>(this));
    view.BtnCollect->SetEnable(false);
    AppendFall(*steps, view.BtnCollect->Host(), 3, true);
    view.BtnAdReward->SetEnable(false);
    if (!_pveMatchModule->IsFirstPlay) AppendFall(*steps, view.BtnAdReward->Host(), 3, false, 0.3f);
    steps->AppendPause(0.5f);
    steps->AppendCall(Bind<&PVEIngameTowerController::AllowToCollect>(this));
    steps->Play();
}

void PVEIngameTowerController::AllowToCollect() {
    Shown().BtnCollect->SetEnable(true);
    UpdateAdButton();
}

void PVEIngameTowerController::ShowAdOnLose() {
    PVEIngameTowerView& view = Shown();
    const auto& level = *_pveMatchModule->PVELevel;
    view.LblAdLoseSilver->SetText(Format("+{0}", level.AdLoseSilver));
    view.LblAdLoseMatchPoint->SetText(Format("+{0}", level.AdLoseRewardPoints));
    view.BtnContinue->SetEnable(false);
    view.BtnLoseAdReward->SetEnable(false);
    const auto steps = Make<Sequence>();
    steps->AppendPause(0.05f);
    steps->AppendCall(Bind<&PVEIngameTowerController::PlayButtons>(this));
    AppendFall(*steps, view.BtnLoseAdReward->Host(), 3, true, 0.15f);
    AppendFall(*steps, view.BtnContinue->Host(), 3, true, 0.1f);
    steps->AppendCall(Bind<&PVEIngameTowerController::AllowToContinue>(this));
    steps->Play();
}

void PVEIngameTowerController::AllowToContinue() {
    Shown().BtnContinue->SetEnable(true);
    Shown().BtnLoseAdReward->SetEnable(true);
}

// ---- Buttons and advertisements ----

bool PVEIngameTowerController::IsAdReady(PlacementId placement) const {
    return _services->Ads && _services->Ads->IsRewardAvalible(placement);
}

void PVEIngameTowerController::UpdateAdButton() {
    Shown().BtnAdReward->SetEnable(IsAdReady(PlacementId::PveDoubleSoft));
}

void PVEIngameTowerController::TrackLevel(const char* event) const {
    Track(*_services, event, {{"pve_level_id", _pveMatchModule->PVELevel->PVELevelId}});
}

void PVEIngameTowerController::HandleCollect(UIButton&) {
    TrackLevel(_pveMatchModule->IsFirstPlay ? "pve_1st_win_collect_tap" : "pve_not1st_win_collect_tap");
    End();
}

void PVEIngameTowerController::HandleAd(UIButton&) {
    TrackLevel("pve_not1st_win_ad_tap");
    if (!IsAdReady(PlacementId::PveDoubleSoft)) return End();
    _services->Ads->TryShowRewardedVideo(PlacementId::PveDoubleSoft);
}

void PVEIngameTowerController::HandleContinue(UIButton&) {
    Track(*_services, "pve_lose_compens_continue",
          {{"pve_level_id", _pveMatchModule->PVELevel->PVELevelId},
           {"pve_frame_order", _pveMatchModule->CompletedFrames + 1}});
    End();
}

void PVEIngameTowerController::HandleLoseAd(UIButton&) {
    Track(*_services, "pve_lose_compens_supplies",
          {{"pve_level_id", _pveMatchModule->PVELevel->PVELevelId},
           {"pve_frame_order", _pveMatchModule->CompletedFrames + 1}});
    Shown().BtnContinue->SetEnable(false);
    Shown().BtnLoseAdReward->SetEnable(false);
    if (!IsAdReady(PlacementId::PveLooseCompensation)) return End();
    _services->Ads->TryShowRewardedVideo(PlacementId::PveLooseCompensation);
}

void PVEIngameTowerController::HandleAdReward(PlacementId placement,
                                              const Ref<Shared::Messages::Entities::BaseEntity>&) {
    if (placement != PlacementId::PveDoubleSoft && placement != PlacementId::PveLooseCompensation) return;
    TrackLevel(placement == PlacementId::PveDoubleSoft ? "pve_not1st_win_ad_rewardreceived"
                                                       : "pve_lose_compens_supplies_rewardreceived");
    End();
}

void PVEIngameTowerController::HandleAdClosed(PlacementId placement) {
    if (placement == PlacementId::PveLooseCompensation) AllowToContinue();
}

void PVEIngameTowerController::HandleAdLoaded(PlacementId placement) {
    if (placement == PlacementId::PveDoubleSoft && Shown().BtnCollect->Enable()) UpdateAdButton();
}

namespace {
const RegisterWindow<PVEIngameTowerController, PVEIngameTowerView> window;
}

}    // namespace UISystem
