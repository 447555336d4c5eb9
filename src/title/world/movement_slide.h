// Lets a body slide along what it touches on its way.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves a body by one piece of its way and lets it slide along what it touches.
inline constexpr Original<void(CharacterMoveRecord& record, MovementPass& pass)> movement_slide_run{0x000DB080};

}  // namespace title
