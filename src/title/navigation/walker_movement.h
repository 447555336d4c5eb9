// Moves each walker along its path every frame and holds it back at other actors and the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Advances the walker one frame along its path with target refinement; returns the movement state.
u32 walker_movement_step(Ptr<WalkerRecord> walker, Vec3& position, f32& heading);

/// Advances the walker one frame along its path without target refinement; returns the movement state.
u32 walker_movement_step_plain(Ptr<WalkerRecord> walker, Vec3& position, f32& heading);

/// Moves a walker for this frame and takes the step back when another actor or the hero blocks it; returns 0 to 3.
u32 walker_movement_update(Ptr<WalkerRecord> walker, Vec3& position, f32& heading, u8 mode);

}  // namespace title
