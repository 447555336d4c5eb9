// All commands of level scripts by subject: the name that scripts use, the code and what it takes. The headers tell
// what each of them does.
#include "title/script/commands/script_command_bindings.h"

#include <array>
#include <cstdio>
#include <span>
#include <vector>

#include "title/script/commands/script_ambience.h"
#include "title/script/commands/script_animation.h"
#include "title/script/commands/script_attachment.h"
#include "title/script/commands/script_behaviour.h"
#include "title/script/commands/script_board_puzzle.h"
#include "title/script/commands/script_camera.h"
#include "title/script/commands/script_camera_shots.h"
#include "title/script/commands/script_characters.h"
#include "title/script/commands/script_command_bindings_texts.h"
#include "title/script/commands/script_doors.h"
#include "title/script/commands/script_effects.h"
#include "title/script/commands/script_flight.h"
#include "title/script/commands/script_flow.h"
#include "title/script/commands/script_hero.h"
#include "title/script/commands/script_hero_lists.h"
#include "title/script/commands/script_hud.h"
#include "title/script/commands/script_items.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/commands/script_lights.h"
#include "title/script/commands/script_models.h"
#include "title/script/commands/script_motion.h"
#include "title/script/commands/script_music.h"
#include "title/script/commands/script_nav_grids.h"
#include "title/script/commands/script_object_switching.h"
#include "title/script/commands/script_progress.h"
#include "title/script/commands/script_rooms.h"
#include "title/script/commands/script_shadows.h"
#include "title/script/commands/script_speech.h"
#include "title/script/commands/script_staged_scenes.h"
#include "title/script/script_machine.h"

namespace title {

namespace {

using namespace ScriptValueTypes;

template <ScriptValueType... types>
struct Takes {};
template <ScriptValueType... types>
constexpr Takes<types...> takes;

template <class Signature>
struct Handler;
template <class Result, class... Parameters>
struct Handler<Result(Parameters...)> {
    static constexpr std::array<ScriptValueType, sizeof...(Parameters)> asked{script_type_for<Parameters>...};

    /// Whether the parameters ask for what the arguments are. They may leave the last ones alone.
    static constexpr bool fits(std::initializer_list<ScriptValueType> types) {
        return asked.size() <= types.size() && std::equal(asked.begin(), asked.end(), types.begin());
    }
};
template <class Result, class... Parameters>
struct Handler<Result(ScriptContext&, Parameters...)> : Handler<Result(Parameters...)> {};

struct Command {
    u32 number;
    Ptr<char> name;
    AnyCallback handler;
    std::vector<ScriptValueType> argument_types;
    std::span<const ScriptValueType> asked_types;  // by the handler

