// The threads that build shaders.
#include "gpu/shader_build_pool.h"

#include <gtest/gtest.h>

#include <future>
#include <latch>
#include <mutex>
#include <thread>
#include <vector>

using gpu::cache::post;
using gpu::cache::post_low;

TEST(ShaderBuildPool, BeginsUrgentTasksFirst) {
    // The barrier below opens only when this many tasks run at once, so the number must equal the
    // pool's thread count. With 8 hardware threads 5 becomes 4, with 2 the -1 becomes 1.
    const int threads = std::clamp(static_cast<int>(std::thread::hardware_concurrency()) - 3, 1, 4);
    std::latch all_busy(threads + 1), go_on(1), all_done(40);
    for (int i = 0; i < threads; ++i) {
        post([&] {
            all_busy.arrive_and_wait();
            go_on.wait();
        });
    }
    // From here on each thread is held in `go_on`, so the 40 tasks below queue up before one can
    // begin.
    all_busy.arrive_and_wait();

    std::mutex lock;
    std::vector<int> begun;
    int urgent_waiting = 20;
    bool in_order = true;
    for (int i = 0; i < 20; ++i) {
        post_low([&] {
            const std::scoped_lock guard(lock);
            // With 4 threads, up to 3 urgent tasks can be taken but not yet counted.
            in_order = in_order && urgent_waiting < threads;  // the last ones may just be on their way to the lock
            all_done.count_down();
        });
        post([&] {
            const std::scoped_lock guard(lock);
            --urgent_waiting;
            all_done.count_down();
        });
    }
    go_on.count_down();
    all_done.wait();
    EXPECT_TRUE(in_order);
    // A task still unlocks `lock` after its count_down, so the pool must stop before the locals
    // go.
    gpu::cache::stop_building();
}

TEST(ShaderBuildPool, StopsAndStartsAgain) {
    std::promise<void> begun;
    std::atomic<bool> finished = false;
    post([&] {
        begun.set_value();
        std::this_thread::yield();
        finished = true;
    });
    begun.get_future().wait();
    gpu::cache::stop_building();
    EXPECT_TRUE(finished);

    std::promise<void> again;
    post([&] { again.set_value(); });
    again.get_future().wait();
    gpu::cache::stop_building();
}
