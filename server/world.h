#pragma once

#include <cstdint>
#include <random>
#include <span>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "model/configs/config_set.h"
#include "model/entities/equip_templates.h"
#include "server/answers.h"
#include "server/matches.h"
#include "server/player.h"
#include "server/saves.h"
#include "server/storage.h"

namespace Shared::Messages::Models::Attributes {
struct PlayerAttributes;
}

namespace Server {

/// What the server remembers of one socket.
struct Connection {
    Text PlayerId;               // absent before the login
    std::int32_t Line = 0;       // tells it from others of the same player
    std::int32_t LoginId = 0;    // the login's request id
    std::int32_t LastRequestId = 0;
    std::int64_t ToldChanges = 0;    // of the player, see PlayerStore::TakeChanges; other devices hear of them too
    bool IsSameDevice = true;        // as the server: developers may ask for more
};

/// All that the server knows: settings, players, matches. It answers message by message and knows no socket.
class World {
public:
    static constexpr const char* Version = "0.0.0";    // clients with the same first two numbers may play

    /// Throws when the content is faulty.
    World(const std::string& contentFolder, const std::string& dataFolder);

    struct Letter {
        Connection* From;
        std::span<const std::uint8_t> Message;
        std::vector<Packet> Answers;    // the first is the message's own; others say what there is to say beyond it
        std::exception_ptr Failure;     // why there is none, and the line is to be cut: it was no message
    };
    /// Carries out what has come from one or many, and keeps what it has changed.
    void Receive(std::span<Letter> letters);
    std::vector<Packet> Receive(Connection& connection, std::span<const std::uint8_t> message);    // throws the failure

    /// The client has shown that it has the last answer: an equal request after the next login is a new one.
    void Confirm(const Connection& connection);

    /// The player has watched an advertisement to its end. Gives the message that says so to the client. A report that
    /// comes again with its number has been paid; none has no number.
    std::vector<Packet> PayForAd(const Text& playerId, std::int32_t placement, const std::string& number = "");

    template <class Config>
    const Config& Get() const {
        return _configs.GetConfig<Config>();
    }
    /// The settings as they are delivered.
    struct Delivery {
        std::string Name;
        std::string Hash;
        Packet Data;
    };
    const std::vector<Delivery>& Deliveries() const { return _deliveries; }
    const std::string& ContentHash() const { return _contentHash; }    // of all of them

    /// The server's clock, which developers may move.
    DateTime Now() const { return DateTime::UtcNow() + Warp; }
    std::int32_t UnixNow() const;
    TimeSpan Warp;
    bool HasOperator = true;       // who puts players right; a server that only its own device reaches has none
    bool HasDevelopers = false;    // the players on the server's own device
    bool IsDeveloper(const Connection& connection) const { return HasDevelopers && connection.IsSameDevice; }

    Server::Saves Saves;
    PlayerStore Players;
    Server::Matches Matches;
    Shared::Messages::Entities::Templates::EquipTemplates Templates;
    std::mt19937 Random{std::random_device{}()};
    std::vector<Ref<Shared::Messages::AchievementInfo>> News;    // of the players, the latest first

private:
    Ref<Shared::Messages::BaseMessage> LogIn(Connection& connection,
                                             const Shared::Messages::AuthMessageRequest& request);
    std::vector<Packet> Reply(Connection& connection, std::span<const std::uint8_t> message);
    void Refuse(Letter& letter);
    std::set<std::string> Keep();
    void PutAway(const Ref<Player>& player);

    Shared::Messages::Configs::ConfigSet _configs;
    std::vector<Delivery> _deliveries;
    std::string _contentHash;
    Ref<Shared::Messages::Models::Attributes::PlayerAttributes> _firstAttributes;    // of a new player
    AnswerTable _answers;
};

}    // namespace Server
