// A page is a list of rows, made anew in each frame from what the settings, the pad map and the travel list hold.
#include "extras/menu_pages.h"

#include <algorithm>
#include <array>
#include <vector>

#include "app/keyboard_mouse.h"
#include "app/multiworld.h"
#include "app/pad_bindings.h"
#include "app/settings.h"
#include "app/settings_rows.h"
#include "title/cutscenes/movie_player.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/effects/effect_list.h"
#include "title/files/file_stream.h"
#include "title/input/active_pad.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/credits_roll.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/menu_input.h"
#include "title/menus/pause_menu.h"
#include "title/menus/save_space_screen.h"
#include "title/models/model_mesh.h"
#include "title/sound/sound_voice.h"
#include "title/system/game_state.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

using namespace title;

namespace extras {

namespace {

// Runs one menu page at a time from a single shared state, menu, which holds the open page, the
// cursor, the scroll position and a button capture in progress. An open function fills that state;
// then menu_pages_input turns the pad into cursor moves, value steps or page changes, and
// menu_pages_draw paints the result. Both build the rows afresh with rows_of_page, so a row is
// known by its index, which must agree with what use_row makes of it. The menu_find functions
// stand apart: they read the game's own state to tell which inputs its menus obey.
enum Page : u32 { travel, settings, gameplay, graphics, controls, button_mapping };
// Indexed by Page, so both lists must keep the same order. The order of Page counts too: gameplay,
// graphics and controls minus gameplay give 0, 1 and 2, which serve as rows of the settings page
// and as page numbers for app::rows.
constexpr const char* titles[] = {"Fenmoor Travel", "Settings", "Gameplay", "Graphics", "Controls", "Button Mapping"};

// From waiting a capture ends in none, or in conflict if another input has the button; the mapping
// page then shows a question in place of its rows.
enum class Capture { none, waiting, conflict };

// most_rows is the length of the colour and scale arrays, which are indexed by row, so no page may
// have more rows than that.
constexpr s32 no_row = -1, most_rows = 64, shown_rows = 9;

struct {
    Page page = settings;
    MenuContext context = MenuContext::none;
    s32 cursor = no_row;
    s32 top = 0;  // the first row that is shown

    Capture capture = Capture::none;
    u32 capture_input = 0;    // of the game's pad, to which a button is given
    u32 captured_button = 0;  // that another input has already
    u32 conflict_input = 0;

