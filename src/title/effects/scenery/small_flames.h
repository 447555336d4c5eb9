// Shows small flickering flames at points that the level marks.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

struct SmallFlames : EffectObject {
    u16 point_count;
    u16 point_capacity;  // grows by 10
    Ptr<Vec3> points;    // in the world; null: it draws one sprite at its own place
    u8 unknown_248[8];
};
static_assert(sizeof(SmallFlames) == 256);

/// Creates an effect without points and returns it; the first one also prepares the material that all share.
Ptr<SmallFlames> small_flames_create(Ptr<char> name);

/// Appends a point at which a flickering sprite is drawn.
void small_flames_add_point(Ptr<SmallFlames> effect, const Vec3& position);

/// Tells whether the effect has points.
bool small_flames_has_points(Ptr<SmallFlames> effect);

/// Destroy callback: frees the points, and with the last effect the shared material.
void small_flames_destroy(Ptr<SmallFlames> effect);

/// Draw callback: queues the effect, or when called back draws a sprite of random size and transparency at each point
/// or at its own place.
void small_flames_draw(Ptr<SmallFlames> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> small_flames_node_type{0x351550};
inline constexpr Ptr<u32> small_flames_count{0x3515B8};  // live effects, which share flicker_material

}  // namespace title
