// Switches a character to another animation without a jump, and halts animations.
#pragma once

#include "guest/guest.h"
#include "title/models/anim_play_record.h"
#include "title/records.h"

namespace title {

/// Starts another animation and carries the playing position over in proportion to the two lengths.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<MultiPartModel> animation, f32 rate, PlayMode second_mode)>
    actor_animation_switch{0x000A00D0};

/// Stops the animation of the character's current model where it stands; the flag changes nothing.
inline constexpr Original<void(Ptr<ActorRecord> character, u8 flag)> actor_animation_halt{0x000A01B0};

}  // namespace title
