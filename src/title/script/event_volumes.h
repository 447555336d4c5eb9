// Tells whether an object or a point lies in a volume of the level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<VolumeDef>> ledge_volume{0x331A8C};  // volume in which the second ledge test holds

/// Tells whether a point lies strictly inside a volume taken as a turned box.
inline constexpr Original<bool(Ptr<VolumeDef> volume, const Vec3& point)> event_volume_contains_point{0x00053E90};

/// Tells whether the binding's target stands in its sphere or axis-aligned box.
inline constexpr Original<bool(Ptr<EventBinding> binding)> event_volume_contains_target{0x00053FB0};

/// Remembers the volume that the target stands in and switches the second ledge test on.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_ledge_volume{0x00054080};

}  // namespace title
