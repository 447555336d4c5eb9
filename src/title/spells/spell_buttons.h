// Carries out what lies on the three spell buttons: spells, things to throw, things to use up, and the flight.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Finds the first spell button that is pressed: what lies on it, its index in the pad's controls, and which of the
/// three it is.
bool hero_spell_button_pressed(u32& action, u32& control, u32& slot);

/// True when the hero is in the one room where he may fly and the flight can start from where he is.
bool hero_spell_button_flight_allowed();

/// Turns a pressed spell button into a spell, the use of an item or the start of a flight.
void hero_spell_button_dispatch(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
