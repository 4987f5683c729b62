#include "network/connection/client_connection.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/math/random.h"
#include "engine/platform/system.h"
#include "engine/platform/url.h"
#include "engine/platform/web_request.h"
#include "engine/scene/delay.h"
#include "match_rules/records/player_shared_model.h"

using namespace Shared::Messages;

namespace Network {
namespace {

constexpr int ReconnectMinMilliseconds = 1500;
constexpr int ReconnectMaxMilliseconds = 5000;
constexpr double QueryTimeoutSeconds = 5;    // and as much again for each failure before
constexpr float LongestLogin = 10;           // seconds, then it is tried anew

template <class... Parts>
void Log(const Parts&... parts) {
    LogInfo("connection", "<b>CL: ", parts..., "</b>");
}
template <class... Parts>
void LogFailure(const Parts&... parts) {
    LogError("connection", "<b><color=red>CL: ", parts..., "</color></b>");
}

/// "major.minor.build.revision"; the last two may be missing.
struct VersionNumber {
    int Major = 0, Minor = 0;
    int Build = -1;

    static VersionNumber Parse(const std::string& text) {
        int numbers[4] = {0, 0, -1, -1};
        int read = 0;
        const int count = std::sscanf(text.c_str(), "%d.%d%n.%d%n.%d%n", &numbers[0], &numbers[1], &read, &numbers[2],
                                      &read, &numbers[3], &read);
        if (count < 2 || static_cast<std::size_t>(read) != text.size()) throw Error("this is no version: " + text);
        return {numbers[0], numbers[1], numbers[2]};
    }
};

std::string VersionUrlOf(const std::string& endpoint) {
    const Url url = Url::Parse(endpoint);
    return (url.IsSecure() ? "https://" : "http://") + url.HostHeader() + "/api/versions";
}

/// Everything that means "the socket is gone" becomes one kind of failure.
std::exception_ptr Classify(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const SocketError& error) {
        return std::make_exception_ptr(UnexpectedDisconnectException(error.what()));
    } catch (const CancelledError& error) {
        return std::make_exception_ptr(UnexpectedDisconnectException(error.what()));
    } catch (...) {
        return failure;
    }
}

struct FailureFacts {
    ErrorType Code = ErrorType::UnknownException;
    bool IsDisconnect = false;
    std::string Text;
};
FailureFacts FactsOf(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const UnexpectedDisconnectException& error) {
        return {error.Error, true, error.what()};
    } catch (const SharedException& error) {
        return {error.Error, false, error.what()};
    } catch (const std::exception& error) {
        return {ErrorType::UnknownException, false, error.what()};
    }
}

}    // namespace

ClientConnection::ClientConnection(const std::string& endpoint, std::string version, Ref<ISerializer> serializer)
    : _transport(endpoint, std::move(serializer)), _version(std::move(version)), _versionUrl(VersionUrlOf(endpoint)) {}

Task<bool> ClientConnection::Connect(Connection::AuthRequest::Tokens authTokens) {
    if (_state != State::Disconnected) throw Error("Already connected");
    _firstLogin.emplace();
    const Task<bool> loggedIn = _firstLogin->Result();
    Run(std::move(authTokens));
    return loggedIn;
}

Task<> ClientConnection::Run(Connection::AuthRequest::Tokens authTokens) {
    while (!IsShutDown()) {
        std::exception_ptr failure;
        try {
            const Task<> serving = Serve(authTokens);
            co_await serving;
        } catch (...) {
            failure = Classify(std::current_exception());
        }
        if (IsShutDown()) co_return;
        const Task<> recovered = Recover(failure);
        co_await recovered;
    }
}

Task<> ClientConnection::Serve(Connection::AuthRequest::Tokens authTokens) {
    const Task<std::string> query = GetBestFitVersion();
    const std::string version = co_await query;
    if (IsShutDown()) co_return;

    const Task<> opened = _transport.Connect();
    co_await opened;
    if (IsShutDown()) {
        const Task<> closed = _transport.Close();
        co_await closed;
        co_return;
    }

    SetState(State::Auth);
    const Task<> authenticated = Authenticate(std::move(authTokens), version);
    co_await authenticated;
    if (IsShutDown()) co_return;

    SetState(State::Connected);
    OnLogin.Raise();
    _silentRetries = 0;
    _isBadNetwork = false;
    _firstLogin->Give(true);

    // Nobody answers here what was sent on an earlier socket.
    if (FailUnanswered(ErrorType::Disconnected)) OnAnswersLost.Raise();
    if (!TrySendNext() && _blockingRequest) Send(_blockingRequest);
    while (!IsShutDown()) {
        const Task<MessageRef> receiving = _transport.Receive();
        Accept(co_await receiving);
        TrySendNext();
    }
}

