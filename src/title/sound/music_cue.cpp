// Changes the music when another cue comes into force, and between the tracks of one cue at random times.
#include "title/sound/music_cue.h"

#include <utility>

#include "title/maths/random_numbers.h"
#include "title/sound/music_track.h"
#include "title/system/title_timer.h"

namespace title {

namespace {

// Picks the cue in force, the global one before the room's, and turns it into calls of the music
// track functions. music_cue_follow compares that cue with a copy of the one applied last, takes
// it over when it differs, and swaps its two tracks once a deadline has passed. The position tells
// which track plays and doubles as the off switch, so music_cue_follow returns early after a
// suspend until the cues are enabled again. Fades are in tenths of a second, deadlines in seconds.
constexpr s16 usual_fades[] = {40, 5};                // tenths of a second in which the tracks of a cue fade out
constexpr Number time_between_changes{0x1FAC54, 60};  // seconds at least, and twice as many at most

f64 seconds_now() {
    constexpr Number tick{0x1FAC38, 0.1};
    return static_cast<f64>(title_timer_read(*music_timer)) * tick;
}

constexpr Ptr<MusicCue> applied_cue{0x32E5B4};

// No cue of mode 0 or 1 equals this, so the next music_cue_follow takes over whatever is in force,
// even a cue without tracks. The fade times stay, because present_fade still needs them for that
// change.
void forget_applied_cue() {
    applied_cue->first_track = applied_cue->second_track = no_music;
    applied_cue->mode = MusicCue::Mode(0xFFFF);
}

constexpr Ptr<s32> cue_position{0x32E5A8};

/// How long the track of the applied cue fades out that is playing now.
f32 present_fade() {
    return *cue_position == 0 ? applied_cue->first_fade : applied_cue->second_fade;
}

constexpr Ptr<f32> next_cue_change{0x32E5E4};  // seconds of music_timer

void take_over(const MusicCue& cue, f64 now) {
    if (cue.first_track != no_music || cue.second_track != no_music) {
        const s32 position = cue.first_track == no_music;
        // present_fade has to run before the position and the applied cue are overwritten: the
        // track that goes out fades with the time of its own cue.
        music_track_switch(position ? cue.second_track : cue.first_track, present_fade());
        *cue_position = position;
    } else {
        music_track_stop_all(usual_fades[0]);
        *cue_position = 0;
    }
    *applied_cue = cue;
    *next_cue_change =
        static_cast<f32>(now + cue.shortest_time + random_f32() * (cue.longest_time - cue.shortest_time));
}

/// Changes to the other track of the cue, if it has one and wants it now.
void change_track() {
    // Once follows_once has reached position 1, the deadline stays in the past and this returns
    // early.
    const bool changes = applied_cue->mode == MusicCue::takes_turns ||
                         (applied_cue->mode == MusicCue::follows_once && *cue_position == 0);
    if (!changes) {
        return;
    }
    const s32 position = 1 - *cue_position;
    music_track_switch(position ? applied_cue->second_track : applied_cue->first_track, present_fade());
    *cue_position = position;
    *next_cue_change = static_cast<f32>(seconds_now() + (1 + random_f32()) * time_between_changes);
}

}  // namespace

MusicCue music_cue_create(s16 mode, f32 shortest_time, f32 longest_time) {
    return {no_music, no_music, MusicCue::Mode(mode), shortest_time, longest_time, usual_fades[0], usual_fades[1]};
}

void music_cue_follow(const MusicCue& of_room) {
    if (*cue_position == cues_are_off) {
        return;
    }
    const f64 now = seconds_now();
    const MusicCue& cue = *has_global_cue ? *global_cue : of_room;
    const MusicCue& applied = *applied_cue;
    // Cues that differ in their times alone count as the same. The reference shows the new cue
    // after take_over, so the deadline check below already uses its tracks.
    if (cue.first_track != applied.first_track || cue.second_track != applied.second_track ||
        cue.mode != applied.mode) {
        take_over(cue, now);
    }
    if (applied.first_track != no_music && applied.second_track != no_music && now > *next_cue_change) {
        change_track();
    }
}

GUEST_FUNCTION(sub_0002F350, music_cue_set_global);
void music_cue_set_global(Ptr<char> first_name, Ptr<char> second_name, s16 mode, f32 shortest_time, f32 longest_time) {
    const auto find = [](Ptr<char> name) { return static_cast<s16>(*name ? music_track_find(name) : no_music); };
    *global_cue = music_cue_create(mode, shortest_time, longest_time);
    global_cue->first_track = find(first_name);
    global_cue->second_track = find(second_name);
    *has_global_cue = global_cue->first_track != no_music || global_cue->second_track != no_music;
}

GUEST_FUNCTION(sub_0002F660, music_cue_disable);
void music_cue_disable(bool off) {
    if (off) {
        *cue_position = cues_are_off;
    } else {
        *cue_position = 0;
        forget_applied_cue();
    }
}

GUEST_FUNCTION(sub_0002F9C0, music_cue_suspend);
void music_cue_suspend(f32 duration) {
    const Ptr<s32> remembered = *queued_music != no_music      ? queued_music
                                : *following_music != no_music ? following_music
                                                               : current_music;
    *suspended_music = *remembered != no_music ? *remembered : nothing_suspended;
    // The track's number is saved before this, since the fade clears current_music. With a queued
    // track the fade is already under way.
    if (remembered != queued_music) {
        music_track_fade_out_current(duration);
    }
    *remembered = no_music;
    *cue_position = cues_are_off;
}

GUEST_FUNCTION(sub_0002FA60, music_cue_resume);
void music_cue_resume() {
    // With nothing_suspended the switch does nothing, as that is no track number.
    music_track_switch(std::exchange(*suspended_music, no_music), usual_fades[0]);
    music_cue_enable();
}

}  // namespace title
