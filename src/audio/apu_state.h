// What the parts of the console's sound chip (APU) share: its registers, what it remembers, and the records that the
// title keeps for it in its memory.
#pragma once

#include <algorithm>
#include <array>
#include <cstdlib>

#include "guest/memory.h"
#include "guest/types.h"
#include "platform/switches.h"

namespace audio {

inline constexpr u32 chip_rate = 48000;   // samples a second
inline constexpr u32 frame_samples = 32;  // that the chip makes at a time
inline constexpr u32 voice_count = 256;
inline constexpr u32 hrtf_voice_count = 64;  // the first ones: their first four outputs are for 3-D sound
inline constexpr u32 voice_outputs = 8;
inline constexpr u32 bin_count = 32;      // in which voices are mixed
inline constexpr u32 monitor_frames = 8;  // that go to the loudspeakers together
inline constexpr u32 no_voice = 0xFFFF;

using MixBins = std::array<std::array<f32, frame_samples>, bin_count>;

struct StereoSample {
    s16 left, right;
};

/// Registers that mean something to the chip, by their byte offsets. All others only keep what is written.
enum ApuRegister : u32 {
    ISTS = 0x1000,   // interrupt status; writing a 1 clears the bit
    IEN = 0x1004,    // interrupts that are enabled; bit 0: any
    FECTL = 0x1100,  // front end; its mode is not 0 while it waits for the title
    CURRENT_VOICE = 0x1110,
    LIST_INSERTION = 0x1118,  // bits 0-15: a voice; bits 16-17: 0 after that voice, else at the top of list 1 to 3
    NOTIFIERS = 0x115C,
    LAST_METHOD = 0x1300,
    LAST_ARGUMENT = 0x1304,
    MEMORY_ADDRESS = 0x1324,
    MEMORY_DATA = 0x1334,  // what is written here goes to MEMORY_ADDRESS
    IDLE_TRAP = 0x1504,    // bit 15: idle voices in the lists are reported
    SECTL = 0x2000,        // the sound engine; bits 3-4 are not 0 while it runs
    SAMPLE_CLOCK = 0x200C,
    VOICES = 0x202C,
    PAGES = 0x2030,     // of buffers: entries of 8 bytes that begin with a page's address
    SEGMENTS = 0x2034,  // of streams
    LISTS = 0x2054,     // 2-D, 3-D and multipass voices: the top, the current and the next voice of each
};
inline constexpr u32 list_count = 3;
inline constexpr u32 list_registers = 12;  // bytes
inline constexpr u32 register_space = 0x20000;

enum InterruptStatus : u32 { ISTS_ANY = 0x01, ISTS_FRONT_END = 0x10, ISTS_NOTIFIER = 0x60 };
enum FrontEndMode : u32 { FECTL_MODE = 0xE0, FECTL_HALTED = 0x80, FECTL_IDLE_VOICE = 0xFE0 };
inline constexpr u32 SECTL_RUNS = 0x18;

enum EnvelopePhase : u32 {
    envelope_off,
    envelope_delay,
    envelope_attack,
    envelope_hold,
    envelope_decay,
    envelope_sustain,
    envelope_release,
    envelope_force_release
};

struct EnvelopeTimes {
    u32 attack : 12, delay : 12, : 8;
    u32 decay : 12, hold : 12, sustain : 8;  // sustain is a level
};

enum class SampleKind : u32 { unsigned_8, signed_16, signed_24, signed_32 };
enum class Container : u32 { one_byte, two_bytes, adpcm, four_bytes };

/// A voice as the title describes it.
struct ApuVoice {
    u32 bin_0 : 5, bin_1 : 5, bin_2 : 5, : 1, bin_3 : 5, bin_4 : 5, bin_5 : 5, : 1;
    u32 bin_6 : 5, bin_7 : 5, : 6;
    u32 more_channels : 5;  // in the data, besides the first; of a multipass voice: the bin that it plays
    u32 is_multipass : 1, : 1;
    u32 keeps_stream : 1;  // when nothing is queued
    u32 is_stream : 1, loops : 1;
    u32 clears_bin : 1;  // of a multipass voice, when it has been played
    u32 is_stereo : 1, sample_kind : 2, container : 2;
    EnvelopeTimes volume_times, pitch_times;
    u32 pitch_release : 12, : 4, filter_mode : 2, : 14;
    u32 hrtf_entry : 16, : 16;
    u32 buffer : 24, : 8;  // its address in the buffers' own pages
    u32 loop_start : 24, : 8;
    u32 unknown_28[3];
    u32 volume_counter : 16, pitch_counter : 16;
    u32 unknown_38[7];
    u32 : 18, is_paused : 1, : 1, is_new : 1, is_active : 1, : 2, pitch_phase : 4, volume_phase : 4;
    u32 position : 24, volume_level : 8;
    u32 end : 24, pitch_level : 8;  // end: the last sample
    struct {
        u32 part_6 : 4, even : 12, part_7 : 4, odd : 12;
    } attenuations[3];  // of outputs 0 to 5; those of outputs 6 and 7 are spread over all three
    u32 volume_release : 12, : 20;
    u32 unknown_70;
    struct {
        s16 cutoff;
        u16 resonance;
    } filters[2];
    u32 next : 16;  // voice in its list
    u32 pitch : 16;
};
static_assert(sizeof(ApuVoice) == 128);

/// A part of a stream's data.
struct StreamSegment {
    u32 address;
    u32 length : 16, container : 2, : 14;  // length in samples
};
static_assert(sizeof(StreamSegment) == 8);

/// Segments that follow each other in the table.
struct SegmentList {
    u32 first;
    u32 count;
};

/// What the chip itself knows of a voice.
struct VoiceMemory {
    SegmentList lists[2];  // of a stream: one plays while the title fills the other
    u32 list = 0;          // that plays
    u32 segment = 0;       // of that list
    struct {
        f32 low, band;
    } filters[2];
    std::array<f32, voice_outputs> gains;  // at the end of the frame before
    bool has_played = false;               // since it was turned on
};

struct MCPXAPUState {
    std::array<u32, register_space> registers{};  // by byte offset: each offset is a whole register of its own

    std::array<VoiceMemory, voice_count> voices{};
    u32 segment = 0, input_page = 0, output_page = 0;  // which entries of the tables the title writes
    std::array<u8, bin_count> headrooms{};             // powers of 2 by which the bins' input is divided
    u8 hrtf_headroom = 0;
    std::array<u8, 4> hrtf_bins{};

    bool is_parked = true;            // until the title starts the chip
    bool has_interrupt_news = false;  // the status has changed since the line was set
    bool interrupt_line = false;
    std::array<std::array<StereoSample, frame_samples>, monitor_frames> monitor{};
    u32 frame = 0;

    // For the trace
    u32 pipeline_frames = 0, methods = 0, voices_started = 0, voice_frames = 0, notifications = 0;
    u32 interrupts_raised = 0, interrupts_delivered = 0, interrupts_unheard = 0;
};

/// Whether the developer wants to see what the title does with the chip.
inline bool apu_is_traced() {
    static const bool is_traced = platform::is_switched_on("RECOMP_APU_TRACE");
    return is_traced;
}

/// An object at a physical address of the console's memory; whatever the title says, it lies inside.
template <class T>
T& physical(u32 address) {
    constexpr u32 last = guest::ram_size - static_cast<u32>(sizeof(T));
    return *guest::host<T>(std::min(address % guest::ram_size, last));
}

}  // namespace audio
