// What the SDK tells the title about the console: language, video output and memory. Also its text conversion.
#include "hle/last_error.h"
#include "hle/system_calls.h"
#include "kernel/memory.h"
#include "kernel/system.h"

namespace hle {

using kernel::Setting;
using kernel::system_setting;

GUEST_STDCALL(sub_00154283, sdk_get_language);
u32 sdk_get_language() {
    return system_setting(Setting::language);
}

GUEST_STDCALL(sub_0018DCC2, sdk_get_video_standard);
u32 sdk_get_video_standard() {
    // The shift binds before the mask, so this picks the second-lowest byte: a setting of
    // 0x00000300 gives 3.
    return system_setting(Setting::video_region) >> 8 & 0xFF;
}

GUEST_STDCALL(sub_0018DCEB, sdk_get_video_flags);
u32 sdk_get_video_flags() {
    // The flags sit in the upper 16 bits of the setting, so 0x00400000 there reaches the title as
    // 0x40.
    return system_setting(Setting::video_flags) >> 16;
}

GUEST_STDCALL(sub_0018DD34, sdk_get_memory_status);
void sdk_get_memory_status(Ptr<void> status) {
    // Eight u32 fields make up the 32 bytes that the title expects. Those the initializer below
    // leaves out, the load and the paged sizes, become 0.
    struct MemoryStatus {
        u32 length;
        u32 load;
        u32 total_physical, free_physical;
        u32 total_paged, free_paged;
        u32 total_virtual, free_virtual;
    };
    constexpr u32 virtual_addresses = 0x7FFE'0000;
    *status.as<MemoryStatus>() = {.length = sizeof(MemoryStatus),
                                  .total_physical = guest::ram_size,
                                  .free_physical = kernel::memory_available(),
                                  .total_virtual = virtual_addresses,
                                  .free_virtual = virtual_addresses - kernel::memory_reserved()};
}

GUEST_STDCALL(sub_00158D36, sdk_contiguous_allocate);
Ptr<void> sdk_contiguous_allocate(u32 size, u32 highest_address, u32 alignment, u32 protection) {
    return kernel::MmAllocateContiguousMemoryEx(size, 0, highest_address, alignment, protection);
}

GUEST_STDCALL(sub_00158DA6, sdk_contiguous_free);
void sdk_contiguous_free(Ptr<void> block) {
    kernel::MmFreeContiguousMemory(block);
}

GUEST_STDCALL(sub_0018E57E, sdk_text_widen);
s32 sdk_text_widen(u32, u32, Ptr<char> text, s32 length, Ptr<void> wide, s32 capacity) {
    // A null output is accepted only together with capacity 0, which asks for the size.
    if (!text || length == 0 || capacity < 0 || (!wide && capacity != 0)) {
        set_last_error(ERROR_INVALID_PARAMETER);
        return 0;
    }
    if (length < 0) {
        // A negative length means zero-terminated text: "Save" counts as 5.
        length = static_cast<s32>(strnlen(text.get(), guest::ram_size)) + 1;  // with the 0 at its end
    }
    if (capacity == 0) {
        return length;
    }
    const Ptr<u16> out = wide.as<u16>();
    for (s32 i = 0; i < std::min(length, capacity); ++i) {
        // Without the cast, a signed char of 0xE9 would widen to 0xFFE9 instead of 0x00E9.
        out[i] = static_cast<u8>(text[i]);
    }
    // The part that fits is already written by now. "Save" with length -1 and capacity 3 leaves
    // three characters without a terminator, and the result is 0.
    if (length > capacity) {
        set_last_error(ERROR_INSUFFICIENT_BUFFER);
        return 0;
    }
    return length;
}

}  // namespace hle
