// Shows seven shells that swell up round one axis and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B29. Shows seven shells that swell up round one axis and fade.
struct EffectB29 : MaterialEffect {
    Ptr<EffectB29Shell> shells;  // owned
    s32 shell_count;             // 8; the last one is not drawn
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB29) == 400);

/// Shell of class B29.
struct EffectB29Shell {
    f32 base_radius;   // at scale 1
    f32 top_radius;    // at scale 1
    f32 height;        // at scale 1
    f32 radius_scale;  // of both radii; new in every draw
    f32 height_scale;  // always the same as radius_scale
};
static_assert(sizeof(EffectB29Shell) == 20);

inline constexpr Ptr<u32> effect_b29_node_type{0x353920};
inline constexpr Ptr<u32> effect_b29_users{0x353924};

/// Radians for each unit of progress; a quarter turn at 0.2.
inline constexpr Ptr<const f32> shell_swell_angle{0x20C3E4};

inline constexpr Ptr<const f32> shell_side_angle{0x20C3E8};  // radians of one of ten sides

inline constexpr Ptr<char> shell_texture_name{0x20C384};
inline constexpr Ptr<char> level_12_shell_texture_name{0x20C3A4};
inline constexpr Ptr<char> second_shell_texture_name{0x20C3C4};  // of variant 1

/// Command 1 works out the shells anew and starts them at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB29> effect, EffectCommand command, f32 value)> effect_b29_command{0x00110070};

/// Builds a B29 effect with the texture of the variant and level, starts it at rate 1.0 and returns it.
inline constexpr Original<Ptr<EffectB29>(Ptr<char> name, u32 node_type, u32 size, u32 variant)> effect_b29_construct{
    0x001101E0};

/// Creates a running B29 effect, seven shells round one axis, with the texture of the level.
inline constexpr Original<Ptr<EffectB29>(Ptr<char> name)> effect_b29_create_variant_0{0x001102B0};

/// Creates a running B29 effect, seven shells round one axis, with its own texture.
inline constexpr Original<Ptr<EffectB29>(Ptr<char> name)> effect_b29_create_variant_1{0x001102D0};

/// Draw callback: queues a running effect, or when called back scales the shells by the progress and draws them.
inline constexpr Original<void(Ptr<EffectB29> effect, const Mat4& matrix, bool draw_now)> effect_b29_draw{0x001102F0};

}  // namespace title
