// Eight weeks on the real server, for people who play more or less: where they stand, and what is next for them.
//     bench_weeks [matches a day…]

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>

#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/meta/leagues.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/progression/fame.h"
#include "model/progression/leagues.h"
#include "server/regular_player.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

struct Habit {
    int Matches;    // a day
    double Strike, Spare;
    const char* Name;
};
// As people throw on the lane in their first days. Good gear adds to them, and so do weeks of practice.
constexpr Habit Habits[] = {{2, 0.34, 0.42, "now and then"},
                            {6, 0.36, 0.45, "each day"},
                            {6, 0.24, 0.30, "each day, clumsy"},
                            {15, 0.40, 0.52, "all evening"}};

class Weeks : public RegularPlayer {
public:
    void Live(const Habit& habit) {
        std::printf("\n%d matches a day (%s)\n%4s%6s%7s%7s%7s%8s%8s%8s%9s%7s%7s%6s  next\n", habit.Matches, habit.Name,
                    "day", "room", "rating", "won", "fame", "towers", "league", "season", "silver", "gold", "things",
                    "power");
        for (int day = 1; day <= 56; ++day) {
            for (int i = 0; i < habit.Matches; ++i) {
                Pass("0.00:05:00");
                LookAround();
                const double power = Power(), practice = std::min(1.0, day / 28.0);
                Play({habit.Strike + 0.14 * power + 0.12 * practice, habit.Spare + 0.1 * power + 0.25 * practice});
                ClimbTower(habit.Strike + 0.2 * power);
            }
            Played += habit.Matches;
            const int reported[] = {1, 3, 7, 14, 28, 56};
            if (std::ranges::find(reported, day) != std::end(reported)) Report(day);
            Pass(("0." + std::to_string(23 - habit.Matches / 12) + ":30:00").c_str());
        }
    }

private:
    void TestBody() override {}

    void LookAround() {
        OpenChests();
        ClaimRewards();
        Ask<MainMenuChests::ClaimMainMenuChestRewardResponse>(Make<MainMenuChests::ClaimMainMenuChestRewardRequest>());
        if (Mine<WheelOfFortune::PlayerSharedWheelOfFortuneTickets>()->FreeTicket->Count > 0)
            Ask<WheelOfFortune::Requests::SpinSpinnerResponse>(Make<WheelOfFortune::Requests::SpinSpinnerRequest>());
        Ask<Leagues::PromoteLeagueResponse>(Make<Leagues::PromoteLeagueRequest>());
        Ask<Fame::GainDailyPVEGoldResponse>(Make<Fame::GainDailyPVEGoldRequest>());
        Improve(2 * std::uint64_t(HighestRoomWithin(Silver()).BuyInSilver));
    }

    /// Who has lost three times in a row plays a room below for a while.
    void Play(const Skill& skill) {
        const auto& highest = HighestRoomWithin(Silver());
        const bool isShy = Shy > 0 && highest.RoomId > 1;
        const auto& room = isShy ? *World.Get<Configs::RoomsConfig>().GetRoomData(highest.RoomId - 1) : highest;
        const bool isWon = Bowl(room, skill)->State == MatchCompleted::CompletedState::Win;
        Won += isWon;
        LostInRow = isWon ? 0 : LostInRow + 1;
        Shy = LostInRow >= 3 ? 5 : Shy - 1;
    }

    /// The first open tower that is not won yet.
    Ref<Fame::GetPveLevelRewardRequest> NextTower() const {
        const auto progress = Mine<PlayerSharedFameInfo>()->Progress;
        for (const auto& level : World.Get<Configs::FameLevelConfig>().FameLevels)
            for (const auto& step : level->FameSteps) {
                const auto known = Configs::FindRow(progress, &Fame::FameLevelProgress::FameLevel, level->Id);
                const auto reached = known ? Configs::FindRow(known->FameStepProgresses,
                                                              &Fame::FameStepProgress::FameStep, step->FameStepId)
                                           : nullptr;
                if (!reached || !reached->Unlocked) return nullptr;
                for (const auto& tower : step->PVELevels) {
                    if (Configs::FindRow(reached->LevelProgress, &Fame::PVELevelProgress::PveLevel, tower->PVELevelID))
                        continue;
                    auto next = Make<Fame::GetPveLevelRewardRequest>();
                    next->FameLevel = level->Id;
                    next->FameStep = step->FameStepId;
                    next->PveLevel = tower->PVELevelID;
                    return next;
                }
            }
        return nullptr;
    }
    void ClimbTower(double skill) {
        const auto next = NextTower();
        if (!next) return;
        Pass("0.00:02:00");
        const double chance = std::clamp(1.1 * skill + 0.25 - 0.02 * Towers, 0.08, 0.9);
        if (std::bernoulli_distribution(chance)(Chance)) Towers += !Ask<Fame::GetPveLevelRewardResponse>(next)->Error;
    }

