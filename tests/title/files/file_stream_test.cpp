// The game's files, loose on the disc and inside archives.
#include "title/files/file_stream.h"

#include <cstdio>
#include <cstring>

#include "support/disc_test.h"
#include "title/files/archive_file.h"
#include "title/files/archive_list.h"
#include "title/files/file_path.h"
#include "title/system/title_thread.h"

using namespace title;

namespace {

// Unpacked size of each block of a packed file but the last, which may be shorter. A position's
// block is therefore its offset divided by this: 262144 / 131072 is 2, the third block.
constexpr u32 block_size = 128 << 10;

/// A packed block of one byte, repeated.
std::string pack_run(char byte, u32 count) {
    std::string out;
    // The first command carries the one literal and repeats it, later ones only repeat. For 1000
    // bytes that is 1 + 67, then 13 times 67, then 61.
    for (u32 left = count; left;) {
        const bool is_first = left == count;
        const u32 length = std::min(left - is_first, 67u);
        if (length < 4) {
            out += static_cast<char>(0xFC | left);
            return out + std::string(left, byte);
        }
        // The low six bits hold the length less 4, which is why a command copies at least 4 and at
        // most 67 bytes.
        out += static_cast<char>(0x80 | (length - 4));
        out += static_cast<char>(is_first ? 0x40 : 0);  // with one literal
        out += '\0';                                    // from one byte before
        out.append(is_first, byte);
        left -= length + is_first;
    }
    return out + '\xFC';
}

// The archives are built by hand in make_archive(), so tests can damage a single word of one at a
// known offset and see what mounting and reading make of it.
class FileStreamTest : public DiscTest {
  protected:
    /// An archive of a plain file "texts/plain.txt" and a packed one "runs.bin": three blocks of 1, 2 and 3.
    static std::string make_archive() {
        std::string packed;
        for (const auto& [byte, count] : {std::pair{'\1', block_size}, {'\2', block_size}, {'\3', 1000u}}) {
            const std::string block = pack_run(byte, count);
            // Each packed block has its packed size before it. No table says where blocks begin,
            // so a later one is found only through the sizes of those before it.
            append(packed, static_cast<u32>(block.size()));
            packed += block;
        }
        // The lengths are given because the texts contain zeros, at which a plain literal would
        // end. "runs.bin" begins at 10 in the names, and 7 in the paths is an empty path.
        const std::string plain = "plain text", paths{"texts/\0\0", 8}, names{"plain.txt\0runs.bin\0", 19};
        // Contents begin behind the header and two entries of 24 bytes each. Offsets in the
        // entries count from the start of the archive.
        const u32 begin = sizeof(ArchiveHeader) + 2 * 24, plain_size = static_cast<u32>(plain.size());
        std::string file = "ARC1";
        // Among these are the number of entries, the offset of the texts behind all contents, and
        // the lengths of names and paths. The paths are written before the names, although their
        // length comes last.
        for (const u32 word : {0u, 2u, static_cast<u32>(begin + plain.size() + packed.size()), 19u, 8u}) {
            append(file, word);
        }
        // Six words an entry: offset of the contents, 1 if packed, unpacked length, a zero, then
        // where its name and its path begin in the texts.
        for (const u32 word :
             {begin, 0u, plain_size, 0u, 0u, 0u, begin + plain_size, 1u, 2 * block_size + 1000, 0u, 10u, 7u}) {
            append(file, word);
        }
        return file + plain + packed + paths + names;
    }

