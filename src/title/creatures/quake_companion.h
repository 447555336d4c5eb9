// Moves the companion that the quake creature carries and throws at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Restarts the level's quake creature and its companion when the timed icon on the HUD is refilled.
inline constexpr Original<void()> quake_creature_restart{0x000BA5F0};

/// Sets the companion's throw block (record +8) to its starting values.
inline constexpr Original<void(Ptr<void> throw_block)> quake_companion_reset_throw{0x000BD400};

/// Makes this companion the one that the level frame moves in flight.
inline constexpr Original<void(Ptr<QuakeSubRecord> companion)> quake_companion_publish{0x000BD420};

/// Gives the companion to its carrier to be picked up.
inline constexpr Original<void(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion, Ptr<u8> flag)>
    quake_companion_take_up{0x000BD430};

/// Keeps the companion at a node of its carrier's model.
inline constexpr Original<void(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion)> quake_companion_place_in_hand{
    0x000BD460};

/// Runs the companion's state: shown, taken up, carried, thrown at the hero or dropped.
inline constexpr Original<void(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion, Ptr<u8> flag)>
    quake_companion_update{0x000BD5F0};

/// Moves the published companion while it flies.
inline constexpr Original<void()> quake_companion_update_flight{0x000BDC20};

}  // namespace title
