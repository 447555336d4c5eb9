// A new game, a saved one, the options or another language.
//
// The game runs its own code for this, and its rows may lead elsewhere: what stands here is for other titles.
#include "title/menus/main_menu_page.h"

#include "guest/substitute.h"
#include "title/cutscenes/movie_player.h"
#include "title/hud/quest_item_notice.h"
#include "title/menus/bonus_choice_page.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/frontend_state.h"
#include "title/menus/menu_input.h"
#include "title/menus/options_page.h"
#include "title/progress/save_manager.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Runs the main menu page in two steps that share frontend_row and the order of this enumeration.
// The input step reads the pad, moves the highlighted row and, on confirm, hands it to choose,
// which leaves the frontend or changes to another page. The draw step goes through the same row
// numbers to name and place the entries, so a new row needs a case in both choose and text_of.
enum MainMenuRow : s32 { new_game, saved_games, options, languages, row_count };

void choose(s32 row) {
    switch (row) {
        case new_game:
            return frontend_page_leave(0);
        case saved_games:
            save_manager_request_save();
            return frontend_page_change(FrontendPage::saved_games);
        // The options are copied before the page changes, so previous_options holds them as they
        // were on entry.
        case options:
            *previous_options = *player_options;
            return frontend_page_change(FrontendPage::options);
        case languages:
            *bonus_row = 0;
            return frontend_page_change(FrontendPage::languages);
        default:
            return;
    }
}

void read_input() {
    const MenuInput input = frontend_page_read_pad();
    *frontend_row = frontend_page_move(*frontend_row, row_count, input);
    if (input.confirm) {
        frontend_page_play_sound(MenuSound::confirm);
        // The confirm sound plays even during a fade-out, but the choice is then dropped, so a
        // repeated press cannot run choose again.
        if (!*frontend_fades_out) {
            choose(*frontend_row);
        }
    }
}
GUEST_SUBSTITUTE(sub_0001F200, read_input);

// Language 6 looks up a key of its own. The test is on the text that was found, not on the key: if
// it equals "Load", the text of load_game takes its place.
std::string text_of_saved_games() {
    constexpr u32 language_with_other_text = 6;
    const std::string text = frontend_text(
        (*game_language == language_with_other_text ? continue_hint_key : Text{0x1FB4AC, "saved_games"}).get());
    return text_equals(GuestText(text), Text{0x1FB4A0, "Load"}) ? frontend_text(Text{0x1FB490, "load_game"}.get())
                                                                : text;
}

std::string text_of(s32 row) {
    switch (row) {
        case new_game:
            return frontend_text("new_game");
        case saved_games:
            return text_of_saved_games();
        case options:
            return frontend_text("options");
        default:
            return frontend_text("languages");
    }
}

void draw_hint() {
    text_set_colour(0.75f, 0.75f, 0, 1);
    text_set_scale(0.9f);
    text_set_layout(TextAlignment::centred, TextAlignment::below);
    text_set_pen(320, 423);
    text_layout_draw_formatted(text_format, {game_text_find(Text{0x1FB478, "menu_hint"})});
}

// Each row stands lower and further left than the one before. With the usual numbers, row 2 is at
// x = 400 - 2 * 15 = 370 and y = 295 + 2 * 37 = 369. Language 2 changes the left edge, the scale
// and the vertical layout, language 11 only the last. The last row starts at 406 or 409, above the
// hint's pen at 423.
void draw() {
    constexpr Number row_indent{0x1FB4D4, 15};
    constexpr Number usual_x{0x1FABCC, 400};
    constexpr Number low_row_height{0x1FB4F8, 33};
    constexpr Number low_y{0x1FB500, 310};
    constexpr Number narrow_scale{0x1FB4DC, 1.15};
    constexpr Number main_menu_y{0x1FB504, 295}, main_menu_row_height{0x1FB4FC, 37};
    constexpr Number main_menu_x_language_2{0x1FB4D0, 392}, chosen_row_scale{0x1FB4D8, 1.4};
    const bool is_narrow = *game_language == 2, is_low = is_narrow || *game_language == 11;
    const f64 top = is_low ? f64{low_y} : f64{main_menu_y};
    const f64 spacing = is_low ? f64{low_row_height} : f64{main_menu_row_height};
    const f64 left = is_narrow ? f64{main_menu_x_language_2} : f64{usual_x};
    const f32 greatest_scale = is_narrow ? f64{narrow_scale} : f64{chosen_row_scale};
    // Only the backdrop depends on the movie; the logo, rows and hint are drawn either way.
    if (!movie_player_is_showing()) {
        frontend_backdrop_draw();
    }
    frontend_picture_draw(logo_picture, 32, 32, 544, 288);
    for (s32 row = 0; row < row_count; ++row) {
        const f64 x = left - row * row_indent, y = top + row * spacing;
        frontend_row_draw(text_of(row), row, *frontend_row, static_cast<f32>(x), static_cast<f32>(y), greatest_scale);
    }
    draw_hint();
}
GUEST_SUBSTITUTE(sub_0001C380, draw);

}  // namespace

}  // namespace title
