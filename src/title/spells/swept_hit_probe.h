// Finds what a spell or a thrown thing strikes on its way and makes it react.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Moves a spell or thrown thing along a line, lets whatever it strikes react and tells whether it struck anything.
inline constexpr Original<bool(Ptr<SceneFrame> source, const Vec3& start, const Vec3& end, Vec4* hit_point, u32 mode)>
    swept_hit_probe_run{0x00019040};

/// Lets the probe pass through nothing again.
void swept_hit_probe_clear_ignored();

/// Who launched the effect whose hit is tested; it is never hit.
inline constexpr Ptr<Ptr<ActorRecord>> strike_aiming_actor{held<0x3208A0>};

}  // namespace title
