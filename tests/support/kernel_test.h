// A test that calls the kernel as the title does: by ordinals, through the exports' addresses.
#pragma once

#include <algorithm>
#include <future>
#include <initializer_list>
#include <mutex>
#include <vector>

#include "guest/processor.h"
#include "kernel/exports.h"
#include "kernel/kernel.h"
#include "kernel/status.h"
#include "support/guest_test.h"

/// The address that the title finds in the import slot of an export.
inline u32 export_address(u32 ordinal) {
    constexpr Ptr<u32> imports{0x1F'A480u};
    static std::mutex mutex;
    const std::scoped_lock lock(mutex);
    imports[0] = 0x8000'0000 | ordinal;
    imports[1] = 0;
    kernel::link_imports(imports.address);
    return imports[0];
}

template <class... Arguments>
u32 call_kernel(u32 ordinal, Arguments... arguments) {
    return Callback<u32(Arguments...), Stdcall>{export_address(ordinal)}(arguments...);
}

template <class... Arguments>
u32 call_kernel_fast(u32 ordinal, Arguments... arguments) {
    return Callback<u32(Arguments...), kernel::Fastcall>{export_address(ordinal)}(arguments...);
}

/// Runs an action on several threads with guest stacks of their own; each result is one that it returned.
template <class Action>
std::vector<u32> run_threads(u32 count, Action action) {
    std::vector<std::future<u32>> threads;
    for (u32 i = 0; i < count; ++i) {
        threads.push_back(std::async(std::launch::async, [=] {
            const u32 stack = kernel::heap_allocate(0x4000, 16);
            g_esp = stack + 0x4000;
            const u32 result = action(i);
            kernel::heap_free(stack);
            return result;
        }));
    }
    std::vector<u32> results;
    for (auto& thread : threads) {
        results.push_back(thread.get());
    }
    return results;
}

class KernelTest : public GuestTest {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        kernel::start();
    }
    void TearDown() override { kernel::stop(); }
};
