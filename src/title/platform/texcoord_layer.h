// Makes textures on objects slide, turn or mirror their surroundings through per-stage texture transforms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Clears the flag that texture transforms are in force and leaves the device alone.
inline constexpr Original<void()> texcoord_layers_forget{0x00167360};

/// Makes a texture-coordinate layer of the given generation mode without a matrix.
inline constexpr Original<Ptr<TexCoordLayer>(u32 mode)> texcoord_layer_create{0x00167370};

/// Gives a layer its texture matrix.
inline constexpr Original<void(Ptr<TexCoordLayer> layer, const Mat4& matrix)> texcoord_layer_set_matrix{0x00167390};

/// Applies up to four layers to the texture stages and the defaults to the remaining stages.
inline constexpr Original<void(u32 count, Ptr<Ptr<TexCoordLayer>> layers)> texcoord_layers_apply{0x001673B0};

/// Resets the texture coordinates of all four stages when a layer changed them.
inline constexpr Original<void()> texcoord_layers_undo{0x00167790};

}  // namespace title
