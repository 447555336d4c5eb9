// What calls cost original code: each program runs as original code and, with the same result, as the compiler makes it
// for the PC.
#include <stdbool.h>
#include <stdint.h>

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdlib>

#include "guest/guest.h"
#include "guest/processor.h"

namespace native {
#include "programs.c"
}

// The same file, compiled for the console.
extern "C" const u8 original_programs[], original_programs_end[];
asm(".pushsection .rodata\noriginal_programs: .incbin \"" ORIGINAL_PROGRAMS "\"\noriginal_programs_end: .popsection");

namespace {

constexpr u32 programs = 0x1D'0000;  // where they are linked

u32 run_original(u32 number, u32 size) {
    return Original<u32(u32, u32)>{programs}(number, size);
}

void load_programs() {
    guest::memory_create();
    g_xbox_code_lo = title_code_begin;
    g_xbox_code_hi = title_code_end;
    g_esp = 0x3F0'0000;
    std::copy(original_programs, original_programs_end, guest::host(programs));
    guest::code_loaded();
}

void measure(benchmark::State& state, u32 (*run)(u32 number, u32 size), u32 number, u32 size) {
    [[maybe_unused]] static const bool is_loaded = (load_programs(), true);
    if (run(number, size) != native::run_program(number, size)) {
        state.SkipWithError("the results differ");
    }
    for (auto _ : state) {
        benchmark::DoNotOptimize(run(number, size));
    }
}

#define MEASURE(name, number, size)                                               \
    BENCHMARK_CAPTURE(measure, name##_native, native::run_program, number, size); \
    BENCHMARK_CAPTURE(measure, name##_original, run_original, number, size)

MEASURE(Recursion, 0, 20);
MEASURE(Interpreter, 1, 1000);
MEASURE(Sorting, 2, 1000);

}  // namespace
