#pragma once

#include <vector>

#include "engine/core/describe.h"
#include "foundation/state/bind_type.h"

namespace Shared::Messages::Configs {
struct LeaguesConfig;
}
namespace Shared::Messages::Leagues {
struct GetRatingRequest;
struct GetRatingResponse;
struct LeagueInfo;
struct RatingSlot;
enum class RatingKind : std::int32_t;
}    // namespace Shared::Messages::Leagues
namespace Shared::Messages::Models {
struct PlayerSharedLeagues;
}

namespace Client {

class PlayerData;
namespace Network::Handler {
class NetworkLayer;
}

/// Keeps two league tables: that of the running season, and the final one of the season before. One for the whole
/// run.
class LeagueModule : public Object {
public:
    using RatingSlot = Shared::Messages::Leagues::RatingSlot;

    /// Closed: not open to the player yet. Unlocked: open, but he has not looked. Opened: he has.
    ENUM_MEMBER(LeagueAppearanceState, std::int32_t, Closed, Unlocked, Opened)

    LeagueModule(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network);
    ~LeagueModule() override;

    // False from a request until its answer.
    IReadOnlyBindType<bool>& CurrentLeagueRatingUpdated() { return _current.IsUpdated; }
    IReadOnlyBindType<bool>& PreviousLeagueRatingUpdated() { return _previous.IsUpdated; }

    Ref<Shared::Messages::Configs::LeaguesConfig> LeaguesConfig() const;

    LeagueAppearanceState LeagueAppearance() const;
    void SetLeagueAppearance(LeagueAppearanceState state);
    Event<LeagueAppearanceState> OnLeagueAppearanceChanged;    // told at each setting

    void CheckLeagues();                                                         // asks for both tables
    void RequestLeagueInfo(const Text& leagueId, std::int32_t seasonVersion);    // asks for that one

    /// The player has earned since the present table came: it is asked for anew.
    void FollowOwnProgress();

    // Rows of a table, the first place first. A table that is neither of the two has none.
    int GetLeaguePlayerCount(const Text& leagueId, std::int32_t seasonVersion) const;
    Ref<RatingSlot> GetLeagueRatingSlotByIndex(const Text& leagueId, std::int32_t seasonVersion, int index) const;
    int GetLeagueRatingSlotIndexForPlayerId(const Text& leagueId, std::int32_t seasonVersion,
                                            const Text& playerId) const;    // or -1

private:
    /// The rows of one season of one league.
    struct Table {
        Text LeagueId = "";
        std::int32_t Version = -1;
        std::vector<Ref<RatingSlot>> Rows;
        BindType<bool> IsUpdated;
        Ref<Shared::Messages::Leagues::GetRatingRequest> Request;    // that it waits for; older answers are not its own

        bool IsThis(const Text& leagueId, std::int32_t version) const {
            return LeagueId == leagueId && Version == version;
        }
    };

    void HandleLeaguesChanged(const Ref<Shared::Messages::Models::PlayerSharedLeagues>& leagues);
    void Follow(Table& table, const Ref<Shared::Messages::Leagues::LeagueInfo>& info,
                Shared::Messages::Leagues::RatingKind kind);
    void Ask(Table& table, Shared::Messages::Leagues::RatingKind kind);
    void HandleRating(const Ref<Shared::Messages::Leagues::GetRatingResponse>& answer);
    void AskAgain();    // what went down with the connection
    const Table* Find(const Text& leagueId, std::int32_t seasonVersion) const;

    const Ref<PlayerData> _player;
    const Ref<Network::Handler::NetworkLayer> _network;
    Table _current, _previous;
};

}    // namespace Client
