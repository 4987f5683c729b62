#pragma once

#include <typeinfo>
#include <vector>

#include "network/connection/client_connection.h"
#include "network/handlers/network_router.h"

class Logger;

namespace Client::Network::Handler {

/// A login names its platform so.
ENUM(AuthPlatform, std::int32_t, Unknown, Editor, iOS, Android)

/// A function that takes messages of one exact type. It ends with its owner.
class IHandlerRecord : public Object {
public:
    virtual const std::type_info& GetBaseMessageType() const = 0;
    virtual Object* GetOwner() const = 0;
    virtual bool IsLost() const = 0;
    virtual bool HearsErrors() const = 0;
    virtual void Execute(const Ref<Shared::Messages::BaseMessage>& message) const = 0;
};

template <class T>
class HandlerRecord final : public IHandlerRecord {
public:
    HandlerRecord(Callback<const Ref<T>&> action, bool hearsErrors)
        : Action(std::move(action)), _hearsErrors(hearsErrors) {}

    const std::type_info& GetBaseMessageType() const override { return typeid(T); }
    Object* GetOwner() const override { return Action.Target(); }
    bool IsLost() const override { return Action.IsLost(); }
    bool HearsErrors() const override { return _hearsErrors; }
    void Execute(const Ref<Shared::Messages::BaseMessage>& message) const override {
        Action(Ref<T>(static_cast<T*>(message.Get())));
    }

    const Callback<const Ref<T>&> Action;

private:
    const bool _hearsErrors;
};

/// The game's one hub for messages. Sending returns nothing; answers and pushes reach every handler that
/// is registered for their exact type, on the main thread, after the step of the connection that
/// received them.
class NetworkLayer final : public Object, INetworkReceiver {
public:
    NetworkLayer();
    ~NetworkLayer() override;    // ends the connection

    /// Done at the first successful login. From then on a lost connection is replaced.
    Task<bool> Connect(std::string address, std::string version, std::string secretKey, std::string fbToken);
    Task<> Disconnect();
    bool IsConected() const;
    const Ref<::Network::ClientConnection>& Current() const { return _current; }    // or none

    /// Sent when its turn has come. Without a connection it is dropped.
    void Send(const Ref<Shared::Messages::BaseMessage>& message);
    /// For what pays, claims or deletes. The answer to this very request, errors too, goes to the handler, after those
    /// that hear all answers of its kind. Its target is kept until then. When no answer will come, `onLost` is called.
    /// A refusal is logged here.
    template <class Response>
    void Ask(const Ref<Shared::Messages::BaseMessage>& request, const Callback<const Ref<Response>&>& handler,
             const Callback<>& onLost = {}) {
        const auto hear = [handler = handler.KeepingTarget(),
                           onLost](const Ref<Shared::Messages::BaseMessage>& answer) {
            const Ref<Response> expected = answer.As<Response>();    // the server may say something else
            expected ? handler(expected) : onLost();
        };
        AskFor(request, hear);
    }

    /// Hears all answers: the handler looks at their Error first. Registered again, a handler moves to the end.
    template <class T>
    void RegisterHandler(const Callback<const Ref<T>&>& handler) {
        UnRegisterHandler(handler);
        _handlers.push_back(Make<HandlerRecord<T>>(handler, true));
    }
    /// Hears good answers only; those with an error are logged here.
    template <class T>
    void RegisterSuccessHandler(const Callback<const Ref<T>&>& handler) {
        UnRegisterHandler(handler);
        _handlers.push_back(Make<HandlerRecord<T>>(handler, false));
    }
    template <class T>
    void UnRegisterHandler(const Callback<const Ref<T>&>& handler) {
        RemoveHandlers([&](const IHandlerRecord& record) {
            const auto* same = dynamic_cast<const HandlerRecord<T>*>(&record);
            return same && same->Action == handler;
        });
    }
    void UnRegisterAllHandlers(const Object* owner);

    /// While they are held, what is asked with Ask waits: prices may have changed.
    void HoldQuestions(bool areHeld);

