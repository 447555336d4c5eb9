// The pages of the pause menu for titles whose image has no code for them. In the game's own, only the image tells
// which row does what, and what it is called.
#include <algorithm>
#include <string>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/health.h"
#include "title/hud/quest_item_notice.h"
#include "title/input/active_pad.h"
#include "title/input/pad_feedback.h"
#include "title/input/pad_port.h"
#include "title/menus/level_save_screen.h"
#include "title/menus/menu_input.h"
#include "title/menus/pause_menu.h"
#include "title/sound/sound_voice.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

/// A row of the menu: it does something, switches an option or sets a sound level. Texts are keys.
struct Row {
    const char* label;
    // A row has one of act, option and level. Input looks at act first, then option, and a row
    // with a level reacts to left and right.
    void (*act)() = nullptr;
    b8 PlayerOptions::*option = nullptr;
    // Indexed by the option's value: false shows the first text, true the second.
    const char* values[2] = {"off", "on"};
    f32 PlayerOptions::*level = nullptr;
    // Must be set whenever level is, since change_level uses both without a check.
    Ptr<Ptr<SoundGroup>> sounds = nullptr;
};

// Only asks for the closing. step_page does the rest in the next frame and sets finished, which
// pause_menu_take_finished then reports.
void resume() {
    *pause_page = PausePage::closing;
}

// Starts on no, so a second confirm by mistake does not quit.
void ask_to_quit() {
    *pause_answer = false;
    *pause_page = PausePage::question;
}

void save_game() {
    level_save_screen_open();
}

constexpr Row rows[] = {
    {"resume", resume},
    {"save_game", save_game},
    {"first_switch", nullptr, &PlayerOptions::first_switch, {"reversed", "normal"}},
    {"look", nullptr, &PlayerOptions::camera_stick_is_plain, {"reversed", "normal"}},
    {"vibration", nullptr, &PlayerOptions::has_vibration},
    {"subtitles", nullptr, &PlayerOptions::has_subtitles},
    {"effects", nullptr, nullptr, {}, &PlayerOptions::effects_level, effect_sounds},
    {"music", nullptr, nullptr, {}, &PlayerOptions::music_level, music_sounds},
    {"speech", nullptr, nullptr, {}, &PlayerOptions::speech_level, speech_sounds},
    {"quit", ask_to_quit},
};
// save_row has to match the place of save_game in rows. The number of rows must fit the 12 entries
// of the colour and scale arrays.
constexpr s32 row_count = std::size(rows), save_row = 1;

// pause_time is 0 after opening, so the first frame gets a length of 0 and not the whole time
// since the clock started. Later, 50.00 followed by 50.02 gives 0.02.
void advance_clock() {
    const f32 now = static_cast<f32>(title_clock_seconds());
    *pause_frame_time = *pause_time == 0 ? 0 : static_cast<f32>(f64{now} - *pause_time);
    *pause_time = now;
}

/// Nobody saves while the hero falls or has lost, or while a script shows something.
bool can_save() {
    // A hero or controller that is null counts as not flying. The state is looked at on day_5
    // only.
    const Ptr<ActorRecord> hero = *hero_actor;
    const Ptr<HeroController> controller = hero ? hero->controller.as<HeroController>() : nullptr;
    const bool is_flying = *current_level == Level::day_5 && controller && controller->state == HeroState::flying;
    return *camera_mode != CameraMode::timed_shot && !is_flying && *hero_health_target > 0;
}

// Adding row_count keeps the remainder from going negative: up from row 0 gives (0 - 1 + 10) % 10
// = 9. When saving is not possible, the loop takes one more step, so down from row 0 lands on row
// 2. It ends because only a single row is ever skipped.
void move_cursor(s32 step) {
    pause_menu_play_sound(PauseSound::move);
    do {
        *pause_row = (*pause_row + step + row_count) % row_count;
    } while (*pause_row == save_row && !can_save());
}

void answer_question(const MenuInput& input) {
    if (!input.confirm) {
        // With two answers up and down do the same: each goes to the other one.
        if (input.up || input.down) {
            pause_menu_play_sound(PauseSound::move);
            *pause_answer = !*pause_answer;
        }
        return;
    }
    pause_menu_play_sound(PauseSound::confirm);
    // Yes closes the menu like resume and also requests the frontend as the next level.
    if (*pause_answer) {
        *pause_page = PausePage::closing;
        *requested_level = Level::frontend;
    } else {
        *pause_page = PausePage::rows;
        // update reads the pad again for the rows page in this same frame. With the press still
        // set, the cursor, which is still on quit, would open the question again at once.
        pad_control(confirm_control).press = 0;  // the rows shall not see it
    }
}

