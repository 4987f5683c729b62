/*
 * Works out what the fame bar shows from the player's followers, the configured levels and the
 * last match. GetFameProgress finds the level and the steps around the follower count, turns them
 * into a share of the bar, lets NameTarget word the goal and then decides whether the bar moves.
 * Without a level the progress goes back with its defaults.
 */
#include "menu/home/fame_bar.h"

#include "engine/core/log.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "match_rules/records/match_rewards.h"
#include "model/configs/match/fame_levels.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "protocol/messages/match_completed.h"

using namespace Shared::Messages::Configs;

namespace UISystem {

namespace {

std::string TitleOf(const FameLevel& level) {
    const auto* looks = Game::LocalConfigHolder::Default()->VisualFameLevelConfig->GetFameLvlData(level.Id);
    return looks ? looks->Title : level.Title.OrEmpty();
}

void NameTarget(FameProgress& progress, const FameLevel& level, const FameLevel& next, const Ref<FameStep>& nextStep) {
    progress.Heading = "To ";
    // Without a further step the next level is the goal. If that is the same level, the player is
    // at the top and reads its own title.
    if (!nextStep) {
        if (&next == &level) progress.Heading = "YOU ARE THE ";
        progress.Target = UIUtils::GetUpperString(TitleOf(next));
        return;
    }
    const FameLevel& owner = next.ContainStep(nextStep->FameStepId) ? next : level;
    const auto* looks = Game::LocalConfigHolder::Default()->VisualFameLevelConfig->GetFameLvlData(owner.Id);
    const auto* step = looks ? looks->GetStepData(nextStep->FameStepId) : nullptr;
    progress.Target = step ? step->Title : TitleOf(next);
}

// An empty range counts as a full bar, which also avoids a division by zero.
float ShareOf(std::int64_t part, std::int64_t range) { return range > 0 ? float(double(part) / double(range)) : 1; }

}    // namespace

FameProgress GetFameProgress(const Client::PlayerData& player) {
    FameProgress progress;
    const auto stats = player.Stats.Get();
    const auto levels = Client::ConfigLocator::GetTypedConfig<FameLevelConfig>();
    const std::int64_t followers = stats && stats->ShortStat ? stats->ShortStat->Followers : 0;
    const auto level = levels ? levels->GetFameLevel(followers) : nullptr;
    if (!level) return progress;
    const auto next = levels->GetNextFameLevel(level);
    const auto step = level->GetFameStep(std::int32_t(followers));
    const auto nextStep = level->GetNextFameStep(std::int32_t(followers));
    if (!step && !nextStep) LogError("home", "Problem during fame bar setup!");

    const std::int64_t start = step ? step->Followers : level->Followers;
    const std::int64_t end = nextStep ? nextStep->Followers : next->Followers;
    // With steps at 1000 and 1500 and 1200 followers, Current is 200, Range 500 and To 0.4. If end
    // lies below start, Range equals Current and the bar is full.
    progress.Current = followers - start;
    progress.Range = end >= start ? end - start : progress.Current;
    progress.To = ShareOf(progress.Current, progress.Range);
    NameTarget(progress, *level, *next, nextStep);

    const auto match = player.LastMatchData.LastMatchCompleted.Get();
    if (!match || PlayerStorage::GetString(Game::Vocabulary::LAST_SHOWED_MATCH_GUID, "") == match->MatchId.ToText())
        return progress;    // told already
    const std::int64_t gained = match->Rewards ? match->Rewards->AddFollowers : progress.Current;
    progress.HasNewLevel = match->Rewards && levels->GetFameLevel(followers - gained) != level;
    // A gain larger than Current began before this step, where the bar has no place for it. In the
    // example above, 50 gained moves the bar from 0.3 to 0.4, while 250 puts it at 0.4 at once.
    progress.IsAnimated = gained <= progress.Current && !progress.HasNewLevel;
    if (progress.IsAnimated) progress.From = ShareOf(progress.Current - gained, progress.Range);
    return progress;
}

}    // namespace UISystem
