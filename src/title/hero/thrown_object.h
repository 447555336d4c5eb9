// The hero's throw (state 56), the flight of the object and its effect where it lands.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the byte 0x33E24C, set while the effect of a landed thrown object lasts.
inline constexpr Original<u8()> thrown_object_effect_running{0x0009CA80};

/// Returns the byte 0x33E24D, set when a thrown object has landed.
inline constexpr Original<u8()> thrown_object_effect_active{0x0009CA90};

/// Counts down the time for which the effect of a landed thrown object lasts.
inline constexpr Original<void()> thrown_object_timer_step{0x0009CAA0};

/// Moves the thrown object for one frame until it rests, then switches it off and starts its effect there.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<ThrownObject> thrown)> thrown_object_update{0x0009CAF0};

/// Starts hero state 56: plays the use animation and resets the release values.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<ThrownObject> thrown)> thrown_object_release_enter{
    0x0009CF90};

/// Releases the object at the set point of the use animation; true when the animation has ended.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<ThrownObject> thrown)> thrown_object_release_step{0x0009CFE0};

}  // namespace title
