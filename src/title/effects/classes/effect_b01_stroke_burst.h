// Shows a burst of thin red and white strokes that always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B01. Shows a burst of thin red and white strokes that always faces the camera.
struct EffectB01 : MaterialEffect {
    s32 stroke_count;              // 60
    Ptr<EffectB01Stroke> strokes;  // owned; the first 30 red, the next 10 dark red, the rest white
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB01) == 400);

/// Thin triangle of class B01.
struct EffectB01Stroke {
    f32 start;  // progress of the effect at which it begins to grow
    f32 phase;  // of its growth, 0 to 1; -1: it rests
    f32 phase_speed;
    f32 angle;  // on the screen; radians
    u8 unknown_16[4];
    f32 half_width;  // an angle; radians
    f32 length;
};
static_assert(sizeof(EffectB01Stroke) == 28);

inline constexpr Ptr<u32> effect_b01_node_type{0x352688};
inline constexpr Ptr<u32> effect_b01_users{0x35268C};

/// Command 1 starts the burst of strokes at the given rate with new random angles; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB01> effect, EffectCommand command, f32 value)> effect_b01_command{0x000FD6A0};

/// Moves the progress up to 1.0 and lets the strokes grow whose start it has passed.
inline constexpr Original<void(Ptr<EffectB01> effect)> effect_b01_update{0x000FD730};

/// Builds an idle B01 effect with its sixty random strokes and returns it.
inline constexpr Original<Ptr<EffectB01>(Ptr<char> name, u32 node_type, u32 size)> effect_b01_construct{0x000FD820};

/// Creates a B01 effect, a camera-facing burst of red and white strokes.
inline constexpr Original<Ptr<EffectB01>(Ptr<char> name)> effect_b01_create{0x000FD9D0};

/// Draw callback: queues the effect, or when called back draws its strokes round the object's place.
inline constexpr Original<void(Ptr<EffectB01> effect, const Mat4& matrix, bool draw_now)> effect_b01_draw{0x000FD9F0};

}  // namespace title
