// Shows a burst of pulsing coloured rays with a light and a second effect.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B86. Shows a burst of pulsing coloured rays with a light and a second effect.
struct EffectB86 : MaterialEffect {
    u32 ray_count;            // 80; of class B87 150
    Ptr<PulsingRay> rays;     // owned
    Ptr<EffectLight> light;   // owned
    Ptr<EffectObject> child;  // second effect, drawn at the same place; null where the level hides its class; owned
    u8 unknown_396[4];
};
static_assert(sizeof(EffectB86) == 400);

inline constexpr Ptr<u32> effect_b86_node_type{0x355984};
inline constexpr Ptr<u32> effect_b86_users{0x355988};

inline constexpr Ptr<char> child_effect_name{0x20AF24};  // also the name of some light frames

/// Of the second effect of the classes B19, B86 and B87; not made in level 27.
inline constexpr Ptr<char> child_effect_class{0x20C2EC};

/// Update callback, shared with class B87: shows the light while the effect shows, moves the fade on and lets the rays
/// pulse and turn.
inline constexpr Original<void(Ptr<EffectB86> effect)> effect_b86_update{0x00137190};

/// Builds an idle effect with eighty rays, a light and a child effect and returns it.
inline constexpr Original<Ptr<EffectB86>(Ptr<char> name, u32 node_type, u32 size)> effect_b86_construct{0x001372F0};

/// Create routine of the effect name table: builds and returns a B86 effect.
inline constexpr Original<Ptr<EffectB86>(Ptr<char> name)> effect_b86_create{0x00137580};

/// Draw callback: queues the effect, or when called back draws the child effect and the coloured rays and sets the
/// light.
inline constexpr Original<void(Ptr<EffectB86> effect, const Mat4& matrix, bool draw_now)> effect_b86_draw{0x001375A0};

/// Command handler, shared with class B87: 1 starts the burst, its light and its child effect, 4 ends a running burst
/// in a flash.
inline constexpr Original<void(Ptr<EffectB86> effect, EffectCommand command, f32 value)> effect_b86_command{0x00137AF0};

/// Destroy callback, shared with class B87: frees the child effect, the rays, the material and the light.
inline constexpr Original<void(Ptr<EffectB86> effect)> effect_b86_destroy{0x00137E60};

}  // namespace title
