// One thread, so that files are written in the order in which the game has changed them.
#include "runtime/later_writes.h"

#include <pthread.h>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

namespace runtime {

namespace {

struct Writer {
    std::mutex lock;
    std::condition_variable changed;
    std::deque<std::function<void()>> writes;  // the first one is being called
    bool has_started = false;
};

// Never destroyed: its thread may still run when the program ends.
Writer& writer = *new Writer;

[[noreturn]] void run() {
    std::unique_lock guard(writer.lock);
    for (;;) {
        writer.changed.wait(guard, [] { return !writer.writes.empty(); });
        const std::function<void()>& write = writer.writes.front();
        guard.unlock();
        write();
        guard.lock();
        writer.writes.pop_front();
        writer.changed.notify_all();
    }
}

}  // namespace

void write_later(std::function<void()> write) {
    const std::scoped_lock guard(writer.lock);
    writer.writes.push_back(std::move(write));
    writer.changed.notify_all();
    if (!std::exchange(writer.has_started, true)) {
        std::thread thread(run);
        pthread_setname_np(thread.native_handle(), "disk");
        thread.detach();
    }
}

void finish_writing() {
    std::unique_lock guard(writer.lock);
    writer.changed.wait(guard, [] { return writer.writes.empty(); });
}

}  // namespace runtime
