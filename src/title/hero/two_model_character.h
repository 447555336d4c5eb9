// Runs a character of two models that makes timed moves along its path.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Allocates the character's record, builds its behaviour part and loads its two attached models.
inline constexpr Original<void(Ptr<ActorRecord> actor)> two_model_character_create{0x0009D850};

/// Runs the character's five-state machine for one frame, with its timed move along the path.
inline constexpr Original<void(Ptr<ActorRecord> actor)> two_model_character_update{0x0009D8C0};

/// Releases the two attached models and the record.
inline constexpr Original<void(Ptr<ActorRecord> actor)> two_model_character_destroy{0x0009DB80};

/// Starts the character's timed move between the two points of its path at the given speed.
inline constexpr Original<void(Ptr<ActorRecord> character, f32 speed)> two_model_character_move_start{0x0009DBC0};

}  // namespace title
