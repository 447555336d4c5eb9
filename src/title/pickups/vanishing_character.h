// A character who acts, hits the hero when he is near and at last vanishes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds the character's record with its model and walker when its behaviour state begins.
inline constexpr Original<void(Ptr<ActorRecord> character)> vanishing_character_create{0x00063C00};

/// Moves the value at +72 one step up or down, depending on the current action.
inline constexpr Original<void(Ptr<ActorRecord> character)> vanishing_character_ramp_step{0x00063CB0};

/// Runs the character's eight states: acts, hits the hero when he is near and at last vanishes in an effect.
inline constexpr Original<void(Ptr<ActorRecord> character)> vanishing_character_update{0x00063D40};

/// Answers a hit message with state 4 and its animation and uses the message up.
inline constexpr Original<void(Ptr<ActorRecord> character)> vanishing_character_take_hit{0x00063FE0};

/// Releases the character's model, walker and record when its behaviour state ends.
inline constexpr Original<void(Ptr<ActorRecord> character)> vanishing_character_destroy{0x00064050};

}  // namespace title
