#pragma once

#include "match_rules/records/player_attributes.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "match_rules/records/win_chest.h"
#include "model/economy/card_recommendations.h"
#include "model/economy/wheel_of_fortune.h"
#include "player/last_match_data.h"
#include "player/player_inventory.h"
#include "player/player_item_stats.h"
#include "player/special_offers_data.h"

namespace Shared::Messages {
struct MatchCompleted;
struct NickAvatarResponse;
}    // namespace Shared::Messages
namespace Shared::Messages::Inventory {
struct ArsenalPresetResponse;
struct RackspotPresetResponse;
struct UpgradeEntityResponse;
}    // namespace Shared::Messages::Inventory
namespace Shared::Messages::Models {
struct PlayerSharedModel;
}

namespace Client {

struct AnalyticData;

/// The ball in play.
struct DummyBallModel {
    BindType<Text> TemplateId;
    BindType<std::int32_t> Spin;
    BindType<float> Rotation;
    BindType<std::int32_t> MaxSpin;
    BindType<float> Trajectory;
    BindType<float> Mass;

    DummyBallModel();
};

/// The characteristics of the player whose turn it is.
struct DummyPlayerModel {
    BindType<float> AimAngleSpeed;
    BindType<float> Speed;
    BindType<std::int32_t> Loft;
    BindType<float> LoftAngle;
    BindType<std::int32_t> Stamina;
    BindType<float> Concentration;
};

/// The client's observable mirror of the player as the server keeps it. One for the whole run; windows listen to its
/// values and only the answers of the server change them. What is a component of the player's model is none before
/// the first login.
class PlayerData final : public Object {
public:
    using IPlayerSharedComponent = Shared::Messages::Models::IPlayerSharedComponent;
    template <class T>
    using Observed = BindType<Ref<T>>;

    explicit PlayerData(const Ref<EntityTemplatesHolder>& templates = nullptr);

    BindType<Text> PlayerId;    // "1" before the first login
    BindType<Text> Nick;
    BindType<Text> AvatarID;
    BindType<std::int64_t> ProfileViewCount;
    BindType<std::int32_t> Rating;
    Observed<Shared::Messages::Models::PlayerSharedStat> Stats;
    BindType<std::uint64_t> CurrenrySilver;
    BindType<std::uint64_t> CurrenryGold;
    BindType<List<std::int32_t>> UnlockedRooms;
    BindType<std::int32_t> LastUnlockerRoomId;    // tells of every answer, changed or not
    BindType<Shared::Messages::Models::PlayerLogicState> LogicState;
    Observed<Shared::Messages::Models::Attributes::PlayerAttributes> PlayerAttributes;
    BindType<bool> Debug;
    BindType<bool> AdsDisabled;

    Client::PlayerInventory PlayerInventory;
    Client::PlayerItemStats PlayerItemStats;
    DummyBallModel BallModel;
    DummyPlayerModel PlayerIngameModel;

    Client::LastMatchData LastMatchData;
    Observed<Client::LastPVEMatchData> LastPVEMatchData;    // changed in place, never none
    Client::OneTimeOfferData OneTimeOfferData;
    Client::SpecialOffersData SpecialOffersData;

    BindType<List<Ref<Shared::Messages::Models::WinChest>>> WinChestList;
    Observed<Shared::Messages::Models::ExtraWinChest> ExtraWinChest;
    Observed<Shared::Messages::Models::MainMenuChest> MainMenuChest;
    Observed<Shared::Messages::Models::PlayerSharedRewardLine> RewardLine;
    Observed<Shared::Messages::Models::PlayerSharedAdRewardLine> AdRewardLine;
    Observed<Shared::Messages::Models::PlayerSharedPlacements> AdPlacements;
    Observed<Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsResponse> WheelOfFortuneRewards;
    Observed<Shared::Messages::CardRecommendations::PlayerSharedRecommendations> CardRecommendations;
    Observed<Shared::Messages::WheelOfFortune::PlayerSharedWheelOfFortuneTickets> WheelOfFortuneTickets;
    Observed<Shared::Messages::Models::PlayerSharedLeagues> Leagues;
    Observed<Shared::Messages::Models::PlayerSharedFameInfo> FameInfo;

    Ref<Shared::Messages::Models::Attributes::PlayerAbstractAttribute> GetAttribute(const Text& name) const;
    Text CurrentLeagueId() const;    // empty without a league
    bool AreLeaguesOpen() const;     // from their room on
    /// The characteristics under the names that the statistics know.
    AnalyticData GetAnalyticPlayerStats() const;
    /// The unlocked towers in which the player has neither played nor looked.
    std::vector<Text> GetUnviewedActivities() const;
    void MarkPVEActivityViewed(const Text& id);
    void UpdateSpecialOffersCustomTiers();

    // What the server's answers bring.
    void SetPlayerModel(const Ref<Shared::Messages::Models::PlayerSharedModel>& model);
    void UpdateComponents(const List<Ref<IPlayerSharedComponent>>& components);
    void SetLastMatchResult(const Ref<Shared::Messages::MatchCompleted>& result);
    Ref<Shared::Messages::MatchCompleted> WonMatch() const;    // the last one; none when it was not won
    void SetLastPlayerRoomId(std::int32_t roomId) { LastMatchData.LastPlayedRoomId = roomId; }
    /// A match begins: what it brings is told against what there is now. Not again before its end, which a login may
    /// have told already.
    void RememberBeforeMatch();
    /// The room that the last match has opened, for whoever announces it; then 0.
    std::int32_t TakeNewRoom();
    void SetWinChestList(const List<Ref<Shared::Messages::Models::WinChest>>& chests);
    void SetMMChest(const Ref<Shared::Messages::Models::MainMenuChest>& chest) { MainMenuChest.Set(chest, true); }
    void SetWheelOfFortuneItems(
        const Ref<Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsResponse>& response);
    void SetCurrentOneTimeOffer(const Ref<Shared::Messages::Entities::OneTimeOffer>& offer);
    void SetPlayerAttributes(const Ref<Shared::Messages::Models::Attributes::PlayerAttributes>& attributes);
    void SetPlayerVisual(const Shared::Messages::NickAvatarResponse& response);
    void SetArsenalPresets(const Shared::Messages::Inventory::ArsenalPresetResponse& response);
    void SetRackspotPreset(const Shared::Messages::Inventory::RackspotPresetResponse& response);
    void UpgradeItem(const Shared::Messages::Inventory::UpgradeEntityResponse& response);
    void SetPlayerSpeed(std::int32_t speed) { PlayerItemStats.SetPlayerSpeed(speed); }

private:
    void Apply(const Ref<IPlayerSharedComponent>& component);
    void UpdateItemStats();

    const Ref<EntityTemplatesHolder> _templates;
};
using IPlayerData = PlayerData;

}    // namespace Client
