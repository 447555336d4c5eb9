// Makes the quake creature walk, stamp, attack and seize the hero, frame by frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> quake_stamp_end{0x2047C4};    // animation frame up to which a stamp strikes
inline constexpr Ptr<const f32> quake_stamp_begin{0x2047D4};  // animation frame from which a stamp strikes
inline constexpr Ptr<const f32> negative_turn_step{0x206D60};
inline constexpr Ptr<const f32> turn_step{0x206D64};          // radians by which characters turn in a frame
inline constexpr Ptr<const f32> quake_start_frame{0x20741C};  // animation frame at which the ground begins to shake

/// Runs the creature's 45-state behaviour once per frame and places it.
inline constexpr Original<void(Ptr<ActorRecord> creature)> quake_creature_update{0x000BAF70};

}  // namespace title
