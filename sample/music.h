// Music and a horn for the sample's pictures.
#pragma once

#include "types.h"

void music_create(void);
void music_destroy(void);

// Run in every frame: plays the other piece of music when asked, and lets the horn sound from a boat that is so far
// away.
void music_update(int is_voyage, f32 boat_distance);
