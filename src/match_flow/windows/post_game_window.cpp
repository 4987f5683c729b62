#include "match_flow/windows/post_game_window.h"

#include <algorithm>

#include "common/constants.h"
#include "engine/scene/catalogue.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/ad_integration.h"
#include "integrations/client_analytic.h"
#include "integrations/game_analytic_context.h"
#include "integrations/track.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_flow/states/game_state_machine.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/meta/store.h"
#include "model/economy/chests.h"
#include "model/economy/placements.h"
#include "model/entities/consumables.h"
#include "model/progression/fame.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "protocol/messages/match_completed.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/profile/profile_window.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/store/buy_gold_popup.h"
#include "ui/store/store/prices.h"

namespace UISystem {

using State = Shared::Messages::MatchCompleted::CompletedState;
using namespace Shared::Messages;

PostGameController::PostGameController(const Ref<Client::Services>& services, const Ref<Game::GameStateMachine>& match)
    : _services(services), _match(match) {}
PostGameController::~PostGameController() = default;

void PostGameController::OnWindowDidShow() {
    PostGameView& view = Shown();
    view.LblResult->SetText("");
    for (SceneObject* hidden : {view.Light.Get(), view.Chest.Get(), &view.BtnLoseAd->Host()}) hidden->SetActive(false);
    Listen(_services->Player->CurrenryGold, Bind<&PostGameController::ShowGold>(this));
    Listen(_services->Player->CurrenrySilver, Bind<&PostGameController::ShowSilver>(this));
    Game::InGameEmojiChatModule& chat = *_match->Chat;
    chat.Prepare(view.EmojiChatPlayerInput.Lock(), view.EmojiChatOutput.Lock());
    chat.ToPostgameState();
    chat.SwitchInput(false);

    constexpr float ProfileDelay = 2.5f;
    Director::Instance().StateScheduler().Schedule(Bind<&PostGameController::LetProfilesOpen>(this), ProfileDelay);
    for (const auto& who : {view.UserPanelPlayer, view.UserPanelOpponent})
        Listen(who->OnProfileClick, Bind<&PostGameController::HandleProfileClicked>(this));
    Listen(view.BtnMainMenu->Command().OnClick(), Bind<&PostGameController::Continue>(this));
    Listen(view.BtnLoseAd->Command().OnClick(), Bind<&PostGameController::WatchAd>(this));
    Listen(view.BtnUnlockChestNow->Command().OnClick(), Bind<&PostGameController::UnlockChestNow>(this));
    Listen(_services->Player->LastMatchData.LastMatchCompleted,
           Bind<&PostGameController::OnServerMatchCompleted>(this));
    Listen(_services->Player->AdPlacements, Bind<&PostGameController::OnPlacements>(this));
    if (!_services->Ads) return;
    Listen(_services->Ads->AdForPlacementLoaded, Bind<&PostGameController::OnAdLoaded>(this));
    Listen(_services->Ads->AdRewardForPlacementReceived, Bind<&PostGameController::OnAdReward>(this));
}

void PostGameController::OnWindowWillHide() {
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _match->Chat->SwitchInput(false);
    _match->Chat->Clear();
    _profile = nullptr;
}

void PostGameController::OnServerMatchCompleted(const Ref<MatchCompleted>& result) {
    if (!result) return;
    ShowSponsor();
    ShowPlayers(*result);
    ShowRewards(*result);
    PostGameView& view = Shown();
    const bool isWon = result->State == State::Win;
    const Scores scores = CountScores();
    const bool isPresent = isWon && scores.Player < scores.Opponent;    // a newcomer's first match cannot be lost
    view.LblResult->SetText(isPresent                      ? "GOOD TRY!"
                            : isWon                        ? "YOU WIN!"
                            : result->State == State::Draw ? "DRAW"
                            : WasNarrow(*result)           ? "SO CLOSE!"
                                                           : "NEXT TIME!");
    view.UserPanelPlayer->ShowRank(isWon && !isPresent);
    view.UserPanelOpponent->ShowRank(result->State == State::Loose);
    view.ShowEnding(isWon, result->State == State::Loose);
    if (isWon) ShowWin(*result);
    if (result->State == State::Loose) ShowLoss();
    if (std::exchange(_isTold, true)) return;
    SendAnalytic(*result);
    Talk(*result);
}

/// A strike more, and it would have been another match.
bool PostGameController::WasNarrow(const MatchCompleted& result) const {
    constexpr int Strike = 10;
    const Scores scores = CountScores();
    return !result.MatchLeaved && scores.Opponent - scores.Player <= Strike;
}

void PostGameController::Talk(const MatchCompleted& result) {
    const Scores scores = CountScores();
    _match->Chat->SwitchInput(true);
    _match->Chat->TriggerHelper()->OnGameResultShowed(result.State, scores.Player, scores.Opponent);
}

/// Of the player's present fame level.
void PostGameController::ShowSponsor() {
    PostGameView& view = Shown();
    view.Sponsor->Host().SetActive(false);
    const auto fame = _services->Player->FameInfo.Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    const auto sponsors = Client::ConfigLocator::GetTypedConfig<Configs::SponsorsConfig>();
    const auto sponsor = progress && sponsors ? sponsors->GetSponsor(progress->SelectedSponsor) : nullptr;
    if (!progress || progress->SelectedSponsor.IsBlank()) LogError("match", "Current sponsor is null!!!");
    if (!sponsor) return;
    const auto* look = Game::LocalConfigHolder::Default()->VisualSponsorConfig->GetSponsorData(sponsor->Id);
    view.Sponsor->SetupSponsor(look ? look->Texture : nullptr, sponsor->IsPremium);
    view.Sponsor->Host().SetActive(true);
}

/// With their ratings before and after the match.
void PostGameController::ShowPlayers(const MatchCompleted& result) {
    const auto& room = *_match->RoomData;
    const auto& opponent = *_match->Opponent()->MetaData->PlayerData;
    const Client::PlayerData& player = *_services->Player;
    const auto own = Make<Models::ShortPlayerData>();
    own->PlayerId = _match->LocalId();
    own->Nick = player.Nick.Value();
    own->Avatar = player.AvatarID.Value();
    const bool isWon = result.State == State::Win, isLost = result.State == State::Loose;
    // The server hears of a newcomer's first match, and pays for it, only when the player goes on from here.
    const bool isPaidLater = isWon && _match->Match->CustomNetworkMode == Core::CustomNetworkMode::Tutorial;
    own->Rating = player.Rating.Value() + (isPaidLater ? room.WinRating : 0);
    // As it was when they met; the result has changed it since.
    const auto other = Make<Models::ShortPlayerData>(opponent);
    other->Rating = std::max(0, opponent.Rating + (isWon ? -room.LooseRating : isLost ? room.WinRating : 0));
    PostGameView& view = Shown();
    view.UserPanelPlayer->Setup(*own, _match->Match->GetPlayerMatchData(own->PlayerId)->MetaData->PlayerData->Rating);
    view.UserPanelOpponent->Setup(*other, opponent.Rating);

    const auto frames = _match->Match->GetMatchFrameInfos(_match->LocalId());
    for (const auto& entry : frames.OrEmpty())
        (entry.Key == _match->LocalId() ? view.PlayerScore : view.OpponentScore)->Show(entry.Value);
    const Scores scores = CountScores();
    view.UserPanelPlayer->LblScore->SetText(std::to_string(scores.Player));
    view.UserPanelOpponent->LblScore->SetText(std::to_string(scores.Opponent));
}

PostGameController::Scores PostGameController::CountScores() const {
    Scores scores;
    const auto frames = _match->Match->GetMatchFrameInfos(_match->LocalId());
    for (const auto& entry : frames.OrEmpty())
        for (const auto& frame : entry.Value)
            (entry.Key == _match->LocalId() ? scores.Player : scores.Opponent) += frame.FullScore();
    return scores;
}

void PostGameController::ShowRewards(const MatchCompleted& result) {
    if (!result.Rewards) return;
    PostGameView& view = Shown();
    const bool isWon = result.State == State::Win;
    const std::int32_t followers = result.Rewards->AddFollowers;
    const std::uint64_t silverOfFollowers = followers > 0 ? result.Rewards->FromFollowersSilver : 0;
    Ring(view.UserPanelPlayer->Host(), SoundTypes::PostGameIncrementPlayerCups, 0.4f);
    if (result.State != State::Loose) {
        Ring(view.LblSilver->Host(), SoundTypes::PostGameAddTotalCurrency, 0.6f);
        if (silverOfFollowers > 0)
            Director::Instance().StateScheduler().Schedule(Bind<&PostGameController::AddFollowersSilver>(this), 1.2f);
    }
    const auto audience = std::max(_match->MostFamePoints(), 1);
    view.ShowFollowers(!isWon || followers > 0);
    view.BarFamePoints->SetProgress(
        std::clamp(static_cast<float>(followers) / static_cast<float>(audience), 0.0f, 1.0f));
    view.BarFamePoints->SetProgressTitle(Format("{0} / {1}", followers, audience));
    view.LblFollowersSilver->SetText(Format("+{0}", silverOfFollowers));
    view.LblRewardPoints->SetText(Format("+{0}", result.Rewards->AddRewardPoints));
    view.LblSilver->SetText(
        UIUtils::CurrencyFormat(isWon ? _match->RoomData->WinSilver + silverOfFollowers : result.Rewards->AddSilver));
}

void PostGameController::ShowGold(std::uint64_t gold) { Shown().LblGold->SetText(UIUtils::CurrencyFormat(gold)); }
void PostGameController::ShowSilver(std::uint64_t silver) {
    Shown().LblOwnSilver->SetText(UIUtils::CurrencyFormat(silver));
}

void PostGameController::Ring(SceneObject& part, SoundTypes sound, float delay) {
    const auto source = part.GetOrAdd<SoundBehaviour>();
    const auto ring = [source = source.Get(), sound] { source->Play(sound, false); };
    Director::Instance().StateScheduler().Schedule(Bind(source.Get(), ring), delay);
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
    view.ImgChest->SetGrey(isFull ? 1 : 0);
    if (isFull) view.OfferChest(_services->Player->ExtraWinChest.Value()->WinChest->OpenPrice);
}

void PostGameController::UnlockChestNow(UIButton&) {
    Track("postmatch_unlocknow");
    const Client::PlayerData& player = *_services->Player;
    const auto extra = player.ExtraWinChest.Value();
    const auto result = player.LastMatchData.LastMatchCompleted.Value();
    if (!extra || !extra->WinChest || !result) return;
    const auto price = static_cast<std::uint64_t>(extra->WinChest->OpenPrice);
    const auto missing = PlayerRules::Missing(PurseOf(player), {.Gold = price});
    if (missing.Gold > 0) {
        const auto popup = Make<BuyGoldPopupController>(_services);
        popup->Setup(missing.Gold);
        return WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
    }
    auto request = Make<RewardLine::UnlockChestWithHardRequest>();
    request->WinChestId = result->WinChestInventoryId;
    Ask(*_services->Network, request, Bind<&PostGameController::OnChestUnlocked>(this));
}

/// Not while a chest that is paid for is on its way.
void PostGameController::OnAwaitingChanged() {
    for (const auto& button : {Shown().BtnUnlockChestNow, Shown().BtnMainMenu}) button->SetEnable(!IsAwaiting());
}

void PostGameController::OnChestUnlocked(const Ref<RewardLine::UnlockChestWithHardResponse>& response) {
    if (response->Error) return;
    const auto window = OpenChest(_services, response->Reward, "postmatch");
    if (!IsActive()) return;    // the line has brought the player into the menu
    if (!window) return GoOn();
    Listen(window->OnWindowHide(), Bind<&PostGameController::OnChestClosed>(this));
}

// ---- After a loss

bool PostGameController::IsSilverOffered() const { return CanWatchAd(*_services, PlacementId::SoftPostgame); }

void PostGameController::ShowLoss() {
    const bool isOffered = IsSilverOffered();
    Shown().BtnLoseAd->Host().SetActive(isOffered);
    if (!isOffered) return;
    _returnedSoft =
        Client::ConfigLocator::GetTypedConfig<Configs::BuyInReturnConfig>()->GetBuyInReturn(_match->Match->RoomId);
    Shown().LblSilverFromAd->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(_returnedSoft)));
}

