// The one-time set-up, in the order that the modules need.
#include "title/game/game_main.h"

#include "hle/dsound/dsound_calls.h"
#include "title/camera/camera_manager.h"
#include "title/drawing/disc_error_screen.h"
#include "title/drawing/texture_file.h"
#include "title/files/archive_list.h"
#include "title/game/engine_startup.h"
#include "title/game/top_level_state.h"
#include "title/hero/hurt/health.h"
#include "title/hud/inventory_counters.h"
#include "title/hud/quest_item_notice.h"
#include "title/input/active_pad.h"
#include "title/input/controller_mapping.h"
#include "title/level_files/definition_grammars.h"
#include "title/menus/frontend_state.h"
#include "title/models/animation/animated_value.h"
#include "title/models/animation/material_variant_track.h"
#include "title/models/animation/transform_track.h"
#include "title/models/animation/value_table.h"
#include "title/models/model_system.h"
#include "title/objects/movers/turning_object.h"
#include "title/progress/progress_block.h"
#include "title/progress/progress_restore.h"
#include "title/progress/save_manager.h"
#include "title/scene/camera_node.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/node_type.h"
#include "title/scene/portal_node.h"
#include "title/scene/typed_object.h"
#include "title/script/commands/script_command_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_machine.h"
#include "title/sound/sound_emitter.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_stream_worker.h"
#include "title/sound/sound_voice.h"
#include "title/system/engine_config.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"
#include "title/system/title_timer.h"
#include "title/text/game_text.h"
#include "title/text/string_table.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Does the one-time start-up and then runs the state machine without end. game_main requests the
// opening level, builds the engine configuration and hands it to game_main_set_up, which calls the
// helpers in turn: engine and node types, progress, pads, sound, view and definitions. The helpers
// pass their results on through shared globals such as player_options and view_camera, so the
// order of the calls matters.
void start_engine(Ptr<EngineConfig> config) {
    engine_startup_run(config);
    screen_overlay_install();
    hle::dsound_library_set_option(0);

    // Runs before the calls that register node types, such as camera_node_register_type and
    // mesh_panel_register_type; a new type belongs after it too.
    node_type_start_module();
    typed_object_reset_types();
    camera_node_register_type();
    model_system_start(0);
    portal_node_register();
    sound_emitter_register();
    controller_mapping_start();
    texture_file_register();
    mesh_panel_register_type();
    model_system_start_posing(50);
    value_table_register();
    transform_track_register();
    animated_value_register();
    material_variant_track_register();
    sound_stream_worker_start();
    turning_object_frame_register();
    string_table_reset_list();
}

void reset_progress() {
    inventory_counter_reset();
    progress_block_reset_collectibles();
    hero_health_reset();
    quest_items_reset();
    // Comes before the log line, which prints the region and both languages as they stand after
    // this call.
    save_manager_load_locale();
    std::fprintf(stderr, "[BOOT] region %u, the console's language %u, the game's %u\n", *console_region,
                 *console_language, *game_language);
    save_manager_create();
    frontend_state_reset_options();
    image_file_register();
}

void find_pads() {
    // Clears the controller entries and the selected pad first, so that active_pad_update starts
    // with no pad chosen.
    std::ranges::fill(pad_controllers, nullptr);
    *selected_pad = nullptr;
    active_pad_update();
}

Ptr<SoundGroup> create_sounds(f32 volume) {
    const Ptr<SoundGroup> group = sound_group_create();
    sound_group_set_volume(group, volume);
    return group;
}

void start_sound() {
    sound_emitter_set_engine_word(25);
    // Must precede the three create_sounds calls, because each group takes its starting volume
    // from these levels. It also replaces the levels that frontend_state_reset_options set
    // earlier, in reset_progress.
    player_options->music_level = player_options->effects_level = player_options->speech_level = 1;
    player_options->has_subtitles = true;
    *music_sounds = create_sounds(player_options->music_level);
    *effect_sounds = create_sounds(player_options->effects_level);
    *speech_sounds = create_sounds(player_options->speech_level);
    // As DirectSound defines this factor, 0.01 makes one world unit a centimetre, so 100 units
    // count as one metre.
    sound_listener_set_distance_factor(0.01f);
    std::fprintf(stderr, "[BOOT] sound mode %d: sounds have %s\n", *sound_mode,
                 *sound_mode == console_sound_mode ? "a place in the room" : "no left and right");
}

void make_view() {
    text_set_shadow(2, 2);
    text_use_whole_screen();
    *view_camera = camera_node_create(Text{0x20DEC8, "main view"});
    *projection_scale_x = *default_projection_x;
    *projection_scale_y = *default_projection_y;
    // The camera gets the same two defaults that were just stored as the projection scale, so both
    // start out equal.
    camera_node_set_scale(*view_camera, *default_projection_x, *default_projection_y);
}

/// What objects, scripts and events can say.
void load_definitions() {
    // Both grammars and the script machine with its bound commands are in place before
    // event_definitions_load runs.
    level_object_grammar_create();
    object_type_grammar_create();
    script_machine_create();
    script_command_bind_all();
    event_definitions_load();
}

}  // namespace

GUEST_FUNCTION(sub_00056A50, game_main);
void game_main() {
    std::fputs("[BOOT] the SDK's start-up code has come through, and the game begins\n", stderr);
    *requested_level = Level::opening;
    // GuestLocal gives the record an address that game_main_set_up can take as a guest pointer.
    // Fields not named here, such as sound_emitter_mode, get their default initialiser or zero.
    // The heap size 32 << 20 is 33,554,432.
    const GuestLocal<EngineConfig> config({
        .width = 640,
        .height = 480,
        .colour_depth = 32,
        .unknown_16 = 1,
        .multisample_count = 2,
        .presentation = 1,
        .heap_size = 32 << 20,
        .heap_descriptors = 30000,
        .heap_alignment = 32,
        .draw_list_capacity = 225,
        .batch_capacity = 30000,
    });
    game_main_set_up(config);
    // The loop has no exit; menus and levels change inside the step, which compares
    // requested_level with current_level.
    for (;;) {
        top_level_state_step();
    }
}

GUEST_FUNCTION(sub_001492C0, game_main_set_up);
void game_main_set_up(Ptr<EngineConfig> config) {
    // Has to be first: it starts the heap and registers the camera node type, which make_view
    // needs for its camera.
    start_engine(config);
    reset_progress();
    find_pads();
    // The archive stays mounted only until the end of this function, so a step that reads from it
    // must stand between the mount and the unmount.
    archive_list_mount(Text{0x20DED8, "archives\\start.arc"}, empty_text);
    start_sound();
    make_view();
    *title_clock = title_timer_create(static_cast<f32>(*stopwatch_rate));
    load_definitions();
    progress_new_game_reset();
    archive_list_unmount(empty_text);
}

}  // namespace title
