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

inline constexpr Ptr<const u32> texcoord_sources{0x21CDA8};  // 8 entries; by layer mode, for hle::stage_coordinates
inline constexpr Ptr<const u32> stage_transforms{0x21CDC8};  // 4 entries; hle::TransformType of each stage

/// Clears the flag that texture transforms are in force and leaves the device alone.
inline constexpr Original<void()> texcoord_layers_forget{0x00167360};

/// Makes a layer without a matrix; null when there is no memory.
Ptr<TexCoordLayer> texcoord_layer_create(u32 mode);
void texcoord_layer_set_matrix(Ptr<TexCoordLayer> layer, const Mat4& matrix);

/// Applies up to four layers to the texture stages and the defaults to the remaining stages.
inline constexpr Original<void(u32 count, Ptr<Ptr<TexCoordLayer>> layers)> texcoord_layers_apply{0x001673B0};

/// Resets the texture coordinates of all four stages when a layer changed them.
inline constexpr Original<void()> texcoord_layers_undo{0x00167790};

}  // namespace title
