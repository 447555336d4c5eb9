// The console's memory as the graphics chip reaches it: by physical addresses, which methods give as offsets into
// memory objects.
#pragma once

#include <array>
#include <optional>
#include <span>

#include "guest/types.h"
#include "nv2a/method_codes.h"

namespace nv2a {

/// Memory that the chip may read; empty when the range does not lie in the console's memory.
std::span<const u8> chip_memory(u64 address, u64 size);

/// Memory that the chip may write: ranges of one block without gaps, which titles allocate for it. Whatever else a
/// stream names is the title's code and data, or nothing at all, and gives an empty span.
std::span<u8> chip_memory_writable(u64 address, u64 size);

/// The memory objects that the methods memory_textures_a to memory_reports have chosen.
class MemoryObjects {
  public:
    /// Takes the object with this handle from the chip's own memory, where titles describe their objects. Without it
    /// offsets are physical addresses.
    void choose(Method method, u32 handle);

    u64 address(Method method, u32 offset) const { return u64{bases_[place(method)]} + (offset & 0x0FFF'FFFF); }

  private:
    static constexpr u32 place(Method method) { return (static_cast<u32>(method) - 0x180) / 4; }
    std::array<u32, 12> bases_{};
};

/// The chip's own memory, and the register that says where in it the table of handles lies.
inline constexpr u32 instance_memory = 0xFD70'0000, instance_memory_size = 1 << 20;
inline constexpr u32 handle_table_register = 0xFD00'2210;

}  // namespace nv2a