Task<std::string> ClientConnection::GetBestFitVersion() {
    Log("Query for server address: ", _versionUrl);
    const auto asking = Ask(WebRequest::Get(_versionUrl, QueryTimeoutSeconds * (_failedQueries + 1)));
    const std::shared_ptr<WebCall> answer = co_await asking;
    ++_failedQueries;    // taken back by the first version that can be read

    if (answer->Result() == WebResult::NetworkError) throw SharedException(ErrorType::NoConnection, answer->Error(), 0);
    if (answer->Status() != 200)
        throw SharedException(ErrorType::NoConnection,
                              Engine::Join("Version manager answered with code ", answer->Status(), "\n",
                                           answer->Error(), "\n", answer->Body()),
                              -1);
    Log("Query success: ", answer->Body());

    Ref<VersionList> list;
    try {
        list = FromJson<VersionList>(answer->Body(), Engine::UnknownKeys::Skip);
    } catch (const std::exception&) {
    }
    if (!list || !list->Versions.Has())
        throw SharedException(ErrorType::UnknownException, "Failed to deserialize version list data", -1);

    const VersionNumber own = VersionNumber::Parse(_version);
    std::optional<VersionNumber> best;
    std::string bestText;
    for (const Ref<VersionInfo>& entry : list->Versions) {
        _failedQueries = 0;
        const VersionNumber listed = VersionNumber::Parse(*entry->Version);
        if (listed.Major != own.Major || listed.Minor != own.Minor) continue;
        if (best && listed.Build <= best->Build) continue;
        best = listed;
        bestText = *entry->Version;
    }
    if (!best) {
        OnClientVersionOutdated.Raise();
        throw SharedException(ErrorType::AuthenticationErrorNeedUpdateVersion);
    }
    co_return bestText;
}

Task<> ClientConnection::Authenticate(Connection::AuthRequest::Tokens authTokens, std::string version) {
    LimitLogin();
    const Task<MessageRef> waiting = WaitResponse(Make<Connection::AuthRequest>(std::move(authTokens), version));
    const MessageRef received = co_await waiting;
    const auto answer = received.As<AuthMessageResponse>();
    if (!answer) co_return;

    if (answer->FailReason.IsBlank()) {
        OnConnect.Raise(answer);
        OnEndUnstableConnection.Raise();
        co_return;
    }
    LogFailure("Player couldn't have auth couse ", answer->FailReason);
    OnAuthFailed.Raise(*answer->FailReason, answer->Player ? answer->Player->PlayerId.OrEmpty() : "");
}

/// A server may take the connection and say nothing.
Task<> ClientConnection::LimitLogin() {
    const int login = ++_logins;
    const Task<> patience = Delay(LongestLogin);
    co_await patience;
    if (_state != State::Auth || login != _logins) co_return;
    LogFailure("the login stays without an answer");
    _transport.Close();
}

/// For the login: past both queues. Pushes that come meanwhile are dropped.
Task<ClientConnection::MessageRef> ClientConnection::WaitResponse(RequestRef request) {
    const std::int32_t requestId = ++_lastRequestId;
    const MessageRef message = request->ToBaseMessage(requestId);
    Log("Request >>> ", request->Name());
    _currentMethod = request->Name();
    request->Start();
    const Task<> sent = _transport.Send(message);
    co_await sent;

    while (true) {
        const Task<MessageRef> receiving = _transport.Receive();
        const MessageRef answer = co_await receiving;
        if (!answer) continue;
        if (answer->Error) throw SharedException(*answer->Error, answer->RequestId);
        if (answer->RequestId == requestId) {
            request->Succeed();
            co_return answer;
        }
        Log("UNEXPECTED MESSAGE RECEIVED rid = ", answer->RequestId);
    }
}

void ClientConnection::Call(RequestRef request) {
    _requestsToSend.push_back(std::move(request));
    TrySendNext();
}

bool ClientConnection::TrySendNext() {
    if (_state != State::Connected || _blockingRequest || _requestsToSend.empty()) return false;
    const RequestRef request = _requestsToSend.front();
    _requestsToSend.pop_front();
    Send(request);
    return true;
}

Task<> ClientConnection::Send(RequestRef request) {
    request->ClientRequestId = ++_lastRequestId;
    try {
        const MessageRef message = request->ToBaseMessage(_lastRequestId);
        Log("Send Request with ID ", _lastRequestId, " >>> ", request->ToString());
        request->RunningTime = DateTime::UtcNow();
        _currentMethod = request->Name();
        request->Start();
        _blockingRequest = request;
        _requestsToReceive.push_back(request);
        const Task<> sent = _transport.Send(message);
        co_await sent;
        OnSend.Raise(_lastRequestId);
    } catch (const std::exception& error) {
        // What was lost with the socket keeps its mark and goes out again after the next login.
        LogFailure(request->Name(), " could not be sent: ", error.what());
    }
}

