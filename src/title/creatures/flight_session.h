// Puts the hero into the air for the flight minigame and brings him back to his feet.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives the hero's flight fields their starting values and sets flight state 1.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_reset_hero{0x0006BB60};

/// Puts the hero into the air in the given mode (0, 1, 2, 3 or 6).
inline constexpr Original<void(Ptr<ActorRecord> hero, s32 mode)> flight_start{0x0006BCB0};

/// Ends the flight, with the dismount animation when asked, and hides the score panel.
inline constexpr Original<void(Ptr<ActorRecord> hero, s32 dismount)> flight_end{0x0006C190};

/// Grows and moves the hoops of course types 2 and 3 and tests the hero's passes.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_course_run_hoops{
    0x0006E180};

}  // namespace title
