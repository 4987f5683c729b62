/*
 * Sets the observable player state's starting values, before the server's data replaces them.
 */
#include "core_loop/player/player_data.h"

namespace Client {

DummyBallModel::DummyBallModel() {
    TemplateId.Set("");
    Mass.Set(1);
}

PlayerData::PlayerData() { PlayerId.Set("1"); }

}    // namespace Client
