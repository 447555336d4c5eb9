// The SHA-1 digest, by which the console and this program know files.
#pragma once

#include <array>
#include <span>

#include "guest/types.h"

namespace runtime {

/// Sha1 sha; sha.add(bytes); sha.digest()
class Sha1 {
  public:
    void add(std::span<const u8> bytes);

    /// The digest of all that was added. Ends the object's use.
    std::array<u8, 20> digest();

  private:
    void take_block();

    std::array<u32, 5> state_{0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476, 0xC3D2E1F0};
    std::array<u8, 64> block_{};
    u64 size_ = 0;
};

}  // namespace runtime
