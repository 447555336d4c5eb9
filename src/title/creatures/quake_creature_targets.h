// Chooses where the quake creature goes and tells whether the hero is in its zone.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets the object's effect timer run out at once, if it has one.
inline constexpr Original<void(Ptr<NamedObject> object)> quake_creature_end_effect_timer{0x000B9F80};

/// Tells whether the hero is inside the creature's zone and ends the quake pause when he has left it.
inline constexpr Original<bool()> quake_creature_zone_holds_hero{0x000B9FA0};

/// Adds a level object to the places that the creature can choose from.
inline constexpr Original<void(Ptr<QuakeCreatureRecord> record, Ptr<NamedObject> candidate)>
    quake_creature_add_candidate{0x000BA180};

/// Chooses the nearest of the creature's five fixed points.
inline constexpr Original<void(Ptr<QuakeCreatureRecord> record)> quake_creature_choose_point{0x000BA1B0};

/// Draws and returns a random time for the creature to wait.
inline constexpr Original<f64(Ptr<QuakeCreatureRecord> record)> quake_creature_draw_wait{0x000BA220};

/// Returns the number (0 to 2) of the candidate nearest to an object.
inline constexpr Original<u8(Ptr<ActorRecord> target, Ptr<QuakeCreatureRecord> record)>
    quake_creature_nearest_candidate{0x000BA780};

/// Makes the candidate nearest to an object the creature's choice.
inline constexpr Original<void(Ptr<ActorRecord> target, Ptr<QuakeCreatureRecord> record)>
    quake_creature_choose_candidate{0x000BA840};

}  // namespace title
