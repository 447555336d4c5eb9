// Finds the nearest edge of the ground around the hero, from which he can hang, jump or be held back.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Edge of the ground near the hero.
struct LedgeEdge {
    Vec3 start;
    Vec3 end;
    Vec3 foot;     // its point nearest to the place that was searched around
    Vec3 outward;  // horizontal unit vector
    b8 is_found;
    Ptr<SceneFrame> frame;  // that it belongs to
    b8 is_marked;           // the ground around it carries the surface mark 0x400
    u8 unknown_57[3];
};
static_assert(sizeof(LedgeEdge) == 60);

/// Finds the nearest edge of the walkable ground around a point that has free space beyond it; true when there is one.
bool hero_edge_probe_find(const Mat4& placement, const Vec3& extents, const GatherBuffer& colliders, f32 clearance,
                          f32 distance_limit, f32 height_limit, LedgeEdge& edge);

/// Moves a placement onto the nearest ground edge around an offset point; false when there is none.
bool hero_edge_probe_place(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const Vec3& offset,
                           const Mat4& placement, Mat4& out);

}  // namespace title
