#pragma once

#include <vector>

#include "core_loop/services.h"
#include "engine/core/describe.h"
#include "foundation/state/bind_type.h"

namespace Shared::Messages::Configs {
struct LeaguesConfig;
}
namespace Shared::Messages::Leagues {
struct RatingSlot;
}

namespace Client {

/// Keeps two league tables: that of the running season, and the final one of the season before. One for the whole
/// run.
class LeagueModule : public Object {
public:
    using RatingSlot = Shared::Messages::Leagues::RatingSlot;

    /// Closed: not open to the player yet. Unlocked: open, but he has not looked. Opened: he has.
    ENUM_MEMBER(LeagueAppearanceState, std::int32_t, Closed, Unlocked, Opened)

    explicit LeagueModule(const Ref<Services>& services);
    ~LeagueModule() override;

    // False from a request until its answer.
    IReadOnlyBindType<bool>& CurrentLeagueRatingUpdated() { return _currentLeagueRatingUpdated; }
    IReadOnlyBindType<bool>& PreviousLeagueRatingUpdated() { return _previousLeagueRatingUpdated; }

    Ref<Shared::Messages::Configs::LeaguesConfig> LeaguesConfig() const;

    LeagueAppearanceState LeagueAppearance() const;
    void SetLeagueAppearance(LeagueAppearanceState state);
    Event<LeagueAppearanceState> OnLeagueAppearanceChanged;    // told at each setting

    void CheckLeagues();                                                         // asks for both tables
    void RequestLeagueInfo(const Text& leagueId, std::int32_t seasonVersion);    // asks for that one

    // Rows of a table, the first place first. A table that is neither of the two has none.
    int GetLeaguePlayerCount(const Text& leagueId, std::int32_t seasonVersion) const;
    Ref<RatingSlot> GetLeagueRatingSlotByIndex(const Text& leagueId, std::int32_t seasonVersion, int index) const;
    int GetLeagueRatingSlotIndexForPlayerId(const Text& leagueId, std::int32_t seasonVersion,
                                            const Text& playerId) const;    // or -1

private:
    BindType<bool> _currentLeagueRatingUpdated, _previousLeagueRatingUpdated;
};

}    // namespace Client
