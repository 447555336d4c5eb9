// Finds out every frame which objects near the hero he could act on from where he stands.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> item_34_object_type{0x205B10};  // of objects that turn item 21 into item 34
inline constexpr Ptr<char> pushable_property{0x205B1C};    // above 0.5: the hero can push the object

/// Runs the placement test of every gathered object and keeps each success in its candidate slot of the controller.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_interaction_scan{
    0x000834C0};

}  // namespace title
