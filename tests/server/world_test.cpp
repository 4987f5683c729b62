#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <limits>
#include <set>

#include "engine/core/type_name.h"
#include "engine/platform/hash.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_attributes.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "match_rules/records/win_chest.h"
#include "model/configs/find.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/card_recommendations.h"
#include "model/economy/chests.h"
#include "model/economy/economy_cheats.h"
#include "model/economy/placements.h"
#include "model/economy/season_pass.h"
#include "model/economy/special_offer_messages.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/entities/chest_templates.h"
#include "model/entities/consumables.h"
#include "model/entities/items.h"
#include "model/entities/offers.h"
#include "model/progression/fame.h"
#include "model/progression/leagues.h"
#include "model/progression/news_feed.h"
#include "model/progression/quests.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/config_delivery.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/quests.h"
#include "protocol/messages/shop.h"
#include "recorded_turn.h"
#include "server/database.h"
#include "server_world.h"

namespace {

using namespace Shared::Messages;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::Models;
using Shared::Messages::Placements::Configs::PlacementId;

TEST_F(ServerWorld, AnswersEveryKindOfRequestOnce) {
    std::set<std::string> unanswered;
    for (const auto& kind : Engine::TableOf<BaseMessage>().Union().Cases) {
        const std::string& name = kind.Table ? ShortTypeName(*kind.Table().Type) : "";
        if (!name.ends_with("Request") || !kind.Table().Make) continue;
        Ask<AuthMessageResponse>(LogIn());    // one of them deletes the player
        const auto answers = Send(Ref<BaseMessage>::Adopt(kind.Table().Make()));
        ASSERT_FALSE(answers.empty()) << name;
        EXPECT_EQ(answers[0]->RequestId, LastId) << name;
        for (std::size_t i = 1; i < answers.size(); ++i) EXPECT_LE(answers[i]->RequestId, -2) << name;
        if (answers[0].As<ErrorResponse>()) unanswered.insert(name);
        if (answers[0]->Error) {
            EXPECT_NE(answers[0]->Error->Type, ErrorType::UnknownException) << name << answers[0]->Error->Message;
        }
    }
    EXPECT_EQ(unanswered, std::set<std::string>{"HandleLoginRequest"});
}

TEST_F(ServerWorld, SellsAndUpgrades) {
    auto buy = Make<PurchaseItemRequest>();
    buy->ShopItemId = "power_1";
    EXPECT_EQ(Refused(buy), ErrorType::NotEnoughResources);
    BecomeRich();
    const std::uint64_t silver = Mine<PlayerSharedWallet>()->Silver;
    EXPECT_EQ(Ask<PurchaseItemResponse>(buy)->Entity->TemplateId, "power_1");
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Silver, silver - 1500);
    EXPECT_TRUE(Mine<PlayerSharedInventory>()->Rackspot->Entities.Contains("power_1"));    // there was a free place

    auto upgrade = Make<UpgradeEntityRequest>();
    upgrade->EntityId = "power_1";
    EXPECT_EQ(Refused(upgrade), ErrorType::NotEnoughUpgradeCards);
    buy->Count = 20;    // further ones are cards
    Ask<PurchaseItemResponse>(buy);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Silver, silver - 21 * 1500);
    const auto rate = Mine<PlayerSharedInventory>()->EquipRate;
    const auto better = Ask<UpgradeEntityResponse>(upgrade)->Entity.As<Entities::BallItem>();
    const auto level =
        better->GetParams(World.Templates.GetTemplate("power_1")).As<Entities::Templates::IEntityLevelParam>();
    EXPECT_EQ(better->Level, 2);
    EXPECT_EQ(better->CardsCount, 20 - level->UpgradeCards);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Silver, silver - 21 * 1500 - level->UpgradeSilver);
    EXPECT_GT(Mine<PlayerSharedInventory>()->EquipRate, rate);

    for (const char* id : {"no such thing", "trajectory_8"}) {
        buy->ShopItemId = id;
        EXPECT_EQ(Refused(buy), ErrorType::EntityNotFound) << id;
    }
    World.HasDevelopers = true;
    Ask<AuthMessageResponse>(LogIn());
    EXPECT_EQ(Refused(buy), ErrorType::Ok) << "developers may have anything";
    auto exchange = Make<BuySilverForGoldRequest>();
    exchange->RequiredSilver = 900;
    const auto before = *Mine<PlayerSharedWallet>();
    Ask<BuySilverForGoldResponse>(exchange);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Silver, before.Silver + 900);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Gold, before.Gold - 10);
}

TEST_F(ServerWorld, NoPurseRunsOver) {
    auto gold = Make<CheatGoldRequest>();
    gold->AddGold = std::numeric_limits<std::int64_t>::max();
    for (int i = 0; i < 3; ++i) Ask<CheatGoldResponse>(gold);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Gold, std::numeric_limits<std::uint64_t>::max());
    gold->AddGold = std::uint64_t(-20);    // so the console sends what it takes away
    Ask<CheatGoldResponse>(gold);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Gold, std::numeric_limits<std::uint64_t>::max() - 20);
    auto silver = Make<CheatSilverRequest>();
    silver->AddSilver = std::numeric_limits<std::int64_t>::min();
    Ask<CheatSilverResponse>(silver);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Silver, 0u);
}

TEST_F(ServerWorld, LetsOnlyDevelopersCheat) {
    const auto mode = [this] {
        return Ask<AuthMessageResponse>(LogIn())->Player->GetComponent<PlayerSharedInfo>()->ProfileMode;
    };
    EXPECT_EQ(mode(), ProfileMode::Debug);
    Connection.IsSameDevice = false;
    EXPECT_EQ(mode(), ProfileMode::Normal);
    Connection.IsSameDevice = true;
    World.HasDevelopers = false;
    EXPECT_EQ(mode(), ProfileMode::Normal);
    int cheats = 0;
    for (const auto& kind : Engine::TableOf<BaseMessage>().Union().Cases) {
        if (!kind.Table().Make) continue;
        const auto request = Ref<BaseMessage>::Adopt(kind.Table().Make());
        if (!dynamic_cast<const ICheatRequest*>(request.Get())) continue;
        ++cheats;
        EXPECT_EQ(Refused(request), ErrorType::AuthenticationError) << ShortTypeName(typeid(*request));
    }
    EXPECT_GT(cheats, 10);
}

