// Pushes a body out of the colliders it has run into.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Pushes a body out of the gathered colliders in up to the given number of passes; true when it is free.
inline constexpr Original<bool(BodyMoveRecord& record)> collider_body_resolve{0x000D9DD0};

}  // namespace title
