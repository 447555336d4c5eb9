// Sprays grey sprites that fall and shrink until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B54. Sprays grey sprites that fall and shrink until the effect is stopped.
struct EffectB54 : SpriteEffect {
    Ptr<EffectB54Particle> particles;  // one for each sprite; owned
    f32 emission_timer;                // seconds since sprites appeared
    Vec4 colour;                       // never read
    u8 unknown_424[8];
};
static_assert(sizeof(EffectB54) == 432);

/// Flight of a sprite of class B54.
struct EffectB54Particle {
    f32 age;        // 0 to 1
    Vec3 velocity;  // distance in a second
};
static_assert(sizeof(EffectB54Particle) == 16);

inline constexpr Ptr<u32> effect_b54_node_type{0x3544F4};
inline constexpr Ptr<u32> effect_b54_users{0x3544F8};

/// Shared update callback: moves the fade on; a stopping effect becomes idle when its fade is over and no sprite is
/// left.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b54_update{0x001218F0};

/// Builds an idle B54 effect with 200 free sprites and returns it.
inline constexpr Original<Ptr<EffectB54>(Ptr<char> name, u32 node_type, u32 size)> effect_b54_construct{0x00121990};

/// Creates a B54 effect, a spray of up to 200 grey sprites that fall and shrink.
inline constexpr Original<Ptr<EffectB54>(Ptr<char> name)> effect_b54_create{0x00121A60};

/// Draw callback: does nothing while idle; else queues the effect, or when called back launches, moves and draws the
/// sprites.
inline constexpr Original<void(Ptr<EffectB54> effect, const Mat4& matrix, bool draw_now)> effect_b54_draw{0x00121A80};

}  // namespace title
