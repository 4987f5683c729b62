#include "ui/meta_shell/frame/item_flow.h"

namespace UISystem {

void ItemFlowController::Play(SceneObject*, SceneObject*, FlowType, SoundTypes) {}

}    // namespace UISystem
