// Starts the animation with which the hero releases a charged spell.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::releasing_spell, in which the hero releases a charged spell. More may follow.
struct HeroReleaseState {
    b8 is_launched;            // the spell has left in this animation
    Ptr<EffectObject> effect;  // that is launched
    s32 cast_class;            // which spell is released, 1 to 12
    u8 unknown_12;             // 0 after a charge
};
static_assert(offsetof(HeroReleaseState, cast_class) == 8);

/// Posts an event to every watched object that waits for this class of spell with this mark.
void spell_release_post_events(u32 cast_class, u32 mark);

/// Sends a spell off from its effect, to which the hero's opponents and waiting scripts answer. He aims ahead, or as an
/// offset to his place tells.
void spell_release_launch(u32 cast_class, Ptr<EffectObject> effect, const Mat4* offset = nullptr);

/// Starts the sound with which a spell leaves, when it has one.
void spell_release_start_sound(Ptr<ActorRecord> hero, s32 cast_class);

/// Starts the release animation of the current spell, or ends the release when there is no animation for it.
void spell_release_start(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Follows the release animation: starts its sound, launches the spell once, and at the end returns the hero to his
/// normal state.
void spell_release_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
