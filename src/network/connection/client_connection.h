#pragma once

#include <deque>

#include "engine/core/event.h"
#include "network/connection/client_network_transport.h"
#include "network/connection/requests.h"

namespace Network {

/// Keeps the game logged in to its server. Before every connect it asks which server version fits this
/// client; then it sends requests one after another and pairs the answers with them. The first lost
/// socket after a login is replaced without a word; after any other failure all waiting requests fail
/// and the connection starts anew a little later, until it is closed. Main thread.
class ClientConnection final : public Object {
public:
    ENUM_MEMBER(State, std::int32_t, Auth, Connected, Disconnected, Reconnect, Shutdown)

    ClientConnection(const std::string& endpoint, std::string version, Ref<Shared::Messages::ISerializer> serializer);

    /// Starts it; done at the first successful login. Fails unless the state is Disconnected.
    Task<bool> Connect(Connection::AuthRequest::Tokens authTokens);
    /// Sends the request when its turn has come.
    void Call(Ref<Connection::RequestBase> request);
    Task<> Close();    // for good
    /// Looks whether the device has a network at all.
    void CheckInternet();

    State CurrentState() const { return _state; }

    Event<std::int32_t> OnSend;                                   // the request's id
    Event<const Ref<Shared::Messages::BaseMessage>&> OnReceve;    // answers and pushes
    Event<const Ref<Shared::Messages::AuthMessageResponse>&> OnConnect;
    Event<Shared::Messages::ErrorType> OnDisconect;
    Event<> OnLogin;
    Event<> OnReconnect;      // a lost socket is being replaced; what was asked last will be asked again
    Event<> OnAnswersLost;    // it has been, and some earlier questions stay without an answer
    Event<> OnStartUnstableConnection;
    Event<> OnEndUnstableConnection;
    Event<> OnClientVersionOutdated;
    Event<const std::string&, const std::string&> OnAuthFailed;    // reason, player id
    /// Every failure, also one that is mended without a word; with the name of the latest request.
    Event<Shared::Messages::ErrorType, const std::string&> OnNetworkError;

private:
    using RequestRef = Ref<Connection::RequestBase>;
    using MessageRef = Ref<Shared::Messages::BaseMessage>;

    Task<> Run(Connection::AuthRequest::Tokens authTokens);
    Task<> Serve(Connection::AuthRequest::Tokens authTokens);    // until something fails
    Task<std::string> GetBestFitVersion();
    Task<> Authenticate(Connection::AuthRequest::Tokens authTokens, std::string version);
    Task<> LimitLogin();
    Task<MessageRef> WaitResponse(RequestRef request);
    Task<> Recover(std::exception_ptr failure);

    bool TrySendNext();
    Task<> Send(RequestRef request);
    void Accept(const MessageRef& message);
    void FailRequests(Shared::Messages::ErrorType code);
    bool FailUnanswered(Shared::Messages::ErrorType code);    // whether there were any
    static void Fail(Connection::RequestBase& request, Shared::Messages::ErrorType code);
    Task<> Disconnect();

    void SetState(State state);
    bool IsShutDown() const { return _state == State::Shutdown; }

    ClientNetworkTransport _transport;
    std::string _version;
    std::string _versionUrl;
    State _state = State::Disconnected;
    std::optional<Completion<bool>> _firstLogin;

    std::int32_t _lastRequestId = 0;
    std::deque<RequestRef> _requestsToSend;
    std::deque<RequestRef> _requestsToReceive;    // sent, in this order
    RequestRef _blockingRequest;                  // in flight: nothing else is sent meanwhile
    int _blockingSendFails = 0;                   // how often it has been carried over to a new socket
    std::string _currentMethod;                   // the name of the latest request

    int _logins = 0;           // tried so far
    int _silentRetries = 0;    // since the last login
    int _failedQueries = 0;    // for the server version, in a row
    Shared::Messages::ErrorType _errorType{};
    bool _isBadNetwork = false;    // from a failure to the next login
    bool _isBadConnectivity = false;
};

}    // namespace Network
