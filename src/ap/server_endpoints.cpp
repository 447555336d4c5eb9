// A server is written as HOST, HOST:PORT or either behind a scheme.
#include "ap/server_endpoints.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

namespace ap {
namespace {

// Strips the scheme and trailing slashes, splits the rest at its last colon, and checks host and
// port before it lists any address.
constexpr u16 usual_port = 38281;

// Shortens the caller's own view, so each later step sees only what is left.
bool take_prefix(std::string_view& text, std::string_view prefix) {
    const bool has_it = text.starts_with(prefix);
    text.remove_prefix(has_it ? prefix.size() : 0);
    return has_it;
}

}  // namespace

std::vector<platform::WebSocketAddress> server_endpoints(const std::string& server, bool has_password) {
    std::string_view text = server;
    const bool is_secure = take_prefix(text, "wss://");
    const bool is_plain = !is_secure && take_prefix(text, "ws://");
    while (text.ends_with('/')) {
        text.remove_suffix(1);
    }

    const std::size_t colon = text.rfind(':');
    const std::string host(text.substr(0, colon));
    long port = usual_port;
    if (colon != text.npos) {
        // Text without leading digits, as in "host:", gives 0, which the range check below
        // refuses.
        port = std::strtol(std::string(text.substr(colon + 1)).c_str(), nullptr, 10);  // passes over a path behind it
    }
    const bool is_host = !host.empty() && std::ranges::all_of(host, [](char c) { return c > ' ' && c < 0x7F; });
    // Must come before the casts to u16, which would turn 70000 into 4464.
    if (!is_host || port < 1 || port > 0xFFFF) {
        return {};
    }

    std::vector<platform::WebSocketAddress> endpoints;
    if (!is_plain) {
        endpoints.push_back({true, host, static_cast<u16>(port)});
    }
    const bool is_this_pc = host == "localhost" || host == "127.0.0.1";
    // With a password and no scheme, "localhost" gets both addresses, another host just the secure
    // one.
    if (is_plain || (!is_secure && (!has_password || is_this_pc))) {
        endpoints.push_back({false, host, static_cast<u16>(port)});
    }
    return endpoints;
}

}  // namespace ap
