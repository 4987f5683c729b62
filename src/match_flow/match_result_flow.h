#pragma once

#include "core_loop/services.h"
#include "engine/scene/scene_object.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class MetaMenuObjectProvider;

/// Back in the menu: what the last match brought flies to the top bar, once a match. It hides by itself.
class MatchResultFlowController : public BaseController {
public:
    MatchResultFlowController(const Ref<Client::Services>& services, const Ref<MetaMenuObjectProvider>& objectProvider);
    ~MatchResultFlowController() override;

    /// Where the gains come from and where the followers go; the callback is called once, when all is shown.
    void Setup(SceneObject& start, SceneObject& followers, const Callback<>& onEnded);

    void OnWindowDidShow() override;

private:
    void CheckLastMatchResult();

    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
    Handle<SceneObject> _start, _followers;
    Callback<> _callback;
};

}    // namespace UISystem
