// Lets the rest of the title open, play, pause, stop, release and set the volume of streamed sound.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Music or speech that is read from a file while it plays.
struct SoundStream {
    enum State : u32 {
        closed = 0,
        opening = 1,
        ready = 2,
        starting = 3,  // nobody sets it
        playing = 4,
        closing = 5,
        ending = 6,  // to be destroyed
    };

    enum Flag : u16 {
        loops = 0x2,
        starts_by_itself = 0x4,  // when all packets are queued
    };

    ListNode link;         // among the active or the closed streams
    Ptr<WaveInfo> header;  // of the open file; null before the worker has read it
    char name[128];        // of the file
    State state;
    Ptr<FileStream> file;     // null while it is closed
    u32 position;             // bytes of the sound data that were read
    Ptr<void> device_stream;  // DirectSound stream; null while it is closed
    Ptr<u8> packets[3];       // 0x12000 bytes each
    u32 packet_states[3];     // 0: played or never queued; hle::sound_pending: queued. The sound library writes them
    u16 flags;
    b8 is_read_out;         // the end of the file was reached
    f32 volume;             // 0 to 1, without the group's
    Ptr<SoundGroup> group;  // may be null
    ListNode group_link;    // among the streams of the group
};
static_assert(sizeof(SoundStream) == 208);

namespace SoundStreamStatuses {
enum SoundStreamStatus : u32 {
    playing = 0,
    ended = 1,
    ready = 3,
    opening = 4,
};
}  // namespace SoundStreamStatuses
using SoundStreamStatuses::SoundStreamStatus;

/// Opens a streamed sound file and lets the worker queue it; returns 0 when the file cannot be opened.
Ptr<SoundStream> sound_stream_open(Ptr<char> name, u32 unused, u16 flags);

/// Silences a stream and lets the worker close it; the record can be played again.
void sound_stream_stop(Ptr<SoundStream> stream);

/// Pauses or resumes a playing stream.
void sound_stream_pause(Ptr<SoundStream> stream, bool pause);

/// Returns the stream's own volume, 0 for null.
f64 sound_stream_get_volume(Ptr<SoundStream> stream);

/// Stores the stream's volume and applies it together with its group's.
void sound_stream_set_volume(Ptr<SoundStream> stream, f32 volume);

/// Moves a stream into a sound group, or out of any group when given null.
void sound_stream_set_group(Ptr<SoundStream> stream, Ptr<SoundGroup> group);

/// Returns how far a stream is; null has ended.
SoundStreamStatus sound_stream_get_status(Ptr<SoundStream> stream);

/// Stops a stream and has its record destroyed; the caller must forget it.
void sound_stream_release(Ptr<SoundStream> stream);

/// Starts a stream, opening its file again when it was closed.
void sound_stream_play(Ptr<SoundStream> stream);

}  // namespace title
