// Fades the screen when the hero is knocked down, takes the partly spent health and brings him back to the respawn
// place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Waits for the end of the collapse animation, posts it to the level's event bindings and starts the knock-down (state
/// 67).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_knock_down_update_collapse{
    0x00091030};

/// Stops the camera effect and its timer when the timer runs.
inline constexpr Original<void()> hero_camera_effect_stop{0x000916F0};

/// Sets the knock-down state back to idle.
inline constexpr Original<void()> hero_knock_down_cancel{0x0009C420};

/// Starts the knock-down: fade to black, loss of the partly spent health, end of a running spell cast.
inline constexpr Original<void(bool take_health, AnyCallback completed)> hero_knock_down_start{0x0009C430};

/// Places the hero at the stored respawn matrix.
inline constexpr Original<void()> hero_knock_down_place_at_respawn{0x0009C510};

/// In one room of level 16, puts the hero at a named object when he fell near another.
inline constexpr Original<void()> hero_knock_down_check_place{0x0009C570};

/// Brings the hero back once the screen is black, then resets rooms, camera and music and calls the completion routine.
inline constexpr Original<void()> hero_knock_down_update{0x0009C6C0};

}  // namespace title
