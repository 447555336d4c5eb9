// What the player sees over the scene during play.
#pragma once

#include "types.h"

enum { ENGLISH = 0, GERMAN = 1 };

void display_create(void);
void display_destroy(void);

// Begins with a subtitle, or with the counters, in a language.
void display_show_subtitle(u32 language);
void display_show_counters(void);

// Returns 0 when there is none.
int display_draw(void);
