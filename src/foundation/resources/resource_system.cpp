/*
 * Owns the one ResourceSystem of the running game and routes its requests to the bundles provider
 * or to the built-in catalogue. Initialize chooses the provider, then Begin schedules Update,
 * which drives the queue in which ball and scene loads wait for their end. Requests made before
 * the content is ready give null, false or nothing. Destroy stops the updates before it lets the
 * provider go.
 */
#include "foundation/resources/resource_system.h"

#include <algorithm>

#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "foundation/logging/logger.h"
#include "foundation/scheduling/director.h"

namespace Client {
namespace {

constexpr float UpdateInterval = 0.1f;    // seconds

/// Ends with the running game.
struct Holder : Object {
    Ref<ResourceSystem> System;
};
// Returns the stored Ref itself, so that Initialize can assign through it. It is null until then.
Ref<ResourceSystem>& TheOne() { return Engine::Runtime::Current().Part<Holder>().System; }

class ResourceFileContentProvider final : public IResourceContentProvider {
public:
    std::optional<std::string> GetResourceBytes(const std::string& resourceName) const override {
        const Ref<IResourceFile> file = ResourceSystem::Instance()->LoadResourceFile(resourceName);
        // No file becomes no bytes, which makes ResourceChecker give no hash at all.
        return file ? std::optional(file->ReadAllBytes()) : std::nullopt;
    }
};

}    // namespace

/// Done when all these balls have come.
class BundleBallsLoadOperation final : public Operation {
public:
    BundleBallsLoadOperation(Ref<IBundlesProvider> provider, std::vector<std::string> balls)
        : _provider(std::move(provider)), _bundleBalls(std::move(balls)) {}

