// Hands the hero a request from another actor, such as being grabbed or hit.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Hands the hero a request unless one is pending or the target is not the hero; reached through a routine table.
void hero_request_post(const Vec3& vector, Ptr<ActorRecord> target, u32 value);

/// Hits the hero, unless somebody holds him. A hit that he has not dealt with yet is forgotten.
void hero_request_hit(const Vec3& place, Ptr<NamedObject> source, f32 damage);

}  // namespace title
