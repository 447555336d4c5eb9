// Shows a burst like that of class B86 with more rays in other colours.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b86_ray_burst.h"
#include "title/records.h"

namespace title {

/// Effect of class B87. Shows a burst like that of class B86 with more rays in other colours.
struct EffectB87 : EffectB86 {};
static_assert(sizeof(EffectB87) == 400);

inline constexpr Ptr<u32> effect_b87_node_type{0x35598C};
inline constexpr Ptr<u32> effect_b87_users{0x355990};

/// Builds an idle effect like B86 with 150 rays and returns it.
inline constexpr Original<Ptr<EffectB87>(Ptr<char> name, u32 node_type, u32 size)> effect_b87_construct{0x00137BA0};

/// Create routine of the effect name table: builds and returns a B87 effect.
inline constexpr Original<Ptr<EffectB87>(Ptr<char> name)> effect_b87_create{0x00137E40};

/// Draw callback: like that of class B86, with ray colours of its own.
inline constexpr Original<void(Ptr<EffectB87> effect, const Mat4& matrix, bool draw_now)> effect_b87_draw{0x00137EB0};

}  // namespace title
