// Tests the client's thread against a server that behaves well, badly and not at all.
#include "ap/client.h"

#include <gtest/gtest.h>

#include <chrono>

#include "ap/advice.h"
#include "ap/server_endpoints.h"
#include "support/web_socket_server.h"

namespace ap {
namespace {

using nlohmann::json;

// Each row joins the endpoints into one text, so their number and order are compared too. An
// address that can't be used gives no endpoints, and thus an empty text.
TEST(EndpointsTest, ReadsWhatThePlayerWrites) {
    const struct {
        const char* server;
        const char* endpoints;
        bool has_password = false;
    } cases[] = {
        {"localhost", "s localhost 38281, p localhost 38281, "},
        {"localhost:40000///", "s localhost 40000, p localhost 40000, "},
        {"localhost:40000/room", "s localhost 40000, p localhost 40000, "},
        {"ws://localhost:40000", "p localhost 40000, "},
        {"wss://localhost", "s localhost 38281, "},
        {"localhost", "s localhost 38281, p localhost 38281, ", true},
        {"multiworld.example", "s multiworld.example 38281, p multiworld.example 38281, "},
        {"multiworld.example", "s multiworld.example 38281, ", true},
        {"ws://multiworld.example", "p multiworld.example 38281, ", true},
        {"", ""},
        {"wss://", ""},
        {"///", ""},
        {":40000", ""},
        {"localhost:", ""},
        {"localhost:abc", ""},
        {"localhost:0", ""},
        {"localhost:65536", ""},
        {"localhost:99999999999999999999", ""},
        {"l\xC3\xB6we", ""},
    };
    for (const auto& [server, expected, has_password] : cases) {
        std::string endpoints;
        for (const auto& [is_secure, host, port] : server_endpoints(server, has_password)) {
            // An endpoint ends with a comma and a space, even the last: a plain one on port 40000
            // becomes "p localhost 40000, ".
            endpoints += std::string(is_secure ? "s " : "p ") + host + " " + std::to_string(port) + ", ";
        }
        EXPECT_EQ(endpoints, expected) << server;
    }
}

// Runs a real client against a server on this PC. A test begins with the connection accepted, but
// with its "opened 1" event still waiting to be taken.
class ClientTest : public testing::Test {
  protected:
    void SetUp() override {
        client.start("ws://127.0.0.1:" + std::to_string(server.port()), false);
        ASSERT_TRUE(server.accept());
    }
    void TearDown() override {
        server.break_off();
        client.stop();
    }

