// Steers and moves the flying hero and keeps him near his path.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves the path parameter to the place nearest to the hero and pulls him back when he strays from the path.
inline constexpr Original<void(Ptr<FlightRecord> flight, Mat4& hero_matrix)> flight_steering_follow_path{0x0006D490};

/// Flight state 2: turns the stick into turning and speed, moves the hero and chooses his flight animation.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_free_update{0x0006FCB0};

/// Flight state 7: lets the hero drift off a surface with fading speed until his animation ends, then goes back to free
/// flight.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_bounce_update{0x00070C60};

/// Flight state 10: lets the hero glide on with damped turning until his animation ends, then goes back to free flight.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_state_10_update{
    0x00070F40};

}  // namespace title
