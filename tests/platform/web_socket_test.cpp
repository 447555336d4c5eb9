// Tests whom a secure connection trusts.
#include "platform/web_socket.h"

#include <gtest/gtest.h>

#include <future>

#include "support/temporary_folder.h"
#include "support/web_socket_server.h"

namespace platform {
namespace {

/// Connects to the server, and returns whether both could talk.
bool can_talk(WebSocketServer& server, const std::string& host) {
    WebSocket socket;
    const WebSocketAddress address{true, host, server.port()};
    // connect waits for the server's answer, which accept gives on this thread, so the two can't
    // take turns on one.
    auto fault = std::async(std::launch::async, [&] { return socket.connect(address); });
    const bool is_accepted = server.accept();
    // Distrust is an answer that the tests ask for; any other fault also fails the test.
    if (const WebSocketFault result = fault.get(); result.kind != WebSocketFault::none) {
        EXPECT_EQ(result.kind, WebSocketFault::untrusted) << result.text;
        return false;
    }
    server.send("[]");
    std::string message;
    EXPECT_TRUE(server.is_compressed());
    return is_accepted && socket.receive(message) && message == "[]";
}

TEST(WebSocketTest, TrustsOnlyCertificatesOfThatHost) {
    WebSocketServer server;
    const TemporaryFolder folder;
    folder.write("server.pem", server.secure());
    // Nobody has vouched for the certificate yet, so even the right name is refused.
    EXPECT_FALSE(can_talk(server, "localhost"));

    setenv("SSL_CERT_FILE", (folder.path / "server.pem").c_str(), 1);  // this PC trusts the server now
    EXPECT_TRUE(can_talk(server, "localhost"));
    // The same server with the same trusted certificate, but that was not made out for this name.
    EXPECT_FALSE(can_talk(server, "127.0.0.1"));
    // Later tests in this process would trust the server's file as well.
    unsetenv("SSL_CERT_FILE");
}

TEST(WebSocketTest, WaitsNoLongerThanItIsTold) {
    WebSocketServer server;
    WebSocket socket;
    auto fault = std::async(std::launch::async, [&] { return socket.connect({false, "127.0.0.1", server.port()}); });
    ASSERT_TRUE(server.accept());
    EXPECT_EQ(fault.get().kind, WebSocketFault::none);
    server.send("[]");
    std::string message;
    EXPECT_TRUE(socket.receive(message, std::chrono::seconds(1)));
    // The only message has been taken, so this has to give up after 50 ms instead of waiting for
    // another.
    EXPECT_FALSE(socket.receive(message, std::chrono::milliseconds(50)));
}

TEST(WebSocketTest, KnowsAddressesInBrackets) {
    constexpr u16 unused_port = 1;
    const auto connect = [](const char* host) { return WebSocket().connect({false, host, unused_port}).text; };
    // Nothing listens at that port, so both attempts fail. Equal texts show that the brackets were
    // taken off before the address was looked up.
    EXPECT_EQ(connect("[::1]"), connect("::1")) << "nobody answers there, but the place is known";
}

}  // namespace
}  // namespace platform
