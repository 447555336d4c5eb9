// Turning ribbons around the flight course's hoops, with the trail that they leave behind.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b14_ribbon_trail.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B64. Keeps the turning ribbons of the flight course's hoops and the trail that such an effect leaves
/// behind.
struct EffectB64 : MaterialEffect {
    s32 ribbon_count;              // 75
    Ptr<EffectB64Ribbon> ribbons;  // shared by all effects of the class
    s32 colour_set;                // 0 to 2, of ribbons and trail; always 2
    s32 has_trail;                 // it leaves a trail behind
    s32 draw_count;                // draws since the start, at most 100; the trail begins after 20
    TrailPoint trail[50];
    s32 newest_point;  // index in trail; -1: none
    u8 unknown_2804[12];
};
static_assert(sizeof(EffectB64) == 2816);

/// Turning ribbon that all effects of class B64 share.
struct EffectB64Ribbon {
    f32 angle;       // at which it begins; radians
    f32 length;      // angle that it covers; radians
    f32 radius;      // half of it
    f32 half_width;  // how far both edges lie from its centre line
    f32 height;      // never read, as the next one
    f32 end_height;
    f32 turn_speed;    // half of it, in a second
    Vec4 colours[3];   // at its end, for each colour_set; red, green, blue, alpha
    f32 outer_height;  // of the outer edge
    f32 inner_height;  // of the inner edge
    u8 unknown_84[4];
};
static_assert(sizeof(EffectB64Ribbon) == 88);

inline constexpr Ptr<s32> shared_ribbon_count{0x354548};              // 75
inline constexpr Ptr<Ptr<EffectB64Ribbon>> shared_ribbons{0x35454C};  // of all B64 effects; null without one
inline constexpr Ptr<s32> effect_b64_count{0x354550};                 // live effects, which use shared_ribbons
inline constexpr Ptr<u32> effect_b64_node_type{0x354554};
inline constexpr Ptr<u32> effect_b64_users{0x354558};

/// 6 entries; red, green, blue, 0 to 255; two for each colour_set from 2 down to 0, between which the colour of a
/// ribbon lies.
inline constexpr Ptr<const Vec3> ribbon_colours{0x21B028};

inline constexpr Ptr<char> hoop_ribbon_texture_name{0x20C68C};

/// Command 1 shows the effect with an empty trail, command 4 lets it fade out, both at the given rate.
inline constexpr Original<void(Ptr<EffectB64> effect, EffectCommand command, f32 value)> effect_b64_command{0x001262B0};

/// Builds an idle B64 effect without a trail and returns it; the first one also makes the 75 random ribbons that all of
/// them share.
inline constexpr Original<Ptr<EffectB64>(Ptr<char> name, u32 node_type, u32 size)> effect_b64_construct{0x00126340};

/// Creates a B64 effect, turning ribbons of light that can leave a trail behind.
inline constexpr Original<Ptr<EffectB64>(Ptr<char> name)> effect_b64_create{0x001266B0};

/// Destroy callback: releases the material, and frees the shared ribbons with the last effect of the class.
inline constexpr Original<void(Ptr<EffectB64> effect)> effect_b64_destroy{0x001266D0};

/// Works out the direction and the side of the trail between a new point and the next older one; an oldest point takes
/// both over.
inline constexpr Original<void(Ptr<TrailPoint> point, Ptr<TrailPoint> older, const Mat4& matrix)>
    effect_b64_orient_point{0x00126710};

/// Adds the two vertices of a trail point to the open batch, as bright as its life allows.
inline constexpr Original<void(Ptr<TrailPoint> point, u32 unused_1, u32 unused_2, const Vec3& direction, f32 along_1,
                               f32 along_2, f32 side_1, f32 side_2, const Vec3& colour, f32 width)>
    effect_b64_emit_point{0x001267A0};

/// Draw callback: queues the effect, or when called back draws its turning ribbons and keeps and draws its trail.
inline constexpr Original<void(Ptr<EffectB64> effect, const Mat4& matrix, bool draw_now)> effect_b64_draw{0x001269C0};

/// Switches the trail on, or with 0 off, and returns the value; the hoops of the flight course use it.
inline constexpr Original<s32(Ptr<EffectB64> effect, s32 on)> effect_b64_set_trail{0x00127290};

}  // namespace title
