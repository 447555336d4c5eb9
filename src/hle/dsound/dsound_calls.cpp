// Binds the game's sound library to the host's voices.
#include "hle/dsound/dsound_calls.h"

#include <algorithm>
#include <bit>
#include <cstdio>

#include "hle/dsound/sound_output.h"
#include "hle/dsound/sound_trace.h"
#include "hle/dsound/stream_packets.h"
#include "hle/dsound/voice_loudness.h"
#include "hle/dsound/voice_mixer.h"
#include "hle/extras.h"
#include "kernel/memory.h"

namespace hle {

namespace {

// Each call on a buffer or stream goes through call_voice, which takes g_lock, finds the Voice
// that belongs to the guest object's address and runs a small function on it. That function
// changes fields of the Voice, and calls break_off first where sound already under way must not go
// on with old data or an old position. Buffers play one block of data with a region and a
// position, while streams take packets and report back through callbacks. Those callbacks run only
// after the lock is released, so the functions that flush a stream note the fact in a local
// variable and act on it afterwards.
constexpr u32 device_size = 64;
constexpr u32 buffer_size = 64;
constexpr u32 stream_size = 128;
constexpr u32 effects_descriptor_size = 1024;

// The title calls a stream through these tables of methods in its image.
constexpr u32 stream_methods = 0x0020F098;
constexpr u32 stream_base_methods = 0x0020F08C;

u32 g_ds = 0;  // the device's guest object; guarded by g_lock

/// Runs a call on a live buffer or stream, under the lock, and logs it.
template <class Call>
u32 call_voice(Ptr<void> object, bool is_stream, Call call) {
    const std::lock_guard lock(g_lock);
    Voice* const voice = find_voice(object.address);
    // An unknown address fails here, and so does a buffer call on a stream or the reverse. The
    // call does not run then, so outputs that it would write stay as they were.
    if (!voice || voice->is_stream != is_stream) {
        return sound_failed;
    }
    // A call that returns nothing counts as successful. One that returns a value decides the
    // result itself, be it a status or a count of references.
    if constexpr (std::is_void_v<decltype(call(*voice))>) {
        call(*voice);
        return sound_done;
    } else {
        return call(*voice);
    }
}

// Logs after call_voice has given the lock back, and logs failed calls too. The arguments serve
// the log alone; the call has its own captures.
template <class Call>
u32 call_buffer(const char* method, Ptr<void> buffer, u32 argument_1, u32 argument_2, Call call) {
    const u32 result = call_voice(buffer, false, call);
    if (trace_on()) {
        std::fprintf(stderr, "[DSOUND] Buffer_%s(%08X, %08X, %08X) = %08X\n", method, buffer.address, argument_1,
                     argument_2, result);
    }
    return result;
}

template <class Call>
u32 call_stream(const char* method, Ptr<void> stream, u32 argument, Call call) {
    const u32 result = call_voice(stream, true, call);
    if (trace_on()) {
        std::fprintf(stderr, "[DSOUND] Stream_%s(%08X, %08X) = %08X\n", method, stream.address, argument, result);
    }
    return result;
}

/// For settings that the mixer has no use for.
void accept(Voice&) {}

// Headroom is a reduction, so it becomes a negative level: 600 gives gain_of_level(-600). Values
// above 9999 are silent. The limit also keeps huge values from the cast, where 0xFFFFFFFF would
// turn into a level of +1.
f32 gain_of_headroom(u32 headroom) {
    return headroom <= 9999 ? gain_of_level(-static_cast<s32>(headroom)) : 0;
}

// Replaces the whole routing. A null pointer or a null list leaves the voice with no bins at all.
void set_mix_bins(Voice& voice, Ptr<MixBins> mix_bins) {
    voice.bin_count = 0;
    if (!mix_bins || !mix_bins->bins) {
        return;
    }
    // The title's count is cut to the room in the voice, and later entries are ignored.
    voice.bin_count = static_cast<u8>(std::min(mix_bins->count, max_voice_bins));
    for (u32 i = 0; i < voice.bin_count; ++i) {
        const MixBin& bin = mix_bins->bins[i];
        // The remainder keeps the number a valid index. Gains are stored by bin number and not by
        // place in the list, so if a bin is named twice, the later level holds for both entries.
        voice.bins[i] = bin.bin % mix_bin_count;
        voice.bin_gains[voice.bins[i]] = gain_of_level(bin.level);
    }
}

/// What buffers and streams are created with alike.
void set_up(Voice& voice, u32 flags, Ptr<WaveFormat> format, Ptr<MixBins> mix_bins) {
    constexpr u32 usual_headroom = 600;
    if (format) {
        read_format(voice, *format);
    }
    set_mix_bins(voice, mix_bins);
    // The flag gives full gain; otherwise the usual 600 applies until dsound_stream_set_headroom
    // changes it for a stream.
    voice.headroom = flags & sound_has_no_headroom ? 1 : gain_of_headroom(usual_headroom);
}

/// Whether a loop over these bytes would bring the voice back from behind them.
bool is_behind(const Voice& voice, u32 start, u32 length) {
    // Bytes become frames and then a position, because voice.position is not counted in bytes. An
    // empty region never counts as passed.
    return length && voice.position >= position_of_frame(frame_count(voice, start + length));
}

void set_region(Voice& voice, u32 start, u32 length) {
    // Checked against the new region before it is stored: a looping voice already past the new end
    // would have to jump back, so its running sound is broken off first.
    if (voice.looping && is_behind(voice, start, length)) {
        break_off(voice);
    }
    voice.region_start = start;
    voice.region_length = length;
}

/// Gives the voice a block of its own for sample data; false when there is no memory.
bool allocate_data(Voice& voice, u32 size) {
    // Overwrites owned_data without freeing it, so a caller must have given up an earlier block.
    // When memory runs out, address and size are both 0, and the voice has no data.
    voice.owned_data = kernel::heap_allocate(size, 16);
    voice.data = {voice.owned_data, voice.owned_data ? size : 0};
    return voice.owned_data != 0;
}

void free_object(Voice& voice) {
    // The address is copied first, because the Voice must not be read after free_voice.
    const u32 object = voice.object;
    break_off(voice);
    free_voice(voice);
    kernel::heap_free(object);
}

}  // namespace

// ---- Device ----

GUEST_STDCALL(sub_001A89A2, dsound_create);
// There is one device object for all callers. It is allocated by the first call, and later calls
// return the same address. If the allocation fails, g_ds stays 0 and the next call tries again.
u32 dsound_create(u32, Ptr<void>& device_out, Ptr<void>) {
    start_mixer();
    const std::lock_guard lock(g_lock);
    if (!g_ds) {
        g_ds = kernel::heap_allocate(device_size, 16);
    }
    device_out = Ptr<void>{g_ds};
    if (trace_on()) {
        std::fprintf(stderr, "[DSOUND] DirectSoundCreate -> %08X\n", g_ds);
    }
    return g_ds ? sound_done : sound_failed;
}

GUEST_STDCALL(sub_001A5FD6, dsound_setup);
u32 dsound_setup() {
    return sound_done;
}

GUEST_STDCALL(sub_001A5FAA, dsound_device_release);
// Keeps the device object, since g_ds is shared by everyone who called dsound_create and no
// references are counted.
u32 dsound_device_release(Ptr<void>) {
    return sound_done;
}

GUEST_STDCALL(sub_001A5FF5, dsound_library_set_option);
u32 dsound_library_set_option(u32) {
    return sound_done;
}

GUEST_STDCALL(sub_001A6DF2, dsound_device_query);
u32 dsound_device_query(Ptr<void>) {
    return sound_done;
}

GUEST_STDCALL(sub_001A844A, dsound_device_settings_commit);
// Has nothing to commit: the setters in this file change their values at once, whatever their
// `apply` argument says.
u32 dsound_device_settings_commit(Ptr<void>) {
    return sound_done;
}

GUEST_STDCALL(sub_001A8794, dsound_set_distance_factor);
u32 dsound_set_distance_factor(Ptr<void>, f32 factor, u32) {
    const std::lock_guard lock(g_lock);
    // Zero, negative values and NaN all fail the comparison and become 1.
    g_distance_factor = factor > 0 ? factor : 1;
    return sound_done;
}

GUEST_STDCALL(sub_001A87B8, dsound_set_rolloff_factor);
u32 dsound_set_rolloff_factor(Ptr<void>, f32 factor, u32) {
    const std::lock_guard lock(g_lock);
    // Unlike the distance factor, 0 is kept here; negative values and NaN become 1.
    g_rolloff_factor = factor >= 0 ? factor : 1;
    return sound_done;
}

GUEST_STDCALL(sub_001A87DC, dsound_set_reverb);
u32 dsound_set_reverb(Ptr<void>, Ptr<void>, u32) {
    return sound_done;
}

GUEST_STDCALL(sub_001A6DCB, dsound_effects_image_download);
// The effects image is not used. A title that asks for a descriptor gets a newly allocated block
// of 1,024 bytes, and the call reports success.
u32 dsound_effects_image_download(Ptr<void>, Ptr<void>, u32 size, Ptr<void>, Ptr<Ptr<void>> descriptor_out) {
    if (descriptor_out) {
        *descriptor_out = Ptr<void>{kernel::heap_allocate(effects_descriptor_size, 16)};
    }
    if (trace_on()) {
        std::fprintf(stderr, "[DSOUND] DownloadEffectsImage(%u bytes): not reproduced\n", size);
    }
    return sound_done;
}

GUEST_STDCALL(sub_001A6EE1, dsound_callbacks_run);
u32 dsound_callbacks_run() {
    // Called without g_lock, because a callback is the title's code and may call functions here
    // that take the lock themselves.
    run_callbacks();
    return sound_done;
}

GUEST_STDCALL(sub_001A6074, dsound_adpcm_format_build);
// The third value is the byte rate. Dividing first counts only whole blocks per second; a rest of
// `rate` that does not fill a block is dropped.
void dsound_adpcm_format_build(u32 channels, u32 rate, WaveFormat& format) {
    const u32 block_size = channels * audio::adpcm_block_bytes;
    format = {format_adpcm,
              static_cast<u16>(channels),
              rate,
              rate / audio::adpcm_frames * block_size,
              static_cast<u16>(block_size),
              4,
              2,
              audio::adpcm_frames};
}

// ---- Buffers ----

GUEST_STDCALL(sub_001A8770, dsound_buffer_create);
// On failure buffer_out is not written. With a data size of 0 no block is allocated, and the title
// supplies the data later through dsound_buffer_set_data.
u32 dsound_buffer_create(Ptr<void>, const SoundBufferDescription& description, Ptr<void>& buffer_out, Ptr<void>) {
    start_mixer();
    const std::lock_guard lock(g_lock);
    Voice* const voice = new_voice(buffer_size);
    if (!voice) {
        return sound_failed;
    }
    set_up(*voice, description.flags, description.format, description.mix_bins);
    voice->is_3d = description.flags & sound_is_3d;
    // The voice and its guest object exist by now, so a failed allocation has to undo both.
    if (description.data_size && !allocate_data(*voice, description.data_size)) {
        free_object(*voice);
        return sound_failed;
    }
    buffer_out = Ptr<void>{voice->object};
    if (trace_on()) {
        std::fprintf(stderr, "[DSOUND] CreateSoundBuffer flags=%X bytes=%u tag=%X ch=%u rate=%u -> %08X\n",
                     description.flags, description.data_size, voice->tag, voice->channels, voice->rate, voice->object);
    }
    return sound_done;
}

GUEST_STDCALL(sub_001A5FC0, dsound_buffer_release);
// Returns the references left and not a status. The last one frees voice and guest object while
// the lock is still held, so no other call can find the voice in between.
u32 dsound_buffer_release(Ptr<void> buffer) {
    return call_buffer("Release", buffer, 0, 0, [](Voice& voice) -> u32 {
        if (--voice.references > 0) {
            return static_cast<u32>(voice.references);
        }
        free_object(voice);
        return 0;
    });
}

GUEST_STDCALL(sub_001A7F37, dsound_buffer_set_format);
u32 dsound_buffer_set_format(Ptr<void> buffer, Ptr<WaveFormat> format) {
    return call_buffer("SetFormat", buffer, format.address, 0, [&](Voice& voice) {
        // What was decoded so far belongs to the old format, so the sound is broken off and
        // decoded_block reset before the format changes. A null format does this much and keeps
        // the old one.
        break_off(voice);
        voice.decoded_block = 0;
        if (format) {
            read_format(voice, *format);
        }
    });
}

GUEST_STDCALL(sub_001A7F53, dsound_buffer_set_data);
u32 dsound_buffer_set_data(Ptr<void> buffer, Ptr<void> data, u32 size) {
    return call_buffer("SetBufferData", buffer, data.address, size, [&](Voice& voice) -> u32 {
        const SampleData readable = SampleData::in_memory(data.address, size);
        // Setting the same data again changes nothing: a playing buffer goes on, and position and
        // region survive.
        if (readable.address == voice.data.address && readable.size == voice.data.size) {
            return sound_done;
        }
        // Must come before the block is freed below, as the running sound may still use it.
        break_off(voice);
        voice.position = 0;
        voice.decoded_block = 0;
        // A title may hand back the very block that the voice owns, which must then stay. In the
        // other case the exchange sets owned_data to 0, so the block cannot be freed twice.
        if (voice.owned_data != data.address) {
            kernel::heap_free(std::exchange(voice.owned_data, 0));
        }
        voice.data = readable;
        // Read from left to right: given data is enough, a size of 0 needs none, and only a null
        // address with a size allocates a block of the voice's own.
        const bool has_data = data || !size || allocate_data(voice, size);
        voice.region_start = 0;
        // Taken from voice.data and not from `size`, since allocate_data may just have replaced it
        // or left it empty.
        voice.region_length = voice.data.size;
        return has_data ? sound_done : sound_failed;
    });
}

GUEST_STDCALL(sub_001A6E26, dsound_buffer_play);
// Without from_start the voice goes on from its present position, so a buffer resumes where it was
// stopped. Each call also sets looping anew, and a call without that flag ends an earlier loop.
u32 dsound_buffer_play(Ptr<void> buffer, u32, u32, u32 flags) {
    constexpr u32 in_a_loop = 1, from_start = 2;
    return call_buffer("Play", buffer, flags, 0, [&](Voice& voice) {
        // The position is about to jump if the start is asked for, or if a loop begins on a voice
        // that is already past its region.
        const bool jumps =
            flags & from_start || (flags & in_a_loop && is_behind(voice, voice.region_start, voice.region_length));
        if (jumps) {
            break_off(voice);
        }
        voice.playing = true;
        voice.looping = flags & in_a_loop;
        if (flags & from_start) {
            voice.position = 0;
        }
    });
}

GUEST_STDCALL(sub_001A6E4A, dsound_buffer_stop);
// Leaves position and looping as they are, so that a later Play can resume.
u32 dsound_buffer_stop(Ptr<void> buffer) {
    return call_buffer("Stop", buffer, 0, 0, [](Voice& voice) {
        break_off(voice);  // at once, since the title may need the data's memory now
        voice.playing = false;
    });
}

GUEST_STDCALL(sub_001A6E82, dsound_buffer_get_status);
u32 dsound_buffer_get_status(Ptr<void> buffer, u32& status) {
    constexpr u32 playing = 1, looping = 4;
    // Gives 1 when playing, 1 | 4 = 5 when playing in a loop, and 0 when stopped, even if looping
    // is still set from before.
    return call_buffer("GetStatus", buffer, guest::address_of(&status), 0,
                       [&](Voice& voice) { status = voice.playing ? playing | (voice.looping ? looping : 0) : 0; });
}

GUEST_STDCALL(sub_001A6E9E, dsound_buffer_set_play_offset);
// The title counts in bytes, so the offset goes through frames to reach the voice's own unit.
u32 dsound_buffer_set_play_offset(Ptr<void> buffer, u32 offset) {
    return call_buffer("SetCurrentPosition", buffer, offset, 0, [&](Voice& voice) {
        break_off(voice);
        voice.position = position_of_frame(frame_count(voice, offset));
    });
}

GUEST_STDCALL(sub_001A6E62, dsound_buffer_set_loop_region);
u32 dsound_buffer_set_loop_region(Ptr<void> buffer, u32 start, u32 length) {
    return call_buffer("SetLoopRegion", buffer, start, length, [&](Voice& voice) {
        // The first test guards the subtraction in the second from wrapping, which adding start
        // and length would risk. With 1,000 bytes, start 900 and length 200 fail because 200 >
        // 100.
        if (start > voice.data.size || length > voice.data.size - start) {
            return sound_invalid_region;
        }
        // A length of 0 means all the rest: start 900 of 1,000 gives a region of 100 bytes.
        set_region(voice, start, length ? length : voice.data.size - start);
        return sound_done;
    });
}

GUEST_STDCALL(sub_001A7945, dsound_buffer_set_play_region);
u32 dsound_buffer_set_play_region(Ptr<void> buffer, u32 start, u32 length) {
    return call_buffer("SetPlayRegion", buffer, start, length, [&](Voice& voice) {
        if (start > voice.data.size) {
            return sound_invalid_region;
        }
        const u32 rest = voice.data.size - start;
        // Shortens where dsound_buffer_set_loop_region refuses: start 900 and length 200 of 1,000
        // bytes give 100. A length of 0 also means the rest.
        set_region(voice, start, length && length <= rest ? length : rest);
        return sound_done;
    });
}

GUEST_STDCALL(sub_001A77EF, dsound_buffer_set_frequency);
u32 dsound_buffer_set_frequency(Ptr<void> buffer, u32 hertz) {
    return call_buffer("SetFrequency", buffer, hertz, 0, [&](Voice& voice) { voice.frequency = hertz; });
}

GUEST_STDCALL(sub_001A6E0A, dsound_buffer_set_volume);
u32 dsound_buffer_set_volume(Ptr<void> buffer, s32 level) {
    return call_buffer("SetVolume", buffer, static_cast<u32>(level), 0,
                       [&](Voice& voice) { voice.volume = gain_of_level(level); });
}

GUEST_STDCALL(sub_001A780B, dsound_buffer_set_mix_bins);
u32 dsound_buffer_set_mix_bins(Ptr<void> buffer, Ptr<MixBins> mix_bins) {
    return call_buffer("SetMixBins", buffer, mix_bins.address, 0, [&](Voice& voice) { set_mix_bins(voice, mix_bins); });
}

GUEST_STDCALL(sub_001A786F, dsound_buffer_set_position);
u32 dsound_buffer_set_position(Ptr<void> buffer, f32 x, f32 y, f32 z, u32) {
    // The log line has room for two arguments, so x and y go in as their bit patterns and z is
    // left out.
    return call_buffer("SetPosition", buffer, std::bit_cast<u32>(x), std::bit_cast<u32>(y), [&](Voice& voice) {
        voice.x = x, voice.y = y, voice.z = z;
        trace_position(voice);
    });
}

GUEST_STDCALL(sub_001A784B, dsound_buffer_set_min_distance);
u32 dsound_buffer_set_min_distance(Ptr<void> buffer, f32 distance, u32 apply) {
    return call_buffer("SetMinDistance", buffer, std::bit_cast<u32>(distance), apply,
                       [&](Voice& voice) { voice.min_distance = distance; });
}

GUEST_STDCALL(sub_001A7827, dsound_buffer_set_max_distance);
u32 dsound_buffer_set_max_distance(Ptr<void> buffer, f32 distance, u32 apply) {
    return call_buffer("SetMaxDistance", buffer, std::bit_cast<u32>(distance), apply,
                       [&](Voice& voice) { voice.max_distance = distance; });
}

GUEST_STDCALL(sub_001A78A4, dsound_buffer_set_velocity);
// This and the next three setters still check that the buffer is live and log the call, but the
// voice does not change.
u32 dsound_buffer_set_velocity(Ptr<void> buffer, f32 x, f32 y, f32, u32) {
    return call_buffer("SetVelocity", buffer, std::bit_cast<u32>(x), std::bit_cast<u32>(y), accept);
}

GUEST_STDCALL(sub_001A78D9, dsound_buffer_set_distance_factor);
u32 dsound_buffer_set_distance_factor(Ptr<void> buffer, f32 factor, u32 apply) {
    return call_buffer("SetDistanceFactor", buffer, std::bit_cast<u32>(factor), apply, accept);
}

GUEST_STDCALL(sub_001A78FD, dsound_buffer_set_doppler_factor);
u32 dsound_buffer_set_doppler_factor(Ptr<void> buffer, f32 factor, u32 apply) {
    return call_buffer("SetDopplerFactor", buffer, std::bit_cast<u32>(factor), apply, accept);
}

GUEST_STDCALL(sub_001A7921, dsound_buffer_set_rolloff_curve);
u32 dsound_buffer_set_rolloff_curve(Ptr<void> buffer, Ptr<f32> points, u32 count, u32) {
    return call_buffer("SetRolloffCurve", buffer, points.address, count, accept);
}

// Has no guest address bound to it, unlike the functions around it, and goes straight to
// call_voice, so it is not logged and a failure is not reported.
void dsound_buffer_end_at_max_distance(Ptr<void> buffer) {
    call_voice(buffer, false, [](Voice& voice) { voice.ends_at_max_distance = true; });
}

// ---- Streams ----

GUEST_STDCALL(sub_001A89E9, dsound_stream_create);
u32 dsound_stream_create(const SoundStreamDescription& description, Ptr<void>& stream_out) {
    start_mixer();
    const std::lock_guard lock(g_lock);
    Voice* const voice = new_voice(stream_size);
    if (!voice) {
        return sound_failed;
    }
    const Ptr<u32> object{voice->object};
    // The title finds a stream's methods through these first two words of the object, so they must
    // be in place before stream_out hands it over.
    object[0] = stream_methods;
    object[1] = stream_base_methods;
    voice->is_stream = true;
    // Kept between 1 and max_packets: a limit of 0 would make a stream that never reports room for
    // a packet.
    voice->packet_limit = std::clamp(description.packet_limit, 1u, max_packets);
    voice->callback = description.callback;
    voice->callback_context = description.callback_context;
    set_up(*voice, description.flags, description.format, description.mix_bins);
    stream_out = Ptr<void>{voice->object};
    if (trace_on()) {
        std::fprintf(stderr, "[DSOUND] CreateStream flags=%X packets=%u tag=%X ch=%u rate=%u cb=%08X -> %08X\n",
                     description.flags, description.packet_limit, voice->tag, voice->channels, voice->rate,
                     voice->callback.address, voice->object);
    }
    return sound_done;
}

GUEST_STDCALL(sub_001A6696, dsound_stream_reference_add);
u32 dsound_stream_reference_add(Ptr<void> stream) {
    return call_stream("AddRef", stream, 0, [](Voice& voice) { return static_cast<u32>(++voice.references); });
}

GUEST_STDCALL(sub_001A66DD, dsound_stream_release);
u32 dsound_stream_release(Ptr<void> stream) {
    // Set inside the call and read after it, when the lock is free again.
    bool is_last = false;
    const u32 result = call_stream("Release", stream, 0, [&](Voice& voice) -> u32 {
        if (--voice.references > 0) {
            return static_cast<u32>(voice.references);
        }
        flush_stream(voice);
        free_voice(voice);
        is_last = true;
        return 0;
    });
    // The order matters: the flushed stream's callbacks run first, without the lock, and only then
    // is the object's memory freed. Freed earlier, its address could go to a new object while
    // callbacks for the old one were still waiting.
    if (is_last) {
        run_callbacks(stream.address);
        kernel::heap_free(stream.address);
    }
    return result;
}

GUEST_STDCALL(sub_001A672B, dsound_stream_get_info);
u32 dsound_stream_get_info(Ptr<void> stream, Ptr<u32> info) {
    constexpr u32 accepts_input_and_output = 3;
    return call_stream("GetInfo", stream, info.address, [&](Voice& voice) {
        // ADPCM is measured in whole compressed blocks of all channels; other formats use the
        // alignment they were set up with.
        const u32 block_size =
            voice.tag == format_adpcm ? voice.channels * audio::adpcm_block_bytes : voice.block_alignment;
        if (info) {
            info[0] = accepts_input_and_output;
            info[1] = block_size;
            info[2] = info[3] = 0;
        }
    });
}

GUEST_STDCALL(sub_001A682A, dsound_stream_get_status);
u32 dsound_stream_get_status(Ptr<void> stream, u32& status) {
    // Gives 1 while there is room for another packet and 0 once the limit is reached.
    return call_stream("GetStatus", stream, guest::address_of(&status),
                       [&](Voice& voice) { status = voice.packet_count < voice.packet_limit; });
}

GUEST_STDCALL(sub_001A687B, dsound_stream_packet_queue);
u32 dsound_stream_packet_queue(Ptr<void> stream, Ptr<StreamPacket> input, Ptr<void>) {
    // A null packet is accepted and does nothing; a packet that queue_packet refuses makes the
    // call fail.
    return call_stream("Process", stream, input.address,
                       [&](Voice& voice) { return !input || queue_packet(voice, *input) ? sound_done : sound_failed; });
}

GUEST_STDCALL(sub_001A6792, dsound_stream_end_mark);
u32 dsound_stream_end_mark(Ptr<void> stream) {
    bool is_flushed = false;
    const u32 result = call_stream("Discontinuity", stream, 0, [&](Voice& voice) {
        // With packets still waiting, the end is only marked and they can play out. With none left
        // but the stream active, it is flushed at once. A resting stream is left alone.
        if (voice.packet_count) {
            voice.end_of_data = true;
        } else if (voice.active) {
            is_flushed = flush_stream(voice);
        }
    });
    if (is_flushed) {
        run_callbacks(stream.address);
    }
    return result;
}

/// Flushes unless the stream rests and `only_active` is set.
static u32 flush(const char* method, Ptr<void> stream, bool only_active, u32 argument) {
    bool is_flushed = false;
    const u32 result = call_stream(method, stream, argument, [&](Voice& voice) {
        if (voice.active || !only_active) {
            flush_stream(voice);
            // Set whenever flush_stream was called, whatever it returned, so the callbacks are
            // looked after in each such case.
            is_flushed = true;
        }
    });
    if (is_flushed) {
        run_callbacks(stream.address);
    }
    return result;
}

GUEST_STDCALL(sub_001A67DF, dsound_stream_flush);
u32 dsound_stream_flush(Ptr<void> stream) {
    return flush("Flush", stream, false, 0);
}

GUEST_STDCALL(sub_001A6EC9, dsound_stream_timed_flush);
// Flushes at once and waits for no time; the low half of the time only reaches the log. Bit 0 of
// the flags spares a stream that is not active.
u32 dsound_stream_timed_flush(Ptr<void> stream, u32 time_low, u32, u32 flags) {
    return flush("FlushEx", stream, flags & 1, time_low);
}

GUEST_STDCALL(sub_001A6EC4, dsound_stream_pause);
u32 dsound_stream_pause(Ptr<void> stream, u32 pause) {
    return call_stream("Pause", stream, pause, [&](Voice& voice) {
        // Only the value 1 pauses; any other value lets the stream go on. The queued packets are
        // not touched here.
        voice.paused = pause == 1;
        if (voice.paused) {
            break_off(voice);
        }
    });
}

GUEST_STDCALL(sub_001A6EBA, dsound_stream_set_volume);
u32 dsound_stream_set_volume(Ptr<void> stream, s32 level) {
    return call_stream("SetVolume", stream, static_cast<u32>(level),
                       [&](Voice& voice) { voice.volume = gain_of_level(level); });
}

GUEST_STDCALL(sub_001A6EBF, dsound_stream_set_headroom);
// Kept apart from the volume, so that setting one does not undo the other.
u32 dsound_stream_set_headroom(Ptr<void> stream, u32 headroom) {
    return call_stream("SetHeadroom", stream, headroom,
                       [&](Voice& voice) { voice.headroom = gain_of_headroom(headroom); });
}

GUEST_STDCALL(sub_001A7965, dsound_stream_set_mix_bins);
u32 dsound_stream_set_mix_bins(Ptr<void> stream, Ptr<MixBins> mix_bins) {
    return call_stream("SetMixBins", stream, mix_bins.address, [&](Voice& voice) { set_mix_bins(voice, mix_bins); });
}

GUEST_STDCALL(sub_001A6943, dsound_stream_timed_flush_method);
// The same operation as dsound_stream_timed_flush, bound to a second guest address. This function
// and those after it only forward, so both entries always behave alike.
u32 dsound_stream_timed_flush_method(Ptr<void> stream, u32 time_low, u32 time_high, u32 flags) {
    return dsound_stream_timed_flush(stream, time_low, time_high, flags);
}

GUEST_STDCALL(sub_001A68F2, dsound_stream_pause_method);
u32 dsound_stream_pause_method(Ptr<void> stream, u32 pause) {
    return dsound_stream_pause(stream, pause);
}

GUEST_STDCALL(sub_001A6D27, dsound_stream_volume_set_method);
u32 dsound_stream_volume_set_method(Ptr<void> stream, s32 level) {
    return dsound_stream_set_volume(stream, level);
}

GUEST_STDCALL(sub_001A6D79, dsound_stream_headroom_set_method);
u32 dsound_stream_headroom_set_method(Ptr<void> stream, u32 headroom) {
    return dsound_stream_set_headroom(stream, headroom);
}

GUEST_STDCALL(sub_001A779D, dsound_stream_mix_bins_set_method);
u32 dsound_stream_mix_bins_set_method(Ptr<void> stream, Ptr<MixBins> mix_bins) {
    return dsound_stream_set_mix_bins(stream, mix_bins);
}

}  // namespace hle
