#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "common/fame_points_values_types.h"
#include "engine/math/color.h"
#include "engine/math/vector.h"

/// Fixed values that many parts of the game share. Metres, seconds and degrees.
namespace Game::Constants {

// Scenes.
inline constexpr std::string_view INIT_SCENE_NAME = "Init";
inline constexpr std::string_view AUTHORIZATION_SCENE_NAME = "Athorization";
inline constexpr std::string_view MAIN_MENU_SCENE_NAME = "MainMenu";
inline constexpr std::string_view MAIN_MENU_VISUAL_SCENE_NAME = "MainMenuVisualScene";
inline constexpr std::string_view MATCH_LOADING_SCENE_NAME = "MatchLoading";
inline constexpr std::string_view GAME_SCENE_NAME = "Game";
inline constexpr std::string_view GAME_VISUAL_SCENE_NAME = "GameVisual";
inline constexpr std::string_view PVE_GAME_SCENE_NAME = "GamePVE";
inline constexpr std::string_view COMIX_SCENE_NAME = "ComixScene";

// The lane. The foul line is at z 0.
inline constexpr float TRACK_LENGTH = 18.288f;
inline constexpr float TRACK_WIDTH_HALF = 0.53f;
inline constexpr float PINDECK_LENGTH = 0.9652f;
inline constexpr float GutterEdge = 0.765f;    // from the middle of the lane
inline constexpr float GutterDepth = 0.09f;
inline constexpr float SPIN_POINT_Z_POSITION = 6.5f;    // from here on spin takes effect
inline constexpr float BALL_TRACK_END_Z_POSITION = 19.35f;
inline constexpr float POSITION_STEP = 0.5f;    // positions along the lane are told in these steps
inline constexpr Vector3 BallPosition{0, 0.125f, 0};
inline constexpr float PinStepHorizontal = 0.1524f;
inline constexpr float PinStepVertical = 0.263525f;

// Ball and pins.
inline constexpr float BallRadius = 0.1085f;
inline constexpr float BALL_TILT_MAX_VALUE = 90;
inline constexpr float BALL_ROTATION_MAX_VALUE = 90;
inline constexpr float ANGULAR_SPEED_MULTIPLIER = 0.1047198f;    // turns a minute to radians a second
inline constexpr float PIN_SLEEP_VELOCITY = 0.1f;
inline constexpr float BALL_SLEEP_VELOCITY = 1;

// Aiming.
inline constexpr float AIM_CLAMP_ANGLE_DEGREE = 8;
inline constexpr float AIM_START_Z_OFFSET = 0.41f;
inline constexpr float AIM_MAX_Z_OFFSET = 0.9f;
inline constexpr float AIM_DIRECTION_CHANGE_THRESHOLD = 0.05f;
inline constexpr float TRAJECTORY_RENDER_Y_POSITION = 0.02f;
inline constexpr float SPEED_FX_INCREASE_TIME = 0.25f;
inline constexpr float TUTORIAL_SPIN_VALUE = -52;
inline constexpr float DELAY_IN_SECONDS_FOR_SWIPE_HELP = 3;
inline constexpr float DELAY_IN_SECONDS_FOR_BALL_SELECT = 3;

// Limits.
inline constexpr std::int32_t MAX_STAT_VALUE = 100;
inline constexpr std::int32_t MAX_CHARACTER_STAT_VALUE = 30;
inline constexpr std::int32_t MAX_EQUIP_STAT_VALUE = 70;
inline constexpr std::int32_t MAX_WIN_CHEST_SLOT_COUNT = 4;
inline constexpr std::int32_t LEAGUE_UNLOCKED_ROOM_ID = 2;
inline constexpr float DELAY_AFTER_EMOJI_SENDED = 3;
inline constexpr float PVE_TOWER_STAIRS_HEIGHT = 380;    // on screen, as the next one
inline constexpr float PVE_TOWER_STAGE_HEIGHT = 613;
inline constexpr float PVE_TOWER_SMALL_SIZE_SCALE = 0.28f;
inline constexpr std::string_view REWARD_POINT_SPRITE_PATH =
    "Assets/AssetBundles/Textures/UI/Sponsors/ICN_reward_pass.png";
inline constexpr std::string_view DEFAULT_NICK = "Player100324";

// Attributes by which the server remembers what this game has asked or told a player.
namespace PlayerAttributsName {
inline constexpr const char* TutorialComplete = "TutorialComplete";
inline constexpr const char* QuestForceOpen = "QuestForceOpen";
inline constexpr const char* IsNewPlayer = "IsNewPlayer";    // there once he is none any more
inline constexpr const char* GeoLocation = "GeoLocation";
inline constexpr const char* UserRecoveredPopupShowed = "UserRecoveredPopupShowed";
inline constexpr const char* FirstShowSponsorActivities = "FirstShowSponsorActivities";
inline constexpr const char* FirstSponsorLevelAquired = "FirstSponsorLevelAquired";
}    // namespace PlayerAttributsName

// Layers.
inline constexpr std::string_view BALL_LAYER_NAME = "Ball";
inline constexpr std::string_view BALL_TOUCH_OBJECT_LAYER_NAME = "BallTouch";
inline constexpr std::string_view PIN_LAYER_NAME = "Pin";
inline constexpr std::string_view TRACK_LAYER_NAME = "Track";
inline constexpr std::string_view GUTTER_LAYER_NAME = "Gutter";

// Colours. What is on the screen wears those of ui/kit/tones.h and of content/AssetBundles/Data/Tones instead.
inline constexpr Color RarityCommonColor = Color::FromHex(0x01ABE0);
inline constexpr Color RarityRareColor = Color::FromHex(0x9C00FF);
inline constexpr Color RarityEpicColor = Color::FromHex(0xF9A023);
inline constexpr Color ProfileChangeableTabColor = Color::FromHex(0x9C00FF);
inline constexpr Color ProfileViewonlyTabColor = Color::FromHex(0x806E9A);
inline constexpr Color TowerBlueColor = Color::FromHex(0x0091FE);
inline constexpr Color TowerYellowColor = Color::FromHex(0xFAA31D);
inline constexpr Color TowerPurpleColor = Color::FromHex(0xF207AB);

/// The rack of the tutorial matches: ball template and its level, in this order.
inline const std::vector<std::pair<std::string, std::int32_t>> FirstTutorialGameBalls{
    {"newbie_1", 1}, {"newbie_6", 1}, {"spin_1", 4}, {"newbie_3", 1}, {"trajectory_8", 10}, {"newbie_2", 1}};

inline const std::vector<std::string> DefaultChatEmojiIds{"emoji_angry", "emoji_cool",   "emoji_cry",
                                                          "emoji_lol",   "emoji_thanks", "emoji_hello"};
inline const std::vector<std::string> DefaultChatPhraseIds{"emoji_nice_shot", "emoji_good_luck", "emoji_oops",
                                                           "emoji_good_game"};

}    // namespace Game::Constants
