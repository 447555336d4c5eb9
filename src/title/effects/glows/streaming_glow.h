// Lets sprites fly from a glow in all directions until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Flight of a sprite.
struct StreamingSprite {
    Vec3 velocity;  // distance in a second
    f32 age;        // 0 to 1
    f32 size;       // at the start
};
static_assert(sizeof(StreamingSprite) == 20);

struct StreamingGlow : SpriteEffect {
    Ptr<StreamingSprite> particles;  // one for each sprite; owned
    f32 emission_timer;              // seconds since sprites appeared
    Vec4 colour;                     // never read: the sprites are white
    f32 colour_set;                  // as in the shrinking glow; always 0 and never read
    EffectSprite glow;
};
static_assert(sizeof(StreamingGlow) == 544);

void streaming_glow_draw(Ptr<StreamingGlow> effect, const Mat4& matrix, bool draw_now);

/// Frees what the effect owns. Those of the shrinking glow own the same.
void streaming_glow_destroy(Ptr<StreamingGlow> effect);

inline constexpr Ptr<u32> streaming_glow_node_type{0x354580};

inline constexpr Ptr<const f32> warm_sprite_blue{
    0x20C710};  // 0 to 255; of the sprites of the streaming glow and the warm rising ring

}  // namespace title
