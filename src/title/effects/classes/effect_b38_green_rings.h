// Shows spinning green rings that stay where they were started, widen and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B38. Shows spinning green rings that stay where they were started, widen and fade.
struct EffectB38 : AnchoredEffect {
    Ptr<EffectB38Arc> arcs;  // owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB38) == 416);

/// Turning arc of class B38.
struct EffectB38Arc {
    f32 angle;       // at which it begins; radians
    f32 length;      // angle that it covers; radians
    f32 radius;      // half of it
    f32 half_width;  // never read, as the next two
    f32 height;
    f32 end_height;
    f32 turn_speed;
    Vec4 colour;  // at its end; red, green, blue, alpha
};
static_assert(sizeof(EffectB38Arc) == 44);

inline constexpr Ptr<u32> effect_b38_node_type{0x353968};
inline constexpr Ptr<u32> effect_b38_users{0x35396C};

/// Command 1 starts the rings at a new place, command 4 lets them fade out, both at the given rate.
inline constexpr Original<void(Ptr<EffectB38> effect, EffectCommand command, f32 value)> effect_b38_command{0x00117750};

/// Runs the fade-in and then the fade-out, and makes the effect idle after both.
inline constexpr Original<void(Ptr<EffectB38> effect)> effect_b38_update{0x001177A0};

/// Builds an idle B38 effect with its 75 random arcs and returns it.
inline constexpr Original<Ptr<EffectB38>(Ptr<char> name, u32 node_type, u32 size)> effect_b38_construct{0x00117860};

/// Creates a B38 effect, spinning green rings that stay where they were started.
inline constexpr Original<Ptr<EffectB38>(Ptr<char> name)> effect_b38_create{0x00117A10};

/// Destroy callback: frees the array at +400 and the material at +300; B34 and B37 use it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b38_destroy{0x00117A30};

/// Draw callback: queues the effect, or when called back takes the place of a new run, turns the arcs and draws them.
inline constexpr Original<void(Ptr<EffectB38> effect, const Mat4& matrix, bool draw_now)> effect_b38_draw{0x00117A60};

}  // namespace title
