// Names of objects that are made while the game runs.
#include "title/system/name_string_pool.h"

#include "support/heap_test.h"

using namespace title;

namespace {

using NameStringPoolTest = HeapTest;

TEST_F(NameStringPoolTest, NamesLieInChunksUntilThePoolGoes) {
    const u32 blocks = heap()->block_count;
    const Ptr<NameStringPool> pool = name_string_pool_create(32);
    const auto add = [&](const std::string& name) {
        const Ptr<char> copy = name_string_pool_add(pool, GuestText(name));
        EXPECT_EQ(name, copy.get());
        return copy;
    };
    const Ptr<char> first = add("lantern"), second = add("");
    EXPECT_EQ(second, first + 8);
    const Ptr<char> in_first = add(std::string(21, 'a'));  // 31 bytes are used now
    EXPECT_EQ(in_first, second + 1);
    // "b" needs two bytes with its terminator, and 31 + 2 goes past the 32 of a chunk, so a new
    // chunk is begun, which goes to the front of the list.
    const Ptr<char> in_second = add("b");
    EXPECT_NE(in_second, in_first + 22) << "no name fills a chunk to its end";
    EXPECT_EQ(pool->chunks.first->owner.as<NameStringChunk>()->names, in_second);

    const std::string long_name(100, 'c');
    // With its terminator this name takes 101 bytes, more than a chunk of 32, yet "d" still lands
    // right behind "b": an oversized name must not displace the chunk that is being filled.
    const Ptr<char> long_copy = add(long_name);
    EXPECT_EQ(add("d"), in_second + 2);
    EXPECT_EQ(long_name, long_copy.get());
    EXPECT_STREQ(first.get(), "lantern");
    name_string_pool_destroy(pool);
    EXPECT_EQ(heap()->block_count, blocks);
}

}  // namespace