    // An empty list counts as done, so such an operation finishes on its first update.
    bool IsDone() const {
        return std::ranges::all_of(_bundleBalls,
                                   [&](const std::string& ball) { return _provider->IsBundleBallAvailable(ball); });
    }
    void Update() override {
        // Tested before asking, so nothing is requested when all balls are already there.
        if (IsDone()) return Finish();
        // The exchange gives back the old value: false on the first pass, which goes on to request
        // every ball, and true afterwards, when the operation only polls.
        if (std::exchange(_init, true)) return;
        for (const std::string& ball : _bundleBalls) _provider->LoadBundleBall(ball);
    }

private:
    const Ref<IBundlesProvider> _provider;
    const std::vector<std::string> _bundleBalls;
    bool _init = false;    // they have been asked for
};

// ---------------------------------------------------------------- beginning and end

void ResourceSystem::Initialize() {
    if (Exists()) return;
    TheOne() = Make<ResourceSystem>();
    // The provider must be set before Begin. IsReady dereferences it unchecked, and an atlas
    // request can arrive as soon as the late loader listens.
    TheOne()->_resourceProvider = Make<OpenContentProvider>();
    TheOne()->Begin();
}

void ResourceSystem::Initialize(std::string_view URL, bool reinit) {
    if (Exists() && !reinit) return;
    // The old system has to be unscheduled while it can still be reached here; the next line
    // replaces it.
    if (Exists()) TheOne()->Destroy();
    TheOne() = Make<ResourceSystem>();
    Logger::Global().LogInfo("ResourceSystem.Initialize: url: {0}", URL);
    TheOne()->_resourceProvider = Make<AssetBundlesResourceProvider>(URL);
    TheOne()->Begin();
}

void ResourceSystem::Begin() {
    _spriteAtlasLateLoader = Make<SpriteAtlasLateLoader>();
    _importantResourceHash = Make<ResourceChecker>(Make<ResourceFileContentProvider>());
    Director::Instance().GlobalScheduler().ScheduleUpdate(Bind<&ResourceSystem::Update>(this), UpdateInterval);
}

void ResourceSystem::Destroy() {
    // The binding must match the one given in Begin. Unscheduling comes first, so that no update
    // runs while the provider is being taken down.
    Director::Instance().GlobalScheduler().Unschedule(Bind<&ResourceSystem::Update>(this));
    _spriteAtlasLateLoader = nullptr;
    // Told to end explicitly, because queued ball loads hold references of their own and may keep
    // the provider alive after this one is dropped.
    _resourceProvider->Destroy();
    _resourceProvider = nullptr;
}

// IsRunning comes first because TheOne reaches into the current runtime.
bool ResourceSystem::Exists() { return Engine::Runtime::IsRunning() && TheOne(); }
Ref<ResourceSystem> ResourceSystem::Instance() {
    if (Exists()) return TheOne();
    Logger::Global().LogError("Call ResourceSystem.Initialize(...) before using it");
    return nullptr;
}
void ResourceSystem::RefreshImportantResourceHash() { Instance()->_importantResourceHash->RefreshHash(); }

bool ResourceSystem::CheckReady() const {
    if (!IsReady()) Logger::Global().LogError("ResourceSystem is not ready yet");
    return IsReady();
}

// ---------------------------------------------------------------- balls of bundles

Ref<Operation> ResourceSystem::LoadBundleBalls(const std::vector<std::string>& bundleBallNames, const Action& action) {
    // When not ready, nothing is queued and the action is dropped, not postponed.
    if (!CheckReady()) return nullptr;
    const auto load = Make<BundleBallsLoadOperation>(_resourceProvider, bundleBallNames);
    // Attached before the load is queued, so its completion cannot be missed.
    if (action) load->OnComplete.Attach(Bind(load.Get(), [action](Operation&) { action(); }));
    _operationQueue.AddOperation(load);
    return load;
}
Ref<Operation> ResourceSystem::LoadBundleBall(const std::string& bundleBallName, const Action& action) {
    return LoadBundleBalls(std::vector{bundleBallName}, action);
}
Ref<Operation> ResourceSystem::LoadAllBundles(const Action& action) {
    return LoadBundleBall(AssetBundles::BundleBallIndex::FULL_GAME_BALL_NAME, action);
}
bool ResourceSystem::AreAllBundlesAvailable() const {
    return IsBundleBallAvailable(AssetBundles::BundleBallIndex::FULL_GAME_BALL_NAME);
}
bool ResourceSystem::IsBundleBallAvailable(const std::string& bundleName) const {
    // Asks IsReady and not CheckReady, so polling early gives false without filling the log.
    return IsReady() && _resourceProvider->IsBundleBallAvailable(bundleName);
}

// ---------------------------------------------------------------- scenes

void ResourceSystem::LoadLevel(std::string_view levelName, bool additive) {
    if (CheckReady()) _resourceProvider->LoadLevel(levelName, additive);
}
Ref<SceneLoad> ResourceSystem::LoadLevelAsync(std::string_view levelName, bool additive) {
    if (!CheckReady()) return nullptr;
    const Ref<SceneLoad> load = _resourceProvider->LoadLevelAsync(levelName, additive);
    // The caller and the queue share one load. A null one is not wrapped, since the wrapper
    // dereferences it on each update.
    if (load) _operationQueue.AddOperation(Make<Utils::AsyncOperationWrapper>(load));
    return load;
}
void ResourceSystem::UnloadLevel(std::string_view levelName) {
    if (CheckReady()) _resourceProvider->UnloadLevel(levelName);
}

// ---------------------------------------------------------------- assets and files

/// Windows and other things that code builds come with the program, wherever their names say they lie.
bool ResourceSystem::IsInBundles(const std::string& assetName) const {
    // A name goes to the bundles only if it has the prefix, the provider is not open, and the
    // catalogue lacks it. So "Assets/A.prefab" counts as built in when the catalogue has it, and
    // "Fonts/A" always does.
    return assetName.starts_with("Assets") && !_resourceProvider->IsOpen() && !Catalogue::Load<Object>(assetName);
}

bool ResourceSystem::AssetExists(const std::string& assetName) const {
    if (!CheckReady()) return false;
    // Outside the bundles, data assets are tried as well when the catalogue has no object of that
    // name.
    return IsInBundles(assetName) ? _resourceProvider->AssetExists(assetName)
                                  : Catalogue::Load<Object>(assetName) || Engine::ReadDataAsset(assetName);
}

Ref<IResourceFile> ResourceSystem::LoadResourceFile(const std::string& fileName) const {
    // Readiness is checked first, so an empty name is refused silently only once the system is
    // ready.
    return CheckReady() && !fileName.empty() ? _resourceProvider->LoadResourceFile(fileName) : nullptr;
}

}    // namespace Client
