// Plays a slot against a server that says what the test wants.
#include <chrono>
#include <future>
#include <thread>

#include "ap/advice.h"
#include "ap/catalog.h"
#include "ap/server_packets.h"
#include "runtime/later_writes.h"
#include "support/title_test.h"
#include "support/web_socket_server.h"
#include "support/working_folder.h"
#include "title/progress/save_record.h"

namespace ap {
namespace {

using nlohmann::json;
using title::saved_game;

// Plays the server's side of the multiworld protocol against a real Bridge over a local web
// socket. Game lets frames pass on a thread of its own, while the test's thread accepts the
// connection, sends packets and reads the answers. A login goes from RoomInfo over the game's
// Connect to Connected. The working folder, the server and saved_game outlast a Game, so a second
// Game in the same test acts as a later run of the program.
constexpr s64 first_card = 74110040, beans = 74110143;

/// One run of the game: its frames pass by themselves.
struct Game {
    explicit Game(WebSocketServer& its_server)
        : server(its_server), bridge("ws://127.0.0.1:" + std::to_string(server.port()), "Ada") {}
    ~Game() {
        // Assigning an empty thread stops the frames and waits for them. That has to come first,
        // or a frame could connect again after the break or use the bridge during its end.
        frames = {};
        server.break_off();
        bridge.end();
    }

