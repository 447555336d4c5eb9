// The network thread connects, cuts what the server says into packets and leaves them for the game to fetch.
#include "ap/client.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <mutex>
#include <stdexcept>
#include <utility>

#include "ap/advice.h"
#include "ap/server_endpoints.h"
#include "platform/web_socket.h"

namespace vexa::ap {
namespace {

using nlohmann::json;
using std::chrono::seconds;

constexpr seconds pause_after_connection{1}, first_delay{1}, longest_delay{15};
constexpr seconds patience{3};                        // with a thread that has to end
constexpr std::size_t most_waiting_events = 1 << 16;  // while the game fetches none, as in its menus

/// Reads a message, which must be an array. The limits keep a server from using up our memory.
json parse_message(const std::string& text) {
    constexpr int deepest = 64;
    constexpr u32 most_values = 1 << 20;
    u32 count = 0;
    const auto check = [&](int depth, json::parse_event_t, const json&) {
        if (depth > deepest || ++count > most_values) {
            throw std::length_error("too much in one message");
        }
        return true;
    };
    try {
        return json::parse(text, check);
    } catch (const std::exception&) {
        return {};
    }
}

}  // namespace

/// What the client shares with its network thread, which may outlive it.
struct Client::State {
    std::string server;
    bool has_password;

    std::mutex mutex;  // for all below
    std::condition_variable changed;
    bool stop = false;
    bool has_ended = false;
    std::vector<NetEvent> events;
    std::shared_ptr<platform::WebSocket> socket;  // being connected, or open
    u64 open_id = 0;                              // of the open connection; 0 for none

    /// Waits, unless the client is stopped.
    void pause(seconds time) {
        std::unique_lock lock(mutex);
        changed.wait_for(lock, time, [this] { return stop; });
    }

    void push(NetEvent event) {
        const std::scoped_lock lock(mutex);
        events.push_back(std::move(event));
    }

    platform::WebSocketFault connect(const platform::WebSocketAddress& address);
    bool connect_to_any(const std::vector<platform::WebSocketAddress>& addresses);
    std::string converse(u64 id);
    bool take_packets(u64 id, const std::string& message, std::string& fault);
    void talk(u64 id);
};

/// Tries one address. Once the client is stopped, the socket is closed as soon as it is known.
platform::WebSocketFault Client::State::connect(const platform::WebSocketAddress& address) {
    const auto attempt = std::make_shared<platform::WebSocket>();
    {
        const std::scoped_lock lock(mutex);
        if (stop) {
            return {platform::WebSocketFault::unreachable, "stopped"};
        }
        socket = attempt;
    }
    return attempt->connect(address);
}

/// Many servers have only one kind of line: what is wrong with the other is told when neither leads there.
bool Client::State::connect_to_any(const std::vector<platform::WebSocketAddress>& addresses) {
    using Fault = platform::WebSocketFault;
    std::string log;
    const char* advice = Advice::no_answer;
    for (const auto& address : addresses) {
        const Fault fault = connect(address);
        if (fault.kind == Fault::none) {
            return true;
        }
        log += std::string("[AP] connect ") + (address.is_secure ? "wss://" : "ws://") + address.host + ":" +
               std::to_string(address.port) + " failed: " + fault.text + "\n";
        if (fault.kind == Fault::untrusted) {
            advice = Advice::no_proof;
        } else if (fault.kind == Fault::insecure && addresses.size() == 1) {
            advice = Advice::no_secure_line;
        }
    }
    std::fputs(log.c_str(), stderr);
    push({NetEvent::Failed, 0, {}, {}, advice});
    return false;
}

/// Turns each command of a message into an event; false when the connection cannot go on.
bool Client::State::take_packets(u64 id, const std::string& message, std::string& fault) {
    json packets = parse_message(message);
    if (!packets.is_array()) {
        fault = "malformed packet";
        return false;
    }
    const std::scoped_lock lock(mutex);
    for (json& packet : packets) {
        const auto command = packet.find("cmd");
        if (command != packet.end() && command->is_string()) {
            std::string name = *command;
            events.push_back({NetEvent::Packet, id, std::move(name), std::move(packet), {}});
        }
    }
    if (events.size() > most_waiting_events) {
        events.clear();  // the next connection brings everything again
        fault = "too many packets wait for the game";
        return false;
    }
    return true;
}

/// Listens until the connection ends, and returns why.
std::string Client::State::converse(u64 id) {
    std::string message, fault;
    while (socket->receive(message)) {
        if (!take_packets(id, message, fault)) {
            return fault;
        }
    }
    return message;
}

void Client::State::talk(u64 id) {
    {
        const std::scoped_lock lock(mutex);
        open_id = id;
        events.push_back({NetEvent::Opened, id, {}, {}, {}});
    }
    const std::string reason = converse(id);
    const std::scoped_lock lock(mutex);
    open_id = 0;
    socket = nullptr;
    events.push_back({NetEvent::Closed, id, {}, {}, stop ? "stopped" : reason});
}

void Client::Run(std::shared_ptr<State> state) {
    const auto endpoints = Endpoints(state->server, state->has_password);
    if (endpoints.empty()) {
        std::fprintf(stderr, "[AP] %s: invalid server address\n", state->server.c_str());
        state->push({NetEvent::Closed, 0, {}, {}, "invalid server address"});
        state->push({NetEvent::Failed, 0, {}, {}, Advice::no_address});
    }
    const auto is_stopped = [&] {
        const std::scoped_lock lock(state->mutex);
        return state->stop;
    };
    seconds delay = first_delay;
    for (u64 id = 1; !endpoints.empty() && !is_stopped();) {
        if (state->connect_to_any(endpoints)) {
            state->talk(id++);
            state->pause(pause_after_connection);
            delay = 2 * first_delay;
        } else {
            state->pause(delay);
            delay = std::min(2 * delay, longest_delay);
        }
    }
    const std::scoped_lock lock(state->mutex);
    state->socket = nullptr;
    state->has_ended = true;
    state->changed.notify_all();
}

void Client::Start(std::string server, bool has_password) {
    Stop();
    state_ = std::make_shared<State>();
    state_->server = std::move(server);
    state_->has_password = has_password;
    thread_ = std::thread(Run, state_);
}

std::vector<NetEvent> Client::Drain() {
    if (!state_) {
        return {};
    }
    const std::scoped_lock lock(state_->mutex);
    return std::exchange(state_->events, {});
}

void Client::Send(u64 id, const json& packet) {
    if (!state_) {
        return;
    }
    const std::scoped_lock lock(state_->mutex);
    if (id != 0 && id == state_->open_id) {
        // Names come from outside: letters that are no UTF-8 are replaced.
        state_->socket->send(packet.dump(-1, ' ', false, json::error_handler_t::replace));
    }
}

void Client::RequestStop() {
    if (!state_) {
        return;
    }
    const std::scoped_lock lock(state_->mutex);
    state_->stop = true;
    state_->changed.notify_all();
    if (state_->socket) {
        state_->socket->close();
    }
}

void Client::Stop() {
    if (!state_) {
        return;
    }
    RequestStop();
    std::unique_lock lock(state_->mutex);
    const bool has_ended = state_->changed.wait_for(lock, patience, [this] { return state_->has_ended; });
    lock.unlock();
    if (has_ended) {
        thread_.join();
    } else {
        std::fputs("[AP] network thread still closing; detached\n", stderr);
        thread_.detach();
    }
    state_ = nullptr;
}

}  // namespace vexa::ap
