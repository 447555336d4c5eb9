// Notices that the hero presses against a wall and finds the ledge he could mount there.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Casts a short segment where the stick points and reports the surface touched and how far the stick is pushed.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, ForwardContact& contact)>
    hero_wall_contact_probe{0x0007EFA0};

/// True when the wall touched has a top that the hero can mount; gives his place there.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, u32 mode,
                               const Vec3& contact_point, const Vec3& wall_normal, LedgeTarget& target)>
    hero_wall_contact_find_ledge{0x0007F610};

/// Finds the wall the hero presses against and keeps the ledge target and wall placement found there in the controller.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_wall_contact_update{
    0x00083990};

}  // namespace title
