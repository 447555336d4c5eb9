// The opening is a row of steps, each of which leads to the next one.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/menus/opening_sequence.h"

#include <algorithm>
#include <string>

#include "guest/format.h"
#include "guest/substitute.h"
#include "hle/system_calls.h"
#include "title/cutscenes/movie_player.h"
#include "title/drawing/render_device.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/archive_list.h"
#include "title/hud/held_picture.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/credits_roll.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_state.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"
#include "title/system/title_timer.h"
#include "title/text/game_text.h"
#include "title/text/string_table.h"
#include "title/text/text_font.h"

namespace title {

static void load_title_picture() {
    constexpr u32 language_with_other_picture = 2;
    held_picture_load(*game_language == language_with_other_picture ? Text{0x20E7B4, "menus\\title.tga"}
                                                                    : Text{0x20E794, "menus\\title.tga"},
                      title_picture, title_texture);
}

constexpr Ptr<Ptr<FontRecord>> opening_font{0x357AC4};

GUEST_FUNCTION(sub_001516C0, opening_sequence_enter);
void opening_sequence_enter() {
    archive_list_mount(frontend_archive_name, empty_text);
    *opening_step = *opening_was_shown == 1 ? OpeningStep::title_picture : OpeningStep::first_movie;
    *opening_was_shown = 0;
    *frontend_texts = game_text_load_table(frontend_text_name);
    *opening_font = game_text_load_font(2, frontend_text_name);
    load_title_picture();
    held_picture_load(Text{0x20E770, "menus\\still.tga"}, still_picture, still_texture);
}

GUEST_FUNCTION(sub_001517D0, opening_sequence_exit);
void opening_sequence_exit() {
    render_device_finish();
    if (*opening_font) {
        text_font_release(*opening_font);
        *opening_font = nullptr;
    }
    if (*frontend_texts) {
        string_table_destroy(*frontend_texts);
        *frontend_texts = nullptr;
    }
    held_picture_release(still_picture, still_texture);
    held_picture_release(title_picture, title_texture);
    archive_list_unmount(empty_text);
}

GUEST_FUNCTION(sub_00151660, opening_sequence_test_skip);
bool opening_sequence_test_skip() {
    const Ptr<InputDevice> pad = active_pad_update();
    return pad &&
           std::ranges::any_of(std::initializer_list<Ptr<PadControl>>{second_confirm_control, confirm_control,
                                                                      extra_menu_control, second_extra_menu_control},
                               [&](Ptr<PadControl> control) { return pad->controls[*control].press != 0; });
}

// ---- The steps: which movie a language has, only the game's own code knows ----

namespace {

constexpr Ptr<f32> opening_start_time{0x357AB4};  // of the still picture that is shown; seconds

void go_on_with(OpeningStep step) {
    *opening_step = step;
    *opening_start_time = static_cast<f32>(title_clock_seconds());
}

void play(const std::string& name) {
    movie_player_play(GuestText(name), 0, 0, opening_sequence_test_skip);
}

void play_first_movie() {
    held_picture_release(title_picture, title_texture);
    load_title_picture();
    const u32 movie = std::min<u32>(*game_language, opening_movie_names.size() - 1);
    play(format_message(opening_movie_format, {opening_movie_names + movie}));
    for (int frame = 0; frame < 3; ++frame) {
        render_frame_begin(nullptr, nullptr);
        render_frame_end();
    }
    go_on_with(OpeningStep::second_movie);
}

/// Shows a picture that comes out of the dark and goes back into it. Returns whether it has been seen. The game lets
/// nobody skip it, but its players have movies to look at.
bool show_picture(Ptr<TextureRecord> picture) {
    constexpr f64 duration = 5, fade_in = 0.5;        // seconds
    constexpr Number still_fade_time{0x20E934, 4.5};  // seconds after which a still picture fades out; it lasts 5
    const f64 elapsed = title_clock_seconds() - *opening_start_time;
    const f64 share = elapsed > still_fade_time ? (duration - elapsed) * 2 : elapsed / fade_in;
    render_frame_begin(nullptr, nullptr);
    if (picture) {
        screen_picture_draw(picture, 0, 0, 640, 480, {1, 1, 1, static_cast<f32>(std::clamp(share, 0.0, 1.0))});
    }
    render_frame_end();
    return opening_sequence_test_skip() || elapsed > duration;
}

/// The player's language, as the console has it; in some regions the console does not ask for all of them.
u32 language_of_console() {
    constexpr u32 of_settings[] = {1, 1, 2, 3, 4, 5};  // only the game's own code knows their order
    constexpr u32 plain = 1, second_setting = 5;
    const u32 setting = hle::sdk_get_language();  // from 1 on
    switch (game_text_get_console_language()) {
        case 1:
            return setting - 1 < std::size(of_settings) ? of_settings[setting - 1] : plain;
        case 2:
            return setting == second_setting ? 4 : 0;
        default:
            return player_options->language;
    }
}

/// Begins the opening anew in the language that the console is set to. No other step leads here.
void change_language() {
    player_options->language = language_of_console();
    string_table_destroy(*frontend_texts);
    game_text_set_language(player_options->language);
    *frontend_texts = game_text_load_table(frontend_text_name);
    *opening_step = OpeningStep::first_movie;
}

void update() {
    switch (*opening_step) {
        case OpeningStep::first_movie:
            return play_first_movie();
        case OpeningStep::second_movie:
            play(second_opening_movie.get());
            // The still picture belongs to the movies: without one, the title's is enough.
            return go_on_with(*second_opening_movie ? OpeningStep::still_picture : OpeningStep::title_picture);
        case OpeningStep::still_picture:
            if (show_picture(*still_texture)) {
                go_on_with(OpeningStep::title_picture);
            }
            return;
        case OpeningStep::title_picture:
            if (show_picture(*title_texture)) {
                *requested_level = Level::first_cutscene;
            }
            return;
        case OpeningStep::language:
            return change_language();
    }
}
GUEST_SUBSTITUTE(sub_00151A10, update);

/// Whether there is such a movie or not, the menus come next.
void update_movie() {
    play(single_movie_names[std::min<u32>(*game_language, single_movie_names.size() - 1)]);
    *requested_level = Level::frontend;
}
GUEST_SUBSTITUTE(sub_00151840, update_movie);

}  // namespace

}  // namespace title
