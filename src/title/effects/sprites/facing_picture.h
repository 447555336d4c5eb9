// Shows a picture that always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/records.h"

namespace title {

struct FacingPicture : CommandedEffect {
    s32 is_shown;
    Ptr<TextureRecord> texture;  // set by who uses the effect; null: nothing is drawn
    f32 half_size;
    u8 unknown_284[4];
};
static_assert(sizeof(FacingPicture) == 288);

void facing_picture_draw(Ptr<FacingPicture> effect, const Mat4& matrix, bool draw_now);

/// Sets half the edge length of the square.
void facing_picture_set_half_size(Ptr<FacingPicture> effect, f32 half_size);

inline constexpr Ptr<u32> facing_picture_node_type{0x3526B8};

}  // namespace title
