// Lets coloured shells grow round a place, with rising sprites in one of its two forms.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct ColouredShell {
    f32 age;        // 0 to 1, also its height; at the end it begins again at another place
    Vec3 position;  // from the place of the effect
};
static_assert(sizeof(ColouredShell) == 16);

struct ColouredShells : PhasedEffect {
    EffectMaterial shell_material;   // without textures
    s32 shell_count;                 // 25
    Ptr<ColouredShell> shells;       // owned
    s32 colour_set;                  // 0 to 2
    EffectMaterial sprite_material;  // this and all below only in the form with sprites
    EffectGeometry sprites;          // 30
    Ptr<f32> ages;                   // one for each sprite, 0 to 1; owned
    f32 emission_timer;              // seconds since a sprite appeared
    u8 unused_colour[16];
    u8 unknown_532[12];
};
static_assert(sizeof(ColouredShells) == 544);

void coloured_shells_destroy(Ptr<ColouredShells> effect);
void coloured_shells_draw(Ptr<ColouredShells> effect, const Mat4& matrix, bool draw_now);

/// Chooses red (0), green (1) or violet (2); it is red for any other number.
void coloured_shells_set_colour(Ptr<ColouredShells> effect, s32 colour_set);

inline constexpr Ptr<u32> coloured_shells_node_type{0x353744};

}  // namespace title
