#include "network/handlers/network_layer.h"

#include <algorithm>

#include "engine/core/device_facts.h"
#include "engine/core/type_name.h"
#include "engine/scene/runtime.h"
#include "foundation/config/project_configuration.h"
#include "foundation/logging/logger.h"
#include "foundation/scheduling/director.h"
#include "foundation/scheduling/mirren_schedule.h"

using namespace Shared::Messages;
using Misc::Synchronization::MirrenSchedule;
using ::Network::ClientConnection;

namespace Client::Network::Handler {
namespace {

constexpr float ConnectionCheckSeconds = 2.5f;

Ref<AuthToken> MakeToken(const std::string& id, TokenType type) {
    auto token = Make<AuthToken>();
    token->Platform = EnumName(NetworkLayer::GetAuthPlatform());
    token->AuthTokenId = id;
    token->AuthTokenType = type;
    return token;
}

/// Players' logs hold errors only. A stack trace for each message would take longer than the message.
Logger::LoggingLevel LevelFor(DebugMode mode) {
    return mode == DebugMode::user ? Logger::LoggingLevel::Error : Logger::LoggingLevel::All;
}

}    // namespace

NetworkLayer::NetworkLayer()
    : _logger(Logger::CreateLocalLogger(this, LevelFor(ProjectConfiguration::Instance().UserDebugMode),
                                        Logger::StackTraceLevel::Error)) {
    OnAnswersLost.Attach(Bind<&NetworkLayer::EndLostQuestions>(this));
    OnDisconnect.Attach(Bind<&NetworkLayer::EndAllQuestions>(this));
}

NetworkLayer::~NetworkLayer() {
    if (_current) _current->Close();
}

AuthPlatform NetworkLayer::GetAuthPlatform() {
    switch (Device().Platform) {
        case DevicePlatform::Android:
            return AuthPlatform::Android;
        case DevicePlatform::Ios:
            return AuthPlatform::iOS;
        case DevicePlatform::Desktop:
            return AuthPlatform::Editor;
    }
    return AuthPlatform::Unknown;
}

const Ref<ISerializer>& NetworkLayer::SerializerInstance() {
    static const Ref<ISerializer> serializer = ISerializer::Create();
    return serializer;
}

Task<bool> NetworkLayer::Connect(std::string address, std::string version, std::string secretKey, std::string fbToken) {
    if (_current) throw Error("Already connected");
    Logger::Global().LogWarning("Network layer: Connect!");
    _current = Make<ClientConnection>(address, std::move(version), SerializerInstance());
    Listen(*_current, true);

    List<Ref<AuthToken>> tokens{MakeToken(secretKey, TokenType::Device)};
    if (!fbToken.empty()) tokens.Add(MakeToken(fbToken, TokenType::Facebook));
    return _current->Connect(std::move(tokens));
}

Task<> NetworkLayer::Disconnect() {
    Logger::Global().LogWarning("Network layer: Disconnect!");
    const Ref<ClientConnection> closing = std::exchange(_current, nullptr);
    if (closing) {
        Listen(*closing, false);
        const Task<> closed = closing->Close();
        co_await closed;
    }
    _completeRequestCount = _completeRequestTimeMs = 0;
    Post([](NetworkLayer& layer) { layer.OnDisconnect.Raise(); });
}

bool NetworkLayer::IsConected() const {
    return _current && _current->CurrentState() == ClientConnection::State::Connected;
}

void NetworkLayer::Send(const Ref<BaseMessage>& message) {
    if (!Route(message) && _current) Call(message);
}

bool NetworkLayer::Route(const Ref<BaseMessage>& message) { return _router && _router->RouteSendedMessage(message); }

Ref<::Network::Connection::RequestBase> NetworkLayer::Call(const Ref<BaseMessage>& message) {
    const auto request = Make<::Network::Connection::CommonTask>(message);
    _current->Call(request);
    return request;
}

// ---- Questions whose answers are waited for ----

std::vector<NetworkLayer::Question>& NetworkLayer::OpenQuestions() {
    return Engine::Runtime::Current().Part<Questions>().Open;
}

void NetworkLayer::AskFor(const Ref<BaseMessage>& request, Hear hear) {
    OpenQuestions().push_back({this, request, nullptr, std::move(hear)});
    _areQuestionsHeld ? _heldQuestions.push_back(request) : SendQuestion(request);
}

void NetworkLayer::SendQuestion(const Ref<BaseMessage>& request) {
    const auto question = std::ranges::find(OpenQuestions(), request, &Question::Request);
    if (question == OpenQuestions().end()) return;    // given up while it was held
    if (Route(request)) return;
    if (!_current) return Post([](NetworkLayer& layer) { layer.EndLostQuestions(); });
    question->Sent = Call(request);
}

void NetworkLayer::HoldQuestions(bool areHeld) {
    _areQuestionsHeld = areHeld;
    if (areHeld) return;
    for (const auto& request : std::exchange(_heldQuestions, {})) SendQuestion(request);
}

void NetworkLayer::EndAllQuestions() {
    _areQuestionsHeld = false;
    _heldQuestions.clear();
    EndQuestions(true);
}

NetworkLayer::Hear NetworkLayer::TakeQuestion(const BaseMessage& answer) {
    auto& questions = OpenQuestions();
    const auto found = std::ranges::find_if(questions, [&](const Question& question) {
        return answer.RequestId >= 0 && question.Request->RequestId == answer.RequestId && question.Asked == this;
    });
    if (found == questions.end()) return {};
    Hear hear = std::move(found->Answer);
    questions.erase(found);
    return hear;
}

/// What was asked last is asked again with the next login; the line knows which ones it has given up.
void NetworkLayer::EndQuestions(bool areAllLost) {
    std::vector<Question> lost;
    std::erase_if(OpenQuestions(), [&](Question& question) {
        const bool isLost = question.Asked == this && (areAllLost || !question.Sent || question.Sent->IsCompleted());
        if (isLost) lost.push_back(std::move(question));
        return isLost;
    });
    for (const Question& question : lost) question.Answer(nullptr);
}

void NetworkLayer::SetRouter(Ref<INetworkRouter> router) {
    _router = std::move(router);
    if (_router) _router->SetNetworkReceiver(this);
}

void NetworkLayer::UnRegisterAllHandlers(const Object* owner) {
    RemoveHandlers([owner](const IHandlerRecord& record) { return owner && record.GetOwner() == owner; });
}

void NetworkLayer::RemoveHandlers(const std::function<bool(const IHandlerRecord&)>& isMeant) {
    for (Ref<IHandlerRecord>& record : _handlers)
        if (record && isMeant(*record)) record = nullptr;
    if (_dispatchDepth == 0) std::erase(_handlers, nullptr);
}

void NetworkLayer::ReceveInMainThread(const Ref<BaseMessage>& message) {
    if (_router && _router->RouteRecevedMessage(message)) return;
    OnReceve(message);
}

/// Whoever has asked hears it last, and is not left waiting by a handler that fails.
void NetworkLayer::OnReceve(const Ref<BaseMessage>& message) {
    const Hear hear = TakeQuestion(*message);
    try {
        GiveToHandlers(message, bool(hear));
    } catch (...) {
        if (hear) hear(message);
        throw;
    }
    if (hear) hear(message);
}

void NetworkLayer::GiveToHandlers(const Ref<BaseMessage>& message, bool isAskedFor) {
    if (message->RequestId == _lastSendRequestId) {
        TickTimer& timer = Director::Instance().SimpleTimer();
        timer.StopTimer(TickTimer::TimerType::NetworkRequest);
        ++_completeRequestCount;
        _completeRequestTimeMs += timer.GetTimeMs(TickTimer::TimerType::NetworkRequest);
    }

    if (_logger->CanLog(Logger::LoggingLevel::Warning)) _logger->LogWarning("baseMessage {0}", message->ToString());

    // An error ends this dispatch and goes to whoever runs posted work. Handlers added meanwhile hear
    // the message too.
    struct Depth {
        NetworkLayer& Layer;
        explicit Depth(NetworkLayer& layer) : Layer(layer) { ++Layer._dispatchDepth; }
        ~Depth() {
            if (--Layer._dispatchDepth == 0)
                std::erase_if(Layer._handlers, [](const auto& record) { return !record || record->IsLost(); });
        }
    } depth(*this);
    const auto delta = dynamic_cast<const IResponseWithComponentsDelta*>(message.Get());
    if (delta && !message->Error) OnPlayerChanged.Raise(delta->GetChangedComponents());
    bool isUnheard = message->Error && (delta || isAskedFor);    // windows say nothing of what was refused
    for (std::size_t i = 0; i < _handlers.size(); ++i) {
        const Ref<IHandlerRecord> record = _handlers[i];
        if (!record || record->GetBaseMessageType() != typeid(*message)) continue;
        if (message->Error && !record->HearsErrors())
            isUnheard = true;
        else
            record->Execute(message);
    }
    if (isUnheard)
        LogError("network", TypeName(typeid(*message)), ": Error: ", message->Error->Type, ":",
                 message->Error->Message);
}

float NetworkLayer::AverageResponseTime() const {
    if (_completeRequestCount < 1) return 0;
    return static_cast<float>(_completeRequestTimeMs / _completeRequestCount) / 1000;
}

void NetworkLayer::StartConnectionCheck() {
    Director::Instance().GlobalScheduler().ScheduleUpdate(Bind<&NetworkLayer::CheckConnection>(this),
                                                          ConnectionCheckSeconds);
}
void NetworkLayer::StopConnectionCheck() {
    Director::Instance().GlobalScheduler().Unschedule(Bind<&NetworkLayer::CheckConnection>(this));
}
void NetworkLayer::CheckConnection() {
    if (_current) _current->CheckInternet();
}

/// Never inside the step that reports it; in the order reported.
void NetworkLayer::Post(std::function<void(NetworkLayer&)> work) {
    MirrenSchedule::ExecuteInMainThread([layer = Handle<NetworkLayer>(this), work = std::move(work)] {
        if (const Ref<NetworkLayer> kept = layer.Lock()) work(*kept);
    });
}

void NetworkLayer::HandleSend(std::int32_t requestId) {
    Post([requestId](NetworkLayer& layer) {
        layer._lastSendRequestId = requestId;
        Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::NetworkRequest, true);
    });
}
void NetworkLayer::HandleReceve(const Ref<BaseMessage>& message) {
    Post([message](NetworkLayer& layer) { layer.ReceveInMainThread(message); });
}
void NetworkLayer::HandleConnect(const Ref<AuthMessageResponse>& answer) {
    Post([answer](NetworkLayer& layer) {
        layer.HandleReceve(answer);    // after OnConnect and OnLogin
        layer.OnConnect.Raise();
    });
}
void NetworkLayer::HandleDisconect(ErrorType) {
    Post([](NetworkLayer& layer) { layer.OnDisconnect.Raise(); });
}
void NetworkLayer::HandleLogin() {
    Post([](NetworkLayer& layer) { layer.OnLogin.Raise(); });
}
void NetworkLayer::HandleReconnect() {
    Post([](NetworkLayer& layer) { layer.OnReconnect.Raise(); });
}
void NetworkLayer::HandleAnswersLost() {
    Post([](NetworkLayer& layer) { layer.OnAnswersLost.Raise(); });
}
void NetworkLayer::HandleVersionOutdated() {
    Post([](NetworkLayer& layer) { layer.OnClientVersionOutdated.Raise(); });
}
void NetworkLayer::HandleAuthFailed(const std::string& reason, const std::string& playerId) {
    Post([reason, playerId](NetworkLayer& layer) { layer.OnAuthFailed.Raise(reason, playerId); });
}

