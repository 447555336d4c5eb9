// Plays music, speech and movie sound packet by packet and tells the title when each packet is done.
#include "hle/dsound/stream_packets.h"

#include <algorithm>
#include <cstdio>
#include <utility>
#include <vector>

#include "hle/dsound/sound_trace.h"
#include "hle/dsound/voice_mixer.h"
#include "kernel/dispatcher.h"

namespace hle {

namespace {

constexpr u32 max_completions = 1024;

// A copy of all that the callback needs, because the packet has left its voice by the time the
// callback runs.
struct Completion {
    u32 stream;
    StreamCallback callback;
    u32 stream_context;
    u32 packet_context;
    u32 status;
};

Completion g_done[max_completions];  // guarded by g_lock
u32 g_ndone = 0;

void write_word(Ptr<u32> place, u32 value) {
    if (place && guest::memory_is_mapped(place.address, sizeof(u32))) {
        *place = value;
    }
}

// Needs g_lock, which guards the queue. The packet's words are written before the event is set, so
// a thread that wakes finds them filled in. A callback is only queued here and runs later in
// take_and_run.
void report(const Voice& voice, const StreamPacket& packet, u32 completed_size, u32 status) {
    write_word(packet.completed_size, completed_size);
    write_word(packet.status, status);
    if (!voice.callback) {
        if (packet.context) {
            kernel::event_set(packet.context);
        }
    } else if (g_ndone < max_completions) {
        g_done[g_ndone++] = {voice.object, voice.callback, voice.callback_context, packet.context, status};
    } else {
        std::fputs("[DSOUND] completion queue full, packet callback dropped\n", stderr);
    }
}

/// Takes the completions that `wanted` chooses out of the queue and runs them in order.
template <class Wanted>
void take_and_run(const char* reason, Wanted wanted) {
    std::vector<Completion> taken;
    {
        // The lock covers only the removal. The title's callbacks run after it is released, so
        // they don't hold up others that need it; what is reported meanwhile waits for the next
        // run.
        const std::lock_guard lock(g_lock);
        Completion* const end = g_done + g_ndone;
        // Copying must come first, because remove_if overwrites the chosen entries. With streams
        // A, B, A queued and A wanted, both A's are taken in order and B stays as the only entry.
        std::copy_if(g_done, end, std::back_inserter(taken), wanted);
        g_ndone = static_cast<u32>(std::remove_if(g_done, end, wanted) - g_done);
    }
    if (taken.empty()) {
        return;
    }
    if (trace_on()) {
        std::fprintf(stderr, "[DSOUND]   %zu packet callback(s) from %s\n", taken.size(), reason);
    }
    for (const Completion& done : taken) {
        done.callback(done.stream_context, done.packet_context, done.status);
    }
}

}  // namespace

bool queue_packet(Voice& voice, const StreamPacket& packet) {
    // A full voice refuses the packet before its words or the voice are touched.
    if (voice.packet_count == max_packets) {
        return false;
    }
    write_word(packet.completed_size, 0);
    write_word(packet.status, sound_pending);
    voice.packets[voice.packet_count++] = packet;
    voice.active = true;
    // A new packet takes back an earlier end mark.
    voice.end_of_data = false;
    return true;
}

void finish_first_packet(Voice& voice) {
    // Needs at least one queued packet. It is copied out because the shift below overwrites its
    // place.
    const StreamPacket packet = voice.packets[0];
    std::copy(voice.packets + 1, voice.packets + voice.packet_count, voice.packets);
    --voice.packet_count;
    voice.decoded_block = 0;  // the title may fill the same memory again
    report(voice, packet, packet.size, sound_done);
}

void stream_ran_out(Voice& voice) {
    voice.position = 0;
    // After an end mark the stream becomes inactive. Without one it stays active and goes on with
    // the next packet that is queued.
    if (voice.end_of_data) {
        voice.end_of_data = voice.active = voice.paused = false;
        return;
    }
    static u32 lines_left = 20;
    if (trace_on() && lines_left) {
        --lines_left;
        std::fprintf(stderr, "[DSOUND] stream %08X ran dry\n", voice.object);
    }
}

bool flush_stream(Voice& voice) {
    break_off(voice);
    // Even a partly played packet is reported with size 0. The callbacks are only queued here;
    // run_callbacks(stream) runs them.
    for (u32 i = 0; i < voice.packet_count; ++i) {
        report(voice, voice.packets[i], 0, sound_flushed);
    }
    voice.packet_count = 0;
    voice.position = 0;
    voice.decoded_block = 0;
    const bool was_active = voice.active;
    if (was_active) {
        voice.active = voice.paused = voice.end_of_data = false;
    }
    return was_active;
}

void run_callbacks() {
    take_and_run("DoWork", [](const Completion&) { return true; });
}

void run_callbacks(u32 stream) {
    // Completions of other streams stay queued in their order.
    take_and_run("flush", [&](const Completion& done) { return done.stream == stream; });
}

}  // namespace hle
