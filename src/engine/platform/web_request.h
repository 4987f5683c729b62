#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/task.h"

namespace Engine {

struct FormPart {
    std::string Name;
    std::string Data;
    std::string FileName;    // empty: a plain field
};

struct WebRequest {
    std::string Url;    // http, https, or file for what lies in the game's package
    std::string Method = "GET";
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;
    double TimeoutSeconds = 0;    // for the whole exchange; 0 waits as long as it takes

    static WebRequest Get(std::string url, double timeoutSeconds = 0);
    static WebRequest Post(std::string url, std::string body, std::string contentType);
    static WebRequest PostForm(std::string url, const std::vector<FormPart>& parts);    // multipart/form-data
};

enum class WebResult { InProgress, Success, NetworkError, HttpError };
const char* NameOf(WebResult result);

/// A request under way. Any thread may ask; the answer stands still from the moment it is done.
class WebCall {
public:
    bool IsDone() const { return _isDone.load(std::memory_order_acquire); }
    float Progress() const { return _progress.load(std::memory_order_relaxed); }    // of the answer, 0…1

    WebResult Result() const { return IsDone() ? _result : WebResult::InProgress; }
    bool IsSuccess() const { return Result() == WebResult::Success; }
    int Status() const { return IsDone() ? _status : 0; }    // HTTP's, 0 when no answer came
    std::string Error() const { return IsDone() ? _error : std::string(); }
    std::string Body() const { return IsDone() ? _body : std::string(); }

    /// The call ends as soon as may be, with a network error.
    void Cancel() { _isCancelled = true; }

private:
    friend class WebExchange;

    std::atomic<bool> _isDone = false;
    std::atomic<bool> _isCancelled = false;
    std::atomic<float> _progress = 0;
    WebResult _result = WebResult::InProgress;    // written by the network thread before _isDone
    int _status = 0;
    std::string _error;
    std::string _body;
};

/// Sends the request and returns at once. `onDone` runs later on the main thread. The call may be
/// dropped; the request goes on.
std::shared_ptr<WebCall> Send(WebRequest request, std::function<void(const WebCall&)> onDone = {});
/// The same for a task that waits for the answer. It never fails: the call says how it went.
Task<std::shared_ptr<WebCall>> Ask(WebRequest request);

}    // namespace Engine

using Engine::WebCall;
using Engine::WebRequest;
using Engine::WebResult;
