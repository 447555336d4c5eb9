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
    there_and_back = 4,      // once
    loop_with_own_keys = 5,  // as loop, with key pairs of its own
};
}  // namespace PlayModes
using PlayModes::PlayMode;

/// Playing state of one animation clip.
struct AnimPlayRecord : TypedInstance {
    PlayMode play_mode;
    u32 flags;  // bit 0: the animation's file is idle
    u16 first_frame;
    u16 last_frame;
    f32 rate;        // frames in a second
    f32 anchor;      // playing: frame time at which it stood on its first frame; stopped: the frame on which it holds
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

/// Starts a clip from the first to the last frame (0xFFFF asks the type) with a fade time and makes it the object's
/// current clip.
inline constexpr Original<void(Ptr<AnimPlayRecord> record, PlayMode mode, u16 first, u16 last, f32 rate, f32 fade)>
    anim_play_record_start{0x0017C0D0};

/// Pauses a clip or lets it go on where it stopped.
inline constexpr Original<void(Ptr<AnimPlayRecord> record, bool pause)> anim_play_record_pause{0x0017C190};

/// Returns the frame position of a clip at the frame clock, moved on by an offset.
inline constexpr Original<f64(Ptr<AnimPlayRecord> record, f32 offset)> anim_play_record_evaluate{0x0017C200};

/// Returns the clip's play mode (not 0) while it still runs and 0 once it has reached its end.
inline constexpr Original<u32(Ptr<AnimPlayRecord> record)> anim_play_record_running{0x0017C450};

/// Starts the object's current clip without a fade.
inline constexpr Original<void(Ptr<TypedObject> object, PlayMode mode, u16 first, u16 last, f32 rate)>
    anim_play_current_start{0x0017C580};

/// Returns the current frame position of a clip.
inline constexpr Original<f64(Ptr<AnimPlayRecord> record)> anim_play_record_get_frame{0x0017C630};

/// Gives the two keys around the current position, below the key count, and their weights.
inline constexpr Original<void(Ptr<AnimPlayRecord> record, u32 key_count, KeyBlend& keys)> anim_play_record_get_keys{
    0x0017C640};

/// Moves a clip to a frame position, from which it plays on.
inline constexpr Original<void(Ptr<AnimPlayRecord> record, f32 frame)> anim_play_record_set_frame{0x0017C740};

/// Changes the speed of a clip without moving its position.
inline constexpr Original<void(Ptr<AnimPlayRecord> record, f32 rate)> anim_play_record_set_rate{0x0017C800};

/// Returns the frame position of the object's current clip.
inline constexpr Original<f64(Ptr<TypedObject> object)> anim_play_current_get_frame{0x0017C830};

/// Moves the object's current clip to a frame position.
inline constexpr Original<void(Ptr<TypedObject> object, f32 frame)> anim_play_current_set_frame{0x0017C850};

/// Stops a clip and holds its current position.
inline constexpr Original<void(Ptr<AnimPlayRecord> record)> anim_play_record_stop{0x0017C870};

}  // namespace title
