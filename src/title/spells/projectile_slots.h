// Flies up to three projectiles toward the hero and notes when they hit him or a wall.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/spells/effect_spawn.h"
#include "title/system/released.h"

namespace title {

/// One of three projectiles that effects shoot at the hero.
struct LaunchedProjectile : EffectControllerSlot {
    f32 launch_height;  // of the caster
};
static_assert(sizeof(LaunchedProjectile) == 136);

/// None flies at the start of a level.
void projectile_slots_init();

/// Lets the first ready projectile fly ahead of its caster; nothing happens when none is ready.
void projectile_slots_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 unused_value, u32 unused_word,
                             AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Moves the flying projectiles and ends those that have hit the hero or a wall, or are too far away.
void projectile_slots_update();

/// Their effects lie at 0x34FEB4, 0x34FF3C and 0x34FFC4.
inline constexpr Array<LaunchedProjectile, 3> launched_projectiles{held<0x34FE38>};

inline constexpr Text first_projectile_name{0x20BF4C, "projectile 1"};  // effect of the first slot

}  // namespace title
