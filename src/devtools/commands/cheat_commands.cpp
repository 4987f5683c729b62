#include <cstdio>

#include "devtools/commands/command_context.h"
#include "foundation/config/player_storage.h"
#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "model/economy/economy_cheats.h"
#include "model/economy/special_offer_messages.h"
#include "model/economy/wheel_of_fortune.h"
#include "model/progression/fame.h"
#include "model/progression/leagues.h"
#include "model/progression/news_feed.h"
#include "model/progression/quest_templates.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/warp_time.h"

using namespace Shared::Messages;

namespace Console {
namespace {

/// The request with one member set.
template <class Request, class Member, class Value>
Ref<Request> With(Member Request::*member, Value value) {
    const auto request = Make<Request>();
    request.Get()->*member = static_cast<Member>(std::move(value));
    return request;
}

/// "14.04.2024", or now for anything else.
std::int32_t ParseDate(const std::string& word) {
    int day = 0, month = 0, year = 0, end = 0;
    const bool isRead = word.size() == 10 && std::sscanf(word.c_str(), "%2d.%2d.%4d%n", &day, &month, &year, &end) == 3;
    const bool isDate = isRead && end == 10 && day >= 1 && month >= 1 && month <= 12 && year >= 1;
    if (!isDate) return TimeHelper::UnixNow();
    const DateTime date = DateTime::At(year, month, 1) + TimeSpan::FromDays(day - 1);
    return date.Month() == month ? TimeHelper::ToUnixTimestamp(date) : TimeHelper::UnixNow();
}

template <class Response, class Request, class Member>
void AddNumber(const Ref<CommandContext>& context, const char* id, const char* description, Member Request::*member) {
    context->Add<std::int32_t>(id, description, [context, member](std::int32_t value) {
        context->Cheat<Response>(With(member, static_cast<std::int64_t>(value)));    // keeps its sign
    });
}

void AddNumberCheats(const Ref<CommandContext>& context) {
    AddNumber<CheatRatingResponse>(context, "AddRating", "Add player rating (can add positive and negative value)",
                                   &CheatRatingRequest::AddRating);
    AddNumber<CheatSilverResponse>(context, "AddSilver", "Add player silver", &CheatSilverRequest::AddSilver);
    AddNumber<CheatGoldResponse>(context, "AddGold", "Add player gold", &CheatGoldRequest::AddGold);
    AddNumber<CheatFollowersResponse>(context, "AddFollowers", "Add followers", &CheatFollowersRequest::AddFollowers);
    AddNumber<CheatWinChestResponse>(context, "AddChest", "Add player chest", &CheatWinChestRequest::RoomId);
    AddNumber<CheatRewardPointsResponse>(context, "AddSeasonPassPoints", "Add reward points for season pass",
                                         &CheatRewardPointsRequest::AddRewardPoints);
    AddNumber<Leagues::AddLeagueSoftCheatResponse>(context, "AddLeagueSoftCheat", "Add soft to proceed throw leagues",
                                                   &Leagues::AddLeagueSoftCheatRequest::SoftCount);
}

void AddTimeCheats(const Ref<CommandContext>& context) {
    const auto join = [context](std::int32_t timestamp) {
        context->Send(With(&SpecialOffer::CheatDateOfJoinRequest::Timestamp, timestamp));
    };
    context->Add<void>("SetDateOfJoinToday", "Set date of join as today", [join] { join(TimeHelper::UnixNow()); });
    context->Add<std::string>(
        "SetDateOfJoin", "Set date of join in format \n day.month.year (14.04.2024)", [join](const std::string& word) {
            const std::int32_t timestamp = ParseDate(word);
            join(timestamp);
            const DateTime date = TimeHelper::FromUnixTimestamp(timestamp);
            const int minutes = int(date.TimeOfDay().TotalSeconds()) / 60;
            LogInfo("console", Format("Date of join set as {0:00}.{1:00}.{2} {3:00}:{4:00}", date.Day(), date.Month(),
                                      date.Year(), minutes / 60, minutes % 60));
        });
    context->Add<void>("ResetLastOfferTimer", "Simulate DaysWithoutOffers is passed",
                       [context] { context->Send(Make<SpecialOffer::CheatLastOfferTimerRequest>()); });
    context->Add<std::string>(
        "WarpServerTime", "warp server time, need string in format: (-)d.hh:mm:ss",
        [context](const std::string& word) { context->Send(With(&Testing::WarpTimeRequest::TimeSpanString, word)); });
    context->Add<void>("ResetWarpedServerTime", "Reset warped server time",
                       [context] { context->Send(Make<Testing::ResetWarpTimeRequest>()); });
}

void SetOfferTier(CommandContext& context, const std::string& word) {
    if (word.size() < 3) return LogWarning("console", "OfferTier takes three letters");
    const auto request = Make<CheatSpecialOffersTierRequest>();
    request->FrequencyTier = word.substr(0, 1);
    request->MonetizeTier = word.substr(1, 1);
    request->RecencyTier = word.substr(2, 1);
    context.Cheat<CheatSpecialOffersTierResponse>(request);
}

void AddStoreCheats(const Ref<CommandContext>& context) {
    context->Add<std::string>("OfferTier", "Change player offer",
                              [context](const std::string& word) { SetOfferTier(*context, word); });
    context->Add<void>("UpdateOfferCards", "Update offers cards", [context] {
        context->Cheat<CheatRecommendationsTimerResponse>(Make<CheatRecommendationsTimerRequest>());
    });
    context->Add<std::string>("CheatSeasonPass", "Cheat Season Pass", [context](const std::string& word) {
        context->Cheat<RewardLine::CheatRewardLineSeasonResponse>(
            With(&RewardLine::CheatRewardLineSeasonRequest::SeasonId, word), "CheatRewardLineSeasonRequest sent");
    });
    context->Add<std::int32_t>(
        "CheatPurchaseForOneTimeOffer", "Cheat purchase for one time offer test, send tested purchase price",
        [context](std::int32_t price) {
            context->Cheat<SpecialOffer::CheatAfterBuyOfferResponse>(
                With(&SpecialOffer::CheatAfterBuyOfferRequest::PaymentAmount, price));
            context->Send(Make<Inventory::GetCurrentOneTimeOfferRequest>());    // which the payment has brought
        });
    context->Add<void>("CheatFreeSpin", "Cheat Free spin in wheel of fortune", [context] {
        using namespace WheelOfFortune::Requests;
        context->Cheat<CheatSkipFreeSpinTimerResponse>(Make<CheatSkipFreeSpinTimerRequest>(),
                                                       "CheatSkipFreeSpinTimerRequest sent");
        context->Send(Make<GetSpinnerItemsRequest>());
    });
}

void AddProgressCheats(const Ref<CommandContext>& context) {
    const auto expire = [context](Quests::QuestDurationType duration) {
        context->Cheat<CheatQuestsExpireResponse>(With(&CheatQuestsExpireRequest::QuestDurationType, duration));
    };
    context->Add<void>("UpdateDailyQuests", "Move to next daily quests",
                       [expire] { expire(Quests::QuestDurationType::Daily); });
    context->Add<void>("UpdateWeeklyQuests", "Move to next weekly quests",
                       [expire] { expire(Quests::QuestDurationType::WeeklyQuest); });
    context->Add<std::string>("SetCustomLeague", "Change current league to custom", [context](const std::string& word) {
        context->Send(With(&Leagues::SetLeagueCheatRequest::LeagueId, word));
    });
    context->Add<void>("CheatFakeViews", "Cheat fake view for journal", [context] {
        context->Cheat<NewsFeed::Requests::SendFakeProfileViewResponse>(
            Make<NewsFeed::Requests::SendFakeProfileViewRequest>(), "Fake view sent");
    });
    context->Add<void>("CheatRemoveSponsor", "remove last chosen sponsor", [context] {
        context->Cheat<Fame::RemoveSponsorCheatResponse>(Make<Fame::RemoveSponsorCheatRequest>(),
                                                         "cheatRemoveSponsor response");
    });
    context->Add<void>("RandomizeProfileStats", "Cheat new stats for player", [context] {
        context->Cheat<CheatRandomizeProfileResponse>(Make<CheatRandomizeProfileRequest>(), "Fake view sent");
    });
}

void AddAccountCheats(const Ref<CommandContext>& context) {
    context->Add<void>("DDOS", "test mult req", [context] {
        for (int i = 0; i < 30; ++i)
            context->Cheat<CheatFollowersResponse>(With(&CheatFollowersRequest::AddFollowers, 100));
    });
    // The client then returns to its login.
    const auto leave = Engine::Bind(
        context.Get(), [context = context.Get()](const Ref<WipePlayerResponse>&) { context->Network->Disconnect(); });
    context->Add<void>("ClearAccount", "Clears server account data", [context, leave] {
        PlayerStorage::DeleteAll();
        context->Network->RegisterSuccessHandler(leave);
        context->Network->Send(Make<WipePlayerRequest>());    // no cheat: the settings offer it to everybody
    });
}

template <class Response>
void NoteRelogin(const Ref<CommandContext>& context) {
    context->Network->RegisterSuccessHandler(
        Engine::Bind(context.Get(), [](const Ref<Response>&) { LogInfo("console", "Relogin to get effect"); }));
}

}    // namespace

void AddCheatCommands(const Ref<CommandContext>& context) {
    AddNumberCheats(context);
    AddTimeCheats(context);
    AddStoreCheats(context);
    AddProgressCheats(context);
    AddAccountCheats(context);
    NoteRelogin<SpecialOffer::CheatDateOfJoinResponse>(context);
    NoteRelogin<SpecialOffer::CheatLastOfferTimerResponse>(context);
}

}    // namespace Console
