// Notices that the hero presses against a wall and finds the ledge he could mount there.
#pragma once

#include "guest/guest.h"
#include "title/obstacles/colliders.h"
#include "title/records.h"

namespace title {

/// Wall that the hero presses against.
struct ForwardContact : SegmentHit {
    enum Stick : u8 { at_rest = 0, pushed_partly = 1, pushed_fully = 2 };

    Stick stick;
    u8 unknown_85[3];
};
static_assert(sizeof(ForwardContact) == 88);

/// Ledge above a wall that the hero could mount.
struct LedgeTarget {
    b8 is_found;
    u32 mode;  // 0 or 1: how he mounts, index in the ledge fields of the HeroController
    u8 unknown_8[8];
    Mat4 placement;         // facing the wall
    Ptr<SceneFrame> frame;  // of the ground there
    u8 unknown_84[12];
    Mat4 frame_world;  // place of the frame when it was found
};
static_assert(sizeof(LedgeTarget) == 160);

/// Casts a short segment where the stick points and reports the surface touched and how far the stick is pushed.
bool hero_wall_contact_probe(Ptr<ActorRecord> hero, Ptr<HeroController> controller, ForwardContact& contact);

/// True when the wall touched has a top that the hero can mount; gives his place there.
bool hero_wall_contact_find_ledge(Ptr<ActorRecord> hero, Ptr<HeroController> controller, u32 mode,
                                  const Vec3& contact_point, const Vec3& wall_normal, LedgeTarget& target);

/// Finds the wall the hero presses against and keeps the ledge target and wall placement found there in the controller.
void hero_wall_contact_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
