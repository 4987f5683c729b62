#pragma once

#include <map>
#include <string>
#include <vector>

#include "core_loop/states/core_loop_state.h"
#include "engine/core/task.h"
#include "engine/scene/scene.h"
#include "foundation/quality/level_of_quality.h"

class CloudReporter;
class TransferUi;

namespace Client {
class MetaNetworkTask;
}
namespace Shared::Messages {
struct AuthMessageResponse;
}
namespace UISystem {
class BaseAlertWindowController;
class ReconnectWindowController;
}    // namespace UISystem

namespace Client::CoreLoop {

/// The spine of the client: makes all services in their order, and leads from the start through sign-in and loading
/// to the menu, into the matches and back. A lost connection leads to the sign-in from everywhere.
class CoreLoopStateMachine final : public FiniteStateMachine<CoreLoopState> {
public:
    CoreLoopStateMachine();

    const Ref<Client::Services>& Services() const { return _services; }

    Event<> OnInitializationEnded;
    Event<const std::string&> OnScenelWasLoaded;    // its root objects can be found by now
    std::string CurrentSceneName;                   // loaded last

    Handle<::TransferUi> TransferUi;    // covers the screen while scenes change; set by the first state
    Ref<::CloudReporter> CloudReporter;
    bool IsFirstLoad = true;                      // until the menu has been left once
    bool IsMatchLeft = false;                     // while the line was gone: the server has yet to hear of it
    BindType<bool> IsNoSpaceForChestWasShowed;    // the player is told once a run

    void SwitchState(CoreLoopState nextStateType, bool force = false) override;
    void SetStartState(CoreLoopState startState) override;

    /// The first object of that class that a loaded scene names, or none.
    template <class T>
    Ref<T> GetCastedRootObject() const {
        for (const auto& [scene, objects] : _rootObjects)
            for (const Handle<Object>& object : objects)
                if (const Ref<T> found = object.Lock().template As<T>()) return found;
        return nullptr;
    }

    /// Whatever goes wrong on the way into a match or in it: the player comes back to the menu, and nobody sends him
    /// into the same match again.
    void GiveUpMatch(const std::string& why);

    bool IsRefused() const;
    /// The window that says so lies over everything until the server is there again.
    void OnUnstableConnection(bool isUnstable);
    void LinkToStore() const;    // the game's page in the store

    void OnQualityNeedChange(Quality::LevelOfQuality level);    // as many frames a second as it is worth

    // What MonoCoreLoop passes on.
    void Update(float deltaTime);
    void FixedUpdate(float deltaTime);
    void OnApplicationPause(bool isPaused);
    void Quit();
    void HandleSceneLoaded(const Ref<Scene>& scene, LoadMode mode);
    void HandleSceneUnloaded(const Ref<Scene>& scene);

private:
    void SwitchStateWith(CoreLoopState nextStateType, const Parameters& parameters, bool force) override;
    void CacheState();
    void LeaveFor(CoreLoopState next);
    void HandleStateWillChange(CoreLoopState before, CoreLoopState next);
    void MakeNetwork();
    void MakeModules();

    void OnDisconnect();
    void OnReconnect();
    Task<> LookForMaintenance();
    void ClientVersionOutdated();
    void ClientCouldNotBeConnected(const std::string& reason, const std::string& playerId);
    void ShowRefusal(const Ref<UISystem::BaseAlertWindowController>& alert);
    void HandleLogin(const Ref<Shared::Messages::AuthMessageResponse>& response);
    void OnDebugModeUpdated();

    const Ref<Client::Services> _services = Make<Client::Services>();
    Ref<MetaNetworkTask> _metaNetworkTask;
    Ref<UISystem::ReconnectWindowController> _reconnectWindow;
    Ref<UISystem::BaseAlertWindowController> _refusal;                  // why the server does not let the player in
    std::map<std::string, std::vector<Handle<Object>>> _rootObjects;    // by scene
    Ref<IState<CoreLoopState>> _shownState;                             // whose frames run
    Task<> _looking;                                                    // for maintenance
    Task<> _leaving;                                                    // a deleted account
    std::string _matchFault;                                            // why the match that was entered cannot go on
    float _failingSeconds = 0;                                          // of the match, without a good frame
    bool _isQuitting = false;
};

/// The game: carries the state machine through all scenes.
class MonoCoreLoop : public Component {
public:
    /// Starts the game; the first scene is loaded by whoever calls.
    static Ref<MonoCoreLoop> CreateCoreLoop();

    const Ref<CoreLoopStateMachine>& StateMachine() const { return _coreLoopSM; }

    void Update() override;
    void FixedUpdate() override;
    void OnApplicationPause(bool isPaused) override;
    void OnApplicationQuit() override;

private:
    void Init();

    Ref<CoreLoopStateMachine> _coreLoopSM;
};

}    // namespace Client::CoreLoop