    template <class Signature, ScriptValueType... types>
    Command(u32 place, Ptr<char> text, Signature* function, Takes<types...>)
        : number(place),
          name(text),
          handler(function),
          argument_types{types...},
          asked_types(Handler<Signature>::asked) {
        static_assert(Handler<Signature>::fits({types...}),
                      "the parameters ask for other things than the command takes");
    }
};

/// They are bound in the order of their numbers, which counts for the names that stand here twice.
const std::vector<Command>& commands() {
    // clang-format off
    static const std::vector<Command> list = {
        // Blocks, values and other scripts
        {  0, condition_command,                    script_condition_test,               takes<number, text, number>},
        {  1, block_else_command,                   script_condition_else,               takes<>},
        {  2, block_end_command,                    script_do_nothing,                   takes<>},
        {  3, assign_command,                       script_value_assign,                 takes<number, number>},
        {  4, calculate_command,                    script_value_calculate,              takes<number, number, text, number>},
        {  5, script_start_and_wait_command,        script_program_start,                takes<script>},
        {  6, script_start_command,                 script_program_start,                takes<script>},
        { 63, value_set_constant_command,           script_value_set_constant,           takes<number>},
        { 70, value_clear_command,                  script_value_clear,                  takes<text, number>},
        { 80, program_end_command,                  script_program_end,                  takes<>},
        {272, collectibles_screen_wait_command,     script_collectibles_screen_wait,     takes<>},
        {360, item_notice_wait_command,             script_item_notice_wait,             takes<>},

        // Waiting, chance, offered actions and events
        { 19, event_binding_switch_command,         script_event_binding_switch,         takes<event_binding, number>},
        { 26, random_get_fraction_command,          script_random_get_fraction,          takes<number, number>},
        { 27, random_get_index_command,             script_random_get_index,             takes<number, number>},
        { 28, seconds_wait_command,                 script_seconds_wait,                 takes<number>},
        { 81, context_action_set_command,           script_context_action_set,           takes<number>},
        { 82, context_action_unlock_command,        script_context_action_unlock,        takes<>},

        // Speech, captions and notes for developers
        {  7, debug_text_command,                   script_debug_text_show,              takes<text>},
        {  8, speech_play_command,                  script_speech_play,                  takes<object, text>},                    // "PlaySpeech"
        {  9, subtitle_show_command,                script_subtitle_show,                takes<text>},                            // "Subtitle"
        { 10, speech_fade_out_command,              script_speech_fade_out,              takes<>},                                // "FadeOutSpeech"
        { 11, speech_wait_command,                  script_speech_wait,                  takes<>},                                // "WaitForSpeech"
        { 12, speech_get_running_command,           script_speech_get_running,           takes<number>},
        {304, debug_number_command,                 script_debug_number_show,            takes<number>},

        // Levels, cutscenes and fades of the screen
        { 42, level_change_command,                 script_level_change,                 takes<text>},
        {201, cutscene_start_command,               script_cutscene_start,               takes<text, text>},                      // "StartCutScene"
        {202, cutscene_ignore_command,              script_cutscene_ignore,              takes<>},
        {284, cutscene_wait_end_command,            script_cutscene_wait_end,            takes<>},
        {298, level_change_to_saved_command,        script_level_change_to_saved,        takes<>},
        {302, view_fade_switch_command,             script_view_fade_switch,             takes<number>},
        {308, staged_sequence_run_command,          script_staged_sequence_run,          takes<>},
        {314, screen_fade_in_command,               script_screen_fade_in,               takes<number>},
        {315, screen_fade_out_command,              script_screen_fade_out,              takes<number>},
        {320, level_content_load_command,           script_level_content_load,           takes<text, text>},
        {321, level_content_unload_command,         script_level_content_unload,         takes<text>},
        {350, cutscene_select_with_props_command,   script_cutscene_select_with_props,   takes<text>},
        {351, cutscene_select_command,              script_cutscene_select,              takes<text>},

        // Rooms, doors and navigation grids
        { 58, nav_grid_load_command,                script_nav_grid_load,                takes<text>},
        { 62, nav_grid_add_obstacle_command,        script_nav_grid_add_obstacle,        takes<text, object, number>},
        { 71, room_activate_command,                script_room_activate,                takes<text>},
        { 72, room_deactivate_command,              script_room_deactivate,              takes<text>},
        { 73, rooms_deactivate_all_command,         script_rooms_deactivate_all,         takes<>},
        { 74, room_wait_ready_command,              script_room_wait_ready,              takes<text>},
        { 84, object_move_to_room_command,          script_object_move_to_room,          takes<object, text>},
        {125, door_lock_command,                    script_door_lock,                    takes<text, text, number>},              // "LockDoor"
        {126, door_open_command,                    script_door_open,                    takes<text, text, number>},
        {127, door_close_command,                   script_door_close,                   takes<text, text>},

        // Volumes, lent objects, the board puzzle and other staged scenes
        {215, scenery_switch_request_command,       script_scenery_switch_request,       takes<text, number>},
        {228, nav_grid_add_box_command,             script_nav_grid_add_box,             takes<volume, volume>},
        {234, room_set_object_command,              script_room_set_object,              takes<text>},
        {273, duel_scenery_change_command,          script_duel_scenery_change,          takes<>},
        {276, hero_veil_put_on_command,         script_hero_veil_put_on,         takes<>},
        {277, hero_veil_take_off_command,       script_hero_veil_take_off,       takes<>},
        {279, board_reset_command,                  script_board_reset,                  takes<>},
        {280, board_lay_out_command,                script_board_lay_out,                takes<>},
        {285, object_lend_to_room_command,          script_object_lend_to_room,          takes<object, text>},
        {287, object_set_shown_command,             script_object_set_shown,             takes<object, number>},
        {289, object_set_focusable_command,         script_object_set_focusable,         takes<object, number>},
        {299, board_mark_square_command,            script_board_mark_square,            takes<number, number, number>},
        {300, board_seat_hero_command,              script_board_seat_hero,              takes<>},
        {316, aura_add_command,             script_aura_add,             takes<object>},
        {317, aura_remove_command,          script_aura_remove,          takes<object>},
        {319, sound_fade_start_command,             script_sound_fade_start,             takes<object, number>},
        {331, object_file_under_room_command,       script_object_file_under_room,       takes<object, text>},
        {336, beam_opponent_renew_parts_command,             script_beam_opponent_renew_parts,             takes<>},
        {337, timed_sounds_start_command,           script_timed_sounds_start,           takes<object>},
        {342, handover_wait_command,               script_card_handover_wait,               takes<>},
        {346, borrowed_objects_run_command,         script_borrowed_objects_run,         takes<object, object, object>},
        {365, room_volume_add_command,              script_room_volume_add,              takes<volume, text>},
        {367, door_wait_open_command,               script_door_wait_open,               takes<text, text>},
        {369, room_volume_enable_command,           script_room_volume_enable,           takes<volume, number>},

        // Objects: on and off, sounds, change of room
        { 20, emitter_start_command,                script_level_effect_start,           takes<object>},
        { 29, object_set_updating_command,          script_object_set_updating,          takes<object, number>},
        { 30, object_switch_command,                script_object_switch,                takes<object, number>},
        { 31, object_sound_start_command,           script_object_sound_start,           takes<object, number>},
        { 32, object_sound_stop_command,            script_object_sound_stop,            takes<object>},
        { 38, object_hand_over_command,             script_object_hand_over,             takes<object, object>},
        { 39, room_get_active_command,              script_room_get_active,              takes<text, number>},
        {102, object_dismiss_command,               script_object_dismiss,               takes<object>},
        {303, object_switch_faded_command,          script_object_switch_faded,          takes<object, number>},

        // Objects: place
        {260, room_items_bind_command,              script_room_items_bind,              takes<object, text>},
        {261, room_items_pair_command,              script_room_items_pair,              takes<text, text>},
        {290, random_get_between_command,           script_random_get_between,           takes<number, number, number>},
        {357, frame_place_command,                  script_frame_place,                  takes<text, number, number, number, number, number, number>},

        // Objects: motion
        { 54, motion_set_offset_command,            script_motion_set_offset,            takes<text, number, number, number, number>},
        { 55, motion_set_turn_command,              script_motion_set_turn,              takes<text, number, number, number, number>},
        {311, motion_set_object_offset_command,     script_motion_set_object_offset,     takes<text, number, number, number, number>},
        {355, motion_remove_command,                script_motion_remove,                takes<text>},

        // Objects: hanging on others
        { 17, object_place_at_node_command,         script_object_place_at_node,         takes<object, object, text>},
        { 18, object_attach_to_node_command,        script_object_attach_to_node,        takes<object, object, text>},
        { 33, subframe_show_command,                script_subframe_show,                takes<object, text, number>},
        { 88, subframe_attach_to_node_command,      script_subframe_attach_to_node,      takes<object, text, text>},

        // Objects: animations
        { 13, animation_swap_play_once_command,        script_animation_swap_play_once,        takes<object, three_floats, number>},
        { 14, animation_swap_play_loop_command,        script_animation_swap_play_loop,        takes<object, three_floats, number>},
        { 15, animation_named_play_once_command,       script_animation_named_play_once,       takes<object, text, number, number>},
        { 16, animation_named_play_loop_command,       script_animation_named_play_loop,       takes<object, text, number, number>},
        { 37, animation_wait_command,               script_animation_wait,               takes<object>},
        {192, animation_swap_play_once_command,        script_animation_swap_play_once,        takes<object, three_floats, number>},

        // Objects: models
        { 65, object_ignore_value_command,          script_object_ignore_value,          takes<object, number>},
        { 78, model_set_light_mask_command,         script_model_set_light_mask,         takes<object, number>},
        { 79, object_resources_wait_command,        script_object_resources_wait,        takes<object>},
        {101, prop_hand_over_command,               script_prop_hand_over,               takes<object>},
        {115, model_load_command,                   script_model_load,                   takes<object, text>},
        {116, model_release_command,                script_model_release,                takes<object, text>},

        // Objects: shadows
        { 40, shadow_add_command,                   script_shadow_add,                   takes<object, object, text>},
        { 41, shadow_remove_command,                script_shadow_remove,                takes<object, object, text>},
        { 66, shadow_configure_command,             script_shadow_configure,             takes<object, number, number, number>},

        // Objects: sprites and lights
        {197, named_light_get_command,              script_named_light_get,              takes<text, number>},
        {217, subframe_animation_end_command,       script_subframe_animation_end,       takes<text, number>},
        {242, effect_part_start_command,            script_effect_part_start,            takes<object>},
        {245, sprites_set_speed_command,            script_sprites_set_speed,            takes<number>},
        {247, sprite_hide_command,                  script_sprite_hide,                  takes<object>},
        {248, sprite_show_command,                  script_sprite_show,                  takes<object>},
        {249, sprite_light_add_command,             script_sprite_light_add,             takes<object>},
        {250, sprite_light_remove_command,          script_sprite_light_remove,          takes<object>},
        {328, object_light_start_command,           script_object_light_start,           takes<object>},
        {329, object_light_start_on_command,        script_object_light_start_on,        takes<object>},
        {330, object_light_release_command,         script_object_light_release,         takes<object>},
        {338, scene_light_add_command,              script_scene_light_add,              takes<object>},
        {344, light_preset_select_command,          script_light_preset_select,          takes<object, number>},
        {352, animated_character_queue_command,     script_animated_character_queue,     takes<number, number>},

        // Effects and particles
        { 75, emitter_prerun_command,               script_emitter_prerun,               takes<object, number>},
        { 76, emitter_stop_command,                 script_emitter_stop,                 takes<object>},
        { 77, emitter_start_command,                script_emitter_start,                takes<object>},
        {136, effect_start_command,                script_effect_start,                takes<object, number>},
        {137, effect_hold_command,                script_effect_hold,                takes<object, number>},
        {138, effect_burst_command,                script_effect_burst,                takes<object, number>},
        {139, effect_stop_command,                script_effect_stop,                takes<object, number>},
        {140, effect_fire_at_hero_command,          script_effect_fire_at_hero,          takes<object>},
        {306, effect_fire_at_object_command,        script_effect_fire_at_object,        takes<object, object>},
        {307, effect_fire_at_point_command,         script_effect_fire_at_point,         takes<object, object, object>},

        // Shaking, vibration, footsteps and named lights
        { 59, shadow_set_vector_command,            script_shadow_set_vector,            takes<number, number, number>},
        { 64, pad_vibrate_command,                  script_pad_vibrate,                  takes<number, number, number>},
        { 67, shadows_refresh_command,              script_shadows_refresh,              takes<object>},
        { 68, camera_shake_command,                 script_camera_shake,                 takes<number, number>},
        { 85, follow_camera_place_command,          script_follow_camera_place,          takes<>},
        { 95, footstep_play_command,                script_footstep_play,                takes<>},
        { 96, ledge_set_test_command,               script_ledge_set_test,               takes<number>},
        {111, named_light_add_command,              script_named_light_add,              takes<text, number, number>},
        {113, named_light_switch_command,           script_named_light_switch,           takes<text, number>},
        {237, follow_camera_snap_command,           script_follow_camera_snap,           takes<>},

        // Music
        {222, music_add_stream_command,             script_music_add_stream,             takes<text>},
        {223, music_add_sample_command,             script_music_add_sample,             takes<text>},
        {224, music_switch_command,                 script_music_switch,                 takes<text, number>},
        {225, music_switch_through_command,         script_music_switch_through,         takes<text, text, number>},
        {226, music_play_once_command,              script_music_play_once,              takes<text, number>},
        {227, music_stop_command,                   script_music_stop,                   takes<number>},
        {334, music_cue_switch_command,             script_music_cue_switch,             takes<text, number>},
        {335, music_cue_set_command,                script_music_cue_set,                takes<text, text, text, number, number, number>},
        {345, music_cues_suspend_command,           script_music_cues_suspend,           takes<number>},
        {358, music_cue_set_levels_command,         script_music_cue_set_levels,         takes<text, number, number, number, number, number>},

        // Behaviour states of characters, creatures and objects
        { 43, behaviour_state_5_command,            script_behaviour_state_5,            takes<object>},
        { 44, behaviour_state_6_command,            script_behaviour_state_6,            takes<object>},
        { 45, behaviour_state_7_command,            script_behaviour_state_7,            takes<object, path>},
        { 46, behaviour_state_8_command,            script_behaviour_state_8,            takes<object, volume, number>},
        { 47, behaviour_state_9_command,            script_behaviour_state_9,            takes<object, volume, number>},
        { 48, behaviour_state_10_command,           script_behaviour_state_10,           takes<object, path, volume, number>},
        { 49, behaviour_state_11_command,           script_behaviour_state_11,           takes<object, path, volume, number>},
        { 50, behaviour_state_12_command,           script_behaviour_state_12,           takes<object, volume>},
        { 51, behaviour_state_13_command,           script_behaviour_state_13,           takes<object, volume>},
        { 52, behaviour_state_14_command,           script_behaviour_state_14,           takes<object, path>},
        { 60, behaviour_state_18_command,           script_behaviour_state_18,           takes<object, path, number, number>},
        { 83, behaviour_state_27_command,           script_behaviour_state_27,           takes<object, volume, number>},
        { 87, behaviour_state_25_command,           script_behaviour_state_25,           takes<object, volume, number>},
        { 89, behaviour_state_28_command,           script_behaviour_state_28,           takes<object>},
        { 90, behaviour_state_29_command,           script_behaviour_state_29,           takes<object>},
        { 91, behaviour_state_30_command,           script_behaviour_state_30,           takes<object>},
        { 93, behaviour_state_31_command,           script_behaviour_state_31,           takes<object, volume, number>},
        { 94, behaviour_state_32_command,           script_behaviour_state_32,           takes<object, path>},
        { 97, behaviour_state_54_command,           script_behaviour_state_54,           takes<object, volume, number>},
        { 99, behaviour_state_43_facing_command,    script_behaviour_state_43_facing,    takes<object, volume, number, object, object>},
        {100, behaviour_state_43_position_command,  script_behaviour_state_43_position,  takes<object, volume, number, object, object>},
        {104, behaviour_state_44_command,           script_behaviour_state_44,           takes<object>},
        {105, behaviour_state_46_command,           script_behaviour_state_46,           takes<object>},
        {106, behaviour_state_50_command,           script_behaviour_state_50,           takes<object>},
        {107, behaviour_state_47_command,           script_behaviour_state_47,           takes<object, number>},
        {108, behaviour_state_52_command,           script_behaviour_state_52,           takes<object, number>},
        {114, behaviour_state_34_command,           script_behaviour_state_34,           takes<object, volume, path>},
        {117, behaviour_state_35_command,           script_behaviour_state_35,           takes<object, volume, path>},
        {118, behaviour_state_56_command,           script_behaviour_state_56,           takes<object, volume, path>},
        {119, behaviour_state_36_command,           script_behaviour_state_36,           takes<object, volume, number, number>},
        {128, behaviour_state_38_command,           script_behaviour_state_38,           takes<object, volume, path>},
        {135, behaviour_state_40_command,           script_behaviour_state_40,           takes<object, number>},
        {180, behaviour_state_39_command,           script_behaviour_state_39,           takes<object, path>},
        {191, behaviour_state_41_command,           script_behaviour_state_41,           takes<object>},
        {213, behaviour_state_42_command,           script_behaviour_state_42,           takes<object, path>},
        {235, behaviour_state_48_command,           script_behaviour_state_48,           takes<object, number, number, number, number, number>},
        {244, behaviour_state_51_command,           script_behaviour_state_51,           takes<object, volume, number>},
        {252, behaviour_state_53_command,           script_behaviour_state_53,           takes<object>},
        {263, behaviour_state_60_command,           script_behaviour_state_60,           takes<object, volume, object, object>},
        {265, behaviour_state_58_command,           script_behaviour_state_58,           takes<object, path>},
        {266, behaviour_state_59_command,           script_behaviour_state_59,           takes<object, path>},
        {268, behaviour_state_61_command,           script_behaviour_state_61,           takes<object>},
        {270, behaviour_state_0_command,            script_behaviour_state_0,            takes<object>},
        {309, behaviour_state_64_command,           script_behaviour_state_64,           takes<object, object, number>},
        {332, behaviour_state_65_command,           script_behaviour_state_65,           takes<object, path>},
        {340, behaviour_state_66_command,           script_behaviour_state_66,           takes<object, path, number>},
        {363, behaviour_state_63_command,           script_behaviour_state_63,           takes<object>},

        // Characters and creatures
        { 98, actor_set_state_flag_command,          script_actor_set_state_flag,          takes<object, number>},
        {103, character_add_candidate_command,      script_character_add_candidate,      takes<object, object>},
        {109, encounter_end_command,       script_encounter_end,       takes<object>},
        {110, encounter_set_partner_command,        script_encounter_set_partner,        takes<object, object>},
        {120, character_set_path_stop_command,      script_character_set_path_stop,      takes<object, number>},
        {121, character_place_facing_hero_command,  script_character_place_facing_hero,  takes<object, number>},
        {122, character_place_on_path_command,      script_character_place_on_path,      takes<object, number>},
        {123, character_go_command,                 script_character_go,                 takes<object>},
        {124, creature_react_command,               script_creature_react,               takes<object, number>},
        {129, patrol_start_command,                 script_patrol_start,                 takes<object>},
        {130, patrol_set_facing_command,            script_patrol_set_facing,            takes<object, four_words>},
        {131, patrol_check_arrival_command,         script_patrol_check_arrival,         takes<object>},
        {132, patrol_alert_at_hero_command,         script_patrol_alert_at_hero,         takes<>},
        {133, chase_start_command,                  script_chase_start,                  takes<object>},
        {134, chase_check_arrival_command,          script_chase_check_arrival,          takes<object>},
        {181, character_allow_idling_command,       script_character_allow_idling,       takes<object, number>},
        {182, character_set_running_command,        script_character_set_running,        takes<object, number>},
        {204, character_walk_on_command,            script_character_walk_on,            takes<object>},
        {216, character_hold_command,               script_character_hold,               takes<object, number>},
        {220, platforms_reset_command,                 script_platforms_reset,                 takes<>},
        {243, creature_release_command,             script_creature_release,             takes<object>},
        {262, slot_object_reset_command,            script_slot_object_reset,            takes<>},
        {269, sounding_object_start_command,        script_sounding_object_start,        takes<object>},
        {341, timed_move_start_command,             script_timed_move_start,             takes<object, number>},

        // The hero and what he can use
        {200, hero_knock_down_command,              script_hero_knock_down,              takes<>},
        {209, hero_hold_command,                    script_hero_hold,                    takes<>},
        {210, hero_resume_command,                  script_hero_resume,                  takes<>},
        {212, foothold_add_command,              script_foothold_add,              takes<text, text, text>},
        {214, scenery_switch_add_command,           script_scenery_switch_add,           takes<text, text, text>},
        {218, object_glance_start_command,          script_object_glance_start,          takes<object, object, text>},
        {219, object_glance_set_mode_3_command,     script_object_glance_set_mode_3,     takes<object>},
        {221, item_name_list_add_command,           script_item_name_list_add,           takes<text>},
        {232, object_timed_motion_add_command,      script_object_timed_motion_add,      takes<object>},
        {233, box_list_add_command,                 script_box_list_add,                 takes<volume>},
        {251, followed_object_stop_command,         script_followed_object_stop,         takes<object>},
        {310, object_status_wait_command,           script_object_status_wait,           takes<object>},
        {339, hero_cast_knock_back_command,            script_hero_cast_knock_back,            takes<>},
        {343, hero_loop_animation_command,        script_hero_loop_animation,        takes<>},
        {356, followed_object_restart_command,      script_followed_object_restart,      takes<object>},
        {359, room_objects_notify_command,          script_room_objects_notify,          takes<volume>},

        // Places that only the hero uses
        {112, slider_add_lit_command,          script_slider_add_lit,          takes<text, text, text>},
        {188, ride_course_add_command,              script_ride_course_add,              takes<text>},
        {189, search_place_add_filled_command,         script_search_place_add_filled,         takes<text, object>},
        {190, search_place_add_command,              script_search_place_add,              takes<text>},
        {211, slider_add_command,              script_slider_add,              takes<text>},

        // Items, cards, tasks and counters
        {141, item_get_owned_command,               script_item_get_owned,               takes<number, number>},
        {142, item_take_command,                    script_item_take,                    takes<number>},
        {143, item_collect_command,                 script_item_collect,                 takes<number>},                          // "CollectInventoryItem"
        {183, collectibles_state_enter_command,     script_collectibles_state_enter,     takes<>},
        {184, award_page_open_command,              script_award_page_open,              takes<number, number>},
        {185, award_page_close_command,             script_award_page_close,             takes<>},
        {186, task_add_command,                     script_task_add,                     takes<number, text>},                    // "AddTask"
        {187, task_complete_command,                script_task_complete,                takes<number>},                          // "SetTaskComplete"
        {193, counter_add_command,                  script_counter_add,                  takes<number, number>},
        {194, counter_subtract_command,             script_counter_subtract,             takes<number, number>},
        {195, counter_show_change_command,          script_counter_show_change,          takes<number>},
        {196, counter_mark_changed_command,         script_counter_mark_changed,         takes<number>},
        {203, card_collect_command,                 script_card_collect,                 takes<number>},                          // "CollectWizardCard"
        {230, award_page_step_command,              script_award_page_step,              takes<number>},
        {271, beans_get_enough_command,             script_beans_get_enough,             takes<number, number>},
        {286, counter_get_command,                  script_counter_get,                  takes<number, number>},
        {288, counter_reward_command,               script_counter_reward,               takes<number, number>},
        {294, game_get_resumed_command,             script_game_get_resumed,             takes<number>},
        {318, tracked_id_get_command,               script_tracked_id_get,               takes<number, number>},
        {353, card_pack_collect_command,            script_card_pack_collect,            takes<number, number, number, number, number>},  // "CollectWizardCardPack"

        // Saved progress and the collectibles screen
        {236, tasks_retire_command,                 script_tasks_retire,                 takes<>},
        {238, task_panel_show_command,              script_task_panel_show,              takes<>},
        {259, collectibles_screen_open_command,     script_collectibles_screen_open,     takes<>},
        {274, spells_give_starting_command,         script_spells_give_starting,         takes<>},
        {293, inventory_remove_command,             script_inventory_remove,             takes<number>},
        {295, save_point_set_command,               script_save_point_set,               takes<number>},
        {296, save_point_get_command,               script_save_point_get,               takes<number>},
        {312, tracked_id_add_command,               script_tracked_id_add,               takes<number>},
        {313, tracked_id_set_command,               script_tracked_id_set,               takes<number, number>},
        {322, caption_page_open_command,            script_caption_page_open,            takes<number>},
        {325, card_present_command,                 script_card_present,                 takes<number>},
        {326, collectibles_extend_pages_command,    script_collectibles_extend_pages,    takes<>},
        {354, level_value_get_command,              script_level_value_get,              takes<number>},
        {368, card_get_owned_command,               script_card_get_owned,               takes<number, number>},

        // Health, captions, target selection and purchases
        {253, focus_set_height_test_command,        script_focus_set_height_test,        takes<number>},
        {254, focus_set_height_factor_command,      script_focus_set_height_factor,      takes<number>},
        {256, icon_meter_start_command,             script_icon_meter_start,             takes<object>},
        {264, quest_item_find_command,              script_quest_item_find,              takes<number>},
        {267, item_buy_command,                     script_item_buy,                     takes<number, number>},
        {278, focus_set_sight_test_command,         script_focus_set_sight_test,         takes<number>},
        {281, counter_run_get_command,              script_counter_run_get,              takes<number>},
        {282, counter_run_start_command,            script_counter_run_start,            takes<number>},
        {283, counter_run_end_command,              script_counter_run_end,              takes<number>},
        {292, progress_word_set_command,            script_progress_word_set,            takes<number, number>},
        {297, health_hud_show_command,              script_health_hud_show,              takes<number>},
        {333, focus_set_quick_rebuild_command,      script_focus_set_quick_rebuild,      takes<number>},
        {361, caption_set_speed_command,            script_caption_set_speed,            takes<number>},
        {362, caption_set_hold_command,             script_caption_set_hold,             takes<number>},
        {364, caption_set_speed_language_command,   script_caption_set_speed_language,   takes<number, number>},
        {366, caption_set_hold_language_command,    script_caption_set_hold_language,    takes<number, number>},

        // The following camera
        {205, camera_side_start_command,            script_camera_side_start,            takes<volume, number, number>},
        {206, camera_side_end_command,              script_camera_side_end,              takes<>},
        {207, camera_side_start_room_command,       script_camera_side_start_room,       takes<>},
        {208, camera_side_stop_command,             script_camera_side_end,              takes<>},
        {229, camera_set_zoom_command,              script_camera_set_zoom,              takes<number, number>},
        {231, camera_set_profile_command,           script_camera_set_profile,           takes<number>},
        {239, camera_row_enable_command,            script_camera_row_enable,            takes<path, number>},
        {240, camera_row_set_target_command,        script_camera_row_set_target,        takes<path, object, number, number>},
        {241, camera_row_set_radius_command,        script_camera_row_set_radius,        takes<path, number, number>},
        {246, camera_set_focus_trail_command,       script_camera_set_focus_trail,       takes<number>},
        {257, camera_set_trail_command,             script_camera_set_trail,             takes<number>},
        {258, camera_reset_trails_command,          script_camera_reset_trails,          takes<>},
        {275, camera_set_freeze_command,            script_camera_set_freeze,            takes<number>},
        {291, camera_set_follow_target_command,     script_camera_set_follow_target,     takes<number>},
        {301, camera_show_board_command,            script_camera_show_board,            takes<>},
        {305, camera_look_override_command,         script_camera_look_override,         takes<volume, number, number>},
        {323, camera_row_set_keep_distance_command, script_camera_row_set_keep_distance, takes<path, number>},
        {324, camera_row_set_minimum_command,       script_camera_row_set_minimum,       takes<path, number>},
        {327, camera_set_field_of_view_command,     script_camera_set_field_of_view,     takes<number>},
        {347, camera_goal_switch_command,           script_camera_goal_switch,           takes<number>},
        {348, camera_goal_set_command,              script_camera_goal_set,              takes<object, number, number>},
        {349, camera_set_focus_timing_command,      script_camera_set_focus_timing,      takes<number>},

        // Timed camera shots
        { 21, camera_shot_add_command,              script_camera_shot_add,              takes<path, object, number>},
        { 22, camera_shot_append_command,           script_camera_shot_add,              takes<path, object, number>},
        { 23, camera_shots_end_command,             script_camera_shots_end,             takes<>},
        { 24, camera_shots_wait_command,            script_camera_shots_wait,            takes<>},
        { 25, bean_counter_show_command,            script_bean_counter_show,            takes<number>},
        { 35, camera_shot_set_target_command,       script_camera_shot_set_target,       takes<object, number>},
        { 36, camera_shot_set_zoom_command,         script_camera_shot_set_zoom,         takes<number, number, number>},

        // The flight
        {144, flight_start_command,                 script_flight_start,                 takes<object, number>},
        {145, flight_end_command,                   script_flight_end,                   takes<object, number>},
        {146, flight_align_to_hero_command,         script_flight_align_to_hero,         takes<object>},
        {147, flight_get_value_147_command,         script_flight_get_value_147,         takes<number>},
        {148, flight_get_score_command,             script_flight_get_score,             takes<number>},
        {149, flight_ignore_value_command,          script_flight_ignore_value,          takes<object, number>},
        {150, flight_disable_boost_command,         script_flight_disable_boost,         takes<object, number>},
        {151, chase_course_set_up_command,       script_flight_course_4_set_up,       takes<number>},
        {152, flight_gates_show_command,            script_flight_gates_show,            takes<number>},
        {153, flight_hoop_course_start_command,     script_flight_hoop_course_start,     takes<text>},
        {154, guided_course_set_up_command,       script_flight_course_1_set_up,       takes<>},
        {155, gate_course_set_up_command,       script_flight_course_2_set_up,       takes<>},
        {156, flight_course_tear_down_command,      script_flight_course_tear_down,      takes<>},
        {157, swarm_course_set_up_command,       script_flight_course_3_set_up,       takes<text, text>},
        {158, flight_course_end_command,            script_flight_course_tear_down,      takes<>},
        {159, flight_set_guide_ranges_command,      script_flight_set_guide_ranges,      takes<number, number, number, number>},
        {160, flight_set_swarm_speeds_command,      script_flight_set_swarm_speeds,      takes<number, number, number, number>},
        {161, flight_set_speeds_command,            script_flight_set_speeds,            takes<number, number, number, number>},
        {162, flight_set_hoop_scale_command,        script_flight_set_hoop_scale,        takes<number>},
        {163, flight_set_free_flight_command,       script_flight_set_free_flight,       takes<>},
        {164, flight_restart_command,               script_flight_restart,               takes<number>},
        {165, flight_set_parameter_165_command,     script_flight_set_parameter_165,     takes<number>},
        {166, flight_set_parameter_166_command,     script_flight_set_parameter_166,     takes<number>},
        {167, flight_set_parameter_167_command,     script_flight_set_parameter_167,     takes<number>},
        {168, flight_set_parameter_168_command,     script_flight_set_parameter_168,     takes<number>},
        {169, flight_set_bonus_hits_command,        script_flight_set_bonus_hits,        takes<number>},
        {170, flight_course_append_command,         script_flight_course_append,         takes<number>},
        {171, flight_set_difficulty_command,        script_flight_set_difficulty,        takes<number>},
        {172, flight_set_panel_time_command,        script_flight_set_panel_time,        takes<number, number>},
        {173, flight_effect_end_command,            script_flight_effect_end,            takes<>},
        {174, flight_reset_defaults_command,        script_flight_reset_defaults,        takes<>},
        {175, flight_effect_stop_command,           script_flight_effect_end,            takes<>},
        {176, flight_set_mode_speed_command,        script_flight_set_mode_speed,        takes<number>},
        {177, flight_course_place_objects_command,  script_flight_course_place_objects,  takes<>},
        {178, flight_set_yaw_limits_command,        script_flight_set_yaw_limits,        takes<number, number>},
        {179, flight_set_pitch_limits_command,      script_flight_set_pitch_limits,      takes<number, number, number, number>},

        // Commands that have lost their effect
        { 34, ignored_34_command,                   script_do_nothing,                   takes<volume, number, text>},
        { 53, ignored_53_command,                   script_do_nothing,                   takes<object, path, number, number>},
        { 56, ignored_56_command,                   script_do_nothing,                   takes<number, number, number, number, number>},
        { 57, ignored_57_command,                   script_do_nothing,                   takes<text>},
        { 61, ignored_61_command,                   script_do_nothing,                   takes<object>},
        { 69, ignored_69_command,                   script_do_nothing,                   takes<text>},
        { 86, ignored_86_command,                   script_do_nothing,                   takes<object>},
        { 92, ignored_92_command,                   script_do_nothing,                   takes<>},
        {198, ignored_198_command,                  script_do_nothing,                   takes<object, number>},
        {199, ignored_199_command,                  script_do_nothing,                   takes<>},
        {255, ignored_255_command,                  script_do_nothing,                   takes<object, number>},
    };
    // clang-format on
    return list;
}

/// Whether code that asks for one type of argument can work with another one. Each argument names an object.
bool can_take(ScriptValueType asked, ScriptValueType given) {
    const bool begins_with_name = given == script || given == path || given == volume;
    switch (asked) {
        case object:
            return true;
        case ScriptValueTypes::text:
            return given == asked || given == object || begins_with_name;  // an object brings an empty text
        case path:
        case volume:
            return given == asked || given == object;  // which means none
        case script:
        case event_binding:
            return given == asked;
        default:
            return given != event_binding && !begins_with_name;  // anything but a record may stand for a number
    }
}

/// Takes its code from a command that the command file describes in another way.
void check_description(const Command& command, ScriptCommandDesc& description) {
    for (u32 i = 0; i < command.asked_types.size(); ++i) {
        const ScriptValueType asked = command.asked_types[i];
        const bool fits = i < description.argument_count ? can_take(asked, description.argument_types[i])
                                                         : asked != script && asked != event_binding;
        if (!fits) {
            std::fprintf(stderr, "[SCRIPT] %s does nothing: the command file tells another type of argument %u\n",
                         description.name, i + 1);
            description.handler = nullptr;
            return;
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_0004D6D0, script_command_bind_all);
void script_command_bind_all() {
    std::vector<const Command*> in_order(commands().size());
    for (const Command& command : commands()) {
        in_order.at(command.number) = &command;
    }
    // The code of blocks and of starting scripts asks for the places of these.
    const Ptr<u32> indices[] = {condition_index,   block_else_index, block_end_index,
                                assign_index,      calculate_index,  script_start_and_wait_index,
                                script_start_index};
    for (const Command* command : in_order) {
        const s32 index = script_command_bind(command->name, command->handler);
        if (index >= 0) {
            check_description(*command, (*script_commands)[index]);
        }
        if (command->number < std::size(indices)) {
            *indices[command->number] = static_cast<u32>(index);
        }
    }
}

void script_command_list(const std::function<void(Ptr<char>, const std::vector<ScriptValueType>&)>& receive) {
    for (const Command& command : commands()) {
        receive(command.name, command.argument_types);
    }
}

}  // namespace title
