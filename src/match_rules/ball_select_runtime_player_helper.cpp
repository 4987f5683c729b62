#include "match_rules/ball_select_runtime_player_helper.h"

#include <algorithm>

namespace Kesh::Match {

using namespace Shared::Messages::Models;

void BallSelectRuntimePlayerHelper::Setup(const Text& playerId, PlayerBalls playersData) {
    PlayerID = playerId;
    PlayersData = std::move(playersData);
}

Ref<PlayerBallsData> BallSelectRuntimePlayerHelper::GetDataForID(const Text& playerID) const {
    const auto found = std::find_if(PlayersData.begin(), PlayersData.end(),
                                    [&](const Ref<PlayerBallsData>& player) { return player->PlayerID == playerID; });
    return found == PlayersData.end() ? nullptr : *found;
}

std::vector<Text> BallSelectRuntimePlayerHelper::GetBallsForThrow(const Text& forPlayerId) const {
    const auto& rack = GetDataForID(forPlayerId)->State;
    if (rack.Count() < THROW_BALL_COUNT) return {};

    std::vector<Text> offer;
    for (std::size_t i = 0; i < THROW_BALL_COUNT; ++i) offer.push_back(rack[i]->BallTemplateId);
    return offer;
}

void BallSelectRuntimePlayerHelper::BallSelected(const Text& forPlayerId, const Text& ballID) {
    if (ballID.IsBlank()) return;

    const auto offer = GetBallsForThrow(forPlayerId);
    const auto thrown = std::find(offer.begin(), offer.end(), ballID);
    if (thrown == offer.end()) return;

    auto& rack = GetDataForID(forPlayerId)->State.Items();
    if (rack.back()->BallTemplateId == ballID) return;
    const auto place = rack.begin() + (thrown - offer.begin());
    std::rotate(place, place + 1, rack.end());
}

}    // namespace Kesh::Match
