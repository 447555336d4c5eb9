// A frame of a level: the ticks that are due, the rooms around the hero, the picture.
//
// The game's image tells exactly what runs when. This is the order for titles whose image has no such code.
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/actors/glance_table.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_shake.h"
#include "title/creatures/opponents/quake_companion.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/effects/screen/level_mirror.h"
#include "title/effects/screen/screen_fade.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/health.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/action_hud.h"
#include "title/hud/bean_counter.h"
#include "title/hud/caption_line.h"
#include "title/hud/caption_panel.h"
#include "title/hud/chase_bar.h"
#include "title/hud/focus_marker.h"
#include "title/hud/health_hud.h"
#include "title/hud/inventory_hud.h"
#include "title/hud/quest_item_notice.h"
#include "title/hud/run_counter.h"
#include "title/hud/task_panel_overlay.h"
#include "title/hud/timed_icon.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/levels/level_change.h"
#include "title/levels/level_resources.h"
#include "title/levels/level_state.h"
#include "title/levels/module_list.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/menus/level_save_screen.h"
#include "title/menus/menu_panel.h"
#include "title/menus/missing_pad_message.h"
#include "title/menus/pause_menu.h"
#include "title/minigames/flight_score_panel.h"
#include "title/models/model_renderer.h"
#include "title/objects/billboards.h"
#include "title/objects/movers/object_motion.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/door_link.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_music.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_traversal.h"
#include "title/script/event_pass.h"
#include "title/script/script_context.h"
#include "title/sound/footsteps.h"
#include "title/sound/object_sound.h"
#include "title/sound/speech.h"
#include "title/special_levels/circling_objects.h"
#include "title/special_levels/hub_frame.h"
#include "title/special_levels/hub_rooms.h"
#include "title/special_levels/moving_platforms.h"
#include "title/special_levels/sinking_part.h"
#include "title/special_levels/tracked_parts.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/current_play.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/title_timer.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// ---- A tick ----

/// The clock stands still behind menus. It counts whole ticks, so that errors of rounding do not add up over hours.
void advance_game_clock() {
    const f64 rate = *ticks_per_second;
    *game_clock = static_cast<f32>((std::round(*game_clock * rate) + 1) / rate);
}

/// The player can stop play to choose from the pause menu, or to look at what he has collected.
void open_menu() {
    const auto is_pressed = [](Ptr<PadControl> control) { return pad_control(control).press == 1; };
    const bool is_dark = *screen_fade_direction == FadeDirection::to_black;  // or will be: it would hide the menu
    const bool has_other = *game_state != GameState::playing;                // that a script has opened in this tick
    if (*pause_menu_is_blocked || is_dark || has_other) {
        return;
    }
    if (is_pressed(pause_control)) {
        if (*hero_actor && (*hero_actor)->controller) {
            spell_cast_end(*hero_actor, hero_controller_get());
        }
        game_state_set(GameState::paused);
    } else if (is_pressed(close_screen_control)) {
        collectibles_screen_open();
    }
}

void update_play() {
    advance_game_clock();
    collider_list_rebuild_all();
    behaviour_state_update_all();
    glance_table_update();
    hero_knock_down_update();
    object_motion_update();
    moving_platforms_update();
    event_pass_run();
    script_context_update_all();
    door_link_update_all(*hero_actor);
    camera_manager_update();
    camera_shake_tremble();
    footstep_release_finished();
    open_menu();
}

/// What moves by a step in each tick, beside the objects in behaviour states.
void update_play_modules() {
    hero_health_update();
    timed_icon_update();
    circling_objects_update();
    tracked_parts_update();
    sinking_part_update();
    quake_companion_update_flight();
}

/// During a cutscene scripts go on, but nobody acts by himself. Its own camera leads while it has one.
void update_cutscene() {
    advance_game_clock();
    collider_list_rebuild_all();
    script_context_update_all();
    if (!*cutscene_level && !*cutscene_is_running) {
        camera_manager_update();
    }
}

bool is_in_cutscene() {
    return *game_state == GameState::cutscene || *cutscene_level;
}

/// Goes back to what ran before the present screen, once that has finished.
void go_back_if(bool is_finished) {
    if (is_finished) {
        game_state_restore();
    }
}

void update_collectibles() {
    constexpr s32 after_first_look = 26;
    collectibles_screen_update();
    if (collectibles_screen_take_finished()) {
        game_state_restore();
        if (*current_level == Level::day_0) {
            quest_item_mark_found(after_first_look);
        }
    }
}

void update_state() {
    switch (*game_state) {
        case GameState::playing:
        case GameState::cutscene:
            camera_shake_hold_still();  // before anybody moves the view, or goes where it looks
            if (is_in_cutscene()) {
                update_cutscene();
            } else {
                level_state_update();
                update_play_modules();
            }
            return;
        case GameState::paused:
            pause_menu_update();
            return go_back_if(pause_menu_take_finished());
        case GameState::collectibles:
            return update_collectibles();
        case GameState::quest_notice:
            quest_item_notice_update();
            return go_back_if(quest_item_notice_finished());
        case GameState::level_save:
            level_save_screen_update();
            return go_back_if(level_save_screen_finished());
        case GameState::level_change:
            level_change_apply();
            return;
        case GameState::caption_pages:
            caption_panel_update();
            return go_back_if(caption_panel_take_finished());
        default:
            return;
    }
}

