// Turning ribbons around the flight course's hoops, with the trail that they leave behind.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/effects/effect_class.h"
#include "title/effects/ribbons/ribbon_trail.h"
#include "title/records.h"

namespace title {

/// Keeps the turning ribbons of the flight course's hoops and the trail that such an effect leaves behind.
struct HoopRibbons : MaterialEffect {
    s32 ribbon_count;         // 75
    Ptr<HoopRibbon> ribbons;  // shared by all effects of the class
    s32 colour_set;           // 0 to 2, of ribbons and trail; always 2
    s32 has_trail;            // it leaves a trail behind
    s32 draw_count;           // 60 a second since the start, at most 100; the trail begins after 20
    TrailPoint trail[50];
    s32 newest_point;  // index in trail; -1: none
    u8 unknown_2804[12];
};
static_assert(sizeof(HoopRibbons) == 2816);

/// Turning ribbon that all such effects share.
struct HoopRibbon {
    f32 angle;         // at which it begins; radians
    f32 length;        // angle that it covers; radians
    f32 radius;        // half of it
    f32 half_width;    // how far both edges lie from its centre line
    f32 height;        // never read
    f32 end_height;    // never read
    f32 turn_speed;    // half of it, in a second
    Vec4 colours[3];   // at its end, for each colour_set; red, green, blue, alpha
    f32 outer_height;  // of the outer edge
    f32 inner_height;  // of the inner edge
    f32 unknown_84;    // the game's own drawing reads it for each corner
};
static_assert(sizeof(HoopRibbon) == 88);

void hoop_ribbons_destroy(Ptr<HoopRibbons> effect);

/// Lets an effect leave a trail behind. Frames of other types are left alone.
void hoop_ribbons_set_trail(Ptr<HoopRibbons> effect, s32 has_trail);

/// Nobody knows the exact shape of the trail.
void hoop_ribbons_draw(Ptr<HoopRibbons> effect, const Mat4& matrix, bool draw_now);
inline constexpr Unhooked<void(Ptr<HoopRibbons> effect, const Mat4& matrix, bool draw_now)> hoop_ribbons_draw_unhooked{
    0x001269C0};

inline constexpr Ptr<s32> hoop_ribbons_count{0x354550};  // live effects, which use shared_ribbons
inline constexpr Ptr<u32> hoop_ribbons_node_type{0x354554};

}  // namespace title
