// Draws branching bolts from a glow towards every running ring effect of class B38.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Piece of such a bolt.
struct B76Segment {
    Vec3 begin;  // from the origin of the bolt
    Vec3 end;
    u8 unknown_24[8];
    s32 is_used;
};
static_assert(sizeof(B76Segment) == 36);

/// Branching bolt of class B76.
struct B76Bolt {
    s32 is_live;
    Vec3 origin;  // in the world
    B76Segment segments[10];
    Vec3 sides[10];         // across the segments, level
    f32 timer;              // below 0 the bolt is renewed
    f32 intensity;          // factor of the segment lengths
    Ptr<EffectB38> target;  // whose fade colours the bolt
};
static_assert(sizeof(B76Bolt) == 508);

struct EffectB76 : MaterialEffect {
    Ptr<EffectLight> light;  // owned
    s32 bolt_count;          // 25
    Ptr<B76Bolt> bolts;      // owned
    f32 shortest_segment;    // length at intensity 1
    f32 longest_segment;     // length at intensity 1
    EffectSprite glow;       // at its place
    u8 unknown_516[12];
};
static_assert(sizeof(EffectB76) == 528);

inline constexpr Ptr<u32> effect_b76_node_type{0x3548F0};
inline constexpr Ptr<u32> effect_b76_users{0x3548F4};

inline constexpr Ptr<const f32> effect_light_reach{0x20C1D4};  // of the lights of many effect classes at full strength

void effect_b76_destroy(Ptr<EffectB76> effect);
void effect_b76_draw(Ptr<EffectB76> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
