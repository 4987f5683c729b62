#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "foundation/state/bind_type.h"

namespace Shared::Messages {
struct AchievementInfo;
struct ProfileFeedEvent;
}    // namespace Shared::Messages
namespace Shared::Messages::Configs {
struct JournalFakeEventsConfig;
struct ProfileFeedVisualConfig;
}    // namespace Shared::Messages::Configs
namespace Shared::Messages::Models {
struct ShortPlayerData;
}
namespace Shared::Messages::NewsFeed::Requests {
struct GetProfileFeedResponse;
}

namespace Client {

class PlayerData;
namespace Network::Handler {
class NetworkLayer;
}

/// The player's news: who has looked at his profile, what others have achieved, and now and then a story that the game
/// makes up, so that the page never stays empty. One for the whole run.
class JournalModule : public Object {
public:
    static constexpr float JOURNAL_MM_UPDATE_TIME_IN_SECONDS = 60;
    static constexpr std::int32_t PROFILE_VIEWVING_SEND_INTERVAL_IN_SECONDS = 300;
    static constexpr std::int32_t REQUESTED_PAGE_SIZE = 20;
    static constexpr std::size_t JOURNAL_MAX_NEWS_COUNT = 20;

    ENUM_MEMBER(JournalNewsType, std::int32_t, ProfileView, GlobalStatistic, GlobalInventory, FakeNews)

    struct JournalNews : Object {
        Text NewsId;
        std::int32_t Timestamp = 0;    // Unix seconds; also what tells one from another
        Text Message;
        JournalNewsType Type = JournalNewsType::ProfileView;
        Ref<Shared::Messages::Models::ShortPlayerData> PlayerData;    // whom it is about, if anybody
    };
    using NewsList = std::vector<Ref<JournalNews>>;

    JournalModule(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network);
    ~JournalModule() override;

    void Setup();        // after each login, once the configs are here
    void CheckNews();    // asks for news, and adds a story that is due

    const NewsList& News() const { return _news; }    // the newest first
    Event<> OnNewsUpdated;
    /// Told after every change of the news, also when it stays the same.
    IReadOnlyBindType<bool>& HasUnviewedNews() { return _hasUnviewedNews; }
    void MarkAllMessagesAsViewed();

    // While the home page listens, it is given what is new since it last asked.
    void StartListeningNews();
    void StopListeningNews();
    NewsList ClaimUnviewedMessages();

    /// Tells the server that the player looks at somebody's profile, once in five minutes for each.
    void TrackProfileViewing(const Text& profileId);

private:
    void RequestNews();
    void HandleFeed(const Ref<Shared::Messages::NewsFeed::Requests::GetProfileFeedResponse>& answer);
    void AddAchievement(const Shared::Messages::AchievementInfo& entry);
    void AddProfileView(const Shared::Messages::ProfileFeedEvent& event);
    void Add(const Text& id, std::int32_t timestamp, const Text& message, JournalNewsType type,
             const Ref<Shared::Messages::Models::ShortPlayerData>& player = nullptr);
    void Apply();
    bool IsUnviewed(const JournalNews& news) const;

    // Stories.
    std::int32_t FakeNewsInterval() const;    // seconds; 0: there are none
    void PlanFakeNews();
    void RestoreFakeNews();
    void AddFakeNews();
    void HandleFakeNewsTime();

    const Ref<PlayerData> _player;
    const Ref<Network::Handler::NetworkLayer> _network;
    Ref<Shared::Messages::Configs::JournalFakeEventsConfig> _fakeEventsConfig;
    Ref<Shared::Messages::Configs::ProfileFeedVisualConfig> _visualConfig;

    NewsList _news;
    BindType<bool> _hasUnviewedNews;
    std::vector<std::int32_t> _viewedNewsTimestamps;
    std::int32_t _lastTimeNewsClaimedTimestamp = -1;    // -1: nobody listens
    std::map<std::string, std::int32_t> _profileViewvingMap;
    std::vector<std::string> _showedFakeNews;    // of this round, each with its time
    std::vector<std::int32_t> _showedFakeNewsTimestamps;
};

}    // namespace Client
