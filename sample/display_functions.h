// Functions and globals of the title that display.c uses, as title_functions.h has them for all.
#pragma once

#include "title_functions.h"

// Declares the globals and functions through which the display reaches the title's texts and its
// parts on the screen. Parts such as the bean counter and the health display are loaded once, then
// drawn frame by frame, and released at the end.
extern s16 shown_quest_item;
// display.c tests level_texts to see whether a font and texts are there to be released, and so
// sets it to 0 afterwards.
extern StringTable* level_texts;
extern Font* level_font;

void resource_queue_wait(void);

// src/title/text, levels: texts in the player's language
const char* game_text_find(const char* key);
void level_resources_load(void);
void button_icons_load(void);
void button_icons_release(void);

// src/title/hud, hero: what shows during play
void timed_icon_load(void);
void timed_icon_release(void);
void timed_icon_show(s16 icon);
void timed_icon_hide(void);
void timed_icon_update(void);
void timed_icon_draw(void);
void bean_counter_load(void);
void bean_counter_release(void);
void bean_counter_refresh(u8 pick_kind);
void bean_counter_draw(void);
void health_hud_load(void);
void health_hud_release(void);
void health_hud_set_shown(u8 shown);
void health_hud_draw(void);
void hero_health_reset(void);
void hero_health_raise_maximum(void);
void hero_health_change(f32 steps);
void hero_health_update(void);
void action_hud_load(void);
void action_hud_release(void);
void action_hud_draw(void);
void spell_button_set(u32 button, u32 action);
void context_action_offer(u32 action);
void caption_line_show(const char* text);
void caption_line_clear(void);
void caption_line_draw(void);
void inventory_hud_load(void);
void inventory_hud_release(void);
void inventory_hud_draw_strip(void);
// The amount comes before the counter; both are integers, so the compiler accepts them swapped.
void inventory_counter_add(s32 amount, u32 counter);
void inventory_counter_show_change(s32 change);
void quest_item_texts_load(void);
void quest_item_texts_release(void);
void quest_item_notice_draw(void);
void menu_panel_draw_rectangle(void);
