// One page shows at a time. To change it, the page fades to black, and the next one appears out of it.
#include "title/menus/frontend_page.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "title/cutscenes/movie_player.h"
#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/hud/held_picture.h"
#include "title/hud/safe_area.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/bonus_choice_page.h"
#include "title/menus/frontend_state.h"
#include "title/menus/language_choice_page.h"
#include "title/menus/main_menu_page.h"
#include "title/menus/menu_input.h"
#include "title/menus/missing_pad_message.h"
#include "title/menus/options_confirm_page.h"
#include "title/menus/options_page.h"
#include "title/menus/picture_gallery_page.h"
#include "title/menus/saved_games_page.h"
#include "title/progress/progress_restore.h"
#include "title/progress/save_machine.h"
#include "title/progress/save_manager.h"
#include "title/scene/scene_draw_list.h"
#include "title/sound/sound_stream.h"
#include "title/sound/sound_voice.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Runs the frontend as a machine with one current page and one page to follow. frontend_page_input
// moves the clock and the fade on, then gives the pad to the current page; frontend_page_draw
// draws that page and lays the fade over it. A page asks for another through frontend_page_change,
// but the switch waits in next_frontend_page until the screen is black. Speeds are fixed steps for
// a frame of a sixtieth of a second, scaled by frontend_frame_steps, so time must be advanced
// before anything that moves.
constexpr Number fade_step{0x1FABBC, 0.05};

// Splits the clock into whole seconds and the rest: 12.25 gives stamp 12 and fraction 0.25. A
// negative frontend_time marks the first frame, whose length is then 0 instead of the whole time
// since the clock began.
void advance_time() {
    const f64 now = title_clock_seconds(), second = std::floor(now);
    frame_clock_set_stamp(static_cast<u32>(second));
    frame_clock_set_fraction(static_cast<f32>(now - second));
    *frontend_frame_time = *frontend_time < 0 ? 0 : static_cast<f32>(now - *frontend_time);
    *frontend_time = static_cast<f32>(now);
}

// ---- From page to page ----

void leave_frontend() {
    // Must be read before the next line overwrites the page.
    const bool has_loaded_game = *frontend_page == FrontendPage::saved_games;  // which goes on
    *frontend_page = FrontendPage::left;
    if (*frontend_music) {
        sound_stream_stop(*frontend_music);
        sound_stream_release(*frontend_music);
        *frontend_music = nullptr;
    }
    // Leaving from any page but the saved games starts afresh, with no save slot or device chosen.
    if (!has_loaded_game) {
        progress_new_game_reset();
        *current_save_slot = *current_save_device = -1;  // that of the game before stays as it is
    }
    *game_was_resumed = *resumed_save_point != 0;
    // Comes after the reset, so a resumed save point stands whatever the reset wrote. 0 means
    // none.
    if (*resumed_save_point) {
        player_progress->save_point = *resumed_save_point;
    }
    *requested_level = *must_choose_language ? Level::opening : static_cast<Level>(*frontend_exit + Level::day_0);
    *must_choose_language = false;
}

// Expects the fade at 0, as change_page leaves it, and starts the new page's rise from black.
void open_page(FrontendPage page) {
    if (page == FrontendPage::saved_games) {
        *save_state = SaveState::start;
        *save_device = -1;
        *save_is_requested = save_machine_awaits_request();
    }
    *frontend_page = page;
    if (page == FrontendPage::languages) {
        language_choice_page_open();
    }
    *frontend_fades_in = true;
}

constexpr Ptr<FrontendPage> next_frontend_page{0x325348};  // taken when the fade-out ends

// Runs once the fade-out has reached black. The old page is closed while frontend_page still names
// it; only then does open_page or leave_frontend write the new one.
void change_page() {
    frontend_page_reset_rows();
    *frontend_fade = 0;
    *frontend_fades_out = false;
    constexpr u32 row_count = 7;
    std::ranges::fill(row_scales.first(row_count), 0.0f);

    if (*frontend_page == FrontendPage::languages) {
        language_choice_page_close();
    }
    const FrontendPage next = *next_frontend_page;
    if (next == FrontendPage::left) {
        leave_frontend();
    } else {
        open_page(next);
    }
    if (next == FrontendPage::options || next == FrontendPage::main_menu) {
        *frontend_row = 0;
    }
}

