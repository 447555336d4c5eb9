// The hash that names shaders and pipelines.
#include "gpu/hash.h"

#include <gtest/gtest.h>

#include <numeric>
#include <unordered_set>
#include <vector>

// Files hold these values.
TEST(GpuHash, NeverChanges) {
    EXPECT_EQ(gpu::hash_of("", 0, 0), 3609704334309277818u);
    EXPECT_EQ(gpu::hash_of("shader", 6, 1), 2213213243777604268u);
    // The count wraps after 255, so the 1000 bytes repeat the pattern 0 to 255 and take the hash
    // through far more than one short block.
    std::vector<u8> bytes(1000);
    std::iota(bytes.begin(), bytes.end(), u8{0});
    EXPECT_EQ(gpu::hash_of(bytes.data(), bytes.size(), 0x1465'0FB0'739D'0383), 5111245798712495927u);
}

TEST(GpuHash, TellsSimilarDataApart) {
    std::vector<u8> bytes(200);
    std::unordered_set<u64> seen;
    // All bytes are zero here, so the 201 inputs differ in nothing but their length.
    for (u64 length = 0; length <= bytes.size(); ++length) {
        EXPECT_TRUE(seen.insert(gpu::hash_of(bytes.data(), length, 0)).second) << length << " zeros";
    }
    for (u32 bit = 0; bit < bytes.size() * 8; ++bit) {
        bytes[bit / 8] ^= 1 << bit % 8;
        EXPECT_TRUE(seen.insert(gpu::hash_of(bytes.data(), bytes.size(), 0)).second) << "bit " << bit;
        // Back to zero, so that each input of the next round has a single bit set.
        bytes[bit / 8] = 0;
    }
    // Starts at 1, because the first loop has already put 200 zeros with seed 0 into the set.
    for (u64 seed = 1; seed < 100; ++seed) {
        EXPECT_TRUE(seen.insert(gpu::hash_of(bytes.data(), bytes.size(), seed)).second) << "seed " << seed;
    }
}
