// Fades the screen when the hero is knocked down, takes the partly spent health and brings him back to the respawn
// place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace KnockDownStates {
enum KnockDownState : u32 {
    none = 0,
    darkening = 1,
    moved = 2,  // the hero is in his new place
};
}  // namespace KnockDownStates
using KnockDownStates::KnockDownState;

/// Waits for the end of the collapse animation, posts it to the level's event bindings and starts the knock-down (state
/// 67).
void hero_knock_down_update_collapse(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Stops the camera effect and its timer when the timer runs.
void hero_camera_effect_stop();

/// Sets the knock-down state back to idle.
void hero_knock_down_cancel();

/// From the fall until he stands again. Meanwhile no screen opens over play, and the level goes on as it is.
bool hero_is_brought_back();

/// Starts the knock-down: fade to black, loss of the partly spent health, end of a running spell cast.
void hero_knock_down_start(bool take_health = true, Callback<void()> completed = nullptr);

/// Places the hero at the stored respawn matrix.
void hero_knock_down_place_at_respawn();

/// In one room of the cutting lesson, puts the hero at a named object when he fell near another.
void hero_knock_down_check_place();

/// Brings the hero back once the screen is black, then resets rooms, camera and music and calls the completion routine.
void hero_knock_down_update();

inline constexpr Ptr<u8> kept_health_units{0x33E194};  // whole units that the hero keeps

inline constexpr Ptr<KnockDownState> knock_down_state{0x33E224};

/// Called when the rooms have been reset; null: none.
inline constexpr Ptr<Callback<void()>> knock_down_callback{0x33E22C};

}  // namespace title
