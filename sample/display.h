// What the player sees over the scene during play.
#pragma once

#include "types.h"

enum { ENGLISH = 0, GERMAN = 1 };

void display_create(void);
void display_destroy(void);

// What shows from now on: a subtitle in a language, the counters, or a found item.
void display_show_subtitle(u32 language);
void display_show_counters(void);
void display_show_notice(void);

// Returns 0 when there is none.
int display_draw(void);
