// Moves the three objects of one level that float above their places.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets up the level module with three raised objects: room links, objects, raised matrices and the shared effect.
inline constexpr Original<void()> triad_slot_set_up_level{0x000D4950};

/// Derives the slot's centre and swing rest values from its object's frame.
inline constexpr Original<void(Ptr<TriadSlot> slot)> triad_slot_derive_placement{0x000D4C50};

/// Starts the sequence of the three linked objects for a script command and places and starts their shared effect.
inline constexpr Original<void()> triad_slots_start{0x000D4DA0};

/// Moves one slot's object through idle, swing and return for this frame.
inline constexpr Original<void(Ptr<TriadSlot> slot)> triad_slot_step{0x000D4F00};

/// Steps the three slots and the two watched objects, with their sounds and their catch of the hero.
inline constexpr Original<void()> triad_slots_update{0x000D5770};

/// Destroys the shared effect frame of the raised-object level module at level end.
inline constexpr Original<void()> triad_slot_release_effect{0x000D5F60};

}  // namespace title
