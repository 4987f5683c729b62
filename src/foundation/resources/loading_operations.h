#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/json.h"
#include "foundation/resources/operation.h"
#include "foundation/resources/resource_index.h"

namespace Engine {
class WebCall;
}

/// What the bundle manager's queue carries on.
namespace AssetBundles::Operations {

/// Asks for a file, and again after a failure, but never sooner than 3 s after the last time.
class PatientDownload {
public:
    static constexpr double DOWNLOAD_TRY_DELAY = 3;    // real seconds

    /// The answer, once; null while it is on its way or its time has not come.
    std::shared_ptr<Engine::WebCall> Poll(const std::string& url);

private:
    std::shared_ptr<Engine::WebCall> _call;
    std::optional<double> _lastTryTime;
};

/// Where a document comes from. The package is not asked twice: what is damaged there stays so.
enum class Origin { Package, Server };

/// Reads a document. With a copy name it is kept in the data folder beside the hash it was published with, and is only
/// fetched again when the published hash has changed.
class DocumentLoadOperation : public Client::Operation {
public:
    DocumentLoadOperation(std::string url, Origin origin, std::string copyName);
    std::string ToString() const override { return "load of " + _url; }

protected:
    void Update() override;
    virtual void Parse(const std::string& json) = 0;

private:
    enum class Stage { DownloadHash, DownloadDisk, DownloadRemote };

    void ReadCopy();
    void SaveCopy(const std::string& json) const;
    bool HasCurrentCopy() const;
    void HandleFailure(const std::string& error);
    std::string CopyPath() const;

    const std::string _url, _copyName;
    const Origin _origin;
    Stage _stage;
    PatientDownload _download;
    std::string _remoteHash;
};

template <class T>
class AssetFromJSONLoadOperation final : public DocumentLoadOperation {
public:
    using DocumentLoadOperation::DocumentLoadOperation;

    Ref<T> Result;    // none when it could not be read

private:
    void Parse(const std::string& json) override { Result = Engine::FromJson<T>(json, Engine::UnknownKeys::Skip); }
};

/// Brings one bundle or archive within reach: as part of the package, from the cache, or from the server.
class ResourceFileLoadOperation final : public Client::Operation {
public:
    ENUM_MEMBER(SourceType, std::int32_t, Remote = 100, Cached, Startup, Local)

    struct File {
        std::string Name;
        ResourceFileType Type;
        std::string Hash;
        std::string PackagePath, RemoteUrl;
    };
    ResourceFileLoadOperation(File file, SourceType source) : _file(std::move(file)), _source(source) {}

    const File& Item() const { return _file; }
    std::int32_t Priority() const override { return static_cast<std::int32_t>(_source); }
    std::string ToString() const override;

private:
    void Update() override;
    void TakeFromPackage();
    void TakeFromCache();
    void Download();

    const File _file;
    SourceType _source;
    PatientDownload _download;
};

}    // namespace AssetBundles::Operations
