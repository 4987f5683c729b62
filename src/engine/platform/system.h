#pragma once

#include <functional>
#include <string>

#include "engine/platform/url.h"

namespace Engine {

/// Opens a web page or a new mail in the system's own program. What is no such address is refused
/// with a warning.
void OpenAddress(const std::string& address);
/// Tests and headless runs watch instead of opening. An empty one brings the system's program back.
void SetAddressOpener(std::function<void(const std::string& address)> opener);

/// Is told on the main thread when the system has no program for an address, so that a tap does not end in silence.
void SetUnopenedAddressHandler(std::function<void(const std::string& address)> handler);

/// Whether the device has a network just now, apart from itself.
bool HasNetwork();
/// Whether a network is there that may lead to this address. What runs on this device is reached without one.
bool CanReach(const Url& address);

/// Names this installation for good, unless the device facts name it.
std::string DeviceIdentifier();

}    // namespace Engine

using Engine::DeviceIdentifier;
using Engine::OpenAddress;
