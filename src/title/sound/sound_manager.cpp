// Starts the console's sound, and turns sound files into samples that it can play.
#include "title/sound/sound_manager.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>

#include "hle/dsound/dsound_calls.h"
#include "title/files/data_file_buffer.h"
#include "title/files/file_stream.h"
#include "title/files/resource_loader.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

/// Begin of a record for the console's sound effects; only its address is used.
constexpr Ptr<const u32> sound_effect_parameters{0x21C68C};

/// Loads the program for the console's sound effects.
void load_effects() {
    const GuestLocal<u32> size;
    const Ptr<void> program = file_stream_load_file(Text{0x20F3FC, "effects.bin"}, size);
    const GuestLocal<u32[2]> effects;  // which of the program's effects are the reverbs
    (*effects)[0] = 6;
    (*effects)[1] = 7;
    const GuestLocal<Ptr<void>> description;
    hle::dsound_effects_image_download(*sound_device, program, *size, effects.ptr(), description);
    hle::dsound_set_reverb(*sound_device, Ptr<void>{sound_effect_parameters.address}, 0);
    // The program in memory is needed only for the download.
    heap_free(program);
}

constexpr Array<f32, 2049> sound_curve{0x35AD78};  // nobody reads it

/// Fills the arc sine from -1 to 1, as parts of a quarter turn.
void fill_curve() {
    for (int i = 0; i < sound_curve.size(); ++i) {
        constexpr Number sound_curve_step{0x20F3F8, 0.0009765625};  // 1 / 1024
        constexpr Number half_turn_inverse{0x20F3F4, 0.3183099};    // 1 / pi
        const f32 x = static_cast<f32>(i * sound_curve_step - 1);
        const f64 part = 1 - std::acos(f64{x}) * half_turn_inverse;
        // For x = 0.5 the arc cosine is a third of a half turn, so part is 2/3 and the entry 1/3:
        // 30 of 90 degrees. The clamp keeps rounding from leaving the range.
        sound_curve[i] = static_cast<f32>(std::clamp(part, 0.0, 1.0) * 2 - 1);
    }
}

}  // namespace

constexpr Ptr<s32> sound_manager_start_count{0x35CD8C};
constexpr Ptr<u32> sound_device_id{0x35AC70};

GUEST_FUNCTION(sub_00162DA0, sound_manager_start);
s32 sound_manager_start() {
    // Only the first start sets anything up; later ones just raise the count, which is returned.
    // The lock comes first because creating and destroying samples takes it.
    if (*sound_manager_start_count == 0) {
        *sound_lock = title_lock_create();
        hle::dsound_create(*sound_device_id, *sound_device, nullptr);
        hle::dsound_setup();
        if (*sound_mode == console_sound_mode) {
            load_effects();
            // The factor is in metres per unit, so one unit of the scene counts as a centimetre
            // and 500 units as 5 metres.
            hle::dsound_set_distance_factor(*sound_device, 0.01f, 0);
            hle::dsound_set_rolloff_factor(*sound_device, 1, 0);
            sound_buffer_pool_fill(true);
        }
        fill_curve();
        *sound_listener = {};
        sound_listener->distance_factor = 1;
        playing_voices->first = idle_voices->first = nullptr;
    }
    return ++*sound_manager_start_count;
}

GUEST_FUNCTION(sub_00162CF0, sound_buffer_pool_fill);
// Without make the loop ends at once and nothing is created. The format is only a valid start for
// the buffers: mono with 16 bits is 2 bytes a frame, and 11050 * 2 = 22100 bytes a second.
void sound_buffer_pool_fill(bool make) {
    // Voices set format and data when they take a buffer.
    const GuestLocal<hle::WaveFormat> format({hle::format_pcm, 1, 11050, 22100, 2, 16, 0, 0});
    const hle::SoundBufferDescription description{sizeof(description), hle::sound_is_3d, 0, format, nullptr, 0};
    for (u32 i = 0; make && i < sound_buffer_pool_size; ++i) {
        hle::dsound_buffer_create(*sound_device, description, sound_buffer_pool[i], nullptr);
    }
}

GUEST_REGISTERS(sub_00162C90, sound_buffer_pool_return, ESI);
// The buffers in use fill the front of the pool, and the count marks where the free ones begin. A
// buffer that is not in that front part, such as one already returned, is ignored.
void sound_buffer_pool_return(Ptr<void> buffer) {
    Ptr<void>* const begin = sound_buffer_pool.get();
    Ptr<void>* const end = begin + *sound_buffers_in_use;
    Ptr<void>* const place = std::find(begin, end, buffer);
    if (place == end) {
        return;
    }
    // Swaps with the last one in use, so that no gap is left: with A, B, C in use, returning A
    // gives C, B, A and a count of 2.
    std::swap(*place, end[-1]);
    --*sound_buffers_in_use;
    const GuestLocal<u32> status;
    // Status 1 means that the buffer is still playing. The caller has to have stopped it, as this
    // only waits for the end.
    do {
        hle::dsound_buffer_get_status(buffer, *status);
    } while (*status == 1);
}

