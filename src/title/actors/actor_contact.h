// Tells whether actors touch each other.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether two upright actors touch, with a fixed margin around their radii.
bool actor_contact_test(Ptr<ActorRecord> a, Ptr<ActorRecord> b);

/// Tells whether an actor moved to a point would touch another occupant of its grid, and which one.
bool actor_contact_find_occupant(Ptr<ActorRecord> actor, Ptr<NavGrid> grid, const Vec3& point, Vec3* push_direction,
                                 Ptr<ActorRecord>* hit);

}  // namespace title
