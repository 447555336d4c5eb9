// Lets small particles rise, grow and darken around a place.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B81. Lets small particles rise, grow and darken around a place.
struct EffectB81 : SpriteEffect {
    Ptr<f32> ages;       // one for each sprite, 0 to 1; owned
    f32 emission_timer;  // seconds since particles appeared
    Vec4 colour;         // red, green, blue, alpha
    u8 unknown_424[8];
};
static_assert(sizeof(EffectB81) == 432);

inline constexpr Ptr<u32> effect_b81_node_type{0x354918};
inline constexpr Ptr<u32> effect_b81_users{0x35491C};

inline constexpr Ptr<const f32> particle_red{0x20A058};
inline constexpr Ptr<const f32> particle_drift_speed{0x20C650};

/// Builds an idle effect with 200 free particles and returns it.
inline constexpr Original<Ptr<EffectB81>(Ptr<char> name, u32 node_type, u32 size)> effect_b81_construct{0x00134710};

/// Create routine of the effect name table: builds and returns a B81 effect.
inline constexpr Original<Ptr<EffectB81>(Ptr<char> name)> effect_b81_create{0x001347E0};

/// Draw callback: queues the effect, or when called back sends out new particles, moves the live ones and draws them.
inline constexpr Original<void(Ptr<EffectB81> effect, const Mat4& matrix, bool draw_now)> effect_b81_draw{0x00134800};

}  // namespace title
