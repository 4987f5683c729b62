#include "engine/platform/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <set>

#include "engine/core/error.h"

namespace Engine {
namespace {

std::string DefaultFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::string(data) + "/bowling";
    if (const char* home = std::getenv("HOME"); home && *home) return std::string(home) + "/.local/share/bowling";
    return std::filesystem::temp_directory_path().string() + "/bowling";
}

std::string& Folder() {
    static std::string folder = DefaultFolder();
    return folder;
}

[[noreturn]] void ThrowSystemError(const char* what, int number) {
    throw Error(std::string(what) + ": " + std::strerror(number));
}

struct OpenFile {
    int Number;
    ~OpenFile() {
        if (Number >= 0) close(Number);
    }
};

void WriteAll(int file, std::string_view data) {
    while (!data.empty()) {
        const ssize_t written = write(file, data.data(), data.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) ThrowSystemError("the file cannot be written", errno);
        data.remove_prefix(static_cast<std::size_t>(written));
    }
    if (fsync(file) != 0) ThrowSystemError("the file cannot be written", errno);
}

void WriteNewFile(const std::string& path, std::string_view data, mode_t mode) {
    unlink(path.c_str());    // of an earlier process with the same number
    const OpenFile file{open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode)};
    if (file.Number < 0) ThrowSystemError("the file cannot be made", errno);
    WriteAll(file.Number, data);
}

/// "NAME.PROCESS-NUMBER.new", as Write names it.
bool IsUnfinished(const std::filesystem::path& file) {
    const std::string number = file.stem().extension().string();
    return file.extension() == ".new" && number.find('-') != number.npos &&
           number.find_first_not_of("0123456789-", 1) == number.npos;
}

/// Removes what processes have left that were killed while they wrote. Once for each folder.
void TidyUp(const std::filesystem::path& folder) {
    static std::mutex mutex;
    static std::set<std::filesystem::path> tidied;
    {
        const std::lock_guard lock(mutex);
        if (!tidied.insert(folder).second) return;
    }
    const auto longAgo = std::filesystem::file_time_type::clock::now() - std::chrono::minutes(1);
    std::error_code failure;
    for (std::filesystem::directory_iterator file(folder, failure), end; file != end; file.increment(failure)) {
        if (IsUnfinished(file->path()) && file->last_write_time(failure) < longAgo) unlink(file->path().c_str());
    }
}

}    // namespace

const std::string& PersistentFolder() { return Folder(); }
void SetPersistentFolder(std::string folder) { Folder() = std::move(folder); }

std::optional<std::string> Files::Read(const std::string& path) {
    const OpenFile file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.Number < 0) {
        if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
        ThrowSystemError("the file cannot be opened", errno);
    }

    struct stat facts {};
    std::string data;
    if (fstat(file.Number, &facts) == 0 && facts.st_size > 0) data.reserve(static_cast<std::size_t>(facts.st_size));
    char part[65536];
    for (;;) {
        const ssize_t count = read(file.Number, part, sizeof part);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) ThrowSystemError("the file cannot be read", errno);
        if (count == 0) return data;
        data.append(part, static_cast<std::size_t>(count));
    }
}

void Files::Write(const std::string& path, std::string_view data, Access access) {
    std::error_code failure;
    const std::filesystem::path folder = std::filesystem::path(path).parent_path();
    if (!folder.empty()) {
        std::filesystem::create_directories(folder, failure);
        TidyUp(folder);
    }

    static std::atomic<unsigned> number = 0;    // two threads may write the same file
    const std::string beside = path + "." + std::to_string(getpid()) + "-" + std::to_string(++number) + ".new";
    try {
        WriteNewFile(beside, data, access == Access::OwnerOnly ? 0600 : 0644);
        if (std::rename(beside.c_str(), path.c_str()) != 0) ThrowSystemError("the file cannot be replaced", errno);
    } catch (...) {
        unlink(beside.c_str());
        throw;
    }
}

}    // namespace Engine
