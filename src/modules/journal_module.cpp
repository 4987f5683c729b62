/*
 * Keeps the player's journal: achievements and profile views from the server, mixed with made-up
 * stories from the config. Setup restores what was stored, RequestNews asks the server and
 * HandleFeed takes the answer. New entries go through Add, and Apply then sorts, trims and
 * announces the list. News is told apart by its timestamp, both when an answer repeats it and when
 * the player has seen it. Stories follow a planned time that is kept in the player storage, so the
 * plan outlives a session.
 */
#include "modules/journal_module.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include "common/vocabulary.h"
#include "engine/math/random.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "match_rules/records/short_player_data.h"
#include "model/configs/find.h"
#include "model/configs/meta/quest_configs.h"
#include "model/progression/news_feed.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "protocol/messages/achievements.h"

using namespace Game::Vocabulary;
using namespace Shared::Messages::NewsFeed::Requests;

namespace Client {

namespace {

// Gives one number for each stored word, even an unreadable one. RestoreFakeNews pairs the story
// times with the story ids by position, and a dropped word would shift all later pairs.
std::vector<std::int32_t> ReadNumbers(std::string_view key) {
    std::vector<std::int32_t> numbers;
    for (const std::string& word : PlayerStorage::GetList(key)) {
        std::int32_t number = 0;
        std::from_chars(word.data(), word.data() + word.size(), number);    // 0 for what is no number
        numbers.push_back(number);
    }
    return numbers;
}

void StoreNumbers(std::string_view key, const std::vector<std::int32_t>& numbers) {
    std::vector<std::string> words;
    for (const std::int32_t number : numbers) words.push_back(std::to_string(number));
    PlayerStorage::SetList(key, words, true);
}

// Nothing stored leaves the list as it is, so what the module already remembers is not wiped by an
// empty storage.
template <class T>
void ReplaceUnlessEmpty(std::vector<T>& list, std::vector<T> stored) {
    if (!stored.empty()) list = std::move(stored);
}

std::string Replaced(std::string text, std::string_view what, const std::string& by) {
    // The search goes on behind the inserted text. A nick that itself contains the placeholder is
    // therefore not replaced again, which would never end. The searched text must not be empty.
    for (std::size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += by.size())
        text.replace(at, what.size(), by);
    return text;
}

}    // namespace

JournalModule::JournalModule(const Ref<PlayerData>& player, const Ref<Network::Handler::NetworkLayer>& network)
    : _player(player), _network(network) {
    if (_network) _network->RegisterHandler(Bind<&JournalModule::HandleFeed>(this));
}
JournalModule::~JournalModule() = default;

void JournalModule::Setup() {
    // The steps depend on each other: the configs and the stored lists must be in place before the
    // stories are restored, and Apply comes after that to sort them and compare them with the
    // viewed timestamps.
    _news.clear();
    _fakeEventsConfig = ConfigLocator::GetTypedConfig<Shared::Messages::Configs::JournalFakeEventsConfig>();
    _visualConfig = ConfigLocator::GetTypedConfig<Shared::Messages::Configs::ProfileFeedVisualConfig>();
    ReplaceUnlessEmpty(_viewedNewsTimestamps, ReadNumbers(JOURNAL_VIEWED_NEWS));
    ReplaceUnlessEmpty(_showedFakeNews, PlayerStorage::GetList(JOURNAL_SHOWED_FAKE_NEWS));
    ReplaceUnlessEmpty(_showedFakeNewsTimestamps, ReadNumbers(JOURNAL_SHOWED_FAKE_NEWS_TIMESTAMPS));
    RestoreFakeNews();
    Apply();
    // Plans only when no time is stored. Planning at each start would push the next story further
    // away every time.
    if (PlayerStorage::GetInt(JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP, -1) < 0) PlanFakeNews();
}

// Asks for server news on each call, but adds a story only when its planned time has come. Without
// a plan it makes one and adds nothing yet.
void JournalModule::CheckNews() {
    RequestNews();
    const std::int32_t next = PlayerStorage::GetInt(JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP, -1);
    if (next >= 1) {
        if (TimeHelper::UnixNow() < next) return;
        AddFakeNews();
    }
    PlanFakeNews();
}

void JournalModule::RequestNews() {
    const auto request = Make<GetProfileFeedRequest>();
    request->PageSize = REQUESTED_PAGE_SIZE;
    _network->Send(request);
}

// ---- What the server tells ----

void JournalModule::HandleFeed(const Ref<GetProfileFeedResponse>& answer) {
    // New entries are compared with the list as it was before this answer. Two entries of the same
    // answer that share a second are thus both kept, while a repeated answer adds nothing.
    const NewsList before = _news;
    const auto isKnown = [&](const auto& entry) {
        return std::ranges::any_of(before, [&](const auto& news) { return news->Timestamp == entry->Timestamp; });
    };
    for (const auto& entry : answer->Feed.OrEmpty())
        if (!isKnown(entry)) AddAchievement(*entry);
    for (const auto& event : answer->Events.OrEmpty())
        if (!isKnown(event)) AddProfileView(*event);
    Apply();
}

void JournalModule::AddAchievement(const Shared::Messages::AchievementInfo& entry) {
    using Visual = Shared::Messages::Configs::AchievementVisual;
    const auto visual = _visualConfig
                            ? Shared::Messages::Configs::FindRow(_visualConfig->AchievementVisuals.OrEmpty(),
                                                                 &Visual::AchievementTemplateId, entry.AchievementId)
                            : nullptr;
    // An achievement without a row in the visual config has no text to show and is left out.
    if (!visual) return;
    const std::string nick = entry.Profile ? entry.Profile->Nick.OrEmpty() : "";
    const auto type = entry.AchievementType == AchievementType::Inventory ? JournalNewsType::GlobalInventory
                      : entry.AchievementType == AchievementType::Stat    ? JournalNewsType::GlobalStatistic
                                                                          : JournalNewsType::ProfileView;
    Add(entry.AchievementId, entry.Timestamp, Replaced(visual->Description.OrEmpty(), "<PLAYER>", nick), type,
        entry.Profile);
}

void JournalModule::AddProfileView(const Shared::Messages::ProfileFeedEvent& event) {
    // From two views on, the event becomes one line with the number and no player attached; below
    // that it names the viewer.
    if (event.TotalEventsCount >= 2) {
        Add("ProfileView", event.Timestamp, Format(MANY_PLAYERS_VIEW_PROFILE_FORMAT, event.TotalEventsCount),
            JournalNewsType::ProfileView);
        return;
    }
    const std::string nick = event.PlayerInfo ? event.PlayerInfo->Nick.OrEmpty() : "";
    Add("ProfileView", event.Timestamp, Format(ONE_PLAYER_VIEW_PROFILE_FORMAT, nick), JournalNewsType::ProfileView,
        event.PlayerInfo);
}

// Only appends. The caller must run Apply once its entries are in, or the list stays unsorted and
// nobody is told.
void JournalModule::Add(const Text& id, std::int32_t timestamp, const Text& message, JournalNewsType type,
                        const Ref<Shared::Messages::Models::ShortPlayerData>& player) {
    const auto news = Make<JournalNews>();
    news->NewsId = id;
    news->Timestamp = timestamp;
    news->Message = message;
    news->Type = type;
    news->PlayerData = player;
    _news.push_back(news);
}

void JournalModule::Apply() {
    // Newest first; entries of the same second keep the order in which they were added.
    std::ranges::stable_sort(_news, std::greater(), [](const auto& news) { return news->Timestamp; });
    // Must follow the sort, so that the oldest entries are the ones that fall off.
    if (_news.size() > JOURNAL_MAX_NEWS_COUNT) _news.resize(JOURNAL_MAX_NEWS_COUNT);
    _hasUnviewedNews.Set(std::ranges::any_of(_news, [this](const auto& news) { return IsUnviewed(*news); }), true);
    // Raised last, so listeners find the list and the unviewed flag up to date.
    OnNewsUpdated.Raise();
}

// ---- What the player has seen ----

bool JournalModule::IsUnviewed(const JournalNews& news) const {
    // Goes by the timestamp alone, so news of the same second counts as seen together.
    return std::ranges::find(_viewedNewsTimestamps, news.Timestamp) == _viewedNewsTimestamps.end();
}

void JournalModule::MarkAllMessagesAsViewed() {
    // Rebuilt from the current list instead of extended, so timestamps of news that has fallen out
    // are forgotten and the stored list cannot grow without end.
    _viewedNewsTimestamps.clear();
    for (const auto& news : _news) _viewedNewsTimestamps.push_back(news->Timestamp);
    StoreNumbers(JOURNAL_VIEWED_NEWS, _viewedNewsTimestamps);
    _hasUnviewedNews.Set(false);
}

void JournalModule::StartListeningNews() {
    // From here on ClaimUnviewedMessages hands out only news later than this moment; older
    // unviewed news stays in the journal.
    _lastTimeNewsClaimedTimestamp = TimeHelper::UnixNow();
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.ScheduleUpdate(Bind<&JournalModule::RequestNews>(this), JOURNAL_MM_UPDATE_TIME_IN_SECONDS);
    // An interval of 0 means no stories, so only the server is asked.
    if (FakeNewsInterval() == 0) return;
    const std::int32_t next = PlayerStorage::GetInt(JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP, -1);
    // The stored time is absolute and the scheduler takes a delay: a story planned for 90 seconds
    // from now gives 90.
    scheduler.Schedule(Bind<&JournalModule::HandleFakeNewsTime>(this), float(next - TimeHelper::UnixNow()));
}

void JournalModule::StopListeningNews() {
    // Makes ClaimUnviewedMessages return nothing until listening starts again.
    _lastTimeNewsClaimedTimestamp = -1;
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Unschedule(Bind<&JournalModule::RequestNews>(this));
    scheduler.Unschedule(Bind<&JournalModule::HandleFakeNewsTime>(this));
}

// Hands out what is new since the last claim. Claiming does not mark anything as viewed, so the
// unviewed flag stays until MarkAllMessagesAsViewed.
JournalModule::NewsList JournalModule::ClaimUnviewedMessages() {
    NewsList claimed;
    if (_lastTimeNewsClaimedTimestamp <= 0) return claimed;
    std::ranges::copy_if(_news, std::back_inserter(claimed), [this](const auto& news) {
        return news->Timestamp > _lastTimeNewsClaimedTimestamp && IsUnviewed(*news);
    });
    // Moves the mark forward, so the next claim does not return the same news.
    _lastTimeNewsClaimedTimestamp = TimeHelper::UnixNow();
    return claimed;
}

// Reports a visit to another player's profile, at most once per interval for each profile. The
// player's own profile is not reported.
void JournalModule::TrackProfileViewing(const Text& profileId) {
    if (profileId == _player->PlayerId.Get()) return;
    const std::int32_t now = TimeHelper::UnixNow();
    const auto last = _profileViewvingMap.find(profileId.OrEmpty());
    if (last != _profileViewvingMap.end() && now - last->second < PROFILE_VIEWVING_SEND_INTERVAL_IN_SECONDS) return;
    // Noted only when a request goes out. Visits that were held back do not extend the wait.
    _profileViewvingMap[profileId.OrEmpty()] = now;
    const auto request = Make<SendProfileViewedRequest>();
    request->ViewedProfileId = profileId;
    _network->Send(request);
}

// ---- Stories ----

std::int32_t JournalModule::FakeNewsInterval() const {
    // The most minutes whose seconds still fit 32 bits: 2147483647 / 60 is 35791394, which gives
    // 2147483640 seconds. The clamp comes before the multiplication, and a negative setting
    // becomes 0, which turns the stories off.
    constexpr std::int64_t Longest = std::numeric_limits<std::int32_t>::max() / 60;
    return _fakeEventsConfig
               ? std::int32_t(std::clamp<std::int64_t>(_fakeEventsConfig->ShowIntervalInMinutes, 0, Longest) * 60)
               : 0;
}

void JournalModule::PlanFakeNews() {
    if (FakeNewsInterval() == 0) return;
    // Added in 64 bits, because the current time plus a long interval can pass the 32-bit range;
    // the sum is then cut to the largest value that can be stored.
    const std::int64_t next = std::int64_t(TimeHelper::UnixNow()) + FakeNewsInterval();
    PlayerStorage::SetInt(JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP,
                          std::int32_t(std::min<std::int64_t>(next, std::numeric_limits<std::int32_t>::max())), true);
}

void JournalModule::RestoreFakeNews() {
    if (!_fakeEventsConfig) return;
    using Event = Shared::Messages::Configs::JournalFakeEvent;
    // The ids and their times are stored under separate keys, so the lists may differ in length.
    // Only the pairs that are complete are used.
    const std::size_t count = std::min(_showedFakeNews.size(), _showedFakeNewsTimestamps.size());
    for (std::size_t i = 0; i < count; ++i) {
        const Text id = _showedFakeNews[i];
        const auto event = Shared::Messages::Configs::FindRow(_fakeEventsConfig->Events.OrEmpty(), &Event::Id, id);
        // Skips stories that the config no longer has and those already in the journal. The old
        // time is kept, so a story that was viewed before still counts as viewed.
        if (event && std::ranges::none_of(_news, [&](const auto& news) { return news->NewsId == id; }))
            Add(event->Id, _showedFakeNewsTimestamps[i], event->Value, JournalNewsType::FakeNews);
    }
}

void JournalModule::AddFakeNews() {
    // The interval is also 0 without a config, so this test must stand before the config is used.
    if (FakeNewsInterval() == 0 || _fakeEventsConfig->Events.IsBlank()) return;
    // A copy, since the stories already shown are struck from it below and the config must stay
    // whole.
    auto candidates = _fakeEventsConfig->Events.OrEmpty();
    // Once as many stories were shown as there are, a new round begins with all of them. With 3
    // events and 2 shown the memory stays and one is left to pick; with 3 shown it is cleared.
    // This keeps the draw below from an empty list, provided that the event ids are distinct.
    if (_showedFakeNews.size() >= candidates.size()) {
        _showedFakeNews.clear();
        _showedFakeNewsTimestamps.clear();
    }
    std::erase_if(candidates, [this](const auto& event) {
        return std::ranges::find(_showedFakeNews, event->Id.OrEmpty()) != _showedFakeNews.end();
    });
    const auto event = candidates[Random::Below(static_cast<int>(candidates.size()))];
    // The id and its time are added and stored together, because RestoreFakeNews matches them by
    // position.
    _showedFakeNews.push_back(event->Id.OrEmpty());
    _showedFakeNewsTimestamps.push_back(TimeHelper::UnixNow());
    PlayerStorage::SetList(JOURNAL_SHOWED_FAKE_NEWS, _showedFakeNews, true);
    StoreNumbers(JOURNAL_SHOWED_FAKE_NEWS_TIMESTAMPS, _showedFakeNewsTimestamps);
    // Uses the stored time and not a fresh one, so the story has the same timestamp after a
    // restart.
    Add(event->Id, _showedFakeNewsTimestamps.back(), event->Value, JournalNewsType::FakeNews);
    Apply();
}

// Adds the due story, stores the next time for later sessions and schedules itself again, so the
// stories go on until StopListeningNews takes it off the scheduler.
void JournalModule::HandleFakeNewsTime() {
    AddFakeNews();
    PlanFakeNews();
    Director::Instance().StateScheduler().Schedule(Bind<&JournalModule::HandleFakeNewsTime>(this),
                                                   float(FakeNewsInterval()));
}

}    // namespace Client
