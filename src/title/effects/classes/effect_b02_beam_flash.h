// Flashes a straight beam between two points that fades at once.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B02. Flashes a straight beam between two points that fades at once.
struct EffectB02 : MaterialEffect {
    Vec3 begin;   // of the beam in the world; set by who uses the effect
    Vec3 end;     // set likewise
    Vec4 colour;  // red, green, blue, alpha; a new tint at each start
    u8 unknown_420[12];
};
static_assert(sizeof(EffectB02) == 432);

inline constexpr Ptr<u32> effect_b02_node_type{0x352690};
inline constexpr Ptr<u32> effect_b02_users{0x352694};

/// Command 1 starts the beam at the given rate in a new random tint; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB02> effect, EffectCommand command, f32 value)> effect_b02_command{0x000FDEB0};

/// Lets the beam fade and makes the effect idle when it is gone.
inline constexpr Original<void(Ptr<EffectB02> effect)> effect_b02_update{0x000FDFB0};

/// Builds an idle B02 effect and returns it.
inline constexpr Original<Ptr<EffectB02>(Ptr<char> name, u32 node_type, u32 size)> effect_b02_construct{0x000FE010};

/// Creates a B02 effect, a straight beam between two points that flashes up and fades.
inline constexpr Original<Ptr<EffectB02>(Ptr<char> name)> effect_b02_create{0x000FE070};

/// Draw callback: queues the effect, or when called back draws the beam as two crossing strips.
inline constexpr Original<void(Ptr<EffectB02> effect, const Mat4& matrix, bool draw_now)> effect_b02_draw{0x000FE090};

}  // namespace title
