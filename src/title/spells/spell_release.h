// Starts the animation with which the hero releases a charged spell.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of state 26, in which the hero releases a charged spell. More may follow.
struct HeroReleaseState {
    bool is_launched;          // the spell has left in this animation
    Ptr<EffectObject> effect;  // that is launched
    s32 cast_class;            // which spell is released, 1 to 12
};
static_assert(offsetof(HeroReleaseState, cast_class) == 8);

inline constexpr Ptr<char> release_sound_4_suffix{0x2078DC};
inline constexpr Ptr<char> release_sound_3_suffix{0x2078EC};
inline constexpr Ptr<char> release_sound_1_suffix{0x207900};

/// Posts an event to every watched object that waits for this class of spell with this mark.
inline constexpr Original<void(u32 cast_class, u32 mark)> spell_release_post_events{0x000C23D0};

/// Starts the release animation of the current spell, or ends the release when there is no animation for it.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> spell_release_start{0x000C3590};

/// Follows the release animation: starts its sound, launches the spell once, and at the end returns the hero to his
/// normal state.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> spell_release_update{0x000C36D0};

}  // namespace title