void NetworkLayer::Listen(ClientConnection& connection, bool isOn) {
    const auto switchOn = [isOn](auto& event, const auto& handler) {
        if (isOn)
            event.Attach(handler);
        else
            event.Detach(handler);
    };
    switchOn(connection.OnSend, Bind<&NetworkLayer::HandleSend>(this));
    switchOn(connection.OnReceve, Bind<&NetworkLayer::HandleReceve>(this));
    switchOn(connection.OnConnect, Bind<&NetworkLayer::HandleConnect>(this));
    switchOn(connection.OnDisconect, Bind<&NetworkLayer::HandleDisconect>(this));
    switchOn(connection.OnLogin, Bind<&NetworkLayer::HandleLogin>(this));
    switchOn(connection.OnReconnect, Bind<&NetworkLayer::HandleReconnect>(this));
    switchOn(connection.OnAnswersLost, Bind<&NetworkLayer::HandleAnswersLost>(this));
    switchOn(connection.OnStartUnstableConnection, Bind<&NetworkLayer::HandleStartUnstable>(this));
    switchOn(connection.OnEndUnstableConnection, Bind<&NetworkLayer::HandleEndUnstable>(this));
    switchOn(connection.OnClientVersionOutdated, Bind<&NetworkLayer::HandleVersionOutdated>(this));
    switchOn(connection.OnAuthFailed, Bind<&NetworkLayer::HandleAuthFailed>(this));
}

}    // namespace Client::Network::Handler
