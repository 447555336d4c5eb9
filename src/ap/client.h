// Connects to the multiworld server, connects again after a break and exchanges messages without holding up the game.
#pragma once

#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <thread>
#include <vector>

#include "guest/types.h"

namespace ap {

/// What has happened on the connection. Each one opens, brings packets and closes, or there is none.
struct NetEvent {
    enum Kind { Packet, Opened, Closed, Failed };

    Kind kind;
    u64 id;                 // of the connection
    std::string cmd;        // what the packet is
    nlohmann::json packet;  // an object
    std::string text;       // why the connection has closed, or what the player can do when there is none
};

/// A thread of its own does the talking. All functions are for one other thread at a time, and none but Stop waits.
class Client {
  public:
    Client() = default;
    ~Client() { stop(); }
    Client(const Client&) = delete;

    /// Connects to the server, again and again until the client is stopped.
    void start(std::string server, bool has_password);

    /// Returns what has happened since the last call.
    std::vector<NetEvent> drain();

    /// Sends a packet, if that connection is still open.
    void send(u64 id, const nlohmann::json& packet);

    /// Lets the connection end. What happens until then can still be read.
    void request_stop();

    /// Ends the connection, and waits for that a little while.
    void stop();

  private:
    struct State;
    static void run(std::shared_ptr<State> state);

    std::shared_ptr<State> state_;
    std::thread thread_;
};

}  // namespace ap
