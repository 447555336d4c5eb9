// Controls streams. What takes time is left to their worker thread.
#include "title/sound/sound_stream.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <string>

#include "hle/dsound/dsound_calls.h"
#include "hle/system_calls.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/sound/sound_stream_worker.h"
#include "title/sound/sound_voice.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Levels under 0.001 count as silence and levels over 0.999 as full volume, so only what lies
// between them goes through the volume curve.
constexpr Number least_level{0x204C64, 0.001};
constexpr Number full_level{0x205B5C, 0.999};

void wake_worker() {
    // The worker also wakes at each vertical blank through `sound_stream_worker_wake`; setting the
    // event here only makes it look sooner. A caller that holds the stream lock keeps it waiting
    // until the change is complete.
    hle::sdk_event_set(*stream_work_event);
}

/// The name with the ending that streamed files have on the disc. Where there is no such file, the name as it is.
std::string disc_name_of(Ptr<char> name) {
    const std::string text = name.get();
    // The name is cut at its first separator. Without a separator `on_disc` is built from the
    // whole name but never used.
    const std::size_t ending = text.find(name_separator.get());
    const std::string on_disc = text.substr(0, ending) + Text{0x20F42C, ".wav"}.get();
    return ending != std::string::npos && file_path_exists(GuestText(on_disc)) ? on_disc : text;
}

/// Opens the stream's file and leaves the rest to the worker. Returns false when there is no file.
bool begin(Ptr<SoundStream> stream) {
    // Opening comes first, so that a failure leaves state and list untouched: a closed record
    // stays closed, and a new one can simply be freed.
    stream->file = file_stream_open(Ptr<char>::of(*stream->name));
    if (!stream->file) {
        return false;
    }
    const TitleLockScope lock(*stream_lock);
    stream->state = SoundStream::opening;
    // A reopened record is still among the closed streams. The worker walks only the active ones
    // and would never feed it there.
    ListNode& link = stream->link;
    list_node_unlink(link);
    list_node_insert(*active_streams, link, stream);
    wake_worker();
    return true;
}

void leave_group(Ptr<SoundStream> stream) {
    if (stream->group) {
        list_node_unlink(stream->group_link);
        // Null also tells `sound_stream_destroy` that the link is already out of the group's list.
        stream->group = nullptr;
    }
}

/// Takes back that a stream was stopped, before the worker has closed it.
void go_on(Ptr<SoundStream> stream) {
    // With a device stream, playing resumes from what is queued. Without one the worker has yet to
    // prepare the stream, so the flag has it start once the last packet is queued.
    if (stream->device_stream) {
        sound_stream_start(stream);
    } else {
        stream->state = SoundStream::opening;
        stream->flags |= SoundStream::starts_by_itself;
    }
    wake_worker();
}

}  // namespace

GUEST_FUNCTION(sub_001648F0, sound_stream_open);
Ptr<SoundStream> sound_stream_open(Ptr<char> name, u32, u16 flags) {
    const std::string disc_name = disc_name_of(name);
    // A name may have up to 127 characters, which leaves room for the terminator that `strcpy`
    // writes. A longer one gives null.
    const Ptr<SoundStream> stream =
        disc_name.size() < sizeof(stream->name) ? heap_allocate(sizeof(SoundStream), 32).as<SoundStream>() : nullptr;
    if (!stream) {
        return nullptr;
    }
    std::strcpy(stream->name, disc_name.c_str());
    // Flags and volume are set before `begin`, since from then on the worker may use the record
    // and even start it.
    stream->flags = flags;
    stream->volume = 1;
    if (!begin(stream)) {
        std::fprintf(stderr, "[SOUND] there is no %s\n", archive_path_of(name).c_str());
        heap_free(stream);
        return nullptr;
    }
    return stream;
}

// What play does depends on how far the worker has come. A paused stream still counts as playing,
// so this does not resume it; `sound_stream_pause` does. A stream that is ending is not revived.
GUEST_FUNCTION(sub_00165210, sound_stream_play);
void sound_stream_play(Ptr<SoundStream> stream) {
    if (!stream) {
        return;
    }
    const TitleLockScope lock(*stream_lock);
    switch (stream->state) {
        case SoundStream::closed:
            stream->flags |= SoundStream::starts_by_itself;
            begin(stream);
            break;
        case SoundStream::opening:
            stream->flags |= SoundStream::starts_by_itself;
            break;
        case SoundStream::ready:
            sound_stream_start(stream);
            break;
        case SoundStream::closing:
            go_on(stream);
            break;
        default:
            break;
    }
}

