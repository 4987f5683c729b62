#pragma once

#include <map>
#include <set>
#include <vector>

#include "engine/core/start_empty.h"
#include "match_rules/records/player_shared_model.h"
#include "model/economy/wheel_of_fortune.h"
#include "protocol/messages/auth.h"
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
           (SeenContent, Text))    // World::ContentHash when the client last asked for the settings, prices among them
    std::set<std::int32_t> HeardLines;    // which have the answer to their latest; then an equal request is a new one
    Player() {
        Model = Make<Shared::Messages::Models::PlayerSharedModel>();
        StartEmpty(Tokens, WheelItems, PaidAds, ProfileViews, Achievements, HadOffers, Achieved, LatestRequests);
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

class Saves;

/// Keeps every player in a file of their own. A file is replaced whole, so a crash leaves the old or the new one.
/// The one before stays beside it, and takes its place on the day on which it cannot be read. Beside them lies whose
/// they are. Where neither can be read, an operator lays what he has put right there as ID.recovered: at the next start
/// it counts, and the player is told.
class PlayerStore {
public:
    PlayerStore(std::string folder, Saves& saves);    // throws when nothing can be written there

    /// The player who has the first known one of these identities, or none. Those that nobody has are added. Throws
    /// when it is somebody whose file is damaged: nobody gets a second player.
    Ref<Player> FindByTokens(const List<Ref<Shared::Messages::AuthToken>>& tokens);
    Ref<Player> Find(const Text& playerId) const;    // or none
    void Add(const Ref<Player>& player);
    void Remove(const Ref<Player>& player);

    bool IsSaved(Player& player) const;
    void Save(Player& player);               // if anything has changed
    void TakeBack(Player& player);           // what could not be kept after all
    void HasKept() { _replaced.clear(); }    // all that was saved
    /// The components that have changed since the moment, which becomes the present one: what a client has to hear of.
    List<Ref<Component>> TakeChanges(Player& player, std::int64_t& since);
    /// Brings back what was saved last.
    void Restore(Player& player);

    std::vector<Ref<Player>> All() const;
    const Server::Seats& Seats() const { return _seats; }    // as the players have been saved

private:
    using Bytes = std::vector<std::uint8_t>;
    struct Entry {
        Ref<Server::Player> Player;
        Bytes File;                                                          // as it lies on the disk, or soon will
        std::string Identities;                                              // beside it
        std::map<std::string, std::pair<Bytes, std::int64_t>> Components;    // as they are, and since when
    };

    Ref<Player> Read(const std::string& path);    // none when it is damaged
    bool ReadBefore(const std::string& path);     // false when there is nothing good either
    void NoteDamage(const std::string& playerId);
    bool Recover(const std::string& path);    // false when it is damaged too
    std::string PathOf(const std::string& playerId) const;
    Ref<Player> OwnerOf(const Shared::Messages::AuthToken& identity) const;    // or none

    std::string _folder;
    Saves& _saves;
    Server::Seats _seats;
    std::map<std::string, Entry> _players;
    std::map<std::string, std::string> _owners;     // by identity; one may have gone since
    std::map<std::string, std::string> _damaged;    // the same of those who cannot be read
    std::map<std::string, Bytes> _replaced;         // files that are being replaced, by player
    std::int64_t _changes = 0;                      // so far: the moments that TakeChanges counts
};

}    // namespace Server
