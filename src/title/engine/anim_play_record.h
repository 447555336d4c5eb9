// Keeps the playing state of every animation clip: start, pause, speed, current frame and whether it still runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts a clip from the first to the last frame (0xFFFF asks the type) with a fade time and makes it the object's
/// current clip.
inline constexpr Original<void(Ptr<AnimPlayRecord> record, u32 mode, u16 first, u16 last, f32 rate, f32 fade)>
    anim_play_record_start{0x0017C0D0};

/// Pauses a clip or lets it go on where it stopped.
inline constexpr Original<void(Ptr<AnimPlayRecord> record, bool pause)> anim_play_record_pause{0x0017C190};

/// Returns the frame position of a clip at the frame clock, moved on by an offset.
inline constexpr Original<f64(Ptr<AnimPlayRecord> record, f32 offset)> anim_play_record_evaluate{0x0017C200};

/// Returns the clip's play mode (not 0) while it still runs and 0 once it has reached its end.
inline constexpr Original<u32(Ptr<AnimPlayRecord> record)> anim_play_record_running{0x0017C450};

/// Starts the object's current clip without a fade.
inline constexpr Original<void(Ptr<TypedObject> object, u32 mode, u16 first, u16 last, f32 rate)>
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
