/*
 * Keeps the rows of two league tables in step with the server. Changes of the player's leagues go
 * through Follow, which gives each table its league and version; CheckLeagues, RequestLeagueInfo,
 * FollowOwnProgress and AskAgain send requests of their own. They all use Ask, which empties the
 * table and lowers IsUpdated, and HandleRating then fills the table whose request number the
 * answer bears. Readers name a table by league id and season version, and find no rows in it while
 * its request is out.
 */
#include "progression/leagues/league_module.h"

#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "match_rules/records/player_components.h"
#include "model/configs/meta/leagues.h"
#include "model/progression/leagues.h"
#include "network/data/config_system.h"
#include "player/player_data.h"

using namespace Shared::Messages::Leagues;
using Shared::Messages::Models::PlayerSharedLeagues;

namespace Client {

namespace {

constexpr int LargestTable = 100;    // asked for when nobody knows how large it may be

}    // namespace

LeagueModule::LeagueModule(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network)
    : _player(player), _network(network) {
    // No request is out yet, so both count as updated although they have no rows.
    _current.IsUpdated.Set(true);
    _previous.IsUpdated.Set(true);
    if (_player) _player->Leagues.Bind(Bind<&LeagueModule::HandleLeaguesChanged>(this));
    if (!_network) return;
    _network->RegisterSuccessHandler(Bind<&LeagueModule::HandleRating>(this));
    _network->OnLogin.Attach(Bind<&LeagueModule::AskAgain>(this));
}
LeagueModule::~LeagueModule() = default;

Ref<Shared::Messages::Configs::LeaguesConfig> LeagueModule::LeaguesConfig() const {
    return ConfigLocator::GetTypedConfig<Shared::Messages::Configs::LeaguesConfig>();
}

LeagueModule::LeagueAppearanceState LeagueModule::LeagueAppearance() const {
    return LeagueAppearanceState(PlayerStorage::GetInt(Game::Vocabulary::LEAGUE_STATE));
}
// The state is stored before the event is raised, so a listener that asks LeagueAppearance gets
// the new one.
void LeagueModule::SetLeagueAppearance(LeagueAppearanceState state) {
    PlayerStorage::SetInt(Game::Vocabulary::LEAGUE_STATE, std::int32_t(state), true);
    OnLeagueAppearanceChanged.Raise(state);
}

void LeagueModule::HandleLeaguesChanged(const Ref<PlayerSharedLeagues>& leagues) {
    Follow(_current, leagues ? leagues->CurrentLeagueInfo : nullptr, RatingKind::Current);
    Follow(_previous, leagues ? leagues->PreviousLeagueInfo : nullptr, RatingKind::Previous);
}

void LeagueModule::Follow(Table& table, const Ref<LeagueInfo>& info, RatingKind kind) {
    // Without info the table takes the key of an empty id and version -1, the same as a new Table
    // has.
    const Text leagueId = info ? info->LeagueId : Text("");
    const std::int32_t version = info && info->VersionInfo ? info->VersionInfo->Version : -1;
    // The leagues also change when just the player's sum does. League and version are then the
    // same and the rows stay; FollowOwnProgress deals with the sum.
    if (table.IsThis(leagueId, version)) return;
    table.LeagueId = leagueId;
    table.Version = version;
    // The exchange drops the rows of the old key in any case and tells whether there were some. So
    // the first info of a run asks for nothing here, and a table that had rows is asked for again
    // under its new key.
    if (std::exchange(table.Rows, {}).empty() || !info) return;
    Ask(table, kind);    // a season has ended while its table was in use
}

// ---- Asking for a table ----

void LeagueModule::CheckLeagues() {
    const auto leagues = _player->Leagues.Get();
    if (leagues && leagues->CurrentLeagueInfo) Ask(_current, RatingKind::Current);
    if (leagues && leagues->PreviousLeagueInfo) Ask(_previous, RatingKind::Previous);
}

void LeagueModule::RequestLeagueInfo(const Text& leagueId, std::int32_t seasonVersion) {
    if (_current.IsThis(leagueId, seasonVersion)) Ask(_current, RatingKind::Current);
    if (_previous.IsThis(leagueId, seasonVersion)) Ask(_previous, RatingKind::Previous);
}

void LeagueModule::FollowOwnProgress() {
    const auto leagues = _player->Leagues.Get();
    // Gives -1 when the player is not in the table, and also while its rows are gone for a
    // request. Calling this again before the answer therefore sends no second request.
    const int index = GetLeagueRatingSlotIndexForPlayerId(_current.LeagueId, _current.Version, _player->PlayerId.Get());
    if (!leagues || !leagues->CurrentLeagueInfo || index < 0) return;
    // For example, a row that says 120 while the league info says 150 is out of date, and the
    // whole table is fetched again.
    if (_current.Rows[index]->SoftCount != leagues->CurrentLeagueInfo->SoftCount) Ask(_current, RatingKind::Current);
}

void LeagueModule::AskAgain() {
    // A Request that is still set has had no answer. Ask puts a new one in its place.
    if (_current.Request) Ask(_current, RatingKind::Current);
    if (_previous.Request) Ask(_previous, RatingKind::Previous);
}

void LeagueModule::Ask(Table& table, RatingKind kind) {
    // From here until HandleRating the table is empty, and the flag tells so.
    table.IsUpdated.Set(false);
    table.Rows.clear();
    const auto config = LeaguesConfig();
    const auto league = config ? config->GetById(table.LeagueId) : nullptr;
    table.Request = Make<GetRatingRequest>();
    table.Request->RatingKind = kind;
    // The page is as large as the league may be, so that one answer holds the whole table: 50 for
    // a league of at most 50 players, or LargestTable when the config or the league is not found.
    table.Request->PageSize = league ? league->MaxPlayers : LargestTable;
    _network->Send(table.Request);
}

/// Answers to both tables come here; each table knows its own by the request's number.
void LeagueModule::HandleRating(const Ref<GetRatingResponse>& answer) {
    for (Table* table : {&_current, &_previous}) {
        // An answer to a request that a later one has replaced fits neither table and is dropped.
        if (!table->Request || table->Request->RequestId != answer->RequestId) continue;
        table->Request = nullptr;
        table->Rows = answer->Slots.OrEmpty();
        // Raised last, so that listeners find the new rows in place and no request pending.
        table->IsUpdated.Set(true);
    }
}

// ---- What a table says ----

const LeagueModule::Table* LeagueModule::Find(const Text& leagueId, std::int32_t seasonVersion) const {
    if (_previous.IsThis(leagueId, seasonVersion)) return &_previous;
    return _current.IsThis(leagueId, seasonVersion) ? &_current : nullptr;
}

int LeagueModule::GetLeaguePlayerCount(const Text& leagueId, std::int32_t seasonVersion) const {
    const Table* table = Find(leagueId, seasonVersion);
    return table ? static_cast<int>(table->Rows.size()) : 0;
}

Ref<LeagueModule::RatingSlot> LeagueModule::GetLeagueRatingSlotByIndex(const Text& leagueId, std::int32_t seasonVersion,
                                                                       int index) const {
    const Table* table = Find(leagueId, seasonVersion);
    // With 30 rows the indices 0 to 29 are good; any other gives null, as does an unknown table.
    if (!table || index < 0 || index >= std::ssize(table->Rows)) return nullptr;
    const Ref<RatingSlot>& row = table->Rows[index];
    // The player's present nick and avatar are written into the stored row itself, so later
    // readers get them too. The table of the season before is left as it came.
    if (table == &_current && row->Profile && row->Profile->PlayerId == _player->PlayerId.Get()) {
        row->Profile->Nick = _player->Nick.Get();    // both may have changed since the table came
        row->Profile->Avatar = _player->AvatarID.Get();
    }
    return row;
}

int LeagueModule::GetLeagueRatingSlotIndexForPlayerId(const Text& leagueId, std::int32_t seasonVersion,
                                                      const Text& playerId) const {
    const Table* table = Find(leagueId, seasonVersion);
    if (!table) return -1;
    // A row may come without a profile, and then it matches nobody.
    const auto isHis = [&](const Ref<RatingSlot>& row) { return row->Profile && row->Profile->PlayerId == playerId; };
    const auto found = std::ranges::find_if(table->Rows, isHis);
    return found == table->Rows.end() ? -1 : static_cast<int>(found - table->Rows.begin());
}

}    // namespace Client
