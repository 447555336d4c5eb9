// Lets a loose body fall and bounce until it comes to rest.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives a body its place, size, velocity, gravity and bounce and sets it moving.
inline constexpr Original<void(Ptr<MovingBody> body, const MovingBodyStart& start)> moving_body_start{0x00064080};

/// Lets a body fall, move and bounce off the gathered colliders for one frame until it comes to rest.
inline constexpr Original<void(Ptr<MovingBody> body, GatherBuffer& colliders)> moving_body_update{0x00064100};

/// Frees the collider buffer of a moving body and clears its words at +16 and +20.
inline constexpr Original<void(Ptr<MovingBody> body)> moving_body_release{0x000CC100};

}  // namespace title
