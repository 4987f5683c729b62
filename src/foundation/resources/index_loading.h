#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/json.h"
#include "foundation/resources/asset_bundles_owner.h"

namespace Engine {
class WebCall;
}

namespace AssetBundles::Operations {

/// Asks for a file, and again after a failure, but no sooner than 3 s after the last attempt began.
class PatientDownload {
public:
    /// The answer, once; null while it is on its way or its time has not come.
    std::shared_ptr<Engine::WebCall> Poll(const std::string& url, double now);
    float Progress() const;    // of the one on its way

private:
    std::shared_ptr<Engine::WebCall> _call;
    std::optional<double> _lastTryTime;
};

/// Brings the list of all bundles. One from a server that is damaged or empty is asked for again; the package stays as
/// it is.
class AssetBundleManifestLoadOperation final : public AssetBundlesManagerOperation {
public:
    explicit AssetBundleManifestLoadOperation(IAssetBundlesOwner& owner)
        : AssetBundlesManagerOperation(owner, Paths::GetPlatformName().OrEmpty()) {}

private:
    void Step() override;

    PatientDownload _remoteDownload;
};

/// Reads a document. It is kept in the data folder beside the hash it was published with, and is only fetched again
/// when the published hash has changed.
class DocumentLoadOperation : public AssetBundlesManagerOperation {
public:
    DocumentLoadOperation(IAssetBundlesOwner& owner, std::string url, std::string name);

protected:
    virtual void Parse(const std::string& json) = 0;
    virtual void OnResultLoaded() { Finish(); }

private:
    ENUM_MEMBER(StageT, std::int32_t, DownloadHash, DownloadDisk, DownloadRemote)

    void Step() override;
    void ReadCopy();
    Text ReadLocalHash() const;
    void SaveToLocal(const std::string& hash, const std::string& content) const;
    std::string HandleFailure(const std::string& error);    // gives the status to show
    std::string LocalPath() const;

    const std::string _url, _hashUrl;
    StageT _stage = StageT::DownloadHash;
    PatientDownload _remoteDownload;
    std::string _remoteHash;
};

template <class T>
class AssetFromJSONLoadOperation : public DocumentLoadOperation {
public:
    using DocumentLoadOperation::DocumentLoadOperation;

    Ref<T> Result;    // none when it could not be read

private:
    void Parse(const std::string& json) override { Result = Engine::FromJson<T>(json, Engine::UnknownKeys::Skip); }
};

/// Joins what three documents tell of the content, and hands it to the owner.
class AssetBundlesRuntimeInfoLoadOperation final : public AssetFromJSONLoadOperation<RuntimeAssetBundlesInfo> {
public:
    /// Schedules the loads of the two others.
    explicit AssetBundlesRuntimeInfoLoadOperation(IAssetBundlesOwner& owner);

private:
    void OnResultLoaded() override;

    Ref<AssetFromJSONLoadOperation<BundleInfoIndex>> _bundleInfoIndexLoadOperation;
    Ref<AssetFromJSONLoadOperation<ArchivesInfo>> _archivesInfoIndexLoadOperation;
};

/// Reads which files the package brings, for a game whose content comes from a server.
class StartupResourceFilesInfoLoadOperation final : public AssetBundlesManagerOperation {
public:
    explicit StartupResourceFilesInfoLoadOperation(IAssetBundlesOwner& owner);

private:
    void Step() override;

    std::shared_ptr<Engine::WebCall> _www;
};

}    // namespace AssetBundles::Operations
