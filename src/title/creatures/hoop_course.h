// Sets hoops ahead of the flying hero and counts those that he passes or misses.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Goes one hoop distance further along the path and gives the placement of a hoop there.
inline constexpr Original<void(Mat4& out)> hoop_course_place_next{0x00069B30};

/// Poses the hoops; when the hero crosses the current one, scores a hit or a miss and moves that hoop to the end of the
/// row.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hoop_course_update{0x00069C10};

/// Sets three hoops along one of two paths, chosen by the name, shows the score panel and starts the course.
inline constexpr Original<void(Ptr<char> name)> hoop_course_start{0x0006DFB0};

}  // namespace title
