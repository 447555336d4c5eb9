// Changes count at once, so that the player sees and hears them. When he leaves, the next page asks whether they stay.
#include "title/menus/options_page.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/input/active_pad.h"
#include "title/input/pad_feedback.h"
#include "title/input/pad_port.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/frontend_state.h"
#include "title/menus/language_choice_page.h"
#include "title/menus/menu_input.h"
#include "title/sound/sound_stream.h"
#include "title/sound/sound_voice.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

// Lets the player change switches and sound levels, writing each change straight into
// player_options. options_page_input moves the cursor, hands the level rows to change_level and,
// on confirm, the other rows to choose; on back it compares the options with previous_options to
// pick the next page. The test sound is started by a level change and stopped when the change
// ends, the cursor reaches another kind of row or the player goes back. The order of the rows is
// relied on: everything from music on is a level, and the key tables are indexed by distance from
// first_switch and vibration.
enum OptionRow : s32 { leaving, first_switch, camera_stick, vibration, subtitles, music, effects, speech, row_count };

struct LevelRow {
    f32 PlayerOptions::*level;
    Ptr<Ptr<SoundGroup>> group;
};
// Indexed with row - music, so the entries must keep the order of music, effects and speech in
// OptionRow.
constexpr LevelRow level_rows[] = {
    // from `music` on
    {&PlayerOptions::music_level, music_sounds},
    {&PlayerOptions::effects_level, effect_sounds},
    {&PlayerOptions::speech_level, speech_sounds},
};

// ---- Sound levels ----

bool test_sound_plays() {
    // The voice can be null; the test sound then counts as not playing, and the functions below
    // leave it alone.
    const Ptr<SoundVoice> voice = menu_sounds[MenuSound::level_test];
    return voice && sound_voice_get_state(voice) == SoundVoice::playing;
}

void stop_test_sound() {
    if (test_sound_plays()) {
        sound_voice_stop(menu_sounds[MenuSound::level_test]);
    }
}

/// It sounds as loud as what the player is changing.
void play_test_sound(Ptr<SoundGroup> group) {
    const Ptr<SoundVoice> voice = menu_sounds[MenuSound::level_test];
    // Runs in each frame in which the level changes, so a sound that is still playing is not
    // started again.
    if (voice && !test_sound_plays()) {
        // The test sound is put into the group of the changed level before it starts, so that
        // group's volume applies to it.
        sound_voice_set_group(voice, group);
        sound_voice_play(voice, true);
    }
}

/// How much a level changes in this frame; left counts when both are held.
f32 read_level_step() {
    // Steps are uneven: up is 0.01 and down is 0.025 for one frame step. From 0.5, one step right
    // gives 0.51 and one step left gives 0.475.
    constexpr Number step_up{0x1FAB1C, 0.01};
    // Without a pad the step is 0, which change_level takes as nothing held.
    if (!*frontend_pad) {
        return 0;
    }
    const auto value = [](Ptr<PadControl> control) { return (*frontend_pad)->controls[*control].value; };
    constexpr f32 pushed = 0.5f;
    const f32 stick = value(menu_horizontal_control);
    // The stick counts only beyond half its way; exactly -0.5 or 0.5 is still no push.
    if (value(menu_left_control) > 0 || stick < -pushed) {
        constexpr Number sound_level_step_down{0x1FB5A4, -0.025};
        return sound_level_step_down;
    }
    return value(menu_right_control) > 0 || stick > pushed ? f64{step_up} : 0;
}

// Takes only rows from music on. The step is scaled by the frame steps, so the speed of change
// follows the time and not the number of frames drawn.
void change_level(s32 row) {
    const f32 step = static_cast<f32>(read_level_step() * frontend_frame_steps());
    // Nothing is held, so the test sound ends. At a limit the step is still not 0, so the sound
    // goes on there although the level stays.
    if (step == 0) {
        return stop_test_sound();
    }
    const LevelRow& changed = level_rows[row - music];
    constexpr Number least{0x1FAC38, 0.1};
    f32& level = (*player_options).*changed.level;
    // The level stays between 0.1 and 1, so it cannot be turned down to silence here. For example
    // 0.11 - 0.025 = 0.085 becomes 0.1.
    level = std::clamp(level + step, static_cast<f32>(least), 1.0f);
    sound_group_set_volume(*changed.group, level);
    // The music level also has to reach the running frontend music, if there is some, and the
    // movies; the volume of the group alone is not all that depends on it.
    // options_page_apply_levels does the same.
    if (row == music) {
        if (*frontend_music) {
            sound_stream_set_volume(*frontend_music, level);
        }
        sound_movie_set_volume(level);
    }
    play_test_sound(*changed.group);
}

// ---- Switches ----

void change_vibration() {
    b8& vibrates = player_options->has_vibration;
    vibrates = !vibrates;
    // Switching on gives a short rumble as proof, and switching off ends one that may still be
    // running.
    if (vibrates) {
        pad_rumble(60, 0.5f);
    } else {
        pad_feedback_stop();
    }
}

// Called for the rows before music only, so the level rows need no case.
void choose(s32 row) {
    PlayerOptions& options = *player_options;
    frontend_page_play_sound(MenuSound::confirm);
    switch (row) {
        case leaving:
            *previous_language = options.language;
            *must_choose_language = false;
            // The language is noted and the demand to choose one is cleared before the page is
            // left.
            frontend_page_leave(-3);
            return;
        case first_switch:
            options.first_switch = !options.first_switch;
            return;
        case camera_stick:
            options.camera_stick_is_plain = !options.camera_stick_is_plain;
            return;
        case vibration:
            return change_vibration();
        case subtitles:
            options.has_subtitles = !options.has_subtitles;
            return;
        default:
            return;
    }
}

