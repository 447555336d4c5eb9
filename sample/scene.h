// The sample's scene: a ring that turns above a floor, a boat that sails round it, a screen that shows the ring
// again, a sheet of glass and texts.
#pragma once

#include "types.h"

void scene_create(void);
void scene_destroy(void);

// Draws everything into the back buffer, with the ring turned by so many degrees. The screen may show a negative.
void scene_draw(f32 turn, int is_negative);

// Ends the frame and shows it.
void scene_show(void);

// How far the boat is from the player's eye then.
f32 scene_boat_distance(f32 turn);
