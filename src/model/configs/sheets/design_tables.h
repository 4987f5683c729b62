/*
 * Describes the design spreadsheets as typed tables. Each SHEET line yields a row type with Data
 * at the end of its name and a table whose dataArray holds those rows, and the enums give some
 * columns a fixed set of values. Tables refer to one another by text ids or room numbers;
 * PveFrames, for instance, carries both a pvelevelid and a pveframeid. Nothing here checks that
 * such an id exists. Some names, such as BundleCostsConfig, also exist in
 * Shared::Messages::Configs with other field types, so code that uses both namespaces must qualify
 * them.
 */
#pragma once

#include "model/configs/sheets/sheet.h"
#include "model/progression/emoji_chat.h"

/// The spreadsheets in which the game's configs are designed. The game itself does not read them.
namespace Sheets {

// Columns called rareness write the type as Sheets::rareness, because a class may not use a plain
// name as a type and then declare a member of that name. Columns such as ballcategory differ from
// their type in case and need no prefix. A further rareness would take more than a new value here:
// chestStats, cardPackStats and the two constants tables have separate columns for common, rare
// and epic. questCondition is likewise shared, by quests and StatConditionAchievementsConfig, so a
// change to it touches both.
ENUM(rareness, int32_t, common, rare, epic)
ENUM(ballCategory, int32_t, newbie, power, trajectory, spin)
ENUM(notBallCategory, int32_t, character, glasses, gloves, medallions, shoes, workout)
ENUM(unlockCondition, int32_t, Fame, Room)
ENUM(chestSize, int32_t, small, medium, big, pve)
ENUM(pinType, int32_t, StandartPin, SmallPin, BigPin, StandartFlashPin, SmallFlashPin, BigFlashPin)
ENUM(questCondition, int32_t, strikes, spares, splits, shots, pins, silverEarned, sponsorSilverEarned, followersEarned,
     games, gamesRoom1, gamesRoom2, gamesRoom3, gamesRoom4, gamesRoom5, gamesRoom6, gamesRoom7, gamesRoom8, gamesRoom9,
     gamesRoom10, gamesRoom11, gamesRoom12, gamesWon, gamesWonRoom1, gamesWonRoom2, gamesWonRoom3, gamesWonRoom4,
     gamesWonRoom5, gamesWonRoom6, gamesWonRoom7, gamesWonRoom8, gamesWonRoom9, gamesWonRoom10, gamesWonRoom11,
     gamesWonRoom12, rating, chests, cards, commonCards, rareCards, epicCards, ballCards, noballCards, perfectShots,
     spinningShots, accurateShots, powerShots, upgradesDone, silverSpent, goldSpent)
ENUM(questDuration, int32_t, daily, weekly)
ENUM(achievementChecker, int32_t, CollectedAllRares, CollectedAllCommons, CollectedAllEpics, CollecetedAllGear,
     CollectedAllBalls, WinStreak, PerfectGamesStreak, RoomUnlocked, RatingReached, FameLevelReached, FullUpgrade)
ENUM(achievementType, int32_t, Inventory, Stat)
using TriggerEvent = Shared::Messages::EmojiChat::EventType;
// Type of the algorithmtype column in replayControlRoomOptions. The choice is made per row, and a
// row also carries a segment index, a room and a win rate range, so two rows for the same room may
// use different algorithms.
ENUM(algorithmType, int32_t, BestSegmentFirst, RandomSegmentFirst)
ENUM(SeasonPassTier, int32_t, Premium, PremiumExtra)
ENUM(SpecialOfferType, int32_t, StartOffer, NewRoomUnlocked, FameLevelUp, NewSeasonStart, MegaDeal, NewEventStart,
     OneTimeOffer)
ENUM(specialOfferNewItemScenario, int32_t, NewItem, ExistingItem)
ENUM(itemsGeneration, int32_t, None, BallAndGear)
ENUM(sponsorBonusType, int32_t, CardMultiplier, NewCardChance)

SHEET(AddCardItemIdWeightList, (itemid, Text), (lastunlockedroom, int32_t), (weight, int32_t))
SHEET(AddCardRarityCountList, (rareness, Sheets::rareness), (lastunlockedroom, int32_t), (count, int32_t))
SHEET(AfterBuyConfig, (id, Text), (min, float), (max, float), (tier, int32_t))
SHEET(AfterBuyConfigIds, (configid, Text), (offerid, Text))
SHEET(balls, (id, Text), (title, Text), (rareness, Sheets::rareness), (ballcategory, ballCategory), (upgradable, bool),
      (maxlvl, int32_t), (lvl, int32_t), (cardstoupgrade, int32_t), (softtoupgrade, int32_t), (power, int32_t),
      (trajectory, int32_t), (spin, int32_t), (critical, int32_t), (dropstartroom, int32_t), (equiprate, int32_t),
      (charisma, float), (cardfametypeid, int32_t), (unlockcondition, unlockCondition), (sortorder, int32_t))
SHEET(BotProfilesConfig, (id, Text), (reactionid, Text))
SHEET(BotReactionEmojisConfig, (reactionid, Text), (emojiid, Text))
SHEET(BotReactionsConfig, (id, Text), (triggerid, Text), (reactionscount, int32_t))
SHEET(BundleCostsConfig, (id, Text), (cost, int32_t))
SHEET(cardPackConstants, (raritymincards_common, int32_t), (raritymincards_rare, int32_t),
      (raritymincards_epic, int32_t))
SHEET(cardPackDropTable, (cardpackid, Text), (entityid, Text), (rareness, Sheets::rareness), (weight, int32_t))
SHEET(cardPackGroups, (groupid, Text), (roomid, int32_t), (cardpackid, Text))
SHEET(cardPackStats, (cardpackid, Text), (rareness, Sheets::rareness), (raritychances_common, float),
      (raritychances_rare, float), (raritychances_epic, float), (raritycards_common, int32_t),
      (raritycards_rare, int32_t), (raritycards_epic, int32_t), (rarityuniques_common, int32_t),
      (rarityuniques_rare, int32_t), (rarityuniques_epic, int32_t))
SHEET(chestConstants, (raritymincards_common, int32_t), (raritymincards_rare, int32_t), (raritymincards_epic, int32_t))
SHEET(chestDropTable, (chestid, Text), (entityid, Text), (rareness, Sheets::rareness), (weight, int32_t))
SHEET(chestGroups, (groupid, Text), (roomid, int32_t), (chestid, Text), (icon, Text))
SHEET(chestStats, (chestid, Text), (rareness, Sheets::rareness), (minsilver, int32_t), (maxsilver, int32_t),
      (mingold, int32_t), (maxgold, int32_t), (raritychances_common, float), (raritychances_rare, float),
      (raritychances_epic, float), (raritycards_common, int32_t), (raritycards_rare, int32_t),
      (raritycards_epic, int32_t), (rarityuniques_common, int32_t), (rarityuniques_rare, int32_t),
      (rarityuniques_epic, int32_t), (room, int32_t), (extraadcard, bool))
SHEET(chestVisual, (chestid, Text), (name, Text), (icon, Text), (newcardchancedisplay, bool), (roomnumberdisplay, bool),
      (chestsize, chestSize), (maintexture, Text), (newcarddropchance, float))
SHEET(ComputableConditionAchievements, (id, Text), (name, Text), (achivementtargetcounter, int32_t),
      (achievementchecker, achievementChecker), (scoringperiodinhours, int32_t), (achievementtype, achievementType),
      (deleted, bool))
SHEET(EmojiVisualConfig, (id, Text), (visual, Text), (message, Text))
SHEET(EventTriggersConfig, (id, Text), (triggerevent, TriggerEvent), (triggerchance, float), (priority, int32_t),
      (minreactiontime, float), (maxreactiontime, float))
SHEET(FameLevelConsts, (visualconfig, Text))
SHEET(FameLevels, (id, int32_t), (title, Text), (followers, int32_t), (dailychestid, Text), (weeklychestid, Text),
      (questslevelrange, Text), (sponsorsforlevel, Text))
SHEET(FameSteps, (famelevelid, int32_t), (famestepid, Text), (followers, int32_t))
SHEET(foulNames, (foulnames, Text))
SHEET(FreeSpinnerDropTable, (roomid, int32_t), (rareness, Sheets::rareness), (entityid, Text), (weight, int32_t))
SHEET(FreeSpinnerSettings, (goldprice, int32_t))
SHEET(givingQuests, (givingdailyquestscount, int32_t), (givingweeklyquestscount, int32_t))
SHEET(GlobalAchievementsBaseConfig, (maxachievementsinfeed, int32_t), (achievementdurationinhours, int32_t))
SHEET(GlobalAchievementsVisualConfig, (templateid, Text), (description, Text))
SHEET(goldTemplates, (id, Text), (name, Text), (goldamount, int32_t), (icon, Text), (rareness, Sheets::rareness))
SHEET(LayoutSequences, (roomid, int32_t), (sequenceid, Text), (layoutid, Text), (order, int32_t))
SHEET(LeagueBaseConfig, (firstleaguestart, Text), (startingleagueid, Text), (leaguedurationinhours, int32_t))
SHEET(LeagueListConfig, (leagueid, Text), (order, int32_t), (promotionrange, int32_t), (demotionrange, int32_t),
      (maxplayers, int32_t), (targetaliveplayers, int32_t), (cardsmultiplyer, float))
SHEET(LeagueRewardConfig, (leagueid, Text), (leaguerewardid, Text), (rangemin, int32_t), (rangemax, int32_t),
      (rewardid, Text), (rewardcount, int32_t))
SHEET(LifetimeConfig, (id, Text), (lt, int32_t))
SHEET(LifetimeConfigIds, (configid, Text), (offerid, Text))
SHEET(notBalls, (id, Text), (title, Text), (rareness, Sheets::rareness), (notballcategory, notBallCategory),
      (upgradable, bool), (maxlvl, int32_t), (lvl, int32_t), (cardstoupgrade, int32_t), (softtoupgrade, int32_t),
      (stamina, int32_t), (accuracy, int32_t), (speed, int32_t), (loft, int32_t), (concentration, int32_t),
      (dropstartroom, int32_t), (equiprate, int32_t), (charisma, float), (cardfametypeid, int32_t),
      (unlockcondition, unlockCondition), (sortorder, int32_t))
SHEET(PaidSpinnerDropTable, (roomid, int32_t), (rareness, Sheets::rareness), (entityid, Text), (weight, int32_t))
SHEET(PaidSpinnerSettings, (goldprice, int32_t))
SHEET(powerToMassByRoom, (roomid, int32_t), (key, int32_t), (value, float))
SHEET(PveBallCurveData, (curveid, Text), (key, float), (value, float))
SHEET(PveFramePins, (pveframeid, Text), (pintype, pinType), (positions, Text))
SHEET(PveFrames, (pvelevelid, Text), (pveframeid, Text), (frametime, int32_t), (throwcount, int32_t), (order, int32_t))
SHEET(PveLevel, (pvelevelid, Text), (roomid, int32_t), (accuracymultiplier, float), (pinweightmultiplier, float),
      (powertoballmass, Text), (chestid, Text), (winsilver, int32_t), (rewardpoints, int32_t), (adlosesilver, int32_t),
      (adloserewardpoints, int32_t))
SHEET(PveLevelOrder, (famestepid, Text), (pvelevelid, Text), (order, int32_t))
SHEET(quests, (id, Text), (questlevel, int32_t), (questcondition, questCondition), (targetcount, int32_t),
      (questduration, questDuration), (name, Text), (rewardpoints, int32_t), (goldreward, int32_t),
      (silverreward, int32_t))
SHEET(recommendationCards, (id, Text), (quantity, int32_t), (worthfactor, float))
SHEET(replayControlOptionsSettings, (activationgameorder, int32_t), (defaultrfmname, Text))
SHEET(replayControlRoomOptions, (rfmsegmentindex, Text), (roomid, int32_t), (winratemin, int32_t),
      (winratemax, int32_t), (segmentadditionvalue, int32_t), (algorithmtype, algorithmType), (order, int32_t))
SHEET(rewardLevel, (rewardlevel, int32_t), (rewardpoints, int32_t))
SHEET(rfmFrequencySegments, (letter, Text), (threshold, float))
SHEET(rfmMonetizeSegments, (letter, Text), (threshold, float))
SHEET(rfmRecencySegments, (letter, Text), (threshold, float))
SHEET(rfmUserSegments, (rfmindex, Text), (segment, int32_t))
SHEET(SeasonPassRecommendationsConfig, (seasonpasstier, SeasonPassTier), (rfm, Text))
SHEET(seasons, (id, Text), (name, Text), (lengthinhour, int32_t), (rewardlevel, int32_t), (freerewardid, Text),
      (paidrewardid, Text), (order, int32_t))
SHEET(shop, (id, Text), (silvercost, int32_t), (goldcost, int32_t), (order, int32_t))
SHEET(shopCards, (templateid, Text), (silvercost, int32_t), (goldcost, int32_t), (order, int32_t))
SHEET(shopChest, (roomtypeid, int32_t), (templateid, Text), (silvercost, int32_t), (goldcost, int32_t),
      (order, int32_t))
SHEET(shopGold, (templateid, Text), (appstoreid, Text), (order, int32_t))
SHEET(shopSilver, (templateid, Text), (silvercost, int32_t), (goldcost, int32_t), (order, int32_t))
SHEET(silverTemplates, (id, Text), (name, Text), (silveramount, int32_t), (icon, Text), (rareness, Sheets::rareness))
SHEET(specialOfferGroupItems, (groupid, Text), (tier, int32_t), (specialofferitemid, Text), (discountpercent, int32_t))
SHEET(specialOfferGroups, (id, Text), (visualconfig, Text), (specialoffertype, SpecialOfferType), (typeargument, Text),
      (durationhrs, int32_t))
SHEET(specialOfferGroupsSettings, (megadealdayswithoutoffers, int32_t), (maxrunningoffers, int32_t))
SHEET(specialOfferItems, (specialofferid, Text), (entityid, Text), (count, int32_t))
SHEET(SpecialOfferNewItemsConfig, (id, Text), (specialoffernewitemscenario, specialOfferNewItemScenario),
      (offertier, int32_t), (roomid, int32_t), (count, int32_t))
SHEET(specialOffers, (id, Text), (name, Text), (silver, int32_t), (gold, int32_t), (itemsgeneration, itemsGeneration),
      (erimprovervisual, Text))
SHEET(specialOfferTiers, (tier, int32_t), (appstoreid, Text))
SHEET(SponsorBonuses, (sponsorid, Text), (sponsorbonustype, sponsorBonusType), (value, float))
SHEET(sponsors, (id, Text), (ispremium, bool))
SHEET(StatConditionAchievementsConfig, (id, Text), (name, Text), (achivementtargetcounter, int32_t),
      (questcondition, questCondition), (scoringperiodinhours, int32_t), (achievementtype, achievementType),
      (deleted, bool))

}    // namespace Sheets
