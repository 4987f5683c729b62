/*
 * Answers a practice match's requests on the client, without a server. A request enters through
 * RouteSendedMessage, is handed to the match module where the match must know of it, and its
 * answer returns through the receiver after a short delay. The receiver has to be set before the
 * first request, because each answer takes the one known at that time. Until a match module is
 * set, the head of the match is built here from the player's card and the room's pin layouts;
 * afterwards the module supplies it.
 */
#include "modules/routers/practice_network_router.h"

#include <algorithm>

#include "engine/math/random.h"
#include "foundation/config/settings.h"
#include "foundation/scheduling/director.h"
#include "match_rules/match_module.h"
#include "match_rules/records/short_player_data.h"
#include "model/configs/match/pin_layouts.h"
#include "model/configs/match/rooms_config.h"
#include "model/entities/base_entity.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "protocol/messages/match.h"

namespace Client::Network::Handler {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Entities::BaseUpgradeableEntity;

namespace {

// How often a single chosen layout is repeated. A room's sequence keeps its own length.
constexpr std::size_t PIN_LAYOUT_MAX_COUNT = 5;

/// On its way to the handlers, like an answer of the server.
class Delivery : public Object {
public:
    Delivery(Ref<INetworkRouter> router, INetworkReceiver* receiver, Ref<BaseMessage> answer)
        : _router(std::move(router)), _receiver(receiver), _answer(std::move(answer)) {}
    void Arrive() {
        if (_receiver) _receiver->OnReceve(_answer);
    }

private:
    // Held but not read: it keeps the router alive until the answer has arrived.
    const Ref<INetworkRouter> _router;
    INetworkReceiver* const _receiver;
    const Ref<BaseMessage> _answer;
};

// An id without an upgradeable entity in the inventory counts as level 1.
std::int32_t LevelOf(const PlayerData& player, const Text& id) {
    const auto owned = player.PlayerInventory.GetCastedEntity<BaseUpgradeableEntity>(id);
    return owned ? owned->Level : 1;
}

}    // namespace

PracticeNetworkRouter::PracticeNetworkRouter(const Ref<PlayerData>& playerData, std::int32_t roomId)
    : _playerData(playerData), _roomId(roomId) {}
PracticeNetworkRouter::~PracticeNetworkRouter() = default;

void PracticeNetworkRouter::SetMatchModule(Ref<Kesh::Match::MatchModule> matchModule) {
    _matchModule = std::move(matchModule);
}

bool PracticeNetworkRouter::RouteSendedMessage(const Ref<BaseMessage>& message) {
    if (const auto start = message.As<StartMatchRequest>()) {
        const auto answer = Make<StartMatchResponse>();
        answer->RoomTypeId = start->RoomID;
        Answer(message, answer);
    } else if (const auto sync = message.As<MatchSyncRequest>()) {
        // GetSyncMessage is virtual, so a derived router can change the head of the match, but
        // only while there is no match module.
        Answer(message, _matchModule ? _matchModule->GetSyncMessage(*sync, _playerData->PlayerId.Value())
                                     : GetSyncMessage(*sync));
    } else if (message.As<OpponentReplayRequest>()) {
        HandToMatch(message);
        const auto answer = Make<OpponentReplayResponse>();
        answer->PlayerId = "-1";
        answer->Replays = List<Ref<ReplayTurnData>>::Empty();
        Answer(message, answer);
    } else if (message.As<AddPlayerTurnRequest>()) {
        // A turn gets no answer; the match module is the only one told.
        HandToMatch(message);
    } else if (message.As<LeaveMatchRequest>()) {
        HandToMatch(message);
        Answer(message, Make<LeaveMatchResponse>());
    } else {
        // Not a practice message: the result tells the caller that nothing was done with it.
        return false;
    }
    return true;
}

void PracticeNetworkRouter::HandToMatch(const Ref<BaseMessage>& message) {
    if (_matchModule) _matchModule->ProcessMessage(message, _playerData->PlayerId.Value());
}

void PracticeNetworkRouter::Answer(const Ref<BaseMessage>& request, const Ref<BaseMessage>& answer) {
    constexpr float Delay = 0.2f;
    // The answer carries the id of its request, so the two can be paired.
    answer->RequestId = request->RequestId;
    const auto delivery = Make<Delivery>(this, _receiver, answer);
    // The binding has to keep the delivery, as the local reference ends with this method, long
    // before the 0.2 seconds are over.
    Director::Instance().GlobalScheduler().Schedule(Bind<&Delivery::Arrive>(delivery.Get()).KeepingTarget(), Delay);
}

// ---- The match as it begins

Ref<MatchSyncResponse> PracticeNetworkRouter::GetSyncMessage(const MatchSyncRequest&) {
    const auto sync = Make<MatchSyncResponse>();
    sync->RoomId = _roomId;
    // Must come before LayoutSequence is read below, because this call may fill it in.
    const auto layouts = ChoosePinLayouts();
    sync->PlayerMetaData = {MatchMetaData::Create(_roomId, Settings::ControlType(), MakeCard(*_playerData),
                                                  _playerData->PlayerItemStats.Characteristics(), layouts,
                                                  LayoutSequence)};
    return sync;
}

/// The chosen layout all the time, or one of the room's sequences.
List<Ref<MatchPinLayout>> PracticeNetworkRouter::ChoosePinLayouts() {
    const auto room = ConfigLocator::GetTypedConfig<Configs::RoomsConfig>()->GetRoomDataOfFirst(_roomId);
    const auto layouts = ConfigLocator::GetTypedConfig<Configs::PinLayoutConfig>();
    std::vector<Text> ids;
    // A sequence that is already set wins over a chosen layout. With only PinLayoutId set, the
    // list is that id five times and LayoutSequence stays blank.
    if (LayoutSequence.IsBlank() && !PinLayoutId.IsBlank()) {
        ids.assign(PIN_LAYOUT_MAX_COUNT, PinLayoutId);
    } else {
        // The draw is stored, so later calls give the same sequence. The room needs at least one
        // to draw from.
        if (LayoutSequence.IsBlank()) LayoutSequence = room->Sequences[Random::Below(room->Sequences.Count())]->Id;
        auto sequence = room->GetPinLayoutSequence(LayoutSequence)->Layouts.Items();
        // Entries with an equal Order stay as the config lists them: orders 2, 1, 1 become the two
        // 1s in their old order, then the 2.
        std::ranges::stable_sort(sequence, {}, [](const auto& layout) { return layout->Order; });
        for (const auto& layout : sequence) ids.push_back(layout->Value);
    }
    auto chosen = List<Ref<MatchPinLayout>>::Empty();
    for (const Text& id : ids) {
        const auto layout = Make<MatchPinLayout>();
        layout->Id = id;
        layout->Layout = layouts->GetLayout(id)->Pattern;
        chosen.Add(layout);
    }
    return chosen;
}

Ref<ShortPlayerData> PracticeNetworkRouter::MakeCard(const PlayerData& player) {
    const auto card = Make<ShortPlayerData>();
    card->PlayerId = player.PlayerId.Value();
    card->Nick = player.Nick.Value();
    card->Avatar = player.AvatarID.Value();
    card->Rating = player.Rating.Value();
    card->ProfileViews = player.ProfileViewCount.Value();
    card->Charisma = player.PlayerItemStats.Charisma.Value();
    card->EquipRate = player.PlayerItemStats.EquipRate.Value();
    card->CurrentLeagueId = player.CurrentLeagueId();
    if (const auto stats = player.Stats.Value()) card->Stat = stats->ShortStat;

    // Made even when no preset is active, so the card then holds an empty inventory instead of
    // none. The rack below is treated alike.
    card->Inventory = Make<ShortPlayerData::PlayerInventoryState>();
    if (const auto preset = player.PlayerInventory.ActivePreset())
        for (const Text& id : preset->Entities.OrEmpty()) {
            const auto item = Make<ShortPlayerData::PlayerInventoryState::InventoryEntryState>();
            item->TemplateId = id;
            item->Level = LevelOf(player, id);
            card->Inventory->InventoryState.Add(item);
        }
    card->Rackspot = Make<ShortPlayerData::PlayerRackspotState>();
    if (const auto rack = player.PlayerInventory.Rackspot())
        for (const Text& id : rack->Entities.OrEmpty()) {
            const auto ball = Make<ShortPlayerData::PlayerRackspotState::MatchBallState>();
            ball->BallTemplateId = id;
            ball->Level = LevelOf(player, id);
            card->Rackspot->BallsState.Add(ball);
        }
    return card;
}

}    // namespace Client::Network::Handler
