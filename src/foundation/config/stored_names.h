#pragma once

#include <string_view>

/// The names under which the game remembers things on the device. {0} is filled in.
namespace Game::Vocabulary {

inline constexpr std::string_view CONTROL_VALUE = "ControlValue";
inline constexpr std::string_view VIBRATION_VALUE = "VibrationValue";
inline constexpr std::string_view CHAT_VALUE = "ChatValue";
inline constexpr std::string_view FAME_LEVEL = "CurrentFameLevel";
inline constexpr std::string_view VIEWED_QUESTS = "ViewedQuests";
inline constexpr std::string_view DEBUG_UI_ENABLED = "debugUIEnabled";
inline constexpr std::string_view FB_TOKEN = "fbToken";
inline constexpr std::string_view LAST_TUTORIAL_STEP = "LastTutorialStep";
inline constexpr std::string_view LAST_SHOWED_MATCH_GUID = "LAST_SHOWED_MATCH_GUID";
inline constexpr std::string_view LAST_SHOWED_FAME_STEP_GUID = "LAST_SHOWED_FAME_STEP_GUID";
inline constexpr std::string_view MATCH_RETURNS = "MatchReturns";    // starts of the game into the same turn of a match
inline constexpr std::string_view JOURNAL_VIEWED_NEWS = "JournalViewedNews";
inline constexpr std::string_view JOURNAL_SHOWED_FAKE_NEWS = "JournalShowedFakeNews";
inline constexpr std::string_view JOURNAL_SHOWED_FAKE_NEWS_TIMESTAMPS = "JournalShowedFakeNewsTimestamps";
inline constexpr std::string_view JOURNAL_FAKE_NEWS_NEXT_TIME_SHOW_UP = "JournalFakeNewsNextTimeShowUpks";
inline constexpr std::string_view PRACTICE_ANY_PRESSED = "PracticeAnyPressed";
inline constexpr std::string_view LEAGUE_STATE = "LeagueState";
inline constexpr std::string_view SPECIAL_OFFER_SHOW_COUNT_FORMAT = "{0}_showCount";
inline constexpr std::string_view SPECIAL_OFFER_TOTAL_SHOW_COUNT = "specialOfferTotalShowCount";
inline constexpr std::string_view CONTEXT_TUTORIAL_CURRENT_STAGE_FORMAT = "CONTEXT_TUTORIAL_CURRENT_STAGE_{0}";

}    // namespace Game::Vocabulary
