// Shows seven shells that swell up round one axis and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct SwellingShells : MaterialEffect {
    Ptr<SwellingShell> shells;  // owned
    s32 shell_count;            // 8; the last one is not drawn
    u8 unknown_388[12];
};
static_assert(sizeof(SwellingShells) == 400);

/// Shell.
struct SwellingShell {
    f32 base_radius;   // at scale 1
    f32 top_radius;    // at scale 1
    f32 height;        // at scale 1
    f32 radius_scale;  // of both radii; new in every draw
    f32 height_scale;  // always the same as radius_scale
};
static_assert(sizeof(SwellingShell) == 20);

void swelling_shells_draw(Ptr<SwellingShells> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> swelling_shells_node_type{0x353920};

}  // namespace title
