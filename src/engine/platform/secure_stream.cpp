/*
 * Puts the host's name into the TLS greeting and has the server's certificate checked against that
 * same name.
 */
#include "engine/platform/secure_stream.h"

#include <boost/asio/ssl/host_name_verification.hpp>

namespace Engine {

void ExpectServer(SecureTcpStream& stream, const std::string& host) {
    SSL_set_tlsext_host_name(stream.native_handle(), host.c_str());
    stream.set_verify_callback(boost::asio::ssl::host_name_verification(host));
}

}    // namespace Engine
