// Starts the animations of a character who stands.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace StandingAnimationFlags {
enum StandingAnimationFlag : u8 {
    with_variants = 0x10,  // one of up to three idle animations, when there are any
    in_loop = 0x40,        // else once
};
}  // namespace StandingAnimationFlags
using StandingAnimationFlags::StandingAnimationFlag;

/// Plays an idle animation, the one that is loaded near the hero or the standing one, and always returns true.
bool standing_animation_start(Ptr<ActorRecord> character, Ptr<ActionRecord> action, u8 flags);

}  // namespace title