TEST_F(ServerWorld, RefusesPresetsThatThePlayerCannotWear) {
    auto set = Make<RackspotPresetRequest>();
    set->Command = Operation::Set;
    set->Preset = Mine<PlayerSharedInventory>()->Rackspot;
    std::swap(set->Preset->Entities[0], set->Preset->Entities[1]);
    EXPECT_EQ(Ask<RackspotPresetResponse>(set)->Preset->Entities, set->Preset->Entities);
    for (const Text& id : {Text("trajectory_8"), Text()}) {
        set->Preset->Entities[0] = id;
        EXPECT_EQ(Refused(set), ErrorType::PresetIsInvalid);
    }
    set->Preset = nullptr;
    EXPECT_EQ(Refused(set), ErrorType::PresetIsInvalid);

    auto wear = Make<ArsenalPresetRequest>();
    wear->Command = Operation::Set;
    wear->Presets = Mine<PlayerSharedInventory>()->Presets;
    wear->ActivePreset = 1;
    EXPECT_EQ(Refused(wear), ErrorType::PresetNotFound);

    BecomeRich();    // new gear is put on only where there was none, so what the player wears is always allowed
    for (const char* id : {"glasses_1", "shoes_1", "shoes_2", "gloves_2"}) {
        auto buy = Make<PurchaseItemRequest>();
        buy->ShopItemId = id;
        Send(buy);
    }
    wear->Presets = Mine<PlayerSharedInventory>()->Presets;
    wear->ActivePreset = 0;
    EXPECT_EQ(Refused(wear), ErrorType::Ok);
}

TEST_F(ServerWorld, ChestsOpenWithTimeOrGold) {
    using namespace RewardLine;
    auto cheat = Make<CheatWinChestRequest>();
    cheat->RoomId = 1;
    const Text first = Ask<CheatWinChestResponse>(cheat)->WinChest->Id;
    const Text second = Ask<CheatWinChestResponse>(cheat)->WinChest->Id;

    auto start = Make<StartWinChestUnlockRequest>();
    start->WinChestId = first;
    Ask<StartWinChestUnlockResponse>(start);
    start->WinChestId = second;
    EXPECT_EQ(Refused(start), ErrorType::MetagameException);    // one at a time
    auto claim = Make<ClaimWinChestRewardRequest>();
    claim->WinChestId = first;
    EXPECT_EQ(Refused(claim), ErrorType::ChestNotOpened);
    Pass("0.00:01:00");
    const auto chest = Ask<ClaimWinChestRewardResponse>(claim)->Reward.As<Entities::ChestItem>();
    ASSERT_TRUE(chest);
    const auto cardsIn = [&](const Entities::ChestItem& opened) {
        std::uint32_t cards = 0;
        for (const auto& [id, count] : opened.Items) {
            cards += count;
            EXPECT_TRUE(Mine<PlayerSharedInventory>()->GetArsenalItem(id)) << id;
        }
        return cards;
    };
    EXPECT_EQ(cardsIn(*chest), 6u);
    EXPECT_EQ(Refused(claim), ErrorType::EntityNotFound);

    auto rise = Make<Leagues::SetLeagueCheatRequest>();
    rise->LeagueId = "league_3";    // half as many cards again
    Ask<Leagues::SetLeagueCheatResponse>(rise);
    auto open = Make<UnlockChestWithHardRequest>();
    open->WinChestId = second;
    const auto gold = Mine<PlayerSharedWallet>()->Gold;
    const auto reward = Ask<UnlockChestWithHardResponse>(open)->Reward.As<Entities::ChestItem>();
    EXPECT_EQ(cardsIn(*reward), 9u);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Gold, gold - 1 + reward->Gold);
    EXPECT_EQ(Mine<PlayerSharedWinChests>()->Chests.Count(), 0u);
}

TEST_F(ServerWorld, NamesOnlyChestsThatTheClientHasAPictureOf) {
    std::set<std::string> shown{
        *Ask<MainMenuChests::GetMainMenuChestResponse>(Make<MainMenuChests::GetMainMenuChestRequest>())
             ->Chest->RewardTemplateId};
    for (const auto& quest : Mine<PlayerSharedQuests>()->Quests) shown.insert(*quest->ChestTemplateId);
    for (const auto& chest : World.Get<Entities::Templates::ChestVisualConfig>().VisualTemplates)
        shown.erase(*chest->ChestId);
    EXPECT_EQ(shown, std::set<std::string>());
}

TEST_F(ServerWorld, AnAdvertisementAddsCardsToAChest) {
    const auto cards = Watch(PlacementId::ChestExtraCard).As<Entities::ChestItem>();
    ASSERT_TRUE(cards);
    ASSERT_EQ(cards->Items.Count(), 1u);
    EXPECT_TRUE(Mine<PlayerSharedInventory>()->GetArsenalItem(cards->Items.Entries()[0].Key));
    EXPECT_GE(cards->Items.Entries()[0].Value, 1u);
}

