// Shows a burst of pulsing red and white wedges with a red light.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B08. Shows a burst of pulsing red and white wedges with a red light.
struct EffectB08 : MaterialEffect {
    s32 wedge_count;         // 40
    Ptr<PulsingRay> wedges;  // owned; the first 10 red, the next 10 dark red, the rest white
    Ptr<EffectLight> light;  // owned
    u8 unknown_392[8];
};
static_assert(sizeof(EffectB08) == 400);

inline constexpr Ptr<u32> effect_b08_node_type{0x3526C0};  // node type; effect_type of a hit by the beam
inline constexpr Ptr<u32> effect_b08_users{0x3526C4};

/// Launch handler: lays out the beams of levels 29, 30, 66 and 67 from this effect, with strength 1.0.
inline constexpr Original<void(Ptr<EffectB08> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b08_launch{0x001021F0};

/// Command 1 fades the wedges and their light in at the given rate; commands 2 to 4 fade a running effect out.
inline constexpr Original<void(Ptr<EffectB08> effect, EffectCommand command, f32 value)> effect_b08_command{0x00102220};

/// Runs the fade, lets the wedges pulse, switches the light by the object's visibility and detaches it after the
/// fade-out.
inline constexpr Original<void(Ptr<EffectB08> effect)> effect_b08_update{0x001022D0};

/// Builds an idle B08 effect with its forty random wedges and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB08>(Ptr<char> name, u32 node_type, u32 size)> effect_b08_construct{0x00102430};

/// Creates a B08 effect, a burst of pulsing red and white wedges with a light.
inline constexpr Original<Ptr<EffectB08>(Ptr<char> name)> effect_b08_create{0x001026C0};

/// Destroy callback: frees the wedges and the material and destroys the light.
inline constexpr Original<void(Ptr<EffectB08> effect)> effect_b08_destroy{0x001026E0};

/// Draw callback: queues the effect, or when called back refreshes the light and draws the wedges.
inline constexpr Original<void(Ptr<EffectB08> effect, const Mat4& matrix, bool draw_now)> effect_b08_draw{0x00102730};

}  // namespace title
