// Accesses to devices that are not aligned. The processor library makes them in parts, reads in two and writes byte by
// byte; a device sees them whole, since its registers may lie at any offset.
#pragma once

#include <utility>

#include "guest/devices.h"
#include "guest/machine_code.h"

namespace guest {

class DividedAccess {
  public:
    /// `find_whole` tells to which access a first part belongs.
    template <class FindWhole>
    u64 read(const Device& device, u32 offset, u32 size, const FindWhole& find_whole) {
        const u32 address = device.address + offset;
        if (std::exchange(rest_address_, 0) == address) {
            return rest_;
        }
        const u32 shift = 8 * (find_whole(MemoryAccess{address, size}).address - address);
        const u64 value = device_read(device, offset + shift / 8, size);
        if (shift > 0) {
            rest_address_ = address + size;
            rest_ = value >> (8 * size - shift);
        }
        return value << shift;
    }

    template <class FindWhole>
    void write(const Device& device, u32 offset, u64 value, u32 size, const FindWhole& find_whole) {
        const u32 address = device.address + offset;
        u32 place = address - write_.address;
        if (place == 0 || place >= write_.size) {
            write_ = find_whole(MemoryAccess{address, size});
            written_ = place = 0;
        }
        written_ |= value << 8 * place;
        if (place + size == write_.size) {
            device_write(device, offset - place, written_, write_.size);
            write_ = {};
        }
    }

  private:
    u32 rest_address_ = 0;  // of the second part of a read
    u64 rest_ = 0;
    MemoryAccess write_{};  // that has begun
    u64 written_ = 0;
};

}  // namespace guest
