// Makes textures on objects slide, turn or mirror their surroundings through per-stage texture transforms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

struct TexCoordLayer {
    u8 has_no_matrix;
    u8 unknown_1[3];
    u32 mode;  // where the coordinates come from, 0 to 7
    u32 unknown_8[2];
    Mat4 matrix;
};
static_assert(sizeof(TexCoordLayer) == 80);

/// Makes a layer without a matrix; null when there is no memory.
Ptr<TexCoordLayer> texcoord_layer_create(u32 mode);
void texcoord_layer_set_matrix(Ptr<TexCoordLayer> layer, const Mat4& matrix);

/// Gives the first texture stages a layer each, which may be null, and the others the plain coordinates.
void texcoord_layers_apply(u32 count, Ptr<Ptr<TexCoordLayer>> layers);

/// Gives all stages the plain coordinates again when one of them has a transform.
void texcoord_layers_undo();

/// Has the next draw set the stages up again, whatever they have now.
void texcoord_layers_forget();

inline constexpr Ptr<b8> transforms_in_force{0x369624};  // a texture stage has a transform

}  // namespace title
