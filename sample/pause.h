// Start opens the game's own pause menu over the sample's scene.
#pragma once

void pause_create(void);
void pause_destroy(void);

// Follows the player for a frame. Returns whether he has chosen to quit.
int pause_update(void);

// While the menu is open the scene stands still.
int pause_is_open(void);
void pause_draw(void);
