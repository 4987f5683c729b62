#include "core_loop/states/meta_menu_state.h"

#include <algorithm>

#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "core_loop/states/menu_tutorial.h"
#include "devtools/commands/console_helper.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scene/transfer_ui.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_manager.h"
#include "gameplay/looks/unit_main_menu_animator.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/track.h"
#include "match_flow/windows/new_room_popup.h"
#include "menu/meta_menu_holder.h"
#include "menu/tutorial/context_tutorial_helper.h"
#include "model/configs/match/fame_levels.h"
#include "model/economy/chests.h"
#include "model/economy/special_offer_messages.h"
#include "model/progression/fame.h"
#include "modules/journal_module.h"
#include "modules/practice_module.h"
#include "modules/routers/practice_network_router.h"
#include "modules/routers/pve_network_router.h"
#include "modules/shop_module.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/leagues/league_info_popup.h"
#include "progression/leagues/league_module.h"
#include "progression/leagues/league_promotion_module.h"
#include "progression/quests/quest_module.h"
#include "protocol/messages/profile.h"
#include "pve_tutorial/activities/new_fame_level_helper.h"
#include "pve_tutorial/activities/new_step_popup.h"
#include "pve_tutorial/match/tower_prize.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/popups/update_info_popup.h"

using namespace Game::Constants;
using namespace Shared::Messages;
using Shared::Messages::WheelOfFortune::SpinnerType;

