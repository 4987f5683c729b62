/*
 * Sends requests through Engine::Send to servers inside the test process and checks the finished
 * call's result, status, body or error text. The main thread is the test's own thread, so a test
 * has to run posted work with RunPostedUntil before it can see an answer. The other tests feed
 * addresses to Url::Parse and let several threads post work at once.
 */
#include "engine/platform/web_request.h"

#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/x509.h>

#include <boost/asio/ssl.hpp>

#include "engine/core/error.h"
#include "engine/platform/network_thread.h"
#include "engine/platform/url.h"
#include "support/local_web_server.h"

namespace {

namespace asio = boost::asio;

// Runs posted work until the call is done. A false from RunPostedUntil marks the test as failed
// but does not end it, so the call may come back unfinished. The reference lasts only as long as
// somebody holds the shared pointer.
const WebCall& Wait(const std::shared_ptr<WebCall>& call) {
    EXPECT_TRUE(RunPostedUntil([&] { return call->IsDone(); }));
    return *call;
}

TEST(WebRequest, AnswersReachTheMainThread) {
    // The handler sends back the method and target as they arrived, so the body shows what really
    // went over the wire. For "/missing" only the status changes and the body stays.
    const LocalWebServer server([](const auto& request, auto& answer) {
        answer.body() = std::string(request.method_string()) + " " + std::string(request.target());
        if (request.target() == "/missing") answer.result(404);
    });
    std::string seen;
    const auto call = Engine::Send(WebRequest::Get(server.Address() + "?t=1"), [&](const WebCall& done) {
        EXPECT_TRUE(MainThread::IsCurrent());
        seen = done.Body();
    });
    EXPECT_TRUE(Wait(call).IsSuccess());
    // That the call is done does not yet prove that the callback has run, so this waits for what
    // the callback writes.
    EXPECT_TRUE(RunPostedUntil([&] { return !seen.empty(); }));
    // The address had a query but no path, so the target gets a "/" before the "?".
    EXPECT_EQ(seen, "GET /?t=1");

    const auto missing = Engine::Send(WebRequest::Get(server.Address() + "/missing"));
    // An answer with an error status still carries its status and body; it is not a NetworkError.
    EXPECT_EQ(Wait(missing).Result(), WebResult::HttpError);
    EXPECT_EQ(missing->Status(), 404);
    EXPECT_EQ(missing->Body(), "GET /missing");
}

TEST(WebRequest, SendsBytesAndForms) {
    const LocalWebServer server;
    // The length is given because a string made from the bare literal would end at the zero byte,
    // after "a".
    Wait(Engine::Send(WebRequest::Post(server.Address(), std::string("a\0b", 3), "application/json")));
    // A part holds its name, its content and a file name. With an empty file name it is sent as a
    // plain field, without a content type.
    Wait(Engine::Send(WebRequest::PostForm(server.Address(), {{"kind", "log", ""}, {"file", "line", "Log.txt"}})));

    const auto requests = server.Requests();
    // The lines below index the list, so a wrong count has to end the test here.
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].body(), std::string("a\0b", 3));
    EXPECT_EQ(requests[0]["content-type"], "application/json");

    const std::string type(requests[1]["content-type"]);
    // The sender picks the boundary, so it is read from the header; 9 is the length of
    // "boundary=". With "boundary=abc" each part starts with "--abc" and the body ends with
    // "--abc--".
    const std::string boundary = "--" + type.substr(type.find("boundary=") + 9);
    EXPECT_EQ(requests[1].body(), boundary + "\r\nContent-Disposition: form-data; name=\"kind\"\r\n\r\nlog\r\n" +
                                      boundary +
                                      "\r\nContent-Disposition: form-data; name=\"file\"; filename=\"Log.txt\"\r\n"
                                      "Content-Type: application/octet-stream\r\n\r\nline\r\n" +
                                      boundary + "--\r\n");
}

TEST(WebRequest, FailuresAreAnswersToo) {
    asio::io_context context;
    // The system completes connections to a listening socket even though nobody accepts them. The
    // client therefore connects and then waits in vain.
    asio::ip::tcp::acceptor silent(context, {asio::ip::address_v4::loopback(), 0});    // takes calls, never answers
    const std::string silentAddress = "127.0.0.1:" + std::to_string(silent.local_endpoint().port());

    // Error is only a piece of the expected text. The two silent cases bring a limit of 0.2
    // seconds, so that they end by themselves.
    const struct {
        const char* Name;
        WebRequest Request;
        const char* Error;
    } cases[] = {
        {"no answer", WebRequest::Get("http://" + silentAddress, 0.2), "the time is over"},
        {"no secure answer", WebRequest::Get("https://" + silentAddress, 0.2), "the time is over"},
        {"nobody there", WebRequest::Get("http://127.0.0.1:1"), "refused"},
        {"no address", WebRequest::Get(""), "no scheme"},
        {"line break", WebRequest::Get("http://127.0.0.1/ HTTP/1.1\r\nX: y"), "control character"},
        {"no file", WebRequest::Get("file:///nowhere/at/all"), "no such file"},
    };
    for (const auto& c : cases) {
        const auto call = Engine::Send(c.Request);
        EXPECT_EQ(Wait(call).Result(), WebResult::NetworkError) << c.Name;
        EXPECT_NE(call->Error().find(c.Error), std::string::npos) << c.Name << ": " << call->Error();
    }

    // No time limit is passed here, and the expected text shows that Cancel ended the call.
    const auto cancelled = Engine::Send(WebRequest::Get("http://" + silentAddress));
    cancelled->Cancel();
    EXPECT_EQ(Wait(cancelled).Error(), "cancelled");
}

