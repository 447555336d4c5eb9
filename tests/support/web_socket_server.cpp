// Each call runs until it has done its work, or until it is clear that the client doesn't do its part.
#include "support/web_socket_server.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <optional>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using tcp = asio::ip::tcp;

// Plays the server's side of a WebSocket talk over loopback, entirely on the caller's thread. Each
// operation starts asynchronously, and the shared context then runs until its handler has stored a
// result or patience is over. accept() builds a plain stream or one through TLS, and the later
// calls use whichever is_secure selects, so secure() belongs before accept(), and reading or
// writing after it.
struct WebSocketServer::Link {
    asio::io_context context;
    // Port 0 lets the system pick a free one, which port() reads back. The acceptor and the
    // streams need the context, which therefore stands before them and is destroyed after them.
    tcp::acceptor acceptor{context, {asio::ip::address_v4::loopback(), 0}};
    asio::ssl::context security{asio::ssl::context::tls_server};
    bool is_secure = false;
    bool is_compressed = false;
    std::optional<websocket::stream<beast::tcp_stream>> plain;
    std::optional<websocket::stream<beast::ssl_stream<beast::tcp_stream>>> secure;

    // The handler keeps the error code and drops further arguments, such as byte counts. False
    // means an error as well as no result in time.
    template <class Start>
    bool finish(Start start) {
        std::optional<beast::error_code> result;
        start([&result](beast::error_code error, auto&&...) { result = error; });
        const auto end = std::chrono::steady_clock::now() + patience;
        // A context that has run out of work stays stopped, and would return at once without this.
        context.restart();
        while (!result && context.run_one_until(end)) {
        }
        return result && !*result;
    }

    template <class Start>
    bool with_stream(Start start) {
        return is_secure ? finish([&](auto done) { start(*secure, done); })
                         : finish([&](auto done) { start(*plain, done); });
    }
};

WebSocketServer::WebSocketServer() : link_(std::make_unique<Link>()) {}
WebSocketServer::~WebSocketServer() = default;

std::string WebSocketServer::secure() {
    EVP_PKEY* const key = EVP_EC_gen("P-256");
    X509* const certificate = X509_new();
    // Versions count from 0, so 2 means X.509 v3, which extensions need.
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_NAME* const name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const u8*>("Test server"), -1, -1, 0);
    // Issuer and subject are the same: the certificate signs itself, so a client can take it as
    // its own root.
    X509_set_issuer_name(certificate, name);
    X509_EXTENSION* const hosts = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
    X509_add_ext(certificate, hosts, -1);
    X509_set_pubkey(certificate, key);
    X509_sign(certificate, key, EVP_sha256());

    // The TLS context holds its own references to certificate and key, which is why both can be
    // freed below.
    SSL_CTX_use_certificate(link_->security.native_handle(), certificate);
    SSL_CTX_use_PrivateKey(link_->security.native_handle(), key);
    link_->is_secure = true;
    BIO* const text = BIO_new(BIO_s_mem());
    PEM_write_bio_X509(text, certificate);
    char* begin;
    const std::string result(begin, static_cast<std::size_t>(BIO_get_mem_data(text, &begin)));
    BIO_free(text);
    X509_EXTENSION_free(hosts);
    X509_free(certificate);
    EVP_PKEY_free(key);
    return result;
}

u16 WebSocketServer::port() const {
    return link_->acceptor.local_endpoint().port();
}

bool WebSocketServer::accept() {
    tcp::socket socket(link_->context);
    if (!link_->finish([&](auto done) { link_->acceptor.async_accept(socket, done); })) {
        return false;
    }
    if (!link_->is_secure) {
        link_->plain.emplace(std::move(socket));
    } else {
        link_->secure.emplace(std::move(socket), link_->security);
        // TLS lies below the WebSocket stream and must be agreed before the upgrade request can be
        // read.
        const auto handshake = [&](auto done) {
            link_->secure->next_layer().async_handshake(asio::ssl::stream_base::server, done);
        };
        if (!link_->finish(handshake)) {
            return false;
        }
    }
    return link_->with_stream([this](auto& stream, auto done) {
        stream.auto_fragment(false);  // large messages go faster so
        websocket::permessage_deflate compression;
        compression.server_enable = true;
        stream.set_option(compression);
        // Runs on the finished answer to the upgrade, which names an extension only if the client
        // offered compression too.
        stream.set_option(websocket::stream_base::decorator([this](websocket::response_type& answer) {
            link_->is_compressed = answer.count(beast::http::field::sec_websocket_extensions) > 0;
        }));
        stream.async_accept(done);
    });
}

bool WebSocketServer::is_compressed() const {
    return link_->is_compressed;
}

std::string WebSocketServer::receive() {
    std::string message;
    auto buffer = asio::dynamic_buffer(message);
    // A failed read gives an empty string even if a part has arrived, so an empty message looks
    // the same as none.
    const bool is_read = link_->with_stream([&](auto& stream, auto done) { stream.async_read(buffer, done); });
    return is_read ? message : "";
}

void WebSocketServer::send(const std::string& message) {
    link_->with_stream([&](auto& stream, auto done) { stream.async_write(asio::buffer(message), done); });
}

void WebSocketServer::send_in_parts(const std::string& message, std::size_t part_size) {
    for (std::size_t i = 0; i < message.size(); i += part_size) {
        const std::string part = message.substr(i, part_size);
        // Marks the frame that ends the message: 10 bytes in parts of 4 go as 4, 4 and 2, and at i
        // = 8 the sum 12 reaches the size. The part size must be above 0, and an empty message
        // sends nothing.
        const bool is_last = i + part_size >= message.size();
        link_->with_stream(
            [&](auto& stream, auto done) { stream.async_write_some(is_last, asio::buffer(part), done); });
    }
}

void WebSocketServer::say_goodbye() {
    link_->with_stream([](auto& stream, auto done) { stream.async_close(websocket::close_code::normal, done); });
}

void WebSocketServer::break_off() {
    // Destroying the stream closes its socket without a close frame. The acceptor stays open for
    // the next client.
    link_->plain.reset();
    link_->secure.reset();
}
