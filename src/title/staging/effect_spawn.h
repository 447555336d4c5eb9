// Works out the flight of every spell and creature effect when it is launched.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Counts a user of the effect-spawn service and clears its target object; the first user clears its other words.
inline constexpr Original<void()> effect_spawn_add_user{0x000DF720};

/// Drops a user of the effect-spawn service.
inline constexpr Original<void()> effect_spawn_remove_user{0x000DF750};

/// Names the entity from whose frame the next launch is aimed; without one it is the hero.
inline constexpr Original<void(Ptr<ActorRecord> entity)> effect_spawn_set_aiming_entity{0x000DF760};

/// Works out the flight of an effect from its caster to the aimed point, or straight ahead, and stores it in the slot.
inline constexpr Original<void(Ptr<SceneFrame> caster, Ptr<EffectControllerSlot> slot, const Mat4* offset,
                               Ptr<ActorRecord> target, AnyCallback hit_routine, u32 hit_argument, f32 speed, s32 mode,
                               f32 range)>
    effect_spawn_launch{0x000DF770};

}  // namespace title