    std::array<Vec4, most_rows> colours;
    std::array<f32, most_rows> scales;
} menu;

// Rows

struct Row {
    std::string text;
    bool is_selectable = true;
    const char* note = nullptr;  // explains it while it is chosen
    bool is_locked = false;      // the player can look at it, and no more
};
using Rows = std::vector<Row>;

std::string with_value(const std::string& label, const std::string& value) {
    return label + ":  " + value;
}

std::string input_name(u32 input) {
    return input < app::PadInputCount ? app::pad_input_label(input) : "nothing";
}

Rows travel_rows() {
    Rows rows;
    app::TravelEntry entry{};
    // Row i is travel entry i. Locked places stay in the list, since leave_for passes the cursor
    // on as the entry's number; leaving them out would send the player elsewhere.
    for (u32 i = 0; i < most_rows && app::read_travel_entry(i, entry); ++i) {
        rows.push_back(
            {.text = std::string(entry.name) + (entry.is_owned ? "" : "  (locked)"), .is_locked = !entry.is_owned});
    }
    return rows;
}

/// The rows of a page of settings, as the overlay has them too.
void add_setting_rows(Rows& rows, u32 settings_page) {
    const u32 count =
        std::min<u32>(app::rows::game_row_count(settings_page), most_rows - static_cast<u32>(rows.size()));
    for (u32 i = 0; i < count; ++i) {
        rows.push_back(
            {with_value(app::rows::game_row_label(settings_page, i), app::rows::game_row_value(settings_page, i)), true,
             app::rows::game_row_help(settings_page, i)});
    }
}

// Positions in the list that conflict_rows returns; row 0 is the sentence above the choices, which
// can't be selected. A change in that list's order must be made here too.
enum ConflictRow : s32 { swap_row = 1, cancel_row = 2 };

Rows conflict_rows() {
    const std::string button = input_name(menu.captured_button), other = input_name(menu.conflict_input);
    const std::string old_button = input_name(app::pad_map_get(menu.capture_input));
    return {{button + " is used by " + other, false}, {"Swap (" + other + " gets " + old_button + ")"}, {"Cancel"}};
}

// Row i is input i, and the reset row follows at PadInputCount; use_mapping_row and close_conflict
// count on both.
Rows mapping_rows() {
    Rows rows;
    for (u32 i = 0; i < app::PadInputCount; ++i) {
        const bool is_asked = menu.capture == Capture::waiting && menu.capture_input == i;
        rows.push_back({with_value(input_name(i), is_asked ? "press a button" : input_name(app::pad_map_get(i)))});
    }
    rows.push_back({"Reset to default"});
    return rows;
}

Rows rows_of_page() {
    Rows rows;
    switch (menu.page) {
        case travel:
            return travel_rows();
        case settings:
            return {{titles[gameplay]}, {titles[graphics]}, {titles[controls]}};
        case controls:
            rows.push_back({"Button mapping"});
            break;
        case button_mapping:
            return menu.capture == Capture::conflict ? conflict_rows() : mapping_rows();
        default:
            break;
    }
    // The other pages have returned by now, so the difference is 0, 1 or 2. On the controls page
    // the mapping row is already in place, which shifts each setting down by one.
    add_setting_rows(rows, menu.page - gameplay);
    return rows;
}

// Moving about

/// The frontend's sounds are there only while it runs.
void play_sound(PauseSound pause_sound, MenuSound frontend_sound) {
    if (menu.context == MenuContext::pause_menu) {
        return pause_menu_play_sound(pause_sound);
    }
    if (const Ptr<SoundVoice> voice = menu_sounds[frontend_sound]) {
        sound_voice_stop(voice);
        sound_voice_play(voice, 0);
    }
}
void play_move() {
    play_sound(PauseSound::move, MenuSound::move);
}
void play_confirm() {
    play_sound(PauseSound::confirm, MenuSound::confirm);
}
void play_back() {
    play_sound(PauseSound::close, MenuSound::back);
}

void set_cursor(s32 row) {
    menu.cursor = row;
    // Scrolls no further than needed to keep the row among the nine shown. With top at 0, row 12
    // allows 4 to 12 and top becomes 4; going back up to row 2 allows 0 to 2 and top becomes 2.
    // The inner maxima keep both bounds from falling below 0.
    menu.top = std::clamp(menu.top, std::max(row - (shown_rows - 1), 0), std::max(row, 0));
}

/// Other rows have come: none of them is still lit as the one that stood there was.
void forget_row_looks() {
    menu.colours.fill({0.2f, 0.64f, 0.99f, 0.95f});
    menu.scales.fill(1);
}

void open_page(Page page, MenuContext context) {
    menu.page = page;
    menu.context = context;
    menu.capture = Capture::none;
    menu.top = 0;
    // Page and capture must be set by now, for rows_of_page reads both.
    const Rows rows = rows_of_page();
    const auto first = std::ranges::find(rows, true, &Row::is_selectable);
    menu.cursor = first == rows.end() ? no_row : static_cast<s32>(first - rows.begin());
    forget_row_looks();
    if (context == MenuContext::pause_menu) {
        *pause_page = PausePage::settings;
    }
}

void open_page_at(Page page, s32 row) {
    open_page(page, menu.context);
    set_cursor(row);
}

/// Shows all buttons again, with the cursor on the one that the player was about to change.
void close_conflict() {
    menu.capture = Capture::none;
    forget_row_looks();
    // The question had put top at 0, so set_cursor scrolls down again: input 12 comes back with
    // top at 4.
    set_cursor(static_cast<s32>(menu.capture_input));
}

void go_back() {
    // The sound comes first, since menu_pages_close clears the context by which play_sound chooses
    // between the two menus.
    play_back();
    switch (menu.page) {
        case travel:
        case settings:
            return menu_pages_close();
        case button_mapping:
            if (menu.capture == Capture::conflict) {
                return close_conflict();
            }
            return open_page_at(controls, 0);
        default:
            // Returns to the row that opened the page: graphics is 3 and gameplay 2, so the cursor
            // lands on row 1.
            return open_page_at(settings, static_cast<s32>(menu.page - gameplay));
    }
}

// Walks in one direction, around the end of the list, until a row can be selected, for at most one
// full round. With three rows, a step of -1 from row 0 gives (0 - 1 + 3) % 3 = 2. If the walk ends
// where it began, or there are no rows, the cursor stays and no sound is played.
void move_cursor(const Rows& rows, s32 step) {
    const s32 count = static_cast<s32>(rows.size());
    s32 row = menu.cursor;
    for (s32 i = 0; i < count; ++i) {
        row = (row + step + count) % count;
        if (rows[static_cast<std::size_t>(row)].is_selectable) {
            break;
        }
    }
    if (row != menu.cursor && row >= 0 && rows[static_cast<std::size_t>(row)].is_selectable) {
        set_cursor(row);
        play_move();
    }
}

// What rows do

void take_captured_button() {
    u32 button = 0;
    const s32 result = app::pad_capture_result(button);
    // 0 means that the capture still runs, so this is asked again in the next frame. A negative
    // result ends it without a change, and a positive one comes with the pressed button.
    if (result == 0) {
        return;
    }
    menu.capture = Capture::none;
    if (result < 0) {
        return play_back();
    }
    bool is_used = false;
    for (u32 i = 0; i < app::PadInputCount; ++i) {
        if (i != menu.capture_input && app::pad_map_get(i) == button) {
            menu.conflict_input = i;
            is_used = true;
        }
    }
    // A question is needed only if another input has the button and this one doesn't have it yet.
    // If this input has it already, setting it again takes nothing from the other, even when the
    // two share it.
    if (!is_used || app::pad_map_get(menu.capture_input) == button) {
        app::pad_map_set(menu.capture_input, button, false);
        return play_confirm();
    }
    menu.captured_button = button;
    menu.capture = Capture::conflict;
    forget_row_looks();
    menu.top = 0;
    // Cancel is preselected, so pressing confirm once more leaves the mapping as it was.
    menu.cursor = cancel_row;
    play_move();
}

void settle_conflict() {
    if (menu.cursor == swap_row) {
        app::pad_map_set(menu.capture_input, menu.captured_button, true);
        play_confirm();
    } else {
        play_back();
    }
    close_conflict();
}

void use_mapping_row() {
    if (menu.capture == Capture::conflict) {
        return settle_conflict();
    }
    play_confirm();
    const u32 input = static_cast<u32>(menu.cursor);
    if (input == app::PadInputCount) {
        return app::pad_map_reset();
    }
    menu.capture = Capture::waiting;
    menu.capture_input = input;
    app::pad_capture_start();
}

void leave_for(u32 travel_entry) {
    play_confirm();
    app::request_travel(travel_entry);
    // The context is cleared here and not by menu_pages_close, which would bring back the rows of
    // the pause menu instead of finishing it. play_confirm has to come before, as it still needs
    // the context.
    menu.context = MenuContext::none;
    *pause_page = PausePage::finished;
    pause_menu_drop_pictures();
    *icon_pause_time = 1;
}

void use_row(const MenuInput& input) {
    const bool opens_mapping = menu.page == controls && menu.cursor == 0;
    const bool has_value = (menu.page == gameplay || menu.page == graphics || menu.page == controls) && !opens_mapping;
    if (has_value) {
        if (input.confirm || input.left || input.right) {
            const u32 row = static_cast<u32>(menu.cursor) - (menu.page == controls);
            // Confirm steps forward as right does; if left is given in the same frame, it wins.
            app::rows::game_row_step(menu.page - gameplay, row, input.left ? -1 : 1);
            play_move();
        }
        return;
    }
    if (!input.confirm) {
        return;
    }
    switch (menu.page) {
        case travel:
            return leave_for(static_cast<u32>(menu.cursor));
        case button_mapping:
            return use_mapping_row();
        default:
            play_confirm();
            return open_page(opens_mapping ? button_mapping : Page(menu.cursor + gameplay), menu.context);
    }
}

// Drawing

constexpr Vec4 title_colour{0.6f, 0.75f, 0.95f, 0.9f};
constexpr f32 middle = 320, rows_top = 106, row_height = 34;

void animate_row(s32 row, bool is_open) {
    const std::size_t i = static_cast<std::size_t>(row);
    const bool is_chosen = row == menu.cursor;
    // Rows fade with their distance from the cursor, up to three rows: the opacity aimed at falls
    // from 0.62 beside the cursor to 0.46, and stays there further out.
    const f32 distance = static_cast<f32>(std::min(std::abs(row - menu.cursor), 3));
    const Vec4 plain{0.84f - 0.05f * distance, 1 - 0.08f * distance, 1, 0.7f - 0.08f * distance};
    constexpr Vec4 locked{0.5f, 0.53f, 0.6f, 0.5f};
    const f64 frames = menu.context == MenuContext::pause_menu ? effect_frame_steps() : frontend_frame_steps();
    row_colour_approach(menu.colours[i], is_chosen ? white : is_open ? plain : locked, frames);

    constexpr f32 growth = 4 / 60.0f, greatest = 1.2f;
    // Counted in frame steps of the menu that is open. At 1/15 for each step, a row needs three
    // steps to grow from 1 to 1.2, and as many to shrink back.
    const f32 change = growth * static_cast<f32>(frames);
    menu.scales[i] = std::clamp(menu.scales[i] + (is_chosen ? change : -change), 1.0f, greatest);
}

/// Tells that there are further rows above or below.
void draw_arrow(f32 y, f32 height) {
    constexpr f32 half_width = 9;
    const u32 colour = primitive_batch_pack_colour(title_colour.x, title_colour.y, title_colour.z, title_colour.w);
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    for (const Vec3 corner :
         {Vec3{middle - half_width, y, 1}, Vec3{middle + half_width, y, 1}, Vec3{middle, y + height, 1}}) {
        run.add({.position = corner, .colour = colour});
    }
}

void draw_backdrop() {
    constexpr Vec4 shade{0, 0, 0.02f, 0.82f}, night{0.02f, 0.025f, 0.07f, 1};
    screen_colour_draw(0, 0, 640, 480, menu.context == MenuContext::pause_menu ? shade : night);
}

/// Explains the chosen row in up to two lines, which end where there is room.
void draw_note(std::string note) {
    std::ranges::replace(note, '\n', ' ');
    constexpr f32 left = 40, width = 560, y = 420, scale = 0.7f;
    text_set_window(left, 0, width, 480);
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::centred);
    text_set_colour(title_colour.x, title_colour.y, title_colour.z, title_colour.w);
    text_set_scale(scale);
    // The pen counts from the window's left edge: 40 + 280 is 320, the middle of the screen.
    text_set_pen_unhooked(width / 2, y);
    text_layout_draw(0, GuestText(note));
    // The narrow window would otherwise stay in force for the texts drawn after the note, such as
    // the hint.
    text_use_whole_screen();
}

/// In some regions the game confirms with B and goes back with A.
bool buttons_are_swapped() {
    return *confirm_control == PadControl::b;
}

app::PadInput confirm_input() {
    return buttons_are_swapped() ? app::PadB : app::PadA;
}

app::PadInput back_input() {
    return buttons_are_swapped() ? app::PadA : app::PadB;
}

/// The key and the button that the player has for an input.
std::string key_and_button(const char* key, app::PadInput input) {
    // The game asks for an input, but the player must press the button mapped to it, so the name
    // comes from the map. With the controller switched off just the key is named; with keyboard
    // and mouse on as well, both are.
    const std::string button = input_name(app::pad_map_get(input));
    return !app::settings().controller ? key : app::keyboard_mouse_is_on() ? key + (", " + button) : button;
}

std::string hint() {
    if (menu.capture == Capture::waiting) {
        return "Press a button of the controller. Esc, or holding B: cancel";
    }
    const bool has_values =
        menu.page == gameplay || menu.page == graphics || (menu.page == controls && menu.cursor > 0);
    const std::string back = "     " + key_and_button("Esc", back_input()) + ": back";
    if (has_values) {
        return "Left, Right: change" + back;
    }
    return key_and_button("Enter", confirm_input()) + (menu.page == button_mapping ? ": change" : ": choose") + back;
}

}  // namespace