// From black to full takes about 20 steps of 0.05, a third of a second. The rise is handled before
// the fall, so a page opened by change_page here starts to rise in the next frame.
void fade() {
    if (*frontend_fades_in) {
        *frontend_fade += fade_step * frontend_frame_steps();
        if (*frontend_fade >= 1) {
            *frontend_fade = 1;
            *frontend_fades_in = false;
        }
    }
    if (*frontend_fades_out) {
        // Music sinks with the picture only when the frontend itself ends; between pages it plays
        // on at its volume.
        if (*next_frontend_page == FrontendPage::left && *frontend_music) {
            sound_stream_set_volume(*frontend_music, player_options->music_level * *frontend_fade);
        }
        *frontend_fade -= fade_step * frontend_frame_steps();
        if (!(*frontend_fade > 0)) {
            change_page();
        }
    }
}

// ---- Directions ----

s32 direction_of_stick(Ptr<PadControl> control) {
    const InputControl& stick = (*frontend_pad)->controls[*control];
    // A stick resting exactly on its threshold still counts as centred.
    return stick.value > stick.press_threshold ? 1 : stick.value < -stick.press_threshold ? -1 : 0;
}

/// The sum of what the sticks and the two buttons say.
s32 read_direction(Ptr<PadControl> stick, Ptr<PadControl> second_stick, Ptr<PadControl> less, Ptr<PadControl> more) {
    constexpr u32 has_second_stick = 3;
    const Ptr<InputDevice> pad = *frontend_pad;
    // Without a pad there is no direction, and the controls below are not touched.
    if (!pad) {
        return 0;
    }
    const auto is_pressed = [&](Ptr<PadControl> control) { return pad->controls[*control].press != 0; };
    // Opposite directions cancel out: a stick at 1 with the lesser button pressed gives 0. The
    // second stick counts on pads of type 3 alone.
    return direction_of_stick(stick) - is_pressed(less) + is_pressed(more) +
           (pad->type == has_second_stick ? direction_of_stick(second_stick) : 0);
}

void read_directions() {
    constexpr f32 repeat_time = 0.5f;  // seconds
    *frontend_horizontal_step =
        read_direction(menu_horizontal_control, second_horizontal_control, menu_left_control, menu_right_control);
    *frontend_vertical_step =
        read_direction(menu_vertical_control, second_vertical_control, menu_down_control, menu_up_control);
    *frontend_repeat_time -= *frontend_frame_time;
    // Holds back vertical steps for half a second after one has counted. With no direction the
    // wait is set to 0, which the next frame's time takes below 0, so a fresh push counts at once.
    // Horizontal steps are not held back.
    if (*frontend_repeat_time >= 0) {
        *frontend_vertical_step = 0;
    } else {
        *frontend_repeat_time = *frontend_vertical_step ? repeat_time : 0;
    }
}

// ---- The pages ----

void run_input(FrontendPage page) {
    // Movie pages and the left state have no input here and fall through to the default.
    switch (page) {
        case FrontendPage::options:
            return options_page_input();
        case FrontendPage::main_menu:
            return main_menu_page_input();
        case FrontendPage::languages:
            return language_choice_page_input();
        case FrontendPage::saved_games:
            return saved_games_page_input();
        case FrontendPage::keep_options:
            return options_confirm_page_input();
        case FrontendPage::gallery:
            return picture_gallery_page_input();
        case FrontendPage::bonus:
            return bonus_choice_page_input();
        default:
            return;
    }
}

