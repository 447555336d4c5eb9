// Shows ten turning squares that always face the camera and grow or shrink away.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B27. Shows ten turning squares that always face the camera and grow or shrink away.
struct EffectB27 : MaterialEffect {
    s32 square_count;              // 10
    Ptr<EffectB27Square> squares;  // owned
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB27) == 400);

/// Turning square of class B27.
struct EffectB27Square {
    f32 angle;       // radians
    f32 turn_speed;  // radians in a second; either way
    f32 size;        // half the edge of the full-grown square
};
static_assert(sizeof(EffectB27Square) == 12);

inline constexpr Ptr<u32> effect_b27_node_type{0x353910};
inline constexpr Ptr<u32> effect_b27_users{0x353914};

inline constexpr Ptr<char> turning_square_texture_name{0x20C35C};

/// Builds an idle B27 effect with ten random squares of the given texture and returns it.
inline constexpr Original<Ptr<EffectB27>(Ptr<char> name, u32 node_type, u32 size, Ptr<char> texture_name)>
    effect_b27_construct{0x0010F1F0};

/// Creates a B27 effect, ten textured squares that turn on the spot and face the camera.
inline constexpr Original<Ptr<EffectB27>(Ptr<char> name)> effect_b27_create{0x0010F2F0};

/// Destroy callback: frees the squares and their material.
inline constexpr Original<void(Ptr<EffectB27> effect)> effect_b27_destroy{0x0010F310};

/// Draw callback: queues the effect, or when called back turns the squares and draws them at the size of the fade.
inline constexpr Original<void(Ptr<EffectB27> effect, const Mat4& matrix, bool draw_now)> effect_b27_draw{0x0010F340};

}  // namespace title
