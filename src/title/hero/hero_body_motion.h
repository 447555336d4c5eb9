// Hero state 14, in which his body moves until he lands, hangs on a ledge or collapses.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Writes the unit normal of a triangle given by three 16-byte corners; (0, 0, 1) for a degenerate one.
inline constexpr Original<void(const CollisionHit& triangle, Vec3& out), Registers<EAX, EDI>> triangle_normal{
    0x00098040};

/// Starts hero state 14 from its request: chooses the animation pair and sets direction, distance and mode.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroBodyBlock> body, Ptr<void> request)>
    hero_body_motion_enter{0x00098090};

/// Moves the body for one frame; 0 goes on, 1 back to the ground state, 2 hang on a ledge, 3 collapse.
inline constexpr Original<u32(Ptr<ActorRecord> hero, Ptr<HeroBodyBlock> body)> hero_body_motion_step{0x000987F0};

}  // namespace title
