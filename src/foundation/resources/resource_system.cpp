#include "foundation/resources/resource_system.h"

#include "engine/scene/runtime.h"
#include "foundation/logging/logger.h"
#include "foundation/resources/asset_bundles_manager.h"
#include "foundation/scheduling/director.h"

namespace Client {
namespace {

constexpr float UpdateInterval = 0.1f;    // seconds

/// Ends with the running game.
struct Holder : Object {
    Ref<ResourceSystem> System;
};

bool IsInBundles(std::string_view assetName) { return assetName.starts_with("Assets"); }

/// Done when the ball has come.
class BundleBallLoadOperation final : public Operation {
public:
    BundleBallLoadOperation(Ref<AssetBundles::AssetBundlesManager> bundles, std::string name)
        : _bundles(std::move(bundles)), _name(std::move(name)) {}

private:
    void Update() override {
        if (_bundles->IsBundleBallAvailable(_name)) return Finish();
        if (!std::exchange(_isAskedFor, true)) _bundles->LoadBundleBall(_name);
    }

    const Ref<AssetBundles::AssetBundlesManager> _bundles;
    const std::string _name;
    bool _isAskedFor = false;
};

}    // namespace

void ResourceSystem::Initialize() {
    Ref<ResourceSystem>& system = Engine::Runtime::Current().Part<Holder>().System;
    if (!system) system = Make<ResourceSystem>();
}

void ResourceSystem::Initialize(std::string_view URL) {
    if (Engine::Runtime::Current().Part<Holder>().System) return;
    Initialize();
    Logger::Global().LogInfo("ResourceSystem.Initialize: url: {0}", URL);
    const Ref<ResourceSystem> system = Instance();
    system->_bundles = Make<AssetBundles::AssetBundlesManager>(URL);
    system->_bundles->Initialize();
    Director::Instance().GlobalScheduler().ScheduleUpdate(Bind<&ResourceSystem::Update>(system), UpdateInterval);
}

Ref<ResourceSystem> ResourceSystem::Instance() {
    const auto system = Engine::Runtime::IsRunning() ? Engine::Runtime::Current().Part<Holder>().System : nullptr;
    if (!system) Logger::Global().LogError("Call ResourceSystem.Initialize(...) before using it");
    return system;
}

bool ResourceSystem::IsReady() const { return !_bundles || _bundles->IsReady(); }

bool ResourceSystem::CheckReady() const {
    if (!IsReady()) Logger::Global().LogError("ResourceSystem is not ready yet");
    return IsReady();
}

Text ResourceSystem::Version() const { return _bundles && IsReady() ? Text(_bundles->Version()) : nullptr; }

BundlesLoadingProgress ResourceSystem::LoadingProgress() const {
    return _bundles && IsReady() ? _bundles->LoadingProgress() : BundlesLoadingProgress{};
}

void ResourceSystem::LoadBundleBall(const std::string& name, const Callback<>& action) {
    if (!CheckReady()) return;
    if (!_bundles) return action();
    const auto load = Make<BundleBallLoadOperation>(_bundles, name);
    load->OnComplete.Attach(Bind(load.Get(), [action](Operation&) { action(); }));
    _operationQueue.AddOperation(load);
}
void ResourceSystem::LoadAllBundles(const Callback<>& action) {
    LoadBundleBall(AssetBundles::BundleBallIndex::FULL_GAME_BALL_NAME, action);
}

bool ResourceSystem::MayLoad(std::string_view assetName) const {
    if (!CheckReady() || assetName.empty()) return false;
    return !_bundles || !IsInBundles(assetName) || _bundles->IsInMemory(assetName);
}

std::optional<std::string> ResourceSystem::LoadResourceFile(const std::string& fileName) const {
    return CheckReady() && _bundles ? _bundles->LoadResourceFile(fileName) : std::nullopt;
}

}    // namespace Client
