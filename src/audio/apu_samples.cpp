// Copies a frame's data out of the title's memory and brings it into the mixer's form.
#include "audio/apu_samples.h"

#include <algorithm>
#include <cstring>

#include "audio/adpcm_block.h"

namespace audio {

namespace {

// more_channels has 5 bits, so with the first channel there are 32 at most. The buffers below are
// sized by this.
constexpr u32 max_channels = 32;
constexpr u32 widest_container = 4;
constexpr u32 pages_table_entry = 8;

/// Copies data that may lie in many pages.
void copy_data(const MCPXAPUState& apu, const SampleSource& source, u32 offset, u32 size, u8* out) {
    using Page = u8[guest::page_size];
    // Goes page by page, because neighbouring pages of a buffer may lie far apart in memory. With
    // pages of 4096 bytes, 100 bytes from 4090 on are copied as 6 and then 94.
    for (u32 address = source.address + offset; size > 0;) {
        const u32 in_page = address % guest::page_size;
        const u32 count = std::min(size, guest::page_size - in_page);
        const u32 number = address / guest::page_size;
        // A buffer's page number is an index into the title's table; a stream's address is
        // physical already.
        const u32 page = source.is_buffer ? physical<u32>(apu.registers[PAGES] + pages_table_entry * number)
                                          : number * guest::page_size;
        // Asking for a whole page makes physical() keep all of it inside memory, whatever address
        // the table holds. The copy ends within that page, so it stays inside as well.
        std::memcpy(out, physical<Page>(page & ~(guest::page_size - 1)) + in_page, count);
        out += count;
        address += count;
        size -= count;
    }
}

// Samples may lie at any byte, so they are copied out instead of being read through a cast
// pointer.
template <class T>
T load(const u8* data) {
    T value;
    std::memcpy(&value, data, sizeof(T));
    return value;
}

f32 convert(SampleKind kind, const u8* data) {
    switch (kind) {
        case SampleKind::unsigned_8:
            // Silence is 128: 0 gives -1, 128 gives 0 and 255 gives about 0.992.
            return static_cast<f32>(*data - 128) / 128;
        case SampleKind::signed_16:
            return static_cast<f32>(load<s16>(data)) / 0x8000;
        case SampleKind::signed_24:
            // The shift drops the fourth byte and brings the sign from bit 23 to bit 31: 0x800000
            // becomes 0x80000000, which is -1.
            return static_cast<f32>(static_cast<s32>(load<u32>(data) << 8)) * 0x1p-31f;
        default:
            return static_cast<f32>(load<s32>(data)) * 0x1p-31f;
    }
}

u32 container_size(u32 container) {
    constexpr u32 sizes[] = {1, 2, 2, 4};
    return sizes[container];
}

}  // namespace

// The count must be at least 1, or the block arithmetic below goes wrong, and first + count must
// not pass frame_samples.
void read_samples(const MCPXAPUState& apu, const ApuVoice& voice, const SampleSource& source, u32 position, u32 count,
                  u32 first, VoiceSamples& samples) {
    const u32 channels = voice.more_channels + 1;
    // Channel 0 is read twice for a mono voice or for data with one channel. Channels behind the
    // second are skipped.
    const u32 second_channel = voice.is_stereo && channels > 1 ? 1 : 0;
    if (source.is_adpcm) {
        constexpr u32 max_blocks = 2;  // that a frame reaches into
        u8 blocks[max_blocks * max_channels * adpcm_block_bytes];
        s16 decoded[max_blocks * max_channels * adpcm_frames];
        const u32 first_block = position / adpcm_frames;
        // Counts the blocks from the first sample's to the last one's. With 64 samples to a block,
        // 10 samples from position 60 touch blocks 0 and 1, and reading starts at sample 60 of
        // what was decoded.
        const u32 block_count = (position + count - 1) / adpcm_frames - first_block + 1;
        const u32 block_size = channels * adpcm_block_bytes;
        copy_data(apu, source, first_block * block_size, block_count * block_size, blocks);
        adpcm_decode(blocks, block_count, channels, decoded);
        const s16* sample = decoded + position % adpcm_frames * channels;
        for (u32 i = first; i < first + count; ++i, sample += channels) {
            samples[0][i] = static_cast<f32>(sample[0]) / 0x8000;
            samples[1][i] = static_cast<f32>(sample[second_channel]) / 0x8000;
        }
    } else {
        u8 data[frame_samples * max_channels * widest_container +
                widest_container];  // a kind may be wider than its container
        const u32 sample_size = container_size(voice.container);
        const u32 size = channels * sample_size;
        copy_data(apu, source, position * size, count * size, data);
        // A 32-bit kind in a one-byte container reads 3 bytes beyond its last sample. The zeros
        // give those bytes a defined value.
        std::memset(data + count * size, 0, widest_container);
        const SampleKind kind{voice.sample_kind};
        const u8* sample = data;
        for (u32 i = first; i < first + count; ++i, sample += size) {
            samples[0][i] = convert(kind, sample);
            samples[1][i] = convert(kind, sample + second_channel * sample_size);
        }
    }
}

}  // namespace audio
