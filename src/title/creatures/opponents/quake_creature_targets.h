// Chooses where the quake creature goes and tells whether the hero is in its zone.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets the object's effect timer run out at once, if it has one.
void quake_creature_end_effect_timer(Ptr<NamedObject> object);

/// Tells whether the hero is inside the creature's zone and ends the quake pause when he has left it.
bool quake_creature_zone_holds_hero();

/// Adds a level object to the places that the creature can choose from; there is room for three.
void quake_creature_add_candidate(Ptr<QuakeCreatureRecord> record, Ptr<NamedObject> candidate);

/// Chooses the nearest of the creature's five fixed points.
void quake_creature_choose_point(Ptr<QuakeCreatureRecord> record);

/// Draws and returns how many seconds pass until the next stamp.
f64 quake_creature_draw_wait(Ptr<QuakeCreatureRecord> record);

/// Returns the number (0 to 2) of the candidate nearest to an object.
u8 quake_creature_nearest_candidate(Ptr<ActorRecord> target, Ptr<QuakeCreatureRecord> record);

/// Makes the candidate nearest to an object the creature's choice.
void quake_creature_choose_candidate(Ptr<ActorRecord> target, Ptr<QuakeCreatureRecord> record);

}  // namespace title
