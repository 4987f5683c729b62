#include <algorithm>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read.hpp>
#include <boost/asio/write.hpp>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "foundation/scheduling/mirren_schedule.h"
#include "network/handlers/network_layer.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/shop.h"
#include "server/game_server.h"

/// How long the game waits for its server: a request and its answer on this device, from the call that sends
/// it to the handler that takes it, with frames running at full speed. The yardstick is one byte there and
/// back over a bare socket.
namespace {

using namespace Shared::Messages;
using boost::asio::ip::tcp;
using Client::Network::Handler::NetworkLayer;

constexpr int Rounds = 2000;

template <class Exchange>
double MedianMicroseconds(Exchange exchange) {
    std::vector<double> times;
    for (int i = 0; i < Rounds; ++i) {
        const auto start = std::chrono::steady_clock::now();
        exchange();
        times.push_back(std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count());
    }
    std::nth_element(times.begin(), times.begin() + Rounds / 2, times.end());
    return times[Rounds / 2];
}

double BareSocket() {
    boost::asio::io_context context;
    tcp::acceptor acceptor(context, {boost::asio::ip::address_v4::loopback(), 0});
    std::thread echo([&] {
        tcp::socket peer = acceptor.accept();
        peer.set_option(tcp::no_delay(true));
        char byte = 0;
        boost::system::error_code end;
        while (boost::asio::read(peer, boost::asio::buffer(&byte, 1), end), !end)
            boost::asio::write(peer, boost::asio::buffer(&byte, 1), end);
    });
    double median = 0;
    {
        tcp::socket socket(context);
        socket.connect(acceptor.local_endpoint());
        socket.set_option(tcp::no_delay(true));
        char byte = 0;
        median = MedianMicroseconds([&] {
            boost::asio::write(socket, boost::asio::buffer(&byte, 1));
            boost::asio::read(socket, boost::asio::buffer(&byte, 1));
        });
    }
    echo.join();
    return median;
}

struct Inbox : Object {
    int Answers = 0;
    void TakeState(const Ref<PlayerStateResponse>&) { ++Answers; }
    void TakeShop(const Ref<GetPlayerShopResponse>&) { ++Answers; }
};

}    // namespace

int main() {
    Engine::SetTerminalLogKind(Engine::LogKind::Exception);
    const std::string folder = std::filesystem::temp_directory_path() / "bowling-bench-online";
    std::filesystem::remove_all(folder);
    Engine::SetPersistentFolder(folder);
    {
        const Server::GameServer server({.Port = 0, .DataFolder = folder, .ContentFolder = CONTENT_FOLDER});
        Engine::Runtime game;
        SceneObject::Create("schedule")->Add<Misc::Synchronization::MirrenSchedule>();
        const auto network = Make<NetworkLayer>();
        network->Connect("ws://127.0.0.1:" + std::to_string(server.Port()) + "/ws", "0.0.0", "a phone", "");
        while (!network->IsConected()) game.RunFrame();

        const auto inbox = Make<Inbox>();
        network->RegisterHandler(Bind<&Inbox::TakeState>(inbox));
        network->RegisterHandler(Bind<&Inbox::TakeShop>(inbox));
        const auto ask = [&]<class Request>(Request*) {
            return MedianMicroseconds([&] {
                const int before = inbox->Answers;
                network->Send(Make<Request>());
                while (inbox->Answers == before) game.RunFrame(0.0001f);
            });
        };
        const double socket = BareSocket();
        const std::pair<const char*, double> results[] = {{"state", ask(static_cast<PlayerStateRequest*>(nullptr))},
                                                          {"shop", ask(static_cast<GetPlayerShopRequest*>(nullptr))}};
        for (const auto& [name, median] : results)
            std::printf("%-6s %5.0f us, %4.1f times a bare socket (at most 1000 us)\n", name, median, median / socket);
        network->Disconnect();
        game.RunFrame();
    }
    std::filesystem::remove_all(folder);
}
