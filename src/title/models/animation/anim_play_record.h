// Keeps the playing state of every animation clip: start, pause, speed, current frame and whether it still runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/typed_object.h"

namespace title {

namespace PlayModes {
/// How an animation plays.
enum PlayMode : u32 {
    stopped = 0,
    once = 1,  // and holds the last frame
    loop = 2,
    to_and_fro = 3,
    once_backward = 4,  // from the last frame, and holds the first one
    loop_backward = 5,
};
}  // namespace PlayModes
using PlayModes::PlayMode;

/// Playing state of one animation clip.
struct AnimPlayRecord : TypedInstance {
    static constexpr u32 file_is_idle = 0x1;  // a flag: the record does not demand its file

    PlayMode play_mode;
    u32 flags;
    u16 first_frame;
    u16 last_frame;  // 0xFFFF: that of the animation, which is not loaded yet
    f32 rate;        // frames in a second
    /// Playing: the frame time at which it began. With a rate of 0: how many frames it has played. Stopped: the frame
    /// on which it stands.
    f32 anchor;
    f32 pause_time;  // frame time; 0: not paused
    f32 start_time;  // on the frame clock
    f32 fade_time;   // seconds in which it fades in over the older clips; 0: at once; negative: its fixed weight
};
static_assert(sizeof(AnimPlayRecord) == 48);

/// Play record of an animation that lies in a file of its own.
struct FilePlayRecord : AnimPlayRecord {
    Ptr<ResourceRecord> file;  // with a TrackResource or a ValueTable
};
static_assert(sizeof(FilePlayRecord) == 52);

inline constexpr u16 anim_play_unknown_frame = 0xFFFF;  // what an animation without data has for its last frame

/// The last frame of a clip's animation: unknown while its file may still come, and 0 when that could not be read, so
/// that the clip ends at once.
u16 anim_play_last_frame(Ptr<AnimPlayRecord> record);

/// Whether the file of a clip's animation is still being read.
bool anim_play_is_loading(Ptr<AnimPlayRecord> record);

/// Starts a clip and makes it its object's current one. Frame number 0xFFFF stands for the animation's last frame.
void anim_play_record_start(Ptr<AnimPlayRecord> record, PlayMode mode, u16 first, u16 last, f32 rate, f32 fade);

/// Pauses a clip or lets it go on where it stopped.
void anim_play_record_pause(Ptr<AnimPlayRecord> record, bool pause);

/// Lets a clip stand where it stood when this was called last, or when it began.
void anim_play_record_hold_back(Ptr<AnimPlayRecord> record);

/// Stops a clip, which then stands on the frame that it has reached.
void anim_play_record_stop(Ptr<AnimPlayRecord> record);

/// Returns the clip's play mode while it runs, and `stopped` once it has stopped or reached its end.
PlayMode anim_play_record_running(Ptr<AnimPlayRecord> record);

/// Return the frame on which a clip stands, with the fraction to the next one: now, and after `offset` more frames.
f64 anim_play_record_get_frame(Ptr<AnimPlayRecord> record);
f64 anim_play_record_evaluate(Ptr<AnimPlayRecord> record, f32 offset);

/// Gives the two keys, of so many, between which a clip stands, and their weights.
void anim_play_record_get_keys(Ptr<AnimPlayRecord> record, u32 key_count, KeyBlend& keys);

/// Moves a clip to a frame, from which it plays on.
void anim_play_record_set_frame(Ptr<AnimPlayRecord> record, f32 frame);

/// Changes the speed of a clip, which plays on from where it stands.
void anim_play_record_set_rate(Ptr<AnimPlayRecord> record, f32 rate);

// The same for an object's current clip.

void anim_play_current_start(Ptr<TypedObject> object, PlayMode mode, u16 first, u16 last, f32 rate);
f64 anim_play_current_get_frame(Ptr<TypedObject> object);
void anim_play_current_set_frame(Ptr<TypedObject> object, f32 frame);

}  // namespace title
