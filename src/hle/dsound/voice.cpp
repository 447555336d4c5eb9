// Keeps the table of voices and reads what the title tells about their sample data.
#include "hle/dsound/voice.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "kernel/memory.h"

namespace hle {

// Hands out the slots of a fixed voice table. A slot is free while its entry in `objects` is 0,
// and that entry must match the `object` of the voice at the same index. No function here takes
// g_lock, so callers that change voices hold it, as the mixer does while it walks the table.
std::mutex g_lock;
Voice g_voices[max_voices];

// The voices' guest objects once more, side by side: the title asks for voices more often than for anything else.
static u32 objects[max_voices];

static Voice* find_slot(u32 object) {
    const auto found = std::find(std::begin(objects), std::end(objects), object);
    return found == std::end(objects) ? nullptr : &g_voices[found - objects];
}

Voice* new_voice(u32 object_size) {
    Voice* const voice = find_slot(0);
    if (!voice) {
        std::fprintf(stderr, "[DSOUND] out of voices (%d)\n", max_voices);
        return nullptr;
    }
    const u32 object = kernel::heap_allocate(object_size, 16);
    if (!object) {
        return nullptr;
    }
    // Set only now, so a failed allocation leaves the slot free.
    voice->object = objects[voice - g_voices] = object;
    voice->references = 1;
    voice->tag = format_pcm;
    voice->channels = 1;
    voice->bits = 16;
    voice->block_alignment = 2;
    voice->rate = mix_rate;
    voice->packet_limit = 1;
    voice->volume = voice->headroom = 1;
    std::fill_n(voice->bin_gains, mix_bin_count, 1.0f);
    voice->min_distance = 1;
    voice->max_distance = 1e9f;
    return voice;
}

Voice* find_voice(u32 object) {
    // Without this test, 0 would match a free slot.
    return object ? find_slot(object) : nullptr;
}

void free_voice(Voice& voice) {
    kernel::heap_free(voice.owned_data);
    objects[&voice - g_voices] = 0;
    // new_voice sets only what differs from zero and relies on this. break_off has to come
    // earlier, as it does nothing once gains_known is cleared.
    std::memset(static_cast<void*>(&voice), 0, sizeof(voice));
}

void read_format(Voice& voice, const WaveFormat& format) {
    voice.tag = format.tag;
    // At least 1, since frame_count divides by it.
    voice.channels = std::max<u16>(format.channels, 1);
    // A rate of 0 would give playback a step of 0, by which it divides.
    voice.rate = format.rate ? format.rate : mix_rate;
    voice.block_alignment = std::max<u16>(format.block_alignment, 1);
    voice.bits = format.bits;
    // A block decoded under the old format must not be reused at the same address.
    voice.decoded_block = 0;
    if (format.tag != format_pcm && format.tag != format_adpcm) {
        std::fprintf(stderr, "[DSOUND] format tag 0x%X not supported\n", format.tag);
    }
    if (format.tag == format_adpcm && format.channels > audio::adpcm_max_channels) {
        std::fprintf(stderr, "[DSOUND] ADPCM sound of %u channels not supported\n", format.channels);
    }
}

u32 frame_count(const Voice& voice, u32 bytes) {
    // Incomplete blocks or frames don't count: 10 bytes of PCM at 4 per frame give 2.
    return voice.tag == format_adpcm ? bytes / (voice.channels * audio::adpcm_block_bytes) * audio::adpcm_frames
                                     : bytes / voice.block_alignment;
}

SampleData SampleData::in_memory(u32 address, u32 size) {
    const guest::Region* const region = guest::memory_region(address);
    if (!region || region->size != guest::ram_size) {
        return {address, 0};
    }
    // With 0x100 bytes left in the region, a size of 0x400 becomes 0x100.
    return {address, std::min(size, region->size - (address - region->address))};
}

}  // namespace hle
