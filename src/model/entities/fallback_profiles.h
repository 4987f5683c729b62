#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::Entities {

/// A range from which a value of a made-up profile is drawn. Each draw is independent and not repeatable.
struct ProfailMinMaxPair : Record {
    FIELDS((Min, int32_t), (Max, int32_t))

    int32_t GetRandValue() const;    // both ends included
    /// True, or throws when Min lies more than 1 above Max.
    bool Validate(const std::string& nameFotExeption) const;
};

struct ProfailMinMaxPairFloat : Record {
    FIELDS((Min, float), (Max, float))

    float GetRandValue() const;
    bool Validate(const std::string& nameFotExeption) const;
};

struct GearInfo : Record {
    FIELDS((TemplateID, Text), (Level, int32_t))
};

struct BallInfo : Record {
    FIELDS((TemplateID, Text), (Level, int32_t))
};

/// What the profile of an opponent of some rating may look like when the real one is not known.
struct PlayerDataFallback : Record {
    FIELDS((RatingRange, Ref<ProfailMinMaxPair>), (LifetimeSilver, Ref<ProfailMinMaxPair>),
           (LifetimeFollowers, Ref<ProfailMinMaxPair>), (Followers, Ref<ProfailMinMaxPair>),
           (GamesPlayed, Ref<ProfailMinMaxPair>), (Winrate, Ref<ProfailMinMaxPair>),    // percent
           (PerfectGame, Ref<ProfailMinMaxPair>), (Strikes, Ref<ProfailMinMaxPair>), (Spares, Ref<ProfailMinMaxPair>),
           (LongestWinstreak, Ref<ProfailMinMaxPair>), (Pins, Ref<ProfailMinMaxPair>), (ER, Ref<ProfailMinMaxPair>),
           (PlayerCharisma, Ref<ProfailMinMaxPairFloat>), (Charisma, Ref<ProfailMinMaxPair>),    // Charisma: not used
           (CommonCollected, Ref<ProfailMinMaxPair>), (EpicCollected, Ref<ProfailMinMaxPair>),
           (RareCollected, Ref<ProfailMinMaxPair>), (Glasses, List<Ref<GearInfo>>), (Shoes, List<Ref<GearInfo>>),
           (Medallions, List<Ref<GearInfo>>), (Gloves, List<Ref<GearInfo>>), (Workout, List<Ref<GearInfo>>),
           (Character, List<Ref<GearInfo>>), (Balls, List<Ref<BallInfo>>), (ProfieViews, Ref<ProfailMinMaxPair>))
    PlayerDataFallback() { StartEmpty(Glasses, Shoes, Medallions, Gloves, Workout, Character, Balls); }

    Ref<GearInfo> GetRandGear(const List<Ref<GearInfo>>& gears) const;
    /// At most six balls, no template twice.
    List<Ref<BallInfo>> GetRandomBalls(const List<Ref<BallInfo>>& balls) const;
    /// True, or throws an error that names the first member that is wrong.
    bool Validate() const;
};

}    // namespace Shared::Messages::Entities

namespace Shared::Messages::Configs {

struct ProfileDataFallbackConfig : BaseConfig {
    FIELDS((PlayerDataFallbacks, List<Ref<Entities::PlayerDataFallback>>))
    ProfileDataFallbackConfig() { StartEmpty(PlayerDataFallbacks); }

    /// The last row whose range holds the rating, else the first row.
    Ref<Entities::PlayerDataFallback> GetFallbackByRating(int32_t rating) const;
    bool Validate() const override;
};

}    // namespace Shared::Messages::Configs
