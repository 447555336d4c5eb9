// Lets an upright flickering square grow and shrink away, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct FlickeringSquare : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(FlickeringSquare) == 384);

inline constexpr Ptr<u32> flickering_square_node_type{0x353958};
inline constexpr Ptr<u32> flickering_square_users{0x35395C};

/// 4 entries; texture coordinates: lower left, lower right, upper left, upper right.
inline constexpr Ptr<const Vec2> flickering_square_corners{0x21AFC4};

inline constexpr Ptr<char> flickering_square_texture_name{0x20C538};

void flickering_square_draw(Ptr<FlickeringSquare> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
