#include "model/progression/fame.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/match/fame_levels.h"
#include "progression/menu_world.h"
#include "pve_tutorial/activities/new_fame_level_helper.h"
#include "pve_tutorial/activities/new_fame_level_window.h"
#include "ui/framework/windows/fields.h"

namespace {

using namespace Shared::Messages;

TEST_F(MenuWorld, ANewFameLevelIsToldUntilItsSponsorIsChosen) {
    const auto& levels = Line->World.Get<Configs::FameLevelConfig>().FameLevels.Items();
    const auto level =
        std::ranges::find_if(levels, [](const auto& known) { return !known->SponsorsForLevel.IsBlank(); });
    ASSERT_NE(level, levels.end());
    const auto progress = Make<Fame::FameLevelProgress>();
    progress->FameLevel = (*level)->Id;
    const auto fame = Make<Models::PlayerSharedFameInfo>();
    fame->Progress = {progress};
    Services->Player->FameInfo.Set(fame);

    const auto helper = Make<Client::NewFameLevelHelper>(Services);
    ASSERT_TRUE(helper->CanShowNewFameLevelPopups((*level)->Followers));
    helper->ShowNewFameLevelPopups((*level)->Followers);
    Run(3);
    const auto window = Open<UISystem::NewFameLevelWindowController>();
    ASSERT_TRUE(window);
    UISystem::TapElement(*window->View(), "BtnClose");
    EXPECT_FALSE(window->IsActive());

    progress->SelectedSponsor = "anybody";
    EXPECT_FALSE(helper->CanShowNewFameLevelPopups((*level)->Followers));
}

}    // namespace
