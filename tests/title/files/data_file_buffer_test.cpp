// Binary data files: their items in order, and what a damaged one gives.
#include "title/files/data_file_buffer.h"

#include "support/disc_test.h"

using namespace title;

namespace {

// Each test describes a file as chunks; open() writes it to the disc and opens it, and read()
// turns all its items into one string. A chunk is written as its item count, the size of its data,
// one size for each item, and then the items' bytes without gaps.
class DataFileBufferTest : public DiscTest {
  protected:
    struct Chunk {
        std::vector<std::string> items;
        s32 size_error = 0;  // what the data's size is too large by
    };

    Ptr<DataFileBuffer> open(std::initializer_list<Chunk> chunks, std::size_t cut_off = 0) {
        // The tests expect the right items from behind these twelve filler bytes, so reading must
        // not depend on what they hold.
        std::string file(12, '?');
        for (const Chunk& chunk : chunks) {
            std::string data, sizes;
            for (const std::string& item : chunk.items) {
                append(sizes, static_cast<u32>(item.size()));
                data += item;
            }
            append(file, static_cast<u32>(chunk.items.size()));
            // The sum wraps at 32 bits, which is how a negative error makes the size smaller: 8
            // bytes of data with an error of -1 are written as 7.
            append(file, static_cast<u32>(data.size()) + static_cast<u32>(chunk.size_error));
            file += sizes + data;
        }
        // Must not cut off more than the file has: the difference would wrap, and substr would
        // keep everything.
        write("data/items.dat", file.substr(0, file.size() - cut_off));
        return data_file_buffer_open(GuestText("data/items.dat"));
    }

    /// All items of a file, with a "/" behind each; the last one is what comes behind its end.
    std::string read(std::initializer_list<Chunk> chunks, std::size_t cut_off = 0) {
        // Counted before opening, so that the check at the end covers both the buffer's own blocks
        // and those of the items.
        const u32 blocks_before = heap()->block_count;
        const Ptr<DataFileBuffer> buffer = open(chunks, cut_off);
        DataItemReader reader{buffer};
        std::string result;
        while (!reader.is_lost) {
            const DataItem item = reader.take();
            result.append(item.data.as<char>().get(), item.size) += '/';
        }
        reader.free_blocks(0);
        data_file_buffer_close(buffer);
        EXPECT_EQ(heap()->block_count, blocks_before);
        return result;
    }
};

TEST_F(DataFileBufferTest, ItemsComeInOrderFromAllChunks) {
    EXPECT_EQ(read({{{"one", "", "three"}}, {{"four"}}}), "one//three/four//");
    EXPECT_EQ(read({}), "/");
}

TEST_F(DataFileBufferTest, TheLastItemsAreAsLongAsTheFileHasThem) {
    EXPECT_EQ(read({{{"one"}}, {{"two", "three"}}}, 1), "one/two/thre//");
    // Of the 8 bytes "twothree" only "tw" are left: the second item still comes, but empty, and
    // the last slash is the end of the file.
    EXPECT_EQ(read({{{"one"}}, {{"two", "three"}}}, 6), "one/tw///");
    EXPECT_EQ(read({{{"one"}}, {{"two"}, 1000}}), "one/two//");
}

TEST_F(DataFileBufferTest, DamagedChunksEndTheFile) {
    EXPECT_EQ(read({{{"one"}}, {{"two", "three"}}}, 9), "one//") << "without all sizes";
    // The sizes add up to 8 but the chunk claims 7, so neither its items nor the sound chunk
    // behind it are read.
    EXPECT_EQ(read({{{"one"}}, {{"two", "three"}, -1}, {{"four"}}}), "one//");
    EXPECT_EQ(read({{{"one"}}, {{}}}), "one//");
    EXPECT_FALSE(data_file_buffer_open(GuestText("data/missing.dat")));
    EXPECT_FALSE(data_file_buffer_next(nullptr));
}

TEST_F(DataFileBufferTest, DataLiesAtAlignedAddresses) {
    const Ptr<DataFileBuffer> buffer = open({{{"abc", "de"}}});
    const Ptr<void> first = data_file_buffer_next_aligned(buffer, 4096);
    EXPECT_EQ(first.address % 4096, 0u);
    // Only the first item is moved to the alignment. The second follows its 3 bytes directly, as a
    // chunk's items share one block, and freeing the first item's address frees both.
    EXPECT_EQ(data_file_buffer_next_aligned(buffer, 4096).address, first.address + 3);
    heap_free(first);
    data_file_buffer_close(buffer);
}

}  // namespace
