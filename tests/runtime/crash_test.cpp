// Crash reports: each way to end against one's will leaves a log that names the place.
#include "runtime/crash.h"

#include <gtest/gtest.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "runtime/stack_dump.h"
#include "runtime/watchdog.h"
#include "support/guest_test.h"

namespace {

// Kept out of line so that it has a frame of its own that the host call stack can name. The
// volatile access keeps the load, whose result nobody uses.
__attribute__((noinline)) void read_wildly(u32 address) {
    static_cast<void>(*guest::host<volatile u32>(address));
}
GUEST_FUNCTION(sub_001EB900, read_wildly);

// Started with 1, the depth does not come back to 0 before the stack is used up. The addition
// after the call and the volatile local keep a frame alive for each level; as a tail call it could
// become a loop that never overflows.
__attribute__((noinline)) u64 recurse_without_end(u64 depth) {
    volatile u64 kept = depth;
    return depth ? recurse_without_end(depth + 1) + kept : 0;
}

class CrashTest : public GuestTest {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        // The process id keeps test programs that run at the same time out of each other's
        // folders.
        folder_ = testing::TempDir() + "velkin-crash-" + std::to_string(getpid());
        std::filesystem::create_directories(folder_);
    }
    void TearDown() override { std::filesystem::remove_all(folder_); }

    /// Runs something deadly in a process of its own and returns the log that it leaves.
    std::string log_of(const std::function<void()>& deed, int signal) {
        // Runs in the child only, so the working directory of the test program stays as it is. The
        // folder is entered before anything can crash, because the log is looked for there.
        const auto die = [&] {
            std::filesystem::current_path(folder_);
            runtime::watch_for_crashes();
            deed();
        };
        // Passes only if the child dies of this very signal and its error output matches the
        // pattern. The log is a file and so outlives the child, which lets the parent read it
        // afterwards.
        EXPECT_EXIT(die(), testing::KilledBySignal(signal), "\\[CRASH\\] ");
        return read("vexa_crash.log");
    }

    // Gives an empty text if the file does not exist, which the loops that wait for a file rely
    // on.
    std::string read(const char* name) const {
        std::ostringstream text;
        text << std::ifstream(folder_ + "/" + name).rdbuf();
        return text.str();
    }

    std::string folder_;
};

// Looks for each text on its own, so their order is not tested. A missing one does not stop the
// others from being checked.
void expect_texts(const std::string& log, std::initializer_list<const char*> texts) {
    for (const char* text : texts) {
        EXPECT_NE(log.find(text), std::string::npos) << "no \"" << text << "\" in:\n" << log;
    }
}

TEST_F(CrashTest, WildAccessOfACppFunctionNamesBothCallStacks) {
    // push 50000010h; mov eax,1EB900h; call eax; add esp,4; ret
    put_code(0x1EC000, {0x68, 0x10, 0, 0, 0x50, 0xB8, 0, 0xB9, 0x1E, 0, 0xFF, 0xD0, 0x83, 0xC4, 4, 0xC3});
    // The push and the mov take 5 bytes each and the call 2, so the call returns to 0x1EC000 + 12
    // = 0x1EC00C, the address expected in the log.
    const std::string log = log_of([] { Callback<void()>{0x1EC000u}(); }, SIGSEGV);
    expect_texts(log, {"Invalid memory access at guest address 0x50000010 (not mapped)", "0x001EC00C called through",
                       "C++ called the title", "0x001EC000 sub_001EC000", "read_wildly"});
    // The innermost frame comes first: the function that failed stands before the one that entered
    // the title's code.
    EXPECT_LT(log.find("read_wildly"), log.find("run_original"));
}

