#include "match_flow/windows/post_game_window.h"

#include <algorithm>

#include "core_loop/player/player_data.h"
#include "engine/scene/catalogue.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "match_flow/constants.h"
#include "match_flow/states/game_state_machine.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/meta/store.h"
#include "model/economy/chests.h"
#include "model/economy/placements.h"
#include "model/entities/consumables.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "protocol/messages/match_completed.h"
#include "services/ad_integration.h"
#include "services/client_analytic.h"
#include "services/game_analytic_context.h"
#include "ui/framework/generated/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/store/buy_gold_popup.h"

namespace UISystem {

using State = Shared::Messages::MatchCompleted::CompletedState;
using namespace Shared::Messages;

PostGameController::PostGameController(const Ref<Client::Services>& services, const Ref<Game::GameStateMachine>& match)
    : _services(services), _match(match) {}
PostGameController::~PostGameController() = default;

void PostGameController::OnWindowDidShow() {
    PostGameView& view = Shown();
    view.LblResult->SetText("");
    for (SceneObject* hidden : {view.Prize.Get(), view.Light.Get(), &view.BtnLoseAd->Host(),
                                &view.BtnUnlockChestNow->Host(), &view.LblGoldForChestUnlock->Host()})
        hidden->SetActive(false);
    Listen(view.BtnMainMenu->Command().OnClick(), Bind<&PostGameController::Continue>(this));
    Listen(view.BtnLoseAd->Command().OnClick(), Bind<&PostGameController::WatchAd>(this));
    Listen(view.BtnUnlockChestNow->Command().OnClick(), Bind<&PostGameController::UnlockChestNow>(this));
    Listen(*_services->Network, Bind<&PostGameController::OnChestUnlocked>(this));
    if (_services->Ads)
        Listen(_services->Ads->AdRewardForPlacementReceived, Bind<&PostGameController::OnAdReward>(this));
    Listen(_services->Player->LastMatchData.LastMatchCompleted, Bind<&PostGameController::OnServerMatchCompleted>(this));
}

void PostGameController::OnServerMatchCompleted(const Ref<MatchCompleted>& result) {
    if (!result) return;
    ShowPlayers(*result);
    ShowRewards(*result);
    PostGameView& view = Shown();
    const bool isWon = result->State == State::Win;
    view.LblResult->SetText(isWon ? "YOU WIN!" : result->State == State::Loose ? "SO CLOSE!" : "DRAW");
    view.Player->ObjCrown->SetActive(isWon);
    view.Opponent->ObjCrown->SetActive(result->State == State::Loose);
    view.Light->SetActive(isWon);
    view.Prize->SetActive(isWon);
    view.BtnMainMenu->Caption->SetText(result->State == State::Loose ? "CONTINUE" : "COLLECT");
    if (isWon) ShowWin(*result);
    if (result->State == State::Loose) ShowLoss();
    if (!std::exchange(_isTold, true)) SendAnalytic(*result);
}

/// With their ratings before and after the match.
void PostGameController::ShowPlayers(const MatchCompleted& result) {
    const auto& room = *_match->Room;
    const auto& opponent = *_match->Opponent()->MetaData->PlayerData;
    const Client::PlayerData& player = *_services->Player;
    const int rating = player.Rating.Value();
    const bool isWon = result.State == State::Win, isLost = result.State == State::Loose;
    const int before = isWon ? rating - room.WinRating : isLost ? rating + room.LooseRating : rating;
    const int others = isWon ? opponent.Rating + room.LooseRating : isLost ? opponent.Rating - room.WinRating
                                                                           : opponent.Rating;
    PostGameView& view = Shown();
    view.Player->Setup(player.Nick.Value(), player.AvatarID.Value(), rating, std::max(before, 0));
    view.Opponent->Setup(opponent.Nick, opponent.Avatar, opponent.Rating, std::max(others, 0));

    const auto frames = _match->Match->GetMatchFrameInfos(_match->LocalId());
    for (const auto& entry : frames.OrEmpty()) {
        const bool isPlayer = entry.Key == _match->LocalId();
        int score = 0;
        for (const auto& frame : entry.Value) score += frame.FullScore();
        (isPlayer ? view.PlayerScore : view.OpponentScore)->Show(entry.Value, false);
        (isPlayer ? view.Player : view.Opponent)->LblScore->SetText(std::to_string(score));
    }
}

void PostGameController::ShowRewards(const MatchCompleted& result) {
    if (!result.Rewards) return;
    PostGameView& view = Shown();
    const auto audience = std::max(_match->MostFamePoints(), 1);
    const std::int32_t followers = result.Rewards->AddFollowers;
    view.BarFamePoints->SetProgress(
        std::clamp(static_cast<float>(followers) / static_cast<float>(audience), 0.0f, 1.0f));
    view.BarFamePoints->SetProgressTitle(Format("{0} / {1}", followers, audience));
    view.LblFollowersSilver->SetText(Format("+{0}", result.Rewards->FromFollowersSilver));
    view.LblRewardPoints->SetText(Format("+{0}", result.Rewards->AddRewardPoints));
    view.LblSilver->SetText(UIUtils::CurrencyFormat(result.Rewards->FromFollowersSilver +
                                                    static_cast<std::uint64_t>(std::max(_match->Room->WinSilver, 0))));
}

// ---- After a win

/// All slots are full, and the chest of this match waits for gold.
bool PostGameController::HasNoRoomForChest() const {
    const Client::PlayerData& player = *_services->Player;
    const auto extra = player.ExtraWinChest.Value();
    const auto stats = player.Stats.Value();
    return extra && extra->WinChest && stats && stats->ShortStat &&
           extra->ForGameOrder == stats->ShortStat->TotalMatches &&
           player.WinChestList.Value().OrEmpty().size() >= Game::Constants::MAX_WIN_CHEST_SLOT_COUNT;
}

void PostGameController::ShowWin(const MatchCompleted& result) {
    PostGameView& view = Shown();
    const auto chest = _services->Templates->GetVisualChestData(result.WinChest);
    view.ImgChest->Host().SetActive(static_cast<bool>(chest));
    if (chest)
        view.ImgChest->SetSource(
            Catalogue::Load<Sprite>(Client::EntityTemplatesHolder::GetPathToChestIcon(chest->Icon)));
    const bool isFull = HasNoRoomForChest();
    view.BtnUnlockChestNow->Host().SetActive(isFull);
    view.LblGoldForChestUnlock->Host().SetActive(isFull);
    if (!isFull) return;
    view.BtnMainMenu->Caption->SetText("SKIP REWARD");
    view.LblGoldForChestUnlock->SetText(
        std::to_string(_services->Player->ExtraWinChest.Value()->WinChest->OpenPrice));
}

void PostGameController::UnlockChestNow(UIButton&) {
    const Client::PlayerData& player = *_services->Player;
    const auto extra = player.ExtraWinChest.Value();
    const auto result = player.LastMatchData.LastMatchCompleted.Value();
    if (!extra || !extra->WinChest || !result) return;
    const auto price = static_cast<std::uint64_t>(extra->WinChest->OpenPrice);
    const std::uint64_t gold = player.CurrenryGold.Value();
    if (gold < price) {
        const auto popup = Make<BuyGoldPopupController>(_services);
        popup->Setup(price - gold);
        return WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
    }
    auto request = Make<RewardLine::UnlockChestWithHardRequest>();
    request->WinChestId = result->WinChestInventoryId;
    _services->Network->Send(request);
}

void PostGameController::OnChestUnlocked(const Ref<RewardLine::UnlockChestWithHardResponse>& response) {
    const auto window = Make<ChestOpenWindowController>(_services, response->Reward.As<Entities::ChestItem>());
    Listen(window->OnWindowHide(), Bind<&PostGameController::OnChestClosed>(this));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
}

// ---- After a loss

bool PostGameController::IsSilverOffered() const {
    const auto record = _services->Player->AdPlacements.Value();
    if (!record || !_services->Ads || !_services->Ads->IsRewardAvalible(PlacementId::SoftPostgame)) return false;
    for (const auto& placement : record->Placements.OrEmpty())
        if (placement->Id == PlacementId::SoftPostgame) return placement->HasShowsLeft();
    return false;
}

void PostGameController::ShowLoss() {
    const bool isOffered = IsSilverOffered();
    Shown().BtnLoseAd->Host().SetActive(isOffered);
    if (!isOffered) return;
    _returnedSoft =
        Client::ConfigLocator::GetTypedConfig<Configs::BuyInReturnConfig>()->GetBuyInReturn(_match->Match->RoomId);
    Shown().LblSilverFromAd->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(_returnedSoft)));
}

