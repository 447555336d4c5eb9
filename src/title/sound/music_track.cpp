// One track of music plays, one may fade out, and one may wait for either to end.
#include "title/sound/music_track.h"

#include <algorithm>
#include <string>
#include <utility>

#include "title/files/resource_loader.h"
#include "title/sound/music_cue.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_stream.h"
#include "title/sound/sound_stream_worker.h"
#include "title/sound/sound_voice.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"
#include "title/system/title_lock.h"
#include "title/system/title_timer.h"

namespace title {

namespace {

// Keeps the track list and moves tracks between a few roles: current, fading, queued and
// following. Requests to switch, switch through a sound or play once only start a fade and set
// these roles; music_track_update, run in every frame, finishes the fade and then begins the
// queued track, or the following one when the current has ended. A streamed track counts its uses,
// and a use moves along from current to fading until music_track_drop gives it back. Sampled
// tracks are loaded when added and serve as sounds between two others.
constexpr u32 once = SoundStream::starts_by_itself;
constexpr u32 in_a_loop = SoundStream::starts_by_itself | SoundStream::loops;

// music_track_add may move this array, so references and spans into it do not outlast a call of
// that function.
constexpr Ptr<Ptr<MusicTrack>> music_tracks{0x32E5E8};

std::span<MusicTrack> all_tracks() {
    return items(*music_tracks, *music_track_count);
}

// Turns away no_music and nothing_suspended as well, which lets callers pass the role variables on
// without a check of their own.
bool is_track(s32 number) {
    return number >= 0 && static_cast<u32>(number) < *music_track_count;
}

/// The track as a streamed one; null when it is none.
MusicTrack* find_streamed(s32 number) {
    MusicTrack* const track = is_track(number) ? &all_tracks()[static_cast<u32>(number)] : nullptr;
    return track && track->kind == MusicTrack::streamed ? track : nullptr;
}

/// What a track is heard from; null while it is not.
Ptr<SoundStream> stream_of(s32 number) {
    const MusicTrack* const track = find_streamed(number);
    return track ? track->source.as<SoundStream>() : nullptr;
}

// A sampled track keeps the address of its voice in slot, and 0 there means that no voice could be
// made. A streamed track has a slot number in that field, so it yields null here.
Ptr<SoundVoice> voice_of(const MusicTrack& track) {
    return Ptr<SoundVoice>{track.kind == MusicTrack::sampled ? static_cast<u32>(track.slot) : 0};
}

// music_track_add puts this before the name and music_track_find skips as many characters, so both
// have to use the same folder for a kind.
Ptr<char> folder_of(MusicTrack::Kind kind) {
    return kind == MusicTrack::streamed ? Text{0x1FCF5C, "music\\"} : Text{0x1FCF64, "musicfxs\\"};
}

constexpr Array<MusicSlot, 3> music_slots{0x32E590};

s32 take_slot() {
    for (s32 i = 0; i < music_slots.size(); ++i) {
        if (!music_slots[i].is_used) {
            music_slots[i].is_used = true;
            return i;
        }
    }
    return no_music;
}

// The exchange makes a second call for the same track do nothing. Meant for streamed tracks only,
// since the slot of a sampled one is an address and no index.
void free_slot(MusicTrack& track) {
    if (track.slot != no_music) {
        music_slots[std::exchange(track.slot, no_music)].is_used = false;
    }
}

void open_stream(MusicTrack& track, u32 flags) {
    track.slot = take_slot();
    const Ptr<SoundStream> stream = sound_stream_open(track.file_name, 0, static_cast<u16>(flags));
    sound_stream_set_group(stream, *music_sounds);
    track.source = stream;
    if (!stream) {
        free_slot(track);
    }
}

/// Lets a stream be heard again that was stopped while somebody else still uses it.
void begin_again(Ptr<SoundStream> stream, u32 flags) {
    // The whole set of flags is replaced, because the stream may have played once before and is to
    // loop now, or the other way round. The volume is set since a fade may have left it close to
    // 0.
    stream->flags = static_cast<u16>(flags);
    sound_stream_set_volume(stream, 1);
    sound_stream_play(stream);
}

void load_sample(MusicTrack& track) {
    const Ptr<ResourceRecord> file = resource_acquire(track.file_name);
    const ResourceUse<SoundSample> sample(file);
    const Ptr<SoundVoice> voice = sound_voice_create_2d(sample, 1);
    if (voice) {
        sound_voice_set_group(voice, *music_sounds);
    }
    // The track keeps its hold on the file for as long as it is in the list, because the voice
    // plays from that data; release gives both back.
    track.source = file;
    track.slot = static_cast<s32>(voice.address);
}

void release(MusicTrack& track) {
    if (track.kind == MusicTrack::sampled) {
        // The voice goes before the file whose sample it plays.
        sound_voice_destroy(voice_of(track));
        resource_release(track.source.as<ResourceRecord>());
    } else {
        sound_stream_release(track.source.as<SoundStream>());
    }
    heap_free(track.file_name);
}

// Overwrites current_music without dropping what was there, so the caller has to have faded out or
// dropped the old track first.
void begin(s32 track, u32 flags) {
    music_track_acquire(track, flags);
    *current_music = track;
}

/// A track whose file is still being opened begins after the pause.
void pause_track(s32 number, bool pause) {
    const Ptr<SoundStream> stream = stream_of(number);
    if (!stream) {
        return;
    }
    // The status and the action that depends on it have to belong together, so the lock is held
    // over both.
    const TitleLockScope lock(*stream_lock);
    const SoundStreamStatus status = sound_stream_get_status(stream);
    if (status == SoundStreamStatus::playing) {
        sound_stream_pause(stream, pause);
    } else if (status != SoundStreamStatus::ended && pause) {
        // Without this flag a stream that is not yet playing stays silent when it becomes ready.
        // The call that ends the pause then starts it with sound_stream_play.
        stream->flags &= ~SoundStream::starts_by_itself;
    } else if (status != SoundStreamStatus::ended) {
        sound_stream_play(stream);
    }
}

constexpr Ptr<s32> fading_music{0x2116EC};  // track that fades out

/// Brings the track back that is fading out.
void return_to_fading(f32 duration) {
    // Has to be cleared first: the fade-out below drops whatever fading_music names, which would
    // stop the very track that is coming back. Its use count stays as it is, because the fading
    // track still holds its use.
    const s32 track = std::exchange(*fading_music, no_music);
    if (const Ptr<SoundStream> stream = stream_of(track)) {
        begin_again(stream, stream->flags);  // a track that is played once may have ended meanwhile
    }
    music_track_fade_out_current(duration);
    *current_music = track;
    *queued_music = *following_music = no_music;
}

/// A track that was still heard once when another such track began. The game would let it return behind that, and go on
/// for ever.
struct {
    s32 track = no_music;
    s32 music = no_music;  // what returns in its place
} interrupted;

s32 music_behind(s32 following) {
    return following == interrupted.track ? interrupted.music : following;
}

// Example: loop 2 plays, then 5 once, then 7 once. When 7 begins, 5 is fading and 2 was to follow
// it, so this notes track 5 with music 2. When 7 ends, following_music is 5 and music_behind turns
// it into 2. Runs after the fade-out has set fading_music and before following_music is
// overwritten.
void note_interrupted() {
    const Ptr<SoundStream> stream = stream_of(*fading_music);
    // Looked up before the note is cleared, so that a third track played once still leads back to
    // the first loop.
    const s32 behind = music_behind(*following_music);
    interrupted = {};
    if (stream && !(stream->flags & SoundStream::loops)) {
        interrupted = {*fading_music, behind};
    }
}

/// Changes to a track when little is to be done for it, or nothing. Returns whether that was so.
bool switch_at_once(s32 track, f32 duration) {
    if (!is_track(track) || track == *queued_music) {
        return true;
    }
    // The track goes on as it is, and what was to come after it is forgotten.
    if (track == *current_music) {
        *following_music = no_music;
        return true;
    }
    if (track == *fading_music) {
        return_to_fading(duration);
        return true;
    }
    return false;
}

constexpr Ptr<f32> music_fade_end{0x32E5C8};     // reading of music_timer
constexpr Ptr<f32> music_fade_begin{0x32E5E0};   // reading of music_timer
constexpr Ptr<f32> music_fade_volume{0x32E5B0};  // of the fading track at first

/// Returns whether a track is still fading out.
bool fade() {
    const f32 now = static_cast<f32>(title_timer_read(*music_timer));
    // A duration of 0 ends here at once, which also keeps the division below from having 0 as its
    // divisor.
    if (!(now < *music_fade_end)) {
        return false;
    }
    // Falls from 1 to 0. With a begin of 100, an end of 140 and a reading of 110 it is -30 / -40 =
    // 0.75, so a track that began its fade at volume 0.8 is now at 0.6.
    const f32 rest = (now - *music_fade_end) / (*music_fade_begin - *music_fade_end);
    sound_stream_set_volume(stream_of(*fading_music), *music_fade_volume * rest);
    return true;
}

}  // namespace

constexpr Ptr<s32> transition_sound{0x2116FC};  // track of kind 1 that plays between two others
constexpr Ptr<b8> music_is_paused{0x32E5F0};

GUEST_FUNCTION(sub_0002EDE0, music_track_list_create);
void music_track_list_create() {
    *music_tracks = nullptr;
    *music_track_count = 0;
    for (const Ptr<s32> track :
         {current_music, fading_music, queued_music, following_music, suspended_music, transition_sound}) {
        *track = no_music;
    }
    *has_global_cue = *room_has_alternate_speakers = *music_is_paused = false;
    // The numbers in it belong to the old list and would name other tracks in the new one.
    interrupted = {};
    music_cue_enable();
    *music_timer = title_timer_create(10);
    std::ranges::fill(music_slots, MusicSlot{});
}

GUEST_FUNCTION(sub_0002EE70, music_track_list_destroy);
void music_track_list_destroy() {
    // Once the count is 0, numbers still held in current_music and the other roles no longer pass
    // is_track.
    std::ranges::for_each(all_tracks(), release);
    heap_free(std::exchange(*music_tracks, nullptr));
    *music_track_count = 0;
    title_timer_destroy(std::exchange(*music_timer, nullptr));
}

GUEST_FUNCTION(sub_0002EF20, music_track_find);
// The name is compared without the folder: "theme" finds "music\theme". The first match counts,
// whatever its kind, so a name can stand in the list for one kind only.
s32 music_track_find(Ptr<char> name) {
    const std::span<MusicTrack> tracks = all_tracks();
    const auto has_name = [&](const MusicTrack& track) {
        const auto folder_length = std::strlen(folder_of(track.kind).get());
        return text_equals(name, track.file_name + static_cast<std::ptrdiff_t>(folder_length));
    };
    const auto found = std::ranges::find_if(tracks, has_name);
    return found == tracks.end() ? no_music : static_cast<s32>(found - tracks.begin());
}

GUEST_FUNCTION(sub_0002F6A0, music_track_add);
s32 music_track_add(Ptr<char> name, MusicTrack::Kind kind) {
    if (const s32 known = music_track_find(name); known != no_music) {
        return known;
    }
    const u32 count = *music_track_count;
    const std::string file_name = std::string(folder_of(kind).get()) + name.get();
    const Ptr<char> own_name = heap_new<char>(static_cast<u32>(file_name.size() + 1));
    const auto tracks = heap_resize(*music_tracks, (count + 1) * sizeof(MusicTrack)).as<MusicTrack>();
    if (!tracks || !own_name) {
        heap_free(own_name);
        return no_music;
    }
    file_name.copy(own_name.get(), file_name.size());
    *music_tracks = tracks;
    MusicTrack& track = tracks[count];
    // A streamed track opens nothing yet; music_track_acquire does that on first use. For a
    // sampled one load_sample replaces the slot at once.
    track = {kind, own_name, nullptr, 0, no_music};
    if (kind == MusicTrack::sampled) {
        load_sample(track);
    }
    return static_cast<s32>((*music_track_count)++);
}

GUEST_REGISTERS(sub_0002EC80, music_track_acquire, EAX);
// Each call needs a music_track_drop later, also when the stream could not be opened, because the
// use is counted either way. A stream that still exists is restarted instead of being opened
// twice.
void music_track_acquire(s32 number, u32 flags) {
    if (MusicTrack* const track = find_streamed(number)) {
        if (const Ptr<SoundStream> stream = stream_of(number)) {
            begin_again(stream, flags);
        } else {
            open_stream(*track, flags);
        }
        ++track->use_count;
    }
}

GUEST_REGISTERS(sub_0002ED10, music_track_drop, EAX);
// Silences the track even if other uses remain, but closes the stream with the last use. With two
// uses the first drop leaves the stream stopped and open, ready for begin_again.
void music_track_drop(s32 number) {
    MusicTrack* const track = find_streamed(number);
    if (!track) {
        return;
    }
    const Ptr<SoundStream> stream = stream_of(number);
    sound_stream_stop(stream);
    free_slot(*track);
    if (track->use_count > 0 && --track->use_count == 0) {
        sound_stream_release(stream);
        track->source = nullptr;
    }
}

void music_track_fade_out_current(f32 duration) {
    // When nothing plays, a fade already under way goes on undisturbed.
    if (*current_music != no_music) {
        music_track_fade_out(*current_music, duration);
        *current_music = no_music;
    }
}

GUEST_FUNCTION(sub_0002ED70, music_track_fade_out);
void music_track_fade_out(s32 track, f32 duration) {
    // Only one track can fade at a time, so an earlier one that is still fading is cut off here.
    music_track_drop(*fading_music);
    *fading_music = track;
    *music_fade_begin = static_cast<f32>(title_timer_read(*music_timer));
    *music_fade_end = *music_fade_begin + duration;
    *music_fade_volume = static_cast<f32>(sound_stream_get_volume(stream_of(track)));
}

GUEST_FUNCTION(sub_0002EF90, music_track_switch);
void music_track_switch(s32 track, f32 duration) {
    if (switch_at_once(track, duration)) {
        return;
    }
    // A fade is already leading to the queued track, so it is enough to change what comes after
    // it; the duration is not used then.
    if (*queued_music != no_music) {
        *queued_music = track;
        return;
    }
    music_track_fade_out_current(duration);
    begin(track, in_a_loop);
    *following_music = no_music;
}

GUEST_FUNCTION(sub_0002F050, music_track_switch_through);
void music_track_switch_through(s32 track, s32 transition, f32 duration) {
    if (switch_at_once(track, duration)) {
        return;
    }
    if (*queued_music == no_music && *current_music == no_music) {
        begin(track, in_a_loop);
        return;
    }
    // By here a track is playing, so a fade begins, and its end is what starts the queued track in
    // music_track_update. If a track was queued already, the fade and the sound of the first
    // request go on and only the target changes.
    if (*queued_music == no_music) {
        music_track_fade_out_current(duration);
        *transition_sound = transition;
        if (const Ptr<SoundVoice> voice = is_track(transition) ? voice_of((*music_tracks)[transition]) : nullptr) {
            sound_voice_play(voice, 0);
        }
    }
    *queued_music = track;
}

GUEST_FUNCTION(sub_0002F140, music_track_play_once);
void music_track_play_once(s32 track, f32 duration) {
    // Unlike switch_at_once, this leaves following_music alone, so a track asked for twice still
    // leads back to the music behind it.
    if (!is_track(track) || track == *queued_music || track == *current_music) {
        return;
    }
    if (track == *fading_music) {
        return_to_fading(duration);
        return;
    }
    // Taken out of the queue, or music_track_update would begin it after the fade and overwrite
    // the track played once. It becomes the following music instead.
    const s32 waiting = std::exchange(*queued_music, no_music);
    music_track_fade_out_current(duration);
    note_interrupted();
    begin(track, once);
    *following_music = waiting != no_music ? waiting : *fading_music;  // also one that was told to stop just before
}

GUEST_FUNCTION(sub_0002F230, music_track_stop_all);
void music_track_stop_all(f32 duration) {
    *queued_music = *following_music = no_music;
    // The marker left here keeps music_cue_resume from starting the dropped track.
    if (*suspended_music >= 0) {
        music_track_drop(*suspended_music);
        *suspended_music = nothing_suspended;
    }
    music_track_fade_out_current(duration);
}

GUEST_FUNCTION(sub_0002F280, music_track_pause_all);
void music_track_pause_all(bool pause) {
    if (pause != *music_is_paused) {
        pause_track(*current_music, pause);
        pause_track(*fading_music, pause);
        title_timer_pause(*music_timer, pause);  // or the next track would begin meanwhile
        *music_is_paused = pause;
    }
}

void music_track_update() {
    if (*fading_music != no_music) {
        // Nothing else happens during a fade, so a current track that ends meanwhile is noticed
        // only after it.
        if (fade()) {
            return;
        }
        music_track_drop(std::exchange(*fading_music, no_music));
        if (*queued_music != no_music) {
            begin(std::exchange(*queued_music, no_music), in_a_loop);
        }
    }
    if (*current_music != no_music && sound_stream_get_status(stream_of(*current_music)) == SoundStreamStatus::ended) {
        // Dropped before the next one begins, which frees its slot and lets the same track be
        // opened anew.
        music_track_drop(std::exchange(*current_music, no_music));
        if (const s32 next = music_behind(std::exchange(*following_music, no_music)); next != no_music) {
            begin(next, in_a_loop);
        }
    }
}

}  // namespace title
