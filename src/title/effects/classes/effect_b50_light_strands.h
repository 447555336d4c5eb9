// Turning strands of light that all effects of class B50 share.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B50. Keeps the turning strands of light that all effects of this class share.
struct EffectB50 : MaterialEffect {
    s32 strand_count;              // 25
    Ptr<EffectB50Strand> strands;  // shared by all effects of the class
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB50) == 400);

/// Turning strand of class B50.
struct EffectB50Strand {
    f32 angle;       // at which it begins; radians
    f32 length;      // angle that it covers; radians
    f32 radius;      // half of it
    f32 half_width;  // how far both edges lie from its centre line
    f32 height;      // never read, as the next one
    f32 end_height;
    f32 turn_speed;    // half of it, in a second
    Vec4 colour;       // at its end; red, green, blue, alpha
    f32 outer_height;  // of the outer edge
    f32 inner_height;  // of the inner edge
};
static_assert(sizeof(EffectB50Strand) == 52);

inline constexpr Ptr<s32> effect_b50_count{0x3544BC};                 // live effects, which use shared_strands
inline constexpr Ptr<Ptr<EffectB50Strand>> shared_strands{0x3544C0};  // of all B50 effects; null without one
inline constexpr Ptr<u32> effect_b50_node_type{0x3544C4};
inline constexpr Ptr<s32> shared_strand_count{0x3544C8};  // 25
inline constexpr Ptr<u32> effect_b50_users{0x3544CC};

/// 2 entries; red, green, blue, 0 to 255; a strand has a colour between the two.
inline constexpr Ptr<const Vec3> strand_colours{0x21AFFC};

/// Builds an idle B50 effect and returns it; the first one also makes the 25 random strands that all of them share.
inline constexpr Original<Ptr<EffectB50>(Ptr<char> name, u32 node_type, u32 size)> effect_b50_construct{0x0011DCE0};

/// Creates a B50 effect, turning strands of light round a place.
inline constexpr Original<Ptr<EffectB50>(Ptr<char> name)> effect_b50_create{0x0011DF30};

/// Destroy callback: releases the material, and frees the shared strands with the last effect of the class.
inline constexpr Original<void(Ptr<EffectB50> effect)> effect_b50_destroy{0x0011DF50};

/// Draw callback: queues the effect, or when called back turns the shared strands and draws them as ribbons.
inline constexpr Original<void(Ptr<EffectB50> effect, const Mat4& matrix, bool draw_now)> effect_b50_draw{0x0011DF90};

}  // namespace title
