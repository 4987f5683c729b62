// Every kind of config with its key on the wire and in the cache.

#include "model/configs/match/fame_levels.h"
#include "model/configs/match/predefined_replays.h"
#include "model/configs/match/pve_levels.h"
#include "model/configs/match/replay_selection.h"
#include "model/configs/match/throw_tuning.h"
#include "model/configs/meta/ad_placements.h"
#include "model/configs/meta/chest_rewards.h"
#include "model/configs/meta/leagues.h"
#include "model/configs/meta/player_groups.h"
#include "model/configs/meta/player_start.h"
#include "model/configs/meta/quest_configs.h"
#include "model/configs/meta/seasons.h"
#include "model/configs/template_configs.h"
#include "model/economy/special_offers.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/entities/fallback_profiles.h"
#include "model/progression/emoji_chat.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::EmojiChat;
using namespace Shared::Messages::Entities::Templates;
using namespace Shared::Messages::SpecialOffer::Config;
using namespace Shared::Messages::WheelOfFortune::Config;

UNION(BaseConfig, (0, BaseConfig), (1, FamePointsConfig), (2, StatConversionConfig), (3, RoomsConfig),
      (4, PlayerStartupSettings), (5, ReplayGameOptions), (6, AccessoryTemplateConfig), (7, CardTemplateConfig),
      (8, BallTemplateConfig), (9, CharacterTemplateConfig), (10, GlassesTemplateConfig), (11, GlovesTemplateConfig),
      (12, ShoesTemplateConfig), (13, TrainingTemplateConfig), (14, ConsumableTemplateConfig), (15, FameLevelConfig),
      (16, FameLevelPenaltyConfig), (17, ShopItemsConfig), (18, ChestTemplateConfig), (19, GoldPackTemplatesConfig),
      (20, SilverPackTemplatesConfig), (21, SponsorsConfig), (22, QuestsConfig), (23, GivingQuestsConfig),
      (24, RewardLevelConfig), (25, SeasonsConfig), (26, PredefinedReplaysConfig), (27, ChestGroupTemplateConfig),
      (28, RecommendationConfig), (29, WinChestsConfig), (30, NoobyChestPoolConfig), (31, MainMenuChestsConfig),
      (32, PlayerNameSettings), (33, FoulDictionarySettings), (34, SpecialOfferGroupConfig),
      (35, SpecialOfferItemTemplateConfig), (36, RFMConfig), (37, SpecialOfferTiersConfig), (38, GameParametersConfig),
      (39, ReplayControlOptions), (40, WheelOfFortuneConfig), (41, CardPackTemplateConfig),
      (42, CardPackGroupTemplateConfig), (43, BundleCostsConfig), (44, AfterBuyOneTimeOfferConfig),
      (45, LifetimeSpecialOfferConfig), (46, LeaguesConfig), (47, ProfileDataFallbackConfig), (48, LeagueRatingsConfig),
      (49, JournalFakeEventsConfig), (50, ProfileFeedConfig), (51, GlobalAchievementsConfig),
      (52, ProfileFeedVisualConfig), (53, ABGroupingConfig), (54, RfmAbTestConfig), (55, PinLayoutConfig),
      (56, SpecialOfferNewItemsConfig), (57, ERImproverFallbackConfig), (58, AdPlacementsConfig),
      (59, AdRewardLineConfig), (60, BuyInReturnConfig), (61, ChestVisualConfig), (62, BuySilverForGoldConfig),
      (63, EmojiConfig), (64, SeasonPassRecommendationConfig), (65, PVELevelConfig), (66, PVESettingsConfig),
      (67, ChestAdCardsConfig), (68, NoAdBundlesConfig))
