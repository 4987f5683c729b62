#pragma once

#include <map>
#include <set>
#include <vector>

#include "engine/core/start_empty.h"
#include "match_rules/records/player_shared_model.h"
#include "model/economy/wheel_of_fortune.h"
#include "protocol/messages/auth.h"
#include "server/saves.h"
#include "server/seats.h"

namespace Shared::Messages {
struct AchievementInfo;
struct MatchCompleted;
struct ProfileFeedEvent;
}    // namespace Shared::Messages
namespace Shared::Messages::Entities {
struct OneTimeOffer;
}
namespace Shared::Messages::Models {
struct MainMenuChest;
}

namespace Server {

using Component = Shared::Messages::Models::IPlayerSharedComponent;

/// A request that has changed the player, with its answer. It is kept until the next one of the same connection, as the
/// answer may be lost on its way.
struct DoneRequest : Record {
    FIELDS((RequestId, std::int32_t), (Content, Text), (Answer, Bytes), (Line, std::int32_t))    // Connection::Line
};

/// How one of the player's matches ended.
struct PlayedMatch : Record {
    FIELDS((RoomId, std::int32_t), (Score, std::int32_t), (IsWon, bool))
};

/// All that the server knows of a player: what the client sees too, and a few things beside it.
struct Player : Record {
    FIELDS((Model, Ref<Shared::Messages::Models::PlayerSharedModel>), (Tokens, List<Ref<Shared::Messages::AuthToken>>),
           (Avatar, Text), (MenuChest, Ref<Shared::Messages::Models::MainMenuChest>),
           (WheelType, Shared::Messages::WheelOfFortune::SpinnerType), (WheelItems, List<Text>),    // of the next spin
           (PaidAds, List<Text>),         // the latest reports that were paid, by their numbers
           (LastTower, Text),             // won or lost last, until an advertisement has added to it
           (TowerSince, std::int32_t),    // Unix seconds: no tower that will be won has been begun sooner
           (LastMatch, std::int32_t),     // Unix seconds
           (OneTimeOffer, Ref<Shared::Messages::Entities::OneTimeOffer>),    // not yet shown
           (ProfileViews, List<Ref<Shared::Messages::ProfileFeedEvent>>),    // the latest first, as with the next
           (Achievements, List<Ref<Shared::Messages::AchievementInfo>>),     // of others, that the player is told of
           (Result, Ref<Shared::Messages::MatchCompleted>),                  // of the last match
           (IsResultSeen, bool),                        // false: it may have been lost with the connection
           (LatestRequests, List<Ref<DoneRequest>>),    // of several devices, the latest last
           (CommonChests, std::int32_t),                // won in a row
           (HadOffers, List<Text>),                     // that come only once
           (LastOfferEnd, std::int32_t),                // Unix seconds
           (LeagueTable, std::int32_t), (PreviousLeagueTable, std::int32_t),    // of those that a full league has
           (LastNews, std::int32_t),                                            // Unix seconds of the last look
           (Achieved, List<Text>),                                              // what others have been told of
           (EntryFee, std::uint64_t),                                           // in silver, of the match that goes on
           (LatestMatches, List<Ref<PlayedMatch>>),                             // some of each room, the latest last
           (SeenContent, Text))    // World::ContentHash when the client last asked for the settings, prices among them
    std::set<std::int32_t> HeardLines;    // which have the answer to their latest; then an equal request is a new one
    Player() {
        Model = Make<Shared::Messages::Models::PlayerSharedModel>();
        StartEmpty(Tokens, WheelItems, PaidAds, ProfileViews, Achievements, HadOffers, Achieved, LatestRequests,
                   LatestMatches);
    }

    const Text& Id() const { return Model->PlayerId; }

    /// The player's component of that kind; a missing one is made.
    template <class T>
    T& Get() {
        Ref<T> component = Model->GetComponent<T>();
        if (!component) Model->SetComponent(component = Make<T>());
        return *component;
    }
};

/// Knows every player. Where one's save is damaged, an operator puts it right as server/README.md says, and the player
/// is told.
class PlayerStore {
public:
    explicit PlayerStore(Saves& saves);

    /// The player who has the first known one of these identities, or none. Those that nobody has are added. Throws
    /// when it is somebody whose save is damaged: nobody gets a second player.
    Ref<Player> FindByTokens(const List<Ref<Shared::Messages::AuthToken>>& tokens);
    Ref<Player> Find(const Text& playerId) const;    // or none
    void Add(const Ref<Player>& player);
    void Remove(const Ref<Player>& player);

    bool IsSaved(Player& player) const;
    void Save(Player& player);               // if anything has changed
    void TakeBack(const std::string& id);    // what could not be kept after all
    void HasKept() { _replaced.clear(); }    // all that was saved
    /// The components that have changed since the moment, which becomes the present one: what a client has to hear of.
    List<Ref<Component>> TakeChanges(Player& player, std::int64_t& since);
    /// Brings back what was saved last.
    void Restore(Player& player);

    std::vector<Ref<Player>> All() const;
    const Server::Seats& Seats() const { return _seats; }    // as the players have been saved

private:
    struct Entry {
        Ref<Server::Player> Player;
        Packet Data;                                                          // as it lies on the disk, or soon will
        std::map<std::string, std::pair<Packet, std::int64_t>> Components;    // as they are, and since when
    };

    Ref<Player> Read(Saves::Kind kind, const std::string& id);    // none when it is damaged
    void Recover(const std::string& id);
    void KeepIdentities(const Player& player);
    std::string OwnerOf(const Shared::Messages::AuthToken& identity) const;    // or nothing
    void Forget(const std::string& id);

    Saves& _saves;
    Server::Seats _seats;
    std::map<std::string, Entry> _players;
    std::map<std::string, std::string> _owners;    // by identity; one may have gone since
    std::map<std::string, Packet> _replaced;       // what is being replaced, by player
    std::int64_t _changes = 0;                     // so far: the moments that TakeChanges counts
};

}    // namespace Server
