// Carries the hero along an animation onto a ledge, across from an edge, or up to an object that he slides.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 6, in which he mounts the ledge that the wall contact found.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_ledge_enter{
    0x0007F2E0};

/// Runs hero state 6: carries him along the animation onto the ledge, also when the ledge moves.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_ledge_update{
    0x0007F3F0};

/// Starts hero state 12, in which he crosses from an edge to the spot found by the edge target search.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_edge_enter{
    0x00080530};

/// Runs hero state 12: carries him along the animation to the spot, also when the ground there moves.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_edge_update{
    0x00080640};

/// Starts hero state 52, in which he steps up to an object of script list 3.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_slide_enter{
    0x00082DC0};

/// Runs hero state 52: moves him to the object and, late in the animation, sets it sliding.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_slide_update{
    0x00082E80};

}  // namespace title
