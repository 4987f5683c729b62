/*
 * Gathers the fixed English words, formats and labels of the interface, and declares the lookups
 * that turn game enums into such texts. The constants are views of literals and can be kept
 * without copying. Formats mark their arguments by number, as {0} and {1}, and leave the filling
 * to whoever uses them. The lookups in the matching source build their tables from the stat and
 * category words here, so a changed word changes what they return too.
 */
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "common/fame_points_values_types.h"
#include "foundation/config/stored_names.h"
#include "model/economy/placement_templates.h"
#include "model/entities/kinds.h"
#include "model/progression/quest_templates.h"

/// The texts that the code itself puts together.
namespace Game::Vocabulary {

// Words.
inline constexpr std::string_view ACCURACY_STAT = "accuracy";
inline constexpr std::string_view SPEED_STAT = "speed";
inline constexpr std::string_view LOFT_STAT = "loft";
// The word for PlayerStatTypes::Stamina.
inline constexpr std::string_view LUCK_STAT = "luck";
// The word for PlayerStatTypes::Concentration.
inline constexpr std::string_view FOCUS_STAT = "focus";
inline constexpr std::string_view POWER_STAT = "power";
inline constexpr std::string_view TRAJECTORY_STAT = "trajectory";
inline constexpr std::string_view SPIN_STAT = "spin";
inline constexpr std::string_view CRITICAL_STAT = "critical";
// The category words stand apart from the stat words, even where both are the same, as with
// "power".
inline constexpr std::string_view BALL_CATEGORY_NEWBIE = "beginner";
inline constexpr std::string_view BALL_CATEGORY_POWER = "power";
inline constexpr std::string_view BALL_CATEGORY_SPIN = "spinning";
// Differs from TRAJECTORY_STAT on purpose of meaning: this one describes the ball, that one names
// its stat.
inline constexpr std::string_view BALL_CATEGORY_TRAJECTORY = "accurate";
// The same template stands in Constants::FirstTutorialGameBalls at level 4, so the two have to be
// changed together.
inline constexpr std::string_view TUTORIAL_SPIN_BALL_ID = "spin_1";
inline constexpr std::string_view TUTORIAL_UPGRADE_BALL_ID = "power_1";
inline constexpr std::string_view TUTORIAL_EQUIP_ITEM_ID = "shoes_2";
// Also the first ball of Constants::FirstTutorialGameBalls.
inline constexpr std::string_view TUTORIAL_EQUIP_REPLACED_BALL_ID = "newbie_1";
// The same colour as Constants::RarityRareColor, but held as text; a change of one does not reach
// the other.
inline constexpr std::string_view TUTORIAL_FOCUSED_TEXT_COLOR = "#9c00ff";

// Formats.
inline constexpr std::string_view ARSENAL_AVAILABLE_FROM_FORMAT = "Tour {0}";
inline constexpr std::string_view ARSENAL_FAME_AVAILABLE_FROM_FORMAT = "Fame lvl {0}";
// Hours come first, then minutes. Neither part is padded by the format itself, so 1 and 5 give "1h
// : 5m".
inline constexpr std::string_view TIMER_HOURS_MINUTES_FORMAT = "{0}h : {1}m";
inline constexpr std::string_view TIMER_MINUTES_SECONDS_FORMAT = "{0}m : {1}s";
// The tags enclose just {0}, so only the name is set in bold italics. The sentence is in the
// singular; MANY_PLAYERS_VIEW_PROFILE_FORMAT takes a count instead of a name.
inline constexpr std::string_view ONE_PLAYER_VIEW_PROFILE_FORMAT =
    "<i><font=Rubik-Bold>{0}</font></i>\nhas viewed your profile.";
inline constexpr std::string_view MANY_PLAYERS_VIEW_PROFILE_FORMAT = "{0} players have viewed your profile.";
inline constexpr std::string_view ITEM_MAX_LEVEL_LABEL_FORMAT = "Max level {0}";
// Reads the same as ARSENAL_AVAILABLE_FROM_FORMAT and CHEST_SUBTITLE_FORMAT, yet each is a
// constant of its own: rewording the tour means changing all three.
inline constexpr std::string_view ROOM_NUMBER_FORMAT = "Tour {0}";
// Uses the multiplication sign, which is not ASCII, whereas CHEST_COUNT_LABEL_FORMAT has the
// letter x.
inline constexpr std::string_view COUNT_CARD_FORMAT = "×{0}";
inline constexpr std::string_view SEASON_NUMBER_FORMAT = "Season {0}";
inline constexpr std::string_view CHEST_SUBTITLE_FORMAT = "Tour {0}";
inline constexpr std::string_view CHEST_COUNT_LABEL_FORMAT = "x{0}";
inline constexpr std::string_view TOWER_STAGE_TITLE_FORMAT = "Floor {0}";
inline constexpr std::string_view TOWER_SHOT_RULE_FORMAT = "Shots {0}";
// The same text as ARSENAL_FAME_AVAILABLE_FROM_FORMAT, to be kept in step with it by hand.
inline constexpr std::string_view SPONSOR_ACTIVITIES_FAME_LEVEL_COUNTER_FORMAT = "Fame lvl {0}";

// Labels and titles.
inline constexpr std::string_view ARSENAL_BALL_EQUIP_TITLE = "Select a slot\nfor this ball";
inline constexpr std::string_view ARSENAL_BALL_SELECT_TITLE = "Choose a slot\nfor this ball";
inline constexpr std::string_view ITEM_EQUIP_LABEL = "EQUIP";
// The line break is part of the label, so it takes two lines where it is shown.
inline constexpr std::string_view ITEM_CHANGE_SLOT_LABEL = "CHANGE\nSLOT";
inline constexpr std::string_view LEAGUE_PROMOTION_ZONE_TITLE = "Promotion zone";
inline constexpr std::string_view LEAGUE_DEMOTION_ZONE_TITLE = "Demotion zone";
inline constexpr std::string_view SPECIAL_OFFER_SECTION_TITLE = "your offer";
inline constexpr std::string_view CHEST_SECTION_TITLE = "boxes";
inline constexpr std::string_view CHEST_SECTION_SUBTITLE = "Purchased Boxes open immediately!";
inline constexpr std::string_view AD_FREE_SECTION_TITLE = "free items";
inline constexpr std::string_view CARDS_SECTION_TITLE = "cards";
inline constexpr std::string_view SEASON_PASS_SECTION_TITLE = "season pass";
inline constexpr std::string_view SILVER_SECTION_TITLE = "silver";
inline constexpr std::string_view GOLD_SECTION_TITLE = "gold";
inline constexpr std::string_view QUEST_ADS_TITLE = "AD REWARDS";
inline constexpr std::string_view QUEST_ADS_MESSAGE = "The progress resets every 24h";
inline constexpr std::string_view QUEST_DAILY_TITLE = "DAILY";
// Repeats QUEST_ADS_MESSAGE word for word; changing one leaves the other as it is.
inline constexpr std::string_view QUEST_DAILY_MESSAGE = "The progress resets every 24h";
inline constexpr std::string_view QUEST_WEEKLY_TITLE = "WEEKLY";
inline constexpr std::string_view QUEST_WEEKLY_MESSAGE = "The progress resets every Monday";
inline constexpr std::string_view TAP_TO_CONTINUE_LABEL = "TAP TO CONTINUE";
inline constexpr std::string_view COLLECT_REWARD_LABEL = "COLLECT REWARDS";
inline constexpr std::string_view REWARDS_LABEL = "REWARDS";
// The singular text, while COLLECT_REWARD_LABEL holds the plural "COLLECT REWARDS". Choose by the
// text and not by the name.
inline constexpr std::string_view NEW_REWARD_LABEL = "COLLECT REWARD";
inline constexpr std::string_view NEW_QUESTS_LABEL = "NEW QUESTS";
inline constexpr std::string_view CHANGE_LABEL = "CHANGE";
inline constexpr std::string_view CANCEL_LABEL = "CANCEL";
// Has a typographic apostrophe, so a comparison with the plain ASCII one fails.
inline constexpr std::string_view DONT_PLAY_LABEL = "DON’T PLAY";
inline constexpr std::string_view PLAY_ANYWAY_LABEL = "PLAY ANYWAY";
inline constexpr std::string_view TOWER_FINAL_STAGE_TITLE = "PRIZE";
inline constexpr std::string_view LAST_CHANCE_NO_TIME_MESSAGE = "Oh, no!\nOut of time!";
inline constexpr std::string_view LAST_CHANCE_NO_SHOTS_MESSAGE = "Oh, no!\nOut of shots!";
inline constexpr std::string_view TOWER_1_NAME = "Intro";
inline constexpr std::string_view TOWER_2_NAME = "Action";
inline constexpr std::string_view TOWER_3_NAME = "Afterparty";

using Shared::Messages::Entities::BallCategory;
using Shared::Messages::Entities::BallStatTypes;
using Shared::Messages::Entities::EntityType;
using Shared::Messages::Entities::PlayerStatTypes;
using Shared::Messages::Placements::Configs::PlacementId;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;

/// Title and subtitle of an offer in the tutorial.
extern const std::map<PlacementId, std::pair<std::string_view, std::string_view>> TUTORIAL_AD_OFFER_TITLE_MAP;

// Empty for None and for what has no word.
std::string_view GetPlayerStatName(PlayerStatTypes stat);
std::string_view GetPlayerStatTooltipMessage(PlayerStatTypes stat);
std::string_view GetBallStatName(BallStatTypes stat);
// For Critical this needs GameParameters to be loaded, since the percentage comes from there.
std::string GetBallStatTooltipMessage(BallStatTypes stat);
std::string_view GetBallTypeName(BallCategory category);

/// With {0} for the target, unless that is one; only {0} for a quest without a text.
std::string GetQuestDescriptionFormat(QuestStatAttributeLabel label, std::int64_t target);
std::string GetTitleForEntityType(EntityType type);    // the type's own name when it has no title
// Each call draws anew and may give the same phrase twice running; keep the result to go on
// showing one phrase.
std::string_view GetRandomProfileJournalPhrase();

}    // namespace Game::Vocabulary
