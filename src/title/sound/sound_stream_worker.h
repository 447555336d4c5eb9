// Feeds music and long speech from files to the sound device on a thread of its own.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<ListHead> closed_streams{0x35CD9C};  // the word behind it is cleared too
inline constexpr Ptr<u32> stream_work_event{0x35CDA8};    // handle; wakes the worker
inline constexpr Ptr<Ptr<TitleThreadRecord>> stream_worker{0x35CDAC};
inline constexpr Ptr<Ptr<u8>> stream_read_buffer{0x35CDB0};  // 0x24000 bytes
inline constexpr Ptr<Ptr<TitleLock>> stream_lock{0x35CDB4};
inline constexpr Ptr<bool> stream_worker_ends{0x35CDB8};     // nothing in the title sets it
inline constexpr Ptr<ListHead> active_streams{0x35CDBC};     // the word behind it is cleared too
inline constexpr Ptr<u32> stream_destroyed_event{0x35CDC8};  // handle
inline constexpr Ptr<u32> stream_worker_start_count{0x35CDCC};

/// Releases a stream's sound device side and its file and puts the record on the closed list.
inline constexpr Original<void(Ptr<SoundStream> stream), Registers<ESI>> sound_stream_close{0x00164780};

/// Creates the paused sound device stream and the three packet buffers.
inline constexpr Original<void(Ptr<SoundStream> stream), Registers<EBX>> sound_stream_create_device{0x00164810};

/// Wakes the stream worker; runs once per vertical blank.
inline constexpr Original<void()> sound_stream_worker_wake{0x001648E0};

/// Waits until the worker has destroyed every stream that is to be released.
inline constexpr Original<void()> sound_stream_wait_for_releases{0x00164C50};

/// Closes a stream, takes it out of its group and frees its record.
inline constexpr Original<void(Ptr<SoundStream> stream), Registers<EAX>> sound_stream_destroy{0x00164CC0};

/// Lets a queued stream play and applies its volume.
inline constexpr Original<void(Ptr<SoundStream> stream), Registers<ESI>> sound_stream_start{0x00164D20};

/// Reads the next 0x12000 bytes of the file into a packet and queues it; the caller holds the stream lock.
inline constexpr Original<void(Ptr<SoundStream> stream, u32 packet), Registers<EAX>> sound_stream_fill_packet{
    0x00164D50};

/// Thread body that feeds, closes and destroys the streams.
inline constexpr Original<void(u32 argument)> sound_stream_worker_run{0x00164F50};

/// Creates the stream lock, events, read buffer and worker thread on the first call; returns true.
inline constexpr Original<bool()> sound_stream_worker_start{0x00165100};

}  // namespace title
