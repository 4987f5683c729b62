#include "server/player.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <sstream>

#include "engine/core/log.h"
#include "engine/platform/hash.h"
#include "match_rules/records/player_attributes.h"
#include "protocol/messages/profile.h"
#include "server/leagues.h"
#include "server/saves.h"
#include "server/storage.h"

using namespace Shared::Messages;

namespace Server {
namespace {

constexpr const char *Ending = ".player", *PutRight = ".recovered", *IdentitiesEnding = ".identities",
                     *Before = ".before";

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

/// A save ends with a seal, so that a changed byte is noticed. Older ones have none.
constexpr std::string_view SealBegin = "\nseal ";
constexpr std::size_t SealLength = SealBegin.size() + 32;
std::string Seal(std::string_view save) { return Join(save, SealBegin, Engine::Md5(save)); }
std::string_view Unseal(std::string_view file) {
    const std::string_view save = file.substr(0, file.size() - std::min(file.size(), SealLength));
    if (!file.substr(save.size()).starts_with(SealBegin)) return file;
    if (Seal(save) != file) throw Error("it has been changed");
    return save;
}

}    // namespace

PlayerStore::PlayerStore(std::string folder, Saves& saves) : _folder(std::move(folder)), _saves(saves) {
    std::filesystem::create_directories(_folder);
    if (access(_folder.c_str(), W_OK) != 0) throw Error("players cannot be kept in " + _folder);
    std::vector<std::string> recovered;
    for (const auto& file : std::filesystem::directory_iterator(_folder)) {
        if (file.path().extension() == Ending && !Read(file.path()) && !ReadBefore(file.path()))
            NoteDamage(file.path().stem());
        if (file.path().extension() == PutRight) recovered.push_back(file.path());
    }
    std::erase_if(recovered, [this](const std::string& path) { return !Recover(path); });
    for (const auto& [id, entry] : _players) Save(*entry.Player);
    if (_saves.Finish().empty())
        for (const std::string& path : recovered) std::filesystem::remove(path);
    HasKept();
}

Ref<Player> PlayerStore::Read(const std::string& path) {
    try {
        const std::string file = Files::Read(path).value();
        const std::string_view data = Unseal(file);
        const auto player = Serializer().Decompress<Player>(BytesOf(data));
        const auto marks = Files::Read(_folder + "/" + *player->Id() + IdentitiesEnding);
        _players[*player->Id()] = {player, Bytes(data.begin(), data.end()), marks.value_or(""), {}};
        for (const auto& token : player->Tokens) _owners[MarkOf(*token)] = *player->Id();
        _seats.Take(*player->Id(), TablesOf(*player));
        return player;
    } catch (const std::exception& error) {
        LogError("server", path, " cannot be read and is left as it is: ", error.what());
        return nullptr;
    }
}

/// As the player was a moment before. What is damaged is moved aside.
bool PlayerStore::ReadBefore(const std::string& path) {
    if (!std::filesystem::exists(path + Before)) return false;
    const Ref<Player> player = Read(path + Before);
    if (!player) return false;
    LogWarning("server", player->Id(), " goes on from the save before");
    _players.at(*player->Id()).File.clear();
    std::filesystem::rename(path, path + ".damaged");
    return true;
}

/// Whose it is lies beside it.
void PlayerStore::NoteDamage(const std::string& playerId) {
    std::istringstream marks(Files::Read(_folder + "/" + playerId + IdentitiesEnding).value_or(""));
    for (std::string mark; marks >> mark;) _damaged[mark] = playerId;
}

/// Whoever has begun anew meanwhile comes back to what he had.
bool PlayerStore::Recover(const std::string& path) {
    const Ref<Player> player = Read(path);
    if (!player) return false;
    _players.at(*player->Id()).File.clear();    // the player's own file is still the damaged one
    std::erase_if(_damaged, [&](const auto& entry) { return entry.second == *player->Id(); });
    for (const auto& token : player->Tokens)
        for (auto& [id, entry] : _players)
            if (entry.Player != player)
                std::erase_if(entry.Player->Tokens.Edit(), [&](const auto& own) {
                    return own->AuthTokenType == token->AuthTokenType && own->AuthTokenId == token->AuthTokenId;
                });
    TellOfRecovery(*player);
    return true;
}

std::string PlayerStore::PathOf(const std::string& playerId) const { return _folder + "/" + playerId + Ending; }

Ref<Player> PlayerStore::OwnerOf(const AuthToken& identity) const {
    const std::string mark = MarkOf(identity);
    if (const auto damaged = _damaged.find(mark); damaged != _damaged.end())
        throw Error(damaged->second + Ending + " has to be put right");
    const auto found = _owners.find(mark);
    const Ref<Player> owner = found == _owners.end() ? nullptr : Find(found->second);
    const auto isIt = [&](const auto& token) { return MarkOf(*token) == mark; };
    return owner && std::ranges::any_of(owner->Tokens, isIt) ? owner : nullptr;
}

Ref<Player> PlayerStore::FindByTokens(const List<Ref<AuthToken>>& tokens) {
    Ref<Player> player;
    for (const auto& token : tokens)
        if (!player) player = OwnerOf(*token);
    if (!player) return nullptr;
    constexpr std::size_t MostIdentities = 32;    // phones, one after another; each lengthens every save
    for (const auto& token : tokens) {
        if (player->Tokens.Count() >= MostIdentities) break;
        if (_damaged.contains(MarkOf(*token)) || OwnerOf(*token)) continue;    // it is somebody else's
        player->Tokens.Add(token);
        _owners[MarkOf(*token)] = *player->Id();
    }
    return player;
}

Ref<Player> PlayerStore::Find(const Text& playerId) const {
    const auto found = _players.find(playerId.OrEmpty());
    return found == _players.end() ? nullptr : found->second.Player;
}

void PlayerStore::Add(const Ref<Player>& player) {
    _players[*player->Id()].Player = player;
    for (const auto& token : player->Tokens) _owners[MarkOf(*token)] = *player->Id();
}

void PlayerStore::Remove(const Ref<Player>& player) {
    std::filesystem::remove(PathOf(*player->Id()));
    for (const char* beside : {Before, ".damaged"}) std::filesystem::remove(PathOf(*player->Id()) + beside);
    std::filesystem::remove(_folder + "/" + *player->Id() + IdentitiesEnding);
    _seats.Take(*player->Id(), {});
    _players.erase(*player->Id());
}

std::vector<Ref<Player>> PlayerStore::All() const {
    std::vector<Ref<Player>> players;
    for (const auto& [id, entry] : _players) players.push_back(entry.Player);
    return players;
}

bool PlayerStore::IsSaved(Player& player) const {
    return Serializer().Compress(Ref<Player>(&player)) == _players.at(*player.Id()).File;
}

void PlayerStore::Save(Player& player) {
    const std::string& id = *player.Id();
    Entry& entry = _players.at(id);
    std::string marks;
    for (const auto& token : player.Tokens) marks += MarkOf(*token) + "\n";
    if (marks != entry.Identities) {
        _saves.Write(id, _folder + "/" + id + IdentitiesEnding, marks);
        entry.Identities = std::move(marks);
    }
    Bytes file = Serializer().Compress(Ref<Player>(&player));
    if (file == entry.File) return;
    _saves.Write(id, PathOf(id), Seal(TextOf(file)), PathOf(id) + Before);
    _replaced.try_emplace(id, std::exchange(entry.File, std::move(file)));
    _seats.Take(*player.Id(), TablesOf(player));
}

void PlayerStore::TakeBack(Player& player) {
    const auto before = _replaced.find(*player.Id());
    if (before == _replaced.end()) return;
    Entry& entry = _players.at(*player.Id());
    entry.File = std::move(before->second);
    entry.Identities.clear();
    _replaced.erase(before);
    Restore(player);
    _seats.Take(*player.Id(), TablesOf(player));
}

List<Ref<Component>> PlayerStore::TakeChanges(Player& player, std::int64_t& since) {
    List<Ref<Component>> changed = List<Ref<Component>>::Empty();
    for (const auto& [name, component] : player.Model->Components) {
        auto& [known, moment] = _players.at(*player.Id()).Components[*name];
        Bytes bytes = Serializer().Compress(component);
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
    if (entry.File.empty()) return;
    const auto heard = player.HeardLines;
    player = *Serializer().Decompress<Player>(std::span(entry.File));
    player.HeardLines = heard;
}

}    // namespace Server

RECORDS((Server::Player), (Server::DoneRequest))
