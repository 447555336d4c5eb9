// Connects to the multiworld server, connects again after a break and exchanges messages without holding up the game.
#pragma once

#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <thread>
#include <vector>

#include "guest/types.h"

namespace vexa::ap {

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
    ~Client() { Stop(); }
    Client(const Client&) = delete;

    /// Connects to the server, again and again until the client is stopped.
    void Start(std::string server, bool has_password);

    /// Returns what has happened since the last call.
    std::vector<NetEvent> Drain();

    /// Sends a packet, if that connection is still open.
    void Send(u64 id, const nlohmann::json& packet);

    /// Lets the connection end. What happens until then can still be read.
    void RequestStop();

    /// Ends the connection, and waits for that a little while.
    void Stop();

  private:
    struct State;
    static void Run(std::shared_ptr<State> state);

    std::shared_ptr<State> state_;
    std::thread thread_;
};

}  // namespace vexa::ap
