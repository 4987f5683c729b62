#include "server/saves.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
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

}    // namespace

void Saves::Write(const Text& playerId, const std::string& path, std::string_view data) {
    auto file = std::make_unique<Files::NewContent>(path, data, Files::Access::OwnerOnly);    // it may hold identities
    _waiting[path] = {*playerId, std::move(file)};
}

std::set<std::string> Saves::Finish() {
    const auto waiting = std::exchange(_waiting, {});
    std::vector<const Waiting*> files;
    std::set<std::string> folders, failed;
    for (const auto& [path, file] : waiting) {
        files.push_back(&file);
        folders.insert(std::filesystem::path(path).parent_path());
    }

    std::atomic<std::size_t> next = 0;
    std::mutex mutex;
    const auto finish = [&] {
        for (std::size_t i = next++; i < files.size(); i = next++) {
            try {
                files[i]->File->Finish();
            } catch (const std::exception& error) {
                const std::lock_guard lock(mutex);
                LogError("server", "what ", files[i]->PlayerId, " has done is not kept: ", error.what());
                failed.insert(files[i]->PlayerId);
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
