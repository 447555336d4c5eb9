// Keeps the marked points of a level, with their flags, for other modules.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

/// Effect of class A07. Keeps the marked points of a level, with their flags, for other modules.
struct EffectA07 : EffectObject {
    u16 light_flags;  // of the effect as a single light source, as in LightDataRecord
    Vec3 colour;      // of the single source
    f32 strength;     // of the single source
    u8 unknown_260[4];
    u16 point_count;              // 0: the effect itself is the only source
    u16 point_capacity;           // grows by 10
    Ptr<LightDataRecord> points;  // light sources in the world; owned
};
static_assert(sizeof(EffectA07) == 272);

inline constexpr Ptr<u32> effect_a07_node_type{0x3515D8};  // node type
inline constexpr Ptr<u32> effect_a07_users{0x3515DC};

/// Creates an empty list of marked points and returns it.
inline constexpr Original<Ptr<EffectA07>(Ptr<char> name)> effect_a07_create{0x000F8720};

/// Hands a ready array of 48-byte points over to the effect, which frees it in the end.
inline constexpr Original<void(Ptr<EffectA07> effect, u16 count, Ptr<LightDataRecord> points)> effect_a07_set_points{
    0x000F8790};

/// Appends a marked point with a second vector and returns its index.
inline constexpr Original<u32(Ptr<EffectA07> effect, const Vec3& position, const Vec3& axis)> effect_a07_add_point{
    0x000F87C0};

/// Destroy callback: frees the points.
inline constexpr Original<void(Ptr<EffectA07> effect)> effect_a07_destroy{0x000F8960};

/// Draw callback: queues the effect, but never draws anything.
inline constexpr Original<void(Ptr<EffectA07> effect, const Mat4& matrix, bool draw_now)> effect_a07_draw{0x000F8990};

/// Sets or clears flag 0x01 of a point, or of the effect itself while it has no points.
inline constexpr Original<void(Ptr<EffectA07> effect, u32 point, u32 on)> effect_a07_set_flag_01{0x000F89B0};

/// Sets or clears flag 0x02 of a point, or of the effect itself while it has no points.
inline constexpr Original<void(Ptr<EffectA07> effect, u32 point, u32 on)> effect_a07_set_flag_02{0x000F8A00};

/// Sets or clears flag 0x04 of a point, or of the effect itself while it has no points.
inline constexpr Original<void(Ptr<EffectA07> effect, u32 point, u32 on)> effect_a07_set_flag_04{0x000F8A50};

/// Sets or clears flag 0x08 of a point, or of the effect itself while it has no points.
inline constexpr Original<void(Ptr<EffectA07> effect, u32 point, u32 on)> effect_a07_set_flag_08{0x000F8AA0};

}  // namespace title