    /// Waits for the client's next event, and returns it as a text.
    std::string next() {
        // Bounds the wait, so that an event that never comes fails the test instead of hanging it.
        const auto end = std::chrono::steady_clock::now() + WebSocketServer::patience;
        while (events.empty() && std::chrono::steady_clock::now() < end) {
            // This replaces the whole list, which loses nothing because the loop only runs while
            // the list is empty. One drain may bring several events; later calls hand them out in
            // order.
            events = client.drain();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (events.empty()) {
            return "nothing";
        }
        const NetEvent event = std::move(events.front());
        events.erase(events.begin());
        const std::string id = " " + std::to_string(event.id);
        switch (event.kind) {
            case NetEvent::Opened:
                return "opened" + id;
            case NetEvent::Closed:
                return "closed" + id + ": " + event.text;
            case NetEvent::Failed:
                // Such an event is told by its advice alone, without a connection number, so tests
                // can compare it directly with the texts in advice.
                return event.text;
            default:
                // The dump has no spaces and sorts the keys, whatever the server's message looked
                // like.
                return event.cmd + id + ": " + event.packet.dump();
        }
    }

    /// Lets the client come back. On a busy PC it may give up some attempts before the server looks.
    void await_return() {
        // An accept that fails only means that this attempt is over, so the server looks again
        // until one succeeds.
        while (!server.accept()) {
        }
    }

    // Members are destroyed in reverse order, so the client goes before the server that it talks
    // to.
    WebSocketServer server;
    Client client;
    std::vector<NetEvent> events;
};

// One message may hold many packets. Entries that are no objects, or have no text as their "cmd",
// are passed over without ending the connection, and PrintJSON gives no event. Brackets and quotes
// inside a string must not be taken for the end of a packet.
TEST_F(ClientTest, CutsMessagesIntoPackets) {
    EXPECT_EQ(next(), "opened 1");
    server.send("[]");
    server.send(
        R"([{"cmd": "RoomInfo", "x": "[,\"{"}, 7, {"x": 2}, {"cmd": 3}, "cmd", {"cmd": "PrintJSON"}, {"cmd": "Connected"}])");
    server.send_in_parts(R"([{"cmd": "ReceivedItems"}])", 5);
    EXPECT_EQ(next(), R"(RoomInfo 1: {"cmd":"RoomInfo","x":"[,\"{"})");
    EXPECT_EQ(next(), R"(Connected 1: {"cmd":"Connected"})");
    EXPECT_EQ(next(), R"(ReceivedItems 1: {"cmd":"ReceivedItems"})");
    server.say_goodbye();
    EXPECT_EQ(next(), "closed 1: server closed");
}

TEST_F(ClientTest, LeavesServersThatTalkNonsenseAndComesBack) {
    const std::string deep(1'000'000, '[');
    // One zero here and 2^20 more below make 1,048,577 elements, just over a round million in
    // binary. The other long message is deep instead of wide: a reader that calls itself would
    // need a million nested calls.
    std::string many = "[0";
    for (int i = 0; i < 1 << 20; ++i) {
        many += ",0";
    }
    u64 id = 1;
    for (const std::string& message : {std::string(R"({"cmd": "One"})"), deep, many + "]"}) {
        EXPECT_EQ(next(), "opened " + std::to_string(id));
        server.send(message);
        EXPECT_EQ(next(), "closed " + std::to_string(id) + ": malformed packet");
        // The client comes back by itself after each malformed message, and the new connection's
        // number is one higher.
        ASSERT_TRUE(server.accept());
        ++id;
    }
}

TEST_F(ClientTest, KeepsNoMoreThanItsShareForAGameThatIsPaused) {
    EXPECT_EQ(next(), "opened 1");
    server.send("[]");  // the client does not wait long for the first message
    // Ten of these come to 90 MiB. They must not use up the share, since chat is never handed to
    // the game.
    const std::string chatter = R"([{"cmd": "PrintJSON", "data": ")" + std::string(9 << 20, 'x') + "\"}]";
    for (int i = 0; i < 10; ++i) {
        server.send(chatter);
    }
    // As text this is only about 600 KB, but it holds 300,001 values. Four of them wait together
    // because the test takes no events in the meantime.
    std::string items = R"([{"cmd": "ReceivedItems", "items": [0)";
    for (int i = 0; i < 300'000; ++i) {
        items += ",0";
    }
    for (int i = 0; i < 4; ++i) {
        server.send(items + "]}]");
    }
    await_return();
    // This is the first event after "opened 1", so the packets that were waiting have been dropped
    // with their connection.
    EXPECT_EQ(next(), "closed 1: too many packets wait for the game");
    std::string event = next();
    while (event == advice::no_answer) {
        event = next();
    }
    EXPECT_EQ(event, "opened 2");
}

TEST_F(ClientTest, TakesLargeMessagesButNotAll) {
    constexpr std::size_t large = 20 << 20, largest = 64 << 20;
    EXPECT_EQ(next(), "opened 1");
    server.send("[]");  // the client does not wait long for the first message
    std::string message = R"([{"cmd": "RoomInfo"}])";
    // Spaces after the array are valid JSON, so only the size of the message changes: 20 MiB
    // passes, one byte more than 64 MiB does not.
    message.resize(large, ' ');
    server.send(message);
    EXPECT_EQ(next(), R"(RoomInfo 1: {"cmd":"RoomInfo"})");
    message.resize(largest + 1, ' ');
    server.send(message);
    EXPECT_EQ(server.receive(), "");  // the client says goodbye
    EXPECT_EQ(next(), "closed 1: message too large");
}

TEST_F(ClientTest, SendsOnlyOnTheConnectionThatIsMeant) {
    EXPECT_EQ(next(), "opened 1");
    // No connection has the number 0. The next text that the server receives shows that this one
    // was dropped.
    client.send(0, {"lost"});
    client.send(1, json::array({"bad \xFF letter"}));
    client.send(1, json::array({2}));
    // The byte FF is not valid UTF-8 and arrives as the replacement character, so a bad letter
    // does not cost the message.
    EXPECT_EQ(server.receive(), "[\"bad \xEF\xBF\xBD letter\"]");
    EXPECT_EQ(server.receive(), "[2]");

    server.break_off();
    // The first 24 characters end just before the details of the error, which are left out of the
    // comparison.
    EXPECT_EQ(next().substr(0, 24), "closed 1: receive error ");
    client.send(1, json::array({3}));
    ASSERT_TRUE(server.accept());
    EXPECT_EQ(next(), "opened 2");
    // Number 1 is over, so neither this nor the message sent between the connections may reach the
    // new one. The server hears [5] first.
    client.send(1, json::array({4}));
    client.send(2, json::array({5}));
    EXPECT_EQ(server.receive(), "[5]");
}

TEST_F(ClientTest, TellsThePlayerWhyThereIsNoConnection) {
    WebSocketServer plain, secure;
    secure.secure();
    const struct {
        WebSocketServer* server;
        const char* scheme;
        const char* advice;
    } cases[] = {
        {&plain, "wss://", advice::no_secure_line},
        {&secure, "wss://", advice::no_proof},
        {&secure, "ws://", advice::no_answer},
    };
    for (const auto& [other, scheme, advice] : cases) {
        // The client is still running here. Starting it again also drops the events of its former
        // connection, or "opened 1" would come before the advice.
        client.start(scheme + ("localhost:" + std::to_string(other->port())), false);
        EXPECT_FALSE(other->accept());
        other->break_off();
        EXPECT_EQ(next(), advice);
    }
    client.start("localhost:no port", false);
    // No connection was ever tried, hence the number 0. The reason comes first and the advice for
    // the player after it.
    EXPECT_EQ(next(), "closed 0: invalid server address");
    EXPECT_EQ(next(), advice::no_address);
}

TEST_F(ClientTest, StopsAtOnceWhateverItDoes) {
    EXPECT_EQ(next(), "opened 1");
    client.request_stop();
    EXPECT_EQ(server.receive(), "");  // hears the goodbye, and answers it
    EXPECT_EQ(next(), "closed 1: stopped");

    const auto begin = std::chrono::steady_clock::now();
    client.start("ws://127.0.0.1:" + std::to_string(server.port()), false);  // nobody answers the client there
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    client.stop();
    // The limit includes the 100 ms of sleep, which let the client get into its attempt before it
    // is stopped.
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(2));
    EXPECT_TRUE(client.drain().empty());
}

}  // namespace
}  // namespace ap
