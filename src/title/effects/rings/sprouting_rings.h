// Two upright rings with a moving texture that grow out of the ground and sink back.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Sprouting rings or upright bands, which differ in their measures.
struct UprightRings : MaterialEffect {
    f32 scroll;  // of the texture, 0 to 1
};
static_assert(sizeof(UprightRings) == 384);

struct UprightRing {
    f64 radius;
    f64 top_radius;
    f64 height;
};

/// Create and draw the effects of both classes. The textures of the two rings run against each other.
Ptr<UprightRings> upright_rings_create(Ptr<char> name, Ptr<u32> node_type);
void upright_rings_draw(Ptr<UprightRings> effect, const Mat4& matrix, bool draw_now, const UprightRing& first,
                        const UprightRing& second);

void sprouting_rings_draw(Ptr<UprightRings> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> sprouting_rings_node_type{0x353728};

inline constexpr Text rising_band_texture_name{0x20C244, "rising band.tga"};

}  // namespace title