// Compares current values, so a switch that was flipped twice counts as unchanged. The levels are
// compared exactly, and the smallest difference counts. An option that is not listed here would be
// changed without the question being asked.
bool is_changed() {
    const PlayerOptions &now = *player_options, &before = *previous_options;
    const bool is_same = now.language == before.language && now.first_switch == before.first_switch &&
                         now.camera_stick_is_plain == before.camera_stick_is_plain &&
                         now.has_vibration == before.has_vibration && now.has_subtitles == before.has_subtitles &&
                         now.music_level == before.music_level && now.effects_level == before.effects_level &&
                         now.speech_level == before.speech_level;
    return !is_same;
}

}  // namespace

// Makes the levels in player_options heard after they were replaced as a whole, as
// options_confirm_page does on undo. The music level goes to three places: its group, the frontend
// music and the movies.
void options_page_apply_levels() {
    for (const LevelRow& row : level_rows) {
        sound_group_set_volume(*row.group, (*player_options).*row.level);
    }
    if (*frontend_music) {
        sound_stream_set_volume(*frontend_music, player_options->music_level);
    }
    sound_movie_set_volume(player_options->music_level);
}

// Ignores the pad while the page fades in or out. The cursor moves first, so a level change or a
// confirm in the same frame goes to the new row.
GUEST_FUNCTION(sub_0001F5D0, options_page_input);
void options_page_input() {
    if (*frontend_fades_in || *frontend_fades_out) {
        return;
    }
    const MenuInput input = frontend_page_read_pad();
    const s32 row = *frontend_row = frontend_page_move(*frontend_row, row_count, input);
    if (row >= music) {
        change_level(row);
    } else {
        // The cursor may just have come from a level row whose test sound still plays.
        stop_test_sound();
        if (input.confirm) {
            choose(row);
        }
    }
    if (input.back) {
        stop_test_sound();
        // No fade out was running at the start of this function, so one seen here was begun by the
        // confirm above; back must not choose a second target.
        if (!*frontend_fades_out) {
            frontend_page_change(is_changed() ? FrontendPage::keep_options : *first_frontend_page);
            frontend_page_play_sound(MenuSound::back);
        }
    }
}

// ---- The page of a title whose own code for it is not there ----

namespace {

constexpr f32 label_x = 90, value_x = 400, first_y = 112, spacing = 38;

constexpr Array<const char[16], 2> control_option_keys{0x211140};  // labels of rows 1 and 2; two keys of 16 bytes
constexpr Array<const char[16], 2> switch_option_keys{0x211180};   // labels of rows 3 and 4; two keys of 16 bytes

// The table index is the distance from the first row of its pair: camera_stick - first_switch is
// 1, the second key.
std::string label_of(s32 row) {
    switch (row) {
        case leaving:
            return frontend_text("credits");
        case first_switch:
        case camera_stick:
            return frontend_text(control_option_keys[row - first_switch]);
        case vibration:
        case subtitles:
            return frontend_text(switch_option_keys[row - vibration]);
        case music:
            return frontend_text("music");
        case effects:
            return frontend_text("effects");
        default:
            return frontend_text("speech");
    }
}

constexpr Array<const char[16], 2> control_value_keys{0x211160};  // values of rows 1 and 2; two keys of 16 bytes
constexpr Array<const char[16], 2> switch_value_keys{0x2111A0};   // values of rows 3 and 4; two keys of 16 bytes

// The switch itself is the index, so off takes the first key and on the second. The first row has
// no value and gets an empty text.
std::string value_of(s32 row) {
    const PlayerOptions& options = *player_options;
    switch (row) {
        case first_switch:
            return frontend_text(control_value_keys[options.first_switch]);
        case camera_stick:
            return frontend_text(control_value_keys[options.camera_stick_is_plain]);
        case vibration:
            return frontend_text(switch_value_keys[options.has_vibration]);
        case subtitles:
            return frontend_text(switch_value_keys[options.has_subtitles]);
        default:
            return "";
    }
}

/// A bar that is filled as far as the level goes, on one that shows how far it could.
void draw_level(f32 level, f32 y) {
    constexpr f32 width = 170, height = 20;
    const auto draw = [&](Ptr<FrontendPicture> bar, f32 share) {
        // The share narrows both the rectangle and the part of the picture, so the bar is cut off
        // and not squeezed. Level 0.5 reaches from x 400 to 485 and shows the left half.
        frontend_picture_draw(bar, value_x, y - height / 2, value_x + width * share, y + height / 2, {0, 0},
                              {share, 1});
    };
    // The full bar goes first, since the filled one is drawn over it.
    draw(second_slider_picture, 1);
    draw(first_slider_picture, level);
}

void draw_page() {
    frontend_page_draw_title("options");
    for (s32 row = 0; row < row_count; ++row) {
        // Rows are 38 apart: row 0 is at 112 and the last one, row 7, at 378.
        const f32 y = first_y + spacing * static_cast<f32>(row);
        frontend_row_draw(label_of(row), row, *frontend_row, label_x, y, 1.1f);
        if (row >= music) {
            draw_level((*player_options).*level_rows[row - music].level, y);
        } else {
            frontend_text_draw(value_of(row), TextAlignment::left, value_x, y);
        }
    }
    frontend_row_draw_label();
    frontend_row_draw_value();
}
GUEST_SUBSTITUTE(sub_0001FEB0, draw_page);

}  // namespace

}  // namespace title