    static std::string read(Ptr<FileStream> stream, u32 count) {
        const Ptr<char> buffer = heap_allocate(count + 1).as<char>();
        // The string takes its length from the number of bytes read, so a short read gives a short
        // string.
        const std::string text(buffer.get(), file_stream_read(stream, buffer, count));
        heap_free(buffer);
        return text;
    }
};

TEST_F(FileStreamTest, ReadsLooseFilesInBlocks) {
    std::string contents(150'000, 'a');
    // These two bytes lie on either side of 64 KiB, so the read of 4 bytes from 65534 has to join
    // both sides as "abca".
    contents[65535] = 'b';
    contents[65536] = 'c';
    write("data/Big.bin", contents);
    const Ptr<FileStream> stream = file_stream_open(GuestText("DATA/big.BIN"));
    ASSERT_TRUE(stream);
    file_stream_seek(stream, 65534, from_start);
    EXPECT_EQ(read(stream, 4), "abca");
    EXPECT_EQ(file_stream_tell(stream), 65538u);
    file_stream_seek(stream, 10, back_from_end);
    EXPECT_FALSE(file_stream_at_end(stream));
    EXPECT_EQ(read(stream, 100).size(), 10u);
    EXPECT_TRUE(file_stream_at_end(stream));
    // A position before the start must give no bytes rather than wrap to some other place.
    file_stream_seek(stream, -5, from_start);
    EXPECT_EQ(read(stream, 100), "");
    file_stream_close(stream);

    const GuestLocal<u32> size;
    const Ptr<void> whole = file_stream_load_file(GuestText("data\\big.bin"), size);
    ASSERT_TRUE(whole);
    EXPECT_EQ(*size, contents.size());
    EXPECT_EQ(std::memcmp(whole.get(), contents.data(), contents.size()), 0);
    heap_free(whole);
    // A list whose first block is also its last holds just one, so neither the stream nor the
    // loaded file has left anything behind.
    EXPECT_EQ(heap()->used.first, heap()->used.last) << "more than the heap's lock was left";
}

TEST_F(FileStreamTest, MissingFilesAreNull) {
    write("data/empty.bin", "");
    EXPECT_FALSE(file_stream_open(GuestText("data/none.bin")));
    EXPECT_FALSE(file_stream_open(GuestText("none/none.bin")));
    EXPECT_FALSE(file_stream_open(GuestText("data/empty.bin"), true));
    // A name far too long must count as missing instead of running over a buffer.
    EXPECT_FALSE(file_stream_open(GuestText(std::string(400, 'x'))));
    // An empty file loads as null like a missing one; only file_path_exists tells them apart. The
    // size may be null if nobody needs it.
    EXPECT_FALSE(file_stream_load_file(GuestText("data/empty.bin"), nullptr));
    // Folders, an empty name and characters that no file name may have are not files either.
    for (const char* name : {"data/none.bin", "data", "", "..", "a|b"}) {
        EXPECT_FALSE(file_path_exists(GuestText(name))) << name;
    }
    EXPECT_TRUE(file_path_exists(GuestText("data/empty.bin")));
}

TEST_F(FileStreamTest, ThreadsPutAFolderBeforeNames) {
    write("data/a.txt", "a");
    file_path_set_prefix(GuestText("Data/"));
    EXPECT_TRUE(file_path_exists(GuestText("A.txt")));
    EXPECT_EQ(archive_path_of(GuestText("B\\C.txt")), "data/b/c.txt");
    const GuestLocal<char[8]> text;
    // The 4 includes the closing zero, so three letters of "Data/" fit.
    file_path_get_prefix(text.ptr().as<char>(), 4);
    EXPECT_STREQ(*text, "Dat");
    {
        const FileFolder elsewhere(GuestText("elsewhere/"));
        // The text given to the folder ended with its declaration. If the folder had kept only a
        // pointer to it, the path below would now begin with z.
        const GuestText uses_the_memory_of_that_text(std::string(200, 'z'));
        EXPECT_EQ(archive_path_of(GuestText("a.txt")), "elsewhere/a.txt");
    }
    // The end of the scope brings back the folder set before it, not an empty one.
    EXPECT_EQ(archive_path_of(GuestText("a.txt")), "data/a.txt");
    file_path_set_prefix(nullptr);
    EXPECT_TRUE(file_path_exists(GuestText("data/a.txt")));
    file_path_set_prefix(GuestText(std::string(500, 'y')));
    // After all these calls, the overlong folder included, each temporary allocation must have
    // been given back.
    EXPECT_EQ(title_thread_get_data()->temporary_depth, 0);
}

TEST_F(FileStreamTest, ReadsPackedFilesOfArchivesFromAnywhere) {
    write("data/test.arc", make_archive());
    ASSERT_TRUE(archive_list_mount(GuestText("data/test.arc"), GuestText("")));
    EXPECT_FALSE(archive_list_mount(GuestText("data/none.arc"), GuestText("")));

    Ptr<FileStream> stream = file_stream_open(GuestText("Texts\\Plain.txt"), true);
    ASSERT_TRUE(stream);
    EXPECT_EQ(read(stream, 5), "plain");
    // Asks for more than is left: the read must stop at the file's own end, since the packed
    // blocks follow directly behind it in the archive.
    EXPECT_EQ(read(stream, 50), " text");
    file_stream_close(stream);

    stream = file_stream_open(GuestText("runs.bin"), true);
    ASSERT_TRUE(stream);
    // Jumps forwards and backwards, so a block unpacked for one place must not be used for
    // another. The reads from one byte before a block's end need two blocks in one call.
    const struct {
        s32 offset;
        const char* bytes;
    } places[] = {{0, "\1"},          {block_size - 1, "\1\2"},     {2 * block_size, "\3"},       {5, "\1"},
                  {block_size, "\2"}, {2 * block_size - 1, "\2\3"}, {2 * block_size + 999, "\3"}, {0x7FFFFFFF, ""}};
    for (const auto& place : places) {
        file_stream_seek(stream, place.offset, from_start);
        // For the place behind the end one byte is still asked for, as reading zero bytes would
        // prove nothing.
        EXPECT_EQ(read(stream, static_cast<u32>(std::strlen(place.bytes)) + !*place.bytes), place.bytes)
            << place.offset;
    }
    file_stream_close(stream);
    const GuestLocal<u32> size;
    const Ptr<u8> whole = file_stream_load_file(GuestText("runs.bin"), size).as<u8>();
    ASSERT_TRUE(whole);
    EXPECT_EQ(*size, 2 * block_size + 1000);
    EXPECT_EQ(whole[2 * block_size - 1], 2);
    EXPECT_EQ(whole[2 * block_size], 3);

    archive_list_unmount(GuestText("other"));
    archive_list_unmount(nullptr);
    EXPECT_FALSE(file_stream_open(GuestText("runs.bin"), true));
}

TEST_F(FileStreamTest, AnOddEntryCostsOnlyItsFile) {
    constexpr std::size_t first_entry = sizeof(ArchiveHeader);
    testing::internal::CaptureStderr();
    // Where its contents are, how long they are, and where its texts are
    for (const std::size_t field : {0, 8, 16, 20}) {
        std::string changed = make_archive();
        // Gives 0x7F7F7F7F, far outside the archive but still positive as a signed number.
        // Mounting has to leave out this one entry and keep the other.
        std::memset(&changed[first_entry + field], 0x7F, 4);
        write("data/odd.arc", changed);
        ASSERT_TRUE(archive_list_mount(GuestText("data/odd.arc"), GuestText(""))) << field;
        EXPECT_FALSE(file_path_exists(GuestText("texts/plain.txt"))) << field;
        EXPECT_TRUE(file_path_exists(GuestText("runs.bin"))) << field;
        archive_list_unmount(GuestText(""));
    }
    EXPECT_NE(testing::internal::GetCapturedStderr().find("data/odd.arc: an entry is left out: \"texts/plain.txt\""),
              std::string::npos);
}

TEST_F(FileStreamTest, TheLastPackedBlockMayHaveAnotherLengthThanTold) {
    // The third word of the second entry, which is the unpacked length.
    constexpr std::size_t size_of_runs = sizeof(ArchiveHeader) + 24 + 8;
    constexpr u32 whole = 2 * block_size + 1000;
    testing::internal::CaptureStderr();
    // Both lengths still need three blocks; only the last one differs, unpacking to 1000 bytes
    // where 997 or 1500 are told.
    for (const u32 told : {whole - 3, whole + 500}) {
        std::string changed = make_archive();
        std::memcpy(&changed[size_of_runs], &told, 4);
        write("data/odd.arc", changed);
        ASSERT_TRUE(archive_list_mount(GuestText("data/odd.arc"), GuestText("")));
        const GuestLocal<u32> size;
        const Ptr<u8> file = file_stream_load_file(GuestText("runs.bin"), size).as<u8>();
        ASSERT_TRUE(file) << told;
        EXPECT_EQ(*size, told);
        EXPECT_EQ(file[std::min(told, whole) - 1], 3);
        // The told length decides the size of the result. Bytes beyond it are dropped, and what
        // the last block does not fill is zero.
        EXPECT_EQ(file[told - 1], told < whole ? 3 : 0);
        heap_free(file);
        archive_list_unmount(GuestText(""));
    }
    EXPECT_NE(testing::internal::GetCapturedStderr().find("runs.bin is shorter"), std::string::npos);
}

TEST_F(FileStreamTest, RefusesDamagedArchives) {
    testing::internal::CaptureStderr();
    const std::string sound = make_archive();
    // Walks over every word of the header and both entries.
    for (std::size_t i = 0; i < 24 + 48; i += 4) {
        // As signed numbers these are -1 and the largest one, where sums overflow; 65536 overflows
        // nothing but is an offset behind the end of this archive of less than 12 KiB.
        for (const u32 word : {0xFFFFFFFFu, 0x7FFFFFFFu, 0x10000u}) {
            std::string changed = sound;
            std::memcpy(&changed[i], &word, 4);
            write("data/bad.arc", changed);
            // Whether such an archive is mounted is left open. What counts is that mounting and
            // loading come to an end without a crash.
            if (archive_list_mount(GuestText("data/bad.arc"), GuestText(""))) {
                file_stream_load_file(GuestText("runs.bin"), nullptr);
                file_stream_load_file(GuestText("texts/plain.txt"), nullptr);
                archive_list_unmount(GuestText(""));
            }
        }
    }
    std::string damaged = sound;
    // Behind the header, two entries and the 10 plain bytes; the 3 picks the highest byte of the
    // little-endian size. Mounting still succeeds, as the damage shows only when the block is
    // read.
    damaged[24 + 2 * 24 + 10 + 3] = '\x7F';  // the size of the first packed block
    write("data/bad.arc", damaged);
    ASSERT_TRUE(archive_list_mount(GuestText("data/bad.arc"), GuestText("")));
    const Ptr<FileStream> stream = file_stream_open(GuestText("runs.bin"), true);
    EXPECT_EQ(read(stream, 10), "");
    EXPECT_TRUE(file_stream_at_end(stream));
    // The last block is itself intact, but the way to it leads over the broken size.
    file_stream_seek(stream, 5, back_from_end);  // into the last block
    EXPECT_EQ(read(stream, 10), "");
    file_stream_close(stream);
    archive_list_unmount(GuestText(""));
    // Has the header and both entries, 72 bytes, but not the texts at the end.
    write("data/bad.arc", sound.substr(0, 100));
    EXPECT_FALSE(archive_list_mount(GuestText("data/bad.arc"), GuestText("")));
    write("data/bad.arc", sound.substr(0, 10));
    EXPECT_FALSE(archive_list_mount(GuestText("data/bad.arc"), GuestText("")));
    // Ends the capture, as only one may run at a time; the messages themselves do not matter here.
    testing::internal::GetCapturedStderr();
}

}  // namespace