    /// From 0 to 1: how good the best things are that he has, beside the best there are.
    double Power() const {
        std::map<Entities::EntityType, std::pair<double, double>> kinds;    // his and the best
        for (const auto& thing : World.Templates.Templates())
            if (const auto item = thing.As<Entities::Templates::IUpgradeableEntityTemplate>()) {
                const auto rate = [&](int level) { return double(item->GetLevelParam(level)->EquipRate); };
                auto& [own, best] = kinds[item->Type];
                best = std::max(best, rate(item->GetMaxLevel()));
                if (const auto owned = Mine<PlayerSharedInventory>()->GetArsenalItem(item->Id))
                    own = std::max(own, rate(owned.As<Entities::BaseUpgradeableEntity>()->Level));
            }
        double sum = 0;
        for (const auto& [kind, rates] : kinds) sum += rates.first / rates.second;
        return sum / double(kinds.size());
    }

    void Report(int day) {
        const auto& fame = World.Get<Configs::FameLevelConfig>();
        const std::int64_t followers = Mine<PlayerSharedStat>()->ShortStat->Followers;
        const int rating = Mine<PlayerSharedInfo>()->Rating;
        std::string next;
        int room = 0, step = -1, towers = 0;
        for (const auto& known : World.Get<Configs::RoomsConfig>().RoomsGame) {
            if (known->EnterRating <= rating || Mine<PlayerSharedRooms>()->UnlockedRooms.Contains(known->RoomId))
                room = std::max(room, known->RoomId);
            else if (next.empty())
                next = Join("room ", known->RoomId, " in ", known->EnterRating - rating, ", ");
        }
        bool isStepNext = true;
        for (const auto& level : fame.FameLevels)
            for (const auto& known : level->FameSteps) {
                towers += static_cast<int>(known->PVELevels.Count());
                if (known->Followers <= followers)
                    ++step;
                else if (std::exchange(isStepNext, false))
                    next += Join("fame step in ", known->Followers - followers, ", ");
            }
        if (NextTower()) next += Join(*NextTower()->PveLevel, ", ");
        int growing = 0;
        for (const auto& entity : Mine<PlayerSharedInventory>()->Arsenal) {
            const auto item = entity.As<Entities::BaseUpgradeableEntity>();
            if (!item->GetNextLevelParams(World.Templates.GetTemplate(item->TemplateId))) continue;
            ++growing;
        }
        next += Join(growing, " things to improve");
        const auto& league = Mine<PlayerSharedLeagues>()->CurrentLeagueInfo;
        std::printf("%4d%6d%7d%6.0f%%%7d%5d/%-2d%5s/%-2d%8d%9llu%7llu%7zu%6.2f  %s\n", day, room, rating,
                    100.0 * Won / Played, step, Towers, towers, league->LeagueId->c_str() + 7, league->Place,
                    Mine<PlayerSharedRewardLine>()->CurrentSeason->Level, (unsigned long long)Silver(),
                    (unsigned long long)Mine<PlayerSharedWallet>()->Gold,
                    Mine<PlayerSharedInventory>()->Arsenal.Count(), Power(), next.c_str());
        std::fflush(stdout);
        Won = Played = 0;
    }

    int Towers = 0, Won = 0, Played = 0, LostInRow = 0, Shy = 0;
};

}    // namespace

int main(int count, char** words) {
    const auto isAsked = [&](int matches) {
        return count == 1 ||
               std::any_of(words + 1, words + count, [&](auto* word) { return std::atoi(word) == matches; });
    };
    for (const Habit& habit : Habits)
        if (isAsked(habit.Matches)) Weeks().Live(habit);
}