/// Once it has gone it stays away.
void PostGameController::UpdateAdInfo() {
    if (!IsSilverOffered()) Shown().BtnLoseAd->Host().SetActive(false);
}

void PostGameController::WatchAd(UIButton&) {
    Track("ad_soft_return_tap");
    _services->Ads->TryShowRewardedVideo(PlacementId::SoftPostgame);
}

void PostGameController::OnAdReward(PlacementId placement, const Ref<Entities::BaseEntity>&) {
    if (placement != PlacementId::SoftPostgame) return;
    Track("ad_soft_return_rewardreceived");
    _services->Player->LastMatchData.ReturnedSilver = _returnedSoft;
    OnContinueClick.Raise();
}

// ---- On

void PostGameController::HandleProfileClicked(const Text& playerId) {
    const auto player = _match->Match->GetPlayerMatchData(playerId);
    if (!_canShowProfile || !player) return;
    if (!_profile) _profile = Make<ProfileMenuController>(_services);
    WindowsPool::Instance().ShowWindow(_profile, WindowLayer::High);
    _profile->ShowProfile(player->MetaData->PlayerData, ProfileMenuController::ProfileShowSource::postmatch);
}

void PostGameController::GoOn() {
    const Game::InGameEmojiChatModule& chat = *_match->Chat;
    Client::Track(*_services, "postmatch_continue",
                  {{"emoji_profile_id", chat.SelectedBotProfileId},
                   {"emoji_sent_postmatch_count", chat.EmojiPostgameSended},
                   {"emoji_recieved_postmatch_count", chat.EmojiPostgameReceived}});
    OnContinueClick.Raise();
}