// Moves the page on by itself: opened becomes rows, closing_soon becomes closing when its delay is
// over, and closing becomes finished. The question is the one page here that looks at the input;
// the rows are handled by use_rows.
void step_page(const MenuInput& input) {
    switch (*pause_page) {
        case PausePage::opened:
            *pause_page = PausePage::rows;
            *pause_answer = false;
            return;
        case PausePage::closing:
            // The pictures are given back once, on the way to finished.
            pause_menu_drop_pictures();
            *icon_pause_time = 1;
            *pause_page = PausePage::finished;
            return;
        case PausePage::closing_soon:
            *pause_close_delay -= *pause_frame_time;
            // With frames of 0.05 seconds a delay of 0.2 is over after about four of them.
            if (*pause_close_delay <= 0) {
                *pause_page = PausePage::closing;
            }
            return;
        case PausePage::question:
            return answer_question(input);
        default:
            return;
    }
}

void switch_option(b8 PlayerOptions::*option) {
    b8& is_on = (*player_options).*option;
    is_on = !is_on;
    // Vibration is the one switch that is felt at once: on gives a short rumble, off stops a
    // running one.
    if (option == &PlayerOptions::has_vibration) {
        if (is_on) {
            pad_rumble(60, 0.5f);
        } else {
            pad_feedback_stop();
        }
    }
}

void change_level(const Row& row, f32 step) {
    constexpr f32 lowest = 0.1f;
    f32& level = (*player_options).*row.level;
    // Kept between 0.1 and 1: 0.95 + 0.1 becomes 1, and 0.1 - 0.1 stays at 0.1.
    level = std::clamp(level + step, lowest, 1.0f);
    sound_group_set_volume(*row.sounds, level);
    // Movies have no row of their own and follow the music level.
    if (row.sounds == music_sounds) {
        sound_movie_set_volume(level);
    }
}

void use_rows(const MenuInput& input) {
    // pause_row can hold more than the last row here, so it is limited before it is used as an
    // index.
    const Row& row = rows[std::clamp(*pause_row, 0, row_count - 1)];
    // Confirm beats the directions, and up and down beat left and right. On a level row confirm
    // only makes its sound.
    if (input.confirm) {
        pause_menu_play_sound(PauseSound::confirm);
        if (row.act) {
            row.act();
        } else if (row.option) {
            switch_option(row.option);
        }
        return;
    }
    if (input.up || input.down) {
        return move_cursor(input.down ? 1 : -1);
    }
    if (row.level && (input.left || input.right)) {
        constexpr f32 step = 0.1f;
        change_level(row, input.right ? step : -step);
    }
}

constexpr Vec4 row_colour{0.2f, 0.64f, 0.99f, 0.95f};

/// Lets a number follow its goal, so that it is nearly there after a third of a second.
void follow(f32& value, f32 goal) {
    constexpr f32 speed = 10;  // a second
    // Covers a part of the remaining way that depends on the frame time. At 1/30 second a third is
    // covered, so from 0 to 1 the value goes 0.33, 0.56, 0.70. The limit of 1 keeps a long frame,
    // from 0.1 seconds on, from shooting past the goal.
    value += (goal - value) * std::min(speed * *pause_frame_time, 1.0f);
}

// The chosen row goes to white and 1.1 times its size, the others to row_colour and normal size.
// Since the colours start at 0, this also fades the menu in.
void animate_row(s32 row) {
    const bool is_chosen = row == *pause_row;
    const Vec4 goal = is_chosen ? white : row_colour;
    Vec4& colour = pause_row_colours[row];
    follow(colour.x, goal.x);
    follow(colour.y, goal.y);
    follow(colour.z, goal.z);
    follow(colour.w, goal.w);
    follow(pause_row_scales[row], is_chosen ? 1.1f : 1.0f);
}

// One frame of the menu: clock, row animation, page step, then input. The clock must come first,
// because the animation and the closing delay use pause_frame_time.
void update() {
    // Taken before step_page changes the page. In the frame in which opened becomes rows it is
    // false, so the press that opened the menu does not reach the rows.
    const bool takes_input =
        *pause_page != PausePage::opened && *pause_page != PausePage::finished && *pause_page != PausePage::closing;
    advance_clock();
    for (s32 i = 0; i < row_count; ++i) {
        animate_row(i);
    }
    step_page(menu_input_read(*active_pad));
    if (!takes_input) {
        return;
    }
    // Closes from the question as well as from the rows, after a short delay that keeps the rows
    // on screen.
    if (pad_control(pause_control).press) {
        pause_menu_play_sound(PauseSound::close);
        constexpr Number delay{0x1FABE4, 0.2};
        *pause_close_delay = delay;
        *pause_page = PausePage::closing_soon;
    } else if (*pause_page == PausePage::rows) {
        // Read anew and not kept from above, since answer_question may have cleared the confirm
        // press in between.
        use_rows(menu_input_read(*active_pad));
    }
}

