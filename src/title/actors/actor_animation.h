// Tells how far the animation of a character is, switches to another one without a jump, and halts it.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"

namespace title {

/// Whether the animation that the character began last still runs, and which frame it shows.
bool actor_is_animated(Ptr<NamedObject> actor);
f64 actor_animation_frame(Ptr<NamedObject> actor);

/// Starts another animation, in a loop or once, as far into it as the present one has come.
void actor_animation_switch(Ptr<ActorRecord> object, Ptr<MultiPartModel> animation, f32 rate, bool loops);

/// Stops the animation of the character's current model where it stands. The second argument means nothing.
void actor_animation_halt(Ptr<ActorRecord> character, u8 flag);

}  // namespace title
