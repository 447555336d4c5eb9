// Tells whether an object or a point lies in a volume of the level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Tells whether a point lies in a volume taken as a turned box.
bool event_volume_contains_point(Ptr<VolumeDef> volume, const Vec3& point);

/// The point as seen from the middle of a turned box, along its axes.
Vec3 event_volume_local_point(const VolumeDef& volume, const Vec3& point);

/// Tells whether a binding's target stands in its volume: a ball, or a box that is taken as not turned.
bool event_volume_contains_target(Ptr<EventBinding> binding);

/// Notes the volume that the target stands in and switches the second ledge test on.
void event_poll_ledge_volume(Ptr<EventBinding> binding);

inline constexpr Ptr<Ptr<VolumeDef>> ledge_volume{held<0x331A8C>};  // volume in which the second ledge test holds

}  // namespace title
