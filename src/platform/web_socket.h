// Connects to a server that speaks in whole messages: a WebSocket, by itself or inside TLS.
#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "guest/types.h"

namespace platform {

struct WebSocketAddress {
    bool is_secure = true;  // the server must prove who it is, by the certificates that this PC trusts
    std::string host;
    u16 port = 0;
};

/// Why there is no connection. The kinds are in the order in which connecting gets to them.
struct WebSocketFault {
    enum Kind {
        none,
        unreachable,
        insecure,   // the server has no TLS
        untrusted,  // it does not prove who it is
        refused     // it speaks something else
    };

    Kind kind = none;
    std::string text;  // for the log
};

/// One connection. The thread that connects it also waits for its messages; the others may send and close.
class WebSocket {
  public:
    WebSocket();
    ~WebSocket();
    WebSocket(const WebSocket&) = delete;

    /// Tries all places that the host's name stands for.
    WebSocketFault connect(const WebSocketAddress& address);

    /// Waits for the next message. False, with the reason in its place, once the connection has ended. Who gives a
    /// time ends it himself when no message has come by then.
    bool receive(std::string& message, std::chrono::milliseconds patience = {});

    /// Sends a text after those before it, and returns at once.
    void send(std::string text);

    /// Says goodbye to the server, or gives up connecting. The thread that waits hears of it.
    void close();

  private:
    struct Link;
    std::unique_ptr<Link> link_;
};

}  // namespace platform
