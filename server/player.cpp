#include "server/player.h"

#include <algorithm>
#include <sstream>

#include "engine/core/log.h"
#include "engine/platform/hash.h"
#include "match_rules/records/player_attributes.h"
#include "protocol/messages/profile.h"
#include "server/leagues.h"
#include "server/storage.h"

using namespace Shared::Messages;

namespace Server {
namespace {

/// The client then says a word about it, once.
void TellOfRecovery(Player& player) {
    using namespace Shared::Messages::Models::Attributes;
    const auto recovered = Make<NumericAttribute>();
    recovered->Name = DefaultPlayerAttributes::USER_RECOVERED;
    recovered->Value = 1;
    auto& values = player.Get<PlayerAttributes>().Values.Edit();
    std::erase_if(values, [&](const auto& known) {
        return known->Name == recovered->Name || known->Name == "UserRecoveredPopupShowed";
    });
    values.push_back(recovered);
}

/// Tells one identity from another without giving it away.
std::string MarkOf(const AuthToken& identity) {
    return Engine::Md5(Join(static_cast<int>(identity.AuthTokenType), " ", identity.AuthTokenId));
}

}    // namespace

PlayerStore::PlayerStore(Saves& saves) : _saves(saves) {
    const auto known = _saves.Ids(Saves::Identities);
    for (const std::string& id : known) {
        std::istringstream marks(std::string(TextOf(_saves.Read(Saves::Identities, id).value_or(Packet()))));
        for (std::string mark; marks >> mark;) _owners[mark] = id;
    }
    for (const std::string& id : _saves.Ids(Saves::Players)) Read(Saves::Players, id);
    for (const std::string& id : _saves.Ids(Saves::Recovered)) Recover(id);
    for (const std::string& id : known)
        if (!Find(id)) LogError("server", id, " cannot play until he is put right, as server/README.md says");
    if (!_saves.Ids(Saves::Lost).empty())
        LogError("server", "nobody new can play, as somebody may be missing; server/README.md says what to do");
    for (const auto& [id, entry] : _players) Save(*entry.Player);
    _saves.Finish();
    HasKept();
}

Ref<Player> PlayerStore::Read(Saves::Kind kind, const std::string& id) {
    try {
        const auto data = _saves.Read(kind, id);
        if (!data) return nullptr;
        const auto player = Serializer().Decompress<Player>(*data);
        if (player->Id() != id) throw Error("it is somebody else's");
        _players[id] = {player, *data, {}};
        _seats.Take(id, TablesOf(*player));
        return player;
    } catch (const std::exception& error) {
        LogError("server", id, " cannot be read and is left as it is: ", error.what());
        return nullptr;
    }
}

/// Whoever has begun anew meanwhile comes back to what he had.
void PlayerStore::Recover(const std::string& id) {
    const Ref<Player> player = Read(Saves::Recovered, id);
    if (!player) return;
    _players.at(id).Data.clear();    // what was damaged still lies there
    for (const auto& token : player->Tokens) {
        const auto isIt = [mark = MarkOf(*token)](const auto& own) { return MarkOf(*own) == mark; };
        const Ref<Player> other = Find(_owners[MarkOf(*token)]);
        if (!other || other == player) continue;
        std::erase_if(other->Tokens.Edit(), isIt);
        KeepIdentities(*other);
    }
    TellOfRecovery(*player);
    _saves.Remove(Saves::Recovered, id);
}

std::string PlayerStore::OwnerOf(const AuthToken& identity) const {
    const std::string mark = MarkOf(identity);
    const auto found = _owners.find(mark);
    if (found == _owners.end()) return "";
    const Ref<Player> owner = Find(found->second);    // none: damaged
    const auto isIt = [&](const auto& token) { return MarkOf(*token) == mark; };
    return !owner || std::ranges::any_of(owner->Tokens, isIt) ? found->second : "";
}

Ref<Player> PlayerStore::FindByTokens(const List<Ref<AuthToken>>& tokens) {
    std::string owner;
    for (const auto& token : tokens)
        if (owner.empty()) owner = OwnerOf(*token);
    if (owner.empty() && !_saves.Ids(Saves::Lost).empty()) throw Error("it may be somebody who is missing");
    if (owner.empty()) return nullptr;
    const Ref<Player> player = Find(owner);
    if (!player) throw Error(owner + " has to be put right");
    constexpr std::size_t MostIdentities = 32;    // phones, one after another; each lengthens every save
    for (const auto& token : tokens)
        if (player->Tokens.Count() < MostIdentities && OwnerOf(*token).empty()) player->Tokens.Add(token);
    return player;
}

Ref<Player> PlayerStore::Find(const Text& playerId) const {
    const auto found = _players.find(playerId.OrEmpty());
    return found == _players.end() ? nullptr : found->second.Player;
}

void PlayerStore::Add(const Ref<Player>& player) { _players[*player->Id()].Player = player; }

void PlayerStore::Remove(const Ref<Player>& player) {
    const std::string id = *player->Id();
    _saves.Remove(Saves::Players, id);
    _saves.Remove(Saves::Identities, id);
    Forget(id);
}

void PlayerStore::Forget(const std::string& id) {
    std::erase_if(_owners, [&](const auto& entry) { return entry.second == id; });
    _seats.Take(id, {});
    _players.erase(id);
}

std::vector<Ref<Player>> PlayerStore::All() const {
    std::vector<Ref<Player>> players;
    for (const auto& [id, entry] : _players) players.push_back(entry.Player);
    return players;
}

bool PlayerStore::IsSaved(Player& player) const {
    return Serializer().Compress(Ref<Player>(&player)) == _players.at(*player.Id()).Data;
}

void PlayerStore::Save(Player& player) {
    const std::string& id = *player.Id();
    bool isNew = false;
    for (const auto& token : player.Tokens) isNew |= std::exchange(_owners[MarkOf(*token)], id) != id;
    if (isNew) KeepIdentities(player);
    Packet data = Serializer().Compress(Ref<Player>(&player));
    Packet& kept = _players.at(id).Data;
    if (data == kept) return;
    _saves.Write(Saves::Players, id, data);
    _replaced.try_emplace(id, std::exchange(kept, std::move(data)));
    _seats.Take(id, TablesOf(player));
}

/// Once more beside the save: whoever cannot be read is known by them.
void PlayerStore::KeepIdentities(const Player& player) {
    Packet marks;
    for (const auto& token : player.Tokens) {
        const std::string mark = MarkOf(*token) + "\n";
        marks.insert(marks.end(), mark.begin(), mark.end());
    }
    _saves.Write(Saves::Identities, *player.Id(), std::move(marks));
}

void PlayerStore::TakeBack(const std::string& id) {
    auto before = _replaced.extract(id);
    if (!before) return;
    if (before.mapped().empty()) return Forget(id);    // somebody new
    Entry& entry = _players.at(id);
    entry.Data = std::move(before.mapped());
    Restore(*entry.Player);
    std::int64_t ignored = 0;
    TakeChanges(*entry.Player, ignored);    // else the same change would pass for told when it comes again
    std::erase_if(_owners, [&](const auto& owner) { return owner.second == id; });
    for (const auto& token : entry.Player->Tokens) _owners[MarkOf(*token)] = id;
    _seats.Take(id, TablesOf(*entry.Player));
}

List<Ref<Component>> PlayerStore::TakeChanges(Player& player, std::int64_t& since) {
    List<Ref<Component>> changed = List<Ref<Component>>::Empty();
    for (const auto& [name, component] : player.Model->Components) {
        auto& [known, moment] = _players.at(*player.Id()).Components[*name];
        Packet bytes = Serializer().Compress(component);
        if (bytes != known) {
            known = std::move(bytes);
            moment = ++_changes;
        }
        if (moment > since) changed.Add(component);
    }
    since = _changes;
    return changed;
}

void PlayerStore::Restore(Player& player) {
    const Entry& entry = _players.at(*player.Id());
    if (entry.Data.empty()) return;
    const auto heard = player.HeardLines;
    player = *Serializer().Decompress<Player>(std::span(entry.Data));
    player.HeardLines = heard;
}

}    // namespace Server

RECORDS((Server::Player), (Server::DoneRequest), (Server::PlayedMatch))
