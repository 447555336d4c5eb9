// Two queues under one lock.
#include "gpu/shader_build_pool.h"

#include <pthread.h>

#include <algorithm>
#include <condition_variable>
#include <cstdio>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace gpu::cache {
namespace {

struct Pool {
    std::mutex lock;
    std::condition_variable wake;
    std::deque<Task> normal, low;
    std::vector<std::thread> threads;
    bool stop = false;
};

// Never destroyed: its threads may still run when the program ends.
Pool& pool = *new Pool;

void post(std::deque<Task>& queue, Task task);
void start_threads();
void run();

}  // namespace

void Post(Task task) {
    post(pool.normal, std::move(task));
}

void PostLow(Task task) {
    post(pool.low, std::move(task));
}

void StopBuilding() {
    std::vector<std::thread> threads;
    {
        const std::scoped_lock guard(pool.lock);
        pool.normal.clear();
        pool.low.clear();
        pool.stop = true;
        threads.swap(pool.threads);
    }
    pool.wake.notify_all();
    for (std::thread& thread : threads)
        thread.join();
    pool.stop = false;
}

namespace {

void post(std::deque<Task>& queue, Task task) {
    {
        const std::scoped_lock guard(pool.lock);
        queue.push_back(std::move(task));
        if (pool.threads.empty())
            start_threads();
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

void run() {
    std::unique_lock guard(pool.lock);
    while (true) {
        pool.wake.wait(guard, [] { return pool.stop || !pool.normal.empty() || !pool.low.empty(); });
        if (pool.stop)
            return;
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
