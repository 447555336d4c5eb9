// Shows the ball of shrinking sparkles that flies with several spells.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B63. Shows the ball of shrinking sparkles that flies with several spells.
struct EffectB63 : ColouredEffect {
    f32 intensity;  // of the ball: factor of its radius and of its sparkles; at most 1
    EffectMaterial material;
    EffectGeometry sprites;        // of the sparkles, in the world
    Ptr<FadingParticle> sparkles;  // one for each sprite; owned
    f32 emission_timer;            // seconds since sparkles appeared
    Vec4 colour;                   // red, green, blue, alpha
};
static_assert(sizeof(EffectB63) == 432);

inline constexpr Ptr<u32> effect_b63_node_type{0x354540};
inline constexpr Ptr<u32> effect_b63_users{0x354544};

/// Command 1 clears all sparkles and starts making new ones, command 4 stops that; both at the given rate.
inline constexpr Original<void(Ptr<EffectB63> effect, EffectCommand command, f32 value)> effect_b63_command{0x00125B20};

/// Lets the progress rise to 1.0 and makes a stopped effect idle once no sparkle is left.
inline constexpr Original<void(Ptr<EffectB63> effect)> effect_b63_update{0x00125BD0};

/// Draw callback: queues the effect, or when called back makes, ages and draws the sparkles.
inline constexpr Original<void(Ptr<EffectB63> effect, const Mat4& matrix, bool draw_now)> effect_b63_draw{0x00125C80};

/// Sets radius and sparkle size of the ball to the scaled value, at most 1.0; the spell launchers call it.
inline constexpr Original<void(Ptr<EffectB63> effect, f32 intensity)> effect_b63_set_intensity{0x00126100};

/// Builds an idle B63 effect of full intensity with 75 free sparkles and returns it.
inline constexpr Original<Ptr<EffectB63>(Ptr<char> name, u32 node_type, u32 size)> effect_b63_construct{0x001261A0};

/// Creates a B63 effect, a ball of shrinking sparkles that flies with several spells.
inline constexpr Original<Ptr<EffectB63>(Ptr<char> name)> effect_b63_create{0x00126290};

}  // namespace title