TEST_F(ServerWorld, TheWheelGivesWhatItShows) {
    using namespace WheelOfFortune;
    using namespace WheelOfFortune::Requests;
    BecomeRich();
    for (const SpinnerType type : {SpinnerType::Free, SpinnerType::Paid}) {
        const auto wheel = Ask<GetSpinnerItemsResponse>(Make<GetSpinnerItemsRequest>());
        EXPECT_EQ(wheel->SpinnerType, type);
        EXPECT_EQ(wheel->Items.Count(), 10u);
        if (type == SpinnerType::Paid) {
            EXPECT_EQ(Refused(Make<SpinSpinnerRequest>()), ErrorType::NotEnoughResources);
            auto ticket = Make<BuySpinnerTicketRequest>();
            ticket->Type = type;
            Ask<BuySpinnerTicketResponse>(ticket);
        }
        const auto won = Ask<SpinSpinnerResponse>(Make<SpinSpinnerRequest>())->Reward;
        EXPECT_TRUE(wheel->Items.Contains(won->TemplateId)) << won->TemplateId;
    }

    // Midnight may bring a free ticket between the purchase of another one and its spin.
    const auto wheel = Ask<GetSpinnerItemsResponse>(Make<GetSpinnerItemsRequest>());
    auto ticket = Make<BuySpinnerTicketRequest>();
    ticket->Type = SpinnerType::Paid;
    Ask<BuySpinnerTicketResponse>(ticket);
    Pass("1.00:00:00");
    EXPECT_EQ(Ask<GetSpinnerItemsResponse>(Make<GetSpinnerItemsRequest>())->Items, wheel->Items);
    const auto won = Ask<SpinSpinnerResponse>(Make<SpinSpinnerRequest>())->Reward;
    EXPECT_TRUE(wheel->Items.Contains(won->TemplateId)) << won->TemplateId;
    EXPECT_EQ(Mine<PlayerSharedWheelOfFortuneTickets>()->FreeTicket->Count, 1);

    // The first answer of a day cannot tell of its ticket, the second does.
    Ask<SpinSpinnerResponse>(Make<SpinSpinnerRequest>());
    Pass("1.00:00:00");
    EXPECT_EQ(Mine<PlayerSharedWheelOfFortuneTickets>()->FreeTicket->Count, 0);
    Ask<MainMenuChests::GetActualPlacementsResponse>(Make<MainMenuChests::GetActualPlacementsRequest>());
    EXPECT_EQ(Mine<PlayerSharedWheelOfFortuneTickets>()->FreeTicket->Count, 1);
}

TEST_F(ServerWorld, ANewDayBeginsOnceAndAtMidnight) {
    const DateTime midnight = World.Now().Date() + TimeSpan::FromDays(1);
    int spins = 0;
    for (const int second : {-1, 0, 0, 1}) {
        World.Warp = World.Warp + (midnight + TimeSpan::FromSeconds(second) - World.Now());
        spins += Refused(Make<WheelOfFortune::Requests::SpinSpinnerRequest>()) == ErrorType::Ok;
        if (second >= 0) continue;
        Watch(PlacementId::Practice);
        Watch(PlacementId::Practice);
        EXPECT_EQ(Mine<PlayerSharedAdRewardLine>()->AdsViewed, 2);
    }
    EXPECT_EQ(spins, 2);    // a free one for each day
    Watch(PlacementId::Practice);
    EXPECT_EQ(Mine<PlayerSharedAdRewardLine>()->AdsViewed, 1);
}

TEST_F(ServerWorld, WhatHappenedWhileTheClockWasAheadHoldsNothingUp) {
    using namespace WheelOfFortune::Requests;
    const auto takeAll = [&] {
        EXPECT_FALSE(Ask<Fame::GainDailyPVEGoldResponse>(Make<Fame::GainDailyPVEGoldRequest>())->Error);
        EXPECT_FALSE(Ask<SpinSpinnerResponse>(Make<SpinSpinnerRequest>())->Error);
        EXPECT_FALSE(Ask<MainMenuChests::ClaimMainMenuChestRewardResponse>(
                         Make<MainMenuChests::ClaimMainMenuChestRewardRequest>())
                         ->Error);
        while (Configs::FindRow(Mine<PlayerSharedPlacements>()->Placements, &Placements::Placement::Id,
                                PlacementId::AdFreeSpin)
                   ->HasShowsLeft())
            Watch(PlacementId::AdFreeSpin);
        const auto tickets = Mine<WheelOfFortune::PlayerSharedWheelOfFortuneTickets>();
        while (tickets->FreeTicket->Count > 0 && !Ask<SpinSpinnerResponse>(Make<SpinSpinnerRequest>())->Error) {
        }
    };
    Pass("400.00:00:00");
    takeAll();
    Pass("-400.00:00:00");
    Me = Ask<AuthMessageResponse>(LogIn())->Player;
    Pass("1.00:00:00");
    takeAll();
    const std::int32_t nextWeek = World.UnixNow() + 8 * 86400;
    for (const auto& quest : Mine<PlayerSharedQuests>()->Quests) {
        const auto common = quest.As<Quests::Quest>();
        if (common) {
            EXPECT_LT(common->ExpireTimestamp, nextWeek);
        }
    }
    EXPECT_LT(Mine<CardRecommendations::PlayerSharedRecommendations>()->ExpireTimestamp, nextWeek);
}

TEST_F(ServerWorld, APaymentIsFollowedByOneOffer) {
    auto payment = Make<SpecialOffer::CheatAfterBuyOfferRequest>();
    payment->PaymentAmount = 10;
    Ask<SpecialOffer::CheatAfterBuyOfferResponse>(payment);
    const auto ask = [&] {
        return Ask<GetCurrentOneTimeOfferResponse>(Make<GetCurrentOneTimeOfferRequest>())->OneTimeOffer;
    };
    const auto offer = ask();
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->SuggestedTier, 1);
    EXPECT_TRUE(offer->OfferEntity->Rewards.Contains(1));
    EXPECT_FALSE(ask());
}

TEST_F(ServerWorld, WithNothingToSellOffersComeForDevelopersOnly) {
    auto fans = Make<CheatFollowersRequest>();
    fans->AddFollowers = 100;    // a level of fame
    const auto running = [&] {
        Ask<CheatFollowersResponse>(fans);
        return Mine<PlayerSharedSpecialOffers>()->Running.Count();
    };
    EXPECT_EQ(running(), 0u);
    Ask<SpecialOffer::CheatLastOfferTimerResponse>(Make<SpecialOffer::CheatLastOfferTimerRequest>());
    EXPECT_EQ(running(), 1u);
}

