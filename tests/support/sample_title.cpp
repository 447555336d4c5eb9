// Loads the sample title once, and then keeps its memory as it was.
#include "support/sample_title.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <vector>

#include "guest/processor.h"
#include "guest/substitute.h"
#include "hle/d3d8/device.h"
#include "hle/dsound/sound_output.h"
#include "kernel/dispatcher.h"
#include "kernel/exports.h"
#include "kernel/memory.h"
#include "kernel/objects.h"
#include "kernel/status.h"
#include "kernel/threads.h"
#include "runtime/image.h"
#include "title/files/resource_loader.h"
#include "title/rooms/level_slots.h"
#include "title/system/engine_config.h"
#include "title/system/heap.h"
#include "title/system/title_thread.h"

namespace {

// What title code and tests can write to: the image, which has tables also between the code, and the stack.
constexpr u32 data_begin = runtime::image_base;
constexpr u32 data_end = 0x3B0000;
constexpr u32 used_stack_size = 64 << 10;

std::string read(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Returns the title's data as it is at the start.
std::vector<u8> load() {
    const std::string text = read(SAMPLE_TITLE);
    const std::vector<u8> file(text.begin(), text.end());
    runtime::Image image{};
    if (const std::string fault = runtime::image_check(file, image); !fault.empty()) {
        std::fprintf(stderr, "%s %s\n", SAMPLE_TITLE, fault.c_str());
        std::exit(1);
    }
    std::memset(guest::host(data_begin), 0, data_end - data_begin);
    runtime::image_load(file);
    kernel::link_imports(image.import_table);
    guest::code_loaded();
    return {guest::host(data_begin), guest::host(data_end)};
}

/// The title's loader thread never ends by itself, and must not touch the memory of the next title.
Ptr<void> end_loader(Ptr<char>) {
    kernel::exit_thread(0);
}
GUEST_FUNCTION(sub_001EC9D0, end_loader);

bool stop_loader() {
    const u32 thread = (*title::loader_thread)->handle;
    title::resource_type_register(GuestText("end"), end_loader, nullptr);
    title::resource_acquire(GuestText("the.end"), true);
    const s64 patience = -50'000'000;  // from now on, in tenths of a microsecond
    const bool has_ended = kernel::NtWaitForSingleObjectEx(thread, 0, false, &patience) == kernel::STATUS_SUCCESS;
    kernel::NtClose(thread);
    return has_ended;
}

}  // namespace

void start_guest() {
    guest::memory_create();
    hle::mixer_started = true;  // who wants to hear the title mixes by hand; a thread would go on into the next test
    g_xbox_code_lo = title_code_begin;
    g_xbox_code_hi = title_code_end;
    constexpr u32 stack_size = 0x10'0000;
    g_esp = guest_stack_top;
    kernel::memory_reserve(guest_stack_top - stack_size, stack_size, kernel::PageUse::stack);
}

void start_sample_title() {
    static const std::vector<u8> data = load();
    std::memcpy(guest::host(data_begin), data.data(), data.size());
    std::memset(guest::host(guest_stack_top - used_stack_size), 0, used_stack_size);
    guest::choose_substitutes();  // where the last test had others stand in
    static u32 starts = 0;
    *title::loaded_object_count = ++starts << 16;  // so that nobody takes these objects for those of the last test
}

void start_title_heap(u32 size, u32 blocks) {
    title::main_thread_record_register();
    title::EngineConfig config{};
    config.heap_size = size;
    config.heap_descriptors = blocks;
    config.heap_alignment = 16;
    title::heap_system_init(GuestLocal<title::EngineConfig>(config));
}

bool end_title() {
    const bool is_quiet = !*title::loader_thread || stop_loader();
    constexpr u32 end = guest::contiguous_window + guest::ram_size;
    u32 size = guest::page_size;
    for (u32 address = guest::contiguous_window; address < end; address += size) {
        u32 block;
        size = guest::page_size;
        if (kernel::contiguous_block_of(address, block, size)) {
            kernel::MmFreeContiguousMemory(Ptr<void>{block});
        }
    }
    // Surfaces of the device lay there, too.
    d3d::g_device.bound = {};
    d3d::g_device.released.clear();
    *title::loader_thread = nullptr;
    return is_quiet;
}

std::string read_sample(const std::string& name) {
    return read(std::filesystem::path(SAMPLE_TITLE).parent_path().parent_path() / "archive" / name);
}
