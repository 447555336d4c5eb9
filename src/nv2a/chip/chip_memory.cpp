// Checks ranges, and looks memory objects up.
#include "nv2a/chip/chip_memory.h"

#include "guest/memory.h"
#include "kernel/memory.h"

namespace nv2a {

namespace {

/// An entry of the table of handles.
struct HandleEntry {
    u32 handle;
    u32 object;  // bits 0 to 15: its place in the chip's memory, in units of 16 bytes; bit 31: the entry is used
};

/// The begin of an object. Its first word holds the lowest 12 bits of the address on top, its third word the others.
struct ObjectWords {
    u32 kind, limit, address, unused;
};

template <class T>
const T* in_instance_memory(u32 offset) {
    return offset <= instance_memory_size - sizeof(T) ? guest::host<T>(instance_memory + offset) : nullptr;
}

std::optional<u32> object_base(u32 handle) {
    const u32 table = *guest::host<u32>(handle_table_register);
    const u32 begin = (table & 0x1F0) << 8, size = 0x1000 << (table >> 16 & 3);
    for (u32 offset = begin; handle && offset < begin + size; offset += sizeof(HandleEntry)) {
        const auto* const entry = in_instance_memory<HandleEntry>(offset);
        if (entry && entry->handle == handle && entry->object >> 31) {
            const auto* const object = in_instance_memory<ObjectWords>((entry->object & 0xFFFF) << 4);
            return object ? std::optional((object->address & ~0xFFFu) + (object->kind >> 20)) : std::nullopt;
        }
    }
    return std::nullopt;
}

}  // namespace

std::span<const u8> chip_memory(u64 address, u64 size) {
    if (address >= guest::ram_size || size > guest::ram_size - address) {
        return {};
    }
    return {guest::host(guest::contiguous_window + static_cast<u32>(address)), size};
}

std::span<u8> chip_memory_writable(u64 address, u64 size) {
    u32 start = 0, block_size = 0;
    const auto bytes = chip_memory(address, size);
    if (bytes.empty() || !kernel::contiguous_block_of(guest::address_of(bytes.data()), start, block_size) ||
        guest::address_of(bytes.data()) - start + size > block_size) {
        return {};
    }
    return {const_cast<u8*>(bytes.data()), size};
}

void MemoryObjects::choose(Method method, u32 handle) {
    bases_[place(method)] = object_base(handle).value_or(0);
}

}  // namespace nv2a
