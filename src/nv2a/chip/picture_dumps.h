// Saves what the graphics chip has drawn, and the textures that it reads, as BMP files.
//
// RECOMP_FB_DUMP=PREFIX        the picture, with a number: PREFIX00000.bmp, after the first draws and at each report.
//                              The window's own picture goes to the file with exactly this name; an ending ".bmp" of it
//                              does not count for the prefix.
// RECOMP_FB_DUMP_FLIPS=1       instead, each picture that is shown
// RECOMP_FB_DUMP_FLIPS=FILE    the same while there is a file of this name
// RECOMP_TEX_DUMP=PREFIX       each texture of stage 0, once
// RECOMP_TEX_DUMP_EVERY=N      and once more at every Nth use
#pragma once

#include "nv2a/chip/draw_settings.h"

namespace nv2a {

void dump_after_draw(const GraphicsChip& chip, const DrawSettings& settings);
void dump_after_flip(const GraphicsChip& chip);
void dump_at_report(const GraphicsChip& chip);

/// A texture that has been drawn with.
struct TextureUse {
    u32 address, format, width, height;
    u32 uses;
};
std::span<const TextureUse> texture_uses();

}  // namespace nv2a