namespace Client::CoreLoop {

// ---- Coming ----

void MetaMenuState::OnEnter() {
    Quality::QualityManagerSource::Instance().EnablePerformanceEvaluation(
        Quality::QualityManagerSource::MAIN_MENU_ENVIRONMENT, "");
    SoundManager::Instance().PlayMusic(SoundTypes::MenuMusic);
    _metaMenuHolder = Make<UISystem::MetaMenuHolder>(Services());
    _isBuilt = false;
    _windowsToShow.clear();
    Listen(_context->OnScenelWasLoaded, Bind<&MetaMenuState::SceneLoaded>(this));
    LoadScenes();
    AskForChests();
    StateReady();
    Listen(Services()->Network->OnLogin, Bind<&MetaMenuState::HandleLogin>(this));
    Listen(Services()->Configs->OnConfigsChanged, Bind<&MetaMenuState::HandleConfigsChanged>(this));
    if (Services()->Configs->MayBeOld()) Services()->Configs->Init(Services()->Network);
}

void MetaMenuState::AskForChests() {
    Services()->Network->Send(Make<RewardLine::GetWinChestsRequest>());
    Services()->Network->Send(Make<MainMenuChests::GetMainMenuChestRequest>());
}

void MetaMenuState::AskModules() {
    const Ref<Client::Services>& services = Services();
    if (services->Quests) {
        services->Quests->CheckQuests();
        services->Quests->CheckSeasonPass();
    }
    if (services->Shop) services->Shop->CheckShop();
    if (services->Leagues) services->Leagues->CheckLeagues();
    if (services->Journal) services->Journal->CheckNews();
}

/// After a line that broke for a moment: what the server told meanwhile is lost, and its prices may be others.
void MetaMenuState::HandleLogin() {
    Services()->Configs->Init(Services()->Network);
    AskForChests();
    if (!_isBuilt) return;
    AskModules();
    Services()->Network->Send(Make<WheelOfFortune::Requests::GetSpinnerItemsRequest>());
}

/// Everything on the screen was made from the old ones; the sign-in begins with the new ones.
void MetaMenuState::HandleConfigsChanged() { Services()->Network->Disconnect(); }

void MetaMenuState::LoadScenes() {
    _scenesToLoad.clear();
    const auto isMissing = [this](std::string_view name) {
        if (Scenes::Find(name)) return false;
        _scenesToLoad.emplace_back(name);
        return true;
    };
    if (isMissing(MAIN_MENU_SCENE_NAME)) ResourceSystem::Instance()->LoadLevel(MAIN_MENU_SCENE_NAME, false);
    if (isMissing(MAIN_MENU_VISUAL_SCENE_NAME))
        ResourceSystem::Instance()->LoadLevel(MAIN_MENU_VISUAL_SCENE_NAME, true);
}

void MetaMenuState::SceneLoaded(const std::string& name) {
    std::erase(_scenesToLoad, name);
    StateReady();
}

void MetaMenuState::StateReady() {
    if (!_scenesToLoad.empty() || std::exchange(_isBuilt, true)) return;
    Init();
}

void MetaMenuState::Init() {
    if (_context->TransferUi) _context->TransferUi->Hide();
    const Ref<Client::Services>& services = Services();
    Listen(services->Player->OneTimeOfferData.OnOneTimeOfferUpdated, Bind<&MetaMenuState::OnOneTimeOfferUpdated>(this));
    _metaMenuHolder->CameraControl = Scenes::FindFirst<UISystem::MainMenuCameraControl>();
    Listen(_metaMenuHolder->OnMatchStart, Bind<&MetaMenuState::OnPlayClick>(this));
    Listen(_metaMenuHolder->OnPracticeStart, Bind<&MetaMenuState::OnPracticePlayClick>(this));
    Listen(_metaMenuHolder->OnPVELevelStart, Bind<&MetaMenuState::OnPVELevelStart>(this));
    _metaMenuHolder->Show();
    Listen(services->Player->PlayerInventory.OnInventoryUpdated, Bind<&MetaMenuState::DressBowler>(this));
    DressBowler();
    StartModules();
    if (!services->Tutorial || services->Tutorial->IsEnded()) Track(*services, "mm");
    if (_context->IsFirstLoad) {
        TickTimer& timer = Director::Instance().SimpleTimer();
        timer.StopTimer(TickTimer::TimerType::MMLoading);
        Track(*services, "mm_loading_time",
              {{"mm_loading_time", timer.GetTimeSec(TickTimer::TimerType::MMLoading)},
               {"bundle_loading_time", timer.GetTimeSec(TickTimer::TimerType::BundleLoading)}});
    }
    ShowWhatTheMatchBrought();
    Game::AskForTowerPrizeAgain(services);
}

void MetaMenuState::DressBowler() {
    const auto bowler = Scenes::FindFirst<Game::UnitMainMenuAnimator>();
    const auto preset = Services()->Player->PlayerInventory.ActivePreset();
    if (bowler && preset) bowler->HandleInventoryUpdated(preset->Entities);
}

void MetaMenuState::StartModules() {
    const Ref<Client::Services>& services = Services();
    AskModules();
    if (services->Quests) services->Quests->StartShowQuestPopups();
    _newFameLevelHelper = Make<NewFameLevelHelper>(services);
    _leaguePromotionModule = Make<LeaguePromotionModule>(services);
    Console::ConsoleHelper::AddMetaMenuCommands(services, _leaguePromotionModule);
    if (services->Tutorial) _tutorial = Make<MenuTutorial>(services, _metaMenuHolder);
    _contextTutorial = Make<UISystem::ContextTutorialHelper>(services, _metaMenuHolder);
    Listen(_contextTutorial->OnContextTutorialStageEnded,
           Bind<&UISystem::MetaMenuHolder::ShowMainMenuHand>(_metaMenuHolder));
    using State = LeagueModule::LeagueAppearanceState;
    if (services->Leagues && services->Player->AreLeaguesOpen() &&
        services->Leagues->LeagueAppearance() == State::Closed)
        services->Leagues->SetLeagueAppearance(State::Unlocked);
}

void MetaMenuState::ShowWhatTheMatchBrought() {
    const Ref<Client::Services>& services = Services();
    const Ref<LastPVEMatchData> tower = services->Player->LastPVEMatchData.Get();
    if (tower && !tower->IsEmpty()) {
        _metaMenuHolder->SwitchToActivities(false);
        tower->Clear();
    } else if (services->Practice && services->Practice->HasPracticeInfo) {
        _metaMenuHolder->ShowRoomMenu();
    } else if (services->Tutorial && services->Tutorial->IsStageActive(Tutorial::TutorialStage::Six)) {
        OnLastMatchRewardShowed();
    } else {
        _metaMenuHolder->ShowLastMatchReward(Bind<&MetaMenuState::OnLastMatchRewardShowed>(this));
    }
}

void MetaMenuState::Update(float deltaTime) {
    if (_metaMenuHolder) _metaMenuHolder->Update(deltaTime);
}

// ---- What is new ----

void MetaMenuState::OnLastMatchRewardShowed() {
    if (!_isBuilt || TryShowNewActivityUnlock()) return;
    TryShowApologyPopup();
    _windowsToShow = {&MetaMenuState::TryShowNewRoom,
                      &MetaMenuState::TryShowTutorail,
                      &MetaMenuState::TryShowNewFameLevel,
                      &MetaMenuState::TryShowLeagues,
                      &MetaMenuState::TryShowWheelOfFortune,
                      &MetaMenuState::TryShowOneTimeOffer,
                      &MetaMenuState::TryShowSpecialOffer,
                      &MetaMenuState::TryShowContextTutorial,
                      &MetaMenuState::TryShowSponsorActivitiesHand};
    CheckForWindowsToShow();
}

void MetaMenuState::CheckForWindowsToShow() {
    while (!_windowsToShow.empty()) {
        const Check check = _windowsToShow.front();
        _windowsToShow.pop_front();
        if ((this->*check)()) return;
    }
}

template <class E>
void MetaMenuState::GoOnAfter(E& event) {
    if constexpr (requires { event.Attach(Bind<&MetaMenuState::GoOn>(this)); })
        _waiting.Listen(event, Bind<&MetaMenuState::GoOn>(this));
    else
        _waiting.Listen(event, Bind<&MetaMenuState::HandleWindowHide>(this));
}

void MetaMenuState::GoOn() {
    _waiting.End();
    CheckForWindowsToShow();
}

bool MetaMenuState::TryShowNewActivityUnlock() {
    const PlayerData& player = *Services()->Player;
    const auto before = player.Stats.GetPrev(), now = player.Stats.Get();
    const std::int64_t beforeMatch = player.LastMatchData.FollowersBefore;
    const auto fame = player.FameInfo.Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    const bool isKnown = beforeMatch >= 0 || (before && before->ShortStat);
    if (!isKnown || !now || !now->ShortStat || !progress || progress->SelectedSponsor.IsBlank()) return false;
    // A login since the match has told of everything anew.
    const std::int64_t followersBefore = beforeMatch >= 0 ? beforeMatch : before->ShortStat->Followers;
    const std::int64_t followers = now->ShortStat->Followers;
    const auto levels = ConfigLocator::GetTypedConfig<Configs::FameLevelConfig>();
    if (followers == followersBefore || !levels) return false;
    const auto stepOf = [&](std::int64_t count) {
        const auto level = levels->GetFameLevel(count);
        return level ? level->GetFameStep(std::int32_t(count)) : nullptr;
    };
    const auto step = stepOf(followers);
    constexpr std::string_view Shown = Game::Vocabulary::LAST_SHOWED_FAME_STEP_GUID;
    if (!step || step == stepOf(followersBefore) || step->FameStepId == PlayerStorage::GetString(Shown)) return false;

    const auto& looks = Game::LocalConfigHolder::Default()->VisualFameLevelConfig;
    const auto* level = looks->GetFameLvlData(levels->GetFameLevel(followers)->Id);
    if (!level) return true;
    Track(*Services(), "pve_step_unlock_popup_show", {{"pve_step_id", step->FameStepId}});
    const auto* stepLooks = level->GetStepData(step->FameStepId);
    const auto popup = Make<UISystem::NewStepUnlockedPopupController>(stepLooks ? stepLooks->Title : "");
    Listen(popup->OkBtnClicked, Bind(this, [this] { _metaMenuHolder->SwitchToActivities(true); }));
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
    PlayerStorage::SetString(Shown, step->FameStepId.OrEmpty());
    return true;
}

/// Its window lies above whatever comes next.
void MetaMenuState::TryShowApologyPopup() {
    const auto recovered = Services()
                               ->Player->GetAttribute(DefaultPlayerAttributes::USER_RECOVERED)
                               .As<Models::Attributes::NumericAttribute>();
    if (!recovered || recovered->Value != 1 ||
        Services()->Player->GetAttribute(PlayerAttributsName::UserRecoveredPopupShowed))
        return;
    SetAttribute(PlayerAttributsName::UserRecoveredPopupShowed);
    WindowsPool::Instance().ShowWindow(Make<UISystem::UpdateInfoPopupController>(Services()->Player),
                                       WindowLayer::System);
}

/// When the line broke before the match could tell.
bool MetaMenuState::TryShowNewRoom() {
    const std::int32_t room = Services()->Player->TakeNewRoom();
    if (room == 0) return false;
    const auto popup = Make<UISystem::NewRoomPopupController>(room);
    GoOnAfter(popup->OnWindowHide());
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    return true;
}

bool MetaMenuState::TryShowNewFameLevel() {
    const auto stats = Services()->Player->Stats.Get();
    if (!stats || !stats->ShortStat) return false;
    const std::int64_t followers = stats->ShortStat->Followers;
    if (!_newFameLevelHelper->CanShowNewFameLevelPopups(followers)) return false;
    GoOnAfter(_newFameLevelHelper->OnNewFameLevelPopupShowed);
    _newFameLevelHelper->ShowNewFameLevelPopups(followers);
    return true;
}

bool MetaMenuState::TryShowLeagues() {
    const PlayerData& player = *Services()->Player;
    if (!player.AreLeaguesOpen()) return false;
    if (_leaguePromotionModule->ShouldShowLeaguePromotion()) {
        GoOnAfter(_leaguePromotionModule->OnLeaguePromotionEnded);
        _leaguePromotionModule->ShowLeaguePromotion();
        return true;
    }
    // Who comes from a match that he has gone on with may have seen the table a moment ago.
    if (!_context->IsFirstLoad || !player.Leagues.Get() || UISystem::RiseInLastMatch(player)) return false;
    Track(*Services(), "leagues_show_status_popup", {{"leagues_show_status_popup_source", "login"}});
    const auto popup = Make<UISystem::LeagueInfoPopupController>(Services());
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
    if (!popup->IsActive()) return false;
    GoOnAfter(popup->OnWindowHide());
    return true;
}

bool MetaMenuState::TryShowWheelOfFortune() {
    if (!UISystem::ContextTutorialHelper::AreAllCompleted()) return false;
    const auto rewards = Services()->Player->WheelOfFortuneRewards.Get();
    const auto& tutorial = Services()->Tutorial;
    if ((tutorial && !tutorial->IsEnded()) || !rewards || rewards->SpinnerType != SpinnerType::Free) return false;
    const Ref<BaseController> wheel = _metaMenuHolder->ShowWheelOfFortune();
    if (!wheel) return false;
    GoOnAfter(wheel->OnWindowHide());
    return true;
}

bool MetaMenuState::TryShowOneTimeOffer() {
    if (!Services()->Player->OneTimeOfferData.Offer) return false;
    _metaMenuHolder->ShowSpecialOffer(Bind<&MetaMenuState::OnOneTimeOfferShowed>(this));
    return true;
}

bool MetaMenuState::TryShowSpecialOffer() {
    SpecialOffersData& offers = Services()->Player->SpecialOffersData;
    const Text id = offers.GetActiveOfferId();
    if (!offers.HasAnyOfferToShow() || id.IsBlank() || offers.IsOfferWasShowed(id)) return false;
    offers.MarkOfferAsSeen(id);
    _metaMenuHolder->ShowSpecialOffer(Bind<&MetaMenuState::GoOn>(this));
    return true;
}

bool MetaMenuState::TryShowTutorail() { return _tutorial && _tutorial->TryShowTutorail(); }
bool MetaMenuState::TryShowContextTutorial() { return _contextTutorial->TryShowContextTutorial(); }

bool MetaMenuState::TryShowSponsorActivitiesHand() {
    const auto fame = Services()->Player->FameInfo.Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    if (!progress || progress->FameLevel < 1 || HasAttribute(PlayerAttributsName::FirstSponsorLevelAquired))
        return false;
    SetAttribute(PlayerAttributsName::FirstSponsorLevelAquired);
    _metaMenuHolder->ShowSponsorActivitiesHand();
    return true;
}

// ---- The offer that is made once ----

void MetaMenuState::OnOneTimeOfferShowed() {
    Services()->Player->OneTimeOfferData.ExpireLastOffer();
    GoOn();
    if (Services()->Network) Services()->Network->Send(Make<Inventory::GetCurrentOneTimeOfferRequest>());
}

/// Whoever must not be interrupted holds the offer back; then it waits for its turn.
void MetaMenuState::OnOneTimeOfferUpdated() {
    OneTimeOfferData& once = Services()->Player->OneTimeOfferData;
    if (!once.Offer) return;
    if (!once.CanShowOneTimeOffer.Get()) {
        const auto wait = Bind<&MetaMenuState::HandleCanShowOneTimeOffer>(this);
        once.CanShowOneTimeOffer.Detach(wait);
        once.CanShowOneTimeOffer.Bind(wait, true);
        return;
    }
    once.CanShowOneTimeOffer.Detach(Bind<&MetaMenuState::HandleCanShowOneTimeOffer>(this));
    if (std::ranges::find(_windowsToShow, &MetaMenuState::TryShowOneTimeOffer) != _windowsToShow.end()) return;
    _windowsToShow.push_front(&MetaMenuState::TryShowOneTimeOffer);
    CheckForWindowsToShow();
}

// ---- Attributes ----

bool MetaMenuState::HasAttribute(const char* name) const {
    const auto attribute = Services()->Player->GetAttribute(name).As<Models::Attributes::BooleanAttribute>();
    return attribute && attribute->Value;
}

void MetaMenuState::SetAttribute(const char* name) {
    const auto request = Shared::Messages::SetAttribute<Models::Attributes::BooleanAttribute>(name, true);
    if (Services()->Network) Services()->Network->Send(request);
}

// ---- Going ----

void MetaMenuState::ToMatch() {
    ResourceSystem::Instance()->LoadLevel(MATCH_LOADING_SCENE_NAME, false);
    _context->SwitchState(CoreLoopState::MatchLoading);
}

void MetaMenuState::OnPlayClick() { ToMatch(); }

/// Answered on the device; the menu opens this room again afterwards.
void MetaMenuState::OnPracticePlayClick(std::int32_t roomId, const Text& pinLayoutId) {
    if (Services()->Practice) Services()->Practice->PlayPracticeInRoom(roomId);
    const auto router = Make<Network::Handler::PracticeNetworkRouter>(Services()->Player, roomId);
    router->PinLayoutId = pinLayoutId;
    Services()->Network->SetRouter(router);
    ToMatch();
}

void MetaMenuState::OnPVELevelStart(std::int32_t fameLevel, const Text& fameStep, const Text& pveLevelId) {
    const auto towers = ConfigLocator::GetTypedConfig<Configs::PVELevelConfig>();
    const auto tower = towers ? towers->GetPveLevel(pveLevelId) : nullptr;
    if (!tower) return LogWarning("menu", "there is no tower ", pveLevelId, " to play");
    Services()->Network->SetRouter(
        Make<Network::Handler::PVENetworkRouter>(Services()->Player, fameLevel, fameStep, tower));
    ToMatch();
}

void MetaMenuState::OnExit() {
    Console::ConsoleHelper::RemoveMetaMenuCommands();
    _context->IsFirstLoad = false;
    PlayerData& player = *Services()->Player;
    player.SpecialOffersData.RotateOffers();
    player.OneTimeOfferData.CanShowOneTimeOffer.Detach(Bind<&MetaMenuState::HandleCanShowOneTimeOffer>(this));
    _waiting.End();
    _windowsToShow.clear();
    if (_tutorial) std::exchange(_tutorial, nullptr)->Stop();
    if (_contextTutorial) std::exchange(_contextTutorial, nullptr)->Clear();
    if (std::exchange(_isBuilt, false)) _metaMenuHolder->Hide();
    _metaMenuHolder = nullptr;
    _newFameLevelHelper = nullptr;
    _leaguePromotionModule = nullptr;
    if (_context->TransferUi) _context->TransferUi->Show();
    ResourceSystem::Instance()->UnloadLevel(MAIN_MENU_VISUAL_SCENE_NAME);
    if (Services()->Quests) Services()->Quests->StopShowQuestPopup(true);
}

namespace {
const RegisterScene scene{MAIN_MENU_SCENE_NAME, [] { UISystem::CreateRootPanel(); }};
const RegisterState<MetaMenuState> state{CoreLoopState::MainMenu};
}    // namespace

}    // namespace Client::CoreLoop
