/*
 * Takes the player through up to three windows in a row: the new level, the choice of a sponsor
 * and the one he has signed. Each window's event closes it and opens the next.
 * OnNewFameLevelPopupShowed ends the chain, and also fires when there is no level or a sponsor
 * window does not become active, so whoever waits for it is not left hanging.
 */
#include "pve_tutorial/activities/new_fame_level_helper.h"

#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/match/fame_levels.h"
#include "model/progression/fame.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "pve_tutorial/activities/new_fame_level_window.h"
#include "pve_tutorial/activities/sponsor_select_window.h"
#include "pve_tutorial/activities/sponsor_selected_window.h"
#include "ui/framework/windows/windows_pool.h"

using Shared::Messages::Configs::FameLevel;
using Shared::Messages::Configs::FameLevelConfig;
using Shared::Messages::Entities::EntityRarity;

namespace Client {

namespace {

// Null without a config, which both callers have to expect.
Ref<FameLevel> LevelOf(std::int64_t followers) {
    const auto config = ConfigLocator::GetTypedConfig<FameLevelConfig>();
    return config ? config->GetFameLevel(followers) : nullptr;
}

// Levels up to 4 are common, 5 to 7 rare, and from 8 on epic. The window turns this into its
// colours.
EntityRarity LookOf(const FameLevel& level) {
    return level.Id <= 4 ? EntityRarity::Common : level.Id <= 7 ? EntityRarity::Rare : EntityRarity::Epic;
}

}    // namespace

bool NewFameLevelHelper::CanShowNewFameLevelPopups(std::int64_t followers) const {
    const auto level = LevelOf(followers);
    const auto fame = _services->Player->FameInfo.Get();
    const auto progress = fame ? fame->GetCurrent() : nullptr;
    // The level must offer sponsors, and the player's current progress must exist and have none
    // selected.
    return level && !level->SponsorsForLevel.IsBlank() && progress && progress->SelectedSponsor.IsBlank();
}

void NewFameLevelHelper::ShowNewFameLevelPopups(std::int64_t followers) {
    const auto level = LevelOf(followers);
    if (!level) return OnNewFameLevelPopupShowed.Raise();
    // Stored before the window opens, so the level is noted even if the player leaves halfway.
    PlayerStorage::SetInt(Game::Vocabulary::FAME_LEVEL, level->Id, true);
    _newFameLevelController = Make<UISystem::NewFameLevelWindowController>();
    _newFameLevelController->OnCloseClicked.Attach(Bind<&NewFameLevelHelper::HandleNewFameLevelClosed>(this));
    WindowsPool::Instance().ShowWindow(_newFameLevelController, WindowLayer::High);
    // Setup writes into the view, so it has to follow ShowWindow.
    _newFameLevelController->Setup(LookOf(*level), level->Title);
}

void NewFameLevelHelper::HandleNewFameLevelClosed() {
    // The exchange clears the member, while the old controller lives on until the call is over.
    WindowsPool::Instance().HideWindow(std::exchange(_newFameLevelController, nullptr));
    _newSponsorSignController = Make<UISystem::SponsorSelectWindowController>(_services);
    _newSponsorSignController->OnSigneed.Attach(Bind<&NewFameLevelHelper::HandleNewSponsorSignClicked>(this));
    WindowsPool::Instance().ShowWindow(_newSponsorSignController, WindowLayer::High);
    if (!_newSponsorSignController->IsActive()) HandleSponsorSeen();    // it has no view: the menu goes on
}

void NewFameLevelHelper::HandleNewSponsorSignClicked() {
    WindowsPool::Instance().HideWindow(std::exchange(_newSponsorSignController, nullptr));
    const auto window = Make<UISystem::SponsorSelectedWindowController>(_services->Player);
    window->OnClose.Attach(Bind<&NewFameLevelHelper::HandleSponsorSeen>(this));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    // Without an active window its OnClose could not be counted on to end the chain.
    if (!window->IsActive()) HandleSponsorSeen();
}

}    // namespace Client
