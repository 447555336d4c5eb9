// Carries out what lies on the three spell buttons: spells, things to throw, things to use up, and the flight.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Finds the first spell button that is down and gives its action id, control index and slot 0 to 2.
inline constexpr Original<bool(u32& action, u32& control, u32& slot)> hero_spell_button_pressed{0x0007DF40};

/// True when the hero is in the one room where he may fly and the flight can start from where he is.
inline constexpr Original<bool()> hero_spell_button_flight_allowed{0x00085140};

/// Turns a pressed spell button into a spell, the use of an item or the start of a flight.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_spell_button_dispatch{
    0x000851C0};

}  // namespace title