void ClientConnection::Accept(const MessageRef& message) {
    if (!message) return;    // a kind that this client does not know

    const RequestRef first = _requestsToReceive.empty() ? nullptr : _requestsToReceive.front();
    if (first) {
        // Any message at all shows that the line works, so the next request may go out.
        if (_blockingRequest && _blockingRequest->ClientRequestId == first->ClientRequestId) {
            _blockingRequest = nullptr;
            _blockingSendFails = 0;
        }
        if (message->RequestId == first->ClientRequestId || message->RequestId < 0) {
            const std::string text =
                Engine::Join("Receive Response ", message->RequestId, " <<< ", first->ToString(), " [",
                             DateTime::UtcNow() - first->RunningTime, "] responce: ", message->ToString());
            if (message->Error)
                LogFailure(text, "\n", message->Error->Type, " ", message->Error->Message);
            else
                Log(text);
        }
        if (message->RequestId == first->ClientRequestId) {
            _requestsToReceive.pop_front();
            return OnReceve.Raise(message);
        }
    }
    if (message->RequestId < 0) return OnReceve.Raise(message);

    if (message->Error) {
        LogFailure("Error response <<<");
        throw SharedException(*message->Error, message->RequestId);
    }
    const std::string text = Engine::Join("UNEXPECTED MESSAGE RECEIVED rid = ", message->RequestId, " error = ");
    LogFailure(text);
    throw SharedException(ErrorType::UnknownException, text, message->RequestId);
}

Task<> ClientConnection::Recover(std::exception_ptr failure) {
    const FailureFacts facts = FactsOf(failure);
    const bool isNews = _state != State::Disconnected || facts.Code != _errorType;    // not one more try in vain
    _errorType = facts.Code;
    const std::string text =
        Engine::Join("Connection error: ", facts.Code, " ", facts.Text,
                     _blockingRequest ? "\nblocking: " + _blockingRequest->ToString() : "",
                     _requestsToReceive.empty() ? "" : Engine::Join("\nwaiting: ", _requestsToReceive.size()));
    isNews ? LogFailure(text) : Log(text);
    const Task<> closed = _transport.Close();
    co_await closed;
    if (IsShutDown()) co_return;
    OnNetworkError.Raise(facts.Code, _currentMethod);

    if (facts.IsDisconnect && _silentRetries == 0 && _blockingSendFails == 0) {
        Log("Unexpected Disconnect got, will reconnect try silently...");
        ++_silentRetries;
        if (_blockingRequest) ++_blockingSendFails;
        OnReconnect.Raise();
        co_return;
    }

    _isBadNetwork = _isBadConnectivity = true;
    OnStartUnstableConnection.Raise();
    SetState(State::Reconnect);
    FailRequests(ErrorType::Disconnected);

    const int milliseconds =
        ReconnectMinMilliseconds + Random::Below(ReconnectMaxMilliseconds - ReconnectMinMilliseconds);
    Log("Delay reconnect after ", milliseconds / 1000.0, " sec");
    const Task<> waited = Delay(static_cast<float>(milliseconds) / 1000);
    co_await waited;
    if (IsShutDown()) co_return;
    Log("OnCriticalError: AutoReconnect = False LockNativeMessage: False");    // nothing ever holds on to a lost line
    const Task<> disconnected = Disconnect();
    co_await disconnected;
}

void ClientConnection::FailRequests(ErrorType code) {
    FailUnanswered(code);
    if (_blockingRequest) Fail(*_blockingRequest, code);
    for (const RequestRef& request : _requestsToSend) Fail(*request, code);
    _blockingRequest = nullptr;
    _blockingSendFails = 0;
    _requestsToSend.clear();
}

/// Those whose answers went down with their socket. The one in flight is not among them: it is asked again.
bool ClientConnection::FailUnanswered(ErrorType code) {
    auto unanswered = std::exchange(_requestsToReceive, {});
    std::erase(unanswered, _blockingRequest);
    for (const RequestRef& request : unanswered) Fail(*request, code);
    return !unanswered.empty();
}

/// Senders do not wait for their requests, so the log has to say which one got no answer.
void ClientConnection::Fail(Connection::RequestBase& request, ErrorType code) {
    LogFailure(request.ToString(), " failed: ", code);
    request.Fail(std::make_exception_ptr(SharedException(code)));
}

Task<> ClientConnection::Disconnect() {
    if (_state == State::Disconnected) co_return;
    SetState(State::Disconnected);
    const Task<> closed = _transport.Close();
    co_await closed;
    FailRequests(_errorType);
    OnDisconect.Raise(ErrorType::Disconnected);
}

Task<> ClientConnection::Close() {
    SetState(State::Shutdown);
    return _transport.Close();
}

void ClientConnection::CheckInternet() {
    if (CanReach(Url::Parse(_versionUrl))) {
        const bool wasBad = std::exchange(_isBadConnectivity, false);
        if (wasBad && !_isBadNetwork) OnEndUnstableConnection.Raise();
        return;
    }
    if (_isBadConnectivity) return;
    _isBadConnectivity = true;
    OnStartUnstableConnection.Raise();
}

void ClientConnection::SetState(State state) {
    if (IsShutDown()) return;
    Log("Change Connection state from ", _state, " to ", state);
    _state = state;
}

}    // namespace Network
