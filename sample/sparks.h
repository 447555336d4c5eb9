// Sparks that fly from a lantern.
#pragma once

#include "title_functions.h"

void sparks_create(SceneFrame* lantern);
void sparks_destroy(void);

// Lets them fly as far as the time has gone on, and draws them.
void sparks_draw(void);
