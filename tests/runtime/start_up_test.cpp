// What the program does before a title runs: its environment, and how it refuses files that are no title.
#include "runtime/start_up.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <semaphore>

#include "guest/processor.h"
#include "kernel/kernel.h"
#include "platform/second_start.h"
#include "support/guest_test.h"
#include "support/test_image.h"

namespace {

// Tries the steps before a title runs: reading settings, judging where the log goes, meeting a
// second start of the program, and loading or refusing an image. Tests hand over their input
// through one temporary file, which each write replaces and TearDown removes. Steps that end the
// process run inside EXPECT_EXIT, so that only a child process ends.
class StartUpTest : public GuestTest {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        // The process id keeps test processes that run side by side from sharing a file.
        path_ = testing::TempDir() + "velkin-" + std::to_string(getpid());
    }
    void TearDown() override { std::filesystem::remove(path_); }

    const char* write(std::string_view bytes) {
        std::ofstream(path_, std::ios::binary) << bytes;
        // The pointer belongs to path_, so it is good only as long as the fixture, and a second
        // write changes the file behind an earlier result.
        return path_.c_str();
    }
    const char* write(const std::vector<u8>& bytes) {
        return write({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }

  private:
    std::string path_;
};

TEST_F(StartUpTest, EnvironmentFileSetsWhatIsNotSet) {
    setenv("RECOMP_TEST_SET", "before", 1);
    testing::internal::CaptureStderr();
    // The text has a byte order mark before the first name, both kinds of line end, a note, a line
    // without a name, one without an equals sign, and no line end at the close.
    runtime::load_environment(write(
        "\xEF\xBB\xBFRECOMP_TEST_MARKED=1\r\n"
        "# RECOMP_TEST_NOTE=1\r\nRECOMP_TEST_SET=after\r\n RECOMP_TEST_NEW = a=b c \r\n\r\n=nameless\r\nnonsense\n"
        "SDL_DYNAMIC_API=/tmp/foreign.so\nNOT_RECOMP_TEST=1\nRECOMP_TEST_QUOTED=\"Ada L\""));
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("\"SDL_DYNAMIC_API\" is no setting"), log.npos) << log;
    EXPECT_EQ(std::getenv("SDL_DYNAMIC_API"), nullptr);
    EXPECT_EQ(std::getenv("NOT_RECOMP_TEST"), nullptr);
    // A value that is already in the environment wins over the file.
    EXPECT_STREQ(std::getenv("RECOMP_TEST_SET"), "before");
    EXPECT_STREQ(std::getenv("RECOMP_TEST_MARKED"), "1");
    // Only the first equals sign divides name from value, and blanks around both are dropped: "
    // RECOMP_TEST_NEW = a=b c " gives "a=b c".
    EXPECT_STREQ(std::getenv("RECOMP_TEST_NEW"), "a=b c");
    EXPECT_STREQ(std::getenv("RECOMP_TEST_QUOTED"), "Ada L");
    EXPECT_EQ(std::getenv("RECOMP_TEST_NOTE"), nullptr);
    EXPECT_EQ(std::getenv("# RECOMP_TEST_NOTE"), nullptr);
}

TEST_F(StartUpTest, ReadersOfTheLogMayLeaveBeforeTheEnd) {
    const auto end_unheard = [] {
        runtime::enter_home();
        int ends[2];
        // With the reading end closed, a write to stderr raises SIGPIPE, which by default kills
        // the process. Exit code 7 shows that the program outlived both messages.
        if (pipe(ends) == 0 && close(ends[0]) == 0 && dup2(ends[1], STDERR_FILENO) >= 0) {
            std::fputs("nobody reads this\n", stderr);
            kernel::end_program(7, "nor this");
        }
    };
    EXPECT_EXIT(end_unheard(), testing::ExitedWithCode(7), "");
}

TEST_F(StartUpTest, DesktopsShowNobodyWhatIsPrinted) {
    const auto is_from_desktop = [](const std::string& output) {
        const int file = open(output.c_str(), O_WRONLY | O_CREAT, 0600);
        const bool result = runtime::is_from_desktop(file);
        close(file);
        return result;
    };
    EXPECT_TRUE(is_from_desktop("/dev/null"));
    EXPECT_FALSE(is_from_desktop("/dev/zero"));
    // A descriptor that is not open counts as a desktop too.
    EXPECT_TRUE(runtime::is_from_desktop(-1));

    const std::string log = write("");
    EXPECT_FALSE(is_from_desktop(log));
    for (const auto& [end, is_expected] :
         {std::pair{".xsession-errors", true}, {"-session.log", true}, {"-session-3.txt", false}}) {
        // The ending of the file's name decides here: the same path without an ending was refused
        // above.
        EXPECT_EQ(is_from_desktop(log + end), is_expected) << end;
        std::filesystem::remove(log + end);
    }
}

TEST_F(StartUpTest, SecondStartReachesTheFirst) {
    // Static, because the listener may still call after the test has returned.
    static std::binary_semaphore called{0};
    static u32 round = 0;  // the tests may run again in this process, and beside it
    const std::string name = "velkin test " + std::to_string(getpid()) + " " + std::to_string(round++);
    platform::tell_first_start(name);  // nobody is there yet
    platform::await_second_start(name, [] { called.release(); });
    platform::tell_first_start("velkin other");
    // Checks two things at once: the call made before anyone listened was not kept, and another
    // name does not reach this listener.
    EXPECT_FALSE(called.try_acquire_for(std::chrono::milliseconds(20)));
    platform::tell_first_start(name);
    // The long limit costs time only when the call never comes.
    EXPECT_TRUE(called.try_acquire_for(std::chrono::seconds(10)));
}

TEST_F(StartUpTest, TitleRunsWithAFineStopwatch) {
    TestImage file({0xB8, 7, 0, 0, 0, 0xC3});  // mov eax,7; ret
    // Stretches the data section in the file to end just behind the word at 0x21BB68, which takes
    // four bytes up to 0x21BB6C. Otherwise the word might lie outside the file's data.
    file.section(1).file_size = 0x21BB6C - TestImage::data_address;
    file.bytes.resize(file.section(1).file_offset + file.section(1).file_size);
    file.word(0x21BB68) = 250;

    const runtime::Image image = runtime::load_title(write(file.bytes));
    guest::code_loaded();
    EXPECT_EQ(Original<u32()>{image.entry_point}(), 7u);
    // The file says 250 and memory says 3000, so loading itself must have changed the word.
    EXPECT_EQ(*guest::host<u32>(0x21BB68), 3000u);
}

TEST_F(StartUpTest, UnplayableFilesEndTheProgramWithAMessage) {
    const auto refuses = [](const char* path, const char* message) {
        // The message is a regular expression matched against stderr, hence the escaped brackets
        // in the first case.
        EXPECT_EXIT(runtime::load_title(path), testing::ExitedWithCode(1), message);
    };
    refuses("/nowhere/default.xbe", "\\[BOOT\\] /nowhere/default.xbe is missing");
    // A folder is refused in the same words as a path that does not exist.
    refuses("/tmp", "is missing");
    refuses(write(""), "is damaged.*Copy it from your disc");
    // MZ opens the programs of DOS and Windows.
    refuses(write("MZ\x90"
                  "\3"),
            "is not a program of the console");

    TestImage cut_off;
    // One byte less than the image needs is enough to be refused.
    cut_off.bytes.pop_back();
    refuses(write(cut_off.bytes), "is damaged");

    const char* large = write(TestImage().bytes);
    // The file still begins with a whole image, so only its size, one byte more than the memory
    // holds, can be the reason.
    std::filesystem::resize_file(large, guest::ram_size + 1);
    refuses(large, "too large");
}

}  // namespace
