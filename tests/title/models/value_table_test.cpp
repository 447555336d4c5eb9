// Tables of numbers, read from their text files.
#include "title/models/animation/value_table.h"

#include "support/disc_test.h"

using namespace title;

namespace {

// Writes small text tables to one file on the test disc, loads them and compares the numbers,
// joined as text with a slash after each row, with what is expected. After each release the heap
// must hold as many blocks as before the first load.
TEST_F(DiscTest, ReadsValueTables) {
    start_resource_cache();
    value_table_register();
    // Counted after the set-up, so that blocks kept by the cache or the registration do not look
    // like leaks.
    const u32 blocks_before = heap()->block_count;
    const struct {
        const char *lines, *rows;
    } cases[] = {
        {"Values(2)\r\nRows(2)\r\nRow(1, 2.5)\r\nRow(-3, 4)", "1 2.5 / -3 4 / "},
        {"Values(2)\r\nRows(1)\r\nRow(1)\r\nRow(3, 4)", "1 0 / "},  // the second is one too many
        {"Values(2)\r\nRow(1, 2)\r\nRows(3)\r\nRow(5, 6, 7)\r\nValues(9)\r\nValues()", "5 6 / "},
        {"Values(-1)\r\nRows(-1)\r\nRow(1, 2)", ""},
        {"Values(1)\r\nRows(1)\r\nRow(1)\r\n}\r\nTable\r\n{\r\nValues(1)\r\nRows(1)\r\nRow(7)", "7 / "},
    };
    for (const auto& [lines, rows] : cases) {
        write("data/table.val", "Table\r\n{\r\n" + std::string(lines) + "\r\n}");
        const Ptr<ValueTable> table = value_table_load(GuestText("data/table.val"));
        ASSERT_TRUE(table) << lines;
        std::ostringstream read;
        // The count is of rows that were read: the third case announces 3 but yields "5 6 / ".
        for (s32 row = 0; row < table->row_count; ++row) {
            for (s32 i = 0; i < table->row_length; ++i) {
                read << table->rows[row][i] << " ";
            }
            read << "/ ";
        }
        EXPECT_EQ(read.str(), rows) << lines;
        value_table_release(nullptr, table);
        EXPECT_EQ(heap()->block_count, blocks_before);
    }
    write("data/table.val", "");
    EXPECT_FALSE(value_table_load(GuestText("data/table.val")));
    EXPECT_FALSE(value_table_load(GuestText("data/none.val")));
}

}  // namespace
