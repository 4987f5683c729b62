#include "model/configs/meta/leagues.h"

#include "foundation/util/time_helper.h"
#include "model/configs/find.h"
#include "model/configs/parse.h"
#include "model/progression/league_version.h"

namespace Shared::Messages::Configs {

Text LeagueDescription::GetRewardId(int32_t position) const {
    for (const auto& band : LeagueRewards.OrEmpty()) {
        if (band->RangeMin <= position && position <= band->RangeMax) return band->Id;
    }
    return nullptr;
}

DateTime LeaguesConfig::GetFirstLeagueStart() const {
    const std::string& text = FirstLeagueStartString.OrEmpty();
    const bool isBlank = text.find_first_not_of(" \t\r\n") == std::string::npos;
    return isBlank ? DateTime{} : ParseDateTime(text);
}

Ref<LeagueDescription> LeaguesConfig::FirstLeague() const {
    if (LeagueDescriptions.Count() == 0) throw Error("there are no leagues");
    return SortedBy(LeagueDescriptions, &LeagueDescription::Order).front();
}

Ref<LeagueDescription> LeaguesConfig::LastLeague() const {
    if (LeagueDescriptions.Count() == 0) throw Error("there are no leagues");
    return SortedBy(LeagueDescriptions, &LeagueDescription::Order).back();
}

Ref<LeagueDescription> LeaguesConfig::GetById(const Text& id) const {
    return FindRow(LeagueDescriptions.OrEmpty(), &LeagueDescription::Id, id);
}

Ref<LeagueDescription> LeaguesConfig::GetNext(const Text& currentLeague) const {
    const auto current = GetById(currentLeague);
    if (!current) throw Error(Join("Current league not found: ", currentLeague));
    for (const auto& league : SortedBy(LeagueDescriptions, &LeagueDescription::Order)) {
        if (league->Order > current->Order) return league;
    }
    return LastLeague();
}

Ref<LeagueDescription> LeaguesConfig::GetPrevious(const Text& currentLeague) const {
    const auto current = GetById(currentLeague);
    if (!current) throw Error(Join("Current league not found: ", currentLeague));
    Ref<LeagueDescription> previous;
    for (const auto& league : SortedBy(LeagueDescriptions, &LeagueDescription::Order)) {
        if (league->Order < current->Order) previous = league;
    }
    return previous ? previous : FirstLeague();
}

Ref<Leagues::LeagueVersionInfo> LeaguesConfig::GetCurrentLeagueInfo(DateTime utcNow) const {
    const int32_t start = TimeHelper::ToUnixTimestamp(GetFirstLeagueStart());
    const int32_t now = TimeHelper::ToUnixTimestamp(utcNow);
    if (now < start) return Make<Leagues::LeagueVersionInfo>(StartingVersion, FallbackSeasonTimestamp, start - 1);

    const int64_t length = TimeHelper::HoursToUnixSeconds(int64_t(LengthInHours));
    if (length <= 0) throw Error(Join("a league season cannot last ", LengthInHours, " hours"));
    const int64_t season = (int64_t(now) - start) / length;
    const int64_t first = start + season * length;
    return Make<Leagues::LeagueVersionInfo>(int32_t(StartingVersion + season + 1), int32_t(first),
                                            int32_t(first + length - 1));
}

Ref<LeagueRatingRange> LeagueRatingsConfig::GetRange(const Text& seed) const {
    return FindRow(RatingRanges, &LeagueRatingRange::LeagueId, seed);
}

Ref<LeagueRatingRange> LeagueRatingsConfig::GetRangeByRating(int32_t rating) const {
    for (const auto& range : SortedBy(RatingRanges, &LeagueRatingRange::Min)) {
        if (range->Min <= rating && rating <= range->Max) return range;
    }
    return nullptr;
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((LeagueRewards), (LeagueDescription), (LeaguesConfig, BaseConfig), (LeagueRatingRange),
        (LeagueRatingsConfig, BaseConfig))
