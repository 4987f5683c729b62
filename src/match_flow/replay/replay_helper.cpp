#include "match_flow/replay/replay_helper.h"

#include "engine/platform/files.h"
#include "engine/scene/data_asset.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/replay_turn_data.h"
#include "network/handlers/network_layer.h"

namespace Game {

using Shared::Messages::ReplayRecording::RecordedReplay;

Ref<RecordedReplay> ReplayHelper::LoadRecordedReplay(const std::string& path) {
    auto packed = Files::Read(path);
    if (!packed) packed = Files::Read(ContentPath(path + ".bytes"));
    if (!packed) return nullptr;
    const std::span bytes(reinterpret_cast<const std::uint8_t*>(packed->data()), packed->size());
    return Client::Network::Handler::NetworkLayer::SerializerInstance()->Decompress<RecordedReplay>(bytes);
}

}    // namespace Game