MenuContext menu_pages_context() {
    return menu.context;
}

void menu_pages_open_settings(MenuContext context) {
    open_page(settings, context);
}

void menu_pages_open_travel() {
    open_page(travel, MenuContext::pause_menu);
}

void menu_pages_close() {
    if (menu.context == MenuContext::pause_menu) {
        *pause_page = PausePage::rows;
    }
    menu.context = MenuContext::none;
}

void menu_pages_input() {
    // While a capture runs, the pad isn't read for the menu at all, so the button that the player
    // presses can't also move the cursor or choose a row.
    if (menu.capture == Capture::waiting) {
        return take_captured_button();
    }
    const Rows rows = rows_of_page();
    const MenuInput input = menu_input_read(*selected_pad);
    if (input.back) {
        return go_back();
    }
    if (input.up || input.down) {
        return move_cursor(rows, input.down ? 1 : -1);  // a stick pushed aslant does not change the next row as well
    }
    // The list is made anew and may have become shorter since the cursor was set, and the cursor
    // may be no_row; neither case reaches use_row. A locked row can hold the cursor but does
    // nothing.
    if (menu.cursor >= 0 && menu.cursor < static_cast<s32>(rows.size()) &&
        !rows[static_cast<std::size_t>(menu.cursor)].is_locked) {
        use_row(input);
    }
}

