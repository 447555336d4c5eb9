// The hero's health and its smooth changes by damage, healing and a grown maximum.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets health, maximum and target to the starting value.
void hero_health_reset();

/// Raises maximum and health by one step while the maximum is below its cap.
void hero_health_raise_maximum();

/// Starts a smooth change of the health, negative for damage.
void hero_health_change(f32 steps);

/// Returns the hero's present health.
f64 hero_health_get();

/// Moves the health towards its target for one frame and keeps both within their limits.
void hero_health_update();

/// Towards which the health moves; set it together with player_progress->health.
inline constexpr Ptr<f32> hero_health_target{0x357AE0};

inline constexpr Ptr<b8> hero_maximum_health_has_grown{0x357AEC};  // the display then plays its effect

}  // namespace title
