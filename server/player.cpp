#include "server/player.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/log.h"
#include "match_rules/records/player_attributes.h"
#include "protocol/messages/profile.h"
#include "server/storage.h"

using namespace Shared::Messages;

namespace Server {
namespace {

constexpr const char *Ending = ".player", *PutRight = ".recovered";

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

}    // namespace

PlayerStore::PlayerStore(std::string folder) : _folder(std::move(folder)) {
    std::filesystem::create_directories(_folder);
    if (access(_folder.c_str(), W_OK) != 0) throw Error("players cannot be kept in " + _folder);
    std::vector<std::string> recovered;
    for (const auto& file : std::filesystem::directory_iterator(_folder)) {
        if (file.path().extension() == Ending) Read(file.path());
        if (file.path().extension() == PutRight) recovered.push_back(file.path());
    }
    for (const std::string& path : recovered) Recover(path);
}

Ref<Player> PlayerStore::Read(const std::string& path) {
    try {
        const std::string data = Files::Read(path).value();
        const auto player = Serializer().Decompress<Player>(BytesOf(data));
        _players[*player->Id()] = {player, Bytes(data.begin(), data.end()), {}};
        return player;
    } catch (const std::exception& error) {
        LogError("server", path, " cannot be read and is left as it is: ", error.what());
        return nullptr;
    }
}

/// Whoever has begun anew meanwhile comes back to what he had.
void PlayerStore::Recover(const std::string& path) {
    const Ref<Player> player = Read(path);
    if (!player) return;
    for (const auto& token : player->Tokens)
        for (auto& [id, entry] : _players)
            if (entry.Player != player)
                std::erase_if(entry.Player->Tokens.Edit(), [&](const auto& own) {
                    return own->AuthTokenType == token->AuthTokenType && own->AuthTokenId == token->AuthTokenId;
                });
    TellOfRecovery(*player);
    for (const auto& [id, entry] : _players) Save(*entry.Player);
    std::filesystem::remove(path);
}

std::string PlayerStore::PathOf(const std::string& playerId) const { return _folder + "/" + playerId + Ending; }

Ref<Player> PlayerStore::OwnerOf(const AuthToken& identity) const {
    for (const auto& [id, entry] : _players)
        for (const auto& token : entry.Player->Tokens)
            if (token->AuthTokenType == identity.AuthTokenType && token->AuthTokenId == identity.AuthTokenId)
                return entry.Player;
    return nullptr;
}

Ref<Player> PlayerStore::FindByTokens(const List<Ref<AuthToken>>& tokens) {
    Ref<Player> player;
    for (const auto& token : tokens)
        if (!player) player = OwnerOf(*token);
    if (!player) return nullptr;
    for (const auto& token : tokens)
        if (!OwnerOf(*token)) player->Tokens.Add(token);
    return player;
}

Ref<Player> PlayerStore::Find(const Text& playerId) const {
    const auto found = _players.find(playerId.OrEmpty());
    return found == _players.end() ? nullptr : found->second.Player;
}

void PlayerStore::Add(const Ref<Player>& player) { _players[*player->Id()].Player = player; }

void PlayerStore::Remove(const Ref<Player>& player) {
    std::filesystem::remove(PathOf(*player->Id()));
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
    Entry& entry = _players.at(*player.Id());
    Bytes file = Serializer().Compress(Ref<Player>(&player));
    if (file == entry.File) return;
    Files::Write(PathOf(*player.Id()), TextOf(file), Files::Access::OwnerOnly);    // it holds the identities
    entry.File = std::move(file);
}

List<Ref<Component>> PlayerStore::TakeChanges(Player& player) {
    List<Ref<Component>> changed = List<Ref<Component>>::Empty();
    for (const auto& [name, component] : player.Model->Components) {
        Bytes bytes = Serializer().Compress(component);
        Bytes& known = _players.at(*player.Id()).Known[*name];
        if (bytes == known) continue;
        known = std::move(bytes);
        changed.Add(component);
    }
    return changed;
}

void PlayerStore::Restore(Player& player) {
    const Entry& entry = _players.at(*player.Id());
    if (!entry.File.empty()) player = *Serializer().Decompress<Player>(std::span(entry.File));
}

}    // namespace Server

RECORDS((Server::Player), (Server::DoneRequest))
