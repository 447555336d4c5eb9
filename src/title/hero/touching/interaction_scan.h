// Finds out every frame which objects near the hero he could act on from where he stands.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> first_vessel_filler_type{0x205B10};  // of objects that fill the first vessel
inline constexpr Ptr<char> pushable_property{0x205B1C};         // above 0.5: the hero can push the object

// Jump table: the branches of object classes, by class from 4 on, and for each branch the place of its code.
inline constexpr Ptr<const u32> interaction_scan_entries{0x83900};  // 8
inline constexpr Ptr<const u8> interaction_scan_cases{0x83920};     // 107

/// Runs the placement test of every gathered object and keeps each success in its candidate slot of the controller.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_interaction_scan{
    0x000834C0};

}  // namespace title
