// Finds out whether the hero can get onto a vertical course, from its top or its side, and puts him on it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Computes the pose on top of a vertical course and tells whether the hero stands right to take it.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> course,
                               TravelPose& pose)>
    hero_vertical_travel_pose_on_top{0x0008E400};

/// Computes the pose beside a vertical course and tells whether the hero stands right to take it.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> course,
                               TravelPose& pose)>
    hero_vertical_travel_pose_beside{0x0008E630};

/// Puts the hero onto a vertical course from its top or its side and starts the matching animation (state 41).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_vertical_travel_enter{
    0x0008E940};

}  // namespace title
