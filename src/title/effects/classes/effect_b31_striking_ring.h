// Lets a ring grow over the ground that hits the hero when it reaches him.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B31. Lets a ring grow over the ground that hits the hero when it reaches him.
struct EffectB31 : MaterialEffect {
    f32 scale;  // of the ring, which grows to 200 times this radius
};
static_assert(sizeof(EffectB31) == 384);

inline constexpr Ptr<u32> effect_b31_node_type{0x353930};
inline constexpr Ptr<u32> effect_b31_users{0x353934};

/// Command 1 starts the ring from its centre at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB31> effect, EffectCommand command, f32 value)> effect_b31_command{0x00112540};

/// Builds an idle B31 effect with ring scale 1.0 and returns it.
inline constexpr Original<Ptr<EffectB31>(Ptr<char> name, u32 node_type, u32 size)> effect_b31_construct{0x00112580};

/// Creates a B31 effect, a ring that grows over the ground and hits the hero.
inline constexpr Original<Ptr<EffectB31>(Ptr<char> name)> effect_b31_create{0x001125F0};

/// Draw callback: queues a running ring for the deferred pass, and draws it inside that pass.
inline constexpr Original<void(Ptr<EffectB31> effect, const Mat4& matrix, bool draw_now)> effect_b31_draw{0x00112610};

/// Sets the scale of the ring, which its launcher does just before the start.
inline constexpr Original<Ptr<EffectB31>(Ptr<EffectB31> effect, f32 scale)> effect_b31_set_scale{0x00112A90};

/// Returns the scale of the ring; times progress and a title constant it gives the present radius.
inline constexpr Original<f64(Ptr<EffectB31> effect)> effect_b31_get_scale{0x00112AB0};

}  // namespace title
