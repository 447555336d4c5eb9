// Throws fifty sprites up that fall back and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B40. Throws fifty sprites up that fall back and fade, once for each start.
struct EffectB40 : MaterialEffect {
    u32 burst_is_due;  // the next draw throws all sprites up again
    EffectGeometry sprites;
    Ptr<EffectB40Particle> particles;  // one for each sprite; owned
    u8 unknown_408[8];
};
static_assert(sizeof(EffectB40) == 416);

/// Flight of a sprite of class B40.
struct EffectB40Particle {
    Vec3 velocity;    // distance in a second
    bool is_falling;  // past the top of its way
    f32 start_height;
    f32 top_height;
};
static_assert(sizeof(EffectB40Particle) == 24);

inline constexpr Ptr<u32> effect_b40_node_type{0x353978};
inline constexpr Ptr<u32> effect_b40_users{0x35397C};

inline constexpr Ptr<const f32> thrown_sprite_fall{0x20C570};  // speed that a sprite loses upwards in a second

inline constexpr Ptr<char> thrown_sprite_texture_name{0x20C554};

/// Command 1 asks for a new burst that runs at a scaled rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB40> effect, EffectCommand command, f32 value)> effect_b40_command{0x001189B0};

/// Runs the clock of the burst and makes the effect idle at its end or once no sprite is left.
inline constexpr Original<void(Ptr<EffectB40> effect)> effect_b40_update{0x001189F0};

/// Builds an idle B40 effect with its fifty sprites and returns it.
inline constexpr Original<Ptr<EffectB40>(Ptr<char> name, u32 node_type, u32 size)> effect_b40_construct{0x00118A70};

/// Creates a B40 effect, a burst of fifty sprites that fly up, fall back and fade.
inline constexpr Original<Ptr<EffectB40>(Ptr<char> name)> effect_b40_create{0x00118B10};

/// Destroy callback: frees the sprites, their motion records and the material.
inline constexpr Original<void(Ptr<EffectB40> effect)> effect_b40_destroy{0x00118B30};

/// Draw callback: queues the effect, or when called back launches or moves the sprites and draws them.
inline constexpr Original<void(Ptr<EffectB40> effect, const Mat4& matrix, bool draw_now)> effect_b40_draw{0x00118B70};

}  // namespace title
