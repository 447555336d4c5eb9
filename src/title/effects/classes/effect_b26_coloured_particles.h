// Throws up fifty coloured particles that come to rest, spread and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B26. Throws up fifty coloured particles that come to rest, spread and fade.
struct EffectB26 : SpriteEffect {
    Ptr<EffectB26Particle> particles;  // one for each sprite; owned
    s32 finished_rise;                 // state of the last rise that came to its end: 1 or 2; 0: none yet
    u8 unknown_408[8];
};
static_assert(sizeof(EffectB26) == 416);

/// Particle of class B26 that flies to its place and rests there.
struct EffectB26Particle {
    Vec3 offset;  // from the effect to the place where it comes to rest
    Vec4 colour;  // red, green, blue, alpha
    f32 age;      // 0 to 1, in seconds
    f32 delay;    // progress at which it appears
};
static_assert(sizeof(EffectB26Particle) == 36);

inline constexpr Ptr<u32> effect_b26_node_type{0x353908};
inline constexpr Ptr<u32> effect_b26_users{0x35390C};

inline constexpr Ptr<const f32> burst_rise_time{0x20C358};  // seconds until the particles of B26 spread and fade

/// Commands 1 and 2 release the particles in the plain or the scaled form, command 3 fades them out at the given rate.
inline constexpr Original<void(Ptr<EffectB26> effect, EffectCommand command, f32 value)> effect_b26_command{0x0010E6C0};

/// Runs the timer of the rise and then of the fade, and makes the effect idle after it.
inline constexpr Original<void(Ptr<EffectB26> effect)> effect_b26_update{0x0010E800};

/// Builds an idle B26 effect with its fifty particles in one of two colour ranges and returns it.
inline constexpr Original<Ptr<EffectB26>(Ptr<char> name, u32 node_type, u32 size, u32 variant)> effect_b26_construct{
    0x0010E910};

/// Creates a B26 effect, a burst of fifty particles, whose green value is the same for all.
inline constexpr Original<Ptr<EffectB26>(Ptr<char> name)> effect_b26_create_variant_0{0x0010EBE0};

/// Creates a B26 effect, a burst of fifty particles, whose blue value is the same for all.
inline constexpr Original<Ptr<EffectB26>(Ptr<char> name)> effect_b26_create_variant_1{0x0010EC00};

/// Draw callback: queues the effect, or when called back places the particles by their ages or the fade and draws them.
inline constexpr Original<void(Ptr<EffectB26> effect, const Mat4& matrix, bool draw_now)> effect_b26_draw{0x0010EC20};

}  // namespace title
