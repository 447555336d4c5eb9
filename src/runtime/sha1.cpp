// Computes SHA-1 digests.
#include "runtime/sha1.h"

#include <algorithm>
#include <bit>

namespace runtime {

// Gathers input in one 64-byte block and mixes it into the state whenever it is full, so data may
// come in pieces of any length. size_ counts all bytes so far, and its remainder by 64 is the
// place of the next one. digest sends its padding through add as well, which changes the state;
// nothing may be added afterwards.
void Sha1::add(std::span<const u8> bytes) {
    while (!bytes.empty()) {
        const std::size_t used = size_ % block_.size();
        const std::size_t count = std::min(bytes.size(), block_.size() - used);
        std::copy_n(bytes.begin(), count, block_.begin() + static_cast<std::ptrdiff_t>(used));
        size_ += count;
        bytes = bytes.subspan(count);
        if (size_ % block_.size() == 0) {
            take_block();
        }
    }
}

std::array<u8, 20> Sha1::digest() {
    // Taken first, because the padding raises size_ too.
    const u64 bits = size_ * 8;
    const u8 end_mark = 0x80, filling = 0;
    add({&end_mark, 1});
    // Leaves 8 bytes for the length. After 3 bytes and the mark, 52 zeros follow; after 60 bytes,
    // 3 zeros fill this block and 56 begin another.
    while (size_ % block_.size() != 56) {
        add({&filling, 1});
    }
    // Highest byte first; the eighth completes the block, so state_ is final below.
    for (int shift = 56; shift >= 0; shift -= 8) {
        const u8 byte = static_cast<u8>(bits >> shift);
        add({&byte, 1});
    }
    std::array<u8, 20> result;
    for (std::size_t i = 0; i < result.size(); ++i) {
        result[i] = static_cast<u8>(state_[i / 4] >> (24 - i % 4 * 8));
    }
    return result;
}

void Sha1::take_block() {
    u32 words[80];
    for (int i = 0; i < 16; ++i) {
        const u8* byte = &block_[static_cast<std::size_t>(4 * i)];
        words[i] = u32{byte[0]} << 24 | u32{byte[1]} << 16 | u32{byte[2]} << 8 | byte[3];
    }
    for (int i = 16; i < 80; ++i) {
        words[i] = std::rotl(words[i - 3] ^ words[i - 8] ^ words[i - 14] ^ words[i - 16], 1);
    }
    auto [a, b, c, d, e] = state_;
    for (int i = 0; i < 80; ++i) {
        u32 mix;
        if (i < 20) {
            mix = ((b & c) | (~b & d)) + 0x5A827999;
        } else if (i < 40) {
            mix = (b ^ c ^ d) + 0x6ED9EBA1;
        } else if (i < 60) {
            mix = ((b & c) | (b & d) | (c & d)) + 0x8F1BBCDC;
        } else {
            mix = (b ^ c ^ d) + 0xCA62C1D6;
        }
        const u32 next = std::rotl(a, 5) + mix + e + words[i];
        // The order matters: each variable takes its neighbour's old value before that is
        // overwritten.
        e = d, d = c, c = std::rotl(b, 30), b = a, a = next;
    }
    state_ = {state_[0] + a, state_[1] + b, state_[2] + c, state_[3] + d, state_[4] + e};
}

}  // namespace runtime
