// The SDK's system calls for files, saved games, settings and memory, as the title's functions call them.
#include "hle/system_calls.h"

#include <sched.h>
#include <sys/mount.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "hle/save_folders.h"
#include "kernel/system.h"
#include "kernel/threads.h"
#include "kernel/volumes.h"
#include "support/kernel_test.h"

using namespace hle;
namespace fs = std::filesystem;

namespace {

// Runs the file, save, signature and memory calls against a throwaway folder on the host. The
// fixture maps its "game" folder to D: and "saves/xbox" to U:, so what the calls write can also be
// reached through host paths. The file calls answer with a handle, a position or a truth value and
// leave the reason for a failure in the last error, so it must be read before another call can
// change it. The save folder calls return their error code directly, with 0 for success. Kernel
// export 187 closes the file handles.
constexpr u32 failed = 0xFFFF'FFFF;
constexpr u32 generic_read = 0x8000'0000, generic_write = 0x4000'0000;
constexpr u32 create_new = 1, create_always = 2, open_existing = 3, open_always = 4;

class SystemCallsTest : public KernelTest {
  protected:
    void SetUp() override {
        KernelTest::SetUp();
        // mkdtemp writes the chosen name over the X's, so this must be a writable array and not a
        // pointer to a literal.
        char name[] = "/tmp/velkin-saves-XXXXXX";
        home_ = mkdtemp(name);
        fs::create_directories(home_ / "game");
        // Each digit equals its own offset, so the first byte of a read tells where it began. The
        // mixed case matters too: a test opens this file as "level.DAT".
        std::ofstream(home_ / "game/Level.dat") << "0123456789";
        kernel::set_volume_folders(home_ / "game", home_ / "saves/xbox");
    }
    void TearDown() override {
        // The mapping outlives the fixture, so it is put back before the folder it points to is
        // removed.
        kernel::set_volume_folders("game", "saves/xbox");
        fs::remove_all(home_);
        KernelTest::TearDown();
    }

    static u32 open(const char* path, u32 access, u32 disposition, u32 flags = 0) {
        return sdk_file_open(GuestText(path), access, 0, nullptr, disposition, flags, 0);
    }

    // Room for more than the longest name that is accepted: the test of a 129-character name needs
    // 130 units with its terminating zero.
    struct WideName {
        char16_t text[160];
    };
    // Returns an error code, not a handle. On success `path` receives the guest path of the folder
    // with a backslash at its end; `size` is the room the call is told it has there. The copy adds
    // no terminating zero, so the name must be shorter than the array and the memory after it must
    // be zero.
    static u32 open_save(std::u16string_view name, u32 disposition, Ptr<char> path, u32 size = 512) {
        GuestLocal<WideName> wide;
        std::copy(name.begin(), name.end(), wide->text);
        return sdk_save_folder_open(GuestText("U:\\"), wide.ptr(), disposition, 0, path, size);
    }