    /// Lets frames pass until something is true.
    template <class Condition>
    bool until(Condition condition) {
        // Gives up after 20,000 sleeps of a millisecond, so at least 20 seconds, and a failed wait
        // does not hang the test.
        for (int i = 0; i < 20'000; ++i) {
            if (condition()) {
                return true;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }

    /// Takes an item as the game does; "kind number", or nothing.
    std::string take_item() {
        ReceivedItem item;
        if (!bridge.next_item(item)) {
            return "";
        }
        // Moves saved_game's received_item_count on; without it the same item would come again.
        bridge.note_item_given();
        return item.kind + " " + std::to_string(item.number);
    }
    std::string await_item() {
        std::string item;
        // The test for an item in hand comes first, so no second one is taken and lost. The text
        // stays empty if the time runs out.
        until([&] { return !item.empty() || !(item = take_item()).empty(); });
        return item;
    }

    WebSocketServer& server;
    Bridge bridge;
    // The last member, so the thread starts when the bridge is complete.
    std::jthread frames{[this](std::stop_token stop) {
        while (!stop.stop_requested()) {
            bridge.connect();
            bridge.end_frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }};
};

class BridgeTest : public TitleTest {
  protected:
    /// Lets the game in, and returns how it introduces itself.
    json accept(const char* seed = "2026") {
        EXPECT_TRUE(server.accept());
        send({{"cmd", "RoomInfo"}, {"seed_name", seed}});
        return receive();
    }
    void connect(json options = json::object()) {
        // The bridge turns away a slot whose catalog version is not its own, so the right one is
        // added to the options of each test.
        options["catalog"] = catalog().version;
        send({{"cmd", "Connected"}, {"slot_data", options}});
    }
    void send(const json& command) { server.send(json::array({command}).dump()); }
    // The index is the place of the first id in the slot's whole list of items, counted from 0.
    void send_items(s64 index, std::initializer_list<s64> ids) {
        json items = json::array();
        for (const s64 id : ids) {
            items.push_back({{"item", id}, {"player", 1}});
        }
        send({{"cmd", "ReceivedItems"}, {"index", index}, {"items", items}});
    }
    /// The next command of the game.
    json receive() {
        // Parsing without exceptions turns a closed connection or broken text into a failed
        // expectation.
        const json message = json::parse(server.receive(), nullptr, false);
        EXPECT_TRUE(message.is_array() && message.size() == 1) << message;
        return message.is_array() ? message[0] : json();
    }
    static json checks(std::initializer_list<const char*> keys) {
        json ids = json::array();
        for (const char* const key : keys) {
            // A key that the catalog does not have throws here, so a misspelt one cannot pass
            // unnoticed.
            ids.push_back(catalog().locations.at(key));
        }
        return {{"cmd", "LocationChecks"}, {"locations", ids}};
    }

    const WorkingFolder home;
    WebSocketServer server;
};

TEST_F(BridgeTest, LogsInWithWhatWasDoneBefore) {
    std::filesystem::create_directories(saves_folder());
    home.write("saves/archipelago/connection.toml", "password = 'hazel'\n");
    Game game(server);
    // Of these four, two remain: the second "cards:2" is a duplicate and the last key is not in
    // the catalog.
    for (const char* const key : {"cards:2", "cards:1", "cards:2", "no such check"}) {
        game.bridge.report_check(key);
    }
    const json connect_packet = accept();
    const char* const pending = "saves/archipelago/pending_Ada.json";
    // The file keeps the order of the reports, cards:2 before cards:1. The packet further down has
    // them the other way round.
    EXPECT_TRUE(game.until([&] { return home.read(pending) == "[74100063,74100050]"; })) << home.read(pending);
    EXPECT_EQ(connect_packet, json::parse(R"({"cmd": "Connect", "game": ")" + catalog().game + R"(", "name": "Ada",
        "password": "hazel", "uuid": "vexa-Ada", "items_handling": 7, "tags": [], "slot_data": true,
        "version": {"major": 0, "minor": 6, "build": 8, "class": "Version"}})"));
    EXPECT_FALSE(game.bridge.is_active());

    // The number 0 has to count as false for tutorial_skip.
    connect({{"tutorial_skip", 0}, {"goal", "wizard_cards"}, {"cards_goal", 20}});
    EXPECT_EQ(receive(), checks({"cards:1", "cards:2"}));
    EXPECT_TRUE(game.bridge.is_active());
    EXPECT_FALSE(game.bridge.options().tutorial_skip);
    EXPECT_EQ(game.bridge.options().cards_goal, 20);
    EXPECT_TRUE(game.until([&] { return home.read(pending) == "[]"; })) << home.read(pending);

    game.bridge.report_check("cards:2");
    game.bridge.report_check("beans:10");
    // "cards:2" was sent at the login, so only the new check arrives.
    EXPECT_EQ(receive(), checks({"beans:10"}));
    game.bridge.report_goal();
    game.bridge.report_goal();
    EXPECT_EQ(receive(), (json{{"cmd", "StatusUpdate"}, {"status", 30}}));
    // If the second report of the goal had sent another StatusUpdate, that would arrive before
    // this check.
    game.bridge.report_check("beans:20");
    EXPECT_EQ(receive(), checks({"beans:20"}));
}

TEST_F(BridgeTest, WritesAtTheEndWhatFoundNoRoomBefore) {
    // A folder that has the name of the temporary file makes the writing fail until it is removed.
    const std::filesystem::path obstacle = saves_folder() / "pending_Ada.json.tmp";
    std::filesystem::create_directories(obstacle);
    {
        Game game(server);
        game.bridge.report_check("cards:1");
        game.bridge.end_frame();
        std::filesystem::remove(obstacle);
    }
    EXPECT_EQ(home.read("saves/archipelago/pending_Ada.json"), "[74100050]");
}

TEST_F(BridgeTest, NoPictureWaitsForTheDisk) {
    std::promise<void> disk;
    // Blocks the later writes until the promise is kept. end_frame() has to return all the same,
    // and nothing may be on the disk by then.
    runtime::write_later([&] { disk.get_future().wait(); });
    {
        Game game(server);
        game.bridge.report_check("cards:1");
        game.bridge.end_frame();
        EXPECT_FALSE(std::filesystem::exists(saves_folder()));
        // Has to happen before the Game goes, because its end waits for the outstanding writes.
        disk.set_value();
    }
    EXPECT_EQ(home.read("saves/archipelago/pending_Ada.json"), "[74100050]");
}

/// The settings wait for a menu that is being drawn, and that may ask who is connected.
TEST_F(BridgeTest, MenusGetAnAnswerWhileTheDiskIsBusy) {
    Game game(server);
    // The frames stop here, so that end() is the only call that can hold the bridge up.
    game.frames = {};
    // Declared outside the job on purpose: the future of std::async waits in its destructor.
    // Inside, a blocked is_active() would keep the job from ending, and end() waits for the job.
    std::future<bool> answer;
    bool has_come = false;
    runtime::write_later([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));  // until the end waits for the disk
        answer = std::async(std::launch::async, [&] { return game.bridge.is_active(); });
        // If end() held a lock that is_active() needs, this would run out after five seconds and
        // the test would fail instead of hanging.
        has_come = answer.wait_for(std::chrono::seconds(5)) == std::future_status::ready;
    });
    game.bridge.end();
    EXPECT_TRUE(has_come);
}

TEST_F(BridgeTest, GivesEachItemOnceToEachSavedGame) {
    {
        Game game(server);
        accept();
        connect();
        send_items(0, {first_card, 12345, beans});
        EXPECT_EQ(game.await_item(), "card 1");
        EXPECT_EQ(game.await_item(), "beans 0");
        EXPECT_EQ(game.take_item(), "");
        send_items(3, {beans});
        EXPECT_EQ(game.await_item(), "beans 0");
        // The unknown id 12345 gives nothing but counts as received: three places from the first
        // list and one from the second make 4.
        EXPECT_EQ(saved_game->received_item_count, 4);
        EXPECT_TRUE(game.bridge.has_item("Wizard Card 1"));
        EXPECT_FALSE(game.bridge.has_item("Wizard Card 2"));

        // Places 0 and 1 are done in that save, so the beans at 2 and 3 come again.
        saved_game->received_item_count = 2;  // the player loads a game that he saved earlier
        EXPECT_EQ(game.take_item(), "beans 0");
        EXPECT_EQ(game.take_item(), "beans 0");
        EXPECT_EQ(game.take_item(), "");
    }
    Game later(server);
    accept();
    connect();
    // The saved count is still 4, so the new run skips places 0 to 3 and gives just the card at 4.
    send_items(0, {first_card, 12345, beans, beans, first_card + 1});
    EXPECT_EQ(later.await_item(), "card 2");
    EXPECT_EQ(later.take_item(), "");
    EXPECT_TRUE(later.bridge.has_item("Wizard Card 1"));

    saved_game->received_item_count = 0;  // a new game
    EXPECT_EQ(later.take_item(), "card 1");
}

TEST_F(BridgeTest, OpensPlacesWhileTheHeroTakesNothing) {
    Game game(server);
    accept();
    connect();
    send_items(0, {first_card, 74110002});
    // No item is taken in this test. What has arrived counts for has_item() before the game has
    // given it to the player.
    EXPECT_TRUE(game.until([&] { return game.bridge.has_item("Day 1 Unlock"); })) << "the travel page shows it";
}

TEST_F(BridgeTest, CatchesUpAfterABreak) {
    Game game(server);
    accept();
    connect();
    send_items(0, {first_card});
    EXPECT_EQ(game.await_item(), "card 1");
    server.break_off();
    // The bridge still knows the list, so setting the count back brings card 1 again while the
    // connection is down.
    saved_game->received_item_count = 0;  // a saved game gets its items without the server
    EXPECT_EQ(game.take_item(), "card 1");
    EXPECT_EQ(game.take_item(), "");
    game.bridge.report_check("cards:1");
    ASSERT_TRUE(server.accept());
    // The goal and the second check are reported when the socket is open but the login is not
    // done. They have to wait for Connected.
    game.bridge.report_goal();
    game.bridge.report_check("cards:2");
    send({{"cmd", "RoomInfo"}, {"seed_name", "2026"}});
    EXPECT_EQ(receive()["cmd"], "Connect");
    connect();
    // Both checks come in one packet and before the victory, although the goal was reported before
    // "cards:2".
    EXPECT_EQ(receive(), checks({"cards:1", "cards:2"}));
    EXPECT_EQ(receive()["cmd"], "StatusUpdate");

    // The same list once more is no news, and a list with a gap is asked for again.
    send_items(0, {first_card});
    // The bridge knows one item, so the next list would have to start at 1. Index 2 leaves a gap,
    // which it answers with Sync.
    send_items(2, {beans});
    EXPECT_EQ(receive(), (json{{"cmd", "Sync"}}));
    EXPECT_EQ(game.take_item(), "");
}

TEST_F(BridgeTest, GivesWhatIsNewAfterTheServerHasForgottenSome) {
    Game game(server);
    accept();
    connect();
    send_items(0, {first_card, first_card + 1, beans});
    for (const char* const item : {"card 1", "card 2", "beans 0"}) {
        EXPECT_EQ(game.await_item(), item);
    }
    server.break_off();
    accept();
    connect();
    send_items(0, {first_card});
    // The server's list is now card 1, beans, card 3, without card 2. The bridge already has card
    // 1 and beans, so only card 3 is new and goes to the end of its own list.
    send_items(1, {beans, first_card + 2});
    EXPECT_EQ(game.await_item(), "card 3");
    // Card 2 is known from before the break. The beans are the second ones in the server's list
    // while the bridge has had one, so they are new.
    send_items(3, {first_card + 1, beans});
    EXPECT_EQ(game.await_item(), "beans 0");
    EXPECT_EQ(game.take_item(), "");

    // The bridge's own list is card 1, card 2, beans, card 3, beans. A count of 1 skips the first.
    saved_game->received_item_count = 1;  // an older save gets all of them, in their first order
    for (const char* const item : {"card 2", "beans 0", "card 3", "beans 0", ""}) {
        EXPECT_EQ(game.take_item(), item);
    }
}

TEST_F(BridgeTest, TellsTheVictoryAtEachLoginToItsOwnRoom) {
    const json victory = {{"cmd", "StatusUpdate"}, {"status", 30}};
    {
        Game game(server);
        accept("another");
        connect();
        EXPECT_TRUE(game.until([&] { return game.bridge.is_active(); }));
        server.break_off();
        accept("2026");
        connect({{"tutorial_skip", false}});
        // The default is true, so false shows that the second login has been handled. From then on
        // the bridge knows the room "2026".
        EXPECT_TRUE(game.until([&] { return !game.bridge.options().tutorial_skip; }));
    }
    {
        // Nobody accepts this connection, so the goal is reported without a login. It has to be
        // kept for the room of the last login, "2026".
        WebSocketServer silent_server;
        Game game(silent_server);
        game.bridge.report_goal();
    }
    Game game(server);
    accept("another");
    connect({{"tutorial_skip", false}});
    EXPECT_TRUE(game.until([&] { return !game.bridge.options().tutorial_skip; }));
    game.bridge.report_check("cards:1");
    // A victory sent to the wrong room would arrive before this check.
    EXPECT_EQ(receive(), checks({"cards:1"}));
    // Twice, because the victory has to be told again at the next login to its room.
    for (int i = 0; i < 2; ++i) {
        server.break_off();
        accept("2026");
        connect();
        EXPECT_EQ(receive(), victory);
    }
}

TEST_F(BridgeTest, LeavesOutPacketsThatMakeNoSense) {
    Game game(server);
    accept();
    send({{"cmd", "Connected"}, {"slot_data", "none"}});
    send({{"cmd", "RoomInfo"}, {"seed_name", 5}});
    // Values of the wrong type do not spoil the login. The options keep their defaults, which the
    // end of the test checks.
    connect({{"tutorial_skip", "yes"}, {"goal", 7}, {"cards_goal", {1}}});
    // A negative index cannot fit the list, so the bridge asks for the whole of it.
    send({{"cmd", "ReceivedItems"}, {"index", -1}, {"items", {{{"item", first_card}}}}});
    EXPECT_EQ(receive()["cmd"], "Sync");
    send({{"cmd", "ReceivedItems"}, {"items", {{{"item", first_card}}, 5}}});
    send({{"cmd", "ReceivedItems"}, {"items", {{{"item", "card"}}}}});
    send({{"cmd", "ReceivedItems"}, {"index", 1.5}});
    send({{"cmd", "ReceivedItems"}, {"items", "many"}});
    // A proper list from 0 still works, and its beans come first: none of the cards in the bad
    // packets has got into the list.
    send_items(0, {beans});
    EXPECT_EQ(game.await_item(), "beans 0");
    EXPECT_TRUE(game.bridge.options().tutorial_skip);
    EXPECT_EQ(game.bridge.options().cards_goal, 0);
}

/// Without its catalog.json, the program plays a slot, but knows few of its checks.
TEST_F(BridgeTest, TellsThePlayerWhenHisFindsAreUnknown) {
    // A location that the catalog knows. Adding 1,000,000 gives one that it does not know, and
    // that alone brings the advice; a value that is no list brings none.
    const s64 known = catalog().locations.at("cards:1");
    const struct {
        json missing_locations;
        const char* advice;
    } cases[] = {
        {{known, known + 1'000'000}, advice::missing_catalog},
        {{known}, ""},
        {json("none"), ""},
    };
    Game game(server);
    // Reported once, but expected after each of the three logins below.
    game.bridge.report_check("cards:1");
    for (const auto& [missing_locations, advice] : cases) {
        accept();
        send({{"cmd", "Connected"},
              {"slot_data", {{"catalog", catalog().version}}},
              {"missing_locations", missing_locations}});
        EXPECT_EQ(receive(), checks({"cards:1"})) << "he plays all the same";
        EXPECT_EQ(game.bridge.current_advice(), advice) << missing_locations;
        // Ends this login, so that the next round's accept() gets a new connection.
        server.break_off();
    }
}

TEST_F(BridgeTest, StaysAwayFromServersThatRefuseIt) {
    // The first three are refusals by the server. In the last two the server lets the game in, and
    // the bridge itself leaves because the catalog's version is another or is not given.
    const struct {
        json refusal;
        const char* advice;
    } cases[] = {
        {{{"cmd", "ConnectionRefused"}, {"errors", {"InvalidSlot"}}}, advice::wrong_slot},
        {{{"cmd", "ConnectionRefused"}, {"errors", {"InvalidPassword"}}}, advice::wrong_password},
        {{{"cmd", "ConnectionRefused"}, {"errors", 5}}, advice::refused},
        {{{"cmd", "Connected"}, {"slot_data", {{"catalog", "another"}}}}, advice::wrong_catalog},
        {{{"cmd", "Connected"}}, advice::wrong_catalog},
    };
    for (const auto& [refusal, advice] : cases) {
        // A new Game for each case, so that no advice is left from the one before.
        Game game(server);
        accept();
        send(refusal);
        EXPECT_EQ(server.receive(), "");  // it says goodbye
        EXPECT_EQ(game.bridge.current_advice(), advice);
        // A refused game still has to keep what the player finds.
        game.bridge.report_check("cards:1");
        EXPECT_FALSE(game.bridge.is_active());
    }
    // Five runs have reported the same check, and the file holds it once.
    EXPECT_EQ(home.read("saves/archipelago/pending_Ada.json"), "[74100050]");
}

}  // namespace
}  // namespace ap
