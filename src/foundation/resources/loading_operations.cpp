/*
 * Carries out the loads that the operation queue steps through: JSON documents and single bundle
 * or archive files. A document with a copy name asks for its hash first and then reads the copy or
 * downloads; one without goes straight to the download. A file moves from source to source, one
 * per pass, until one of them has it. A download ends in the cache and not in Finish, so the file
 * is always picked up from there. An exception that leaves Update reaches the queue, which logs it
 * and cancels the operation.
 */
#include "foundation/resources/loading_operations.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/platform/web_request.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/time.h"
#include "foundation/files/persistent_data_path.h"
#include "foundation/resources/resource_files_cache.h"

namespace AssetBundles::Operations {

std::shared_ptr<WebCall> PatientDownload::Poll(const std::string& url) {
    if (!_call) {
        // The delay runs from the sending of the last request, not from its end. One sent at 10 s
        // that fails at 12 s is repeated after 13 s; had it failed at 20 s, the next Poll would
        // send at once.
        if (_lastTryTime && Time::RealNow() - *_lastTryTime <= DOWNLOAD_TRY_DELAY) return nullptr;
        _lastTryTime = Time::RealNow();
        _call = Engine::Send(WebRequest::Get(url));
    }
    return _call->IsDone() ? std::exchange(_call, nullptr) : nullptr;
}

// ---------------------------------------------------------------- documents

DocumentLoadOperation::DocumentLoadOperation(std::string url, Origin origin, std::string copyName)
    : _url(std::move(url)),
      _copyName(std::move(copyName)),
      _origin(origin),
      _stage(_copyName.empty() ? Stage::DownloadRemote : Stage::DownloadHash) {}

// Of use only with a copy name. A document without one starts at DownloadRemote and does not get
// to the stages that read this path.
std::string DocumentLoadOperation::CopyPath() const {
    return PersistentDataPath::persistentDataPath().OrEmpty() + "/" + _copyName;
}

void DocumentLoadOperation::Update() {
    if (_stage == Stage::DownloadDisk) return ReadCopy();
    const auto call = _download.Poll(_stage == Stage::DownloadHash ? _url + ".hash" : _url);
    if (!call) return;
    if (!call->IsSuccess()) return HandleFailure(call->Error());
    if (_stage == Stage::DownloadHash) {
        _remoteHash = call->Body();
        _stage = HasCurrentCopy() ? Stage::DownloadDisk : Stage::DownloadRemote;
        return;
    }
    // When Parse throws, the queue cancels the load, and the copy on disk is still the old one
    // because saving comes after.
    Parse(call->Body());
    if (!_copyName.empty()) SaveCopy(call->Body());
    Finish();
}

bool DocumentLoadOperation::HasCurrentCopy() const {
    try {
        // A missing hash file gives an empty optional, which is unequal to every string, even to
        // an empty hash.
        return Files::Read(CopyPath() + ".hash") == _remoteHash;
    } catch (const std::exception& error) {
        LogError("resources", "it is not known how old the copy of ", _copyName, " is: ", error.what());
        return false;
    }
}

// The hash goes last, so a write that breaks off leaves the old hash, and the next comparison with
// the new one fails as it should.
void DocumentLoadOperation::SaveCopy(const std::string& json) const {
    try {
        Files::Write(CopyPath(), json);
        Files::Write(CopyPath() + ".hash", _remoteHash);
    } catch (const std::exception& error) {
        LogError("resources", _copyName, " cannot be kept and is fetched again next time: ", error.what());
    }
}

void DocumentLoadOperation::ReadCopy() {
    try {
        const std::optional<std::string> copy = Files::Read(CopyPath());
        if (!copy) throw Error("it is missing");
        Parse(*copy);
        Finish();
    } catch (const std::exception& error) {
        LogError("resources", "the copy of ", _copyName, " is of no use and is fetched anew: ", error.what());
        _stage = Stage::DownloadRemote;
    }
}

// With a package the failures come to an end: no hash leads to the copy, a useless copy to the
// document itself, and a failure there to Cancel. With a server the stage stays, so the same url
// is polled again.
void DocumentLoadOperation::HandleFailure(const std::string& error) {
    LogError("resources", ToString(), ": ", error);
    if (_origin == Origin::Server) return;    // asked again
    if (_stage == Stage::DownloadHash)
        _stage = Stage::DownloadDisk;
    else
        Cancel();
}

// ---------------------------------------------------------------- files

std::string ResourceFileLoadOperation::ToString() const { return Join("load of ", _file.Name, " (", _source, ")"); }

void ResourceFileLoadOperation::Update() {
    switch (_source) {
        case SourceType::Local:
        case SourceType::Startup:
            return TakeFromPackage();
        case SourceType::Cached:
            return TakeFromCache();
        case SourceType::Remote:
            return Download();
    }
}

/// The files of the package lie open in the content folder, so there is nothing to read now.
void ResourceFileLoadOperation::TakeFromPackage() {
    if (std::filesystem::is_regular_file(_file.PackagePath)) {
        ResourceFilesCache::DeleteItem(_file.Name, _file.Type);    // the shipped one counts
        return Finish();
    }
    LogError("resources", _file.Name, " is missing in the game's package");
    // Local has no other place to look. A Startup file may still be in the cache or on the server.
    if (_source == SourceType::Local) return Cancel();
    // The source is also the priority, so it falls from 102 to 101 here while the queue still
    // holds the operation under 102. StopOperation allows for that.
    _source = SourceType::Cached;
}

void ResourceFileLoadOperation::TakeFromCache() {
    // The hash is part of the question, so a cached file of another version is fetched anew.
    if (!ResourceFilesCache::IsResourceItemCached(_file.Name, _file.Type, _file.Hash)) {
        _source = SourceType::Remote;
        return;
    }
    if (_file.Type == ResourceFileType::AssetBundle)
        Engine::AddContentFolder(ResourceFilesCache::FolderOf(_file.Name, _file.Type));
    Finish();
}

// Does not finish by itself. After a failed request, or when the cache does not take the file, the
// source stays Remote and the next passes ask again. Otherwise the next pass goes through
// TakeFromCache, which also adds the folder of a bundle.
void ResourceFileLoadOperation::Download() {
    const auto call = _download.Poll(_file.RemoteUrl);
    if (!call) return;
    if (!call->IsSuccess())
        LogError("resources", "Download of ", _file.Name, " failed: ", call->Error());
    else if (ResourceFilesCache::AddItem(_file.Name, _file.Type, _file.Hash, call->Body()))
        _source = SourceType::Cached;
}

}    // namespace AssetBundles::Operations
