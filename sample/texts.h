// Texts over the sample's scene, in two sizes and alignments.
#pragma once

void texts_create(void);
void texts_destroy(void);

// Leaves Direct3D with the states that it begins with.
void texts_draw(void);
