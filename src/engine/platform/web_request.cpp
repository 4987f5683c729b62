/*
 * Sends web requests without holding up the caller. Send builds an exchange and posts it to the
 * network thread, where a coroutine looks up the host, connects, writes and reads, while a timer
 * beside it watches for the time limit and for a cancel. Either way the exchange ends in Finish,
 * which publishes the outcome and posts the handler to the main thread. Pending operations keep
 * the exchange alive, so the caller may let go of the call. Until the done flag is set, the result
 * fields belong to the network thread.
 */
#include "engine/platform/web_request.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <optional>

#include "engine/core/error.h"
#include "engine/core/guid.h"
#include "engine/core/main_thread.h"
#include "engine/platform/files.h"
#include "engine/platform/network_thread.h"
#include "engine/platform/secure_stream.h"
#include "engine/platform/url.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = boost::beast::http;

namespace Engine {
namespace {

using Resolver = asio::ip::tcp::resolver;
using PlainStream = beast::tcp_stream;

// An answer above 1 GiB makes the read fail, and the call ends as a network error.
constexpr std::uint64_t MostAnswerBytes = 1u << 30;
// A time limit or a cancel may take effect this much late.
constexpr auto WatchInterval = std::chrono::milliseconds(100);

// Keeps a name from ending its quotes or its header line: a"b is written as "a_b".
std::string Quoted(std::string text) {
    std::string safe;
    for (const char letter : text) safe += letter == '"' || letter == '\r' || letter == '\n' ? '_' : letter;
    return "\"" + safe + "\"";
}

// Moves the body out of the request, so it can be called just once for each request.
http::request<http::string_body> MakeMessage(WebRequest& request, const Url& url) {
    http::request<http::string_body> message;
    message.method_string(request.Method);
    message.target(url.Target);
    message.version(11);
    message.set(http::field::host, url.HostHeader());
    message.set(http::field::connection, "close");
    // set replaces a field of the same name, so a header given here wins over the host and
    // connection above, and of two alike the last one counts.
    for (const auto& [name, value] : request.Headers) {
        if ((name + value).find_first_of("\r\n") != std::string::npos) throw Error("a header holds a line break");
        message.set(name, value);
    }
    message.body() = std::move(request.Body);
    message.prepare_payload();
    return message;
}

}    // namespace

/// Carries one request from the first look-up to the answer. Lives on the network thread.
class WebExchange : public std::enable_shared_from_this<WebExchange> {
public:
    WebExchange(WebRequest request, std::shared_ptr<WebCall> call, std::function<void(const WebCall&)> onDone)
        : _request(std::move(request)),
          _call(std::move(call)),
          _onDone(std::move(onDone)),
          _network(NetworkThread::Shared()),
          _resolver(_network.Context()),
          _watch(_network.Context()) {}

    void Start() {
        // The completion handler holds the exchange while Run, which uses its members, is under
        // way.
        const auto self = shared_from_this();
        _startedAt = std::chrono::steady_clock::now();
        Watch();
        asio::co_spawn(_network.Context(), Run(), [self](std::exception_ptr failure) { self->Finish(failure); });
    }

private:
    asio::awaitable<void> Run() {
        const Url url = Url::Parse(_request.Url);
        if (url.Scheme == "file") co_return ReadFile(url.Target);
        if (url.Scheme != "http" && url.Scheme != "https") throw Error("only web addresses can be asked");

        http::request<http::string_body> message = MakeMessage(_request, url);
        const Resolver::results_type found = co_await _resolver.async_resolve(url.Host, url.Port, asio::use_awaitable);
        if (!url.IsSecure()) {
            // Kept in a member so that Abandon can close it from outside the coroutine.
            PlainStream& stream = _plain.emplace(_network.Context());
            co_await stream.async_connect(found, asio::use_awaitable);
            co_return co_await Exchange(stream, message);
        }

        SecureTcpStream& stream = _secure.emplace(_network.Context(), _network.Tls());
        ExpectServer(stream, url.Host);
        co_await beast::get_lowest_layer(stream).async_connect(found, asio::use_awaitable);
        co_await stream.async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
        co_await Exchange(stream, message);
    }

    template <class Stream>
    asio::awaitable<void> Exchange(Stream& stream, http::request<http::string_body>& message) {
        co_await http::async_write(stream, message, asio::use_awaitable);

        beast::flat_buffer buffer;
        http::response_parser<http::string_body> parser;
        parser.body_limit(MostAnswerBytes);
        // The answer to HEAD may state a length but brings no body; the parser would wait for one.
        parser.skip(message.method() == http::verb::head);
        while (!parser.is_done()) {
            co_await http::async_read_some(stream, buffer, parser, asio::use_awaitable);
            // With 1000 bytes announced and 250 still to come this gives 0.75. A chunked answer
            // has no length, so its progress stays 0 until Finish.
            if (const auto length = parser.content_length(); length && *length > 0)
                _call->_progress =
                    1 - static_cast<float>(*parser.content_length_remaining()) / static_cast<float>(*length);
        }

        http::response<http::string_body> answer = parser.release();
        _call->_status = static_cast<int>(answer.result_int());
        _call->_body = std::move(answer.body());
        // Anything outside 200 to 299 is an HttpError, a redirect too, as none is followed. The
        // body is kept all the same.
        const bool isSuccess = _call->_status / 100 == 2;
        _call->_result = isSuccess ? WebResult::Success : WebResult::HttpError;
        if (!isSuccess) _call->_error = "HTTP " + std::to_string(_call->_status) + " " + std::string(answer.reason());
    }

