// Runs the flight minigame once per frame: start requests, the hoops, the rules of the current course and the state of
// the flying hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Belongs to the gate course; neither it nor its arguments are explained yet.
inline constexpr Original<void()> gate_course_companion{0x0006A750};

/// Runs the gate course for one frame.
inline constexpr Original<void(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    gate_course_update{0x000716A0};

/// Runs the flight minigame for one frame: camera blend, start request, hoop course, course mode, then the flight
/// state.
void flight_driver_update();

inline constexpr Ptr<f32> camera_blend_target{0x212458};  // zoom that the flight camera goes towards
inline constexpr Ptr<f32> camera_blend{0x21245C};         // both view scales of the camera during a flight

}  // namespace title
