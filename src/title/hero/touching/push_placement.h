// Tests whether the hero can take hold of a movable object and whether it has room to move.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Where the hero stands to push an object.
struct ObjectPushPlacement {
    b8 is_found;
    u8 unknown_1[15];
    Mat4 placement;  // facing the surface
    Ptr<NamedObject> object;
    Ptr<SceneFrame> frame;  // of the surface
    u8 unknown_88[8];
};
static_assert(sizeof(ObjectPushPlacement) == 96);

/// Places the hero against the surface of an object; true when he is near and the object has room to move.
bool hero_push_placement_test(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<NamedObject> object,
                              Ptr<SceneFrame> frame, const Vec3& first_hit, Vec3& normal, const Vec3& second_hit,
                              ObjectPushPlacement& result);

/// Finds the surface of a collider that faces the hero and its point nearest the middle; true when it is large enough.
bool hero_push_placement_find_surface(Ptr<ActorRecord> hero, Ptr<SceneFrame> frame, Vec3& first_hit, Vec3& normal,
                                      Vec3& second_hit);

}  // namespace title
