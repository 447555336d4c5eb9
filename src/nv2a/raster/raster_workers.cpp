// A crew that takes the next piece of work as soon as one is done.
#include "nv2a/raster/raster_workers.h"

#include <pthread.h>

#include <algorithm>
#include <condition_variable>
#include <cstdlib>
#include <mutex>
#include <thread>

namespace nv2a {
namespace {

struct Crew {
    std::mutex lock;
    std::condition_variable wake, done;
    const std::function<void(u32)>* work = nullptr;
    u32 next = 0, count = 0;  // pieces
    u32 in_work = 0;
};

/// How many threads work, the one that asks among them. The title and the sound need processors, too.
int thread_count() {
    const char* const wanted = std::getenv("RECOMP_RASTER_THREADS");
    const int count = wanted ? std::atoi(wanted) : static_cast<int>(std::thread::hardware_concurrency()) - 4;
    return std::clamp(count, 1, 16);
}

/// Takes pieces until none are left.
void take_pieces(Crew& crew, std::unique_lock<std::mutex>& guard) {
    while (crew.next < crew.count) {
        const u32 piece = crew.next++;
        ++crew.in_work;
        guard.unlock();
        (*crew.work)(piece);
        guard.lock();
        --crew.in_work;
    }
}

void run(Crew& crew) {
    std::unique_lock guard(crew.lock);
    while (true) {
        crew.wake.wait(guard, [&crew] { return crew.next < crew.count; });
        take_pieces(crew, guard);
        if (crew.in_work == 0) {
            crew.done.notify_one();
        }
    }
}

/// Never destroyed: its threads wait until the process ends.
Crew& start_crew() {
    Crew& crew = *new Crew;
    for (int i = 1; i < thread_count(); ++i) {
        std::thread thread(run, std::ref(crew));
        pthread_setname_np(thread.native_handle(), "raster");
        thread.detach();
    }
    return crew;
}

}  // namespace

void work_in_parallel(u32 count, const std::function<void(u32)>& work) {
    static Crew& crew = start_crew();
    std::unique_lock guard(crew.lock);
    crew.work = &work;
    crew.next = 0;
    crew.count = count;
    crew.wake.notify_all();
    take_pieces(crew, guard);
    crew.done.wait(guard, [] { return crew.in_work == 0; });
}

}  // namespace nv2a
