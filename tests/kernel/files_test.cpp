// Files and folders as the title reaches them through the kernel, on disc and hard disk folders made for the test.
#include "kernel/files.h"

#include <fcntl.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <functional>
#include <thread>

#include "kernel/dispatcher.h"
#include "support/kernel_test.h"

using namespace kernel;
namespace fs = std::filesystem;

/// As on partitions of other systems, where all files have the same rights.
static bool rights_are_fixed = false;
// Linked into the test program, this definition is used in place of the C library's function. The
// real work goes straight to the system call, since calling fchmod by name here would only call
// this function again.
extern "C" int fchmod(int file, mode_t rights) noexcept {
    // Set before the call, so that the refusing branch returns -1 with EPERM. If the system call
    // itself fails, it replaces this value with its own reason.
    errno = EPERM;
    return rights_are_fixed ? -1 : static_cast<int>(syscall(SYS_fchmod, file, rights));
}

namespace {

constexpr u32 read_only = GENERIC_READ | SYNCHRONIZE;
constexpr u32 read_write = GENERIC_READ | GENERIC_WRITE | DELETE | SYNCHRONIZE;

// Each test gets a fresh host folder with a small disc in it, and one Call record in guest memory.
// open() leaves its handle in that record, and close(), read() and write() use whatever handle
// lies there, so a test that needs two handles must copy the first before it opens the second.
class FilesTest : public KernelTest {
  protected:
    void SetUp() override {
        KernelTest::SetUp();
        // This must be a writable array, because mkdtemp replaces the six X in place.
        char name[] = "/tmp/velkin-files-XXXXXX";
        home_ = mkdtemp(name);
        fs::create_directories(home_ / "game/Data/Levels");
        // Lies beside the disc's folder and not in it, so a title that ever reads "outside" has
        // left its root.
        put(home_ / "secret.txt", "outside");
        put(home_ / "game/default.xbe", "image");
        put(home_ / "game/Data/Levels/Level_01.DAT", "0123456789");
        // The host spells the last letter in UTF-8, as the two bytes C3 A9, while a title asks for
        // it with the single byte C9.
        put(home_ / "game/Data/caf\xC3\xA9.txt", "latin");
        // The three links cover the three cases: one leads out of the disc to a file that exists,
        // one is relative and stays inside, and one points to nothing.
        fs::create_symlink(home_ / "secret.txt", home_ / "game/link.txt");
        fs::create_symlink("Data", home_ / "game/inside");
        fs::create_symlink("/nowhere", home_ / "game/dangling");
        // Opening a pipe to read normally blocks until somebody writes to it, so a lookup that
        // does not refuse it could hang the test.
        mkfifo((home_ / "game/pipe").c_str(), 0666);
        set_volume_folders(home_ / "game", home_ / "saves/xbox");
        // From here on each fchmod in the program fails, so the tests also show that saving works
        // on a host which refuses to change rights.
        rights_are_fixed = true;
    }
    // The volumes are pointed away from the temporary folder before it is removed, so that nothing
    // later looks for files in a folder that is gone.
    void TearDown() override {
        rights_are_fixed = false;
        set_volume_folders("game", "saves/xbox");
        fs::remove_all(home_);
        KernelTest::TearDown();
    }