void menu_pages_draw() {
    const Rows rows = rows_of_page();
    const s32 count = static_cast<s32>(rows.size()), end = std::min(menu.top + shown_rows, count);
    render_reset_draw_state();
    draw_backdrop();
    if (menu.top > 0) {
        draw_arrow(rows_top - row_height / 2, -7);
    }
    if (end < count) {
        draw_arrow(rows_top + (shown_rows - 0.5f) * row_height, 7);
    }

    text_use_whole_screen();
    menu_text_draw(titles[menu.page], middle, 52, title_colour, 1.3f);
    for (s32 row = 0; row < count; ++row) {
        const std::size_t i = static_cast<std::size_t>(row);
        // Rows out of view are animated too, so that their looks have already settled when they
        // scroll in.
        animate_row(row, rows[i].is_selectable && !rows[i].is_locked);
        if (row >= menu.top && row < end) {
            const f32 y = rows_top + static_cast<f32>(row - menu.top) * row_height;
            menu_text_draw(rows[i].text, middle, y, menu.colours[i], menu.scales[i]);
        }
    }
    if (rows.empty()) {
        menu_text_draw("No places yet", middle, rows_top, title_colour, 1);
    }
    // On the travel page advice takes the place of the row's note, as both are drawn at the same
    // spot.
    if (const std::string advice = menu.page == travel ? app::multiworld_advice() : ""; !advice.empty()) {
        draw_note(advice);
    } else if (menu.cursor >= 0 && menu.cursor < count && rows[static_cast<std::size_t>(menu.cursor)].note) {
        draw_note(rows[static_cast<std::size_t>(menu.cursor)].note);
    }
    menu_text_draw(hint(), middle, 456, title_colour, 0.8f);
}

