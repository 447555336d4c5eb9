// Textures whose texels are computed, so that they need no picture files.
#pragma once

#include "graphics.h"

Texture* create_tiles(void);
Texture* create_spot(void);  // of light
