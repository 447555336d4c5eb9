// One thread does all reading and writing, while it connects or waits for a message: what other threads want is handed
// over to it.
#include "platform/web_socket.h"

#include <openssl/err.h>
#include <openssl/ssl.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <deque>
#include <optional>
#include <variant>

namespace platform {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;

using Error = beast::error_code;
using PlainStream = websocket::stream<beast::tcp_stream>;
using SecureStream = websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

constexpr std::chrono::seconds longest_step{10};     // of connecting to one place
constexpr std::chrono::seconds longest_greeting{5};  // of TLS: a server without it may wait for ever for more
constexpr std::chrono::seconds longest_silence{60};  // the server is asked for a sign of life after half of it
constexpr std::chrono::seconds longest_goodbye{1};   // a server that doesn't answer is left without
constexpr std::size_t largest_message = 64 << 20;    // bytes
constexpr char program_name[] = "VexaRecomp-AP/1";

std::string describe(const Error& error) {
    return std::to_string(error.value()) + ": " + error.message();
}

WebSocketFault make_fault(WebSocketFault::Kind kind, const Error& error, u32 status = 0) {
    return {kind, "WebSocket upgrade failed (status " + std::to_string(status) + ", error " + describe(error) + ")"};
}

/// Addresses of IPv6 are written in brackets, so that a port can follow.
std::string without_brackets(const std::string& host) {
    // The length is at least 2 here, as one character cannot be both brackets. "[::1]" has 5, so 3
    // are taken from the second on: "::1".
    return host.starts_with('[') && host.ends_with(']') ? host.substr(1, host.size() - 2) : host;
}

}  // namespace

// Other threads only post functions to the context. Those run while the waiting thread is inside
// finish(), so the flags and the texts need no lock. Between two calls of connect() or receive()
// posted functions lie idle, and no text goes out. The context is declared before the stream and
// the timers because they refer to it and must be destroyed first.
struct WebSocket::Link {
    asio::io_context context{1};
    // A context that runs out of work stops until it is restarted. After that, run_one() would
    // return at once, and the loop in finish() would spin without ending the next step.
    asio::executor_work_guard<asio::io_context::executor_type> stays_ready{context.get_executor()};
    asio::ssl::context security{asio::ssl::context::tls_client};
    std::variant<std::monostate, PlainStream, SecureStream> stream;
    asio::steady_timer goodbye{context};
    asio::steady_timer patience{context};
    bool is_waited_for = false;     // a message, for no longer than that
    // A deque leaves its elements where they are when one is added behind. The write under way
    // reads from the first text, which a vector might move.
    std::deque<std::string> texts;  // to be sent; the first is on its way
    bool is_open = false;
    bool is_closing = false;

    /// Runs one step to its end, and meanwhile whatever other threads have asked for.
    template <class Start>
    Error finish(Start start) {
        std::optional<Error> result;
        start([&result](Error error, auto&&...) { result = error; });
        while (!result) {
            context.run_one();
        }
        return *result;
    }

    /// Calls the function with the stream that there is, if any.
    template <class Function>
    void with_stream(Function function) {
        std::visit(
            [&](auto& which) {
                if constexpr (!std::is_same_v<decltype(which), std::monostate&>) {
                    function(which);
                }
            },
            stream);
    }

    Error secure(SecureStream& socket, const std::string& host);
    template <class Stream>
    WebSocketFault open(Stream& socket, const asio::ip::tcp::endpoint& place, const WebSocketAddress& address);
    WebSocketFault open(const asio::ip::tcp::endpoint& place, const WebSocketAddress& address);
    void send_first();
    void close();
};

/// Begins TLS. The server's certificate must be valid, and made out to the host.
Error WebSocket::Link::secure(SecureStream& socket, const std::string& host) {
    socket.next_layer().set_verify_mode(asio::ssl::verify_peer);
    socket.next_layer().set_verify_callback(asio::ssl::host_name_verification(host));
    SSL_set_tlsext_host_name(socket.next_layer().native_handle(), host.c_str());  // for servers with several names
    return finish([&](auto done) { socket.next_layer().async_handshake(asio::ssl::stream_base::client, done); });
}

template <class Stream>
WebSocketFault WebSocket::Link::open(Stream& socket, const asio::ip::tcp::endpoint& place,
                                     const WebSocketAddress& address) {
    beast::tcp_stream& line = beast::get_lowest_layer(socket);
    line.expires_after(longest_step);
    if (const Error error = finish([&](auto done) { line.async_connect(place, done); })) {
        return make_fault(WebSocketFault::unreachable, error);
    }
    if constexpr (std::is_same_v<Stream, SecureStream>) {
        line.expires_after(longest_greeting);
        if (const Error error = secure(socket, without_brackets(address.host))) {
            const bool is_untrusted =
                ERR_GET_REASON(static_cast<unsigned long>(error.value())) == SSL_R_CERTIFICATE_VERIFY_FAILED;
            return make_fault(is_untrusted ? WebSocketFault::untrusted : WebSocketFault::insecure, error);
        }
    }

    // The deadline set above counts for later reads and writes as well, and would cut a plain
    // connection 10 seconds after it began to connect.
    line.expires_never();  // the WebSocket has its own limits
    socket.set_option(websocket::stream_base::timeout{longest_step, longest_silence, true});
    socket.set_option(websocket::stream_base::decorator(
        [](websocket::request_type& request) { request.set(beast::http::field::user_agent, program_name); }));
    websocket::permessage_deflate compression;
    compression.client_enable = true;
    socket.set_option(compression);
    socket.read_message_max(largest_message);
    const std::string host = address.host + ":" + std::to_string(address.port);
    websocket::response_type answer;
    // A new response says 200. With 0 instead, the log can tell a handshake that broke off before
    // any answer from one that the server answered with, say, 404.
    answer.result(0u);
    if (const Error error = finish([&](auto done) { socket.async_handshake(answer, host, "/", done); })) {
        return make_fault(WebSocketFault::refused, error, answer.result_int());
    }
    is_open = true;
    return {};
}

