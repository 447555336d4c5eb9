// Tells how high the surface lies under or above a place, for the hero's moves and the flight minigame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether ground flat enough to stand on lies under the hero, and whether it is marked. Without a place for that
/// answer, marked ground does not count.
bool hero_ground_probe_walkable(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const Mat4& placement, f32 depth,
                                bool* marked);

/// Casts a vertical segment through the placement and gives the height, object and triangle it meets; false on a miss.
bool hero_ground_probe_height(const Mat4& placement, const Vec3& extents, const GatherBuffer& colliders, f32& height,
                              u8 unused = 0, Ptr<SceneFrame>* object = nullptr, CollisionHit* triangle = nullptr);

}  // namespace title
