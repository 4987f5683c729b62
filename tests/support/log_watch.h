#pragma once

#include <algorithm>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/log.h"

/// Collects what is written to the log while it lives.
class LogWatch {
public:
    LogWatch()
        : _number(Engine::AddLogListener([this](const Engine::LogEntry& entry) {
              std::lock_guard lock(_mutex);
              _entries.push_back(entry);
          })) {}
    ~LogWatch() { Engine::RemoveLogListener(_number); }
    LogWatch(const LogWatch&) = delete;

    std::vector<Engine::LogEntry> Entries() const {
        std::lock_guard lock(_mutex);
        return _entries;
    }
    int Count(Engine::LogKind kind) const {
        const auto entries = Entries();
        return static_cast<int>(
            std::count_if(entries.begin(), entries.end(), [&](const auto& e) { return e.Kind == kind; }));
    }
    int Count(const std::string& part) const {
        const auto entries = Entries();
        return static_cast<int>(std::count_if(
            entries.begin(), entries.end(), [&](const auto& e) { return e.Message.find(part) != std::string::npos; }));
    }

private:
    mutable std::mutex _mutex;
    std::vector<Engine::LogEntry> _entries;
    int _number;
};