GUEST_FUNCTION(sub_00162F30, sound_sample_create);
Ptr<SoundSample> sound_sample_create(Ptr<SoundSampleSource> source) {
    const TitleLockScope lock(*sound_lock);
    // Added in 64 bits, because a size near 4 GB would wrap around to a tiny block that the copy
    // then overruns.
    const u64 whole_size = u64{source->size} + sizeof(SoundSample);
    const Ptr<SoundSample> sample = whole_size <= 0xFFFFFFFF
                                        ? heap_allocate_uncleared(static_cast<u32>(whole_size), 32).as<SoundSample>()
                                        : nullptr;
    if (!sample) {
        return nullptr;
    }
    *sample = {};
    // The data follows the record in the same block, so freeing the sample frees both.
    sample->data = (sample + 1).as<u8>();
    sample->is_compressed = source->flags & SoundSampleSource::compressed;
    sample->size = source->size;
    sample->sample_rate = source->sample_rate;
    std::memcpy(sample->data.get(), guest::host(source->data.address), source->size);

    if (sample->is_compressed) {
        sample->loop_begin = source->loop_begin;
        sample->loop_end = source->loop_end;
    } else if (source->loop_end == 0) {
        // No loop end means the whole sound, rounded up to an even number of bytes: 1001 becomes
        // 1002.
        sample->loop_end = (source->size + 1) & ~1u;
    } else {
        // Turns frames into bytes. With two channels of 16 bits a frame has 32 bits, so frame 100
        // begins at byte 100 * 32 / 8 = 400. Compressed sounds keep the numbers of their source.
        const u32 frame_bits = source->channel_count * source->bits_per_sample;
        sample->loop_begin = source->loop_begin * frame_bits / 8;
        sample->loop_end = source->loop_end * frame_bits / 8;
    }
    return sample;
}

GUEST_FUNCTION(sub_00162FF0, sound_sample_load);
Ptr<SoundSample> sound_sample_load(Ptr<DataFileBuffer> file) {
    DataItemReader reader{file, {}};
    const Ptr<SoundSampleSource> source = reader.take_needed<SoundSampleSource>();
    const DataItem data = reader.take();
    Ptr<SoundSample> sample;
    // The record comes first in the file, then the data. Missing data is accepted only for a sound
    // of size 0.
    if (source && (data.data || source->size == 0)) {
        source->data = data.data.as<u8>();
        // Never copies more than the file holds: if the record says 10000 bytes and 8000 are
        // there, the sample gets 8000.
        source->size = std::min(source->size, data.size);
        sample = sound_sample_create(source);
    } else {
        std::fprintf(stderr, "[SOUND] %s is damaged or cut off\n", resource_name_being_read().c_str());
    }
    // Frees what the reader took, after success and failure alike; the sample has its own copy.
    std::ranges::for_each(reader.blocks, heap_free);
    return sample;
}

GUEST_FUNCTION(sub_00163030, sound_sample_destroy);
// Taking the lock and letting it go waits for whoever holds it at that moment. The memory is freed
// after that, outside the lock.
void sound_sample_destroy(Ptr<SoundSample> sample) {
    { const TitleLockScope until_nobody_uses_it(*sound_lock); }
    heap_free(sample);
}

GUEST_FUNCTION(sub_00163F70, sound_manager_set_mode);
s32 sound_manager_set_mode(s32 mode) {
    // Mode 0 is stored and returned as 1.
    return *sound_mode = mode ? mode : 1;
}

GUEST_FUNCTION(sub_00163D70, sound_listener_set_distance_factor);
void sound_listener_set_distance_factor(f32 factor) {
    sound_listener->distance_factor = factor;
}

GUEST_FUNCTION(sub_00163DA0, sound_listener_set_matrix);
// Only notes the matrix in the shared listener record; no call to the device is made here.
void sound_listener_set_matrix(const Mat4& matrix) {
    sound_listener->matrix = matrix;
}

GUEST_FUNCTION(sub_00163DC0, sound_listener_set_velocity);
void sound_listener_set_velocity(const Vec3& velocity) {
    sound_listener->velocity = velocity;
}

}  // namespace title
