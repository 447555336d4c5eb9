// Answers the game's sound calls with host voices and streams.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Does nothing and returns 0, because the sound device lives for the whole run.
inline constexpr Original<s32(Ptr<void> device), Stdcall> dsound_device_release{0x001A5FAA};

/// Drops one reference, frees the buffer, its data and its voice at the last one, and returns the count left.
inline constexpr Original<u32(Ptr<void> buffer), Stdcall> dsound_buffer_release{0x001A5FC0};

/// Does nothing and returns 0; the title calls it right after dsound_create.
inline constexpr Original<s32(), Stdcall> dsound_setup{0x001A5FD6};

/// Ignores the library-wide 16-bit setting and returns 0.
inline constexpr Original<s32(u32 value), Stdcall> dsound_library_set_option{0x001A5FF5};

/// Fills a wave format record for the console's ADPCM sound.
inline constexpr Original<void(u32 channels, u32 rate, Ptr<void> format), Stdcall> dsound_adpcm_format_build{
    0x001A6074};

/// Adds one reference to the stream and returns the new count.
inline constexpr Original<u32(Ptr<void> stream), Stdcall> dsound_stream_reference_add{0x001A6696};

/// Drops one reference, at the last one flushes and frees the stream and runs its callbacks, and returns the count
/// left.
inline constexpr Original<u32(Ptr<void> stream), Stdcall> dsound_stream_release{0x001A66DD};

/// Writes four words: 3, the size of one input block, 0 and 0.
inline constexpr Original<s32(Ptr<void> stream, Ptr<u32> info), Stdcall> dsound_stream_get_info{0x001A672B};

/// Marks the end of the data after the queued packets, or flushes an active stream that has none queued.
inline constexpr Original<s32(Ptr<void> stream), Stdcall> dsound_stream_end_mark{0x001A6792};

/// Throws away all queued packets and runs the stream's callbacks before it returns.
inline constexpr Original<s32(Ptr<void> stream), Stdcall> dsound_stream_flush{0x001A67DF};

/// Writes 1 while the stream accepts another packet, else 0.
inline constexpr Original<s32(Ptr<void> stream, u32& status), Stdcall> dsound_stream_get_status{0x001A682A};

/// Queues one packet of sample data for playing.
inline constexpr Original<s32(Ptr<void> stream, Ptr<void> input, Ptr<void> output), Stdcall> dsound_stream_packet_queue{
    0x001A687B};

/// Pauses the stream when the value is 1, else resumes it; the stream's own method behind the pause entry.
inline constexpr Original<s32(Ptr<void> stream, u32 pause), Stdcall> dsound_stream_pause_method{0x001A68F2};

/// Flushes the stream and runs its callbacks, except with flag bit 0 on an inactive stream; the method behind the flush
/// entry.
inline constexpr Original<s32(Ptr<void> stream, u32 time_low, u32 time_high, u32 flags), Stdcall>
    dsound_stream_timed_flush_method{0x001A6943};

/// Sets the stream's volume in hundredths of a decibel; the method behind the volume entry.
inline constexpr Original<s32(Ptr<void> stream, s32 level), Stdcall> dsound_stream_volume_set_method{0x001A6D27};

/// Lowers the stream by the headroom in hundredths of a decibel; the method behind the headroom entry.
inline constexpr Original<s32(Ptr<void> stream, u32 headroom), Stdcall> dsound_stream_headroom_set_method{0x001A6D79};

/// Accepts the effects program without running it and stores an empty descriptor.
inline constexpr Original<
    s32(Ptr<void> device, Ptr<void> image, u32 size, Ptr<void> location, Ptr<Ptr<void>> descriptor_out), Stdcall>
    dsound_effects_image_download{0x001A6DCB};

/// Answers the movie decoder's question about the device with success.
inline constexpr Original<s32(Ptr<void> device), Stdcall> dsound_device_query{0x001A6DF2};

/// Sets the buffer's volume in hundredths of a decibel; below -9999 it is silent.
inline constexpr Original<s32(Ptr<void> buffer, s32 level), Stdcall> dsound_buffer_set_volume{0x001A6E0A};

/// Starts the buffer; flag bit 0 loops it, bit 1 starts it from the beginning.
inline constexpr Original<s32(Ptr<void> buffer, u32 reserved_1, u32 reserved_2, u32 flags), Stdcall> dsound_buffer_play{
    0x001A6E26};

/// Stops a playing buffer after one faded block.
inline constexpr Original<s32(Ptr<void> buffer), Stdcall> dsound_buffer_stop{0x001A6E4A};

/// Sets the looped part in bytes; a region outside the data gives 0x88780032.
inline constexpr Original<s32(Ptr<void> buffer, u32 start, u32 length), Stdcall> dsound_buffer_set_loop_region{
    0x001A6E62};

/// Writes 0 for stopped, 1 for playing and 5 for playing in a loop.
inline constexpr Original<s32(Ptr<void> buffer, u32& status), Stdcall> dsound_buffer_get_status{0x001A6E82};

/// Moves the play position to a byte offset in the buffer's data.
inline constexpr Original<s32(Ptr<void> buffer, u32 offset), Stdcall> dsound_buffer_set_play_offset{0x001A6E9E};

/// Public entry: sets the stream's volume in hundredths of a decibel.
inline constexpr Original<s32(Ptr<void> stream, s32 level), Stdcall> dsound_stream_set_volume{0x001A6EBA};

/// Public entry: lowers the stream by the headroom in hundredths of a decibel.
inline constexpr Original<s32(Ptr<void> stream, u32 headroom), Stdcall> dsound_stream_set_headroom{0x001A6EBF};

