// Adds rows for the program's own pages, and for leaving to the desktop, to the game's main menu and pause menu.
//
// Those menus run as the game has them. What they draw is known by its place on the screen: there it is moved closer
// together, so that the new rows fit below, or gives way to a question.
#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <span>
#include <string>
#include <utility>

#include "app/input_clock.h"
#include "app/menu_state.h"
#include "app/multiworld.h"
#include "extras/menu_pages.h"
#include "kernel/kernel.h"
#include "title/drawing/screen_box.h"
#include "title/effects/effect_list.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/main_menu_page.h"
#include "title/menus/menu_input.h"
#include "title/menus/options_confirm_page.h"
#include "title/menus/pause_menu.h"
#include "title/models/model_mesh.h"
#include "title/system/extras.h"
#include "title/system/game_state.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

using extras::MenuContext;

constexpr const char *travel_text = "Fenmoor Travel", *settings_text = "Settings", *quit_text = "Quit To Desktop",
                     *quit_question = "Quit To Desktop?";
constexpr Vec4 row_colour{0.2f, 0.64f, 0.99f, 0.95f};

/// What the hooks of drawing functions need to know of the menu that draws.
struct {
    bool draws_main_menu, draws_pause_menu, draws_pause_hint;
    Vec2 text_place;  // as the game gave it last
} now;

bool is_at(f32 x, f32 y) {
    return now.text_place.x == x && now.text_place.y == y;
}

bool has_added_rows() {
    static const bool is_on = [] {
        const char* const value = std::getenv("RECOMP_QUIT_ITEM");
        return !value || value[0] != '0';
    }();
    return is_on;
}

[[noreturn]] void quit_to_desktop() {
    constexpr u32 end_title = 2;
    std::fputs("[MENU] Quit To Desktop\n", stderr);
    kernel::return_to_firmware(end_title);
}

/// A row that the game does not know, with its colour and size on their way.
struct AddedRow {
    Vec4 colour = row_colour;
    f32 scale = 1;
};

// The main menu has the rows 4 and 5 more.

enum MainMenuRow : s32 { last_own_row = 3, settings_row = 4, quit_row = 5 };

struct {
    bool asks, answer_is_yes;
    AddedRow settings, quit, yes, no;
} main_menu;

/// Where the rows stand: as many as there are now, in the height that the game's own had.
struct MainMenuLayout {
    static constexpr f32 last_row = quit_row;

    f32 top, spacing, bottom, left, greatest_scale;

    f32 row_y(f32 row) const { return bottom - (last_row - row) * spacing * 0.84f; }
};

MainMenuLayout main_menu_layout() {
    const bool is_narrow = *game_language == 2, is_low = is_narrow || *game_language == 11;
    const f32 left = is_narrow ? 392 : 400, greatest_scale = is_narrow ? 1.15f : 1.4f;
    return is_low ? MainMenuLayout{310, 33, 401, left, greatest_scale}
                  : MainMenuLayout{295, 37, 398, left, greatest_scale};
}

constexpr Vec2 main_menu_hint{320, 423}, pause_menu_hint{320, 416}, pause_question{320, 200};
constexpr Vec2 bean_caption{320, 440};  // of the display behind the pause menu
constexpr f32 pause_hint_shift = 14;

void draw_main_menu_row(s32 index, const std::string& text, AddedRow& row, bool is_chosen, s32 distance,
                        f32 opacity = 1) {
    constexpr f32 growth = 4;  // in a second
    const MainMenuLayout layout = main_menu_layout();
    row_colour_approach(row.colour, is_chosen ? white : frontend_row_colour(distance), frontend_frame_steps());
    const f32 change = *frontend_frame_time * (is_chosen ? growth : -growth);
    row.scale = std::clamp(row.scale + change, 1.0f, layout.greatest_scale);
    extras::menu_text_draw(text, layout.left - 15 * static_cast<f32>(index), layout.row_y(static_cast<f32>(index)),
                           row.colour * opacity, row.scale, TextAlignment::left);
}

