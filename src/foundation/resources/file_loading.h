#pragma once

#include <memory>
#include <string>

#include "foundation/resources/index_loading.h"

namespace Engine {
class AssetBundleRequest;
}

namespace AssetBundles::Operations {

/// Brings one archive into place: out of the package, the cache, or from a server. Its files are read on demand.
class ResourceFileLoadOperation : public AssetBundlesManagerOperation {
public:
    /// For the ball that needs it. None for a type that is not loaded.
    static Ref<ResourceFileLoadOperation> Create(IAssetBundlesOwner& owner, const std::string& resourceName,
                                                 const std::string& bundleBallName, ResourceFileType type);
    ResourceFileLoadOperation(IAssetBundlesOwner& owner, std::string resourceName, std::string bundleBallName,
                              ResourceFileType type);
    ~ResourceFileLoadOperation() override;

    ResourceFileType Type() const { return _type; }
    const std::string& BundleBallName() const { return _bundleBallName; }

    SourceType Source() const { return _source; }
    void SetSource(SourceType source);
    std::int32_t Priority() const override { return static_cast<std::int32_t>(_source); }
    std::string ToString() const override;

protected:
    void Step() override { _source == SourceType::Remote ? UpdateRemote() : UpdateLocal(); }
    virtual SourceType CalculateSource(bool forceRemote) const;    // when forced, what is shipped does not count
    virtual void UpdateLocal();
    virtual void UpdateRemote();

    void ReportFinished(float progress);
    void ReportFailed(float progress, const std::string& status);
    std::uint64_t SizeOf(float progress) const;
    bool IsShipped(const std::string& hash) const;

private:
    const ResourceFileType _type;
    const std::string _bundleBallName;
    SourceType _source = SourceType::Local;
    PatientDownload _remoteDownload;
};

/// Brings one bundle into memory.
class BundleLoadOperation final : public ResourceFileLoadOperation {
public:
    using ResourceFileLoadOperation::ResourceFileLoadOperation;
    ~BundleLoadOperation() override;

private:
    void Step() override;
    SourceType CalculateSource(bool forceRemote) const override;
    void UpdateLocal() override;
    void UpdateRemote() override;
    std::string Hash() const;

    std::unique_ptr<Engine::AssetBundleRequest> _request;    // of either kind
    double _lastDownloadTryTime = -DOWNLOAD_TRY_DELAY;       // real seconds
};

/// Done when all files of a ball are.
class BundleBallLoadOperation final : public AssetBundlesManagerOperation {
public:
    using AssetBundlesManagerOperation::AssetBundlesManagerOperation;
    std::int32_t Priority() const override { return 50; }
};

}    // namespace AssetBundles::Operations
