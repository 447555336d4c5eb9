// Decodes the console's ADPCM sound with one table look-up for each sample, and four channels or blocks side by side:
// each sample waits for the one before it, and the processor can do others meanwhile.
//
// A block begins with a header for each channel: its first sample (16 bits), its step index and a free byte.
// Behind them lie the differences, 4 bits each, in words of eight that go from channel to channel.
#include "audio/adpcm_block.h"

#include <algorithm>
#include <array>
#include <cstring>

namespace audio {

namespace {

constexpr s32 steps[] = {7,     8,     9,     10,    11,    12,    13,    14,    16,    17,    19,   21,    23,
                         25,    28,    31,    34,    37,    41,    45,    50,    55,    60,    66,   73,    80,
                         88,    97,    107,   118,   130,   143,   157,   173,   190,   209,   230,  253,   279,
                         307,   337,   371,   408,   449,   494,   544,   598,   658,   724,   796,  876,   963,
                         1060,  1166,  1282,  1411,  1552,  1707,  1878,  2066,  2272,  2499,  2749, 3024,  3327,
                         3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845,  8630,  9493, 10442, 11487,
                         12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
constexpr s32 last_step = std::size(steps) - 1;
constexpr s32 index_moves[8] = {-1, -1, -1, -1, 2, 4, 6, 8};

/// What a code does at a step index.
struct Change {
    s32 difference;
    u32 next;  // the new step index, times 16
};

constexpr auto changes = [] {
    std::array<Change, 16 * std::size(steps)> table{};
    for (s32 index = 0; index <= last_step; ++index) {
        for (s32 code = 0; code < 16; ++code) {
            const s32 step = steps[index];
            const s32 size = step / 8 + (code & 1 ? step / 4 : 0) + (code & 2 ? step / 2 : 0) + (code & 4 ? step : 0);
            const s32 next = std::clamp(index + index_moves[code & 7], 0, last_step);
            table[16 * index + code] = {code & 8 ? -size : size, static_cast<u32>(16 * next)};
        }
    }
    return table;
}();

/// One channel of one block.
struct Lane {
    const u8* codes;
    s16* out;
    s32 sample;
    u32 index;  // of the step, times 16
};

Lane begin_lane(const u8* blocks, u32 channels, u32 number, s16* samples) {
    const u32 block = number / channels, channel = number % channels;
    const u8* const header = blocks + block * channels * adpcm_block_bytes + 4 * channel;
    s16 first;
    std::memcpy(&first, header, 2);
    s16* const out = samples + block * channels * adpcm_frames + channel;
    *out = first;
    return {header + 4 * channels, out, first, 16 * std::min<u32>(header[2], last_step)};
}

template <u32 count>
void decode_lanes(const u8* blocks, u32 channels, u32 first, s16* samples) {
    Lane lanes[count];
    for (u32 i = 0; i < count; ++i) {
        lanes[i] = begin_lane(blocks, channels, first + i, samples);
    }
    constexpr u32 codes_in_word = 8;
    for (u32 frame = 1; frame < adpcm_frames;) {
        u32 codes[count];
        for (u32 i = 0; i < count; ++i) {
            std::memcpy(&codes[i], lanes[i].codes, 4);
            lanes[i].codes += 4 * channels;
        }
        // The last of the 64 codes belongs to a frame that is never played.
        const u32 end = std::min(frame + codes_in_word, adpcm_frames);
        for (; frame < end; ++frame) {
            for (u32 i = 0; i < count; ++i) {
                Lane& lane = lanes[i];
                const Change change = changes[lane.index + (codes[i] & 15)];
                codes[i] >>= 4;
                lane.sample = std::clamp(lane.sample + change.difference, -32768, 32767);
                lane.index = change.next;
                lane.out[frame * channels] = static_cast<s16>(lane.sample);
            }
        }
    }
}

}  // namespace

void adpcm_decode(const u8* blocks, u32 block_count, u32 channels, s16* samples) {
    const u32 lanes = block_count * channels;
    u32 lane = 0;
    for (; lane + 4 <= lanes; lane += 4) {
        decode_lanes<4>(blocks, channels, lane, samples);
    }
    for (; lane + 2 <= lanes; lane += 2) {
        decode_lanes<2>(blocks, channels, lane, samples);
    }
    if (lane < lanes) {
        decode_lanes<1>(blocks, channels, lane, samples);
    }
}

}  // namespace audio