GUEST_FUNCTION(sub_001649B0, sound_stream_stop);
void sound_stream_stop(Ptr<SoundStream> stream) {
    if (!stream) {
        return;
    }
    // `sound_stream_release` calls this with the lock already held, so the lock must allow the
    // same thread to enter again.
    const TitleLockScope lock(*stream_lock);
    if (sound_stream_is_fed(stream)) {
        // Pausing silences the stream at once. File and packets are left to the worker, which may
        // be reading into them at this moment with the lock released.
        if (stream->device_stream) {
            hle::dsound_stream_pause(stream->device_stream, 1);
        }
        stream->state = SoundStream::closing;
        wake_worker();
    }
}

GUEST_FUNCTION(sub_001651A0, sound_stream_release);
void sound_stream_release(Ptr<SoundStream> stream) {
    if (!stream) {
        return;
    }
    const TitleLockScope lock(*stream_lock);
    sound_stream_stop(stream);
    leave_group(stream);  // here, since the worker must not change the groups
    // A closed stream is no longer on the list that the worker walks, so it is destroyed here.
    // Otherwise `ending` replaces `closing`, and the worker closes the stream and frees the
    // record.
    if (stream->state == SoundStream::closed) {
        sound_stream_destroy(stream);
    } else {
        stream->state = SoundStream::ending;
        wake_worker();
    }
}

GUEST_FUNCTION(sub_00164A20, sound_stream_pause);
void sound_stream_pause(Ptr<SoundStream> stream, bool pause) {
    if (!stream) {
        return;
    }
    const TitleLockScope lock(*stream_lock);
    // Other states need no pause: a new device stream is created paused and stays so until
    // `sound_stream_start`. The state does not change here, so a paused stream still reports
    // playing.
    if (stream->state == SoundStream::starting || stream->state == SoundStream::playing) {
        hle::dsound_stream_pause(stream->device_stream, pause);
    }
}

GUEST_FUNCTION(sub_00164AA0, sound_stream_set_volume);
void sound_stream_set_volume(Ptr<SoundStream> stream, f32 volume) {
    if (!stream) {
        return;
    }
    const TitleLockScope lock(*stream_lock);
    stream->volume = std::clamp(volume, 0.0f, 1.0f);
    // Without a device stream the volume is only stored; `sound_stream_start` applies it later.
    if (stream->device_stream) {
        const f32 level = stream->group ? stream->volume * stream->group->volume : stream->volume;
        // Volume 0.8 in a group at 0.5 gives level 0.4 and so 0.8 times `volume_curve_exponent`.
        // At level 1 half of it would still be left, hence the separate case for full volume.
        const f64 exponent = level < least_level ? silence : volume_curve_exponent * (1 - level / 2);
        hle::dsound_stream_set_volume(stream->device_stream, level > full_level ? 0 : sound_attenuation(exponent));
    }
}

GUEST_FUNCTION(sub_00164A80, sound_stream_get_volume);
f64 sound_stream_get_volume(Ptr<SoundStream> stream) {
    return stream ? stream->volume : 0;
}

GUEST_FUNCTION(sub_00164BA0, sound_stream_set_group);
void sound_stream_set_group(Ptr<SoundStream> stream, Ptr<SoundGroup> group) {
    if (!stream) {
        return;
    }
    // The record has a single group link, so it must leave the old list before it joins another.
    leave_group(stream);
    stream->group = group;
    if (group) {
        sound_group_add_stream(group, stream, Ptr<ListNode>::of(stream->group_link));
    }
    // The stream's own volume stays the same, but its product with the new group's must reach the
    // device.
    sound_stream_set_volume(stream, stream->volume);
}

GUEST_FUNCTION(sub_00164C00, sound_stream_get_status);
SoundStreamStatus sound_stream_get_status(Ptr<SoundStream> stream) {
    switch (stream ? stream->state : SoundStream::closed) {
        case SoundStream::opening:
            return SoundStreamStatus::opening;
        case SoundStream::ready:
            return SoundStreamStatus::ready;
        case SoundStream::starting:
        case SoundStream::playing:
            return SoundStreamStatus::playing;
        // Closed, closing and ending all count as ended, so a stopped stream reports this before
        // the worker has closed it.
        default:
            return SoundStreamStatus::ended;
    }
}

}  // namespace title