    fs::path saves() const { return home_ / "saves/xbox/partition1/UDATA"; }
    // Writes straight to the host, past the kernel, and truncates a file of that name. The folder
    // is made first because an ofstream creates files but no folders.
    void put_save(const char* name, std::string_view text) const {
        fs::create_directories(saves());
        put(saves() / name, text);
    }
    // The stream is a temporary and closes at the end of the statement, so the text has reached
    // the host file when put() returns. A path that cannot be opened is passed over silently.
    static void put(const fs::path& path, std::string_view text) { std::ofstream(path) << text; }
    // A missing file gives an empty string, just like an empty one, so tests that must tell them
    // apart ask fs::exists as well.
    static std::string get(const fs::path& path) {
        std::ifstream file(path);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    /// Records of a call in guest memory.
    struct Call {
        u32 handle;
        ObjectAttributes attributes;
        AnsiString name;
        IoStatus result;
        s64 offset;
        u8 buffer[9000];
    };

    // The default root suits names that begin with a drive letter; callers pass 0 for full names
    // such as \Device\CdRom0\default.xbe. The text lives only until this function returns, so
    // call_->name must not be used afterwards without being filled again.
    u32 open(std::string_view path, u32 access = read_only, u32 disposition = FILE_OPEN, u32 options = 0,
             u32 share = FILE_SHARE_READ, u32 root = 0xFFFF'FFFD) {
        const GuestText text(path);
        call_->name = {static_cast<u16>(path.size()), static_cast<u16>(path.size()), text};
        call_->attributes = {root, Ptr<AnsiString>::of(call_->name), 0x40};
        return call_kernel(190, at(call_->handle), access, at(call_->attributes), at(call_->result), 0u, 0u, share,
                           disposition, options);
    }
    // Shares reading, writing and deleting (1 + 2 + 4 = 7), so that later opens of the same file
    // fail only through what they themselves ask for.
    u32 open_to_write(std::string_view path, u32 disposition = FILE_OPEN_IF, u32 options = 0) {
        return open(path, read_write, disposition, options, 7);
    }
    // The number stays in call_->handle after closing, which lets a test try a handle that is no
    // longer valid.
    void close() { EXPECT_EQ(call_kernel(187, call_->handle), STATUS_SUCCESS); }

    // Reading and writing take the same arguments and differ only in the ordinal. The three zeros
    // mean no event, no completion routine and no context for it.
    u32 transfer(u32 ordinal, u32 size, s64 offset) {
        call_->offset = offset;
        return call_kernel(ordinal, call_->handle, 0u, 0u, 0u, at(call_->result), at(call_->buffer), size,
                           at(call_->offset));
    }
    // An offset of -2 stands for the file's current position, so calls without an offset follow
    // one another through the file.
    u32 read(u32 size, s64 offset = -2) { return transfer(219, size, offset); }
    // The text goes into the same buffer that reads fill, so earlier results are lost. Nothing
    // checks the length here: it must fit the 9000 bytes of the buffer.
    u32 write(std::string_view text, s64 offset = -2) {
        std::copy(text.begin(), text.end(), call_->buffer);
        return transfer(236, static_cast<u32>(text.size()), offset);
    }
    // Takes its length from the last result and not from the requested size, so it is meaningful
    // only directly after a read.
    std::string buffer_text() { return {reinterpret_cast<char*>(call_->buffer), call_->result.information}; }

    template <class T>
    static u32 at(T& object) {
        // Works only for objects that lie in guest memory, such as the parts of *call_; a host
        // local has no guest address.
        return guest::address_of(&object);
    }

    fs::path home_;
    // The record takes about 0x2350 bytes from this address, so it ends well below 0x3BE000, where
    // the segment test lets the kernel write its pages.
    Ptr<Call> call_{0x3B'0000u};
};

TEST_F(FilesTest, NamesAreFoundWithoutRegardToCase) {
    for (const char* path :
         {"D:\\data\\LEVELS\\level_01.dat", "d:\\DATA\\levels\\\\Level_01.Dat", "D:\\inside/levels/level_01.dat"}) {
        // Together the paths cover wrong case, a doubled backslash, forward slashes and a link
        // that stays inside the disc.
        ASSERT_EQ(open(path), STATUS_SUCCESS) << path;
        EXPECT_EQ(call_->result.information, 1u);  // opened
        EXPECT_EQ(read(100), STATUS_SUCCESS);
        EXPECT_EQ(buffer_text(), "0123456789");
        close();
    }
    EXPECT_EQ(open("\\Device\\CdRom0\\default.xbe", read_only, FILE_OPEN, 0, 1, 0), STATUS_SUCCESS);
    close();
    EXPECT_EQ(open("\\??\\D:\\data\\CAF\xC9.TXT", read_only, FILE_OPEN, 0, 1, 0), STATUS_SUCCESS);
    close();
    // The answer carries the spelling of the host and not that of the question, which matters on
    // hosts where case counts.
    EXPECT_EQ(host_path_of("d:\\DATA\\levels\\level_01.dat"), home_ / "game/Data/Levels/Level_01.DAT");

    // The miss comes first on purpose: if the kernel remembers what a folder holds, that memory
    // must give way once the file appears, and again after it is renamed.
    EXPECT_EQ(open("D:\\data\\new.dat"), STATUS_OBJECT_NAME_NOT_FOUND);
    put(home_ / "game/Data/New.dat", "");
    EXPECT_EQ(open("D:\\data\\new.dat"), STATUS_SUCCESS) << "a file that has just been copied there";
    close();
    fs::rename(home_ / "game/Data/New.dat", home_ / "game/Data/Newer.dat");
    EXPECT_EQ(open("D:\\data\\new.dat"), STATUS_OBJECT_NAME_NOT_FOUND);
}

TEST_F(FilesTest, NewFilesAreFoundWhereTheDiskCountsInSteps) {
    const fs::path folder = home_ / "game/Data";
    // The folder gets the same time before and after the new file is made, as on a disk whose
    // clock ticks too coarsely to show the change. A lookup that trusts an unchanged time at this
    // age would still report the file as missing.
    const fs::file_time_type step = fs::file_time_type::clock::now() - std::chrono::milliseconds(1500);
    fs::last_write_time(folder, step);
    EXPECT_EQ(open("D:\\data\\new.dat"), STATUS_OBJECT_NAME_NOT_FOUND);
    put(folder / "new.dat", "");
    fs::last_write_time(folder, step);
    EXPECT_EQ(open("D:\\data\\new.dat"), STATUS_SUCCESS);
    close();
}

TEST_F(FilesTest, NoPathLeadsOutOfItsRoot) {
    const std::string long_name(300, 'x');
    const struct {
        std::string path;
        u32 status;
    } cases[] = {
        {"D:\\..\\secret.txt", STATUS_OBJECT_NAME_INVALID},
        {"D:\\Data\\..\\..\\secret.txt", STATUS_OBJECT_NAME_INVALID},
        {"D:/../secret.txt", STATUS_OBJECT_NAME_INVALID},
        {"D:\\.", STATUS_OBJECT_NAME_INVALID},
        {"D:..\\secret.txt", STATUS_OBJECT_PATH_NOT_FOUND},
        {"D:\\" + home_.string() + "/secret.txt", STATUS_OBJECT_PATH_NOT_FOUND},
        {home_.string() + "/secret.txt", STATUS_OBJECT_PATH_NOT_FOUND},
        {"D:\\link.txt", STATUS_ACCESS_DENIED},
        {"D:\\dangling", STATUS_ACCESS_DENIED},
        {"D:\\pipe", STATUS_ACCESS_DENIED},
        {"D:\\default.xbe\\x", STATUS_OBJECT_PATH_NOT_FOUND},
        {"D:\\default.xbe\\", STATUS_NOT_A_DIRECTORY},
        {std::string("D:\\default.xbe\0", 15), STATUS_OBJECT_NAME_INVALID},
        {"D:\\a\nb", STATUS_OBJECT_NAME_INVALID},
        {"D:\\*", STATUS_OBJECT_NAME_INVALID},
        {"D:\\" + long_name, STATUS_OBJECT_NAME_INVALID},
        {"Q:\\x", STATUS_OBJECT_PATH_NOT_FOUND},
        {"", STATUS_OBJECT_PATH_NOT_FOUND},
        {"\\", STATUS_OBJECT_PATH_NOT_FOUND},
        {"\\Device\\CdRom0..\\secret.txt", STATUS_OBJECT_PATH_NOT_FOUND},
    };
    // Capturing starts before the loop, which already opens link.txt once. As the text must match
    // exactly after a second open, the message may appear only once, and the other refused names
    // may print nothing.
    testing::internal::CaptureStderr();
    for (const auto& hostile : cases) {
        EXPECT_EQ(open(hostile.path), hostile.status) << hostile.path;
        // A failed open must clear the handle, or a title that ignores the status would go on with
        // the one from its previous call.
        EXPECT_EQ(call_->handle, 0u);
    }
    open("D:\\link.txt");
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "[FILE] " + home_.string() + "/game/link.txt is a link out of the game's folder, and not followed\n");
    // Only failure is required here, not a certain status. These names ask to create files, so a
    // mistake would leave something on the host, which the count at the end would notice.
    for (const char* path : {"U:\\..\\x", "U:\\..\\..\\..\\..\\x", "U:\\a\\..\\x"}) {
        EXPECT_NE(open_to_write(path), STATUS_SUCCESS) << path;
    }
    // The 43 characters count for the name alone, without the drive in front.
    EXPECT_EQ(open_to_write("U:\\" + std::string(43, 'x')), STATUS_OBJECT_NAME_INVALID);
    // The three entries are secret.txt, game and saves; a fourth would be a file created outside
    // the volumes.
    EXPECT_EQ(std::distance(fs::directory_iterator(home_), {}), 3);
}

TEST_F(FilesTest, TheDiscIsOnlyRead) {
    EXPECT_EQ(open_to_write("D:\\default.xbe", FILE_OPEN), STATUS_ACCESS_DENIED);
    // On the hard disk this disposition creates a missing file; on the disc it can only report
    // that there is none.
    EXPECT_EQ(open("D:\\new.txt", read_only, FILE_OPEN_IF), STATUS_OBJECT_NAME_NOT_FOUND);
    EXPECT_EQ(open("D:\\default.xbe", read_only, FILE_OVERWRITE), STATUS_ACCESS_DENIED);
    // Reading is all the access that is asked for, yet the option would delete the file on
    // closing, so the open itself must be refused.
    EXPECT_EQ(open("D:\\default.xbe", read_only, FILE_OPEN, FILE_DELETE_ON_CLOSE), STATUS_ACCESS_DENIED);
    ASSERT_EQ(open("D:\\default.xbe"), STATUS_SUCCESS);
    EXPECT_EQ(write("x"), STATUS_ACCESS_DENIED);
    close();
    EXPECT_EQ(get(home_ / "game/default.xbe"), "image");
}

// Stands in for a drive that stops answering while a file is open, by spoiling the kernel's
// descriptor behind its back.
TEST_F(FilesTest, ADiscThatWasAwayIsReadAgain) {
    ASSERT_EQ(open("D:\\default.xbe"), STATUS_SUCCESS);
    // Opened only for writing, so that any read through a copy of this descriptor fails.
    const int unreadable = ::open("/dev/null", O_WRONLY);
    // Each entry here is a link from a descriptor's number to its file. dup2 puts the unreadable
    // file under the number the kernel already holds, so the number stays valid but reading fails.
    // The error code keeps an entry that vanishes meanwhile from throwing.
    for (const auto& entry : fs::directory_iterator("/proc/self/fd")) {
        std::error_code closed;
        if (fs::read_symlink(entry, closed) == home_ / "game/default.xbe") {
            dup2(unreadable, std::stoi(entry.path().filename()));
        }
    }
    ::close(unreadable);
    // Can succeed only if the kernel opens the file anew after the failed read.
    ASSERT_EQ(read(5), STATUS_SUCCESS);
    EXPECT_EQ(buffer_text(), "image");
    close();
}

TEST_F(FilesTest, DispositionsDecideWhatHappensToAFile) {
    // The order gives the values 0 to 3 that an open reports as its information. The table's plain
    // 4 and 5 mean that the file exists and that it does not.
    enum : u32 { superseded, opened, created, overwritten };
    const struct {
        u32 disposition;
        u32 missing;  // the status when the file is missing
        u32 missing_information;
        u32 existing;
        u32 existing_information;
        const char* content;
    } cases[] = {
        {FILE_SUPERSEDE, STATUS_SUCCESS, created, STATUS_SUCCESS, superseded, ""},
        {FILE_OPEN, STATUS_OBJECT_NAME_NOT_FOUND, 5, STATUS_SUCCESS, opened, "old"},
        {FILE_CREATE, STATUS_SUCCESS, created, STATUS_OBJECT_NAME_COLLISION, 4, "old"},
        {FILE_OPEN_IF, STATUS_SUCCESS, created, STATUS_SUCCESS, opened, "old"},
        {FILE_OVERWRITE, STATUS_OBJECT_NAME_NOT_FOUND, 5, STATUS_SUCCESS, overwritten, ""},
        {FILE_OVERWRITE_IF, STATUS_SUCCESS, created, STATUS_SUCCESS, overwritten, ""},
    };
    // Each disposition is tried first without the file and then with one that holds "old", and the
    // file is removed at the end so that the next disposition starts from nothing.
    for (const auto& one : cases) {
        const fs::path file = home_ / "saves/xbox/partition1/UDATA/File.sav";
        EXPECT_EQ(open_to_write("U:\\File.sav", one.disposition), one.missing) << one.disposition;
        EXPECT_EQ(call_->result.information, one.missing_information);
        if (succeeded(one.missing)) {
            close();
        }
        EXPECT_EQ(fs::exists(file), succeeded(one.missing));
        put(file, "old");
        // Another case than the host's File.sav, so a lookup that misses it would create a second
        // file and report created.
        EXPECT_EQ(open_to_write("U:\\file.SAV", one.disposition), one.existing) << one.disposition;
        EXPECT_EQ(call_->result.information, one.existing_information);
        if (succeeded(one.existing)) {
            close();
        }
        // An empty expectation shows that opening alone already drops the old content, without any
        // write.
        EXPECT_EQ(get(file), one.content);
        fs::remove(file);
    }
    // The dispositions run from 0 to 5, so 6 is the first number that means nothing.
    EXPECT_EQ(open_to_write("U:\\x", 6), STATUS_INVALID_PARAMETER);
    EXPECT_EQ(open_to_write("U:\\missing\\x"), STATUS_OBJECT_PATH_NOT_FOUND);
}

TEST_F(FilesTest, PositionsFollowReadsAndWrites) {
    ASSERT_EQ(open_to_write("T:\\a.bin"), STATUS_SUCCESS);
    EXPECT_EQ(write("hello "), STATUS_SUCCESS);
    EXPECT_EQ(write("world"), STATUS_SUCCESS);
    EXPECT_EQ(call_->result.information, 5u);
    // After "hello " and "world" the file has 11 bytes, and this makes it 12. The write at 0 then
    // leaves the position at 1, which is why the next four bytes are "ello".
    EXPECT_EQ(write("!", -1), STATUS_SUCCESS);  // at the end
    EXPECT_EQ(write("H", 0), STATUS_SUCCESS);
    EXPECT_EQ(read(4), STATUS_SUCCESS);
    EXPECT_EQ(buffer_text(), "ello");
    EXPECT_EQ(read(100, 6), STATUS_SUCCESS);
    EXPECT_EQ(buffer_text(), "world!");
    // The read before it stopped at byte 12, the end. Reading on from there is an error with no
    // bytes, while asking for no bytes at all succeeds even there.
    EXPECT_EQ(read(100), STATUS_END_OF_FILE);
    EXPECT_EQ(call_->result.information, 0u);
    EXPECT_EQ(read(0), STATUS_SUCCESS);
    EXPECT_EQ(read(1, -5), STATUS_INVALID_PARAMETER);
    // One byte at this offset would make the file exactly 4 GiB long, which is refused as a lack
    // of space.
    EXPECT_EQ(write("x", 0xFFFF'FFFF), STATUS_DISK_FULL);

    const u32 handle = call_->handle;
    EXPECT_EQ(call_kernel(219, handle, 0u, 0u, 0u, at(call_->result), 0x5000'0000u, 4u, 0u), STATUS_ACCESS_VIOLATION);
    // The first address lies wholly outside guest memory, but this one is its last byte below 64
    // MiB. Four bytes from here cross the end, so the whole range must be checked and not only its
    // start.
    EXPECT_EQ(call_kernel(219, handle, 0u, 0u, 0u, at(call_->result), 0x3FF'FFFFu, 4u, 0u), STATUS_ACCESS_VIOLATION);
    close();
    EXPECT_EQ(call_kernel(219, handle, 0u, 0u, 0u, at(call_->result), at(call_->buffer), 4u, 0u),
              STATUS_INVALID_HANDLE);
    EXPECT_EQ(get(home_ / "saves/xbox/partition1/TDATA/a.bin"), "Hello world!");
}

TEST_F(FilesTest, AFullDiskReachesTheTitle) {
    put_save("a", "old");
    ASSERT_EQ(open_to_write("U:\\a", FILE_OVERWRITE), STATUS_SUCCESS);
    EXPECT_EQ(write("new"), STATUS_SUCCESS);
    rlimit unlimited;
    getrlimit(RLIMIT_FSIZE, &unlimited);
    // Only the soft limit is lowered. A lowered hard limit could not be raised again without
    // special rights, and the rest of the test program would have to live with it.
    const rlimit small{1000, unlimited.rlim_max};
    // Exceeding the limit raises a signal that ends the program by default. When it is ignored,
    // the write fails with an error that the kernel can pass on.
    const auto previous = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    // The results are kept and checked only after the limit is lifted, because it holds for the
    // whole process and could also stop the test's own output to a file.
    const u32 written = write(std::string(2000, 'x'));
    *reinterpret_cast<u64*>(call_->buffer) = 2000;
    const u32 resized = call_kernel(226, call_->handle, at(call_->result), at(call_->buffer), 8u, 20u);
    setrlimit(RLIMIT_FSIZE, &unlimited);
    std::signal(SIGXFSZ, previous);
    EXPECT_EQ(written, STATUS_DISK_FULL);
    EXPECT_EQ(resized, STATUS_DISK_FULL);
    close();
    // "new" had been written before the disk was full, but a file with a failed write must not
    // replace the old one on closing.
    EXPECT_EQ(get(saves() / "a"), "old");

    ASSERT_EQ(open_to_write("U:\\a", FILE_OVERWRITE), STATUS_SUCCESS);
    setrlimit(RLIMIT_FSIZE, &small);
    std::signal(SIGXFSZ, SIG_IGN);
    EXPECT_EQ(write(std::string(2000, 'x')), STATUS_DISK_FULL);
    setrlimit(RLIMIT_FSIZE, &unlimited);
    std::signal(SIGXFSZ, previous);
    // A later write that succeeds makes the file good again. The exact text on the host also shows
    // that the failed write moved no position and left none of its bytes behind.
    EXPECT_EQ(write("tried again"), STATUS_SUCCESS);
    close();
    EXPECT_EQ(get(saves() / "a"), "tried again");
}

TEST_F(FilesTest, OriginalCodeReadsThroughItsImportSlot) {
    // The routine pushes eight arguments and then only pops ebp, so it returns correctly only if
    // the kernel function removes its arguments from the stack itself. The first push of 0 is the
    // last argument, the offset, so it reads from the current position.
    const u32 code = 0x1E'E000;
    // push ebp; mov ebp,esp; push 0; push [ebp+20]; push [ebp+16]; push [ebp+12]; push 0; push 0; push 0;
    // push [ebp+8]; call [1FA480h]; pop ebp; ret
    put_code(code, {0x55, 0x89, 0xE5, 0x6A, 0,    0xFF, 0x75, 20,   0xFF, 0x75, 16,   0xFF, 0x75, 12,   0x6A, 0,
                    0x6A, 0,    0x6A, 0,    0xFF, 0x75, 8,    0xFF, 0x15, 0x80, 0xA4, 0x1F, 0,    0x5D, 0xC3});
    ASSERT_EQ(open("D:\\default.xbe"), STATUS_SUCCESS);
    export_address(219);  // leaves it in the slot
    const Original<u32(u32, u32, u32, u32)> read_file{code};
    EXPECT_EQ(read_file(call_->handle, at(call_->result), at(call_->buffer), 100), STATUS_SUCCESS);
    EXPECT_EQ(buffer_text(), "image");
    close();
}

TEST_F(FilesTest, FinishedOperationsSignalTheirEvent) {
    ASSERT_EQ(call_kernel(189, at(call_->handle), 0u, 0u, 0u), STATUS_SUCCESS);
    // Kept apart because the open that follows puts the file's handle in the same place.
    const u32 event = call_->handle;
    ASSERT_EQ(open("D:\\default.xbe"), STATUS_SUCCESS);
    call_->offset = 1;
    EXPECT_EQ(
        call_kernel(219, call_->handle, event, 0u, 0u, at(call_->result), at(call_->buffer), 3u, at(call_->offset)),
        STATUS_SUCCESS);
    EXPECT_EQ(buffer_text(), "mag");
    call_->offset = 0;
    // The timeout is 0, so this wait does not block: it succeeds only if the read has already
    // signalled the event, which was created unsignalled.
    EXPECT_EQ(call_kernel(233, event, 0u, at(call_->offset)), STATUS_SUCCESS);
    close();
    call_kernel(187, event);
}

// A global, since the routine is called through a guest address and has no way to reach the test
// object. The test clears it first, so that a record of 0 means the routine has not run.
struct Completion {
    u32 error, bytes, record;
} completion;

void note_completion(u32 error, u32 bytes, u32 record) {
    completion = {error, bytes, record};
}
GUEST_STDCALL(sub_001F0230, note_completion);

TEST_F(FilesTest, CompletionRoutinesRunInTheNextAlertableWait) {
    completion = {};
    ASSERT_EQ(open("D:\\default.xbe"), STATUS_SUCCESS);
    call_->offset = 2;
    // The kernel's own routine 232 is passed as the completion routine, and the title's routine as
    // its context. The former turns the status into an error number before it calls the latter.
    EXPECT_EQ(call_kernel(219, call_->handle, 0u, export_address(232), 0x1F'0230u, at(call_->result), at(call_->buffer),
                          50u, at(call_->offset)),
              STATUS_SUCCESS);
    // The read has finished, but its routine must wait until the thread itself waits alertably.
    EXPECT_EQ(completion.record, 0u);
    // A negative time is relative and counts steps of 100 ns, so this is one second. The status
    // returned shows that the routine ended the wait.
    const s64 long_time = -10'000'000;
    EXPECT_EQ(KeDelayExecutionThread(1, true, &long_time), STATUS_USER_APC);
    EXPECT_EQ(completion.error, 0u);
    // "image" has five bytes, and three remain from offset 2 although 50 were asked for.
    EXPECT_EQ(completion.bytes, 3u);
    EXPECT_EQ(completion.record, at(call_->result));
    close();

    // The 9 is there to be ignored: a failed operation must report no bytes, whatever its result
    // holds. The end of the file becomes the error number 38.
    call_->result = {STATUS_END_OF_FILE, 9};
    call_kernel(232, 0x1F'0230u, at(call_->result), 0u);
    EXPECT_EQ(completion.error, 38u);
    EXPECT_EQ(completion.bytes, 0u);
}

TEST_F(FilesTest, SegmentsAreReadAndWrittenInTheirOrder) {
    put(home_ / "game/long.bin", std::string(4096, 'a') + std::string(100, 'b'));
    ASSERT_EQ(open("D:\\long.bin"), STATUS_SUCCESS);
    // The higher page comes first, so that following the list differs from following the
    // addresses. The 4096 'a' belong at 0x3BF000 and the 100 'b' at 0x3BE000, the last of them at
    // offset 99.
    const GuestLocal<std::array<u32, 2>> segments({0x3C'0000 - 0x1000, 0x3C'0000 - 0x2000});
    EXPECT_EQ(call_kernel(220, call_->handle, 0u, 0u, 0u, at(call_->result), segments.ptr().address, 8192u, 0u),
              STATUS_SUCCESS);
    EXPECT_EQ(call_->result.information, 4196u);
    EXPECT_EQ(*guest::host(0x3C'0000 - 1), 'a');
    EXPECT_EQ(*guest::host(0x3C'0000 - 0x2000 + 99), 'b');
    close();
}

TEST_F(FilesTest, FoldersTellTheirFilesByPattern) {
    for (const char* name : {"b.sav", "A.SAV", "c.txt", "noext"}) {
        fs::create_directories(home_ / "saves/xbox/partition1/UDATA/slot");
        put(home_ / "saves/xbox/partition1/UDATA/slot" / name, name);
    }
    // Opens the folder anew for each pattern, because the place reached in a listing belongs to
    // the handle. Each call gives one entry, until a status that is no success ends the loop.
    const auto list = [&](std::string_view pattern) {
        std::string found;
        EXPECT_EQ(open("U:\\slot", read_only, FILE_OPEN, FILE_DIRECTORY_FILE), STATUS_SUCCESS);
        const GuestText text(pattern);
        call_->name = {static_cast<u16>(pattern.size()), 0, text};
        u32 status;
        while (succeeded(status = call_kernel(207, call_->handle, 0u, 0u, 0u, at(call_->result), at(call_->buffer),
                                              320u, 1u, at(call_->name), 0u))) {
            // The entry keeps the file's size at offset 40, the length of its name at 60 and the
            // name from 64 on. The name has no end mark, so the length is needed to cut it.
            const u32 length = *reinterpret_cast<u32*>(call_->buffer + 60);
            found += std::string(reinterpret_cast<char*>(call_->buffer + 64), length) + " ";
            EXPECT_EQ(*reinterpret_cast<u64*>(call_->buffer + 40), length) << "each file holds its name";
        }
        // A pattern that matches nothing has a status of its own, different from the one that
        // follows the last match.
        EXPECT_EQ(status, found.empty() ? STATUS_NO_SUCH_FILE : STATUS_NO_MORE_FILES);
        close();
        return found;
    };
    EXPECT_EQ(list(""), "A.SAV b.sav c.txt noext ");
    // This matches "noext" too, although that name has no dot. A question mark stands for one
    // character, so "?.T*t" finds c.txt but not b.sav.
    EXPECT_EQ(list("*.*"), "A.SAV b.sav c.txt noext ");
    EXPECT_EQ(list("*.sav"), "A.SAV b.sav ");
    EXPECT_EQ(list("?.T*t"), "c.txt ");
    EXPECT_EQ(list("*x"), "");
}

TEST_F(FilesTest, FilesAreResizedRenamedAndDeleted) {
    const fs::path folder = home_ / "saves/xbox/partition1/UDATA";
    // Sends what already lies in call_->buffer, so the new value must be put there first. A read
    // or write in between overwrites it.
    const auto set = [&](u32 file_class, u32 size) {
        return call_kernel(226, call_->handle, at(call_->result), at(call_->buffer), size, file_class);
    };
    ASSERT_EQ(open_to_write("U:\\a"), STATUS_SUCCESS);
    EXPECT_EQ(write("abcdef"), STATUS_SUCCESS);
    *reinterpret_cast<u64*>(call_->buffer) = 3;
    EXPECT_EQ(set(20, 8), STATUS_SUCCESS);
    EXPECT_EQ(read(10, 0), STATUS_SUCCESS);
    EXPECT_EQ(buffer_text(), "abc");
    *reinterpret_cast<u64*>(call_->buffer) = u64{1} << 50;
    EXPECT_EQ(set(20, 8), STATUS_DISK_FULL);
    // The size is a 64-bit number, so a record of 4 bytes is refused before its content counts.
    EXPECT_EQ(set(20, 4), STATUS_INFO_LENGTH_MISMATCH);

    const auto rename = [&](std::string_view name, bool replace) {
        const GuestText text(name);
        // The four words are the replace flag, the root, both lengths of the name and its address.
        // "U:\Taken" has 8 characters, so the third word is 0x00080008; together they make the 16
        // bytes passed on.
        const u32 words[] = {replace, 0xFFFF'FFFD, static_cast<u32>(name.size() << 16 | name.size()),
                             Ptr<char>(text).address};
        std::memcpy(call_->buffer, words, sizeof(words));
        return set(10, 16);
    };
    put(folder / "taken", "x");
    // The host's file is called "taken", so names that differ only in case collide.
    EXPECT_EQ(rename("U:\\Taken", false), STATUS_OBJECT_NAME_COLLISION);
    EXPECT_EQ(rename("U:\\..\\b", false), STATUS_OBJECT_NAME_INVALID);
    EXPECT_EQ(rename("Z:\\b", false), STATUS_NOT_SAME_DEVICE);
    EXPECT_EQ(rename("U:\\A", false), STATUS_SUCCESS);  // only the case changes
    EXPECT_TRUE(fs::exists(folder / "A"));
    EXPECT_EQ(rename("U:\\Taken", true), STATUS_SUCCESS);
    // The handle is still open here, yet the host already shows the shortened text under the new
    // name.
    EXPECT_EQ(get(folder / "taken"), "abc");

    // A byte of 1 marks the file for deletion when it is closed. The title no longer finds it
    // after that, but the host file may stay until finish_files() has settled the rest.
    call_->buffer[0] = 1;
    EXPECT_EQ(set(13, 1), STATUS_SUCCESS);
    EXPECT_TRUE(fs::exists(folder / "taken"));
    close();
    EXPECT_EQ(open("U:\\taken"), STATUS_OBJECT_NAME_NOT_FOUND);
    // The lock that comes back is dropped at once, so later writes are not held up.
    static_cast<void>(finish_files());
    EXPECT_FALSE(fs::exists(folder / "taken"));

    put(folder / "read-only", "x");
    fs::permissions(folder / "read-only", fs::perms::owner_read);
    EXPECT_EQ(open_to_write("U:\\read-only"), STATUS_ACCESS_DENIED);

    fs::create_directories(folder / "full/inner");
    ASSERT_EQ(open_to_write("U:\\full", FILE_OPEN, FILE_DIRECTORY_FILE), STATUS_SUCCESS);
    call_->buffer[0] = 1;
    // A folder that still holds something is refused when it is marked, and not silently kept on
    // closing.
    EXPECT_EQ(set(13, 1), STATUS_DIRECTORY_NOT_EMPTY);
    close();
}

TEST_F(FilesTest, SharingIsChecked) {
    ASSERT_EQ(open_to_write("U:\\a"), STATUS_SUCCESS);
    const u32 writer = call_->handle;
    // The writer allows everything, but this reader allows others only to read, which conflicts
    // with the writing handle that is already open.
    EXPECT_EQ(open("U:\\a", read_only, FILE_OPEN, 0, FILE_SHARE_READ), STATUS_SHARING_VIOLATION);
    // Without any access to the data there is nothing to conflict with, even though nothing is
    // shared.
    EXPECT_EQ(open("U:\\a", 0, FILE_OPEN, 0, 0), STATUS_SUCCESS) << "only looks whether it exists";
    close();
    call_kernel(187, writer);
    // Shares nothing, which on the hard disk would keep the second reader out.
    ASSERT_EQ(open("D:\\default.xbe", read_only, FILE_OPEN, 0, 0), STATUS_SUCCESS);
    const u32 first = call_->handle;
    EXPECT_EQ(open("D:\\default.xbe"), STATUS_SUCCESS) << "nobody changes the disc";
    close();
    call_kernel(187, first);
}

TEST_F(FilesTest, DrivesTellTheirSizes) {
    ASSERT_EQ(open("U:\\", read_only, FILE_OPEN, FILE_DIRECTORY_FILE), STATUS_SUCCESS);
    EXPECT_EQ(call_kernel(218, call_->handle, at(call_->result), at(call_->buffer), 24u, 3u), STATUS_SUCCESS);
    const u64* const units = reinterpret_cast<u64*>(call_->buffer);
    // Comes to 313,280 units in all. The 24 bytes of the record are two 64-bit counts, all units
    // and free ones, and two 32-bit numbers after them.
    EXPECT_EQ(units[0], 0x98'F800u / 32u);
    EXPECT_GT(units[1], 0u);
    EXPECT_LE(units[1], units[0]);
    EXPECT_EQ(call_kernel(218, call_->handle, at(call_->result), at(call_->buffer), 23u, 3u),
              STATUS_INFO_LENGTH_MISMATCH);
    close();

    ASSERT_EQ(open("\\Device\\Harddisk0\\partition0", read_write, FILE_OPEN, 0, 7, 0), STATUS_SUCCESS);
    EXPECT_EQ(read(512, 0x800), STATUS_SUCCESS);
    EXPECT_EQ(call_->buffer[0], 0);
    // Only five bytes are written, and the read after it takes 512 from the same place to show
    // that the raw partition keeps them.
    EXPECT_EQ(write("cache", 0x800), STATUS_SUCCESS);
    EXPECT_EQ(read(512, 0x800), STATUS_SUCCESS);
    EXPECT_EQ(call_->buffer[0], 'c');
    EXPECT_EQ(call_kernel(196, call_->handle, 0u, 0u, 0u, at(call_->result), 0x7'4004u, 0u, 0u, at(call_->buffer), 32u),
              STATUS_SUCCESS);
    close();
}

// Writing "FATX" at the start of a raw partition formats it: the cache partition loses its files,
// while the partition with the saves refuses and keeps them.
TEST_F(FilesTest, OnlyCacheDrivesAreFormatted) {
    for (const auto& [drive, status] : {std::pair{"5", STATUS_SUCCESS}, std::pair{"1", STATUS_ACCESS_DENIED}}) {
        const std::string device = std::string("\\Device\\Harddisk0\\partition") + drive;
        ASSERT_EQ(open(device + "\\x", read_write, FILE_CREATE, 0, 7, 0), STATUS_SUCCESS);
        close();
        ASSERT_EQ(open(device, read_write, FILE_OPEN, 0, 7, 0), STATUS_SUCCESS);
        EXPECT_EQ(write("FATX", 0), status);
        close();
        EXPECT_EQ(open(device + "\\x", read_only, FILE_OPEN, 0, 7, 0),
                  succeeded(status) ? STATUS_OBJECT_NAME_NOT_FOUND : STATUS_SUCCESS);
    }
    // Needed for the second drive only: its file x is still there, so the last open of the loop
    // succeeded and left a handle.
    close();
}

TEST_F(FilesTest, PartitionsAreFormatted) {
    const std::string device = "\\Device\\Harddisk0\\partition5";
    const auto cluster_size = [&] {
        EXPECT_EQ(open("Z:\\", read_only, FILE_OPEN, FILE_DIRECTORY_FILE), STATUS_SUCCESS);
        call_kernel(218, call_->handle, at(call_->result), at(call_->buffer), 24u, 3u);
        close();
        // Skips the two 64-bit counts. The next two numbers are sectors per unit and bytes per
        // sector: 32 * 512 gives the 16 KiB expected first.
        const u32* const units = reinterpret_cast<u32*>(call_->buffer) + 4;
        return units[0] * units[1];
    };
    EXPECT_EQ(cluster_size(), 16u << 10);
    ASSERT_EQ(open(device, read_write, FILE_OPEN, 0, 7, 0), STATUS_SUCCESS);
    EXPECT_EQ(read(512, 0), STATUS_SUCCESS);
    u32* const words = reinterpret_cast<u32*>(call_->buffer);
    EXPECT_EQ(buffer_text().substr(0, 4), "FATX");
    EXPECT_EQ(words[2], 32u);
    EXPECT_EQ(words[3], 1u);
    // The cluster size is kept here in sectors, so 64 of 512 bytes make the 32 KiB that the drive
    // must report afterwards.
    words[2] = 64;
    // Goes past write(), since the edited sector already lies in the buffer and must go back
    // whole.
    EXPECT_EQ(transfer(236, 512, 0), STATUS_SUCCESS);
    close();
    EXPECT_EQ(cluster_size(), 32u << 10);
}

TEST_F(FilesTest, TitlesMakeTheirOwnLinks) {
    const auto text_at = [](AnsiString& string, const GuestText& text, std::string_view characters) {
        string = {static_cast<u16>(characters.size()), static_cast<u16>(characters.size()), text};
        return at(string);
    };
    const GuestLocal<std::array<AnsiString, 2>> strings;
    const auto link = [&](std::string_view name, std::string_view target) {
        // Both texts must live until the kernel call returns, as the two strings only point to
        // them.
        const GuestText first(name), second(target);
        return call_kernel(67, text_at((*strings)[0], first, name), text_at((*strings)[1], second, target));
    };
    ASSERT_EQ(link("\\??\\S:", "\\Device\\CdRom0\\Data"), STATUS_SUCCESS);
    EXPECT_EQ(open("s:\\levels\\level_01.dat"), STATUS_SUCCESS);
    close();
    // The root of S: is the folder Data, so this is refused although default.xbe is itself on the
    // disc.
    EXPECT_EQ(open("s:\\..\\default.xbe"), STATUS_OBJECT_NAME_INVALID);
    // A name that is taken is not redirected: the old link has to be deleted first, which works in
    // either case of the letter.
    EXPECT_EQ(link("\\??\\S:", "\\Device\\CdRom0"), STATUS_OBJECT_NAME_COLLISION);
    const GuestText name("\\??\\s:");
    EXPECT_EQ(call_kernel(69, text_at((*strings)[0], name, "\\??\\s:")), STATUS_SUCCESS);
    EXPECT_EQ(open("S:\\levels"), STATUS_OBJECT_PATH_NOT_FOUND);
    // Making the link succeeds, and only opening through it fails. A lookup that followed it
    // without a limit would never return.
    ASSERT_EQ(link("\\??\\S:", "\\??\\S:"), STATUS_SUCCESS);
    EXPECT_EQ(open("S:\\x"), STATUS_OBJECT_PATH_NOT_FOUND) << "a link to itself";
    const GuestText again("\\??\\s:");
    call_kernel(69, text_at((*strings)[0], again, "\\??\\s:"));
}

TEST_F(FilesTest, SeveralThreadsUseFilesTogether) {
    // The functions are called directly with records of each thread's own, because the fixture's
    // single Call would be shared between the threads.
    const auto work = [&](u32 seed) {
        // Each thread needs a guest stack for its guest locals. It grows downwards, so the pointer
        // starts at the upper end of the block.
        g_esp = heap_allocate(0x1'0000, 16) + 0x1'0000;
        const u32 stack = g_esp - 0x1'0000;
        {
            const GuestLocal<u32> handle;
            const GuestLocal<IoStatus> result;
            const GuestLocal<AnsiString> name;
            const std::string path = "U:\\thread" + std::to_string(seed);
            const GuestText text(path);
            *name = {static_cast<u16>(path.size()), 0, text};
            const ObjectAttributes attributes{0xFFFF'FFFD, name, 0};
            for (int i = 0; i < 200; ++i) {
                ASSERT_EQ(NtCreateFile(*handle, read_write, attributes, *result, nullptr, 0, 0, FILE_OVERWRITE_IF, 0),
                          STATUS_SUCCESS);
                ASSERT_EQ(NtWriteFile(*handle, 0, 0, 0, *result, name.ptr().address, 8, nullptr), STATUS_SUCCESS);
                ASSERT_EQ(NtClose(*handle), STATUS_SUCCESS);
                ASSERT_EQ(NtDeleteFile(attributes), STATUS_SUCCESS);
            }
        }
        // Comes after the inner block, so that all guest locals are gone before their stack is
        // freed.
        heap_free(stack);
    };
    std::thread first(work, 1), second(work, 2);
    first.join();
    second.join();
    // Deleted files may still lie on the host until this has run, so the folder is looked at only
    // afterwards.
    static_cast<void>(finish_files());
    EXPECT_TRUE(fs::is_empty(saves()));
}

// A program that is killed leaves what lies on the host, but for drafts.
TEST_F(FilesTest, AnOldFileStaysUntilTheNewOneIsWhole) {
    // Leaves the file open on purpose, so that the caller can look at the host while the new
    // content is written but not yet saved.
    const auto replace = [&](u32 disposition) {
        EXPECT_EQ(open_to_write("U:\\Save", disposition), STATUS_SUCCESS);
        EXPECT_EQ(write("new"), STATUS_SUCCESS);
    };
    const auto set = [&](u32 file_class, u64 value) {
        *reinterpret_cast<u64*>(call_->buffer) = value;
        EXPECT_EQ(call_kernel(226, call_->handle, at(call_->result), at(call_->buffer), 8u, file_class),
                  STATUS_SUCCESS);
    };
    // Each way ends with an open handle through which the file reads "new". With FILE_OPEN nothing
    // is cut off, which works because both texts have three characters.
    const std::function<void()> ways[] = {
        [&] { replace(FILE_SUPERSEDE); },
        [&] { replace(FILE_OVERWRITE); },
        [&] { replace(FILE_OVERWRITE_IF); },
        [&] { replace(FILE_OPEN); },
        [&] {
            EXPECT_EQ(open_to_write("U:\\SAVE"), STATUS_SUCCESS);
            set(20, 0);
            set(20, 3);
            EXPECT_EQ(write("new", 0), STATUS_SUCCESS);
        },
        [&] {
            EXPECT_EQ(open_to_write("U:\\save"), STATUS_SUCCESS);
            set(13, 1);
            close();
            EXPECT_EQ(open("U:\\Save"), STATUS_OBJECT_NAME_NOT_FOUND);
            // Deleting and creating anew is a common way to replace a save, so the old file must
            // outlast the gap between the two.
            EXPECT_EQ(get(saves() / "Save"), "old") << "a new one may follow";
            replace(FILE_CREATE);
        },
    };
    for (const auto& write_new : ways) {
        put_save("Save", "old");
        write_new();
        EXPECT_EQ(get(saves() / "Save"), "old");
        // The unfinished draft is not listed, and the name keeps the host's spelling although some
        // ways open it as SAVE or save.
        EXPECT_EQ(names_in_folder(saves()), std::vector<std::string>{"Save"});
        const u32 writer = call_->handle;
        // The title must see its own changes at once, although the host still holds the old text.
        EXPECT_EQ(open("U:\\save", read_only, FILE_OPEN, 0, 7), STATUS_SUCCESS);
        EXPECT_EQ(read(10), STATUS_SUCCESS);
        EXPECT_EQ(buffer_text(), "new") << "through another handle";
        call_kernel(187, writer);
        EXPECT_EQ(get(saves() / "Save"), "new") << "although somebody still reads it";
        close();
        // Counts the host's entries directly, since names_in_folder() would hide a draft that was
        // left behind.
        EXPECT_EQ(std::distance(fs::directory_iterator(saves()), {}), 1);
    }
}

TEST_F(FilesTest, ReadersSeeWhatIsWrittenLater) {
    put_save("a", "old");
    ASSERT_EQ(open("U:\\a", read_only, FILE_OPEN, 0, 7), STATUS_SUCCESS);
    const u32 reader = call_->handle;
    ASSERT_EQ(open_to_write("U:\\a"), STATUS_SUCCESS);
    // Written from offset 1 over "old", this keeps the 'o' and makes the file one byte longer.
    EXPECT_EQ(write("NEW", 1), STATUS_SUCCESS);
    std::swap(call_->handle, const_cast<u32&>(reader));
    EXPECT_EQ(read(10), STATUS_SUCCESS);
    EXPECT_EQ(buffer_text(), "oNEW");
    close();
    call_kernel(187, reader);
}

TEST_F(FilesTest, FoldersCanBeListedWhileOthersLookIntoThem) {
    constexpr std::size_t count = 30;
    for (std::size_t i = 0; i < count; ++i) {
        put_save(std::to_string(i).c_str(), "");
    }
    const auto list = [&] {
        // The many rounds make it likely that both threads are in the folder at once. Each listing
        // must be complete, so neither may disturb the other's place in it.
        for (int i = 0; i < 300; ++i) {
            EXPECT_EQ(names_in_folder(saves()).size(), count);
        }
    };
    std::thread other(list);
    list();
    other.join();
}

TEST_F(FilesTest, FlushedFilesOutliveTheProgram) {
    ASSERT_EQ(open_to_write("U:\\a"), STATUS_SUCCESS);
    EXPECT_EQ(write("kept"), STATUS_SUCCESS);
    // Flushing puts the present content on the host while the handle stays open. What is written
    // afterwards waits again for the next flush or for closing.
    EXPECT_EQ(call_kernel(198, call_->handle, at(call_->result)), STATUS_SUCCESS);
    EXPECT_EQ(get(saves() / "a"), "kept");
    EXPECT_EQ(write(" and more"), STATUS_SUCCESS);
    EXPECT_EQ(get(saves() / "a"), "kept");
    close();
    EXPECT_EQ(get(saves() / "a"), "kept and more");
}

TEST_F(FilesTest, WhyAFileCouldNotBeSavedIsToldEachTime) {
    ASSERT_EQ(open_to_write("U:\\a"), STATUS_SUCCESS);
    EXPECT_EQ(write("lost"), STATUS_SUCCESS);
    // Possible because the new file does not exist on the host under its own name before it is
    // saved.
    fs::create_directory(saves() / "a");  // no file can take its place
    // The second flush must fail just like the first; a success there would tell the title that
    // its lost save is kept.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(call_kernel(198, call_->handle, at(call_->result)), u32{STATUS_FILE_IS_A_DIRECTORY});
    }
    close();
}

TEST_F(FilesTest, AFolderThatTakesNoSavesIsNoticed) {
    EXPECT_TRUE(hard_disk_takes_files());
    // secret.txt is a file, so no folder can be made below it.
    set_volume_folders(home_ / "game", home_ / "secret.txt/xbox");
    EXPECT_FALSE(hard_disk_takes_files());
}

TEST_F(FilesTest, WhatAKilledProgramLeftIsThrownAway) {
    put_save("a", "old");
    put_save("a.unfinished-0123456789abcdef", "ne");
    // Has no finished file beside it, and must be removed rather than turned into one.
    put_save("b.unfinished-0123456789abcdef", "ne");
    EXPECT_EQ(names_in_folder(saves()), std::vector<std::string>{"a"});
    // Gets the folder above the volumes, so it has to search downwards to reach the drafts in
    // UDATA.
    remove_old_drafts(home_ / "saves");
    EXPECT_EQ(std::distance(fs::directory_iterator(saves()), {}), 1);
    EXPECT_EQ(get(saves() / "a"), "old");
}

TEST_F(FilesTest, EndingTheProgramWaitsForASaveInProgress) {
    ASSERT_EQ(open_to_write("U:\\save"), STATUS_SUCCESS);
    EXPECT_EQ(write("first half, "), STATUS_SUCCESS);
    std::atomic<bool> is_over{false}, has_written_late{false};
    std::thread end([&] {
        const auto begin = std::chrono::steady_clock::now();
        // Waits for the save that is open, and the lock it returns is held until this thread's
        // function ends. The threads may run in any order, so the check accepts a complete file or
        // a wait of at least 500 ms.
        const std::unique_lock no_more_writes = finish_files();
        const bool is_complete = get(saves() / "save") == "first half, second half";
        const auto waited = std::chrono::steady_clock::now() - begin;
        EXPECT_TRUE(is_complete || waited >= std::chrono::milliseconds(500)) << "a title that stopped is given up";
        is_over = true;
        // Gives the main thread time to run into the lock. Its flag must still be unset
        // afterwards, because opening the file to overwrite it may not get through while the lock
        // is held.
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        EXPECT_FALSE(has_written_late);
    });
    EXPECT_EQ(write("second half"), STATUS_SUCCESS);
    close();
    // The late open must not start before the lock is held, or it would count as one more save to
    // wait for.
    while (!is_over) {
        std::this_thread::yield();
    }
    ASSERT_EQ(open_to_write("U:\\save", FILE_OVERWRITE), STATUS_SUCCESS);
    has_written_late = true;
    end.join();
    close();
}

}  // namespace