void draw_page(FrontendPage page) {
    // Needs the same cases as run_input; a page missing here would show nothing of its own.
    switch (page) {
        case FrontendPage::options:
            return options_page_draw();
        case FrontendPage::main_menu:
            return main_menu_page_draw();
        case FrontendPage::languages:
            return language_choice_page_draw();
        case FrontendPage::saved_games:
            return saved_games_page_draw();
        case FrontendPage::keep_options:
            return options_confirm_page_draw();
        case FrontendPage::gallery:
            return picture_gallery_page_draw();
        case FrontendPage::bonus:
            return bonus_choice_page_draw();
        default:
            return;
    }
}

/// Move towards row_goal_colours; seven are cleared at each change of page.
constexpr Array<Vec4, 11> row_colours{0x3251D4};

/// Colours that the pages' own code moves by the same step in each frame. They go on by the time that a short frame
/// lasts.
class PacedColours {
  public:
    // Keeps the colours as they were before the page's code runs.
    explicit PacedColours(Array<Vec4, 11> colours) : colours_(colours) { std::ranges::copy(colours, before_.begin()); }
    // Cuts the page's change down to the share of a step that has passed. At 120 frames a second
    // the share is 0.5, so a colour moved from 0.2 to 0.3 ends at 0.25. From a full step upwards
    // the page's own result stands.
    ~PacedColours() {
        const f32 share = static_cast<f32>(frontend_frame_steps());
        for (std::size_t i = 0; share < 1 && i < before_.size(); ++i) {
            Vec4& colour = colours_[static_cast<s32>(i)];
            colour = before_[i] + (colour - before_[i]) * share;
        }
    }
    // A copy would scale the same change a second time when it is destroyed.
    PacedColours(const PacedColours&) = delete;
    PacedColours& operator=(const PacedColours&) = delete;

  private:
    Array<Vec4, 11> colours_;
    std::array<Vec4, 11> before_;
};

/// A value that some pages let swing.
void advance_pulse() {
    constexpr Number step{0x1FBC84, 0.03}, limit{0x1FB608, 0.6};
    f32& pulse = *frontend_pulse;
    f32& direction = *frontend_pulse_direction;
    // Twenty steps of 0.03 lead from 0 to 0.6, and as many back.
    const f64 change = step * frontend_frame_steps();
    // Only the sign of the direction matters; 0 matches neither branch and keeps the pulse still.
    if (direction > 0) {
        pulse += change;
        if (pulse >= limit) {
            // Set to the limit exactly before turning, so an overshoot does not carry over into
            // the way back.
            pulse = limit;
            direction = -direction;
        }
    } else if (direction < 0) {
        pulse -= change;
        if (!(pulse > 0)) {
            pulse = 0;
            direction = -direction;
        }
    }
}

/// Over the whole page.
void draw_fade() {
    // The cover is the reverse of the fade: at 0.25 the black is three quarters opaque.
    const Vec4 black{0, 0, 0, 1 - *frontend_fade};
    screen_colour_draw(0, 0, 640, 480, black);
}

}  // namespace

// The order matters. Fades and the repeat wait use the new frame time, the directions need the pad
// just fetched, and fade may change the page, so the input goes to the page that is current
// afterwards.
GUEST_FUNCTION(sub_000234B0, frontend_page_input);
void frontend_page_input() {
    advance_time();
    fade();
    *frontend_pad = active_pad_update();
    read_directions();
    run_input(*frontend_page);
}

GUEST_FUNCTION(sub_000239E0, frontend_page_draw);
// The same flag guards begin and end, so they stay paired. Text and render state are set again
// here, so a page starts from known settings.
void frontend_page_draw(bool open_frame) {
    if (open_frame) {
        draw_list_frame_begin(nullptr, nullptr);
    }
    text_set_shadow(0, 0);
    text_set_scale(1);
    text_set_layout(TextAlignment::left, TextAlignment::below);
    text_reset_material();
    render_reset_draw_state();
    advance_pulse();
    {
        // These two live until the brace below; their destructors pace the colours and goals that
        // draw_page has just changed. The page must therefore be drawn inside this block.
        const PacedColours colours(row_colours), goals(row_goal_colours);
        draw_page(*frontend_page);
    }
    draw_fade();
    missing_pad_message_draw();
    safe_area_draw();
    if (open_frame) {
        draw_list_frame_end();
    }
}

