// Two queues under one lock.
#include "gpu/shader_build_pool.h"

#include <pthread.h>

#include <algorithm>
#include <condition_variable>
#include <cstdio>
#include <deque>
#include <mutex>
#include <stop_token>
#include <thread>
#include <utility>
#include <vector>

namespace gpu::cache {
namespace {

struct Pool {
    std::mutex lock;
    std::condition_variable_any wake;
    std::deque<Task> normal, low;
    std::vector<std::jthread> threads;
};

// Never destroyed: its threads may still run when the program ends.
Pool& pool = *new Pool;

void post(std::deque<Task>& queue, Task task);
void start_threads();
void run(std::stop_token stop);

}  // namespace

void post(Task task) {
    post(pool.normal, std::move(task));
}

void post_low(Task task) {
    post(pool.low, std::move(task));
}

void stop_building() {
    std::vector<std::jthread> threads;  // end with this function
    const std::scoped_lock guard(pool.lock);
    pool.normal.clear();
    pool.low.clear();
    threads.swap(pool.threads);
}

namespace {

void post(std::deque<Task>& queue, Task task) {
    {
        const std::scoped_lock guard(pool.lock);
        queue.push_back(std::move(task));
        if (pool.threads.empty()) {
            start_threads();
        }
    }
    pool.wake.notify_one();
}

void start_threads() {
    // The title, the render thread and the sound keep three processors for themselves.
    const int count = std::clamp(static_cast<int>(std::thread::hardware_concurrency()) - 3, 1, 4);
    for (int i = 0; i < count; ++i) {
        pool.threads.emplace_back(run);
        pthread_setname_np(pool.threads.back().native_handle(), "shader build");
    }
    std::fprintf(stderr, "[KDLX] shader build threads: %d\n", count);
}

void run(std::stop_token stop) {
    std::unique_lock guard(pool.lock);
    while (pool.wake.wait(guard, stop, [] { return !pool.normal.empty() || !pool.low.empty(); })) {
        std::deque<Task>& queue = pool.normal.empty() ? pool.low : pool.normal;
        Task task = std::move(queue.front());
        queue.pop_front();
        guard.unlock();
        task();
        task = nullptr;  // what it holds is let go outside the lock
        guard.lock();
    }
}

}  // namespace
}  // namespace gpu::cache
