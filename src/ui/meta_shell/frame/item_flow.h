#pragma once

#include "foundation/sound/sound_behaviour.h"
#include "gameplay/looks/visual_configs.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

class ItemFlowView : public BaseView {
public:
    ELEMENTS((Items, std::vector<Engine::Image>), (Sound, SoundBehaviour))
    void LayOut(SceneObject& root);

    Event<> OnFirstArrived, OnAllArrived;

    /// From one world position to the other. A sheet holds square pictures side by side and runs through `cycles`
    /// times.
    void Fly(Vector3 from, Vector3 to, const Ref<Picture>& sheet, int cycles);

    void Update() override;

private:
    Vector3 _from, _to;
    std::vector<Ref<Sprite>> _pictures;    // shown one after the other
    int _cycles = 1;
    float _time = -1;    // none fly
};

/// Lets coins, points or followers fly from one place of the screen to another. Its opener shows it, calls Play and
/// hides it when the flow has ended.
class ItemFlowController : public BaseController {
public:
    using FlowType = VisualItemFlowConfig::FlowType;

    Event<> OnFlowEnded;
    Event<> OnFlowFirstReachEnd;    // once each flight: the counter may start

    /// From the middle of the screen without a start.
    void Play(SceneObject* start, SceneObject* end, FlowType type, SoundTypes sound = SoundTypes::None);

    void OnWindowDidShow() override;

private:
    ItemFlowView& Shown() const { return LocalView<ItemFlowView>(); }
    void HandleFirst();
    void HandleEnd() { OnFlowEnded.Raise(); }

    Handle<SceneObject> _end;    // pops when the first arrives
};

}    // namespace UISystem
