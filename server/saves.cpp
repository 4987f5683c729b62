#include "server/saves.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <system_error>
#include <thread>
#include <vector>

#include "engine/core/log.h"

namespace Server {
namespace {

/// What has been renamed in the folder stays renamed.
void Settle(const std::string& folder) {
    const int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return;
    fsync(file);
    close(file);
}

/// The file bears both names until it is replaced. Without a file the other one stays.
void KeepAs(const std::string& path, const std::string& before) {
    const std::string link = before + ".new";
    unlink(link.c_str());
    if (::link(path.c_str(), link.c_str()) == 0) std::rename(link.c_str(), before.c_str());
}

}    // namespace

void Saves::Write(const Text& playerId, const std::string& path, std::string_view data, const std::string& before) {
    auto file = std::make_unique<Files::NewContent>(path, data, Files::Access::OwnerOnly);    // it may hold identities
    _waiting[path] = {*playerId, std::move(file), before};
}

std::set<std::string> Saves::Finish() {
    const auto waiting = std::exchange(_waiting, {});
    std::vector<std::pair<std::string, const Waiting*>> files;
    std::set<std::string> folders, failed;
    for (const auto& [path, file] : waiting) {
        files.emplace_back(path, &file);
        folders.insert(std::filesystem::path(path).parent_path());
    }

    std::atomic<std::size_t> next = 0;
    std::mutex mutex;
    const auto finish = [&] {
        for (std::size_t i = next++; i < files.size(); i = next++) {
            const auto& [path, file] = files[i];
            try {
                if (!file->Before.empty()) KeepAs(path, file->Before);
                file->File->Finish();
            } catch (const std::exception& error) {
                const std::lock_guard lock(mutex);
                LogError("server", "what ", file->PlayerId, " has done is not kept: ", error.what());
                failed.insert(file->PlayerId);
            }
        }
    };
    constexpr std::size_t MostAtOnce = 32;    // more do not make the disk any faster
    {
        std::vector<std::jthread> others;
        try {
            for (std::size_t i = 1; i < std::min(MostAtOnce, files.size()); ++i) others.emplace_back(finish);
        } catch (const std::system_error&) {    // the system gives no more threads; it takes longer, then
        }
        finish();
    }
    for (const std::string& folder : folders) Settle(folder);
    return failed;
}

}    // namespace Server
