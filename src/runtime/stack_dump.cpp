// Asks every thread of the program to write its own call stacks.
#include "runtime/stack_dump.h"

#include <fcntl.h>
#include <semaphore.h>
#include <sys/syscall.h>
#include <ucontext.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <string>

#include "guest/processor.h"
#include "runtime/call_stacks.h"

namespace runtime {

namespace {

constexpr time_t patience = 2;  // seconds for a thread to answer

// The thread that is asked to write its stacks, and where.
struct StackRequest {
    std::atomic<pid_t> thread{0};
    int file = -1;
    sem_t done;
};
StackRequest request;

void answer_request(int, siginfo_t*, void* context) {
    const int error = errno;
    pid_t self = gettid();
    // A thread that answers too late finds somebody else's request, or none.
    if (request.thread.compare_exchange_strong(self, 0)) {
        const auto& registers = static_cast<ucontext_t*>(context)->uc_mcontext.gregs;
        guest::note_interruption(context);
        write_call_stacks(request.file, reinterpret_cast<const void*>(registers[REG_RIP]));
        sem_post(&request.done);
    }
    errno = error;
}

/// Whether a thread keeps the signal waiting, as those of graphics drivers do.
bool is_deaf(pid_t thread, int signal) {
    std::ifstream status("/proc/self/task/" + std::to_string(thread) + "/status");
    for (std::string line; std::getline(status, line);) {
        unsigned long long blocked;
        if (std::sscanf(line.c_str(), "SigBlk: %llx", &blocked) == 1) {
            return blocked >> (signal - 1) & 1;
        }
    }
    return false;
}

void request_stacks(pid_t thread, int signal) {
    if (is_deaf(thread, signal)) {
        print(request.file, "  takes no questions\n");
        return;
    }
    request.thread = thread;
    if (syscall(SYS_tgkill, getpid(), thread, signal) != 0) {
        return;  // it has just ended
    }
    timespec limit;
    clock_gettime(CLOCK_REALTIME, &limit);
    limit.tv_sec += patience;
    while (sem_timedwait(&request.done, &limit) != 0) {
        if (errno != ETIMEDOUT) {
            continue;
        }
        if (request.thread.exchange(0) != 0) {
            print(request.file, "  does not answer\n");
            return;
        }
        limit.tv_sec += patience;  // it is writing
    }
}

}  // namespace

void dump_stacks(const char* path) {
    static std::mutex mutex;
    const std::scoped_lock lock(mutex);
    prepare_call_stacks();
    request.file = open(path, O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0666);
    if (request.file < 0) {
        std::fprintf(stderr, "[STACKS] cannot write %s\n", path);
        return;
    }
    sem_init(&request.done, 0, 0);
    const int signal = SIGRTMIN;
    struct sigaction answer {};
    answer.sa_sigaction = answer_request;
    answer.sa_flags = SA_SIGINFO | SA_RESTART | SA_ONSTACK;
    sigaction(signal, &answer, nullptr);

    // This thread comes first and reads the program's symbols. One that is interrupted must not do that: it may hold
    // the lock of the loaded libraries.
    const pid_t self = gettid();
    print(request.file, "\nThread %d\n", self);
    write_call_stacks(request.file, nullptr);
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/task", error)) {
        if (const pid_t thread = std::stoi(entry.path().filename()); thread != self) {
            print(request.file, "\nThread %d\n", thread);
            request_stacks(thread, signal);
        }
    }
    close(request.file);
}

}  // namespace runtime