TEST_F(CrashTest, DamagedOriginalCodeNamesTheInstruction) {
    // call $+6; ret; mov ecx,50000000h; inc eax; mov edx,[ecx+8]; ret
    put_code(0x1EC000, {0xE8, 1, 0, 0, 0, 0xC3, 0xB9, 0, 0, 0, 0x50, 0x40, 0x8B, 0x51, 8, 0xC3});
    // The first call is 5 bytes long, returns to 0x1EC005 and skips the ret there to reach
    // 0x1EC006. After 5 bytes of mov and 1 of inc, the faulty read is at 0x1EC00C and goes to
    // 0x50000000 + 8. Faults in the title's own code end in SIGABRT here, while the wild read in
    // C++ ends in SIGSEGV.
    expect_texts(
        log_of([] { Callback<void()>{0x1EC000u}(); }, SIGABRT),
        {"in the title's code at 0x001EC00C, address 0x50000008", "ecx 50000000", "0x001EC005 called sub_001EC006"});
}

TEST_F(CrashTest, EveryEndOfOriginalCodeIsExplained) {
    // Leaves one usable page below the top of the stack. The endless pushes go down in steps of 4,
    // so the first one to enter the guarded page hits its highest word, 0x03EFEFFC.
    const u32 guard = guest_stack_top - 2 * guest::page_size;
    guest::memory_guard(guard, true);
    // In the second case xor ecx,ecx takes 2 bytes, so the division by cx is at 0x1EC002. The
    // fourth pushes 0x50000000 and returns to it. In the last, the jump at offset 1 ends at offset
    // 3 and goes back by 3, to the push.
    const struct {
        std::initializer_list<int> code;
        const char* reason;
        int signal;
    } cases[] = {
        {{0x0F, 0x0B}, "Invalid instruction in the title's code at 0x001EC000", SIGABRT},
        {{0x31, 0xC9, 0x66, 0xF7, 0xF1}, "Invalid division in the title's code at 0x001EC002", SIGABRT},
        {{0xCD, 0x2E, 0xC3}, "Forbidden operation in the title's code at 0x001EC000", SIGABRT},
        {{0x6A, 0, 0x68, 0, 0, 0, 0x50, 0xC3}, "Jump to a place without code, address 0x50000000", SIGABRT},
        {{0x50, 0xEB, 0xFD}, "Stack overflow at guest address 0x03EFEFFC", SIGSEGV},  // push eax, for ever
    };
    for (const auto& [code, reason, signal] : cases) {
        put_code(0x1EC000, code);
        expect_texts(log_of([] { Callback<void()>{0x1EC000u}(); }, signal), {reason, "Guest registers"});
    }
    // The guard was set in the test process and not in a child, so it does not vanish with the
    // children.
    guest::memory_guard(guard, false);
}

TEST_F(CrashTest, EveryEndIsExplained) {
    const struct {
        const char* reason;
        int signal;
        // The exception is thrown in a thread of its own because the test library would catch one
        // that leaves the deed itself; leaving a thread's function, it ends in std::terminate.
        std::function<void()> deed;
    } cases[] = {
        {"Stack overflow at host address", SIGSEGV, [] { recurse_without_end(1); }},
        {"Stack overflow at host address", SIGSEGV,
         [] {
             std::thread([] {
                 // An overflowed stack has no room for a signal handler, and an alternate signal
                 // stack belongs to a single thread, so each new thread has to be prepared by
                 // itself.
                 runtime::watch_thread_for_crashes();
                 recurse_without_end(1);
             }).join();
         }},
        {"Invalid instruction", SIGILL, [] { __builtin_trap(); }},
        {"division by zero", SIGFPE, [] { raise(SIGFPE); }},
        {"given up", SIGABRT, [] { std::abort(); }},
        {"Uncaught exception: no such level", SIGABRT,
         [] { std::thread([] { throw std::runtime_error("no such level"); }).join(); }},
    };
    for (const auto& [reason, signal, deed] : cases) {
        expect_texts(log_of(deed, signal), {reason, "Host call stack"});
    }
}