u32 menu_find_back_input() {
    if (*current_level == Level::frontend) {
        const bool plays_movies =
            *frontend_page >= FrontendPage::first_movie && *frontend_page <= FrontendPage::last_movie;
        return plays_movies ? confirm_input() : back_input();
    }
    if (*current_level == Level::opening || movie_player_is_showing()) {
        return app::PadStart;  // skips a movie
    }
    // Comes before the switch, so a running roll decides, whatever the game state is.
    const bool credits_roll{*roll_lines};  // also behind the last level
    if (credits_roll) {
        return confirm_input();
    }
    switch (*game_state) {
        case GameState::paused:
            return *pause_page == PausePage::rows ? app::PadStart : back_input();
        case GameState::level_save:
            return back_input();
        case GameState::quest_notice:
        case GameState::caption_pages:
            return confirm_input();  // goes on
        case GameState::collectibles:
            return app::PadBack;
        default:
            return app::PadNone;
    }
}

u32 menu_find_confirm_input() {
    // Outside album mode the collectibles take A even where A and B are swapped.
    const bool takes_action_button = *game_state == GameState::collectibles && !*album_mode;  // the same everywhere
    return takes_action_button ? app::PadA : confirm_input();
}

u32 menu_find_extra_inputs() {
    const bool gives_spells =
        *collectibles_state == CollectiblesState::held_items || *collectibles_state == CollectiblesState::spell_book;
    if (*game_state == GameState::collectibles && gives_spells) {
        return 1u << app::PadX | 1u << app::PadY | 1u << app::PadB;  // the buttons that get them
    }
    const bool offers_dashboard{*save_space_picture};
    return offers_dashboard ? 1u << app::PadX : 0;
}

bool menu_lies_across() {
    const bool asks_about_card = *collectibles_state == CollectiblesState::card_album &&
                                 (*presentation_step == PresentationStep::asking_to_trade ||
                                  *presentation_step == PresentationStep::asking_to_keep);
    return (*game_state == GameState::collectibles && asks_about_card) ||
           (*current_level == Level::frontend && *frontend_page == FrontendPage::keep_options);
}

void menu_text_draw(const std::string& text, f32 x, f32 y, const Vec4& colour, f32 scale, TextAlignment alignment) {
    constexpr f64 widest = 600;
    const GuestText copy(text);
    text_reset_material();
    text_set_layout(alignment, TextAlignment::centred);
    text_set_colour(colour.x, colour.y, colour.z, colour.w);
    text_set_scale(scale);
    // Must follow text_set_scale, since the measured width includes the scale. A text 750 wide at
    // scale 1 gets a horizontal scale of 1 * 600 / 750 = 0.8 and so fits into 600, at its full
    // height.
    const f64 width = text_layout_measure_width(copy);
    if (width > widest) {
        text_set_scale_x(static_cast<f32>(scale * widest / width));
    }
    text_set_pen_unhooked(x, y);
    text_layout_draw(0, copy);
}

}  // namespace extras
