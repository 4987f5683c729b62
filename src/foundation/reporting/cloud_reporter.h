#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/object.h"

/// Sends each error line of the game to the developers' collector, one after another, so that they
/// arrive in order. What the collector does not take is lost; the game goes on.
class CloudReporter : public Object {
public:
    explicit CloudReporter(std::function<std::string()> playerId) : _playerId(std::move(playerId)) {}
    ~CloudReporter() override { StopListening(); }

    void Start();
    void Stop();

private:
    struct Log {
        std::string Condition;
        std::string StackTrace;
    };
    /// Filled on whatever thread wrote the line.
    struct Captured {
        std::mutex Mutex;
        std::vector<Log> Logs;
    };

    void StopListening();
    void Update();
    void SendNext();
    std::string MakeRecord(const Log& log) const;

    std::function<std::string()> _playerId;
    std::shared_ptr<Captured> _captured = std::make_shared<Captured>();
    std::deque<Log> _waiting;
    int _listener = 0;    // 0: stopped
    bool _isSending = false;
    bool _hasFailed = false;    // and said so
};
