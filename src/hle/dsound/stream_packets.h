// The packets of sound that the title queues in a stream, and how it learns that they are done.
//
// The mixer thread writes a finished packet's status at once. The title's callbacks wait in a queue until one of
// the title's own threads comes for them.
#pragma once

#include "hle/dsound/voice.h"

namespace hle {

// These change a voice: hold g_lock.

/// Queues a packet behind the others; false when the queue is full.
bool queue_packet(Voice& voice, const StreamPacket& packet);

/// Takes the packet that has been played out of the queue and reports it.
void finish_first_packet(Voice& voice);

/// The mixer found no packet to play: the end of the sound, or the title is late.
void stream_ran_out(Voice& voice);

/// Reports all packets as flushed and puts the stream at rest; returns whether it was active.
bool flush_stream(Voice& voice);

// These call the title: do not hold g_lock.

/// Runs the callbacks of all finished packets on the calling thread.
void run_callbacks();

/// Runs only those of one stream.
void run_callbacks(u32 stream);

}  // namespace hle
