#pragma once

#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>
#include <string>

namespace Engine {

using SecureTcpStream = boost::beast::ssl_stream<boost::beast::tcp_stream>;

/// Before the handshake: the server must prove to be the one with this name.
void ExpectServer(SecureTcpStream& stream, const std::string& host);

}    // namespace Engine
