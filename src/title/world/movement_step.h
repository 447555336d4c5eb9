// Moves a character through the world for one frame and reports what he touched.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves a character by one frame's way through the world and reports what he touched.
inline constexpr Original<void(Ptr<ActorRecord> mover, Mat4& matrix, CharacterMoveRecord& record)> movement_step_run{
    0x000DBE40};

}  // namespace title