    void ReadFile(const std::string& path) {
        std::optional<std::string> data = Files::Read(path);
        if (!data) throw Error("there is no such file");
        _call->_body = std::move(*data);
        _call->_status = 200;
        _call->_result = WebResult::Success;
    }

    /// Ends the call when its time is over or nobody wants it any more. It goes on until the call has
    /// ended: what was closed may just have been about to open.
    void Watch() {
        // A wait that ran out just before Finish could cancel it still gets here.
        if (_call->IsDone()) return;
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - _startedAt;
        const bool isTimeOver = _request.TimeoutSeconds > 0 && passed.count() >= _request.TimeoutSeconds;
        if (isTimeOver || _call->_isCancelled) Abandon(isTimeOver ? "the time is over" : "cancelled");

        _watch.expires_after(WatchInterval);
        // The wait holds the exchange. Cancelled by Finish, it comes back with an error, which
        // ends the chain and lets go.
        _watch.async_wait([self = shared_from_this()](boost::system::error_code error) {
            if (!error) self->Watch();
        });
    }
    // This makes the pending step fail. The error then leaves Run and reaches Finish, which is why
    // the call is not marked done here.
    void Abandon(const char* reason) {
        _abandonedBecause = reason;
        _resolver.cancel();
        if (_plain) _plain->close();
        if (_secure) beast::get_lowest_layer(*_secure).close();
    }

    // Runs after success as well: failure is null then, and the result set by Exchange or ReadFile
    // stands, even if the time ran out at the last moment.
    void Finish(std::exception_ptr failure) {
        try {
            if (failure) std::rethrow_exception(failure);
        } catch (const std::exception& error) {
            _call->_result = WebResult::NetworkError;
            _call->_error = _abandonedBecause ? _abandonedBecause : error.what();
        }
        _watch.cancel();
        _call->_progress = 1;
        // Must come after the writes to the other fields: the release pairs with the acquire in
        // IsDone, so a thread that sees true also sees the result complete.
        _call->_isDone.store(true, std::memory_order_release);
        if (_onDone) MainThread::Post([call = _call, onDone = std::move(_onDone)] { onDone(*call); });
    }

    WebRequest _request;
    std::shared_ptr<WebCall> _call;
    std::function<void(const WebCall&)> _onDone;
    NetworkThread& _network;
    Resolver _resolver;
    asio::steady_timer _watch;
    std::chrono::steady_clock::time_point _startedAt;
    const char* _abandonedBecause = nullptr;
    // At most one of the two is filled; both stay empty for a file.
    std::optional<PlainStream> _plain;
    std::optional<SecureTcpStream> _secure;
};

std::shared_ptr<WebCall> Send(WebRequest request, std::function<void(const WebCall&)> onDone) {
    auto call = std::make_shared<WebCall>();
    auto exchange = std::make_shared<WebExchange>(std::move(request), call, std::move(onDone));
    NetworkThread::Shared().Post([exchange] { exchange->Start(); });
    return call;
}

Task<std::shared_ptr<WebCall>> Ask(WebRequest request) {
    Completion<std::shared_ptr<WebCall>> answered;
    // The handler needs the call that Send has yet to return, so both share a slot that is filled
    // right after.
    auto call = std::make_shared<std::shared_ptr<WebCall>>();
    *call = Send(std::move(request), [answered, call](const WebCall&) { answered.Give(*call); });
    return answered.Result();
}

WebRequest WebRequest::Get(std::string url, double timeoutSeconds) {
    WebRequest request;
    request.Url = std::move(url);
    request.TimeoutSeconds = timeoutSeconds;
    return request;
}

WebRequest WebRequest::Post(std::string url, std::string body, std::string contentType) {
    // Get leaves the time limit at 0; a caller who wants one sets it afterwards.
    WebRequest request = Get(std::move(url));
    request.Method = "POST";
    request.Headers = {{"content-type", std::move(contentType)}};
    request.Body = std::move(body);
    return request;
}

WebRequest WebRequest::PostForm(std::string url, const std::vector<FormPart>& parts) {
    // A new GUID for each form, so that the boundary does not turn up in the data.
    const std::string boundary = "part-" + Guid::New().ToText();
    std::string body;
    for (const FormPart& part : parts) {
        body += "--" + boundary + "\r\nContent-Disposition: form-data; name=" + Quoted(part.Name);
        if (!part.FileName.empty())
            body += "; filename=" + Quoted(part.FileName) + "\r\nContent-Type: application/octet-stream";
        body += "\r\n\r\n" + part.Data + "\r\n";
    }
    // The two dashes at the end close the form; without parts this line is the whole body.
    body += "--" + boundary + "--\r\n";
    return Post(std::move(url), std::move(body), "multipart/form-data; boundary=" + boundary);
}

const char* NameOf(WebResult result) {
    switch (result) {
        case WebResult::InProgress:
            return "InProgress";
        case WebResult::Success:
            return "Success";
        case WebResult::NetworkError:
            return "NetworkError";
        case WebResult::HttpError:
            return "HttpError";
    }
    return "";
}

}    // namespace Engine
