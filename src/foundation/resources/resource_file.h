#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/object.h"
#include "engine/core/text.h"

namespace Client {

/// A file out of an archive, read when it is asked.
class IResourceFile : public Object {
public:
    virtual std::string ReadAllBytes() const = 0;
    std::string ReadAllText() const { return ReadAllBytes(); }
};

/// Empty when it is gone.
class ResourceFile final : public IResourceFile {
public:
    explicit ResourceFile(std::string path) : _path(std::move(path)) {}
    std::string ReadAllBytes() const override;

private:
    const std::string _path;
};

/// One that can only be reached by its address. The game stands still while it is read.
class ResourceWebRequest final : public IResourceFile {
public:
    explicit ResourceWebRequest(std::string url);
    std::string ReadAllBytes() const override;

private:
    const std::string _url;
};

}    // namespace Client

/// The bytes of a named resource file, or none.
class IResourceContentProvider : public Object {
public:
    virtual std::optional<std::string> GetResourceBytes(const std::string& resourceName) const = 0;
};

/// Folds the files that matter for a fair match into one hash.
class ResourceChecker final : public Object {
public:
    static inline std::vector<std::string> ControlFiles;    // none yet

    explicit ResourceChecker(Ref<IResourceContentProvider> provider) : _provider(std::move(provider)) {}

    Text ResourceHash;    // none until it has been refreshed
    bool RefreshHash();
    Text CalculateHash() const;    // none when a file is missing, or there are none

private:
    const Ref<IResourceContentProvider> _provider;
};