TEST_F(CrashTest, PlayerIsToldWhereTheReportIs) {
    // Runs after watch_for_crashes and only in the child, so the variables do not leak into other
    // tests.
    const auto end_on_a_desktop = [&] {
        setenv("DISPLAY", "any", 1);
        setenv("FILE_FOR_MESSAGE", (folder_ + "/message").c_str(), 1);
        std::abort();
    };
    log_of(end_on_a_desktop, SIGABRT);
    // Waits for 2000 times 5 ms, about 10 seconds, at most, and stops as soon as the file has any
    // content.
    for (u32 i = 0; i < 2000 && read("message").empty(); ++i) {  // another process writes it
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    expect_texts(read("message"), {"vexa_crash.log"});
}

TEST_F(CrashTest, ReportIsWrittenToItsEndWhileTheProgramEnds) {
    const auto end_meanwhile = [&] {
        std::thread(std::abort).detach();
        // The file's existence shows that the other thread has begun its report, though not that
        // it is complete.
        while (!std::filesystem::exists("vexa_crash.log")) {
            std::this_thread::yield();
        }
        // Must hold this thread until the report is done. If it came back early, the exit below
        // would cut off the log and end the process with code 0 instead of SIGABRT.
        runtime::give_way_to_crash();
        std::_Exit(0);
    };
    expect_texts(log_of(end_meanwhile, SIGABRT), {"Host call stack"});
}

TEST_F(CrashTest, StackDumpShowsEveryThread) {
    std::atomic<bool> is_ready{false}, is_over{false};
    std::thread other([&] {
        g_esp = 0x310000;
        is_ready = true;
        is_ready.notify_all();
        is_over.wait(false);
    });
    // Without this wait the dump could be taken before the other thread has set its g_esp.
    is_ready.wait(false);
    runtime::dump_stacks((folder_ + "/stacks.txt").c_str());
    // Comes before the join, which would otherwise wait for ever for a thread that still waits
    // itself.
    is_over = true;
    is_over.notify_all();
    other.join();
    // On Linux the main thread's id is the process id. _State_impl belongs to the standard
    // library's std::thread and so shows that the second thread's host stack was walked too.
    expect_texts(read("stacks.txt"), {("Thread " + std::to_string(getpid())).c_str(), "StackDumpShowsEveryThread",
                                      "esp 00310000", "_State_impl"});
}

TEST_F(CrashTest, StackDumpMayInterruptAnAllocation) {
    const auto dump_often = [&] {
        // A dump that waits for a lock of the interrupted allocation would hang; the alarm then
        // kills the child, and the expected exit code 0 is missed.
        alarm(30);
        std::thread([] {
            runtime::watch_thread_for_crashes();
            for (;;) {
                ::operator delete(::operator new(8192));
            }
        }).detach();
        // Repeated because a single dump may catch the other thread between two allocations.
        for (int i = 0; i < 30; ++i) {
            runtime::dump_stacks((folder_ + "/stacks.txt").c_str());
        }
        std::_Exit(0);
    };
    EXPECT_EXIT(dump_often(), testing::ExitedWithCode(0), "");
}

TEST_F(CrashTest, WatchdogReportsATitleThatStandsStill) {
    // A new program, since a copy of this one could wait for locks of threads that it does not have.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto stand_still = [&] {
        alarm(60);
        std::filesystem::current_path(folder_);
        runtime::watch_for_crashes();
        runtime::start_watchdog(std::chrono::milliseconds(1));
        // The text is part of this test's name, so it appears once the watchdog has caught the
        // main thread inside this function. Each turn sleeps longer than the 1 ms limit, so every
        // new frame count is followed by another standstill.
        while (read("stacks.txt").find("WatchdogReports") == std::string::npos) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            ++runtime::frames_shown;  // lets the watchdog report again, in case it saw the thread elsewhere
        }
        // The new program has made a folder of its own, and the watchdog may just write there.
        for (std::error_code error; std::filesystem::exists(folder_);) {
            // With an error code a failed removal does not throw, and the loop tries again until
            // the folder is gone. TearDown does not run in this process, because _Exit leaves at
            // once.
            std::filesystem::remove_all(folder_, error);
        }
        std::_Exit(0);
    };
    EXPECT_EXIT(stand_still(), testing::ExitedWithCode(0), "\\[WATCHDOG\\] no new frame");
}

}  // namespace
