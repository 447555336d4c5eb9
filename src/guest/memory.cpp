// Reserves the guest's address space and maps the console's memory into its windows.
#include "guest/memory.h"

#include <sys/mman.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "guest/processor.h"

namespace guest {

namespace {

// Lays the guest's 4 GB out as one inaccessible block of host addresses, then opens the listed
// regions inside it. memory_create has to run before guest memory is touched. The lookups read
// only the table of regions, so they do not notice a page that memory_guard has made read-only.
constexpr u32 graphics_registers = 0xFD00'0000;
constexpr u32 sound_registers = 0xFE80'0000;
constexpr u32 usb_registers = 0xFED0'0000;

constexpr Region regions[] = {
    {ram_window, ram_size, "memory"},
    {contiguous_window, ram_size, "contiguous memory"},
    {tiled_window, ram_size, "tiled memory"},
    {graphics_registers, 16 << 20, "graphics registers"},
    {trap_page, page_size, "kernel exports"},
    {kernel_data, kernel_data_size, "kernel data"},
    {sound_registers, 512 << 10, "sound registers"},
    {usb_registers, 64 << 10, "USB registers"},
};

// Accesses near the ends of the address space reach beyond them.
constexpr u64 margin = 1 << 20;
constexpr u64 reserved_size = margin + (1ull << 32) + margin;

void require(bool success, const char* what) {
    if (!success) {
        std::fprintf(stderr, "[BOOT] cannot %s for the guest's memory: %s\n", what, std::strerror(errno));
        std::exit(1);
    }
}

void* map(u64 address, u64 size, int protection, int flags, int file) {
    return mmap(reinterpret_cast<void*>(address), size, protection, flags | MAP_NORESERVE, file, 0);
}

}  // namespace

void memory_create() {
    static bool created = false;
    if (created) {
        return;
    }
    void* const wanted = reinterpret_cast<void*>(base - margin);
    // A kernel that does not know MAP_FIXED_NOREPLACE takes the address as a mere hint, so the
    // result is compared with the wanted one.
    require(
        map(base - margin, reserved_size, PROT_NONE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_FIXED_NOREPLACE, -1) == wanted,
        "reserve the address space");

    const int ram = memfd_create("console memory", MFD_CLOEXEC);
    require(ram >= 0 && ftruncate(ram, ram_size) == 0, "get 64 MB");
    for (const Region& region : regions) {
        // Size alone decides this: any region of ram_size becomes another view of the same file
        // from offset 0.
        const bool shows_ram = region.size == ram_size;
        const int flags = MAP_FIXED | (shows_ram ? MAP_SHARED : MAP_PRIVATE | MAP_ANONYMOUS);
        require(
            map(base + region.address, region.size, PROT_READ | PROT_WRITE, flags, shows_ram ? ram : -1) != MAP_FAILED,
            "map a window");
    }
    // The mappings keep the memory alive without the descriptor.
    close(ram);
    catch_faults();
    created = true;
}

std::span<const Region> memory_regions() {
    return regions;
}

const Region* memory_region(u32 address) {
    for (const Region& region : regions) {
        // One unsigned comparison checks both ends: an address below the region wraps to a huge
        // number.
        if (address - region.address < region.size) {
            return &region;
        }
    }
    return nullptr;
}

// Protection belongs to the mapping, so the same memory stays writable through the other windows.
// The page must be aligned, or mprotect fails and the program ends.
void memory_guard(u32 page, bool is_guarded) {
    require(mprotect(host(page), page_size, is_guarded ? PROT_READ : PROT_READ | PROT_WRITE) == 0, "guard a page");
}

bool memory_is_mapped(u32 address, u32 size) {
    const Region* region = memory_region(address);
    // Comparing with what is left avoids overflow in address + size: at 0x03FFFFF0, 16 bytes fit
    // and 17 do not.
    return region && size <= region->size - (address - region->address);
}

}  // namespace guest
