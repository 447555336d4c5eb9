// Starts the title's heap and scene for a benchmark, without an image around them.
#pragma once

#include <benchmark/benchmark.h>

#include <cstring>

#include "guest/processor.h"
#include "guest/substitute.h"
#include "hle/system_calls.h"
#include "kernel/exports.h"
#include "kernel/kernel.h"
#include "kernel/memory.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/engine_config.h"
#include "title/system/heap.h"
#include "title/system/title_thread.h"

inline void start_title() {
    using namespace title;
    static const bool started = [] {
        guest::memory_create();
        g_xbox_code_lo = title_code_begin;
        g_xbox_code_hi = title_code_end;
        constexpr u32 stack_top = 0x3F0'0000, stack_size = 0x10'0000;
        g_esp = stack_top;
        kernel::memory_reserve(stack_top - stack_size, stack_size, kernel::PageUse::stack);
        const Ptr<u32> imports{0x1FA4C0u};
        imports[0] = 0x80000000 | 294;  // leave, enter and, further on, initialise a critical section
        imports[1] = 0x80000000 | 277;
        imports[60] = 0x80000000 | 291;
        for (int i = 2; i < 60; ++i) {
            imports[i] = 0x80000000 | 277;
        }
        kernel::link_imports(imports.address);
        // What has no C++ body does nothing.
        constexpr u32 data_begin = 0x1A0000;
        std::memset(guest::host(title_code_begin), guest::missing_function, data_begin - title_code_begin);
        guest::choose_substitutes();
        guest::code_loaded();
        main_thread_record_register();
        EngineConfig config{};
        config.heap_size = 32 << 20;
        config.heap_descriptors = 5000;
        config.heap_alignment = 16;
        heap_system_init(GuestLocal<EngineConfig>(config));
        node_type_start_module();
        *frame_stamp = 1;
        return true;
    }();
    benchmark::DoNotOptimize(started);
}
