// Lets sprites fly from a glow in all directions until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B68. Lets sprites fly from a glow in all directions until the effect is stopped.
struct EffectB68 : SpriteEffect {
    Ptr<EffectB68Particle> particles;  // one for each sprite; owned
    f32 emission_timer;                // seconds since sprites appeared
    Vec4 colour;                       // red, green, blue, alpha; white
    f32 colour_set;                    // as in class B45; always 0 and never read
    EffectSprite glow;
};
static_assert(sizeof(EffectB68) == 544);

/// Flight of a sprite of class B68.
struct EffectB68Particle {
    Vec3 velocity;  // distance in a second
    f32 age;        // 0 to 1
    f32 size;       // at the start
};
static_assert(sizeof(EffectB68Particle) == 20);

inline constexpr Ptr<u32> effect_b68_node_type{0x354580};
inline constexpr Ptr<u32> effect_b68_users{0x354584};

inline constexpr Ptr<const f32> warm_sprite_blue{0x20C710};  // 0 to 255; of the sprites of the classes B68 and B72

/// Builds an idle B68 effect with its 250 sprites and returns it.
inline constexpr Original<Ptr<EffectB68>(Ptr<char> name, u32 node_type, u32 size)> effect_b68_construct{0x0012A580};

/// Creates a B68 effect, a glow from which sprites fly in all directions.
inline constexpr Original<Ptr<EffectB68>(Ptr<char> name)> effect_b68_create{0x0012A670};

/// Destroy callback: frees the sprites, their motion records and both materials; B45 uses it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b68_destroy{0x0012A690};

/// Draw callback: queues the effect, or when called back makes, moves and draws the sprites and the glow.
inline constexpr Original<void(Ptr<EffectB68> effect, const Mat4& matrix, bool draw_now)> effect_b68_draw{0x0012A6D0};

}  // namespace title
