#pragma once

#include "core_loop/presentation/visual_configs.h"
#include "foundation/sound/sound_types.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

/// Lets coins, points or followers fly from one place of the screen to another. Its opener shows it, calls Play and
/// hides it when the flow has ended.
class ItemFlowController : public BaseController {
public:
    using FlowType = VisualItemFlowConfig::FlowType;

    Event<> OnFlowEnded;
    Event<> OnFlowFirstReachEnd;    // once each time it is shown: the counter may start

    /// From the middle of the screen without a start.
    void Play(SceneObject* start, SceneObject* end, FlowType type, SoundTypes sound = SoundTypes::None);
};

}    // namespace UISystem