void draw_added_main_menu_rows() {
    // The menu comes up as a whole.
    const f32 opacity = std::min(row_goal_colours[last_own_row].w / frontend_row_colour(last_own_row).w, 1.0f);
    const auto draw = [opacity](s32 index, const char* text, AddedRow& row) {
        const s32 distance = std::abs(*frontend_row - index);
        draw_main_menu_row(index, text, row, distance == 0, distance, opacity);
    };
    draw(settings_row, settings_text, main_menu.settings);
    draw(quit_row, quit_text, main_menu.quit);
}

void draw_main_menu_question() {
    const MainMenuLayout layout = main_menu_layout();
    extras::menu_text_draw(quit_question, layout.left - 30, layout.row_y(2), white, 1, TextAlignment::left);
    draw_main_menu_row(3, game_text_find(accept_key).get(), main_menu.yes, main_menu.answer_is_yes, 1);
    draw_main_menu_row(4, game_text_find(no_key).get(), main_menu.no, !main_menu.answer_is_yes, 1);
}

void answer_main_menu_question(const MenuInput& input) {
    if (input.up || input.down) {
        frontend_page_play_sound(MenuSound::move);
        main_menu.answer_is_yes = !main_menu.answer_is_yes;
    }
    if (input.confirm && main_menu.answer_is_yes) {
        frontend_page_play_sound(MenuSound::confirm);
        quit_to_desktop();
    }
    if (input.confirm || input.back) {
        frontend_page_play_sound(MenuSound::back);
        main_menu.asks = false;
    }
}

void use_added_main_menu_row(const MenuInput& input) {
    if (input.up || input.down) {
        frontend_page_play_sound(MenuSound::move);
        *frontend_row = input.down ? (*frontend_row + 1) % (quit_row + 1) : *frontend_row - 1;
    } else if (input.confirm && !*frontend_fades_out) {
        frontend_page_play_sound(MenuSound::confirm);
        if (*frontend_row == settings_row) {
            extras::menu_pages_open_settings(MenuContext::main_menu);
        } else {
            main_menu.asks = true;
            main_menu.answer_is_yes = false;
        }
    }
}

MenuInput read_frontend_pad() {
    MenuInput input = menu_input_read(*selected_pad);
    const Ptr<InputDevice> pad = *selected_pad;
    input.confirm |= pad && pad->controls && pad->controls[*second_confirm_control].press;
    return input;
}

// The pause menu has two or three more behind its ten.

constexpr s32 first_added_row = 10, most_added_rows = 3;

struct {
    bool asks_to_quit;
    std::chrono::nanoseconds travel_wish_end;  // until then, opening the menu leads to the travel page
    std::array<AddedRow, most_added_rows> rows;
} pause_menu;

struct PauseMenuText {
    const char* text;
    void (*choose)();
};
constexpr PauseMenuText pause_menu_rows[most_added_rows] = {
    {travel_text, extras::menu_pages_open_travel},
    {settings_text, [] { extras::menu_pages_open_settings(MenuContext::pause_menu); }},
    {quit_text,
     [] {
         *pause_answer = false;
         pause_menu.asks_to_quit = true;
         *pause_page = PausePage::question;
     }},
};

/// Travel is there in a multiworld only.
std::span<const PauseMenuText> added_pause_rows() {
    return std::span(pause_menu_rows).subspan(app::multiworld_is_enabled() ? 0 : 1);
}
s32 last_added_row() {
    return first_added_row + static_cast<s32>(added_pause_rows().size()) - 1;
}

f32 pause_row_spacing() {
    return app::multiworld_is_enabled() ? 26 : 28;
}
constexpr f32 first_pause_row_y = 90;

/// Whether the game has just placed the last of its own rows, which stay for a moment when the player closes the menu.
bool is_last_pause_row() {
    const f32 y = first_pause_row_y + (first_added_row - 1) * pause_row_spacing();
    const bool shows_rows = *pause_page == PausePage::rows || *pause_page == PausePage::closing_soon;
    return shows_rows && (is_at(90, y) || is_at(128, y));
}

