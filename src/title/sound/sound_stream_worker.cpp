// The thread that reads music and long speech, three packets ahead of what is heard.
//
// The stream lock guards all streams. It is left while the disc is read, so that nobody waits for that. Meanwhile
// others may ask for a stream to be closed or destroyed, but only this thread does it.
#include "title/sound/sound_stream_worker.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <vector>

#include "hle/dsound/dsound_calls.h"
#include "hle/system_calls.h"
#include "title/drawing/render_device.h"
#include "title/files/file_stream.h"
#include "title/sound/sound_stream.h"
#include "title/sound/wave_file.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/title_lock.h"
#include "title/system/title_thread.h"

namespace title {

namespace {

constexpr u32 packet_size = 0x12000;  // 65,536 frames of compressed stereo sound
constexpr u32 no_limit = 0xFFFFFFFF;

/// Lets others use the streams for the length of a scope.
class StreamsUnlocked {
  public:
    StreamsUnlocked() { title_lock_leave(*stream_lock); }
    ~StreamsUnlocked() { title_lock_enter(*stream_lock); }
    StreamsUnlocked(const StreamsUnlocked&) = delete;
    StreamsUnlocked& operator=(const StreamsUnlocked&) = delete;
};

/// Queues whatever packets have been played. Returns whether there was something to do.
bool feed(Ptr<SoundStream> stream) {
    const auto& states = stream->packet_states;
    if (stream->is_read_out) {
        if (std::any_of(std::begin(states), std::end(states), [](u32 state) { return state != 0; })) {
            stream->state = SoundStream::playing;
            return false;
        }
        sound_stream_close(stream);
        return true;
    }
    bool has_fed = false;
    for (u32 i = 0; i < std::size(stream->packets) && sound_stream_is_fed(stream); ++i) {
        if (states[i] == 0) {
            sound_stream_fill_packet(stream, i);
            has_fed = true;
        }
    }
    return has_fed;
}

/// Gives a stream what its state asks for. Returns whether there was something to do.
bool serve(Ptr<SoundStream> stream) {
    if (sound_stream_is_fed(stream)) {
        return feed(stream);
    }
    if (stream->state == SoundStream::closing) {
        sound_stream_close(stream);
        return true;
    }
    if (stream->state == SoundStream::ending) {
        sound_stream_destroy(stream);
        return true;
    }
    return false;
}

std::vector<Ptr<SoundStream>> list_active_streams() {
    std::vector<Ptr<SoundStream>> streams;
    for (const Ptr<SoundStream> stream : records<SoundStream>(*active_streams)) {
        streams.push_back(stream);
    }
    return streams;
}

bool serve_all() {
    const TitleLockScope lock(*stream_lock);
    bool has_worked = false;
    for (const Ptr<SoundStream> stream : list_active_streams()) {
        has_worked |= serve(stream);
    }
    return has_worked;
}

/// Prepares a newly opened stream for its first packet. Returns false when its file holds no sound, or when the sound
/// device has no room for it.
bool prepare(Ptr<SoundStream> stream) {
    Ptr<WaveInfo> header;
    {
        const StreamsUnlocked unlocked;
        header = wave_file_read_header(stream->file);
    }
    stream->header = header;
    stream->position = 0;
    if (header) {
        sound_stream_create_device(stream);
    }
    return stream->device_stream &&
           std::all_of(stream->packets, std::end(stream->packets), [](Ptr<u8> packet) { return packet != nullptr; });
}

/// Reads the next packet of sound. What follows its end is its begin in a loop, else silence.
void read_packet(Ptr<SoundStream> stream, Ptr<u8> packet) {
    const WaveInfo& header = *stream->header;
    u32 done = 0;
    while (done < packet_size) {
        const u32 wanted = std::min(packet_size - done, header.data_size - stream->position);
        const u32 count = file_stream_read(stream->file, packet + done, wanted);
        done += count;
        stream->position += count;
        if (count < wanted || (done < packet_size && !(stream->flags & SoundStream::loops))) {
            std::memset((packet + done).get(), 0, packet_size - done);
            stream->is_read_out = true;
            return;
        }
        if (done < packet_size) {
            file_stream_seek(stream->file, static_cast<s32>(header.data_offset), from_start);
            stream->position = 0;
        }
    }
}

/// All packets are queued for the first time.
void finish_opening(Ptr<SoundStream> stream) {
    if (stream->state == SoundStream::starting) {
        stream->state = SoundStream::playing;
    } else if (stream->state == SoundStream::opening) {
        if (stream->flags & SoundStream::starts_by_itself) {
            sound_stream_start(stream);
        } else {
            stream->state = SoundStream::ready;
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_00164F50, sound_stream_worker_run);
void sound_stream_worker_run(u32) {
    for (;;) {
        hle::sdk_object_wait(*stream_work_event, no_limit);
        if (*stream_worker_ends) {
            *stream_worker_ends = false;
            return;
        }
        while (serve_all()) {
        }
    }
}

GUEST_REGISTERS(sub_00164D50, sound_stream_fill_packet, EAX);
void sound_stream_fill_packet(Ptr<SoundStream> stream, u32 packet) {
    if (!stream->header && !prepare(stream)) {
        std::fprintf(stderr, "[SOUND] %s cannot be played\n", stream->name);
        if (stream->state != SoundStream::ending) {
            stream->state = SoundStream::closing;
        }
        return;
    }
    {
        const StreamsUnlocked unlocked;
        read_packet(stream, stream->packets[packet]);
    }
    const GuestLocal<hle::StreamPacket> description(
        {stream->packets[packet], packet_size, nullptr, Ptr<u32>::of(stream->packet_states[packet]), 0});
    hle::dsound_stream_packet_queue(stream->device_stream, description, nullptr);
    if (packet == std::size(stream->packets) - 1) {
        finish_opening(stream);
    }
}

GUEST_REGISTERS(sub_00164810, sound_stream_create_device, EBX);
void sound_stream_create_device(Ptr<SoundStream> stream) {
    constexpr u32 highest_address = 0xFFFFFFFF, read_write_uncached = 0x204;
    for (Ptr<u8>& packet : stream->packets) {
        packet = hle::sdk_contiguous_allocate(packet_size, highest_address, 0, read_write_uncached).as<u8>();
    }
    // All streamed files hold compressed stereo sound, whatever their headers say.
    const GuestLocal<hle::WaveFormat> format;
    hle::dsound_adpcm_format_build(2, stream->header->sample_rate, *format);
    const hle::SoundStreamDescription description{0, std::size(stream->packets), format, nullptr, 0, nullptr};
    hle::dsound_stream_create(description, stream->device_stream);
    hle::dsound_stream_set_headroom(stream->device_stream, 600);
    hle::dsound_stream_pause(stream->device_stream, 1);
}

GUEST_REGISTERS(sub_00164D20, sound_stream_start, ESI);
void sound_stream_start(Ptr<SoundStream> stream) {
    sound_stream_set_volume(stream, stream->volume);  // first: else its begin may be heard too loud
    hle::dsound_stream_pause(stream->device_stream, 0);
    stream->state = SoundStream::playing;
}

GUEST_REGISTERS(sub_00164780, sound_stream_close, ESI);
void sound_stream_close(Ptr<SoundStream> stream) {
    if (stream->state == SoundStream::closed) {
        return;
    }
    if (stream->device_stream) {
        hle::dsound_stream_release(stream->device_stream);
        stream->device_stream = nullptr;
    }
    for (Ptr<u8>& packet : stream->packets) {
        hle::sdk_contiguous_free(packet);
        packet = nullptr;
    }
    std::fill(stream->packet_states, std::end(stream->packet_states), 0);
    stream->is_read_out = false;
    file_stream_close(stream->file);
    stream->file = nullptr;
    heap_free(stream->header);
    stream->header = nullptr;

    ListNode& link = stream->link;
    list_node_unlink(link);
    list_node_insert(*closed_streams, link, stream);
    stream->state = SoundStream::closed;
}

constexpr Ptr<u32> stream_destroyed_event{0x35CDC8};  // handle

GUEST_REGISTERS(sub_00164CC0, sound_stream_destroy, EAX);
void sound_stream_destroy(Ptr<SoundStream> stream) {
    sound_stream_close(stream);
    if (stream->group) {
        list_node_unlink(stream->group_link);
    }
    list_node_unlink(stream->link);
    heap_free(stream);
    hle::sdk_event_set(*stream_destroyed_event);
}

GUEST_FUNCTION(sub_00164C50, sound_stream_wait_for_releases);
void sound_stream_wait_for_releases() {
    const auto is_any_left = [] {
        const TitleLockScope lock(*stream_lock);
        const auto streams = list_active_streams();
        return std::any_of(streams.begin(), streams.end(),
                           [](Ptr<SoundStream> stream) { return stream->state == SoundStream::ending; });
    };
    while (is_any_left()) {
        hle::sdk_object_wait(*stream_destroyed_event, no_limit);
    }
}

GUEST_FUNCTION(sub_001648E0, sound_stream_worker_wake);
void sound_stream_worker_wake() {
    hle::sdk_event_set(*stream_work_event);
}

constexpr Ptr<u32> stream_worker_start_count{0x35CDCC};

GUEST_FUNCTION(sub_00165100, sound_stream_worker_start);
bool sound_stream_worker_start() {
    if ((*stream_worker_start_count)++ == 0) {
        active_streams->first = closed_streams->first = nullptr;
        *stream_lock = title_lock_create();
        *stream_work_event = hle::sdk_event_create();
        *stream_destroyed_event = hle::sdk_event_create();
        render_add_vblank_callback(sound_stream_worker_wake);
        *stream_worker = title_thread_create(sound_stream_worker_run, 0, 0x2000);
        title_thread_set_priority(*stream_worker, 0);
    }
    return true;
}

}  // namespace title
