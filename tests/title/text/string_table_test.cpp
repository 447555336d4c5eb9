// The game's texts: what their files may look like, and which one is found.
#include "title/text/string_table.h"

#include "support/disc_test.h"

using namespace title;

namespace {

class StringTableTest : public DiscTest {
  protected:
    Ptr<StringTable> load(const std::string& contents) {
        write("data/texts.txt", contents);
        return string_table_load(GuestText("data/texts.txt"));
    }
    static std::string find(const char* key) {
        const Ptr<char> text = string_table_find_text(GuestText(key));
        // "none" keeps a key that is not found apart from a key whose text is empty.
        return text ? text.get() : "none";
    }
};

TEST_F(StringTableTest, LinesHaveAKeyAndAText) {
    const std::string long_text(5000, 'x');
    const Ptr<StringTable> table = load(
        "hello  Good  day \r\n; note this\r\n\r\n\t \r\nEmpty\r\n orphan\r\n"
        "hello later\rAcute \xE9\r\nlong " +
        long_text + "\r\nLast one");
    ASSERT_TRUE(table);
    // Both lines with "hello" count; the comment and the two blank lines do not.
    EXPECT_EQ(table->count, 7u);
    // Keys match in either case, and of two equal keys in a table the first wins. Spaces before
    // the text are dropped, those inside and behind it stay.
    EXPECT_EQ(find("HELLO"), "Good  day ");
    EXPECT_EQ(find("empty"), "");
    // A line that begins with a space has an empty key.
    EXPECT_EQ(find(""), "orphan");
    EXPECT_EQ(find("acute"), "\xE9");
    // A line keeps 4095 characters, five of which are "long "; the rest is dropped and does not
    // become a line of its own.
    EXPECT_EQ(find("long"), long_text.substr(0, 4095 - 5));
    EXPECT_EQ(find("last"), "one");
    EXPECT_EQ(find(";"), "none");
}

TEST_F(StringTableTest, TheNewestTableWins) {
    const u32 blocks = heap()->block_count;
    EXPECT_FALSE(string_table_load(GuestText("data/missing.txt")));
    const Ptr<StringTable> old = load("a old\rb only old"), empty = load(""), recent = load("A recent");
    ASSERT_TRUE(empty);
    EXPECT_EQ(empty->count, 0u);
    EXPECT_EQ(find("a"), "recent");
    EXPECT_EQ(find("b"), "only old");
    string_table_destroy(recent);
    EXPECT_EQ(find("a"), "old");
    // This table is the oldest and lies behind the empty one, so tables can be taken out in an
    // order other than that of loading.
    string_table_destroy(old);
    string_table_destroy(empty);
    EXPECT_EQ(find("a"), "none");
    EXPECT_EQ(heap()->block_count, blocks);
    EXPECT_FALSE(string_tables->first);
}

}  // namespace
