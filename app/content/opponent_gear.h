#pragma once

namespace Server {
class World;
}
namespace Shared::Messages::ReplayRecording {
struct RecordedReplay;
}

/// Gives a recorded opponent what players of his room own: his card, his balls and every throw made with them.
void DressForRoom(const Server::World& world, Shared::Messages::ReplayRecording::RecordedReplay& recorded);
