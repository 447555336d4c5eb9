// Tells how high the surface lies under or above a place, for the hero's moves and the flight minigame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether ground flat enough to stand on lies under the hero, and whether it carries the surface mark 0x400.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const Mat4& placement, f32 depth,
                               bool* marked)>
    hero_ground_probe_walkable{0x0007E5C0};

/// Casts a vertical segment through the placement and gives the height, object and triangle it meets; false on a miss.
inline constexpr Original<bool(const Mat4& placement, const Vec3& extents, const GatherBuffer& colliders, f32& height,
                               u8 unused, Ptr<SceneFrame>* object, CollisionHit* triangle)>
    hero_ground_probe_height{0x0007ED20};

}  // namespace title
