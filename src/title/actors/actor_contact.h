// Tells whether actors touch each other.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether two upright actors touch, with a fixed margin around their radii.
inline constexpr Original<bool(Ptr<ActorRecord> a, Ptr<ActorRecord> b)> actor_contact_test{0x0009FF50};

/// Tells whether an actor moved to a point would touch another occupant of its grid, and which one.
inline constexpr Original<bool(Ptr<ActorRecord> actor, Ptr<NavGrid> grid, const Vec3& point, Vec3* push_direction,
                               Ptr<ActorRecord>* hit)>
    actor_contact_find_occupant{0x000A22A0};

}  // namespace title
