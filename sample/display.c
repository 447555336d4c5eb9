// The display of play: health, spells, the offered action, and either a subtitle or the counters.
#include "display.h"

#include "checks.h"
#include "display_functions.h"

// Sets up the display of play, switches what it shows and draws it. display_create comes first:
// until it has set is_there, and again after display_destroy, display_draw returns 0 without
// drawing. Subtitle and counters replace one another, while the notice sets game_state, which
// makes display_draw show it in place of everything else.
enum { COUNTERS = 4, WHISTLE = 5, SHOWS_NOTICE = 5 };
enum { LIGHT_SPELL = 2, FIRE_SPELL = 10, FLIGHT = 32, CLIMB = 20, LAST_ICON = 3 };
enum { STEPS_A_SECOND = 60 };

static int is_there;

void display_create(void) {
    title_clock = title_timer_create(stopwatch_rate);
    player_options.has_subtitles = 1;
    timed_icon_load();
    inventory_hud_load();
    bean_counter_load();
    health_hud_load();
    action_hud_load();
    button_icons_load();
    hero_health_reset();
    hero_health_raise_maximum();
    hero_health_change(-0.6f);
    // Runs a second's worth of updates on the health changed above, before anything is drawn.
    for (u32 i = 0; i < STEPS_A_SECOND; ++i) {
        hero_health_update();
    }
    health_hud_set_shown(1);
    spell_button_set(0, LIGHT_SPELL);
    spell_button_set(1, FIRE_SPELL);
    spell_button_set(2, FLIGHT);
    context_action_offer(CLIMB);
    is_there = 1;
}

void display_destroy(void) {
    // Cleared first, so that display_draw no longer touches what is released below.
    is_there = 0;
    game_state = 0;
    quest_item_texts_release();
    button_icons_release();
    action_hud_release();
    health_hud_release();
    bean_counter_release();
    inventory_hud_release();
    timed_icon_release();
    text_font_release(level_font);
    string_table_destroy(level_texts);
    level_texts = 0;
    level_font = 0;
}

void display_show_subtitle(u32 language) {
    // From the second call on, the font and texts of the language before have to go before new
    // ones are loaded.
    if (level_texts) {
        text_font_release(level_font);
        string_table_destroy(level_texts);
        level_texts = 0;
    }
    game_text_set_language(language);
    level_resources_load();
    CHECK(level_font && level_texts);
    timed_icon_hide();
    caption_line_show(game_text_find("subtitle"));
}

void display_show_counters(void) {
    caption_line_clear();
    timed_icon_show(LAST_ICON);
    bean_counter_refresh(0);
    for (u32 counter = 0; counter < COUNTERS; ++counter) {
        // The four counters get 3, 8, 13 and 18, so each shows a different number.
        inventory_counter_add(5 * counter + 3, counter);
    }
    inventory_counter_show_change(1);
    resource_queue_wait();
}

void display_show_notice(void) {
    quest_item_texts_load();
    shown_quest_item = WHISTLE;
    // Stays set until display_destroy, so the notice comes after subtitles and counters.
    game_state = SHOWS_NOTICE;
}

static void draw_play(void) {
    timed_icon_update();
    timed_icon_draw();
    bean_counter_draw();
    inventory_hud_draw_strip();
    health_hud_draw();
    action_hud_draw();
    caption_line_draw();
}

int display_draw(void) {
    if (!is_there) {
        return 0;
    }
    // The scale is a global of the title, so it is put back after drawing.
    const f32 scale_before = viewport_height_scale;
    viewport_height_scale = 0.96f;  // as in play
    render_set_viewport(-1, 1, -1, 1);
    text_set_font(level_font);
    if (game_state == SHOWS_NOTICE) {
        menu_panel_draw_rectangle();
        quest_item_notice_draw();
    } else {
        draw_play();
    }
    viewport_height_scale = scale_before;
    return 1;
}