    fs::path home_;
};

TEST_F(SystemCallsTest, FilesAreReadAndSought) {
    // Even with these flags, reads may start at offsets such as 7 and ask for as few as 2 bytes;
    // no alignment is demanded.
    constexpr u32 unbuffered_and_sequential = 0x2800'0000;
    const u32 file = open("D:\\level.DAT", generic_read, open_existing, unbuffered_and_sequential);
    ASSERT_NE(file, failed);
    const GuestLocal<std::array<char, 16>> buffer;
    const GuestLocal<u32> count;
    EXPECT_EQ(sdk_file_get_size(file, nullptr), 10u);
    EXPECT_EQ(sdk_file_seek(file, 7, nullptr, 0), 7u);
    // From offset 7 of 10 bytes, 3 are left, so a request for 16 succeeds with a count of 3. At
    // the end a plain read still succeeds, with a count of 0.
    EXPECT_TRUE(sdk_file_read(file, buffer.ptr(), 16, count, nullptr));
    EXPECT_EQ(*count, 3u);
    EXPECT_EQ((*buffer)[0], '7');
    EXPECT_TRUE(sdk_file_read(file, buffer.ptr(), 16, count, nullptr));
    EXPECT_EQ(*count, 0u);
    // The last argument chooses the origin: 0 the start, 1 the current position, 2 the end. So 10
    // - 4 gives 6, then 6 - 1 gives 5, and 5 - 6 would lie before the start and fails.
    EXPECT_EQ(sdk_file_seek(file, -4, nullptr, 2), 6u);
    EXPECT_EQ(sdk_file_seek(file, -1, nullptr, 1), 5u);
    EXPECT_EQ(sdk_file_seek(file, -6, nullptr, 1), failed);
    EXPECT_EQ(sdk_get_last_error(), 131u);

    // An overlapped read has its own position, and tells the end of the file as an error.
    const GuestLocal<std::array<u32, 5>> overlapped({0, 0, 2, 0, 0});
    // The file position is 5 here, yet the read starts at 2, the offset in word 2. Word 1 receives
    // the number of bytes read.
    EXPECT_TRUE(sdk_file_read(file, buffer.ptr(), 2, nullptr, overlapped.ptr()));
    EXPECT_EQ((*buffer)[0], '2');
    EXPECT_EQ((*overlapped)[1], 2u);
    (*overlapped)[2] = 10;
    EXPECT_FALSE(sdk_file_read(file, buffer.ptr(), 2, nullptr, overlapped.ptr()));
    EXPECT_EQ(sdk_get_last_error(), 38u);
    call_kernel(187, file);
    EXPECT_EQ(sdk_file_get_size(file, nullptr), failed);
    EXPECT_EQ(sdk_get_last_error(), 6u);
}

TEST_F(SystemCallsTest, FailedOpensTellTheirError) {
    // The errors tell apart a missing file (2), a missing folder or drive (3), writing to the disc
    // or opening a folder as a file (5), a disposition outside 1 to 4 (87) and a character not
    // allowed in names (123).
    const struct {
        const char* path;
        u32 access, disposition, error;
    } cases[] = {
        {"D:\\missing", generic_read, open_existing, 2}, {"D:\\missing\\x", generic_read, open_existing, 3},
        {"Q:\\x", generic_read, open_existing, 3},       {"D:\\level.dat", generic_write, open_existing, 5},
        {"D:\\", generic_read, open_existing, 5},        {"D:\\level.dat", generic_read, 9, 87},
        {"D:\\a|b", generic_read, open_existing, 123},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(open(one.path, one.access, one.disposition), failed) << one.path;
        EXPECT_EQ(sdk_get_last_error(), one.error) << one.path;
    }
    // The loop ended with error 123, so the 0 shows that a successful open sets the last error as
    // well.
    const u32 file = open("U:\\new", generic_write, create_always);
    EXPECT_EQ(sdk_get_last_error(), 0u);
    call_kernel(187, file);
    EXPECT_EQ(open("U:\\new", generic_write, create_new), failed);
    EXPECT_EQ(sdk_get_last_error(), 80u);
    // open_always succeeds on an existing file but reports 183. The close comes before the check,
    // so closing must leave the last error alone.
    call_kernel(187, open("U:\\new", generic_write, open_always));
    EXPECT_EQ(sdk_get_last_error(), 183u);
}

TEST_F(SystemCallsTest, SavesHaveFoldersOfTheirOwn) {
    const GuestLocal<std::array<char, 512>> place;
    const Ptr<char> path = place.ptr().as<char>();
    EXPECT_EQ(open_save(u"Slot 1", open_existing, path), 2u);
    ASSERT_EQ(open_save(u"Slot 1", create_new, path), 0u);
    // A copy is needed, because later calls write their folder into the same buffer.
    const std::string first = path.get();
    EXPECT_TRUE(first.starts_with("U:\\") && first.ends_with("\\")) << first;
    // An existing save gives 183, unlike the 80 that create_new gives for an existing file.
    EXPECT_EQ(open_save(u"Slot 1", create_new, path), 183u);
    // The dots and slashes are part of the save's name and must not lead out of the saves folder
    // on the host.
    ASSERT_EQ(open_save(u"../../Slot 2", open_always, path), 0u);
    EXPECT_NE(first, path.get());

    const u32 file = open((first + "Slot 1").c_str(), generic_read | generic_write, open_always);
    ASSERT_NE(file, failed);
    const GuestText text("data");
    const GuestLocal<u32> count;
    EXPECT_TRUE(sdk_file_write(file, Ptr<char>(text), 4, count, nullptr));
    s64 time = 0;
    EXPECT_TRUE(sdk_file_get_write_time(file, time));
    CalendarTime calendar{};
    EXPECT_TRUE(sdk_file_time_split(time, calendar));
    // A lower bound catches a time with the wrong unit or starting point without tying the test to
    // one day.
    EXPECT_GE(calendar.year, 2024);
    call_kernel(187, file);

    ASSERT_EQ(open_save(u"Slot 1", open_existing, path), 0u);
    EXPECT_EQ(path.get(), first);
    EXPECT_NE(open((first + "savemeta.xbx").c_str(), generic_read, open_existing), failed);
    // With room for 10 characters the folder's path does not fit, which is an error of its own
    // (122) and not a shortened path.
    EXPECT_EQ(open_save(u"Slot 1", open_existing, path, 10), 122u);
    EXPECT_EQ(open_save(u"", create_new, path), 87u);
    EXPECT_EQ(open_save(std::u16string(129, u'x'), create_new, path), 87u);
    // A line break in a name is refused, so the text after it cannot pass for an entry naming
    // "Slot 1".
    EXPECT_EQ(open_save(u"x\nName=Slot 1", create_new, path), 87u);

    GuestLocal<WideName> wide;
    std::copy_n(u"Slot 1", 6, wide->text);
    EXPECT_EQ(sdk_save_folder_open(GuestText("D:\\"), wide.ptr(), open_always, 0, path, 512), 3u);  // the disc
    EXPECT_EQ(sdk_save_folder_delete(GuestText("U:\\"), wide.ptr()), 0u);
    EXPECT_NE(sdk_save_folder_delete(GuestText("U:\\"), wide.ptr()), 0u);
    EXPECT_EQ(open_save(u"Slot 1", open_existing, path), 2u);
    // Deleting one save leaves the other in place.
    EXPECT_EQ(open_save(u"../../Slot 2", open_existing, path), 0u);
    EXPECT_GT(sdk_volume_get_free_bytes(GuestText("U:\\")), 16384u);
    EXPECT_EQ(sdk_volume_get_free_bytes(GuestText("Q:\\")), 0u);
}

/// Gives the calling process a disk of its own with room for a few files; false where that is not allowed.
bool mount_small_disk(const fs::path& folder) {
    // The ids must be read before unshare: in the new user namespace they are unmapped until the
    // maps below are written.
    const u32 user = geteuid(), group = getegid();
    if (unshare(CLONE_NEWUSER | CLONE_NEWNS) != 0) {
        return false;
    }
    std::ofstream("/proc/self/uid_map") << "0 " << user << " 1";
    // Linux refuses an unprivileged process's gid_map until setgroups is denied, so this order
    // matters. Each temporary stream closes, and so writes, at the end of its statement.
    std::ofstream("/proc/self/setgroups") << "deny";
    std::ofstream("/proc/self/gid_map") << "0 " << group << " 1";
    // The limit is on the number of files and folders, not on bytes, so a handful of small saves
    // fills the disk.
    return mount("", folder.c_str(), "tmpfs", 0, "nr_inodes=14") == 0;
}

/// What is deleted stays on the disk for a while.
TEST_F(SystemCallsTest, DeletedSavesMakeRoomForNewOnes) {
    fs::create_directories(home_ / "saves");
    const auto fill_disk = [&] {
        if (!mount_small_disk(home_ / "saves")) {
            // Where namespaces are not allowed, the child leaves with the expected code and the
            // test passes without checking anything.
            std::_Exit(0);
        }
        const GuestLocal<std::array<char, 512>> place;
        const Ptr<char> path = place.ptr().as<char>();
        std::u16string name = u"1";
        // Saves are named "1", "2" and so on; `name` ends as the first one that did not fit.
        while (open_save(name, create_new, path) == 0) {
            ++name[0];
        }
        GuestLocal<WideName> wide;
        wide->text[0] = u'1';
        // At least two saves must have fitted: if "2" already failed, `name` is not greater than
        // "2" and the child exits with -1. Otherwise the error code of the retried save becomes
        // the exit code, so 0 means that the deleted save made room.
        const bool is_deleted = name > u"2" && sdk_save_folder_delete(GuestText("U:\\"), wide.ptr()) == 0;
        std::_Exit(is_deleted ? static_cast<int>(open_save(name, create_new, path)) : -1);
    };
    // The child process keeps the namespace change and the exit away from the other tests.
    EXPECT_EXIT(fill_disk(), testing::ExitedWithCode(0), "");
}

TEST_F(SystemCallsTest, ACopyThatThePlayerKeepsIsNotTheSave) {
    const GuestLocal<std::array<char, 512>> place;
    const Ptr<char> path = place.ptr().as<char>();
    ASSERT_EQ(open_save(u"Slot 1", create_new, path), 0u);
    const std::string folder = path.get();
    // The closing backslash is cut off so that parent_path() gives the folder holding the saves,
    // not the save itself.
    const fs::path save = kernel::host_path_of(folder.substr(0, folder.size() - 1));
    // The copies hold the same files as the save, so finding it by its contents alone would be
    // ambiguous.
    for (const char* copy : {"0 copy", "Copy of a save"}) {
        fs::copy(save, save.parent_path() / copy, fs::copy_options::recursive);
    }
    EXPECT_EQ(open_save(u"Slot 1", open_existing, path), 0u);
    EXPECT_EQ(path.get(), folder);
}

TEST_F(SystemCallsTest, SavesThatWereNeverFinishedGo) {
    const GuestLocal<std::array<char, 512>> place;
    const Ptr<char> path = place.ptr().as<char>();
    // Makes an empty file in the folder that the latest open_save wrote to `path`.
    const auto put = [&](const char* name) {
        const u32 file = open((path.get() + std::string(name)).c_str(), generic_write, create_always);
        EXPECT_NE(file, failed);
        call_kernel(187, file);
    };
    ASSERT_EQ(open_save(u"killed", create_new, path), 0u);
    put("saveimage.xbx");
    ASSERT_EQ(open_save(u"whole", create_new, path), 0u);
    put("whole");
    remove_unfinished_saves(home_ / "saves");
    EXPECT_EQ(open_save(u"killed", open_existing, path), 0u) << "the rest may be on its way from another computer";

    // Two hours are taken off the time of each file and folder. The first pass spared "killed"
    // because it was fresh; now its age lets it go, while "whole" stays although it is just as
    // old.
    for (const auto& entry : fs::recursive_directory_iterator(home_ / "saves")) {
        fs::last_write_time(entry.path(), fs::file_time_type::clock::now() - std::chrono::hours(2));
    }
    remove_unfinished_saves(home_ / "saves");
    EXPECT_EQ(open_save(u"killed", open_existing, path), 2u);
    EXPECT_EQ(open_save(u"whole", open_existing, path), 0u);
}

TEST_F(SystemCallsTest, SignaturesTellChangedData) {
    const auto sign = [](std::initializer_list<const char*> parts) {
        const u32 signature = sdk_signature_begin(0);
        for (const char* part : parts) {
            const GuestText text(part);
            // strlen leaves out the terminating zero; with it, the data in two parts would differ
            // from the data in one.
            EXPECT_EQ(sdk_signature_add(signature, Ptr<char>(text), static_cast<u32>(std::strlen(part))), 0u);
        }
        const GuestLocal<std::array<u8, 20>> out;
        EXPECT_EQ(sdk_signature_end(signature, out.ptr()), 0u);
        // Ending a signature uses it up, so a second end must fail.
        EXPECT_NE(sdk_signature_end(signature, out.ptr()), 0u);
        return *out;
    };
    EXPECT_EQ(sign({"some data"}), sign({"some ", "data"}));
    EXPECT_NE(sign({"some data"}), sign({"some Data"}));
    EXPECT_NE(sdk_signature_add(0, nullptr, 0), 0u);
}

TEST_F(SystemCallsTest, TheConsoleIsAPalOneInEnglish) {
    EXPECT_EQ(sdk_get_language(), 1u);
    EXPECT_EQ(sdk_get_video_standard(), 3u);
    EXPECT_EQ(sdk_get_video_flags(), 0x40u);

    kernel::current_thread();  // has taken its own memory then
    const GuestLocal<std::array<u32, 8>> before, after;
    sdk_get_memory_status(before.ptr());
    const Ptr<void> block = sdk_contiguous_allocate(1 << 20, 0xFFFF'FFFF, 0, 4);
    sdk_get_memory_status(after.ptr());
    EXPECT_EQ((*before)[0], 32u);
    // Word 3 is the free physical memory and falls by exactly the block's size. Word 7, the free
    // virtual memory, stays as it was.
    EXPECT_EQ((*before)[3] - (*after)[3], 1u << 20);
    EXPECT_EQ((*before)[7], (*after)[7]);
    sdk_contiguous_free(block);

    const GuestText text("caf\xE9");
    const GuestLocal<std::array<char16_t, 8>> wide;
    // A length of -1 takes the text up to and including its zero, so four letters count 5. Without
    // a buffer the call just tells the room needed; with room for 4 it fails.
    EXPECT_EQ(sdk_text_widen(0, 0, text, -1, nullptr, 0), 5);
    EXPECT_EQ(sdk_text_widen(0, 0, text, -1, wide.ptr(), 8), 5);
    EXPECT_EQ(std::u16string(wide->data()), u"caf\u00E9");
    EXPECT_EQ(sdk_text_widen(0, 0, text, -1, wide.ptr(), 4), 0);
    EXPECT_EQ(sdk_get_last_error(), 122u);
}

}  // namespace
