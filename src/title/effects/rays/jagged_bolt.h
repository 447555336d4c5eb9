// Draws the jagged bolts that run between the hero and his opponent in levels 29, 30, 66 and 67.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Piece of a bolt's path that is drawn without a break.
struct BoltRun {
    f32 weight;  // brightness; of the first run the progress at which the bolt hit something, -1: not yet
    s32 first_point;
    s32 last_point;
};
static_assert(sizeof(BoltRun) == 12);

struct JaggedBolt : PhasedEffect {
    EffectMaterial materials[2];
    // All three are in the world, at the hero's height.
    Vec3 start;
    Vec3 target;
    Vec3 bend;         // towards which the bolt leaves its straight line
    Vec3 points[100];  // of the path, in the world
    f32 widths[100];   // of the ribbon at each point
    BoltRun runs[10];  // each drawn as a ribbon of its own
    u8 unknown_2232[4];
    s32 run_count;
    u8 unknown_2240[4];
    u32 selected_material;  // 0: the first one, else the second
    u8 unknown_2248[8];
};
static_assert(sizeof(JaggedBolt) == 2256);

void jagged_bolt_destroy(Ptr<JaggedBolt> effect);

// Where the bolt leads. Its height comes from the hero, not from the points.

void jagged_bolt_set_start(Ptr<JaggedBolt> effect, const Vec3& point);
void jagged_bolt_set_bend(Ptr<JaggedBolt> effect, const Vec3& point);
void jagged_bolt_set_target(Ptr<JaggedBolt> effect, const Vec3& point);

/// Chooses the bolt's look: 0 the first material, anything else the second.
void jagged_bolt_set_material(Ptr<JaggedBolt> effect, u32 selector);

/// Lays a new random path of 100 points from the start to the target and divides it into runs.
void jagged_bolt_build_path(Ptr<JaggedBolt> effect);
inline constexpr Unhooked<void(Ptr<JaggedBolt> effect)> jagged_bolt_build_path_unhooked{0x000FEE80};

/// Draws each run of the path as a ribbon.
inline constexpr Original<void(Ptr<JaggedBolt> effect, const Mat4& matrix, bool draw_now)> jagged_bolt_draw{0x000FEA00};

inline constexpr Ptr<u32> jagged_bolt_node_type{0x352698};

inline constexpr Text first_bolt_texture_name{0x20C18C, "first bolt.tga"};  // also of the light walls

}  // namespace title
