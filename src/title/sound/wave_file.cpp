// Walks through the chunks of sound files.
#include "title/sound/wave_file.h"

#include <algorithm>
#include <cstdio>
#include <string_view>

#include "title/files/file_stream.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Turns a sound file into a WaveInfo by stepping from chunk to chunk until the samples are found.
// wave_file_load opens the file, lets wave_file_read_header fill in the format and the place of
// the samples, and then reads them from where that search left the file, so nothing may move the
// file position in between. On failure the record is freed again and the caller gets null.
constexpr u32 file_header_size = 12;

struct Chunk {
    char name[4];
    u32 size;  // of what follows

    bool is(std::string_view other) const { return std::string_view(name, sizeof(name)) == other; }
};

// Reads no more than the record holds, so a longer format chunk cannot run past it; the rest is
// skipped because find_samples seeks by the chunk's own size.
void read_format(Ptr<FileStream> file, const Chunk& chunk, Ptr<WaveInfo> info) {
    const GuestLocal<hle::WaveFormat> format;
    file_stream_read(file, format.ptr(), std::min<u32>(chunk.size, sizeof(*format)));
    wave_file_read_format(info, *format);
}

/// Reads the format and leaves the file at its samples. Returns false when it has none.
bool find_samples(Ptr<FileStream> file, Ptr<WaveInfo> info) {
    const u32 file_size = file_stream_get_size(file);
    const GuestLocal<Chunk> chunk;
    // A chunk of 16 bytes at 12 puts the next one at 12 + 8 + 16 = 36.
    for (u64 place = file_header_size; place + sizeof(Chunk) < file_size; place += sizeof(Chunk) + chunk->size) {
        file_stream_seek(file, static_cast<s32>(place), from_start);
        if (file_stream_read(file, chunk.ptr(), sizeof(Chunk)) != sizeof(Chunk)) {
            return false;
        }
        if (chunk->is("fmt ")) {
            read_format(file, *chunk, info);
        } else if (chunk->is("data")) {
            info->data_offset = static_cast<u32>(place + sizeof(Chunk));
            // A size that reaches past the end is cut: in a file of 1000 bytes with samples at 44,
            // at most 956 remain.
            info->data_size = std::min(chunk->size, file_size - info->data_offset);
            return info->data_size && info->sample_rate;
        }
    }
    return false;
}

/// Loads the samples that `info` tells of.
bool load_samples(Ptr<FileStream> file, Ptr<WaveInfo> info) {
    // Stored before the read, so that wave_file_free can give the memory back when the read comes
    // up short.
    info->data = heap_allocate_uncleared(info->data_size);
    return info->data && file_stream_read(file, info->data, info->data_size) == info->data_size;
}

}  // namespace

GUEST_FUNCTION(sub_00184F40, wave_file_load);
Ptr<WaveInfo> wave_file_load(Ptr<char> file_name) {
    const Ptr<FileStream> file = file_stream_open(file_name);
    if (!file) {
        return nullptr;
    }
    Ptr<WaveInfo> info = wave_file_read_header(file);
    if (info && !load_samples(file, info)) {
        wave_file_free(info);
        info = nullptr;
    }
    file_stream_close(file);
    if (!info) {
        std::fprintf(stderr, "[SOUND] %s holds no sound that can be played\n", file_name.get());
    }
    return info;
}

GUEST_FUNCTION(sub_001850C0, wave_file_read_header);
Ptr<WaveInfo> wave_file_read_header(Ptr<FileStream> file) {
    const Ptr<WaveInfo> info = heap_new<WaveInfo>();
    if (info && !find_samples(file, info)) {
        // Freeing the record alone is enough here, since no samples have been loaded yet.
        heap_free(info);
        return nullptr;
    }
    return info;
}

GUEST_FUNCTION(sub_00184EE0, wave_file_read_format);
void wave_file_read_format(Ptr<WaveInfo> info, const hle::WaveFormat& format) {
    info->format = format.tag == hle::format_pcm;
    info->channel_count = format.channels;
    info->sample_rate = format.rate;
    info->bits_per_sample = format.bits;
}

void wave_file_free(Ptr<WaveInfo> info) {
    if (info) {
        heap_free(info->data);
        heap_free(info);
    }
}

}  // namespace title
