// Sprays fifty grey sprites in all directions, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

/// Effect of the classes B17 and B77, which differ in the measures of their sprays.
struct EffectB17 : SpriteEffect {
    Ptr<FlyingSprite> courses;  // one for each sprite; owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB17) == 416);

inline constexpr Ptr<u32> effect_b17_node_type{0x353754};
inline constexpr Ptr<u32> effect_b17_users{0x353758};

struct Spray {
    f64 first_progress;  // with which it begins
    f64 sprite_size;
    Vec3 reach;  // of the sprites in the end
};

/// Create, start and draw the effects of both classes.
Ptr<EffectB17> spray_create(Ptr<char> name, Ptr<u32> node_type);
void spray_start(EffectB17& effect, const Spray& spray, f32 rate);
void spray_draw(Ptr<EffectB17> effect, const Mat4& matrix, bool draw_now, const Spray& spray);

void effect_b17_draw(Ptr<EffectB17> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
