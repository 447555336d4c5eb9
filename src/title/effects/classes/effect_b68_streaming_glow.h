// Lets sprites fly from a glow in all directions until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Flight of a sprite.
struct EffectB68Particle {
    Vec3 velocity;  // distance in a second
    f32 age;        // 0 to 1
    f32 size;       // at the start
};
static_assert(sizeof(EffectB68Particle) == 20);

struct EffectB68 : SpriteEffect {
    Ptr<EffectB68Particle> particles;  // one for each sprite; owned
    f32 emission_timer;                // seconds since sprites appeared
    Vec4 colour;                       // never read: the sprites are white
    f32 colour_set;                    // as in class B45; always 0 and never read
    EffectSprite glow;
};
static_assert(sizeof(EffectB68) == 544);

inline constexpr Ptr<u32> effect_b68_node_type{0x354580};
inline constexpr Ptr<u32> effect_b68_users{0x354584};

inline constexpr Ptr<const f32> warm_sprite_blue{0x20C710};  // 0 to 255; of the sprites of the classes B68 and B72

void effect_b68_draw(Ptr<EffectB68> effect, const Mat4& matrix, bool draw_now);

/// Frees what the effect owns. Those of class B45 own the same.
void effect_b68_destroy(Ptr<EffectB68> effect);

}  // namespace title
