// Fades out the sounds of objects, and starts sounds at set frames of an animation.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fades out the sounds of an object's parts over a number of seconds; nothing when five fades are running.
inline constexpr Original<void(Ptr<ActorRecord> object, f32 duration)> creature_sounds_fade_start{0x000653F0};

/// Lowers the fading sounds for one frame and stops those that have faded out.
inline constexpr Original<void()> creature_sounds_fade_update{0x000654B0};

/// Starts the animation of an object whose three sounds begin at set frames of it.
inline constexpr Original<void(Ptr<ActorRecord> object)> creature_sounds_timed_start{0x00065580};

/// Starts the next of the three sounds when the animation has reached its frame.
inline constexpr Original<void()> creature_sounds_timed_update{0x000655F0};

}  // namespace title
