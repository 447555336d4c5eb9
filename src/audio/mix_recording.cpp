// Writes the mix to a WAV file whose header fits its length at any time, since the program may end at any time.
#include "audio/mix_recording.h"

namespace audio {

namespace {

constexpr u32 rate = 48000;
constexpr u32 longest_recording = 180 * rate;  // frames
constexpr u16 format_pcm = 1;
constexpr u16 channels = 2;
constexpr u16 frame_bytes = channels * sizeof(s16);

struct WavHeader {
    char riff[4] = {'R', 'I', 'F', 'F'};
    u32 riff_size;
    char wave[4] = {'W', 'A', 'V', 'E'};
    char format[4] = {'f', 'm', 't', ' '};
    u32 format_size = 16;
    u16 tag = format_pcm;
    u16 channel_count = channels;
    u32 frame_rate = rate;
    u32 bytes_per_second = rate * frame_bytes;
    u16 block_alignment = frame_bytes;
    u16 bits = 16;
    char data[4] = {'d', 'a', 't', 'a'};
    u32 data_size;

    explicit WavHeader(u32 frames) : riff_size(frames * frame_bytes + 36), data_size(frames * frame_bytes) {}
};
static_assert(sizeof(WavHeader) == 44);

}  // namespace

MixRecording::MixRecording(const char* tag, const char* path) : tag_(tag) {
    if (!path || !*path || !(file_ = std::fopen(path, "wb"))) {
        return;
    }
    const WavHeader header(0);
    std::fwrite(&header, sizeof(header), 1, file_);
    std::fprintf(stderr, "[%s] recording the mix to %s\n", tag_, path);
}

MixRecording::~MixRecording() {
    finish();
}

void MixRecording::add(const s16* samples, u32 frames) {
    if (!file_) {
        return;
    }
    std::fwrite(samples, frame_bytes, frames, file_);
    frames_ += frames;
    const WavHeader header(frames_);
    std::rewind(file_);
    std::fwrite(&header, sizeof(header), 1, file_);
    std::fseek(file_, 0, SEEK_END);
    if (frames_ >= longest_recording) {
        finish();
        std::fprintf(stderr, "[%s] mix recording finished\n", tag_);
    }
}

void MixRecording::finish() {
    if (file_) {
        std::fclose(file_);
        file_ = nullptr;
    }
}

}  // namespace audio
