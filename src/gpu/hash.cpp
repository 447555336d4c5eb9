// Multiplies the data's words in pairs to 128 bits and folds those, in four chains that the processor runs side by
// side.
#include "gpu/hash.h"

#include <cstring>

namespace gpu {
namespace {

constexpr u64 keys[4] = {0x9E3779B97F4A7C15, 0xC2B2AE3D27D4EB4F, 0x165667B19E3779F9, 0xD6E8FEB86659FD93};
constexpr u64 pair_size = 16;
constexpr u64 block_size = 4 * pair_size;

u64 fold(u64 a, u64 b) {
    __extension__ using u128 = unsigned __int128;
    const u128 product = static_cast<u128>(a) * b;
    return static_cast<u64>(product) ^ static_cast<u64>(product >> 64);
}

u64 mix_pair(u64 chain, const u8* pair, u64 key) {
    u64 words[2];
    std::memcpy(words, pair, pair_size);
    // The sum keeps a chain alive when a word happens to cancel its key.
    return chain + fold(words[0] ^ key, words[1] ^ chain) + words[1];
}

}  // namespace

u64 hash_of(const void* data, u64 length, u64 seed) {
    const u8* bytes = static_cast<const u8*>(data);
    u64 left = length;
    u64 chains[4] = {seed ^ keys[0], seed ^ keys[1], seed ^ keys[2], seed ^ keys[3]};

    for (; left >= block_size; left -= block_size, bytes += block_size) {
        for (u32 i = 0; i < 4; ++i) {
            chains[i] = mix_pair(chains[i], bytes + i * pair_size, keys[i]);
        }
    }
    u32 next = 0;
    for (; left >= pair_size; left -= pair_size, bytes += pair_size, ++next) {
        chains[next] = mix_pair(chains[next], bytes, keys[next]);
    }
    if (left) {
        u8 rest[pair_size]{};
        std::memcpy(rest, bytes, left);
        chains[next] = mix_pair(chains[next], rest, keys[next]);
    }

    const u64 first = fold(chains[0] ^ length, chains[1] ^ keys[2]);
    const u64 second = fold(chains[2] ^ keys[3], chains[3] ^ keys[0]);
    return fold(first ^ keys[1], second ^ length ^ keys[2]) ^ first ^ second;
}

}  // namespace gpu
