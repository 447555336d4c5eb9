// Feeds music and long speech from files to the sound device on a thread of its own.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/sound/sound_stream.h"

namespace title {

/// Whether the worker reads the stream's file, as it does until the stream is ready and while it plays.
inline bool sound_stream_is_fed(Ptr<SoundStream> stream) {
    return stream->state == SoundStream::opening || stream->state == SoundStream::starting ||
           stream->state == SoundStream::playing;
}

/// Releases a stream's sound device side and its file and puts the record on the closed list.
void sound_stream_close(Ptr<SoundStream> stream);

/// Creates the paused sound device stream and the three packet buffers.
void sound_stream_create_device(Ptr<SoundStream> stream);

/// Wakes the stream worker; runs once per vertical blank.
void sound_stream_worker_wake();

/// Waits until the worker has destroyed every stream that is to be released.
void sound_stream_wait_for_releases();

/// Closes a stream, takes it out of its group and frees its record.
void sound_stream_destroy(Ptr<SoundStream> stream);

/// Lets a queued stream play and applies its volume.
void sound_stream_start(Ptr<SoundStream> stream);

/// Reads the next 0x12000 bytes of the file into a packet and queues it; the caller holds the stream lock.
void sound_stream_fill_packet(Ptr<SoundStream> stream, u32 packet);

/// Thread body that feeds, closes and destroys the streams.
void sound_stream_worker_run(u32 argument);

/// Creates the stream lock, events and worker thread on the first call; returns true.
bool sound_stream_worker_start();

inline constexpr Ptr<ListHead> closed_streams{0x35CD9C};
inline constexpr Ptr<u32> stream_work_event{0x35CDA8};  // handle; wakes the worker
inline constexpr Ptr<Ptr<TitleThreadRecord>> stream_worker{0x35CDAC};
inline constexpr Ptr<Ptr<TitleLock>> stream_lock{0x35CDB4};
inline constexpr Ptr<b8> stream_worker_ends{0x35CDB8};  // only tests set it
inline constexpr Ptr<ListHead> active_streams{0x35CDBC};

}  // namespace title
