// Keeps the marked points of a level, with their flags, for other modules.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

/// Effect of class A07. Keeps the marked points of a level, with their flags, for other modules.
struct EffectA07 : EffectObject {
    u16 light_flags;              // of the effect as a single light source, as in LightDataRecord
    Vec3 colour;                  // of the single source
    f32 strength;                 // of the single source
    f32 unknown_260;              // 1
    u16 point_count;              // 0: the effect itself is the only source
    u16 point_capacity;           // grows by 10
    Ptr<LightDataRecord> points;  // light sources in the world; owned
};
static_assert(sizeof(EffectA07) == 272);

inline constexpr Ptr<u32> effect_a07_node_type{0x3515D8};  // node type
inline constexpr Ptr<u32> effect_a07_users{0x3515DC};

Ptr<EffectA07> effect_a07_create(Ptr<char> name);
void effect_a07_destroy(Ptr<EffectA07> effect);

/// Draws nothing.
void effect_a07_draw(Ptr<EffectA07> effect, const Mat4& matrix, bool draw_now);

/// Hands a ready array of points over to the effect, which frees it in the end.
void effect_a07_set_points(Ptr<EffectA07> effect, u16 count, Ptr<LightDataRecord> points);

/// Appends a point without flags and returns its index.
u32 effect_a07_add_point(Ptr<EffectA07> effect, const Vec3& position, const Vec3& direction);

// Set or clear a flag of a point, or of the effect itself while it has no points.

void effect_a07_set_flag_01(Ptr<EffectA07> effect, u32 point, u32 on);
void effect_a07_set_flag_02(Ptr<EffectA07> effect, u32 point, u32 on);
void effect_a07_set_flag_04(Ptr<EffectA07> effect, u32 point, u32 on);
void effect_a07_set_flag_08(Ptr<EffectA07> effect, u32 point, u32 on);

}  // namespace title