    /// A router sees every message first, in both directions.
    void SetRouter(Ref<INetworkRouter> router);
    const Ref<INetworkRouter>& GetRouter() const { return _router; }
    void ResetRouter() { _router = nullptr; }

    float AverageResponseTime() const;    // seconds
    /// Looks every 2.5 s whether the device has a network.
    void StartConnectionCheck();
    void StopConnectionCheck();

    static const Ref<Shared::Messages::ISerializer>& SerializerInstance();
    static AuthPlatform GetAuthPlatform();    // of this device

    Event<> OnConnect;
    Event<> OnDisconnect;
    Event<> OnLogin;
    Event<> OnReconnect;      // the latest request will be sent again: its answer is still to come
    Event<> OnAnswersLost;    // after that: earlier ones stay without an answer
    Event<> OnClientVersionOutdated;
    Event<const std::string&, const std::string&> OnAuthFailed;    // reason, player id
    /// The reconnect window shows while the connection is unstable.
    Event<bool> OnUnstableConnection;
    /// What an answer says has changed of the player. Before the answer's own handlers hear it.
    Event<const List<Ref<Shared::Messages::Models::IPlayerSharedComponent>>&> OnPlayerChanged;

private:
    using Hear = std::function<void(const Ref<Shared::Messages::BaseMessage>&)>;    // none: no answer will come
    struct Question {
        Handle<NetworkLayer> Asked;
        Ref<Shared::Messages::BaseMessage> Request;
        Ref<::Network::Connection::RequestBase> Sent;    // none: by way of a router
        Hear Answer;
    };
    /// Whose answers are to come. Whoever waits for one is kept, so they end with the runtime at the latest.
    struct Questions : Object {
        std::vector<Question> Open;
    };

    static std::vector<Question>& OpenQuestions();
    bool Route(const Ref<Shared::Messages::BaseMessage>& message);
    Ref<::Network::Connection::RequestBase> Call(const Ref<Shared::Messages::BaseMessage>& message);
    void AskFor(const Ref<Shared::Messages::BaseMessage>& request, Hear hear);
    void SendQuestion(const Ref<Shared::Messages::BaseMessage>& request);
    Hear TakeQuestion(const Shared::Messages::BaseMessage& answer);
    void EndLostQuestions() { EndQuestions(false); }
    void EndAllQuestions();
    void EndQuestions(bool areAllLost);

    void OnReceve(const Ref<Shared::Messages::BaseMessage>& message) override;
    void GiveToHandlers(const Ref<Shared::Messages::BaseMessage>& message, bool isAskedFor);
    void ReceveInMainThread(const Ref<Shared::Messages::BaseMessage>& message);
    void RemoveHandlers(const std::function<bool(const IHandlerRecord&)>& isMeant);
    void CheckConnection();
    void Post(std::function<void(NetworkLayer&)> work);

    // What the connection says.
    void HandleSend(std::int32_t requestId);
    void HandleReceve(const Ref<Shared::Messages::BaseMessage>& message);
    void HandleConnect(const Ref<Shared::Messages::AuthMessageResponse>& answer);
    void HandleDisconect(Shared::Messages::ErrorType code);
    void HandleLogin();
    void HandleReconnect();
    void HandleAnswersLost();
    void HandleVersionOutdated();
    void HandleAuthFailed(const std::string& reason, const std::string& playerId);
    void HandleStartUnstable() { OnUnstableConnection.Raise(true); }
    void HandleEndUnstable() { OnUnstableConnection.Raise(false); }
    void Listen(::Network::ClientConnection& connection, bool isOn);

    Ref<Logger> _logger;
    Ref<::Network::ClientConnection> _current;
    Ref<INetworkRouter> _router;
    std::vector<Ref<IHandlerRecord>> _handlers;    // removed ones are none until the dispatch is over
    int _dispatchDepth = 0;
    bool _areQuestionsHeld = false;
    std::vector<Ref<Shared::Messages::BaseMessage>> _heldQuestions;

    std::int32_t _lastSendRequestId = -1;
    std::int64_t _completeRequestCount = 0;
    std::int64_t _completeRequestTimeMs = 0;
};

}    // namespace Client::Network::Handler
