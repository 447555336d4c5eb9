// Threads: two count to a thousand together, and the title waits for both.
#include "checks.h"

// Starts two system threads that raise one shared counter, then checks that no step was lost and
// that the run took less than a minute.
enum { ROUNDS = 1000 };

static volatile s32 counter;

static STDCALL void count(void* rounds) {
    for (u32 i = 0; i < (u32)rounds; ++i) {
        // A plain increment could lose steps when both threads read the same value; volatile alone
        // would not prevent that.
        InterlockedIncrement(&counter);
    }
    PsTerminateSystemThread(0);
}

void check_threads(void) {
    const u64 begin = KeQueryPerformanceCounter();
    Handle threads[2];
    for (int i = 0; i < 2; ++i) {
        CHECK(PsCreateSystemThreadEx(&threads[i], 0, 16 << 10, 0, 0, count, (void*)ROUNDS, 0, 0, 0) == 0);
    }
    for (int i = 0; i < 2; ++i) {
        CHECK(NtWaitForSingleObject(threads[i], 0, 0) == 0);
        NtClose(threads[i]);
    }
    CHECK(counter == 2 * ROUNDS);
    const u64 passed = KeQueryPerformanceCounter() - begin;
    CHECK(passed > 0 && passed < 60 * KeQueryPerformanceFrequency());
}
