// What original code costs: its memory accesses, the way between it and C++, and devices.
#include <benchmark/benchmark.h>

#include "guest/devices.h"
#include "guest/guest.h"
#include "guest/processor.h"

namespace {

constexpr u32 code = 0x1EC000, loops = 10'000, device_address = 0xFED0'4000;

u32 add_one(u32 number) {
    return number + 1;
}
GUEST_FUNCTION(sub_001EB900, add_one);

void place_code(std::initializer_list<u8> bytes) {
    static const guest::Device device{"bench registers", device_address, guest::page_size, [](u32, u32) { return 0u; },
                                      [](u32, u32, u32) {}};
    [[maybe_unused]] static const bool is_prepared = [] {
        guest::memory_create();
        guest::connect_device(device);
        return true;
    }();
    g_xbox_code_lo = title_code_begin;
    g_xbox_code_hi = title_code_end;
    g_esp = 0x3F0'0000;
    std::ranges::copy(bytes, guest::host(code));
    guest::code_loaded();
}

/// Repeats an instruction of original code, which finds an address in edx.
void repeat(benchmark::State& state, u32 address, std::initializer_list<u8> instruction) {
    place_code({0x8B, 0x4C, 0x24, 4, 0x8B, 0x54, 0x24, 8});  // mov ecx,[esp+4]; mov edx,[esp+8]
    u8* end = std::ranges::copy(instruction, guest::host(code + 8)).out;
    const u8 back = static_cast<u8>(-static_cast<s32>(instruction.size()) - 3);
    std::ranges::copy(std::initializer_list<u8>{0x49, 0x75, back, 0xC3}, end);  // dec ecx; jnz instruction; ret
    guest::code_loaded();
    for (auto _ : state) {
        Original<void(u32, u32)>{code}(loops, address);
    }
    state.counters["each"] =
        benchmark::Counter(loops, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}

void Load(benchmark::State& state) {
    repeat(state, 0x300'0000, {0x8B, 0x02});  // mov eax,[edx]
}
BENCHMARK(Load);

void Store(benchmark::State& state) {
    repeat(state, 0x300'0000, {0x89, 0x02});  // mov [edx],eax
}
BENCHMARK(Store);

void ReadDevice(benchmark::State& state) {
    repeat(state, device_address, {0x8B, 0x02});
}
BENCHMARK(ReadDevice);

void WriteDevice(benchmark::State& state) {
    repeat(state, device_address, {0x89, 0x02});
}
BENCHMARK(WriteDevice);

void CppCallsOriginal(benchmark::State& state) {
    place_code({0x8B, 0x44, 0x24, 4, 0x40, 0xC3});  // mov eax,[esp+4]; inc eax; ret
    u32 number = 0;
    for (auto _ : state) {
        number = Original<u32(u32)>{code}(number);
    }
    benchmark::DoNotOptimize(number);
}
BENCHMARK(CppCallsOriginal);

void OriginalCallsCpp(benchmark::State& state) {
    // again: push ecx; push edx; mov eax,1EB900h; call eax; pop edx; pop ecx
    repeat(state, 0, {0x51, 0x52, 0xB8, 0x00, 0xB9, 0x1E, 0x00, 0xFF, 0xD0, 0x5A, 0x59});
}
BENCHMARK(OriginalCallsCpp);

}  // namespace
