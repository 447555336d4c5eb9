// Shows a burst of thin red and white strokes that always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_shapes.h"
#include "title/records.h"

namespace title {

struct BurstStroke {
    f32 start;  // progress of the effect at which it begins to grow
    f32 phase;  // of its growth, 0 to 1; -1: it rests
    f32 phase_speed;
    f32 angle;  // on the screen; radians
    u8 unknown_16[4];
    f32 half_width;  // an angle; radians
    f32 length;
};
static_assert(sizeof(BurstStroke) == 28);

struct StrokeBurst : MaterialEffect {
    s32 stroke_count;          // 60
    Ptr<BurstStroke> strokes;  // owned; the first 30 red, the next 10 dark red, the rest white
    u8 unknown_388[12];
};
static_assert(sizeof(StrokeBurst) == 400);

/// Lengths and colours of the three groups: red, dark red and white. The pulsing wedges have them, too.
RayLengths burst_lengths(std::size_t group);
u32 burst_colour(std::size_t group, f64 strength = 1);

void stroke_burst_draw(Ptr<StrokeBurst> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> stroke_burst_node_type{0x352688};

}  // namespace title
