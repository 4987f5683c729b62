/*
 * Supplies the random parts of a made-up profile and checks the config rows that bound them.
 * GetFallbackByRating picks the row for a rating; the ranges of that row then feed GetRandValue,
 * and its lists feed GetRandGear and GetRandomBalls. Each draw seeds a generator of its own, so
 * the methods share no state and can be called in any order. The Validate methods throw at the
 * first bad value and never return false.
 */
#include "model/entities/fallback_profiles.h"

#include <algorithm>
#include <map>
#include <random>

#include "engine/core/log.h"

namespace Shared::Messages::Entities {

namespace {

constexpr std::size_t MostBalls = 6;    // places on a rack

std::mt19937 FreshGenerator() { return std::mt19937(std::random_device{}()); }

// The count must be at least 1: for 0 the upper bound would wrap round to the largest size_t.
// GetRandGear rejects an empty list first, and GetRandomBalls passes groups that hold at least one
// ball.
std::size_t DrawIndex(std::mt19937& generator, std::size_t count) {
    return std::uniform_int_distribution<std::size_t>(0, count - 1)(generator);
}

template <class Number>
void CheckRange(Number min, Number max, const std::string& name) {
    // Min may exceed Max by up to 1, so 5 to 4 passes and 6 to 4 throws. The comparison is made in
    // double, where adding 1 to the largest int32_t cannot overflow.
    if (double(min) > double(max) + 1) throw Error(Join("Min ", min, " > Max ", max, " ", name));
}

}    // namespace

int32_t ProfailMinMaxPair::GetRandValue() const {
    // The same tolerance as in CheckRange, tested again because a draw does not depend on an
    // earlier Validate. The 64-bit sum keeps Max + 1 from overflowing.
    if (int64_t(Min) > int64_t(Max) + 1) throw Error(Join("cannot draw from ", Min, " to ", Max));
    auto generator = FreshGenerator();
    // The distribution needs its lower bound to be no greater than its upper one. Raising the
    // upper bound to Min makes a range of 5 to 4 yield 5.
    return std::uniform_int_distribution<int32_t>(Min, std::max(Min, Max))(generator);
}

bool ProfailMinMaxPair::Validate(const std::string& nameFotExeption) const {
    CheckRange(Min, Max, nameFotExeption);
    return true;
}

float ProfailMinMaxPairFloat::GetRandValue() const {
    auto generator = FreshGenerator();
    const double share = std::uniform_real_distribution<double>(0, 1)(generator);
    // Scales a share of the distance instead of handing Min and Max to the distribution, which
    // would not allow Min above Max. From 2 to 4 a share of 0.25 gives 2.5; from 1 to 0.5 it gives
    // 0.875.
    return float(Min + share * (Max - Min));
}

bool ProfailMinMaxPairFloat::Validate(const std::string& nameFotExeption) const {
    CheckRange(Min, Max, nameFotExeption);
    return true;
}

Ref<GearInfo> PlayerDataFallback::GetRandGear(const List<Ref<GearInfo>>& gears) const {
    if (gears.Count() == 0) throw Error("no gear to pick from");
    auto generator = FreshGenerator();
    return gears[DrawIndex(generator, gears.Count())];
}

List<Ref<BallInfo>> PlayerDataFallback::GetRandomBalls(const List<Ref<BallInfo>>& balls) const {
    // One group for each template id, holding the rows of that ball at its different levels.
    std::map<std::string, std::vector<Ref<BallInfo>>> levelsOfBall;
    for (const auto& ball : balls.OrEmpty()) levelsOfBall[ball->TemplateID.OrEmpty()].push_back(ball);

    auto generator = FreshGenerator();
    auto picked = List<Ref<BallInfo>>::Empty();
    // Takes one row from each group, which is what keeps a template from coming twice. Rows A1, A2
    // and B1 give B1 and either A1 or A2.
    for (const auto& [id, levels] : levelsOfBall) picked.Add(levels[DrawIndex(generator, levels.size())]);
    // The map hands out its groups in order of id, so the shuffle must come before the cut.
    // Otherwise balls with late ids could never be picked when there are more than six.
    std::shuffle(picked.begin(), picked.end(), generator);
    // Fewer than six templates give a shorter list, without padding.
    if (picked.Count() > MostBalls) picked.Items().resize(MostBalls);
    return picked;
}

bool PlayerDataFallback::Validate() const {
    RatingRange->Validate("RatingRange");
    LifetimeSilver->Validate("LifetimeSilver");
    LifetimeFollowers->Validate("LifetimeFollowers");
    Followers->Validate("Followers");
    GamesPlayed->Validate("GamesPlayed");
    Winrate->Validate("Winrate");
    PerfectGame->Validate("PerfectGame");
    Strikes->Validate("Strikes");
    Spares->Validate("Spares");
    LongestWinstreak->Validate("LongestWinstreak");
    Pins->Validate("Pins");
    ER->Validate("ER");
    // The error names this range Charisma, although it is the float member PlayerCharisma. The
    // integer member Charisma is not checked.
    PlayerCharisma->Validate("Charisma");
    CommonCollected->Validate("CommonCollected");
    EpicCollected->Validate("EpicCollected");
    RareCollected->Validate("RareCollected");
    ProfieViews->Validate("ProfieViews");

    // Counts rows, each a ball at one level, not different templates.
    if (Balls.Count() < MostBalls) throw Error("Balls contains less than 6 items");
    if (Glasses.Count() == 0) throw Error("Glasses list empty");
    if (Shoes.Count() == 0) throw Error("Shoes list empty");
    if (Medallions.Count() == 0) throw Error("Medallions list empty");
    if (Gloves.Count() == 0) throw Error("Gloves list empty");
    if (Workout.Count() == 0) throw Error("Workout list empty");
    if (Character.Count() == 0) throw Error("Character list empty");
    return true;
}

}    // namespace Shared::Messages::Entities

namespace Shared::Messages::Configs {

Ref<Entities::PlayerDataFallback> ProfileDataFallbackConfig::GetFallbackByRating(int32_t rating) const {
    // The first row is read before the scan, so the list must hold at least one.
    Ref<Entities::PlayerDataFallback> answer = PlayerDataFallbacks[0];
    for (const auto& row : PlayerDataFallbacks) {
        // The loop goes on after a match, so a later row wins where ranges overlap. With rows 0 to
        // 100 and 100 to 200, a rating of 100 gets the second.
        if (row->RatingRange->Min <= rating && rating <= row->RatingRange->Max) answer = row;
    }
    return answer;
}

bool ProfileDataFallbackConfig::Validate() const {
    for (const auto& row : PlayerDataFallbacks) row->Validate();
    return true;
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;

RECORDS((ProfailMinMaxPair), (ProfailMinMaxPairFloat), (GearInfo), (BallInfo), (PlayerDataFallback),
        (ProfileDataFallbackConfig, BaseConfig))
