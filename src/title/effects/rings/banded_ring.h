// Shows a flat ring with a low standing band of moving texture that stays where it was started.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct BandedRing : MaterialEffect {
    s32 wants_anchor;  // the next draw takes its place as the anchor
    Vec3 anchor;       // in the world
    f32 scroll;        // of the standing band's texture, 0 to 1
    u8 unknown_400[256];
};
static_assert(sizeof(BandedRing) == 656);

inline constexpr Ptr<u32> banded_ring_node_type{0x354570};
inline constexpr Ptr<u32> banded_ring_users{0x354574};

/// By which the texture coordinate of the standing band grows with its length; also a factor in light_spell_picture.
inline constexpr Ptr<const f32> band_texture_rate{0x20AF08};

inline constexpr Ptr<const f32> flat_ring_outer_radius{0x20C700};
inline constexpr Ptr<const f32> flat_ring_inner_radius{0x20C704};
inline constexpr Ptr<const f32> flat_ring_step{0x20C708};  // radians of one of 32 segments

void banded_ring_draw(Ptr<BandedRing> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
