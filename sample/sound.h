// The console's sound library, as far as the sample uses it. src/hle/dsound explains its functions and records.
#pragma once

#include "kernel.h"

typedef struct {
    u16 tag, channels;
    u32 rate, bytes_per_second;
    u16 block_alignment, bits, extra_size, frames_per_block;
} WaveFormat;

typedef struct {
    u32 bin;
    s32 level;
} MixBin;

typedef struct {
    u32 count;
    const MixBin* bins;
} MixBins;

typedef struct {
    u32 size, flags, data_size;
    const WaveFormat* format;
    const void* mix_bins;
    u32 effect_input;
} SoundBufferDescription;

typedef struct {
    u32 flags, packet_limit;
    const WaveFormat* format;
    STDCALL void (*packet_done)(void* stream_context, void* packet_context, u32 status);
    void* context;
    const void* mix_bins;
} SoundStreamDescription;

typedef struct {
    const void* data;
    u32 size;
    u32* completed_size;
    u32* status;
    void* context;
} StreamPacket;

enum { SOUND_IS_3D = 0x10, SOUND_HAS_NO_HEADROOM = 0x2000 };  // flags of descriptions
enum { PLAY_IN_A_LOOP = 1 };

// A stream begins with the address of its methods, through which the title calls it.
typedef struct SoundStream SoundStream;
typedef struct {
    STDCALL u32 (*add_reference)(SoundStream*);
    STDCALL u32 (*release)(SoundStream*);
    STDCALL u32 (*get_info)(SoundStream*, u32 info[4]);
    STDCALL u32 (*get_status)(SoundStream*, u32* accepts_packets);
    STDCALL u32 (*queue_packet)(SoundStream*, const StreamPacket* input, const StreamPacket* output);
    STDCALL u32 (*mark_end)(SoundStream*);
    STDCALL u32 (*flush)(SoundStream*);
} SoundStreamMethods;
struct SoundStream {
    const SoundStreamMethods* methods;
};

// Whether sound.c has played what it plays, so that others can be heard.
int melody_has_ended(void);

STDCALL u32 dsound_create(u32 device_id, void** device, void* outer);
STDCALL u32 dsound_callbacks_run(void);
STDCALL u32 dsound_buffer_create(void* device, const SoundBufferDescription* description, void** buffer, void* outer);
STDCALL u32 dsound_buffer_set_data(void* buffer, const void* data, u32 size);
STDCALL u32 dsound_buffer_set_position(void* buffer, f32 x, f32 y, f32 z, u32 apply);
STDCALL u32 dsound_buffer_play(void* buffer, u32 reserved_1, u32 reserved_2, u32 flags);
STDCALL u32 dsound_buffer_stop(void* buffer);
STDCALL u32 dsound_buffer_release(void* buffer);
STDCALL u32 dsound_stream_create(const SoundStreamDescription* description, SoundStream** stream);

// How the library itself reaches the functions behind a stream's methods.
STDCALL u32 dsound_stream_reference_add(SoundStream* stream);
STDCALL u32 dsound_stream_release(SoundStream* stream);
STDCALL u32 dsound_stream_get_info(SoundStream* stream, u32 info[4]);
STDCALL u32 dsound_stream_get_status(SoundStream* stream, u32* accepts_packets);
STDCALL u32 dsound_stream_packet_queue(SoundStream* stream, const StreamPacket* input, const StreamPacket* output);
STDCALL u32 dsound_stream_end_mark(SoundStream* stream);
STDCALL u32 dsound_stream_flush(SoundStream* stream);