/// Public entry: pauses the stream when the value is 1, else resumes it.
inline constexpr Original<s32(Ptr<void> stream, u32 pause), Stdcall> dsound_stream_pause{0x001A6EC4};

/// Public entry of the timed flush: flushes the stream and runs its callbacks, except with flag bit 0 on an inactive
/// stream.
inline constexpr Original<s32(Ptr<void> stream, u32 time_low, u32 time_high, u32 flags), Stdcall>
    dsound_stream_timed_flush{0x001A6EC9};

/// Runs the title's callbacks of all finished packets on the calling thread and returns 0.
inline constexpr Original<s32(), Stdcall> dsound_callbacks_run{0x001A6EE1};

/// Sets the speakers and levels the stream plays on; the method behind the mix-bins entry.
inline constexpr Original<s32(Ptr<void> stream, Ptr<void> mix_bins), Stdcall> dsound_stream_mix_bins_set_method{
    0x001A779D};

/// Sets the playing rate; 0 gives back the format's own rate.
inline constexpr Original<s32(Ptr<void> buffer, u32 hertz), Stdcall> dsound_buffer_set_frequency{0x001A77EF};

/// Sets the speakers and levels the buffer plays on; address 0 gives the default pair.
inline constexpr Original<s32(Ptr<void> buffer, Ptr<void> mix_bins), Stdcall> dsound_buffer_set_mix_bins{0x001A780B};

/// Sets the distance beyond which a 3-D buffer gets no quieter.
inline constexpr Original<s32(Ptr<void> buffer, f32 distance, u32 apply), Stdcall> dsound_buffer_set_max_distance{
    0x001A7827};

/// Sets the distance up to which a 3-D buffer plays at full volume.
inline constexpr Original<s32(Ptr<void> buffer, f32 distance, u32 apply), Stdcall> dsound_buffer_set_min_distance{
    0x001A784B};

/// Sets where a 3-D buffer sounds, relative to the listener.
inline constexpr Original<s32(Ptr<void> buffer, f32 x, f32 y, f32 z, u32 apply), Stdcall> dsound_buffer_set_position{
    0x001A786F};

/// Accepts a velocity without using it.
inline constexpr Original<s32(Ptr<void> buffer, f32 x, f32 y, f32 z, u32 apply), Stdcall> dsound_buffer_set_velocity{
    0x001A78A4};

/// Accepts a distance factor for one buffer without using it.
inline constexpr Original<s32(Ptr<void> buffer, f32 factor, u32 apply), Stdcall> dsound_buffer_set_distance_factor{
    0x001A78D9};

/// Accepts a Doppler factor without using it.
inline constexpr Original<s32(Ptr<void> buffer, f32 factor, u32 apply), Stdcall> dsound_buffer_set_doppler_factor{
    0x001A78FD};

/// Accepts a rolloff curve without using it.
inline constexpr Original<s32(Ptr<void> buffer, Ptr<f32> points, u32 count, u32 apply), Stdcall>
    dsound_buffer_set_rolloff_curve{0x001A7921};

/// Sets the played part in bytes; a start outside the data gives 0x88780032.
inline constexpr Original<s32(Ptr<void> buffer, u32 start, u32 length), Stdcall> dsound_buffer_set_play_region{
    0x001A7945};

/// Public entry: sets the speakers and levels the stream plays on.
inline constexpr Original<s32(Ptr<void> stream, Ptr<void> mix_bins), Stdcall> dsound_stream_set_mix_bins{0x001A7965};

/// Takes a new sample format for the buffer.
inline constexpr Original<s32(Ptr<void> buffer, Ptr<void> wave_format), Stdcall> dsound_buffer_set_format{0x001A7F37};

/// Gives the buffer other sample data; address 0 with a size allocates an own block.
inline constexpr Original<s32(Ptr<void> buffer, Ptr<void> data, u32 size), Stdcall> dsound_buffer_set_data{0x001A7F53};

/// Does nothing and returns 0, because every setting already took effect.
inline constexpr Original<s32(Ptr<void> device), Stdcall> dsound_device_settings_commit{0x001A844A};

/// Creates a sound buffer with a voice and stores it; 0x80004005 when no voice is free.
inline constexpr Original<s32(Ptr<void> device, Ptr<void> description, Ptr<void>& buffer_out, Ptr<void> outer), Stdcall>
    dsound_buffer_create{0x001A8770};

/// Sets the scale of all 3-D distances; values not above 0 give 1.0.
inline constexpr Original<s32(Ptr<void> device, f32 factor, u32 apply), Stdcall> dsound_set_distance_factor{0x001A8794};

/// Sets how fast all 3-D sounds fade with distance; values below 0 give 1.0.
inline constexpr Original<s32(Ptr<void> device, f32 factor, u32 apply), Stdcall> dsound_set_rolloff_factor{0x001A87B8};

/// Accepts the listener's reverb settings without using them.
inline constexpr Original<s32(Ptr<void> device, Ptr<void> reverb, u32 apply), Stdcall> dsound_set_reverb{0x001A87DC};

/// Starts the host mixer once and stores the one sound device.
inline constexpr Original<s32(u32 device_id, Ptr<void>& device_out, Ptr<void> outer), Stdcall> dsound_create{
    0x001A89A2};

/// Creates a stream fed by packets and stores it; 0x80004005 when no voice is free.
inline constexpr Original<s32(Ptr<void> description, Ptr<void>& stream_out), Stdcall> dsound_stream_create{0x001A89E9};

}  // namespace hle
