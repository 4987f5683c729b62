#pragma once

#include <optional>
#include <vector>

#include "engine/scene/scene_object.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Client {
class PlayerData;
}
namespace Shared::Messages {
struct MatchCompleted;
}

namespace UISystem {

class ItemFlowController;
struct MetaMenuObjectProvider;

/// Only keeps the taps away.
class MatchResultFlowView : public BaseView {
public:
    void LayOut(SceneObject& root);
};

/// Back in the menu: what the last match brought flies to the top bar, once a match. It hides by itself.
class MatchResultFlowController : public BaseController {
public:
    MatchResultFlowController(const Ref<Client::PlayerData>& player, const Ref<MetaMenuObjectProvider>& objectProvider);
    ~MatchResultFlowController() override;

    /// Where the gains come from and where the followers go; the callback is called once, when all is shown.
    void Setup(SceneObject& start, SceneObject& followers, const Callback<>& onEnded);

    void OnWindowDidShow() override;

private:
    enum class Gain { Followers, Rating, Silver };

    void CheckLastMatchResult();
    std::vector<Gain> GainsOfLastMatch();    // not shown yet
    void ShowNext();
    void CountArrived();

    const Ref<Client::PlayerData> _player;
    const Ref<MetaMenuObjectProvider> _objectProvider;
    const Ref<ItemFlowController> _flow;
    Handle<SceneObject> _start, _followers;
    Callback<> _callback;
    std::vector<Gain> _gains;    // still to come, the next one last
    std::optional<Gain> _flying;
};

}    // namespace UISystem