TEST_F(ServerWorld, SeasonsQuestsAndLeaguesFollowTheClock) {
    using namespace RewardLine;
    auto points = Make<CheatRewardPointsRequest>();
    points->AddRewardPoints = 40;
    Ask<CheatRewardPointsResponse>(points);
    const auto season = Mine<PlayerSharedRewardLine>()->CurrentSeason;
    EXPECT_EQ(season->Level, 2);
    EXPECT_LE((season->ExpireTimestamp + 1) % 86400, 2);    // at midnight, whenever the player has come
    auto claim = Make<GetSeasonPassRewardRequest>();
    claim->SeasonId = season->Id;
    claim->RewardLevel = 2;
    EXPECT_EQ(Ask<GetSeasonPassRewardResponse>(claim)->RewardStatus, RewardStatus::Received);
    for (const auto& [level, type] :
         {std::pair{2, RewardLineType::Free}, {3, RewardLineType::Free}, {1, RewardLineType::Paid}}) {
        claim->RewardLevel = level;
        claim->RewardLineType = type;
        EXPECT_EQ(Refused(claim), ErrorType::MetagameException) << level;
    }

    const auto quests = Ask<CheckQuestsResponse>(Make<CheckQuestsRequest>())->Quests;
    EXPECT_EQ(quests.Count(), 2u + 3 + 2);    // tutorial, daily, weekly
    const auto league = Mine<PlayerSharedLeagues>()->CurrentLeagueInfo;
    auto silver = Make<Leagues::AddLeagueSoftCheatRequest>();
    silver->SoftCount = 1'000'000;
    Ask<Leagues::AddLeagueSoftCheatResponse>(silver);
    auto table = Make<Leagues::GetRatingRequest>();
    table->PageSize = 50;
    const auto rows = Ask<Leagues::GetRatingResponse>(table)->Slots;
    EXPECT_EQ(rows.Count(), 30u);
    EXPECT_EQ(rows[0]->Profile->PlayerId, Me->PlayerId);

    Pass("28.00:00:00");
    Ask<GetSeasonPassResponse>(Make<GetSeasonPassRequest>());
    EXPECT_EQ(Mine<PlayerSharedRewardLine>()->CurrentSeason->SeasonNumber, season->SeasonNumber + 1);
    EXPECT_EQ(Mine<PlayerSharedRewardLine>()->PreviousSeason->Level, 2);
    const auto later = Ask<CheckQuestsResponse>(Make<CheckQuestsRequest>())->Quests;
    EXPECT_EQ(later.Count(), quests.Count());
    std::set<std::string> ids;
    for (const auto& list : {quests, later})
        for (const auto& quest : list) ids.insert(*quest->Id);
    EXPECT_EQ(ids.size(), quests.Count() + 5);    // only the tutorial's have stayed
    EXPECT_EQ(Ask<Leagues::PromoteLeagueResponse>(Make<Leagues::PromoteLeagueRequest>())->Rewards.Count(), 1u);
    EXPECT_EQ(Refused(Make<Leagues::PromoteLeagueRequest>()), ErrorType::MetagameException);
    EXPECT_EQ(Mine<PlayerSharedLeagues>()->CurrentLeagueInfo->LeagueId, "league_2");

    Pass("7.00:00:00");    // without any silver
    const auto end = Ask<Leagues::PromoteLeagueResponse>(Make<Leagues::PromoteLeagueRequest>());
    EXPECT_FALSE(end->Error);
    EXPECT_EQ(end->Rewards.Count(), 0u);
}

TEST_F(ServerWorld, TowersOpenTheirChestOnce) {
    using namespace Fame;
    auto reward = Make<GetPveLevelRewardRequest>();
    reward->FameLevel = 1;
    reward->FameStep = "step_1";
    reward->PveLevel = "tower_1";
    EXPECT_EQ(Refused(reward), ErrorType::EntityNotFound);
    for (const auto& level : Mine<PlayerSharedFameInfo>()->Progress)
        for (const auto& step : level->FameStepProgresses) EXPECT_FALSE(step->Unlocked) << "a newcomer has no tower";
    auto followers = Make<CheatFollowersRequest>();
    followers->AddFollowers = 100;
    Ask<CheatFollowersResponse>(followers);
    EXPECT_EQ(Refused(reward), ErrorType::MetagameException) << "it has just opened";
    Pass("0.00:01:00");
    const auto first = Ask<GetPveLevelRewardResponse>(reward);
    EXPECT_TRUE(first->AddedEntity);
    const std::uint64_t silver = Mine<PlayerSharedWallet>()->Silver;
    EXPECT_EQ(Refused(reward), ErrorType::MetagameException) << "nobody is so fast";
    Pass("0.00:01:00");
    const auto again = Ask<GetPveLevelRewardResponse>(reward);
    EXPECT_FALSE(again->AddedEntity);
    EXPECT_EQ(again->Silver.value(), first->Silver.value() / 10);
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Silver, silver + again->Silver.value());
    Watch(PlacementId::PveDoubleSoft);
    Watch(PlacementId::PveDoubleSoft);    // doubles a win once
    EXPECT_EQ(Mine<PlayerSharedWallet>()->Silver, silver + 2 * again->Silver.value());
    reward->FameStep = "step_2";
    reward->PveLevel = "tower_4";
    EXPECT_EQ(Refused(reward), ErrorType::EntityNotFound);    // too few followers

    auto sponsor = Make<SelectSponsorRequest>();
    sponsor->SponsorId = "sponsor_9";
    EXPECT_EQ(Refused(sponsor), ErrorType::EntityNotFound);
    EXPECT_EQ(Refused(Make<GainDailyPVEGoldRequest>()), ErrorType::Ok);
    EXPECT_EQ(Refused(Make<GainDailyPVEGoldRequest>()), ErrorType::MetagameException);
}

TEST_F(ServerWorld, LetsPlayersInWhoOwnWhatTheContentHasLost) {
    auto& player = *World.Players.Find(Me->PlayerId);
    auto& inventory = player.Get<PlayerSharedInventory>();
    inventory.Arsenal[0]->TemplateId = inventory.Rackspot->Entities[0] = "a ball of old";
    player.Get<PlayerSharedLeagues>().CurrentLeagueInfo->LeagueId = "a league of old";
    World.Warp = TimeSpan::FromDays(7);
    EXPECT_TRUE(Ask<AuthMessageResponse>(LogIn())->Player);
    auto upgrade = Make<UpgradeEntityRequest>();
    upgrade->EntityId = "a ball of old";
    EXPECT_EQ(Refused(upgrade), ErrorType::EntityNotFound);
    EXPECT_EQ(Refused(Make<Leagues::PromoteLeagueRequest>()), ErrorType::Ok);
}

