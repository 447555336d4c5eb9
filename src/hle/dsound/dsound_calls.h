// Answers the game's sound calls with host voices and streams.
//
// The calls return result codes as in sound_records.h. Those that take an object fail when it is none.
#pragma once

#include "hle/dsound/sound_records.h"

namespace hle {

// ---- Device ----

/// Starts the host mixer once and stores the one sound device.
u32 dsound_create(u32 device_id, Ptr<void>& device_out, Ptr<void> outer);

/// Does nothing; the title calls it right after dsound_create.
u32 dsound_setup();

/// Does nothing, because the sound device lives for the whole run.
u32 dsound_device_release(Ptr<void> device);

/// Ignores the library-wide 16-bit setting.
u32 dsound_library_set_option(u32 value);

/// Answers the movie decoder's question about the device with success.
u32 dsound_device_query(Ptr<void> device);

/// Does nothing, because every setting already took effect.
u32 dsound_device_settings_commit(Ptr<void> device);

/// Sets the scale of all 3-D distances; values not above 0 give 1.0.
u32 dsound_set_distance_factor(Ptr<void> device, f32 factor, u32 apply);

/// Sets how fast all 3-D sounds fade with distance; values below 0 give 1.0.
u32 dsound_set_rolloff_factor(Ptr<void> device, f32 factor, u32 apply);

/// Accepts the listener's reverb settings without using them.
u32 dsound_set_reverb(Ptr<void> device, Ptr<void> reverb, u32 apply);

/// Accepts the effects program without running it and stores an empty descriptor.
u32 dsound_effects_image_download(Ptr<void> device, Ptr<void> image, u32 size, Ptr<void> location,
                                  Ptr<Ptr<void>> descriptor_out);

/// Runs the title's callbacks of all finished packets on the calling thread.
u32 dsound_callbacks_run();

/// Describes the console's ADPCM sound.
void dsound_adpcm_format_build(u32 channels, u32 rate, WaveFormat& format);

// ---- Buffers: sound that lies in memory as a whole ----

/// Creates a sound buffer with a voice and stores it; fails when no voice is free.
u32 dsound_buffer_create(Ptr<void> device, const SoundBufferDescription& description, Ptr<void>& buffer_out,
                         Ptr<void> outer);

/// Drops one reference, frees the buffer, its data and its voice at the last one, and returns the count left.
u32 dsound_buffer_release(Ptr<void> buffer);

/// Takes a new sample format for the buffer.
u32 dsound_buffer_set_format(Ptr<void> buffer, Ptr<WaveFormat> format);

/// Gives the buffer other sample data; address 0 with a size allocates an own block.
u32 dsound_buffer_set_data(Ptr<void> buffer, Ptr<void> data, u32 size);

/// Starts the buffer; flag bit 0 loops it, bit 1 starts it from the beginning.
u32 dsound_buffer_play(Ptr<void> buffer, u32 reserved_1, u32 reserved_2, u32 flags);

/// Stops a playing buffer after one faded block.
u32 dsound_buffer_stop(Ptr<void> buffer);

/// Writes 0 for stopped, 1 for playing and 5 for playing in a loop.
u32 dsound_buffer_get_status(Ptr<void> buffer, u32& status);

/// Moves the play position to a byte offset in the buffer's data.
u32 dsound_buffer_set_play_offset(Ptr<void> buffer, u32 offset);

/// Sets the looped part in bytes, a length of 0 reaching to the end; fails when it is outside the data.
u32 dsound_buffer_set_loop_region(Ptr<void> buffer, u32 start, u32 length);

/// Sets the played part in bytes, cut at the end of the data; fails when its start is outside.
u32 dsound_buffer_set_play_region(Ptr<void> buffer, u32 start, u32 length);

/// Sets the playing rate; 0 gives back the format's own rate.
u32 dsound_buffer_set_frequency(Ptr<void> buffer, u32 hertz);

/// Sets the buffer's volume in hundredths of a decibel; below -9999 it is silent.
u32 dsound_buffer_set_volume(Ptr<void> buffer, s32 level);

/// Sets the speakers and levels the buffer plays on; address 0 gives the default pair.
u32 dsound_buffer_set_mix_bins(Ptr<void> buffer, Ptr<MixBins> mix_bins);

/// Sets where a 3-D buffer sounds, relative to the listener.
u32 dsound_buffer_set_position(Ptr<void> buffer, f32 x, f32 y, f32 z, u32 apply);

/// Sets the distance up to which a 3-D buffer plays at full volume.
u32 dsound_buffer_set_min_distance(Ptr<void> buffer, f32 distance, u32 apply);

/// Sets the distance beyond which a 3-D buffer gets no quieter.
u32 dsound_buffer_set_max_distance(Ptr<void> buffer, f32 distance, u32 apply);

/// Accepts a velocity without using it.
u32 dsound_buffer_set_velocity(Ptr<void> buffer, f32 x, f32 y, f32 z, u32 apply);

/// Accepts a distance factor for one buffer without using it.
u32 dsound_buffer_set_distance_factor(Ptr<void> buffer, f32 factor, u32 apply);

/// Accepts a Doppler factor without using it.
u32 dsound_buffer_set_doppler_factor(Ptr<void> buffer, f32 factor, u32 apply);

/// Accepts a rolloff curve without using it.
u32 dsound_buffer_set_rolloff_curve(Ptr<void> buffer, Ptr<f32> points, u32 count, u32 apply);

/// Tells the mixer that the title stops a 3-D buffer at its greatest distance, by which it must have faded. The console
/// has no such call.
void dsound_buffer_end_at_max_distance(Ptr<void> buffer);

// ---- Streams: sound that comes in packets ----

/// Creates a stream fed by packets and stores it; fails when no voice is free.
u32 dsound_stream_create(const SoundStreamDescription& description, Ptr<void>& stream_out);

/// Adds one reference to the stream and returns the new count.
u32 dsound_stream_reference_add(Ptr<void> stream);

/// Drops one reference, at the last one flushes and frees the stream and runs its callbacks, and returns the count
/// left.
u32 dsound_stream_release(Ptr<void> stream);

/// Writes four words: 3, the size of one input block, 0 and 0.
u32 dsound_stream_get_info(Ptr<void> stream, Ptr<u32> info);

/// Writes 1 while the stream accepts another packet, else 0.
u32 dsound_stream_get_status(Ptr<void> stream, u32& status);

/// Queues one packet of sample data for playing.
u32 dsound_stream_packet_queue(Ptr<void> stream, Ptr<StreamPacket> input, Ptr<void> output);

/// Marks the end of the data after the queued packets, or flushes an active stream that has none queued.
u32 dsound_stream_end_mark(Ptr<void> stream);

/// Throws away all queued packets and runs the stream's callbacks before it returns.
u32 dsound_stream_flush(Ptr<void> stream);

/// Does the same, except with flag bit 0 on an inactive stream. The time is not used.
u32 dsound_stream_timed_flush(Ptr<void> stream, u32 time_low, u32 time_high, u32 flags);

/// Pauses the stream when the value is 1, else resumes it.
u32 dsound_stream_pause(Ptr<void> stream, u32 pause);

/// Sets the stream's volume in hundredths of a decibel.
u32 dsound_stream_set_volume(Ptr<void> stream, s32 level);

/// Lowers the stream by the headroom in hundredths of a decibel.
u32 dsound_stream_set_headroom(Ptr<void> stream, u32 headroom);

/// Sets the speakers and levels the stream plays on.
u32 dsound_stream_set_mix_bins(Ptr<void> stream, Ptr<MixBins> mix_bins);

// The last five once more, as the title reaches them through the stream's method table.
u32 dsound_stream_timed_flush_method(Ptr<void> stream, u32 time_low, u32 time_high, u32 flags);
u32 dsound_stream_pause_method(Ptr<void> stream, u32 pause);
u32 dsound_stream_volume_set_method(Ptr<void> stream, s32 level);
u32 dsound_stream_headroom_set_method(Ptr<void> stream, u32 headroom);
u32 dsound_stream_mix_bins_set_method(Ptr<void> stream, Ptr<MixBins> mix_bins);

}  // namespace hle
