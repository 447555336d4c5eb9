// The sample's textures. Each texel is computed, so that no picture files are needed.
#pragma once

#include "graphics.h"

Texture* create_tiles(void);
Texture* create_stripes(void);
Texture* create_spot(void);  // of light

// White letters side by side, each 8 texels wide and high: those from ' ' to '_'.
enum { FIRST_LETTER = ' ', LETTERS = 64 };
Texture* create_letters(void);
