#include "server/player.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/log.h"
#include "match_rules/records/win_chest.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/match_completed.h"
#include "server/storage.h"

using namespace Shared::Messages;

namespace Server {
namespace {

constexpr const char* Ending = ".player";

bool IsSame(const AuthToken& a, const AuthToken& b) {
    return a.AuthTokenType == b.AuthTokenType && a.AuthTokenId == b.AuthTokenId;
}
bool Owns(const Player& player, const AuthToken& token) {
    const auto& tokens = player.Tokens.OrEmpty();
    return std::any_of(tokens.begin(), tokens.end(), [&](const auto& owned) { return IsSame(*owned, token); });
}

}    // namespace

const ISerializer& Serializer() {
    static const Ref<ISerializer> serializer = ISerializer::Create();
    return *serializer;
}

PlayerStore::PlayerStore(std::string folder) : _folder(std::move(folder)) {
    std::filesystem::create_directories(_folder);
    if (access(_folder.c_str(), W_OK) != 0) throw Error("players cannot be kept in " + _folder);
    for (const auto& file : std::filesystem::directory_iterator(_folder)) {
        if (file.path().extension() != Ending) continue;
        try {
            const std::string data = Files::Read(file.path()).value();
            const Bytes bytes(data.begin(), data.end());
            const auto player = Serializer().Decompress<Player>(std::span(bytes));
            Entry& entry = _players[*player->Id()];
            entry.Player = player;
            Remember(entry, bytes);
        } catch (const std::exception& error) {
            LogError("server", file.path().filename().string(), " cannot be read and is left as it is: ", error.what());
        }
    }
}

std::string PlayerStore::PathOf(const std::string& playerId) const { return _folder + "/" + playerId + Ending; }

Ref<Player> PlayerStore::FindByTokens(const List<Ref<AuthToken>>& tokens) {
    for (const auto& token : tokens) {
        for (const auto& [id, entry] : _players) {
            if (!Owns(*entry.Player, *token)) continue;
            for (const auto& other : tokens)
                if (!Owns(*entry.Player, *other)) entry.Player->Tokens.Add(other);
            return entry.Player;
        }
    }
    return nullptr;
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

List<Ref<Component>> PlayerStore::Save(Player& player) {
    List<Ref<Component>> changed = List<Ref<Component>>::Empty();
    Entry& entry = _players.at(*player.Id());
    Bytes file = Serializer().Compress(Ref<Player>(&player));
    if (file == entry.File) return changed;

    Files::Write(PathOf(*player.Id()), TextOf(file));
    entry.File = std::move(file);
    for (const auto& [name, component] : player.Model->Components) {
        Bytes bytes = Serializer().Compress(component);
        Bytes& known = entry.Components[*name];
        if (bytes == known) continue;
        known = std::move(bytes);
        changed.Add(component);
    }
    return changed;
}

void PlayerStore::Remember(Entry& entry, const Bytes& file) {
    entry.File = file;
    for (const auto& [name, component] : entry.Player->Model->Components)
        entry.Components[*name] = Serializer().Compress(component);
}

void PlayerStore::Restore(Player& player) {
    const Entry& entry = _players.at(*player.Id());
    if (!entry.File.empty()) player = *Serializer().Decompress<Player>(std::span(entry.File));
}

}    // namespace Server

RECORDS((Server::Player), (Server::DoneRequest))
