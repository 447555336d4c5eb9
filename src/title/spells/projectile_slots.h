// Flies up to three projectiles toward the hero and notes when they hit him or a wall.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/spells/effect_spawn.h"

namespace title {

/// One of three projectiles that effects shoot at the hero.
struct LaunchedProjectile : EffectControllerSlot {
    f32 launch_height;  // handed to the effect's matrix at launch
};
static_assert(sizeof(LaunchedProjectile) == 136);

/// 3 entries; their effects lie at 0x34FEB4, 0x34FF3C and 0x34FFC4.
inline constexpr Ptr<LaunchedProjectile> launched_projectiles{0x34FE38};

inline constexpr Ptr<char> first_projectile_name{0x20BF4C};  // effect of the first slot
inline constexpr Ptr<char> second_projectile_name{0x20BF60};
inline constexpr Ptr<char> third_projectile_name{0x20BF74};

/// Level set-up: clears the three projectile slots' effects and makes every slot ready.
inline constexpr Original<void()> projectile_slots_init{0x000F5530};

/// Launches the first ready projectile from the caster toward its target; nothing when none is ready.
inline constexpr Original<void(Ptr<SceneFrame> caster, const Mat4* offset, f32 unused_value, u32 unused_word,
                               AnyCallback hit_routine, u32 hit_argument, f32 speed)>
    projectile_slots_launch{0x000F5560};

/// Each frame: moves the flying projectiles, tests them against hero and level and ends those that hit.
inline constexpr Original<void()> projectile_slots_update{0x000F5780};

}  // namespace title