// Each place gets a new stream, which replaces and destroys the one that failed before it.
WebSocketFault WebSocket::Link::open(const asio::ip::tcp::endpoint& place, const WebSocketAddress& address) {
    return address.is_secure ? open(stream.emplace<SecureStream>(context, security), place, address)
                             : open(stream.emplace<PlainStream>(context), place, address);
}

void WebSocket::Link::send_first() {
    const auto when_sent = [this](Error error, std::size_t) {
        // The write has read from this text until now. If others have queued up behind it, the
        // next one starts here, so that no two writes overlap, which the stream forbids.
        texts.pop_front();
        if (error) {
            close();
        } else if (!texts.empty()) {
            send_first();
        }
    };
    with_stream([&](auto& socket) { socket.async_write(asio::buffer(texts.front()), when_sent); });
}

void WebSocket::Link::close() {
    // Closing can be asked for by another thread, by a patience that ran out and by a failed
    // write, but the goodbye may be started only once.
    if (std::exchange(is_closing, true)) {
        return;
    }
    // Closing the socket makes the step that is under way fail, which gets the waiting thread out
    // of finish(). A cancelled timer brings an error, and then nothing is closed.
    const auto hang_up = [this](Error error) {
        if (!error) {
            with_stream([](auto& socket) { beast::get_lowest_layer(socket).close(); });
        }
    };
    if (!is_open) {
        hang_up({});
        return;
    }
    with_stream([](auto& socket) { socket.async_close(websocket::close_code::normal, [](Error) {}); });
    goodbye.expires_after(longest_goodbye);
    goodbye.async_wait(hang_up);
}

WebSocket::WebSocket() : link_(std::make_unique<Link>()) {}
WebSocket::~WebSocket() = default;

WebSocketFault WebSocket::connect(const WebSocketAddress& address) {
    Error error;
    link_->security.set_default_verify_paths(error);  // without them no certificate is trusted
    // This blocks and runs no posted functions. A close() asked for meanwhile takes effect in the
    // first step after it.
    const auto places = asio::ip::tcp::resolver(link_->context)
                            .resolve(without_brackets(address.host), std::to_string(address.port), error);
    WebSocketFault worst = make_fault(WebSocketFault::unreachable, error);
    for (const auto& place : places) {
        const WebSocketFault fault = link_->open(place, address);
        if (fault.kind == WebSocketFault::none || link_->is_closing) {
            return fault;
        }
        // Later kinds outrank earlier ones, so the fault tells how far connecting ever got:
        // refused (4) at the first address and unreachable (1) at the second give refused. At
        // equal rank the last one counts.
        if (fault.kind >= worst.kind) {
            worst = fault;
        }
    }
    return worst;
}

bool WebSocket::receive(std::string& message, std::chrono::milliseconds patience) {
    message.clear();
    if (patience.count() > 0) {
        link_->is_waited_for = true;
        link_->patience.expires_after(patience);
        link_->patience.async_wait([link = link_.get()](Error error) {
            // A wait that has already run out can no longer be cancelled, and its function may
            // still be queued when the message arrives. The flag, cleared after the read, keeps it
            // from closing then.
            if (!error && link->is_waited_for) {
                link->close();
            }
        });
    }
    auto buffer = asio::dynamic_buffer(message);
    // Stays so when there is no stream because connect() never got to one; the caller then reads
    // "server closed".
    Error error = websocket::error::closed;
    link_->with_stream(
        [&](auto& socket) { error = link_->finish([&](auto done) { socket.async_read(buffer, done); }); });
    link_->is_waited_for = false;
    link_->patience.cancel();
    if (error == websocket::error::closed) {
        message = "server closed";
    } else if (error == websocket::error::message_too_big) {
        message = "message too large";
    } else if (error) {
        message = "receive error " + describe(error);
    }
    return !error;
}

void WebSocket::send(std::string text) {
    asio::post(link_->context, [link = link_.get(), text = std::move(text)]() mutable {
        // Checked when the function runs, not when send() is called: a text whose turn comes
        // before the handshake is done, or after closing began, is dropped without notice.
        if (link->is_open && !link->is_closing) {
            link->texts.push_back(std::move(text));
            // A first text starts the writing. A second that comes meanwhile makes 2 and only
            // waits, until when_sent gets to it.
            if (link->texts.size() == 1) {
                link->send_first();
            }
        }
    });
}

void WebSocket::close() {
    asio::post(link_->context, [link = link_.get()] { link->close(); });
}

}  // namespace platform