void draw_added_pause_rows() {
    const std::span<const PauseMenuText> texts = added_pause_rows();
    const f32 x = now.text_place.x;
    // The menu comes up as a whole.
    const f32 share = std::min(pause_row_colours[first_added_row - 1].w / row_colour.w, 1.0f);
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const s32 row = first_added_row + static_cast<s32>(i);
        AddedRow& added = pause_menu.rows[i];
        row_colour_approach(added.colour, row == *pause_row ? white : row_colour, effect_frame_steps());
        extras::menu_text_draw(texts[i].text, x, first_pause_row_y + static_cast<f32>(row) * pause_row_spacing(),
                               added.colour * share, 1, TextAlignment::left);
    }
    if (*pause_row >= first_added_row) {
        constexpr Vec4 hint_colour{0.183f, 0.596f, 0.85f, 1};
        pause_menu_draw_hint_panel();
        extras::menu_text_draw(game_text_find(pause_hint_key).get(), pause_menu_hint.x,
                               pause_menu_hint.y + pause_hint_shift, hint_colour * share, 1, TextAlignment::left);
    }
}

/// The game's menu runs, but sees nothing pressed.
void update_pause_menu_without_input() {
    const Ptr<InputDevice> pad = *active_pad;
    for (InputControl& control : items(pad->controls, pad->control_count)) {
        control.press = 0;
    }
    pause_menu_update_unhooked();
}

void use_added_pause_row(const MenuInput& input) {
    update_pause_menu_without_input();
    if (input.confirm) {
        pause_menu_play_sound(PauseSound::confirm);
        added_pause_rows()[static_cast<std::size_t>(*pause_row - first_added_row)].choose();
    } else if (input.up || input.down) {
        pause_menu_play_sound(PauseSound::move);
        *pause_row += input.down ? 1 : -1;
        if (*pause_row > last_added_row()) {
            *pause_row = 0;
        }
    }
}

/// The game's last row is followed by the added ones, and its first one comes behind them.
void update_own_pause_rows(const MenuInput& input) {
    const s32 before = *pause_row;
    pause_menu_update_unhooked();
    if (*pause_page != PausePage::rows || input.confirm) {
        return;
    }
    if (input.down && before == first_added_row - 1 && *pause_row == 0) {
        *pause_row = first_added_row;
    } else if (input.up && !input.down && before == 0 && *pause_row == first_added_row - 1) {
        *pause_row = last_added_row();
    }
}

void update_pause_question(const MenuInput& input) {
    if (pause_menu.asks_to_quit && input.confirm && *pause_answer) {
        pause_menu_play_sound(PauseSound::confirm);
        quit_to_desktop();
    }
    if (input.back) {
        pause_menu_play_sound(PauseSound::close);
        *pause_page = PausePage::rows;
        update_pause_menu_without_input();
    } else if (!input.up && !input.down && (input.left || input.right)) {  // the answers stand side by side
        pause_menu_play_sound(PauseSound::move);
        *pause_answer = !*pause_answer;
    } else {
        pause_menu_update_unhooked();
    }
    pause_menu.asks_to_quit &= *pause_page == PausePage::question;
}

}  // namespace

// Menus

bool program_menu_is_open() {
    return app::menu_is_open || extras::menu_pages_context() != MenuContext::none;
}

GUEST_FUNCTION(sub_0001F200, main_menu_page_input);
void main_menu_page_input() {
    if (!has_added_rows()) {
        return main_menu_page_input_unhooked();
    }
    if (extras::menu_pages_context() == MenuContext::main_menu) {
        return extras::menu_pages_input();
    }
    const MenuInput input = read_frontend_pad();
    if (main_menu.asks) {
        return answer_main_menu_question(input);
    }
    if (*frontend_row > last_own_row) {
        return use_added_main_menu_row(input);
    }
    const s32 before = *frontend_row;
    main_menu_page_input_unhooked();
    if (before == last_own_row && input.down && *frontend_row == 0) {
        *frontend_row = settings_row;
    } else if (before == 0 && input.up && !input.down && *frontend_row == last_own_row) {
        *frontend_row = quit_row;
    }
}

GUEST_FUNCTION(sub_0001C380, main_menu_page_draw);
void main_menu_page_draw() {
    if (!has_added_rows()) {
        return main_menu_page_draw_unhooked();
    }
    if (extras::menu_pages_context() == MenuContext::main_menu) {
        extras::menu_pages_draw();
    } else {
        now.draws_main_menu = true;
        main_menu_page_draw_unhooked();
        now.draws_main_menu = false;
        if (main_menu.asks) {
            draw_main_menu_question();
        } else {
            draw_added_main_menu_rows();
        }
    }
    text_set_layout(TextAlignment::centred, TextAlignment::below);
    text_set_colour(0.75f, 0.75f, 0, 1);
    text_set_scale(0.9f);
}

