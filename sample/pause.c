// The pause menu and the save screen behind it, as a level of the game runs them.
#include "pause.h"

#include "checks.h"
#include "title_functions.h"

enum { PLAYING = 2, PAUSED = 3, SAVING = 6 };  // game_state
enum { MAIN_MENU = 2 };                        // requested_level

static StringTable* texts;
static Font* font;

void pause_create(void) {
    pad_port_start();
    CHECK(archive_list_mount("archives\\menus.arc", "") != 0);  // the menu's sounds
    game_text_set_language(0);                                  // English
    texts = game_text_load_table("play");
    font = text_font_load("fonts\\plain");
    CHECK(texts && font);
    const PlayerOptions full_sound = {.has_subtitles = 1, .music_level = 1, .effects_level = 1, .speech_level = 1};
    player_options = full_sound;
    save_manager_create();
    hero_health_target = 100;  // nobody saves a lost game
    pause_menu_load();
    game_state = PLAYING;
}

void pause_destroy(void) {
    pause_menu_release();
    text_font_release(font);
    string_table_destroy(texts);
}

int pause_update(void) {
    if (active_port < 0) {
        active_port = 0;  // otherwise the first press only chooses the pad
    }
    active_pad = active_pad_update();
    if (game_state == SAVING) {
        level_save_screen_update();
    } else if (game_state == PAUSED) {
        pause_menu_update();
        if (pause_menu_take_finished()) {
            game_state_restore();
        }
    } else if (active_pad->controls[pause_control].press == 1) {
        game_state_set(PAUSED);
    }
    return requested_level == MAIN_MENU;
}

int pause_is_open(void) {
    return game_state == PAUSED || game_state == SAVING;
}

void pause_draw(void) {
    text_set_font(font);
    text_set_shadow(1, 1);
    if (game_state == SAVING) {
        level_save_screen_draw();
    } else {
        menu_panel_draw();
        pause_menu_draw();
    }
}