TEST_F(ServerWorld, ForgetsADeletedPlayer) {
    const Text before = Me->PlayerId;
    for (const char* file : {"/players.db", "/players.db-wal", "/players.copy.db"})    // they open the account
        EXPECT_EQ(std::filesystem::status(Folder.Path + file).permissions(),
                  std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    EXPECT_EQ(Refused(Make<WipePlayerRequest>()), ErrorType::Ok);
    EXPECT_EQ(Refused(Make<PlayerStateRequest>()), ErrorType::AuthenticationError);
    for (const auto table : {::Server::Saves::Players, ::Server::Saves::Identities})
        EXPECT_TRUE(World.Saves.Ids(table).empty());
    EXPECT_NE(Ask<AuthMessageResponse>(LogIn())->Player->PlayerId, before);
}

TEST_F(ServerWorld, TakesNoMoreThanAMessageMayBring) {
    const auto source = [](int length) {
        auto request = Make<SetPlayerSourceRequest>();
        request->Source = std::string(length, 'x');
        return request;
    };
    const auto attribute = [](const std::string& name, int length) {
        return SetAttribute<Attributes::StringAttribute>(name.c_str(), std::string(length, 'x'));
    };
    const auto cards = [](std::uint32_t count) {
        auto request = Make<PurchaseItemRequest>();
        request->ShopItemId = "power_1";
        request->Count = count;
        return request;
    };
    BecomeRich();
    const std::pair<Ref<BaseMessage>, bool> cases[] = {{source(1000), true},
                                                       {source(1001), false},
                                                       {attribute("a", 1000), true},
                                                       {attribute("a", 1001), false},
                                                       {attribute("", 1), false},
                                                       {cards(1), true},
                                                       {cards(0), false},
                                                       {cards(1001), false}};
    for (const auto& [request, isTaken] : cases)
        EXPECT_EQ(Refused(request), isTaken ? ErrorType::Ok : ErrorType::MetagameException) << request->ToString();

    int taken = 0;
    while (taken < 200 && Refused(attribute(std::to_string(taken), 1)) == ErrorType::Ok) ++taken;
    EXPECT_LT(taken, 100) << "they add up";

    for (const std::vector<Text>& ids : {std::vector<Text>{}, {""}, {"a phone", ""}, std::vector<Text>(9, "a phone")}) {
        auto login = LogIn();
        login->AuthTokens = List<Ref<AuthToken>>::Empty();
        for (const Text& id : ids) {
            login->AuthTokens.Add(Make<AuthToken>());
            login->AuthTokens.Items().back()->AuthTokenId = id;
        }
        EXPECT_FALSE(Ask<AuthMessageResponse>(login)->FailReason.IsBlank()) << ids.size();
    }
}

TEST_F(ServerWorld, ChecksNames) {
    const std::pair<std::string, ErrorType> cases[] = {
        {"Al", ErrorType::PlayerNameTooShort},
        {"Åsa प्रिया", ErrorType::Ok},
        {"The Admin", ErrorType::PlayerNameFoulWord},
        {"a<b>c", ErrorType::PlayerNameInvalidSymbols},
        {{"a\0b", 3}, ErrorType::PlayerNameInvalidSymbols},
        {"King ♛", ErrorType::PlayerNameInvalidSymbols},
        {"A\u0301\u0301\u0301\u0301sa", ErrorType::PlayerNameInvalidSymbols},
        {"Åsa\n", ErrorType::PlayerNameInvalidSymbols},
        {"123456789012345678901234567890", ErrorType::PlayerNameTooLong}};
    for (const auto& [nick, error] : cases) {
        auto set = Make<NickAvatarRequest>();
        set->Command = Operation::Set;
        set->Nick = nick;
        EXPECT_EQ(Refused(set), error) << nick;
    }
    EXPECT_EQ(Ask<NickAvatarResponse>(Make<NickAvatarRequest>())->Nick, "Åsa प्रिया");
}

TEST_F(ServerWorld, ALonePlayerHearsOfOthers) {
    auto look = Make<NewsFeed::Requests::GetProfileFeedRequest>();
    look->PageSize = 20;
    Ref<NewsFeed::Requests::GetProfileFeedResponse> news;
    for (int minute = 0; minute < 200; ++minute) news = Ask<NewsFeed::Requests::GetProfileFeedResponse>(look);
    EXPECT_FALSE(news->Feed.IsBlank());
    EXPECT_LT(news->Events.Count(), 10u) << "the player does not want to know them all";
    std::int64_t visitors = 0;
    for (const auto& visit : news->Events) visitors += visit->TotalEventsCount;
    EXPECT_GT(visitors, 0);
    EXPECT_EQ(visitors, Mine<PlayerSharedFeed>()->ProfileViews);
}

TEST_F(ServerWorld, EachDeviceHearsWhatTheOtherHasSpent) {
    const auto first = Connection;
    Connection = {};
    Send(LogIn());
    BecomeRich();
    Connection = first;
    for (const int purses : {1, 0}) {    // once
        const auto answer = Ask<RewardLine::GetSeasonPassResponse>(Make<RewardLine::GetSeasonPassRequest>());
        const auto isPurse = [](const auto& component) { return bool(component.template As<PlayerSharedWallet>()); };
        EXPECT_EQ(std::ranges::count_if(answer->ChangedComponents, isPurse), purses);
    }
}

TEST_F(ServerWorld, WhoIsRefusedHearsWhatAnotherDeviceHasSpent) {
    const auto first = Connection;
    Connection = {};
    Send(LogIn());
    BecomeRich();
    Connection = first;
    const auto answers = Send(Make<PurchaseItemRequest>());
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_TRUE(answers[0]->Error);
    EXPECT_LT(answers[1]->RequestId, 0);
    const auto isPurse = [](const auto& component) { return bool(component.template As<PlayerSharedWallet>()); };
    EXPECT_TRUE(std::ranges::any_of(answers[1].As<DeltaResponse>()->ChangedComponents, isPurse));
    EXPECT_EQ(Send(Make<PurchaseItemRequest>()).size(), 1u) << "once";
}

TEST_F(ServerWorld, CarriesOutOnceWhatALostConnectionRepeats) {
    BecomeRich();
    auto buy = Make<BuySilverForGoldRequest>();
    buy->RequiredSilver = 900;
    const std::uint64_t before = Mine<PlayerSharedWallet>()->Silver;
    Send(buy);    // the client never gets the answer

    const std::int32_t sent = LastId;
    ::Server::World restarted(CONTENT_FOLDER, Folder.Path);    // the server may have been killed just then
    const struct {
        ::Server::World& World;
        std::int32_t LoginId;    // one more than the last request's, unless the client has sent others since
        std::uint64_t Silver;
    } cases[] = {
        {World, sent + 1, before + 900}, {restarted, sent + 1, before + 900}, {World, sent + 2, before + 1800}};
    for (const auto& [world, loginId, silver] : cases) {
        Connection = {};
        const auto exchange = [&](const Ref<BaseMessage>& request, std::int32_t id) {
            request->RequestId = id;
            const auto packets = world.Receive(Connection, ::Server::Serializer().Serialize(request));
            return ::Server::Serializer().Deserialize(packets[0]);
        };
        exchange(LogIn(), loginId);
        const auto answer = exchange(buy, loginId + 1).As<BuySilverForGoldResponse>();
        ASSERT_TRUE(answer);
        EXPECT_FALSE(answer->Error);
        EXPECT_EQ(answer->RequestId, loginId + 1);
        EXPECT_EQ(world.Players.Find(Me->PlayerId)->Get<PlayerSharedWallet>().Silver, silver);
    }
}

TEST_F(ServerWorld, NobodyPaysAPriceThatHasChangedMeanwhile) {
    BecomeRich();
    Ask<ConfigAnnounceResponse>(Make<ConfigAnnounceRequest>());
    const TemporaryFolder content;
    for (const char* part : {"/configs", "/server"})
        std::filesystem::copy(std::string(CONTENT_FOLDER) + part, content.Path + part);
    Files::Write(content.Path + "/configs/PVESettingsConfig.json", R"({"SaveProgressCost": 77})");
    ::Server::World restarted(content.Path, Folder.Path);
    Connection = {};
    const auto ask = [&](const Ref<BaseMessage>& request) {
        request->RequestId = ++LastId;
        return ::Server::Serializer().Deserialize(
            restarted.Receive(Connection, ::Server::Serializer().Serialize(request))[0]);
    };
    const auto buy = Make<Fame::PurchaseSaveProgressRequest>();
    ask(LogIn());
    EXPECT_TRUE(ask(buy)->Error);    // the connection repeats what was tapped before
    ask(Make<ConfigAnnounceRequest>());
    EXPECT_TRUE(ask(buy).As<Fame::PurchaseSaveProgressResponse>()->Saved);
}

/// What the server finds at its next starts, whatever has become of its files.
class DamagedFiles : public ServerWorld {
protected:
    DamagedFiles() {
        BecomeRich();
        Save = World.Saves.Read(::Server::Saves::Players, *Me->PlayerId).value();
        Renew();
    }

    /// As they were, and as a kill leaves them.
    void Renew() {
        std::filesystem::remove_all(Disk);
        std::filesystem::copy(Folder.Path, Disk);
        const ::Server::Saves closed(Disk);    // everything moves into the two files
    }
    void ChangeABit(const std::string& name) const {
        std::string file = Files::Read(Disk + name).value();
        const std::size_t place = file.find(::Server::TextOf(Save).substr(0, 100));
        ASSERT_NE(place, file.npos);
        file[place + 50] ^= 1;
        Files::Write(Disk + name, file);
    }
    Ref<PlayerSharedModel> LogInAnew(const List<Text>& phones = {"a phone"}) {
        ::Server::World restarted(CONTENT_FOLDER, Disk);
        restarted.HasOperator = HasOperator;
        ::Server::Connection connection;
        const auto login = LogIn();
        login->AuthTokens = List<Ref<AuthToken>>::Empty();
        for (const Text& phone : phones) {
            login->AuthTokens.Add(Make<AuthToken>());
            login->AuthTokens.Items().back()->AuthTokenId = phone;
        }
        const auto packets = restarted.Receive(connection, ::Server::Serializer().Serialize(login));
        const auto answer = ::Server::Serializer().Deserialize(packets[0]).As<AuthMessageResponse>();
        EXPECT_TRUE(!answer || answer->FailReason.IsBlank()) << "it is not the player's fault";
        return answer ? answer->Player : nullptr;
    }

    const TemporaryFolder Other;
    const std::string Disk = Other.Path + "/disk";
    ::Server::Packet Save;
    bool HasOperator = true;
};

TEST_F(DamagedFiles, LoseNothingThatTheCopyHolds) {
    const std::pair<const char*, std::function<void(const std::string&)>> cases[] = {
        {"a changed bit", [this](const std::string& name) { ChangeABit(name); }},
        {"no file", [this](const std::string& name) { std::filesystem::remove(Disk + name); }},
        {"an empty one", [this](const std::string& name) { Files::Write(Disk + name, ""); }},
        {"half of it",
         [this](const std::string& name) {
             const std::string file = Files::Read(Disk + name).value();
             Files::Write(Disk + name, file.substr(0, file.size() / 2));
         }},
        {"something else", [this](const std::string& name) { Files::Write(Disk + name, std::string(9999, 'x')); }},
    };
    for (const auto& [name, damage] : cases) {
        Renew();
        for (const char* file : {"/players.db", "/players.copy.db", "/players.db"}) {    // each is made whole again
            SCOPED_TRACE(std::string(name) + " in " + file);
            damage(file);
            const auto player = LogInAnew();
            ASSERT_TRUE(player);
            EXPECT_EQ(player->PlayerId, Me->PlayerId);
            EXPECT_EQ(player->GetComponent<PlayerSharedWallet>()->Gold, Mine<PlayerSharedWallet>()->Gold);
        }
    }
}

TEST_F(DamagedFiles, BothLoseOnlyWhatTheDamageHasHit) {
    const std::size_t many = 200, page = 4096;
    const struct {
        const char* Name;
        std::size_t From, To;    // what is spoilt in both files, in pages
        std::size_t Least;       // of the saves
        bool AreNewOnesWelcome;
    } cases[] = {{"where the table begins", 0, 1, many, true},
                 {"the way to its parts", 1, 2, many, false},
                 {"a part", 20, 21, many - 10, false},
                 {"all", 0, 1000, 0, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        std::filesystem::remove_all(Disk);
        {
            ::Server::Saves saves(Disk);
            for (std::size_t i = 0; i < many; ++i)
                saves.Write(::Server::Saves::Matches, std::to_string(i), ::Server::Packet(1000));
            saves.Finish();
        }
        for (const char* name : {"/players.db", "/players.copy.db"}) {
            std::string file = Files::Read(Disk + name).value();
            std::fill(file.begin() + c.From * page, file.begin() + std::min(file.size(), c.To * page), 'x');
            Files::Write(Disk + name, file);
        }
        EXPECT_GE(::Server::Saves(Disk).Ids(::Server::Saves::Matches).size(), c.Least);
        EXPECT_EQ(bool(LogInAnew()), c.AreNewOnesWelcome) << "nobody gets a second player";
    }
}

TEST_F(DamagedFiles, KeepWhoseTheyAreUntilAnOperatorPutsThemRight) {
    for (const char* file : {"/players.db", "/players.copy.db"}) ChangeABit(file);
    EXPECT_FALSE(LogInAnew()) << "nobody gets a second player";
    EXPECT_TRUE(LogInAnew({"another phone"}));
    EXPECT_TRUE(LogInAnew({"another phone", "a phone"})) << "the damage is not his";
    const auto putRight = [this](const ::Server::Packet& save) {
        ::Server::Saves saves(Disk);
        saves.Write(::Server::Saves::Recovered, *Me->PlayerId, save);
        saves.Finish();
    };
    putRight({0xc1});
    EXPECT_FALSE(LogInAnew());
    putRight(Save);
    for (int start = 0; start < 2; ++start) {
        const auto player = LogInAnew();
        ASSERT_TRUE(player);
        EXPECT_EQ(player->PlayerId, Me->PlayerId);
        const auto& attributes = player->GetComponent<Attributes::PlayerAttributes>()->Values;
        EXPECT_EQ(attributes.Items().back()->Name, DefaultPlayerAttributes::USER_RECOVERED);
    }
}

TEST_F(DamagedFiles, KeepNobodyOutOnceAnOperatorHasLetNewPlayersIn) {
    {
        ::Server::Saves saves(Disk);
        saves.Write(::Server::Saves::Lost, "", {});
        saves.Finish();
    }
    EXPECT_FALSE(LogInAnew({"another phone"}));
    ::Server::Database(Disk + "/players.db").Run("DELETE FROM saves WHERE kind = 'lost'");
    EXPECT_TRUE(LogInAnew({"another phone"}));
    std::filesystem::remove(Disk + "/players.db");    // it comes back from the copy
    EXPECT_TRUE(LogInAnew({"a third phone"}));
}

TEST_F(DamagedFiles, KeepNobodyFromPlayingWhoIsAloneAtHome) {
    HasOperator = false;
    for (const char* file : {"/players.db", "/players.copy.db"}) ChangeABit(file);
    const auto second = LogInAnew();
    ASSERT_TRUE(second);
    EXPECT_NE(second->PlayerId, Me->PlayerId);
    EXPECT_EQ(LogInAnew()->PlayerId, second->PlayerId);
    for (const char* file : {"/players.db", "/players.copy.db"}) Files::Write(Disk + file, std::string(99999, 'x'));
    EXPECT_TRUE(LogInAnew());
}

TEST_F(DamagedFiles, OfEarlierServersAreTakenOver) {
    const std::string save(::Server::TextOf(Save)), sealed = save + "\nseal " + Engine::Md5(save);
    const struct {
        const char* Name;
        std::string Last, Before;
    } cases[] = {{"whole", sealed, "x"},
                 {"without a seal", save, ""},
                 {"changed", "x" + sealed, sealed},
                 {"cut short", save.substr(0, 1000), sealed}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        std::filesystem::remove_all(Disk);
        Files::Write(Disk + "/players/" + *Me->PlayerId + ".player", c.Last);
        Files::Write(Disk + "/players/" + *Me->PlayerId + ".player.before", c.Before);
        for (int start = 0; start < 2; ++start) {
            const auto player = LogInAnew();
            ASSERT_TRUE(player);
            EXPECT_EQ(player->PlayerId, Me->PlayerId);
        }
        EXPECT_TRUE(std::filesystem::is_empty(Disk + "/players"));
    }
}

TEST_F(ServerWorld, GivesTheEntryFeeOfALostMatchBackOnce) {
    const std::uint64_t before = Mine<PlayerSharedWallet>()->Silver;
    auto start = Make<StartMatchRequest>();
    start->RoomID = 1;
    Ask<StartMatchResponse>(start);
    Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
    World.Saves.Write(::Server::Saves::Matches, *Me->PlayerId, {0xc1});
    World.Saves.Finish();
    const auto silver = [&](::Server::World& world) {
        return world.Players.Find(Me->PlayerId)->Get<PlayerSharedWallet>().Silver;
    };
    EXPECT_LT(silver(World), before);
    ::Server::World restarted(CONTENT_FOLDER, Folder.Path);
    for (int login = 0; login < 2; ++login) {
        Connection = {};
        restarted.Receive(Connection, ::Server::Serializer().Serialize(LogIn()));
        EXPECT_EQ(silver(restarted), before);
    }
}

TEST_F(ServerWorld, GoesOnWithAMatchHoweverItWasKept) {
    auto start = Make<StartMatchRequest>();
    start->RoomID = 1;
    Ask<StartMatchResponse>(start);
    Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
    auto lastFrame = Make<OpponentReplayRequest>();
    lastFrame->ReplayFrame = 3;
    const std::size_t all = Ask<OpponentReplayResponse>(lastFrame)->Replays.Count();
    const std::string id = *Me->PlayerId;
    const struct {
        const char* Name;
        std::function<void()> Change;
        std::size_t Shown;    // of what the opponent has thrown
    } cases[] = {{"by an earlier server",
                  [&] {
                      World.Saves.Write(::Server::Saves::Matches, id,
                                        ::Server::Serializer().Compress(World.Matches.Find(id)->Kept));
                      World.Saves.Remove(::Server::Saves::Opponents, id);
                  },
                  all},
                 {"by this one", [] {}, all},
                 {"the opponent was damaged", [&] { World.Saves.Remove(::Server::Saves::Opponents, id); }, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        c.Change();
        World.Saves.Finish();
        ::Server::World restarted(CONTENT_FOLDER, Folder.Path);
        Connection = {};
        const auto ask = [&](const Ref<BaseMessage>& request) {
            return ::Server::Serializer().Deserialize(
                restarted.Receive(Connection, ::Server::Serializer().Serialize(request))[0]);
        };
        ask(LogIn());
        EXPECT_EQ(ask(lastFrame).As<OpponentReplayResponse>()->Replays.Count(), c.Shown);
        auto turn = Make<AddPlayerTurnRequest>();
        turn->Data = RecordedTurn(*restarted.Matches.Find(id)->Rules->GetNextTurnForPlayer(id), "newbie_1", 10, 0);
        EXPECT_FALSE(ask(turn)->Error);
    }
}

TEST_F(ServerWorld, RemembersNothingOfWhatItRefused) {
    // The disk is full: the purchase fails, and the player still has the silver.
    BecomeRich();
    auto buy = Make<PurchaseItemRequest>();
    buy->ShopItemId = "power_1";
    FillDisk();
    EXPECT_EQ(Refused(buy), ErrorType::UnknownException);
    EmptyDisk();
    const auto arsenal = Ask<GetArsenalResponse>(Make<GetArsenalRequest>())->PlayerInventory;
    EXPECT_FALSE(arsenal->GetArsenalItem("power_1"));
    const auto bought = Ask<PurchaseItemResponse>(buy);
    EXPECT_TRUE(bought->Entity);
    EXPECT_FALSE(bought->ChangedComponents.IsBlank()) << "the phone has to hear that it has been paid";
}

TEST_F(ServerWorld, RefusesOnlyWhomTheDiskHasNoRoomFor) {
    ::Server::Saves saves(Folder.Path + "/other");
    const auto writeAgain = [&] { saves.Write(::Server::Saves::Players, "0", ::Server::Packet(1 << 20)); };
    writeAgain();
    saves.Finish();
    FillDisk(1 << 19);
    writeAgain();    // which takes nothing
    for (const char* id : {"1", "2", "3"}) saves.Write(::Server::Saves::Players, id, {1, 2, 3});
    saves.Write(::Server::Saves::Players, "2", ::Server::Packet(1 << 20));
    EXPECT_EQ(saves.Finish(), std::set<std::string>{"2"});
    EmptyDisk();
    EXPECT_EQ(saves.Ids(::Server::Saves::Players), (std::vector<std::string>{"0", "1", "3"}));
}

TEST_F(ServerWorld, PaysAMatchOnceHoweverManyDevicesAskForItsLastBall) {
    auto start = Make<StartMatchRequest>();
    start->RoomID = 1;
    Ask<StartMatchResponse>(start);
    Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
    const auto match = World.Matches.Find(Me->PlayerId);
    std::uint64_t before = 0;
    while (!match->Rules->IsMatchCompleted(Me->PlayerId)) {
        before = World.Players.Find(Me->PlayerId)->Get<PlayerSharedWallet>().Silver;
        auto turn = Make<AddPlayerTurnRequest>();
        turn->Data = RecordedTurn(*match->Rules->GetNextTurnForPlayer(Me->PlayerId), "newbie_1", 10, 0);
        auto other = Connection;
        const auto ball = ::Server::Serializer().Serialize(Ref<BaseMessage>(turn));
        const auto look = ::Server::Serializer().Serialize(Ref<BaseMessage>(Make<MatchSyncRequest>()));
        ::Server::World::Letter letters[] = {{&Connection, ball, {}, {}}, {&other, look, {}, {}}};
        World.Receive(letters);    // they come while others are being saved
    }
    const auto player = World.Players.Find(Me->PlayerId);
    EXPECT_EQ(player->Get<PlayerSharedWallet>().Silver, before + player->Result->Rewards->AddSilver);
    EXPECT_EQ(player->Get<PlayerSharedInfo>().Rating, player->Result->Rewards->AddRating);
}

TEST_F(ServerWorld, GivesTheResultOfAMatchOnceItCanBeKept) {
    auto start = Make<StartMatchRequest>();
    start->RoomID = 1;
    Ask<StartMatchResponse>(start);
    Ask<MatchSyncResponse>(Make<MatchSyncRequest>());
    FillDisk();
    const auto match = World.Matches.Find(Me->PlayerId)->Rules;
    while (!match->IsMatchCompleted(Me->PlayerId)) {
        const auto next = match->GetNextTurnForPlayer(Me->PlayerId);
        auto turn = Make<AddPlayerTurnRequest>();
        turn->Data = RecordedTurn(*next, "newbie_1", 10, 0);
        EXPECT_EQ(Send(turn).size(), 1u);
    }
    EmptyDisk();
    const auto result = Send(Make<MatchSyncRequest>())[1].As<MatchCompleted>();
    ASSERT_TRUE(result);
    EXPECT_EQ(result->State, MatchCompleted::CompletedState::Win);
    EXPECT_EQ(Refused(Make<MatchSyncRequest>()), ErrorType::MatchException);    // it is over now
}

}    // namespace