/// A certificate for "localhost" that signs itself.
void UseOwnCertificate(asio::ssl::context& tls) {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
    // Valid from now for an hour, so the dates give no reason to refuse it.
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    // The name belongs to the certificate, so it is changed in place and not freed separately.
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1,
                               0);
    // Issuer and subject are the same and the key signs itself, so no chain leads to a known
    // authority.
    X509_set_issuer_name(certificate, name);
    X509_sign(certificate, key, EVP_sha256());
    // The context takes its own references to certificate and key, which is why both can be freed
    // below.
    SSL_CTX_use_certificate(tls.native_handle(), certificate);
    SSL_CTX_use_PrivateKey(tls.native_handle(), key);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

TEST(WebRequest, RefusesACertificateThatNobodyVouchesFor) {
    asio::io_context context;
    asio::ssl::context tls(asio::ssl::context::tls_server);
    UseOwnCertificate(tls);
    asio::ip::tcp::acceptor acceptor(context, {asio::ip::address_v4::loopback(), 0});
    // Accepting and shaking hands both block, so they run beside the test's thread. The handshake
    // is expected to fail when the client turns away, hence the ignored error.
    std::thread server([&] {
        asio::ssl::stream<asio::ip::tcp::socket> stream(acceptor.accept(), tls);
        boost::system::error_code ignored;
        stream.handshake(asio::ssl::stream_base::server, ignored);
    });

    // The host is "localhost", as in the certificate, so the name is not what gets it refused.
    const auto call =
        Engine::Send(WebRequest::Get("https://localhost:" + std::to_string(acceptor.local_endpoint().port()), 5));
    EXPECT_EQ(Wait(call).Result(), WebResult::NetworkError);
    EXPECT_NE(call->Error().find("certificate verify failed"), std::string::npos) << call->Error();
    // The thread uses acceptor and tls by reference, so it must end before they go out of scope.
    server.join();
}

TEST(Url, Pieces) {
    // The rows cover a scheme in capitals, the default port 443, a user and a fragment that are
    // dropped, and an IPv6 host. The brackets are missing from Host but return in HostHeader,
    // which also leaves out a default port such as 80.
    const struct {
        const char* Text;
        const char *Host, *Port, *Target, *HostHeader;
    } cases[] = {
        {"WS://127.0.0.1:7001/ws", "127.0.0.1", "7001", "/ws", "127.0.0.1:7001"},
        {"https://user@example.org?t=1#top", "example.org", "443", "/?t=1", "example.org"},
        {"http://[::1]:80/a:b", "::1", "80", "/a:b", "[::1]"},
    };
    for (const auto& c : cases) {
        const Url url = Url::Parse(c.Text);
        EXPECT_EQ(url.Host, c.Host);
        EXPECT_EQ(url.Port, c.Port);
        EXPECT_EQ(url.Target, c.Target);
        EXPECT_EQ(url.HostHeader(), c.HostHeader);
    }
    // In turn: nothing at all, no scheme, no host, a port that is no number, an open bracket and a
    // space in the host.
    for (const char* wrong : {"", "host/path", "http://", "http://host:port", "http://[::1", "http://a b"})
        EXPECT_THROW(Url::Parse(wrong), Error) << wrong;
}

/// What several threads post arrives on the main thread, and of each thread in its own order.
TEST(MainThread, KeepsEachThreadsOrder) {
    constexpr int Threads = 8, Works = 2000;
    // Holds for each thread the number of the work expected next. It needs no lock, because work
    // posted to the main thread is what changes it.
    std::vector<int> next(Threads);
    int wrong = 0;
    std::vector<std::thread> threads;
    for (int thread = 0; thread < Threads; ++thread)
        threads.emplace_back([&, thread] {
            for (int work = 0; work < Works; ++work)
                MainThread::Post([&, thread, work] {
                    // If work 1 of a thread came before its work 0, next would still be 0 and
                    // wrong would count it.
                    if (!MainThread::IsCurrent() || next[thread]++ != work) ++wrong;
                });
        });
    // Done when all eight counters stand at 2000. The posted work refers to locals of this test,
    // so it has to be run before they go.
    EXPECT_TRUE(RunPostedUntil([&] { return next == std::vector<int>(Threads, Works); }));
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(wrong, 0);
}

}    // namespace
