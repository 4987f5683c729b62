#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::Entities::Templates {
struct ItemWithCount;
}
namespace Shared::Messages::Leagues {
struct LeagueVersionInfo;
}

namespace Shared::Messages::Configs {

/// What a band of finishing positions earns. Both ends belong to it.
struct LeagueRewards : Record {
    FIELDS((Id, Text), (RangeMin, int32_t), (RangeMax, int32_t),
           (Rewards, List<Ref<Entities::Templates::ItemWithCount>>))
};

struct LeagueDescription : Record {
    FIELDS((Id, Text), (Order, int32_t),                           // higher leagues have higher orders
           (PromotionRange, int32_t), (DemotionRange, int32_t),    // places; negative without such a zone
           (MaxPlayers, int32_t), (TargetAlivePlayers, int32_t),
           (CardsMultiplyer, float),    // 0.25: a quarter more cards
           (LeagueRewards, List<Ref<Configs::LeagueRewards>>))

    Text GetRewardId(int32_t position) const;    // of the first band that holds the position, or absent
};

/// The leagues and the clock of their seasons, which follow each other without a gap.
struct LeaguesConfig : BaseConfig {
    DateTime GetFirstLeagueStart() const;    // UTC; throws when the text is no date

    FIELDS((FirstLeagueStartString, Text), (FirstLeagueStart, Computed<&LeaguesConfig::GetFirstLeagueStart>),
           (StartingVersion, int32_t),            // before the first season, which is one higher
           (FallbackSeasonTimestamp, int32_t),    // start that is told before the first season
           (LengthInHours, int32_t), (StartingLeague, Text), (LeagueDescriptions, List<Ref<LeagueDescription>>))
    LeaguesConfig() {
        StartEmpty(FirstLeagueStartString);
        LengthInHours = 24;
    }

    Ref<LeagueDescription> FirstLeague() const;    // of the lowest order; throws without leagues
    Ref<LeagueDescription> LastLeague() const;
    Ref<LeagueDescription> GetById(const Text& id) const;                           // or none
    Ref<LeagueDescription> GetNext(const Text& currentLeague) const;                // the last league is its own next
    Ref<LeagueDescription> GetPrevious(const Text& currentLeague) const;            // the first is its own previous
    Ref<Leagues::LeagueVersionInfo> GetCurrentLeagueInfo(DateTime utcNow) const;    // the season of that moment
};

/// The ratings that belong to a league.
struct LeagueRatingRange : Record {
    FIELDS((LeagueId, Text), (Min, int32_t), (Max, int32_t))
    LeagueRatingRange() { StartEmpty(LeagueId); }

    template <class Random>
    int32_t GetRandValue(Random& random) const {
        return random.GetInt32(Min, Max);
    }
};

struct LeagueRatingsConfig : BaseConfig {
    FIELDS((RatingRanges, List<Ref<LeagueRatingRange>>))
    LeagueRatingsConfig() { StartEmpty(RatingRanges); }

    Ref<LeagueRatingRange> GetRange(const Text& seed) const;    // by league id, or none
    /// The range that holds the rating, the one that starts lowest if several do, or none.
    Ref<LeagueRatingRange> GetRangeByRating(int32_t rating) const;
};

}    // namespace Shared::Messages::Configs
