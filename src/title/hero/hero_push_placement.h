// Tests whether the hero can take hold of a movable object and whether it has room to move.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Places the hero against the surface of an object; true when he is near and the object has room to move.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                               Ptr<SceneFrame> frame, const Vec3& first_hit, Vec3& normal, const Vec3& second_hit,
                               ObjectPushPlacement& result)>
    hero_push_placement_test{0x0007E830};

/// Finds the surface of a collider that faces the hero and its point nearest the middle; true when it is large enough.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<SceneFrame> frame, Vec3& first_hit, Vec3& normal,
                               Vec3& second_hit)>
    hero_push_placement_find_surface{0x000831C0};

}  // namespace title
