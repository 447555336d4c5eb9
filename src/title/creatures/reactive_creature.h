// Objects that react in their own way when a spell strikes them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets an object that a spell has struck react by its kind and the spell.
inline constexpr Original<void(Ptr<ActorRecord> object, u8 flag)> reactive_creature_react{0x00068670};

/// Plays the fixed animation of an object in state 23 and moves it on to state 25.
inline constexpr Original<void(Ptr<ActorRecord> object)> reactive_creature_release{0x00068B20};

/// Puts an object of kind 10 into state 10 for a small value and into state 9 for any other.
inline constexpr Original<void(Ptr<ActorRecord> object, f32 value)> reactive_creature_switch_kind_10{0x00068B70};

/// Runs the object for one frame: animations, events and its linked mover.
inline constexpr Original<void(Ptr<ActorRecord> object)> reactive_creature_update{0x00068BE0};

/// Puts the object into state 6 for a small value and into state 5 for any other, with the animation of that state.
inline constexpr Original<void(Ptr<ActorRecord> object, f32 value)> reactive_creature_switch{0x000690C0};

/// Builds the object's record when its behaviour state begins and chooses its first state by its kind.
inline constexpr Original<void(Ptr<ActorRecord> object)> reactive_creature_create{0x00069130};

/// Posts an event for a struck object and may start a script of its definition.
inline constexpr Original<void(Ptr<ActorRecord> object, f32 value, u32 flag)> reactive_creature_run_script{0x0009FAA0};

}  // namespace title