// What is drawn

constexpr Vec4 hint_colour{0.183f, 0.596f, 0.85f, 1};

// Colour, scale and pen are set for each text, so no text takes over the enlarged scale of the
// chosen row.
void draw_text(const char* key, f32 x, f32 y, const Vec4& colour, f32 scale = 1) {
    text_set_colour(colour.x, colour.y, colour.z, colour.w);
    text_set_scale(scale);
    text_set_pen(x, y);
    text_layout_draw_formatted(game_text_find(GuestText(key)));
}

/// A bar that is filled as far as the level goes, on one that shows how far it could.
void draw_level(f32 level, f32 x, f32 y, const Vec4& colour) {
    constexpr f32 width = 120, height = 14;
    const auto draw = [&](Ptr<PausePicture> bar, f32 share) {
        constexpr Vec2 first{0, 0};
        const Vec2 last{share, 1};
        // Holds the texture for the time of the draw. When it is null, this bar is left out.
        const ResourceUse<TextureRecord> texture(bar->file);
        // A copy, so that the texture and the changed alpha do not stay in the shared picture.
        MaterialBlock material = bar->material;
        material.textures[0] = texture;
        material.alphas = MaterialBlock::texture_by_colour;  // it comes up with its row
        if (texture) {
            material_block_apply(material);
            // Width and picture part shrink together: level 0.5 at x 400 draws the left half of
            // the picture up to 460.
            screen_box_draw(x, y - height / 2, x + width * share, y + height / 2, &first, &last, &colour, 1);
        }
    };
    draw(pause_second_slider, 1);
    draw(pause_first_slider, level);
}

void draw_rows() {
    constexpr Number row_height{0x1FB530, 32};
    constexpr f32 first_y = 90, label_x = 90, value_x = 400;
    for (s32 i = 0; i < row_count; ++i) {
        const Row& row = rows[i];
        const Vec4 colour = pause_row_colours[i];
        // Row 0 is at 90 and row 9 at 90 + 9 * 32 = 378.
        const f32 y = static_cast<f32>(first_y + i * row_height);
        if (row.option) {
            draw_text(row.values[(*player_options).*row.option], value_x, y, colour);
        } else if (row.level) {
            draw_level((*player_options).*row.level, value_x, y, colour);
        }
        // draw_level has put its own material in place, which must not be used for the label.
        text_reset_material();
        draw_text(row.label, label_x, y, colour, pause_row_scales[i]);
    }
    // Guards the colour lookup below, as pause_row may lie beyond the rows drawn here.
    if (*pause_row < row_count) {
        pause_menu_draw_hint_panel();
        text_reset_material();
        // The chosen row's alpha is measured against 0.95: 0.475 gives half the colour. It ends at
        // 1, above row_colour, hence the limit.
        const f32 share = std::min(pause_row_colours[*pause_row].w / row_colour.w, 1.0f);  // it comes up with the rows
        draw_text(pause_hint_key.get(), 320, 416, hint_colour * share);
    }
}

void draw_question() {
    const auto colour_of = [](bool is_chosen) { return is_chosen ? white : row_colour; };
    // Replaces the left alignment that draw has set, so yes and no stand evenly around 320.
    text_set_layout(TextAlignment::centred, TextAlignment::centred);
    draw_text("quit_question", 320, 200, hint_colour);
    draw_text("yes", 280, 260, colour_of(*pause_answer));
    draw_text("/", 320, 260, hint_colour);
    draw_text("no", 360, 260, colour_of(!*pause_answer));
}

// Sets up the state that every page starts from. closing_soon still shows the rows, while opened,
// closing and finished draw nothing.
void draw() {
    render_reset_draw_state();
    text_use_whole_screen();
    text_reset_material();
    text_set_layout(TextAlignment::left, TextAlignment::centred);
    switch (*pause_page) {
        case PausePage::question:
            return draw_question();
        case PausePage::rows:
        case PausePage::closing_soon:
            return draw_rows();
        default:
            return;
    }
}

// The picture takes 48 by 48 and ends at x 318, just before the hint text at 320. Nothing is drawn
// while the texture is null.
void draw_hint_panel() {
    if (const ResourceUse<TextureRecord> buttons(*quest_picture); buttons) {
        screen_picture_draw(buttons, 270, 390, 318, 438);
    }
}

}  // namespace

// These three stand at the addresses that pause_menu.h gives for the update, the draw and the hint
// panel.
GUEST_SUBSTITUTE(sub_000307F0, update);
GUEST_SUBSTITUTE(sub_00030F00, draw);
GUEST_SUBSTITUTE(sub_00030510, draw_hint_panel);

}  // namespace title
