#pragma once

#include <functional>
#include <string>

namespace Engine {

/// Opens a web page or a new mail in the system's own program. What is no such address is refused
/// with a warning.
void OpenAddress(const std::string& address);
/// Tests and headless runs watch instead of opening. An empty one brings the system's program back.
void SetAddressOpener(std::function<void(const std::string& address)> opener);

/// Is told on the main thread when the system has no program for an address, so that a tap does not end in silence.
void SetUnopenedAddressHandler(std::function<void(const std::string& address)> handler);

/// Names this installation for good, unless the device facts name it.
std::string DeviceIdentifier();

}    // namespace Engine

using Engine::DeviceIdentifier;
using Engine::OpenAddress;