void PostGameController::WatchAd(UIButton&) { _services->Ads->TryShowRewardedVideo(PlacementId::SoftPostgame); }

void PostGameController::OnAdReward(PlacementId placement, const Ref<Entities::BaseEntity>&) {
    if (placement != PlacementId::SoftPostgame) return;
    _services->Player->LastMatchData.ReturnedSilver = _returnedSoft;
    OnContinueClick.Raise();
}

// ---- On

void PostGameController::Continue(UIButton&) {
    if (_services->Analytics) _services->Analytics->TrackEvent("postmatch_continue");
    OnContinueClick.Raise();
}

void PostGameController::SendAnalytic(const MatchCompleted& result) {
    if (!_services->Analytics) return;
    Client::AnalyticData data = _services->Player->GetAnalyticPlayerStats();
    data.Add("room_id", _match->Match->RoomId);
    data.Add("player_score", Shown().Player->LblScore->Written());
    data.Add("opp_score", Shown().Opponent->LblScore->Written());
    data.Add("followers_gained", result.Rewards ? result.Rewards->AddFollowers : 0);
    data.Add("result", result.State);
    data.Add("leave", result.MatchLeaved);
    data.Add("opponent_id", result.OpponentId);
    data.Add("subroom_id", result.SequenceId);
    _match->Analytics->FillData(data);
    _services->Analytics->TrackEvent("postmatch", data);
}

namespace {
const RegisterWindow<PostGameController, PostGameView> window{WindowLook::FullPage};
}

}    // namespace UISystem
