// Draws flickering sprites at points that the level marks.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

/// Effect of class A03. Draws flickering sprites at points that the level marks.
struct EffectA03 : EffectObject {
    u16 point_count;
    u16 point_capacity;  // grows by 10
    Ptr<Vec3> points;    // in the world; null: it draws one sprite at its own place
    u8 unknown_248[8];
};
static_assert(sizeof(EffectA03) == 256);

inline constexpr Ptr<u32> effect_a03_node_type{0x351550};         // node type
inline constexpr Ptr<EffectMaterial> flicker_material{0x351558};  // while there is an A03 effect
inline constexpr Ptr<u32> effect_a03_count{0x3515B8};             // live effects, which share flicker_material
inline constexpr Ptr<u32> effect_a03_users{0x3515BC};

/// 4 entries; texture coordinates: lower left, lower right, upper left, upper right.
inline constexpr Ptr<const Vec2> flicker_corners{0x21AF1C};

inline constexpr Ptr<char> flicker_texture_name{0x20BFB0};

/// Creates an effect without points and returns it; the first one also prepares the material that all share.
Ptr<EffectA03> effect_a03_create(Ptr<char> name);

/// Appends a point at which a flickering sprite is drawn.
void effect_a03_add_point(Ptr<EffectA03> effect, const Vec3& position);

/// Tells whether the effect has points.
bool effect_a03_has_points(Ptr<EffectA03> effect);

/// Destroy callback: frees the points, and with the last effect the shared material.
void effect_a03_destroy(Ptr<EffectA03> effect);

/// Draw callback: queues the effect, or when called back draws a sprite of random size and transparency at each point
/// or at its own place.
void effect_a03_draw(Ptr<EffectA03> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
