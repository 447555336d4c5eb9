// Begins a character's current action and advances it every frame, whatever kind of action it is.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Read at the first update when the character has no size, else 20.
inline constexpr Ptr<char> late_radius_property{0x206FEC};

/// Begins the action with states from 272; not explained yet.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> action_272_enter{0x000A55E0};

/// Per-frame update of the action with states from 272; not explained yet.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> action_272_update{0x000A57E0};

/// Runs the update of the character's current action once all its models are loaded.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> character_action_update{
    0x000AF7D0};

/// Notes where the character stands and faces and begins the action that its record names.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> character_action_begin{
    0x000AF950};

}  // namespace title
