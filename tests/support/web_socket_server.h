// A WebSocket server on this PC, for one client at a time. The test itself speaks for it.
#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "guest/types.h"

class WebSocketServer {
  public:
    WebSocketServer();
    ~WebSocketServer();

    /// With a client that ought to do something. Only a broken one needs so long, however busy the PC is.
    static constexpr std::chrono::minutes patience{5};

    /// Talks through TLS from now on, with a certificate that has just been made for "localhost". Returns it.
    std::string secure();

    u16 port() const;

    /// Waits for a client; false when none comes, or it goes away again.
    bool accept();

    /// Whether the client that came last has agreed to compress messages.
    bool is_compressed() const;

    /// Waits for the client's next message; empty when none comes.
    std::string receive();

    void send(const std::string& message);
    void send_in_parts(const std::string& message, std::size_t part_size);
    void say_goodbye();
    void break_off();

  private:
    struct Link;
    std::unique_ptr<Link> link_;
};
