#include "player/player_data.h"

#include <algorithm>
#include <limits>

#include "common/constants.h"
#include "foundation/config/player_storage.h"
#include "match_rules/records/player_shared_model.h"
#include "model/economy/arsenal_messages.h"
#include "model/progression/fame.h"
#include "model/progression/leagues.h"
#include "network/data/entity_templates_holder.h"
#include "player/analytic_data.h"
#include "protocol/messages/match_completed.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Shared::Messages::Models::Attributes::NumericAttribute;
using Shared::Messages::Models::Attributes::PlayerAbstractAttribute;

namespace Client {
namespace {

constexpr const char* VIEWED_ACTIVITIES_KEY = "VIEWED_ACTIVITIES_KEY";

/// Stores the component whole when it is of the kind that the value holds.
template <class T>
bool Store(BindType<Ref<T>>& value, const Ref<IPlayerSharedComponent>& component) {
    const Ref<T> found = component.As<T>();
    if (found) value.Set(found);
    return static_cast<bool>(found);
}

}    // namespace

DummyBallModel::DummyBallModel() {
    TemplateId.Set("");
    Mass.Set(1);
}

PlayerData::PlayerData(const Ref<EntityTemplatesHolder>& templates)
    : PlayerInventory(templates), _templates(templates) {
    PlayerId.Set("1");
    UnlockedRooms.Set(List<std::int32_t>::Empty());
    PlayerAttributes.Set(Make<Attributes::PlayerAttributes>());
    Debug.Set(true);
    LastPVEMatchData.Set(Make<Client::LastPVEMatchData>());
    WinChestList.Set(List<Ref<WinChest>>::Empty());
    PlayerInventory.OnInventoryUpdated.Attach(Bind<&PlayerData::UpdateItemStats>(this));
}

void PlayerData::SetPlayerModel(const Ref<PlayerSharedModel>& model) {
    PlayerId.Set(model->PlayerId);
    List<Ref<IPlayerSharedComponent>> components = List<Ref<IPlayerSharedComponent>>::Empty();
    for (const auto& [name, component] : model->Components) components.Add(component);
    UpdateComponents(components);
}

void PlayerData::UpdateComponents(const List<Ref<IPlayerSharedComponent>>& components) {
    for (const auto& component : components.OrEmpty())
        if (component) Apply(component);
}

void PlayerData::Apply(const Ref<IPlayerSharedComponent>& component) {
    const bool isStoredWhole = Store(PlayerAttributes, component) || Store(RewardLine, component) ||
                               Store(AdRewardLine, component) || Store(AdPlacements, component) ||
                               Store(CardRecommendations, component) || Store(WheelOfFortuneTickets, component) ||
                               Store(Leagues, component) || Store(FameInfo, component);
    if (isStoredWhole) return;

    if (Store(Stats, component)) {
        UpdateSpecialOffersCustomTiers();
    } else if (const auto info = component.As<PlayerSharedInfo>()) {
        Nick.Set(info->Nick);
        Rating.Set(info->Rating);
        AdsDisabled.Set(info->AdsDisabled);
    } else if (const auto inventory = component.As<PlayerSharedInventory>()) {
        PlayerInventory.SetInventory(inventory);
    } else if (const auto rooms = component.As<PlayerSharedRooms>()) {
        UnlockedRooms.Set(rooms->UnlockedRooms);
        LastUnlockerRoomId.Set(rooms->LastUnlockedRoomId, true);
    } else if (const auto wallet = component.As<PlayerSharedWallet>()) {
        CurrenrySilver.Set(wallet->Silver);
        CurrenryGold.Set(wallet->Gold);
    } else if (const auto state = component.As<PlayerSharedState>()) {
        LogicState.Set(state->LogicState);
    } else if (const auto offers = component.As<PlayerSharedSpecialOffers>()) {
        SpecialOffersData.SetSpecialOffers(offers);
        UpdateSpecialOffersCustomTiers();
    } else if (const auto feed = component.As<PlayerSharedFeed>()) {
        ProfileViewCount.Set(feed->ProfileViews);
    } else if (const auto chests = component.As<PlayerSharedWinChests>()) {
        SetWinChestList(chests->Chests);
        ExtraWinChest.Set(chests->ExtraWinChest);
    }
}

void PlayerData::UpdateItemStats() {
    const auto& model = PlayerInventory.InventoryModel();
    const auto preset = PlayerInventory.ActivePreset();
    const auto rackspot = PlayerInventory.Rackspot();
    if (!model || !_templates || !_templates->IsInited) return;
    PlayerItemStats.UpdateStats(preset ? preset->Entities : List<Text>(), rackspot ? rackspot->Entities : List<Text>(),
                                *model, *_templates);
}

void PlayerData::SetLastMatchResult(const Ref<MatchCompleted>& result) { LastMatchData.LastMatchCompleted.Set(result); }

Ref<MatchCompleted> PlayerData::WonMatch() const {
    const auto result = LastMatchData.LastMatchCompleted.Get();
    return result && result->State == MatchCompleted::CompletedState::Win ? result : nullptr;
}

void PlayerData::RememberBeforeMatch() {
    LastMatchData.RoomBefore = LastUnlockerRoomId.Value();
    const auto stats = Stats.Value();
    LastMatchData.FollowersBefore = stats && stats->ShortStat ? stats->ShortStat->Followers : -1;
}

std::int32_t PlayerData::TakeNewRoom() {
    const std::int32_t room = LastUnlockerRoomId.Value(), before = std::exchange(LastMatchData.RoomBefore, room);
    return before > 0 && room > std::max(before, 1) ? room : 0;
}

void PlayerData::SetWinChestList(const List<Ref<WinChest>>& chests) {
    WinChestList.Set(List<Ref<WinChest>>(chests.OrEmpty()), true);
}

void PlayerData::SetWheelOfFortuneItems(const Ref<WheelOfFortune::Requests::GetSpinnerItemsResponse>& response) {
    WheelOfFortuneRewards.Set(response);
}

void PlayerData::SetCurrentOneTimeOffer(const Ref<Entities::OneTimeOffer>& offer) {
    OneTimeOfferData.SetOneTimeOffer(offer);
}

void PlayerData::SetPlayerAttributes(const Ref<Attributes::PlayerAttributes>& attributes) {
    PlayerAttributes.Set(attributes);
}

void PlayerData::SetPlayerVisual(const NickAvatarResponse& response) {
    UpdateComponents(response.ChangedComponents);
    if (!response.Nick.IsBlank()) Nick.Set(response.Nick);
    if (!response.Avatar.IsBlank()) AvatarID.Set(response.Avatar);
}

void PlayerData::SetArsenalPresets(const Inventory::ArsenalPresetResponse& response) {
    PlayerInventory.UpdateArsenalPresets(response.ActivePreset, response.Preset);
}
void PlayerData::SetRackspotPreset(const Inventory::RackspotPresetResponse& response) {
    PlayerInventory.UpdateRackspotPreset(response.Preset);
}
void PlayerData::UpgradeItem(const Inventory::UpgradeEntityResponse& response) {
    CurrenrySilver.Set(response.Silver);
    CurrenryGold.Set(response.Gold);
    PlayerInventory.UpgradeEntity(response.Entity);
}

Ref<PlayerAbstractAttribute> PlayerData::GetAttribute(const Text& name) const {
    const auto attributes = PlayerAttributes.Get();
    if (!attributes) return nullptr;
    for (const auto& attribute : attributes->Values.OrEmpty())
        if (attribute && attribute->Name == name) return attribute;
    return nullptr;
}

Text PlayerData::CurrentLeagueId() const {
    const auto leagues = Leagues.Get();
    return leagues && leagues->CurrentLeagueInfo ? leagues->CurrentLeagueInfo->LeagueId : Text("");
}

bool PlayerData::AreLeaguesOpen() const { return LastUnlockerRoomId.Get() >= Game::Constants::LEAGUE_UNLOCKED_ROOM_ID; }

AnalyticData PlayerData::GetAnalyticPlayerStats() const {
    return {{"speed", PlayerItemStats.SpeedStat.Get()},
            {"accuracy", PlayerItemStats.AccuracyStat.Get()},
            {"loft", PlayerItemStats.LoftStat.Get()},
            {"luck", PlayerItemStats.StaminaStat.Get()},    // its name in the statistics
            {"concentration", PlayerItemStats.ConcentrationStat.Get()}};
}

std::vector<Text> PlayerData::GetUnviewedActivities() const {
    std::vector<Text> unviewed;
    const auto fame = FameInfo.Get();
    if (!fame) return unviewed;
    const auto viewed = PlayerStorage::GetList(VIEWED_ACTIVITIES_KEY);
    for (const auto& level : fame->Progress.OrEmpty())
        for (const auto& step : level->FameStepProgresses.OrEmpty())
            if (step->Unlocked && step->LevelProgress.IsBlank() &&
                std::ranges::find(viewed, step->FameStep.OrEmpty()) == viewed.end())
                unviewed.push_back(step->FameStep);
    return unviewed;
}

void PlayerData::MarkPVEActivityViewed(const Text& id) {
    auto viewed = PlayerStorage::GetList(VIEWED_ACTIVITIES_KEY);
    if (std::ranges::find(viewed, id.OrEmpty()) != viewed.end()) return;
    viewed.push_back(id.OrEmpty());
    PlayerStorage::SetList(VIEWED_ACTIVITIES_KEY, viewed, true);
    FameInfo.Set(FameInfo.Get(), true);    // the badges count anew
}

void PlayerData::UpdateSpecialOffersCustomTiers() {
    if (_templates && !_templates->IsInited) return;    // the configs are on their way
    const auto group = GetAttribute(DefaultPlayerAttributes::AB_TEST_GROUP).As<NumericAttribute>();
    const auto stats = Stats.Get();
    SpecialOffersData.SetupOverridedTiers(group ? group->Value : 0,
                                          stats ? stats->PaymentsCount : std::numeric_limits<std::uint64_t>::max());
}

}    // namespace Client
