// A cutscene begins when nobody speaks any more; before some, the picture fades first.
#include "title/script/commands/script_level_flow.h"

#include "title/camera/camera_manager.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_start.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/effects/screen/screen_fade.h"
#include "title/files/resource_loader.h"
#include "title/game/top_level_state.h"
#include "title/hero/hurt/knock_down.h"
#include "title/levels/level_change.h"
#include "title/levels/level_content.h"
#include "title/rooms/level_slots.h"
#include "title/script/script_context.h"
#include "title/sound/music_cue.h"
#include "title/sound/speech.h"
#include "title/special_levels/circling_objects.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

namespace title {

SCRIPT_COMMAND(sub_00048FB0, script_level_change);
bool script_level_change(Ptr<char> level) {
    constexpr u32 last_level = 75;
    constexpr Level restart{5};  // begins the current level again
    if (hero_is_brought_back()) {
        return false;
    }
    const GuestText name(std::string(level.get()) + level_name_suffix.get());
    for (u32 number = Level::day_0; number <= last_level; ++number) {
        if (text_equals(level_names[number], name)) {
            level_change_request(number == *current_level ? restart : Level(number));
            break;
        }
    }
    return true;
}

SCRIPT_COMMAND(sub_0004BBF0, script_cutscene_ignore);
void script_cutscene_ignore() {}

/// Whether the picture takes a second to fade before the cutscene. The image has a table for it.
static bool begins_later(s32 cutscene) {
    constexpr s32 first = 7, last = 43;
    constexpr u32 later = 0x4BC94;
    return cutscene >= first && cutscene <= last && cutscene_delay_cases[cutscene_delays[cutscene - first]] == later;
}

static void prepare_cutscene(ScriptContext& script, Ptr<char> cutscene) {
    constexpr f32 without_delay = -1;
    if (text_equals(script.program->name, intro_script_name)) {
        ++*intro_cutscene_count;
    }
    cutscene_select_by_name(cutscene);
    if (!*cutscene_is_starting) {
        music_cue_suspend(1);  // once for two that are asked for at once, or the second would forget what has played
    }
    speech_fade_out();
    *cutscene_is_starting = true;

    const bool fades = *intro_cutscene_count == 0;
    const bool is_later = fades && begins_later(*current_cutscene);
    script.wait_time = is_later ? *game_clock + 1 : without_delay;
    if (fades) {
        screen_fade_start_to_black(is_later ? 0.5f : 0);
    }
}

SCRIPT_COMMAND(sub_0004BC00, script_cutscene_start);
bool script_cutscene_start(ScriptContext& script, Ptr<char> cutscene, Ptr<char> place) {
    if (*cutscene_is_running) {
        *cutscene_is_starting = false;  // two were asked for at once: the second is left out
        return true;
    }
    if (hero_is_brought_back() || *game_state == GameState::level_change) {
        return false;  // play would go on after it, in the level that somebody was about to leave
    }
    if (script.wait_time == 0) {
        prepare_cutscene(script, cutscene);
    }
    const bool is_time = *game_clock > script.wait_time || *intro_cutscene_count != 0;
    if (*speech_state != 0 && !*speech_is_fading) {
        speech_fade_out();  // a line that has begun meanwhile would hold up a black picture
    }
    if (*speech_state != 0 || !is_time) {
        return false;
    }
    *cutscene_is_starting = false;
    if (*camera_mode == CameraMode::look_around) {  // which hides the hero and what he wears
        // A shot that is due ends this as well, and he is held until the end of the shot.
        if (*next_camera_mode != CameraMode::timed_shot) {
            camera_manager_request_mode(CameraMode::follow);
        }
        camera_manager_update();
    }
    cutscene_episode_start(cutscene, place);
    if (*game_state == GameState::playing && *episode_step_count != 0) {
        game_state_set(GameState::cutscene);  // one that the level began with still counts, and let play go on
    }
    return true;
}

SCRIPT_COMMAND(sub_0004C880, script_cutscene_wait_end);
bool script_cutscene_wait_end() {
    if (!*cutscene_has_ended) {
        return false;
    }
    music_cue_resume();
    *cutscene_has_ended = false;
    return true;
}

SCRIPT_COMMAND(sub_0004CF30, script_cutscene_select_with_props);
void script_cutscene_select_with_props(Ptr<char> cutscene) {
    cutscene_prepare(cutscene);
}

SCRIPT_COMMAND(sub_0004CF50, script_cutscene_select);
void script_cutscene_select(Ptr<char> cutscene) {
    cutscene_restore_room(cutscene);
}

SCRIPT_COMMAND(sub_0004CA40, script_level_change_to_saved);
bool script_level_change_to_saved() {
    if (hero_is_brought_back()) {
        return false;
    }
    level_change_request(Level(static_cast<u16>(player_progress->return_level)));
    return true;
}

SCRIPT_COMMAND(sub_0004CAF0, script_view_fade_switch);
void script_view_fade_switch(f32 value) {
    if (value < 0 || value > 0) {
        cutscene_bars_close();
    } else {
        cutscene_bars_open();
    }
}

SCRIPT_COMMAND(sub_0004CB50, script_staged_sequence_run);
bool script_staged_sequence_run() {
    if (*circling_phase == CirclingPhase::idle) {
        circling_objects_start();
        return false;
    }
    if (*circling_phase == CirclingPhase::running) {
        return false;
    }
    *circling_phase = CirclingPhase::idle;
    return true;
}

SCRIPT_COMMAND(sub_0004CC10, script_screen_fade_in);
void script_screen_fade_in(f32 seconds) {
    screen_fade_start_to_picture(seconds);
}

SCRIPT_COMMAND(sub_0004CC30, script_screen_fade_out);
void script_screen_fade_out(f32 seconds) {
    screen_fade_start_to_black(seconds);
}

SCRIPT_COMMAND(sub_0004CCB0, script_level_content_load);
bool script_level_content_load(Ptr<char> name, Ptr<char> entry) {
    if (*resource_queue_count != 0) {
        return false;
    }
    level_content_load(name, entry);
    return true;
}

SCRIPT_COMMAND(sub_0004CCE0, script_level_content_unload);
bool script_level_content_unload(Ptr<char> name) {
    if (*resource_queue_count != 0) {
        return false;
    }
    const bool has_sub_level = *level_slot_count > 1;  // the level itself ends with a level change
    if (has_sub_level) {
        const GameState state = *game_state;
        level_content_release(name);
        if (state == GameState::cutscene || state == GameState::level_change) {
            *game_state = state;  // play goes on behind it: what has begun meanwhile would never come
        }
    }
    return true;
}

}  // namespace title