constexpr Ptr<u32> ticks_this_second{0x35652C};

/// Runs the ticks that the clock asks for; after a pause of more than ten, the clock is put back.
void catch_up() {
    constexpr u32 most_ticks = 10;
    const u64 rate = *ticks_per_second, units = *stopwatch_rate;
    u64 now = title_timer_read(*title_clock);
    if (now * rate > (*tick_count + most_ticks) * units) {
        now = (*tick_count + most_ticks) * units / rate;
        title_timer_set(*title_clock, static_cast<u32>(now));
    }
    const Level level = *requested_level;
    while (now * rate >= *tick_count * units && *requested_level == level) {
        frame_clock_set_stamp(*tick_count);
        frame_clock_set_fraction(0);  // or a tick would go by how late the last picture was
        *active_pad = active_pad_update();
        update_state();
        module_list_run_update_play();
        ++*tick_count;
        if (++*ticks_this_second == rate) {
            *ticks_last_second = static_cast<f32>(*ticks_this_second);
            *ticks_this_second = 0;
        }
    }
    frame_clock_set_fraction(static_cast<f32>(static_cast<f64>(now * rate % units) / static_cast<f64>(units)));
}

// ---- Between the ticks and the picture ----

void update_rooms() {
    if (*hub_is_set_up) {
        hub_frame_update_floor_band();
    }
    room_table_update();
}

void update_sounds() {
    music_cue_update();
    speech_update();
    object_sound_update_all();
    object_sound_update_manager();
}

/// What looks another way, or stands elsewhere, depending on the camera.
void turn_to_camera() {
    hub_frame_update_sky_model();
    billboard_update_all();
    model_renderer_set_projection_stage(scene_frame_world(*view_camera));
}

// ---- The picture ----

void draw_scene() {
    if (*hub_is_set_up) {
        hub_frame_hide_facing_objects();
    }
    const bool is_covered = *game_state == GameState::collectibles;  // by a black box: the next rooms need no drawing
    if (is_covered) {
        neighbour_rooms_hide();
    }
    scene_traversal_draw(*view_camera);
    if (is_covered) {
        neighbour_rooms_show();
    }
    if (*hub_is_set_up) {
        hub_frame_draw_facing_objects();
    }
}

/// Each of these knows behind which other menus it hides.
void draw_play_display() {
    timed_icon_draw();
    bean_counter_draw();
    run_counter_draw();
    chase_bar_draw();
    inventory_hud_draw_page();
    health_hud_draw();
    action_hud_draw();
    flight_score_panel_draw();
    focus_marker_update();
    task_panel_overlay_draw();
}

void draw_state() {
    text_set_shadow(0, 0);  // or menus would keep that of the collectibles
    switch (*game_state) {
        case GameState::paused:
            return pause_menu_draw();
        case GameState::collectibles:
            return collectibles_screen_draw();
        case GameState::quest_notice:
            return quest_item_notice_draw();
        case GameState::level_save:
            return level_save_screen_draw();
        case GameState::caption_pages:
            return caption_panel_draw();
        default:
            return;
    }
}

void draw_frame() {
    constexpr Vec4 black{0, 0, 0, 1};
    if (!*cutscene_is_running) {  // its own camera zooms by itself
        camera_manager_apply_projection();
    }
    module_list_run_update_sparkles();
    module_list_run_update_effects();
    inventory_hud_draw_strip();
    const GuestLocal<Vec4> clear_colour(black);
    draw_list_frame_begin(&*clear_colour, nullptr);
    object_mirror_draw();
    point_mirror_draw();
    draw_scene();
    module_list_run_draw_ground();
    module_list_run_draw_sparkles();
    module_list_run_draw_effects();
    if (!is_in_cutscene() && *game_state != GameState::level_save) {
        draw_play_display();
    }
    cutscene_bars_draw();
    caption_line_draw();
    menu_panel_draw();
    draw_state();
    module_list_run_draw_panels();
    screen_fade_draw();
    missing_pad_message_draw();
    draw_list_frame_end();
}

// ---- Frames ----

void go_on() {
    catch_up();
    update_rooms();
    update_sounds();
    turn_to_camera();
    draw_frame();
}

void run_frame() {
    if (is_in_cutscene()) {
        level_state_flow_frame();
    } else {
        go_on();
    }
}

void run_cutscene_frame() {
    if (!cutscene_episode_phase_step()) {
        cutscene_change_level_after();
    }
    if (*game_state == GameState::cutscene) {
        cutscene_episode_update();
    }
    cutscene_cycle_counter_update();
    go_on();
}

}  // namespace

GUEST_SUBSTITUTE(sub_001412C0, update_play);
GUEST_SUBSTITUTE(sub_00141530, run_cutscene_frame);
GUEST_SUBSTITUTE(sub_00141D50, run_frame);

}  // namespace title
