// Decoding of the console's ADPCM blocks, against values worked out by hand.
#include "audio/adpcm_block.h"

#include <gtest/gtest.h>

#include <array>
#include <vector>

namespace {

using Samples = std::vector<s16>;

/// The first frames of one channel of a block.
Samples decode(std::vector<u8> block, u32 channels, u32 channel, u32 frames) {
    block.resize(channels * audio::adpcm_block_bytes);
    std::vector<s16> samples(channels * audio::adpcm_frames);
    audio::adpcm_decode(block.data(), 1, channels, samples.data());
    Samples result;
    for (u32 frame = 0; frame < frames; ++frame) {
        result.push_back(samples[frame * channels + channel]);
    }
    return result;
}

TEST(AdpcmBlock, FollowsItsCodes) {
    // Step 16 (index 8): code 7 adds 2+4+8+16 and moves to index 16 (step 34), code 8 subtracts 4.
    EXPECT_EQ(decode({100, 0, 8, 0, 0x87}, 1, 0, 4), (Samples{100, 130, 126, 129}));
    // The largest step, both ways, stays within 16 bits; an index behind the table is its last.
    EXPECT_EQ(decode({0, 0, 255, 0, 0x77, 0xFF}, 1, 0, 5), (Samples{0, 32767, 32767, -28669, -32768}));
}

TEST(AdpcmBlock, KeepsChannelsApart) {
    std::vector<u8> block{10, 0, 0, 0, 20, 0, 0, 0};  // headers
    block.insert(block.end(), {0x77, 0, 0, 0});       // channel 0
    block.insert(block.end(), {0, 0, 0, 0x70});       // channel 1
    EXPECT_EQ(decode(block, 2, 0, 3), (Samples{10, 21, 51}));
    EXPECT_EQ(decode(block, 2, 1, 9), (Samples{20, 20, 20, 20, 20, 20, 20, 20, 31}));
}

TEST(AdpcmBlock, ManyAtOnceSoundAsEachAlone) {
    constexpr u32 blocks = 7;
    for (const u32 channels : {1u, 3u}) {
        const u32 bytes = channels * audio::adpcm_block_bytes, samples = channels * audio::adpcm_frames;
        std::vector<u8> data(blocks * bytes);
        for (u32 i = 0; i < data.size(); ++i) {
            data[i] = static_cast<u8>(i * i * 31 >> 3);
        }
        Samples together(blocks * samples), alone(blocks * samples);
        audio::adpcm_decode(data.data(), blocks, channels, together.data());
        for (u32 i = 0; i < blocks; ++i) {
            audio::adpcm_decode(&data[i * bytes], 1, channels, &alone[i * samples]);
        }
        EXPECT_EQ(together, alone);
    }
}

}  // namespace
