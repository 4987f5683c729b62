#pragma once

#include <string>

#include "engine/bundles/asset_bundle.h"
#include "engine/core/task.h"
#include "engine/scene/delay.h"
#include "foundation/resources/operation.h"

namespace Client {

/// An asset on its way. A routine waits while `keepWaiting` holds; a task awaits it: co_await operation. One that does
/// not exist gives none at once.
template <class T>
class ObjectLoadOperation : public ::Object {
public:
    bool keepWaiting() const { return !isDone(); }
    virtual Ref<T> Object() const = 0;    // none until done, or when there is no such asset
    virtual bool isDone() const = 0;
    virtual float progress() const = 0;    // 0…1
    virtual const Task<Ref<T>>& Loading() const = 0;
};

template <class T>
auto operator co_await(const Ref<ObjectLoadOperation<T>>& operation) {
    const Task<Ref<T>> loading = operation ? operation->Loading() : Task<Ref<T>>::Done();
    return loading.operator co_await();
}

/// What both forms do with the request that they begin with.
template <class T>
class LoadingInNextFrame : public ObjectLoadOperation<T> {
public:
    Ref<T> Object() const override { return _request.IsDone() ? _request.Value() : nullptr; }
    bool isDone() const override { return _request.IsDone(); }
    float progress() const override { return _request.IsDone() ? 1.0f : 0.0f; }
    const Task<Ref<T>>& Loading() const override { return _request; }

protected:
    explicit LoadingInNextFrame(Task<Ref<T>> request) : _request(std::move(request)) {}

private:
    const Task<Ref<T>> _request;
};

/// From what the program itself brings, and what lies beside it.
template <class T>
class LoadAssetFromResourcesOperation final : public LoadingInNextFrame<T> {
public:
    explicit LoadAssetFromResourcesOperation(std::string assetName)
        : LoadingInNextFrame<T>(Load(std::move(assetName))) {}

private:
    static Task<Ref<T>> Load(std::string assetName) {
        const Task<> nextFrame = Delay(0);
        co_await nextFrame;
        co_return Catalogue::Load<T>(assetName);
    }
};

}    // namespace Client

namespace AssetBundles::Operations {

template <class T>
class LoadAssetFromBundleOperation final : public Client::LoadingInNextFrame<T> {
public:
    LoadAssetFromBundleOperation(Ref<AssetBundle> bundle, std::string assetName)
        : Client::LoadingInNextFrame<T>(Load(std::move(bundle), std::move(assetName))) {}

private:
    static Task<Ref<T>> Load(Ref<AssetBundle> bundle, std::string assetName) {
        const Task<> nextFrame = Delay(0);
        co_await nextFrame;
        co_return bundle->LoadAsset<T>(assetName);
    }
};

}    // namespace AssetBundles::Operations

namespace AssetBundles {

/// Loads assets out of the bundle that holds each.
class AssetsOfBundles {
public:
    /// None when it is in no bundle or its bundle is not in memory, which the log tells.
    template <class T>
    Ref<T> LoadAsset(const std::string& assetName) const {
        const Ref<AssetBundle> bundle = BundleOf(assetName);
        return bundle ? bundle->LoadAsset<T>(assetName) : nullptr;
    }
    template <class T>
    Ref<Client::ObjectLoadOperation<T>> LoadAssetAsync(const std::string& assetName) const {
        const Ref<AssetBundle> bundle = BundleOf(assetName);
        return bundle ? Make<Operations::LoadAssetFromBundleOperation<T>>(bundle, assetName) : nullptr;
    }
    virtual Ref<AssetBundle> BundleOf(const std::string& assetName) const = 0;

protected:
    ~AssetsOfBundles() = default;
};

}    // namespace AssetBundles
