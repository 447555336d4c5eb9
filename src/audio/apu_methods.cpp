// The commands that the title writes to the sound chip's front end.
#include <cstdio>

#include "audio/apu_envelope.h"
#include "audio/apu_voices.h"

namespace audio {

namespace {

// The values are byte offsets in the front end's range of methods, which fe_method gets as they
// are.
enum Method : u32 {
    SET_LIST_INSERTION = 0x120,
    VOICE_ON = 0x124,
    VOICE_OFF = 0x128,
    VOICE_RELEASE = 0x12C,
    VOICE_PAUSE = 0x140,
    SET_SEGMENT_INDEX = 0x190,
    SET_HEADROOMS = 0x200,  // one for each bin
    SET_HRTF_HEADROOM = 0x280,
    SET_HRTF_BINS = 0x2C0,
    SET_CURRENT_VOICE = 0x2F8,
    SET_SEGMENTS_A = 0x320,
    SET_SEGMENTS_B = 0x35C,
    WRITE_SEGMENTS = 0x600,  // words of the table, from the chosen index on
    SET_INPUT_PAGE_INDEX = 0x804,
    SET_INPUT_PAGE = 0x808,
    SET_OUTPUT_PAGE_INDEX = 0x1800,
    SET_OUTPUT_PAGE = 0x1808,
};
constexpr u32 method_size = 4;
// The first offset behind the words of the table; it is also SET_INPUT_PAGE_INDEX, which the
// switch handles before the range is tested.
constexpr u32 end_of_segments = 0x804;
constexpr u32 table_entry_size = 8;

/// Methods that write a word, or some bits of one, of the current voice's record.
struct RecordMethod {
    // The offset is in bytes from the start of the 128-byte record. Bits outside the mask survive
    // a write.
    u32 method;
    u32 offset;
    u32 mask;
};
// The masks guard fields that share a word with the written one. 0x37C sets the pitch and must not
// touch next, or the voice's list would break; 0x3D8 and 0x3DC leave the envelope levels above
// position and end alone.
constexpr RecordMethod record_methods[] = {
    {0x300, 0, ~0u},       {0x304, 4, ~0u},       {0x308, 8, ~0u},          {0x30C, 12, ~0u},
    {0x310, 16, ~0u},      {0x314, 20, ~0u},      {0x318, 24, ~0u},         {0x31C, 28, 0xFFFF},
    {0x360, 96, ~0u},      {0x364, 100, ~0u},     {0x368, 104, ~0u},        {0x36C, 108, ~0u},
    {0x374, 116, ~0u},     {0x378, 120, ~0u},     {0x37C, 124, 0xFFFF0000}, {0x3A0, 32, 0xFFFFFF},
    {0x3A4, 36, 0xFFFFFF}, {0x3D8, 88, 0xFFFFFF}, {0x3DC, 92, 0xFFFFFF},
};

// The result tells whether the method is in the table, not whether anything was written: without a
// valid current voice a known method does nothing and still gives true.
bool write_record(const MCPXAPUState& apu, u32 method, u32 argument) {
    const auto* const found = std::ranges::find(record_methods, method, &RecordMethod::method);
    const u32 voice = apu.registers[CURRENT_VOICE];
    if (found == std::end(record_methods)) {
        return false;
    }
    if (voice < voice_count) {
        u32& word = reinterpret_cast<u32*>(&voice_record(apu, voice))[found->offset / 4];
        // With the mask 0xFFFF0000, a word of 0x12340005 and an argument of 0x56789ABC become
        // 0x56780005.
        word = (word & ~found->mask) | (argument & found->mask);
    }
    return true;
}

// The low byte is the number of segments and the rest is the first one's index: 0x1203 means 3
// segments from 0x12 on.
void set_segment_list(MCPXAPUState& apu, u32 list, u32 argument) {
    const u32 voice = apu.registers[CURRENT_VOICE];
    if (voice < voice_count) {
        apu.voices[voice].lists[list] = {argument >> 8, argument & 0xFF};
    }
}

/// Whether a voice is in a list, from one of its voices on.
bool is_listed(const MCPXAPUState& apu, u32 voice, u32 first) {
    // The links lie in the title's memory and may form a ring, so the walk stops after 256 steps.
    // An index of 256 or more, such as no_voice, ends the list.
    for (u32 i = 0; i < voice_count && first < voice_count; ++i, first = voice_record(apu, first).next) {
        if (first == voice) {
            return true;
        }
    }
    return false;
}

/// Puts a voice where the title said. A voice that is there already stays: linked twice, it would lead to itself.
void insert_into_list(MCPXAPUState& apu, u32 voice) {
    const u32 place = apu.registers[LIST_INSERTION];
    // 0x20005 chooses the top of list 2, and its low half is ignored; 0x00005 means behind voice
    // 5.
    const u32 list = place >> 16 & 3;
    ApuVoice& record = voice_record(apu, voice);
    if (list > 0) {
        // Registers are indexed by byte offset, so list 2 has its top at 0x2054 + 12 = 0x2060.
        u32& top = apu.registers[LISTS + (list - 1) * list_registers];
        if (!is_listed(apu, voice, top)) {
            // The old top must be linked before it is overwritten, or the rest of the list would
            // be lost.
            record.next = top;
            top = voice;
        }
    } else if (const u32 before = place & 0xFFFF; before < voice_count && !is_listed(apu, voice, before)) {
        // Here too the new voice takes over the link first. The search began at the voice before
        // it, so a voice can't be put behind itself either.
        record.next = voice_record(apu, before).next;
        voice_record(apu, before).next = voice;
    }
}

void turn_on(MCPXAPUState& apu, u32 voice, u32 argument) {
    insert_into_list(apu, voice);
    VoiceMemory& memory = apu.voices[voice];
    // Playback restarts at the first segment of list 0. The segment lists themselves stay, since
    // the title may have filled them before this command.
    memory.list = memory.segment = 0;
    memory.filters[0] = memory.filters[1] = {};
    memory.has_played = false;

    ApuVoice& record = voice_record(apu, voice);
    record.position = 0;
    // The bit fields are 4 bits wide and drop what is above them. 0x21000005 turns on voice 5 with
    // its volume in attack (2) and its pitch in delay (1). The phases have to be set before the
    // counters, which depend on them.
    record.pitch_phase = argument >> 24;
    record.volume_phase = argument >> 28;
    record.pitch_counter = first_envelope_count(record.pitch_times, record.pitch_phase, record.pitch_counter);
    record.volume_counter = first_envelope_count(record.volume_times, record.volume_phase, record.volume_counter);
    record.is_active = 1;
    ++apu.voices_started;
}

// The levels are left alone, as the fade starts from them. The times have 12 bits, so the largest
// count is 16 * 4095 = 65520, which still fits the 16-bit counters.
void release(ApuVoice& record) {
    record.volume_phase = record.pitch_phase = envelope_release;
    record.volume_counter = frames_per_envelope_time * record.volume_release;
    record.pitch_counter = frames_per_envelope_time * record.pitch_release;
}

void control_voice(MCPXAPUState& apu, u32 method, u32 argument) {
    const u32 voice = argument & 0xFFFF;
    if (apu_is_traced()) {
        std::fprintf(stderr, "[APU] method %04X arg %08X\n", method, argument);
    }
    // The trace above also shows commands for voices that don't exist; they end here, before a
    // record is touched.
    if (voice >= voice_count) {
        return;
    }
    if (method == VOICE_ON) {
        turn_on(apu, voice, argument);
    } else if (method == VOICE_OFF) {
        voice_off(apu, voice);
    } else if (method == VOICE_RELEASE) {
        release(voice_record(apu, voice));
    } else {
        // The field is one bit wide and keeps bit 18 alone: 0x40005 pauses voice 5 and 0x00005
        // lets it go on.
        voice_record(apu, voice).is_paused = argument >> 18;
    }
}

/// The title waits for no answer: the front end itself waits until the title has dealt with the voice.
void report_idle_voice(MCPXAPUState& apu) {
    constexpr u32 is_enabled = 0x8000;
    if (apu.registers[IDLE_TRAP] & is_enabled) {
        // These bits include some of FECTL_MODE, so the front end counts as waiting from here on.
        // The flag beside it announces that the interrupt line has to be worked out again.
        apu.registers[FECTL] |= FECTL_IDLE_VOICE;
        apu.has_interrupt_news = true;
    }
}

void write_page(u32 table, u32 index, u32 address) {
    // Only the first word of the 8-byte entry is written, with the address rounded down to the
    // start of its page.
    physical<u32>(table + table_entry_size * index) = address & ~(guest::page_size - 1);
}

}  // namespace

void fe_method(MCPXAPUState& apu, u32 method, u32 argument) {
    // Noted before the method is looked at, so methods that nothing below handles are kept and
    // counted too.
    apu.registers[LAST_METHOD] = method;
    apu.registers[LAST_ARGUMENT] = argument;
    ++apu.methods;
    switch (method) {
        case SET_LIST_INSERTION:
            apu.registers[LIST_INSERTION] = argument;
            return;
        case VOICE_ON:
        case VOICE_OFF:
        case VOICE_RELEASE:
        case VOICE_PAUSE:
            return control_voice(apu, method, argument);
        case SET_SEGMENT_INDEX:
            apu.segment = argument;
            return;
        case SET_HRTF_HEADROOM:
            apu.hrtf_headroom = argument & 7;
            return;
        case SET_HRTF_BINS:
            for (u32 i = 0; i < apu.hrtf_bins.size(); ++i) {
                // One bin for each byte, of which 5 bits count: 0x03020100 gives the bins 0, 1, 2
                // and 3.
                apu.hrtf_bins[i] = argument >> 8 * i & 31;
            }
            return;
        case SET_CURRENT_VOICE:
            apu.registers[CURRENT_VOICE] = argument;
            return;
        case SET_SEGMENTS_A:
            return set_segment_list(apu, 0, argument);
        case SET_SEGMENTS_B:
            return set_segment_list(apu, 1, argument);
        case SET_INPUT_PAGE_INDEX:
            apu.input_page = argument;
            return;
        case SET_INPUT_PAGE:
            return write_page(apu.registers[PAGES], apu.input_page, argument);
        case SET_OUTPUT_PAGE_INDEX:
            apu.output_page = argument;
            return;
        case SET_OUTPUT_PAGE:
            return write_page(apu.registers[PAGES], apu.output_page, argument);
        case method_idle_voice:
            return report_idle_voice(apu);
        default:
            break;
    }
    // The subtraction is unsigned, so a method below 0x200 wraps to a huge bin and fails the test.
    // 0x204 is bin 1, and a headroom of 7 stands for a division by 128.
    if (const u32 bin = (method - SET_HEADROOMS) / method_size; method % method_size == 0 && bin < bin_count) {
        apu.headrooms[bin] = argument & 7;
    } else if (method >= WRITE_SEGMENTS && method < end_of_segments) {
        // The method's distance from 0x600 is added in bytes: with segment 2, method 0x604 writes
        // 20 bytes into the table, the second word of entry 2.
        physical<u32>(apu.registers[SEGMENTS] + table_entry_size * apu.segment + method - WRITE_SEGMENTS) = argument;
    } else {
        write_record(apu, method, argument);
    }
}

u32 mcpx_apu_vp_read(u32 offset) {
    constexpr u32 free_space = 0x10;  // for more methods: always the same, since none has to wait
    return offset == free_space ? 0x80 : 0;
}

}  // namespace audio
