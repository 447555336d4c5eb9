// Lets fifteen rays fly apart with a burst of particles, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B59. Lets fifteen rays fly apart with a burst of particles, once for each start.
struct EffectB59 : MaterialEffect {
    Ptr<EffectB59Ray> rays;  // owned
    s32 ray_count;           // 15
    u32 burst_is_due;        // the next draw asks for a particle burst at its place
    u32 takes_new_centre;    // the next draw takes its place as the centre
    Vec3 world_centre;       // of the star, in the world
    u8 unknown_408[8];
};
static_assert(sizeof(EffectB59) == 416);

/// Ray of class B59.
struct EffectB59Ray {
    f32 inner_radius;  // at a progress of 0.9; it grows evenly from 0.1 of it
    f32 length;
    f32 angle;  // on the screen, from straight up; radians
    f32 width;  // an angle; radians
};
static_assert(sizeof(EffectB59Ray) == 16);

inline constexpr Ptr<u32> effect_b59_node_type{0x354520};
inline constexpr Ptr<u32> effect_b59_users{0x354524};

/// Command 1 starts the star at a new place and at a scaled rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB59> effect, EffectCommand command, f32 value)> effect_b59_command{0x00123AF0};

/// Builds an idle B59 effect with fifteen random rays, spread out a little, and returns it.
inline constexpr Original<Ptr<EffectB59>(Ptr<char> name, u32 node_type, u32 size)> effect_b59_construct{0x00123B40};

/// Creates a B59 effect, a one-time star of fifteen rays that fly apart with a burst of particles.
inline constexpr Original<Ptr<EffectB59>(Ptr<char> name)> effect_b59_create{0x00123D70};

/// Destroy callback: frees the rays and the material.
inline constexpr Original<void(Ptr<EffectB59> effect)> effect_b59_destroy{0x00123D90};

/// Draw callback: queues the effect, or when called back draws the rays round the place of the run; the first draw also
/// requests the particles.
inline constexpr Original<void(Ptr<EffectB59> effect, const Mat4& matrix, bool draw_now)> effect_b59_draw{0x00123DC0};

}  // namespace title
