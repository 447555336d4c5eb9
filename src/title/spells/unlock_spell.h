// Lets the hero cast the spell that opens locks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of the state in which the hero unlocks something.
struct HeroUnlockState {
    b8 is_launched;
    Ptr<EffectObject> effect;  // from which the spell flies; null: none
};

/// Ends any other spell, aims the effect of the unlocking spell and starts its animation.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_unlock_spell_enter{
    0x00090590};

/// Launches the unlocking spell at its moment in the animation and puts the hero back on his feet.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_unlock_spell_update{
    0x000906A0};

inline constexpr Text unlock_spell_suffix{0x205F04, "spell 12"};  // behind the name of the hero

}  // namespace title
