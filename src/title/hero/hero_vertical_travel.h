// Lets the hero ride up and down a vertical course, change to its other end behind a fade, and step off.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Notes the direction and, between the two ends of the course, starts the transfer to the upper (1) or lower (-1)
/// placement.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller, s32 direction)>
    hero_vertical_travel_start_transfer{0x0008EBE0};

/// Fades the picture out, moves the hero and the camera to the other placement and fades in again.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    hero_vertical_travel_update_transfer{0x0008ECF0};

/// Lets the hero glide onto a vertical course, ride it with the stick and leave it at either end (state 42).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_vertical_travel_update{
    0x0008EE40};

}  // namespace title
