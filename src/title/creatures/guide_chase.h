// Lets the flying hero chase a guide that drops hoops while a swarm clings to him and drains his health.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Finds the place of the hero on his track and keeps the guide a set lead ahead of it.
inline constexpr Original<void(Ptr<FlightRecord> flight, const Mat4& hero_matrix)> guide_chase_move_guide{0x0006D810};

/// Runs the guide chase for one frame: guide, dropped hoops, swarm, health and the restart at a checkpoint.
inline constexpr Original<void(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    flight_course_3_update{0x0006ED40};

}  // namespace title
