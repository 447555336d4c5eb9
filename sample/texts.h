// Texts over the sample's scene, in two sizes and alignments.
#pragma once

void texts_create(void);
void texts_destroy(void);

void texts_draw(void);
