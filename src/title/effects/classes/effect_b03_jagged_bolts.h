// Draws the jagged bolts that run between the hero and his opponent in levels 29, 30, 66 and 67.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Piece of the path of class B03 that is drawn without a break.
struct EffectB03Run {
    f32 weight;  // brightness; of the first run the progress at which the bolt hit something, -1: not yet
    s32 first_point;
    s32 last_point;
};
static_assert(sizeof(EffectB03Run) == 12);

/// Effect of class B03. Draws the jagged bolts that run between the hero and his opponent in levels 29, 30, 66 and 67.
struct EffectB03 : PhasedEffect {
    EffectMaterial materials[2];
    Vec3 start;  // of the bolt in the world; its height is that of the hero, as in the next two
    Vec3 target;
    Vec3 bend;              // towards which the bolt leaves its straight line
    Vec3 points[100];       // of the path, in the world
    f32 widths[100];        // of the ribbon at each point
    EffectB03Run runs[10];  // each drawn as a ribbon of its own
    u8 unknown_2232[4];
    s32 run_count;
    u8 unknown_2240[4];
    u32 selected_material;  // 0: the first one, else the second
    u8 unknown_2248[8];
};
static_assert(sizeof(EffectB03) == 2256);

inline constexpr Ptr<u32> effect_b03_node_type{0x352698};
inline constexpr Ptr<u32> effect_b03_users{0x35269C};

inline constexpr Ptr<char> second_bolt_texture_name{0x20C170};
inline constexpr Ptr<char> first_bolt_texture_name{0x20C18C};  // also of the walls of class B60

/// Runs the bolt's rising and falling phase and makes the effect idle after both.
inline constexpr Original<void(Ptr<EffectB03> effect)> effect_b03_update{0x000FE870};

/// Builds an idle B03 effect with its two materials and returns it.
inline constexpr Original<Ptr<EffectB03>(Ptr<char> name, u32 node_type, u32 size)> effect_b03_construct{0x000FE910};

/// Creates a B03 effect, a jagged bolt from a start point to a target.
inline constexpr Original<Ptr<EffectB03>(Ptr<char> name)> effect_b03_create{0x000FE9B0};

/// Destroy callback: releases both materials and takes the effect out of the effect list.
inline constexpr Original<void(Ptr<EffectB03> effect)> effect_b03_destroy{0x000FE9D0};

/// Draw callback: queues the effect, or when called back draws the runs of its path as ribbons.
inline constexpr Original<void(Ptr<EffectB03> effect, const Mat4& matrix, bool draw_now)> effect_b03_draw{0x000FEA00};

/// Sets where the bolt starts; the height comes from the hero, not from the point.
inline constexpr Original<void(Ptr<EffectB03> effect, const Vec3& point)> effect_b03_set_start{0x000FED50};

/// Sets the point that the bolt bends towards; the height comes from the hero, not from the point.
inline constexpr Original<void(Ptr<EffectB03> effect, const Vec3& point)> effect_b03_set_bend{0x000FEDB0};

/// Sets where the bolt ends; the height comes from the hero, not from the point.
inline constexpr Original<void(Ptr<EffectB03> effect, const Vec3& point)> effect_b03_set_target{0x000FEE10};

/// Chooses the bolt's look: 0 the first material, anything else the second.
inline constexpr Original<void(Ptr<EffectB03> effect, u32 selector)> effect_b03_set_material{0x000FEE70};

/// Lays a new random path of 100 points from the start to the target and divides it into runs.
inline constexpr Original<void(Ptr<EffectB03> effect)> effect_b03_build_path{0x000FEE80};

}  // namespace title
