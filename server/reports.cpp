#include "server/reports.h"

#include <filesystem>
#include <fstream>

namespace Server {

void Reports::AddEvent(const Ref<Kesh::Pylk::AnalyticEvents::IAnalyticEvent>& event) {
    constexpr std::size_t LongEnough = 64 << 10;
    _waiting += event->GetData() + "\n";
    if (_waiting.size() >= LongEnough) Flush();
}

void Reports::Flush() {
    constexpr std::uintmax_t Longest = 32 << 20;
    if (_waiting.empty()) return;
    std::error_code ignored;    // on a full disk the players come first
    const std::string path = _folder + "/throws.json";
    std::filesystem::create_directories(_folder, ignored);
    const std::uintmax_t length =
        std::filesystem::exists(path, ignored) ? std::filesystem::file_size(path, ignored) : 0;
    if (length > Longest) std::filesystem::rename(path, _folder + "/throws_before.json", ignored);
    std::ofstream(path, std::ios::app) << _waiting;
    _waiting.clear();
}

}    // namespace Server
