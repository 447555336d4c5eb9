// Builds the record in which every character keeps what it is doing, from its named properties, and lets level scripts
// set single fields.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Registers the character's models and fills its action record from its named properties; the class sets the action
/// kind afterwards.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> action_record_construct{
    0x000AB3C0};

/// Sets the path parameter beyond which a script-driven walker may stop.
inline constexpr Original<void(Ptr<ActorRecord> character, f32 parameter)> action_record_set_stop_parameter{0x000ACAD0};

/// Gives a waiting script-driven walker the signal to set off.
inline constexpr Original<void(Ptr<ActorRecord> character)> action_record_set_go{0x000ACAF0};

/// Lets a stopped script-driven walker walk on as if the hero stood beside it.
inline constexpr Original<void(Ptr<ActorRecord> character)> action_record_set_hero_near{0x000ACB10};

/// Holds a script-driven walker where it is, or lets it go again.
inline constexpr Original<void(Ptr<ActorRecord> character, bool held)> action_record_set_held{0x000ACB30};

/// Allows idle animations at the end of a pause when the number, rounded down, is not 0.
inline constexpr Original<void(Ptr<ActorRecord> character, f32 value)> action_record_set_idling{0x000B0230};

/// Makes a stroller run when the number, rounded down, is not 0, and walk otherwise.
inline constexpr Original<void(Ptr<ActorRecord> character, f32 value)> action_record_set_running{0x000B0260};

}  // namespace title
