// Finds out from what the player wrote where the multiworld server may be.
#pragma once

#include <string>
#include <vector>

#include "platform/web_socket.h"

namespace ap {

/// The addresses to try, in their order: "wss://" and "ws://" name one kind of connection, anything else stands for
/// both, the secure one first. A password goes out in the clear only after "ws://", or to this PC. Nothing for a text
/// that makes no sense.
std::vector<platform::WebSocketAddress> server_endpoints(const std::string& server, bool has_password);

}  // namespace ap