// ---- Statistics

void PostGameController::Track(const char* event) const {
    Client::AnalyticData data = _services->Player->GetAnalyticPlayerStats();
    data.Add("room_id", _match->Match->RoomId);
    Client::Track(*_services, event, data);
}

void PostGameController::SendAnalytic(const MatchCompleted& result) {
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::MatchDuration);
    if (!_services->Analytics) return;
    using Effects = Game::ExtraEffectHelper;
    const Scores scores = CountScores();
    const Models::MatchMetaData& own = *_match->Match->GetPlayerMatchData(_match->LocalId())->MetaData;
    std::string layouts;
    for (const auto& layout : own.PinLayouts.OrEmpty()) layouts += (layouts.empty() ? "" : ";") + layout->Id.OrEmpty();

    Client::AnalyticData data = _services->Player->GetAnalyticPlayerStats();
    data.Add("room_id", _match->Match->RoomId);
    data.Add("player_score", scores.Player);
    data.Add("opp_score", scores.Opponent);
    data.Add("followers_gained", result.Rewards ? result.Rewards->AddFollowers : 0);
    data.Add("result", result.State);
    data.Add("leave", result.MatchLeaved);
    data.Add("crit_count_lt", Effects::TotalCount(Effects::ExtraEffectType::Critical));
    data.Add("focus_count_lt", Effects::TotalCount(Effects::ExtraEffectType::Focus));
    data.Add("luck_count_lt", Effects::TotalCount(Effects::ExtraEffectType::Luck));
    data.Add("opp_replay_quality_segment", own.Quality);
    data.Add("match_pins_layouts", "[" + layouts + "]");
    data.Add("emoji_profile_id", _match->Chat->SelectedBotProfileId);
    data.Add("emoji_recieved_ingame_count", _match->Chat->EmojiIngameReceived);
    data.Add("emoji_sent_ingame_count", _match->Chat->EmojiIngameSended);
    data.Add("opponent_id", result.OpponentId);
    data.Add("subroom_id", result.SequenceId);
    _match->AnalyticContext->FillData(data);
    _services->Analytics->TrackEvent("postmatch", data);
    TrackProgress();
}

/// What the services that count installs want to know.
void PostGameController::TrackProgress() const {
    const Client::PlayerData& player = *_services->Player;
    const std::int32_t roomBefore = player.LastMatchData.RoomBefore;
    if (player.LastUnlockerRoomId.Value() != roomBefore && roomBefore != 0)
        _services->Analytics->TrackEvent("room_unlock_fact", player.GetAnalyticPlayerStats());
    const auto stats = player.Stats.Value();
    if (!stats || !stats->ShortStat) return;
    const bool isCountedLater = _match->Match->CustomNetworkMode == Core::CustomNetworkMode::Tutorial;
    for (const std::uint32_t matches : {1, 10, 25, 50, 100, 250, 500, 1000, 2000})
        if (stats->ShortStat->TotalMatches + isCountedLater == matches)
            _services->Analytics->TrackAdjustEvent("lvl" + std::to_string(matches));
}

namespace {
const RegisterWindow<PostGameController, PostGameView> window;
}

}    // namespace UISystem
