// Starts the animations of a character who stands.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Plays a random variant, the body model or the standing animation, as the flags ask, and always returns true.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<ActionRecord> action, u8 flags)>
    standing_animation_start{0x000AB230};

}  // namespace title
