// Finds out every frame which objects near the hero he could act on from where he stands.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the placement test of every gathered object and keeps each success in its candidate slot of the controller.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_interaction_scan{
    0x000834C0};

inline constexpr Text first_vessel_filler_type{0x205B10, "second"};  // of objects that fill the first vessel
inline constexpr Text pushable_property{0x205B1C, "pushable"};       // above 0.5: the hero can push the object

}  // namespace title
