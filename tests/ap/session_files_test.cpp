// Tests what a later run of the game knows of an earlier one.
#include "ap/session_files.h"

#include <gtest/gtest.h>

#include "ap/catalog.h"
#include "support/working_folder.h"

namespace ap {
namespace {

// The first line that fits wins, even with an empty password. It must begin with the word, without
// indentation, and its value needs quotes at both ends. The value reaches to the last quote of its
// kind, so a quote or a # within it is kept. A byte order mark before the first line is skipped.
TEST(SessionFilesTest, FindsThePassword) {
    const WorkingFolder home;
    // Without a file there is simply no password.
    EXPECT_EQ(read_password(), "");
    std::filesystem::create_directories(saves_folder());
    const struct {
        const char* file;
        const char* password;
    } cases[] = {
        {"server = 'x'\n password = 'indented'\npassword = 'right'\r\npassword = 'late'\n", "right"},
        {"password = bare\npassword = 'open\npassword = \"it's\" # said \"so\"\n", "it's\" # said \"so"},
        {"# password = 'a'\npassword2='longer'", "longer"},
        {"\xEF\xBB\xBFpassword = 'marked'", "marked"},
        {"password = ''\npassword = 'late'\n", ""},
        {"password\n", ""},
    };
    for (const auto& [file, password] : cases) {
        home.write("saves/archipelago/connection.toml", file);
        EXPECT_EQ(read_password(), password) << file;
    }
    using std::filesystem::perms;
    // The file holds a password, so once it has been read neither the group nor others may have
    // any access to it.
    const perms access = std::filesystem::status(saves_folder() / "connection.toml").permissions();
    EXPECT_EQ(access & (perms::group_all | perms::others_all), perms::none);
}

// Given items keep their order and their duplicates, since the same item may come twice, while
// checks are stored in rising order: {30, 10} becomes 10, 30.
TEST(SessionFilesTest, GoesOnWithASession) {
    const WorkingFolder home;
    Session session{"2026", "Ada", {7, 5, 7}, {30, 10}};
    EXPECT_TRUE(session.save());
    EXPECT_EQ(home.read("saves/archipelago/session_2026_Ada.json"),
              "{\n \"checked\": [\n  10,\n  30\n ],\n \"format\": 1,\n \"given\": [\n  7,\n  5,\n  7\n ],\n"
              " \"has_won\": false,\n \"received_index\": 3,\n \"seed\": \"2026\",\n \"slot\": \"Ada\"\n}");
    // The seed and the slot alone lead to the file; everything else comes from it.
    Session later{"2026", "Ada", {}, {}};
    later.load();
    EXPECT_EQ(later.given, session.given);
    EXPECT_EQ(later.checked, session.checked);

    // Names from outside stay file names, and different ones.
    const Session odd{"../a:b", "100%", {}, {}}, other{"../a:b", "100%25", {}, {}};
    // The percent sign has to be replaced as well. Otherwise a name that already contains "%25"
    // could lead to the same file as one with a bare "%".
    EXPECT_EQ(odd.path(), saves_folder() / "session_..%2Fa%3Ab_100%25.json");
    EXPECT_NE(odd.path(), other.path());
    // Joined with plain underscores, both pairs would become 1_2_3 and share a file.
    EXPECT_NE((Session{"1", "2_3"}.path()), (Session{"1_2", "3"}.path()));
    // Far longer than a file name may be, so it has to be shortened. The last check shows that
    // cutting the end off would not do: both seeds begin with the same 100,000 letters.
    const std::string endless(100'000, 'x');
    EXPECT_TRUE((Session{endless, endless}.save()));
    EXPECT_NE((Session{endless, "Ada"}.path()), (Session{endless + "y", "Ada"}.path()));
}

// A session is taken as a whole or not at all: in the first row the checks are fine, but the text
// among the given items spoils them too.
TEST(SessionFilesTest, PutsAnUnreadableSessionAside) {
    const WorkingFolder home;
    std::filesystem::create_directories(saves_folder());
    const char* const name = "saves/archipelago/session_1_Ada.json";
    for (const char* const content : {"{\"given\": [1, 2, \"x\"], \"checked\": [3]}", "[1]", "{", ""}) {
        home.write(name, content);
        Session session{"1", "Ada", {}, {}};
        session.load();
        EXPECT_TRUE(session.given.empty() && session.checked.empty()) << content;
        // The content is kept under another name, and the old name is free for a new session. Each
        // row replaces the .bad file of the row before.
        EXPECT_EQ(home.read((std::string(name) + ".bad").c_str()), content);
        EXPECT_FALSE(std::filesystem::exists(home.path / name));
    }
}

// Pending checks stay in the order in which they were saved, unlike the checks of a session.
TEST(SessionFilesTest, KeepsPendingChecks) {
    const WorkingFolder home;
    EXPECT_TRUE(load_pending("Ada").empty());
    EXPECT_TRUE(save_pending("Ada", {3, 1, 2}));
    EXPECT_EQ(home.read("saves/archipelago/pending_Ada.json"), "[3,1,2]");
    EXPECT_EQ(load_pending("Ada"), (std::vector<s64>{3, 1, 2}));
    home.write("saves/archipelago/pending_Ada.json", "[4,5,null,6]");
    // Reading stops at the first entry that is no number and keeps what came before it, so the 6
    // is lost.
    EXPECT_EQ(load_pending("Ada"), (std::vector<s64>{4, 5}));
}

// Numbers follow the keys in text order, not by value. Adding or renaming a key could shift those
// after it, which the fixed numbers below would show.
TEST(CatalogTest, NumbersEverythingInItsOrder) {
    const WorkingFolder home;
    const Catalog& catalog = ap::catalog();
    s64 last = 0;
    for (const auto& [key, id] : catalog.locations) {
        EXPECT_GT(id, last) << key;
        last = id;
    }
    // Where each kind of check begins and ends.
    const struct {
        // Ends are exclusive. The colon belongs to the prefix, so that "enemytype:" does not pass
        // for "enemy:". A key of a kind that is not listed fails the test, as does a number in a
        // gap between two ranges.
        const char* kind;
        s64 begin, end;
    } ranges[] = {
        {"beans:", 74100000, 74100050}, {"cards:", 74100050, 74100151},  {"cutscene:", 74100151, 74100152},
        {"enemy:", 74100152, 74100251}, {"script:", 74100879, 74101036}, {"search:", 74101036, 74103194},
        {"spell:", 74103194, 74103200}, {"trade:", 74103276, 74103365},
    };
    for (const auto& [key, id] : catalog.locations) {
        const auto is_kind = [&](const auto& range) { return key.starts_with(range.kind); };
        const auto range = std::ranges::find_if(ranges, is_kind);
        ASSERT_NE(range, std::end(ranges)) << key;
        EXPECT_TRUE(id >= range->begin && id < range->end) << key;
    }
    // In text order the cards begin 1, 10, 100, 101, so the last of these is three after 74100050.
    EXPECT_EQ(catalog.locations.at("cards:101"), 74100053);
    EXPECT_EQ(catalog.locations.at("beans:500"), 74100045);

    EXPECT_EQ(catalog.items.size(), 146u);
    // As many names as items means that no two items share a number. With the first and the last
    // number below, the 146 items fill their range without a gap.
    EXPECT_EQ(catalog.item_names.size(), 146u);
    EXPECT_EQ(catalog.item_names.begin()->first, 74110000);
    EXPECT_EQ(catalog.item_names.rbegin()->first, 74110145);
    const CatalogItem& pass = catalog.items.at("Skyvane Pass");
    EXPECT_EQ(pass.id, 74110020);
    EXPECT_EQ(pass.kind, "dungeon");
    EXPECT_EQ(pass.level, 23);
    EXPECT_EQ(pass.script, "VXE53Script");
    EXPECT_EQ(catalog.items.at("Unlatchio").number, 12);
    EXPECT_EQ(catalog.items.at("Wizard Card 1").number, 1);
    EXPECT_EQ(catalog.item_names.at(74110140), "Wizard Card 101");
}

}  // namespace
}  // namespace ap