GUEST_FUNCTION(sub_000307F0, pause_menu_update);
void pause_menu_update() {
    const Ptr<InputDevice> pad = *active_pad;
    if (!has_added_rows() || !pad || !pad->controls) {
        return pause_menu_update_unhooked();
    }
    const MenuInput input = menu_input_read(pad);
    const bool closes = pad->controls[*pause_control].press != 0;
    if (*pause_page == PausePage::settings) {
        if (!closes) {
            return extras::menu_pages_input();
        }
        extras::menu_pages_close();
    }
    if (*pause_page == PausePage::rows && std::exchange(pause_menu.travel_wish_end, {}) > app::input_time()) {
        return extras::menu_pages_open_travel();
    }
    if (*pause_page == PausePage::question) {
        update_pause_question(input);
    } else if (*pause_page != PausePage::rows || closes) {
        pause_menu_update_unhooked();
    } else if (*pause_row >= first_added_row) {
        use_added_pause_row(input);
    } else {
        update_own_pause_rows(input);
    }
}

GUEST_FUNCTION(sub_00030F00, pause_menu_draw);
void pause_menu_draw() {
    if (!has_added_rows()) {
        return pause_menu_draw_unhooked();
    }
    if (*pause_page == PausePage::settings) {
        return extras::menu_pages_draw();  // without the game's sliders behind it, which would look lost there
    }
    constexpr Ptr<f32> spacing{0x1FB530};  // a constant of the game, which others read as well
    const f32 usual_spacing = std::exchange(*spacing, pause_row_spacing());
    now.draws_pause_menu = true;
    pause_menu_draw_unhooked();
    now.draws_pause_menu = false;
    *spacing = usual_spacing;
}

GUEST_FUNCTION(sub_00030510, pause_menu_draw_hint_panel);
void pause_menu_draw_hint_panel() {
    now.draws_pause_hint = now.draws_pause_menu;
    pause_menu_draw_hint_panel_unhooked();
    now.draws_pause_hint = false;
}

// What they draw

GUEST_FUNCTION(sub_00168D70, text_set_pen);
void text_set_pen(f32 x, f32 y) {
    now.text_place = {x, y};
    if (now.draws_main_menu && !is_at(main_menu_hint.x, main_menu_hint.y)) {
        const MainMenuLayout layout = main_menu_layout();
        y = layout.row_y((y - layout.top) / layout.spacing);
    } else if (now.draws_pause_menu && is_at(pause_menu_hint.x, pause_menu_hint.y)) {
        y += pause_hint_shift;
    }
    text_set_pen_unhooked(x, y);
}

GUEST_FUNCTION(sub_00169F70, screen_box_draw);
void screen_box_draw(f32 x1, f32 y1, f32 x2, f32 y2, const Vec2* uv_first, const Vec2* uv_second, const Vec4* colour,
                     f32 z) {
    const f32 shift = now.draws_pause_hint ? pause_hint_shift : 0;
    screen_box_draw_unhooked(x1, y1 + shift, x2, y2 + shift, uv_first, uv_second, colour, z);
}

GUEST_FUNCTION(sub_00169A40, text_layout_draw_formatted);
void text_layout_draw_formatted(Ptr<char> format, FormatValues values) {
    if (now.draws_main_menu && main_menu.asks && !is_at(main_menu_hint.x, main_menu_hint.y)) {
        return;
    }
    if (*game_state == GameState::paused && has_added_rows() && is_at(bean_caption.x, bean_caption.y)) {
        return;  // the menu's hint has moved there
    }
    const bool is_question =
        now.draws_pause_menu && *pause_page == PausePage::question && is_at(pause_question.x, pause_question.y);
    if (is_question && pause_menu.asks_to_quit) {
        return text_layout_draw(0, GuestText(quit_question));
    }
    text_layout_draw_formatted_unhooked(format, values);
    if (now.draws_pause_menu && is_last_pause_row()) {
        draw_added_pause_rows();
    }
}

}  // namespace title

void extras::menu_pages_open_travel_soon() {
    constexpr std::chrono::seconds patience{1};  // the menu opens soon, or not at all
    title::pause_menu.travel_wish_end = app::input_time() + patience;
}