GUEST_FUNCTION(sub_0001D170, frontend_page_reset_rows);
// Clears seven of the eleven rows, goals included, since colours would otherwise move back towards
// the old goals.
void frontend_page_reset_rows() {
    constexpr u32 row_count = 7;
    std::ranges::fill(row_colours.first(row_count), Vec4{});
    std::ranges::fill(row_goal_colours.first(row_count), Vec4{});
}

GUEST_FUNCTION(sub_0001D3F0, frontend_page_play_sound);
// Indexes four voices without a check, so pass a MenuSound. Stopping first lets a quick second
// press sound from the start; a null voice stays silent.
void frontend_page_play_sound(u32 sound) {
    if (const Ptr<SoundVoice> voice = menu_sounds[sound]) {
        sound_voice_stop(voice);
        sound_voice_play(voice, false);
    }
}

// Notes the wish; fade carries it out later. A second call before black replaces the target, and
// the fall goes on from the present brightness. Stopping the rise keeps the two fades from working
// against each other.
void frontend_page_change(FrontendPage next) {
    *next_frontend_page = next;
    *frontend_fades_in = false;
    *frontend_fades_out = true;
}

// The exit is kept until leave_frontend runs: 2 asks for Level::day_0 + 2, unless a language must
// still be chosen, which leads to the opening.
void frontend_page_leave(s32 exit) {
    *frontend_exit = exit;
    frontend_page_change(FrontendPage::left);
}

// Uses the pad that frontend_page_input stored, so it belongs in a page's input code.
MenuInput frontend_page_read_pad() {
    MenuInput input = menu_input_read(*frontend_pad);
    input.confirm |= *frontend_pad && (*frontend_pad)->controls[*second_confirm_control].press;
    return input;
}

s32 frontend_page_move(s32 row, s32 row_count, const MenuInput& input) {
    if (!input.down && !input.up) {
        return row;
    }
    frontend_page_play_sound(MenuSound::move);
    row += input.down ? 1 : -1;
    // Of four rows, down from row 3 gives 4 and wraps to 0; up from row 0 gives -1 and wraps to 3.
    return row >= row_count ? 0 : row < 0 ? row_count - 1 : row;
}

f64 frontend_frame_steps() {
    constexpr f64 frames_per_second = 60, most = 4;  // after a pause nothing jumps
    const bool is_timed = *frontend_frame_time != 0 && !movie_player_is_showing();
    // A frame of 1/30 second gives 2 steps and one of 1/120 gives 0.5, while a full second gives
    // 4, not 60. A frame time of 0, as in the first frame, counts as one step.
    return is_timed ? std::min(frames_per_second * *frontend_frame_time, most) : 1;
}

void frontend_picture_load(Ptr<FrontendPicture> picture, Ptr<char> name) {
    held_picture_load(name, Ptr<Ptr<ResourceRecord>>::of(picture->file), Ptr<Ptr<TextureRecord>>::of(picture->texture));
    // Built after loading, because the material takes the texture that the load has just stored.
    picture->material = screen_picture_material(picture->texture);
}

void frontend_picture_release(Ptr<FrontendPicture> picture) {
    held_picture_release(Ptr<Ptr<ResourceRecord>>::of(picture->file), Ptr<Ptr<TextureRecord>>::of(picture->texture));
}

void frontend_picture_draw(Ptr<FrontendPicture> picture, f32 left, f32 top, f32 right, f32 bottom, const Vec2& first,
                           const Vec2& last) {
    // The texture decides whether there is a picture; releasing one does not touch the material
    // here.
    if (picture->texture) {
        material_block_apply(picture->material);
        screen_box_draw(left, top, right, bottom, &first, &last, &white, 1);
    }
}

}  // namespace title
