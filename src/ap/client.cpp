// The network thread connects, cuts what the server says into packets and leaves them for the game to fetch.
#include "ap/client.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <mutex>
#include <string_view>
#include <utility>

#include "ap/advice.h"
#include "ap/server_endpoints.h"
#include "platform/web_socket.h"

namespace ap {
namespace {

using nlohmann::json;
using std::chrono::seconds;

constexpr seconds pause_after_connection{1}, first_delay{1}, longest_delay{15};
constexpr seconds patience{3};          // with a thread that has to end
constexpr seconds longest_greeting{8};  // of a server that takes the connection, and ought to introduce itself
constexpr u32 most_values = 1 << 20;    // in a message, and in all that wait while the game fetches none
constexpr std::size_t most_waiting_bytes = 64 << 20;

/// The commands that the game obeys: others are not kept for it.
constexpr std::array known_commands{"RoomInfo", "Connected", "ConnectionRefused", "ReceivedItems"};

/// Counts the values of a message before it is read, since a hostile server would use up our memory with them; one that
/// nests too deep has too many.
u32 count_values(std::string_view text) {
    constexpr u32 deepest = 64;
    u32 count = 1, depth = 0;
    bool in_text = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char letter = text[i];
        if (letter == '"') {
            in_text = !in_text;
        } else if (in_text) {
            i += letter == '\\';
        } else if (letter == '[' || letter == '{') {
            ++count;
            if (++depth > deepest) {
                return most_values + 1;
            }
        } else if (letter == ']' || letter == '}') {
            --depth;
        } else {
            count += letter == ',';
        }
    }
    return count;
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
    std::size_t waiting_bytes = 0;  // of the messages from which they come
    u32 waiting_values = 0;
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
    const char* advice = advice::no_answer;
    for (const auto& address : addresses) {
        const Fault fault = connect(address);
        if (fault.kind == Fault::none) {
            return true;
        }
        log += std::string("[AP] connect ") + (address.is_secure ? "wss://" : "ws://") + address.host + ":" +
               std::to_string(address.port) + " failed: " + fault.text + "\n";
        if (fault.kind == Fault::untrusted) {
            advice = advice::no_proof;
        } else if (fault.kind == Fault::insecure && addresses.size() == 1) {
            advice = advice::no_secure_line;
        }
    }
    std::fputs(log.c_str(), stderr);
    push({NetEvent::Failed, 0, {}, {}, advice});
    return false;
}

/// Turns each command of a message into an event; false when the connection cannot go on.
bool Client::State::take_packets(u64 id, const std::string& message, std::string& fault) {
    const u32 value_count = count_values(message);
    json packets = value_count <= most_values ? json::parse(message, nullptr, false) : json();
    if (!packets.is_array()) {
        fault = "malformed packet";
        return false;
    }
    const std::scoped_lock lock(mutex);
    const std::size_t waiting_before = events.size();
    for (json& packet : packets) {
        const auto command = packet.find("cmd");
        if (command != packet.end() && command->is_string() && std::ranges::count(known_commands, *command) > 0) {
            std::string name = *command;
            events.push_back({NetEvent::Packet, id, std::move(name), std::move(packet), {}});
        }
    }
    if (events.size() == waiting_before) {
        return true;
    }
    waiting_bytes += message.size();
    waiting_values += value_count;
    if (waiting_bytes > most_waiting_bytes || waiting_values > most_values) {
        events.clear();  // the next connection brings everything again
        waiting_bytes = waiting_values = 0;
        fault = "too many packets wait for the game";
        return false;
    }
    return true;
}

/// Listens until the connection ends, and returns why.
std::string Client::State::converse(u64 id) {
    using std::chrono::steady_clock;
    const steady_clock::time_point start = steady_clock::now();
    std::string message, fault;
    if (!socket->receive(message, longest_greeting)) {
        if (steady_clock::now() - start >= longest_greeting) {
            std::fputs("[AP] the server takes the connection, but says nothing\n", stderr);
            push({NetEvent::Failed, 0, {}, {}, advice::no_answer});
        }
        return message;
    }
    do {
        if (!take_packets(id, message, fault)) {
            return fault;
        }
    } while (socket->receive(message));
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

void Client::run(std::shared_ptr<State> state) {
    const auto endpoints = server_endpoints(state->server, state->has_password);
    if (endpoints.empty()) {
        std::fprintf(stderr, "[AP] %s: invalid server address\n", state->server.c_str());
        state->push({NetEvent::Closed, 0, {}, {}, "invalid server address"});
        state->push({NetEvent::Failed, 0, {}, {}, advice::no_address});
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

void Client::start(std::string server, bool has_password) {
    stop();
    state_ = std::make_shared<State>();
    state_->server = std::move(server);
    state_->has_password = has_password;
    thread_ = std::thread(run, state_);
}

std::vector<NetEvent> Client::drain() {
    if (!state_) {
        return {};
    }
    const std::scoped_lock lock(state_->mutex);
    state_->waiting_bytes = state_->waiting_values = 0;
    return std::exchange(state_->events, {});
}

void Client::send(u64 id, const json& packet) {
    if (!state_) {
        return;
    }
    const std::scoped_lock lock(state_->mutex);
    if (id != 0 && id == state_->open_id) {
        // Names come from outside: letters that are no UTF-8 are replaced.
        state_->socket->send(packet.dump(-1, ' ', false, json::error_handler_t::replace));
    }
}

void Client::request_stop() {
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

void Client::stop() {
    if (!state_) {
        return;
    }
    request_stop();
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

}  // namespace ap
