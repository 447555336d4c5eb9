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
    // Command 238; also the event type that the panel raises.
    constexpr Text task_panel_show_command{0x20256C, "TaskPanel"};
    // clang-format off
    static const std::vector<Command> list = {
        // Blocks, values and other scripts
        {  0, condition_command,                         script_condition_test,               takes<number, text, number>},
        {  1, block_else_command,                        script_condition_else,               takes<>},
        {  2, block_end_command,                         script_do_nothing,                   takes<>},
        {  3, assign_command,                            script_value_assign,                 takes<number, number>},
        {  4, calculate_command,                         script_value_calculate,              takes<number, number, text, number>},
        {  5, script_start_and_wait_command,             script_program_start,                takes<script>},
        {  6, script_start_command,                      script_program_start,                takes<script>},
        { 63, Text{0x203064, "SetConstant"},             script_value_set_constant,           takes<number>},
        { 70, Text{0x202FFC, "ValueClear"},              script_value_clear,                  takes<text, number>},
        { 80, Text{0x202F80, "End"},                     script_program_end,                  takes<>},
        {272, Text{0x2022E4, "CollectiblesScreen"},      script_collectibles_screen_wait,     takes<>},
        {360, Text{0x201C6C, "ItemNotice"},              script_item_notice_wait,             takes<>},

        // Waiting, chance, offered actions and events
        { 19, Text{0x203308, "BindingSwitch"},           script_event_binding_switch,         takes<event_binding, number>},
        { 26, Text{0x203294, "Random"},                  script_random_get_fraction,          takes<number, number>},
        { 27, Text{0x203284, "RandomGetIndex"},          script_random_get_index,             takes<number, number>},
        { 28, Text{0x20327C, "Wait"},                    script_seconds_wait,                 takes<number>},
        { 81, Text{0x202F6C, "ContextActionSet"},        script_context_action_set,           takes<number>},
        { 82, Text{0x202F60, "Unlock"},                  script_context_action_unlock,        takes<>},

        // Speech, captions and notes for developers
        {  7, debug_text_command,                        script_debug_text_show,              takes<text>},
        {  8, speech_play_command,                       script_speech_play,                  takes<object, text>},                            // "PlaySpeech"
        {  9, Text{0x2033B8, "Subtitle"},                script_subtitle_show,                takes<text>},                                    // "Subtitle"
        { 10, Text{0x2033A8, "FadeOutSpeech"},           script_speech_fade_out,              takes<>},                                        // "FadeOutSpeech"
        { 11, speech_wait_command,                       script_speech_wait,                  takes<>},                                        // "WaitForSpeech"
        { 12, Text{0x203388, "GetRunning"},              script_speech_get_running,           takes<number>},
        {304, Text{0x202088, "DebugNumber"},             script_debug_number_show,            takes<number>},

        // Levels, cutscenes and fades of the screen
        { 42, Text{0x2031A8, "LevelChange"},             script_level_change,                 takes<text>},
        {201, cutscene_start_command,                    script_cutscene_start,               takes<text, text>},                              // "StartCutScene"
        {202, Text{0x202794, "CutsceneIgnore"},          script_cutscene_ignore,              takes<>},
        {284, cutscene_wait_end_command,                 script_cutscene_wait_end,            takes<>},
        {298, level_change_to_saved_command,             script_level_change_to_saved,        takes<>},
        {302, Text{0x2020B4, "ViewFadeSwitch"},          script_view_fade_switch,             takes<number>},
        {308, staged_sequence_run_command,               script_staged_sequence_run,          takes<>},
        {314, Text{0x201FC0, "FadeIn"},                  script_screen_fade_in,               takes<number>},
        {315, Text{0x201FB8, "FadeOut"},                 script_screen_fade_out,              takes<number>},
        {320, Text{0x201F54, "LevelContent"},            script_level_content_load,           takes<text, text>},
        {321, level_content_unload_command,              script_level_content_unload,         takes<text>},
        {350, Text{0x201D14, "SelectWithProps"},         script_cutscene_select_with_props,   takes<text>},
        {351, Text{0x201D04, "CutsceneSelect"},          script_cutscene_select,              takes<text>},

        // Rooms, doors and navigation grids
        { 58, Text{0x2030A8, "NavGridLoad"},             script_nav_grid_load,                takes<text>},
        { 62, Text{0x203070, "GridAddObstacle"},         script_nav_grid_add_obstacle,        takes<text, object, number>},
        { 71, room_activate_command,                     script_room_activate,                takes<text>},
        { 72, Text{0x202FE4, "Deactivate"},              script_room_deactivate,              takes<text>},
        { 73, Text{0x202FD8, "RoomsOff"},                script_rooms_deactivate_all,         takes<>},
        { 74, Text{0x202FC8, "RoomWaitReady"},           script_room_wait_ready,              takes<text>},
        { 84, object_move_to_room_command,               script_object_move_to_room,          takes<object, text>},
        {125, Text{0x202C70, "LockDoor"},                script_door_lock,                    takes<text, text, number>},                      // "LockDoor"
        {126, Text{0x202C64, "DoorOpen"},                script_door_open,                    takes<text, text, number>},
        {127, Text{0x202C58, "DoorClose"},               script_door_close,                   takes<text, text>},

        // Volumes, lent objects, the board puzzle and other staged scenes
        {215, Text{0x2026B4, "ScenerySwitchRequest"},    script_scenery_switch_request,       takes<text, number>},
        {228, Text{0x2025FC, "NavGridAddBox"},           script_nav_grid_add_box,             takes<volume, volume>},
        {234, Text{0x2025A8, "SetObject"},               script_room_set_object,              takes<text>},
        {273, Text{0x2022CC, "LevelVariantApply"},       script_duel_scenery_change,          takes<>},
        {276, Text{0x202290, "NamedPartsRegister"},      script_hero_veil_put_on,             takes<>},
        {277, Text{0x20227C, "PartsUnregister"},         script_hero_veil_take_off,           takes<>},
        {279, Text{0x20224C, "BoardReset"},              script_board_reset,                  takes<>},
        {280, Text{0x202238, "BoardLayOut"},             script_board_lay_out,                takes<>},
        {285, Text{0x2021DC, "ObjectLendToRoom"},        script_object_lend_to_room,          takes<object, text>},
        {287, object_set_shown_command,                  script_object_set_shown,             takes<object, number>},
        {289, object_set_focusable_command,              script_object_set_focusable,         takes<object, number>},
        {299, Text{0x2020E0, "BoardMarkSquare"},         script_board_mark_square,            takes<number, number, number>},
        {300, Text{0x2020D4, "BoardSeat"},               script_board_seat_hero,              takes<>},
        {316, Text{0x201FA4, "ZoneEffectsAdd"},          script_aura_add,                     takes<object>},
        {317, Text{0x201F94, "EffectsRemove"},           script_aura_remove,                  takes<object>},
        {319, sound_fade_start_command,                  script_sound_fade_start,             takes<object, number>},
        {331, Text{0x201E80, "ObjectFile"},              script_object_file_under_room,       takes<object, text>},
        {336, Text{0x201E24, "SlotObject"},              script_beam_opponent_renew_parts,    takes<>},
        {337, Text{0x201E10, "TimedSoundsStart"},        script_timed_sounds_start,           takes<object>},
        {342, handover_wait_command,                     script_card_handover_wait,           takes<>},
        {346, borrowed_objects_run_command,              script_borrowed_objects_run,         takes<object, object, object>},
        {365, Text{0x201C08, "RoomVolumeAdd"},           script_room_volume_add,              takes<volume, text>},
        {367, door_wait_open_command,                    script_door_wait_open,               takes<text, text>},
        {369, Text{0x201BB0, "RoomVolumeEnable"},        script_room_volume_enable,           takes<volume, number>},

        // Objects: on and off, sounds, change of room
        { 20, emitter_start_command,                     script_level_effect_start,           takes<object>},
        { 29, Text{0x203270, "SetUpdating"},             script_object_set_updating,          takes<object, number>},
        { 30, Text{0x203260, "ObjectSwitch"},            script_object_switch,                takes<object, number>},
        { 31, object_sound_start_command,                script_object_sound_start,           takes<object, number>},
        { 32, Text{0x203248, "SoundStop"},               script_object_sound_stop,            takes<object>},
        { 38, Text{0x2031E0, "ObjectHandOver"},          script_object_hand_over,             takes<object, object>},
        { 39, Text{0x2031D0, "RoomGetActive"},           script_room_get_active,              takes<text, number>},
        {102, Text{0x202E18, "ObjectDismiss"},           script_object_dismiss,               takes<object>},
        {303, Text{0x2020A0, "ObjectSwitchFaded"},       script_object_switch_faded,          takes<object, number>},

        // Objects: place
        {260, Text{0x2023B0, "RoomItemsBind"},           script_room_items_bind,              takes<object, text>},
        {261, Text{0x20239C, "RoomItemsPair"},           script_room_items_pair,              takes<text, text>},
        {290, random_get_between_command,                script_random_get_between,           takes<number, number, number>},
        {357, Text{0x201C94, "FramePlace"},              script_frame_place,                  takes<text, number, number, number, number, number, number>},

        // Objects: motion
        { 54, Text{0x2030E8, "MotionSetOffset"},         script_motion_set_offset,            takes<text, number, number, number, number>},
        { 55, Text{0x2030D8, "MotionSetTurn"},           script_motion_set_turn,              takes<text, number, number, number, number>},
        {311, Text{0x201FF8, "MotionSetObject"},         script_motion_set_object_offset,     takes<text, number, number, number, number>},
        {355, Text{0x201CB8, "MotionRemove"},            script_motion_remove,                takes<text>},

        // Objects: hanging on others
        { 17, Text{0x203328, "PlaceAtNode"},             script_object_place_at_node,         takes<object, object, text>},
        { 18, Text{0x203318, "ObjectAttachTo"},          script_object_attach_to_node,        takes<object, object, text>},
        { 33, subframe_show_command,                     script_subframe_show,                takes<object, text, number>},
        { 88, Text{0x202EF4, "SubframeAttachToNode"},    script_subframe_attach_to_node,      takes<object, text, text>},

        // Objects: animations
        { 13, Text{0x203378, "AnimationSwap"},           script_animation_swap_play_once,     takes<object, three_floats, number>},
        { 14, Text{0x203364, "AnimationSwapPlay2"},      script_animation_swap_play_loop,     takes<object, three_floats, number>},
        { 15, Text{0x203350, "AnimationNamedPlay1"},     script_animation_named_play_once,    takes<object, text, number, number>},
        { 16, Text{0x203334, "AnimationNamedPlay2"},     script_animation_named_play_loop,    takes<object, text, number, number>},
        { 37, Text{0x2031F0, "AnimationWait"},           script_animation_wait,               takes<object>},
        {192, Text{0x203378, "AnimationSwap"},           script_animation_swap_play_once,     takes<object, three_floats, number>},

        // Objects: models
        { 65, Text{0x203048, "ObjectIgnoreValue"},       script_object_ignore_value,          takes<object, number>},
        { 78, Text{0x202F94, "ModelSetLightMask"},       script_model_set_light_mask,         takes<object, number>},
        { 79, Text{0x202F88, "Resources"},               script_object_resources_wait,        takes<object>},
        {101, prop_hand_over_command,                    script_prop_hand_over,               takes<object>},
        {115, Text{0x202D1C, "ModelLoad"},               script_model_load,                   takes<object, text>},
        {116, Text{0x202D10, "ModelFree"},               script_model_release,                takes<object, text>},

        // Objects: shadows
        { 40, shadow_add_command,                        script_shadow_add,                   takes<object, object, text>},
        { 41, Text{0x2031B4, "ShadowRemove"},            script_shadow_remove,                takes<object, object, text>},
        { 66, Text{0x203030, "ShadowConfigure"},         script_shadow_configure,             takes<object, number, number, number>},

        // Objects: sprites and lights
        {197, Text{0x2027E4, "NamedLightGet"},           script_named_light_get,              takes<text, number>},
        {217, Text{0x202694, "AnimationEnd"},            script_subframe_animation_end,       takes<text, number>},
        {242, Text{0x20251C, "EffectPartStart"},         script_effect_part_start,            takes<object>},
        {245, Text{0x2024E0, "SpritesSetSpeed"},         script_sprites_set_speed,            takes<number>},
        {247, Text{0x2024C0, "SpriteHide"},              script_sprite_hide,                  takes<object>},
        {248, Text{0x2024AC, "SpriteShow"},              script_sprite_show,                  takes<object>},
        {249, Text{0x202494, "SpriteLightAdd"},          script_sprite_light_add,             takes<object>},
        {250, Text{0x202478, "SpriteLightRemove"},       script_sprite_light_remove,          takes<object>},
        {328, Text{0x201EB8, "ObjectLightStart"},        script_object_light_start,           takes<object>},
        {329, Text{0x201EA0, "ObjectLightStartOn"},      script_object_light_start_on,        takes<object>},
        {330, Text{0x201E8C, "ObjectLightRelease"},      script_object_light_release,         takes<object>},
        {338, Text{0x201DF8, "SceneLightAdd"},           script_scene_light_add,              takes<object>},
        {344, Text{0x201D90, "LightPresetSelect"},       script_light_preset_select,          takes<object, number>},
        {352, Text{0x201CF0, "AnimatedCharacter"},       script_animated_character_queue,     takes<number, number>},

        // Effects and particles
        { 75, emitter_prerun_command,                    script_emitter_prerun,               takes<object, number>},
        { 76, emitter_stop_command,                      script_emitter_stop,                 takes<object>},
        { 77, emitter_start_command,                     script_emitter_start,                takes<object>},
        {136, effect_start_command,                      script_effect_start,                 takes<object, number>},
        {137, Text{0x202B90, "EffectSend2"},             script_effect_hold,                  takes<object, number>},
        {138, Text{0x202B78, "EffectSend3"},             script_effect_burst,                 takes<object, number>},
        {139, Text{0x202B64, "EffectSend4"},             script_effect_stop,                  takes<object, number>},
        {140, Text{0x202B50, "EffectFireAtHero"},        script_effect_fire_at_hero,          takes<object>},
        {306, Text{0x20205C, "EffectFireAtObject"},      script_effect_fire_at_object,        takes<object, object>},
        {307, Text{0x20203C, "EffectFireAtPoint"},       script_effect_fire_at_point,         takes<object, object, object>},

        // Shaking, vibration, footsteps and named lights
        { 59, Text{0x203098, "ShadowSetVector"},         script_shadow_set_vector,            takes<number, number, number>},
        { 64, Text{0x20305C, "Vibrate"},                 script_pad_vibrate,                  takes<number, number, number>},
        { 67, Text{0x203020, "ShadowsRefresh"},          script_shadows_refresh,              takes<object>},
        { 68, camera_shake_command,                      script_camera_shake,                 takes<number, number>},
        { 85, Text{0x202F2C, "FollowCameraPlace"},       script_follow_camera_place,          takes<>},
        { 95, Text{0x202E8C, "Footstep"},                script_footstep_play,                takes<>},
        { 96, ledge_set_test_command,                    script_ledge_set_test,               takes<number>},
        {111, Text{0x202D58, "NamedLightAdd"},           script_named_light_add,              takes<text, number, number>},
        {113, Text{0x202D34, "LightSwitch"},             script_named_light_switch,           takes<text, number>},
        {237, Text{0x202578, "FollowCameraSnap"},        script_follow_camera_snap,           takes<>},

        // Music
        {222, Text{0x20264C, "MusicAddStream"},          script_music_add_stream,             takes<text>},
        {223, Text{0x20263C, "MusicAddSample"},          script_music_add_sample,             takes<text>},
        {224, Text{0x202630, "MusicSwitch"},             script_music_switch,                 takes<text, number>},
        {225, Text{0x202624, "MusicVia"},                script_music_switch_through,         takes<text, text, number>},
        {226, Text{0x202618, "MusicPlay"},               script_music_play_once,              takes<text, number>},
        {227, Text{0x20260C, "MusicStop"},               script_music_stop,                   takes<number>},
        {334, Text{0x201E40, "MusicCueSwitch"},          script_music_cue_switch,             takes<text, number>},
        {335, Text{0x201E30, "MusicCueSet"},             script_music_cue_set,                takes<text, text, text, number, number, number>},
        {345, Text{0x201D80, "CuesSuspend"},             script_music_cues_suspend,           takes<number>},
        {358, music_cue_set_levels_command,              script_music_cue_set_levels,         takes<text, number, number, number, number, number>},

        // Behaviour states of characters, creatures and objects
        { 43, behaviour_state_5_command,                 script_behaviour_state_5,            takes<object>},
        { 44, Text{0x203190, "State6"},                  script_behaviour_state_6,            takes<object>},
        { 45, Text{0x20317C, "Stroll"},                  script_behaviour_state_7,            takes<object, path>},
        { 46, Text{0x203170, "State8"},                  script_behaviour_state_8,            takes<object, volume, number>},
        { 47, Text{0x203160, "State9"},                  script_behaviour_state_9,            takes<object, volume, number>},
        { 48, Text{0x203150, "State10"},                 script_behaviour_state_10,           takes<object, path, volume, number>},
        { 49, Text{0x20313C, "State11"},                 script_behaviour_state_11,           takes<object, path, volume, number>},
        { 50, Text{0x20312C, "State12"},                 script_behaviour_state_12,           takes<object, volume>},
        { 51, Text{0x203118, "State13"},                 script_behaviour_state_13,           takes<object, volume>},
        { 52, Text{0x203108, "State14"},                 script_behaviour_state_14,           takes<object, path>},
        { 60, behaviour_state_18_command,                script_behaviour_state_18,           takes<object, path, number, number>},
        { 83, Text{0x202F54, "State27"},                 script_behaviour_state_27,           takes<object, volume, number>},
        { 87, Text{0x202F0C, "State25"},                 script_behaviour_state_25,           takes<object, volume, number>},
        { 89, Text{0x202EE8, "State28"},                 script_behaviour_state_28,           takes<object>},
        { 90, Text{0x202ED4, "State29"},                 script_behaviour_state_29,           takes<object>},
        { 91, Text{0x202EC4, "State30"},                 script_behaviour_state_30,           takes<object>},
        { 93, Text{0x202EA8, "State31"},                 script_behaviour_state_31,           takes<object, volume, number>},
        { 94, Text{0x202E98, "State32"},                 script_behaviour_state_32,           takes<object, path>},
        { 97, Text{0x202E6C, "State54"},                 script_behaviour_state_54,           takes<object, volume, number>},
        { 99, Text{0x202E4C, "State43Face"},             script_behaviour_state_43_facing,    takes<object, volume, number, object, object>},
        {100, Text{0x202E38, "State43Place"},            script_behaviour_state_43_position,  takes<object, volume, number, object, object>},
        {104, Text{0x202DF0, "State44"},                 script_behaviour_state_44,           takes<object>},
        {105, Text{0x202DDC, "State46"},                 script_behaviour_state_46,           takes<object>},
        {106, Text{0x202DC8, "State50"},                 script_behaviour_state_50,           takes<object>},
        {107, Text{0x202DB0, "State47"},                 script_behaviour_state_47,           takes<object, number>},
        {108, Text{0x202DA0, "State52"},                 script_behaviour_state_52,           takes<object, number>},
        {114, behaviour_state_34_command,                script_behaviour_state_34,           takes<object, volume, path>},
        {117, Text{0x202D00, "State35"},                 script_behaviour_state_35,           takes<object, volume, path>},
        {118, Text{0x202CF4, "State56"},                 script_behaviour_state_56,           takes<object, volume, path>},
        {119, Text{0x202CE8, "State36"},                 script_behaviour_state_36,           takes<object, volume, number, number>},
        {128, Text{0x202C4C, "Patrol"},                  script_behaviour_state_38,           takes<object, volume, path>},
        {135, Text{0x202BB8, "State40"},                 script_behaviour_state_40,           takes<object, number>},
        {180, Text{0x2028E8, "State39"},                 script_behaviour_state_39,           takes<object, path>},
        {191, Text{0x202844, "State41"},                 script_behaviour_state_41,           takes<object>},
        {213, Text{0x2026E0, "State42"},                 script_behaviour_state_42,           takes<object, path>},
        {235, Text{0x20259C, "State48"},                 script_behaviour_state_48,           takes<object, number, number, number, number, number>},
        {244, Text{0x202500, "State51"},                 script_behaviour_state_51,           takes<object, volume, number>},
        {252, Text{0x202458, "State53"},                 script_behaviour_state_53,           takes<object>},
        {263, Text{0x202378, "State60"},                 script_behaviour_state_60,           takes<object, volume, object, object>},
        {265, Text{0x202358, "State58"},                 script_behaviour_state_58,           takes<object, path>},
        {266, Text{0x202344, "State59"},                 script_behaviour_state_59,           takes<object, path>},
        {268, Text{0x202320, "State61"},                 script_behaviour_state_61,           takes<object>},
        {270, Text{0x202304, "Rest"},                    script_behaviour_state_0,            takes<object>},
        {309, Text{0x20201C, "State64"},                 script_behaviour_state_64,           takes<object, object, number>},
        {332, Text{0x201E70, "State65"},                 script_behaviour_state_65,           takes<object, path>},
        {340, Text{0x201DD8, "State66"},                 script_behaviour_state_66,           takes<object, path, number>},
        {363, behaviour_state_63_command,                script_behaviour_state_63,           takes<object>},

        // Characters and creatures
        { 98, Text{0x202E58, "ObjectSetFlag228"},        script_actor_set_state_flag,         takes<object, number>},
        {103, Text{0x202E00, "CharacterAddCandidate"},   script_character_add_candidate,      takes<object, object>},
        {109, Text{0x202D8C, "EncounterSetState16"},     script_encounter_end,                takes<object>},
        {110, Text{0x202D6C, "EncounterSetPartner"},     script_encounter_set_partner,        takes<object, object>},
        {120, Text{0x202CD4, "PathStop"},                script_character_set_path_stop,      takes<object, number>},
        {121, Text{0x202CBC, "CharacterPlaceFacing"},    script_character_place_facing_hero,  takes<object, number>},
        {122, character_place_on_path_command,           script_character_place_on_path,      takes<object, number>},
        {123, Text{0x202C8C, "CharacterGo"},             script_character_go,                 takes<object>},
        {124, Text{0x202C7C, "CreatureReact"},           script_creature_react,               takes<object, number>},
        {129, Text{0x202C3C, "PatrolStart"},             script_patrol_start,                 takes<object>},
        {130, Text{0x202C28, "PatrolSetFacing"},         script_patrol_set_facing,            takes<object, four_words>},
        {131, Text{0x202C14, "PatrolCheckArrival"},      script_patrol_check_arrival,         takes<object>},
        {132, Text{0x202BF8, "PatrolAlertAtHero"},       script_patrol_alert_at_hero,         takes<>},
        {133, Text{0x202BE4, "ChaseStart"},              script_chase_start,                  takes<object>},
        {134, Text{0x202BCC, "ChaseCheckArrival"},       script_chase_check_arrival,          takes<object>},
        {181, Text{0x2028D8, "CharacterAllow"},          script_character_allow_idling,       takes<object, number>},
        {182, Text{0x2028CC, "SetRunning"},              script_character_set_running,        takes<object, number>},
        {204, Text{0x202768, "CharacterWalkOn"},         script_character_walk_on,            takes<object>},
        {216, Text{0x2026A4, "CharacterHold"},           script_character_hold,               takes<object, number>},
        {220, Text{0x20266C, "MoversReset"},             script_platforms_reset,              takes<>},
        {243, Text{0x202510, "Creature"},                script_creature_release,             takes<object>},
        {262, Text{0x202388, "SlotObjectReset"},         script_slot_object_reset,            takes<>},
        {269, Text{0x202310, "SoundingObject"},          script_sounding_object_start,        takes<object>},
        {341, Text{0x201DCC, "TimedMove"},               script_timed_move_start,             takes<object, number>},

        // The hero and what he can use
        {200, Text{0x2027B4, "HeroKnockDown"},           script_hero_knock_down,              takes<>},
        {209, Text{0x20271C, "HeroHold"},                script_hero_hold,                    takes<>},
        {210, Text{0x20270C, "HeroResume"},              script_hero_resume,                  takes<>},
        {212, Text{0x2026F0, "HeroList4"},               script_foothold_add,                 takes<text, text, text>},
        {214, Text{0x2026CC, "ScenerySwitchAdd"},        script_scenery_switch_add,           takes<text, text, text>},
        {218, Text{0x20268C, "Carry"},                   script_object_glance_start,          takes<object, object, text>},
        {219, Text{0x202680, "ObjectCarry"},             script_object_glance_set_mode_3,     takes<object>},
        {221, Text{0x20265C, "ItemNameListAdd"},         script_item_name_list_add,           takes<text>},
        {232, Text{0x2025C0, "ObjectTimed"},             script_object_timed_motion_add,      takes<object>},
        {233, Text{0x2025B4, "BoxListAdd"},              script_box_list_add,                 takes<volume>},
        {251, Text{0x202468, "FollowedObject"},          script_followed_object_stop,         takes<object>},
        {310, Text{0x202008, "ObjectStatusWait"},        script_object_status_wait,           takes<object>},
        {339, Text{0x201DE4, "HeroCastSpell1"},          script_hero_cast_knock_back,         takes<>},
        {343, Text{0x201DB0, "Animation2"},              script_hero_loop_animation,          takes<>},
        {356, Text{0x201CAC, "Followed"},                script_followed_object_restart,      takes<object>},
        {359, Text{0x201C78, "RoomObjects"},             script_room_objects_notify,          takes<volume>},

        // Places that only the hero uses
        {112, Text{0x202D44, "HeroList3AddLit"},         script_slider_add_lit,               takes<text, text, text>},
        {188, ride_course_add_command,                   script_ride_course_add,              takes<text>},
        {189, Text{0x20285C, "AddPair"},                 script_search_place_add_filled,      takes<text, object>},
        {190, Text{0x202850, "HeroList2"},               script_search_place_add,             takes<text>},
        {211, Text{0x2026FC, "HeroList3Add"},            script_slider_add,                   takes<text>},

        // Items, cards, tasks and counters
        {141, Text{0x202B40, "ItemGetOwned"},            script_item_get_owned,               takes<number, number>},
        {142, Text{0x202B2C, "ItemTake"},                script_item_take,                    takes<number>},
        {143, Text{0x202B14, "CollectInventoryItem"},    script_item_collect,                 takes<number>},                                  // "CollectInventoryItem"
        {183, Text{0x2028B0, "CollectiblesStateEnter"},  script_collectibles_state_enter,     takes<>},
        {184, Text{0x202898, "AwardPageOpen"},           script_award_page_open,              takes<number, number>},
        {185, Text{0x202888, "AwardPageClose"},          script_award_page_close,             takes<>},
        {186, Text{0x202880, "AddTask"},                 script_task_add,                     takes<number, text>},                            // "AddTask"
        {187, Text{0x202870, "SetTaskComplete"},         script_task_complete,                takes<number>},                                  // "SetTaskComplete"
        {193, Text{0x202834, "CounterAdd"},              script_counter_add,                  takes<number, number>},
        {194, Text{0x202820, "CounterSubtract"},         script_counter_subtract,             takes<number, number>},
        {195, Text{0x20280C, "CounterShowChange"},       script_counter_show_change,          takes<number>},
        {196, Text{0x2027F8, "CounterMarkChanged"},      script_counter_mark_changed,         takes<number>},
        {203, Text{0x202780, "CollectWizardCard"},       script_card_collect,                 takes<number>},                                  // "CollectWizardCard"
        {230, Text{0x2025E0, "AwardPageStep"},           script_award_page_step,              takes<number>},
        {271, beans_get_enough_command,                  script_beans_get_enough,             takes<number, number>},
        {286, Text{0x2021CC, "CounterGet"},              script_counter_get,                  takes<number, number>},
        {288, counter_reward_command,                    script_counter_reward,               takes<number, number>},
        {294, Text{0x202134, "GetResumed"},              script_game_get_resumed,             takes<number>},
        {318, tracked_id_get_command,                    script_tracked_id_get,               takes<number, number>},
        {353, Text{0x201CD8, "CollectWizardCardPack"},   script_card_pack_collect,            takes<number, number, number, number, number>},  // "CollectWizardCardPack"

        // Saved progress and the collectibles screen
        {236, Text{0x202590, "TasksRetire"},             script_tasks_retire,                 takes<>},
        {238, task_panel_show_command,                   script_task_panel_show,              takes<>},
        {259, Text{0x2023C4, "Collectibles"},            script_collectibles_screen_open,     takes<>},
        {274, Text{0x2022B4, "SpellsGiveStarting"},      script_spells_give_starting,         takes<>},
        {293, Text{0x202140, "InventoryRemove"},         script_inventory_remove,             takes<number>},
        {295, save_point_set_command,                    script_save_point_set,               takes<number>},
        {296, save_point_get_command,                    script_save_point_get,               takes<number>},
        {312, Text{0x201FE4, "TrackedIdAdd"},            script_tracked_id_add,               takes<number>},
        {313, Text{0x201FC8, "TrackedIdSet"},            script_tracked_id_set,               takes<number, number>},
        {322, Text{0x201F2C, "CaptionPageOpen"},         script_caption_page_open,            takes<number>},
        {325, Text{0x201EF4, "CardPresent"},             script_card_present,                 takes<number>},
        {326, Text{0x201ED8, "CollectiblesExtendPages"}, script_collectibles_extend_pages,    takes<>},
        {354, level_value_get_command,                   script_level_value_get,              takes<number>},
        {368, Text{0x201BCC, "CardGetOwned"},            script_card_get_owned,               takes<number, number>},

        // Health, captions, target selection and purchases
        {253, Text{0x202440, "FocusSetHeightTest"},      script_focus_set_height_test,        takes<number>},
        {254, Text{0x20242C, "SetHeightFactor"},         script_focus_set_height_factor,      takes<number>},
        {256, Text{0x202404, "IconMeterStart"},          script_icon_meter_start,             takes<object>},
        {264, Text{0x20236C, "QuestItem"},               script_quest_item_find,              takes<number>},
        {267, Text{0x202330, "ItemBuy"},                 script_item_buy,                     takes<number, number>},
        {278, Text{0x202260, "FocusSetSightTest"},       script_focus_set_sight_test,         takes<number>},
        {281, counter_run_get_command,                   script_counter_run_get,              takes<number>},
        {282, counter_run_start_command,                 script_counter_run_start,            takes<number>},
        {283, Text{0x2021FC, "CounterRunEnd"},           script_counter_run_end,              takes<number>},
        {292, Text{0x202150, "ProgressWordSet"},         script_progress_word_set,            takes<number, number>},
        {297, Text{0x202104, "HealthHudShow"},           script_health_hud_show,              takes<number>},
        {333, Text{0x201E50, "FocusSetQuickRebuild"},    script_focus_set_quick_rebuild,      takes<number>},
        {361, Text{0x201C5C, "CaptionSetSpeed"},         script_caption_set_speed,            takes<number>},
        {362, Text{0x201C4C, "CaptionSetHold"},          script_caption_set_hold,             takes<number>},
        {364, Text{0x201C20, "CaptionSetSpeedLanguage"}, script_caption_set_speed_language,   takes<number, number>},
        {366, Text{0x201BEC, "CaptionSetHoldLanguage"},  script_caption_set_hold_language,    takes<number, number>},

        // The following camera
        {205, Text{0x202754, "CameraSideStart"},         script_camera_side_start,            takes<volume, number, number>},
        {206, Text{0x202744, "CameraSideEnd"},           script_camera_side_end,              takes<>},
        {207, Text{0x202738, "CameraSide"},              script_camera_side_start_room,       takes<>},
        {208, Text{0x202728, "CameraSideStop"},          script_camera_side_end,              takes<>},
        {229, camera_set_zoom_command,                   script_camera_set_zoom,              takes<number, number>},
        {231, Text{0x2025CC, "CameraSetProfile"},        script_camera_set_profile,           takes<number>},
        {239, Text{0x20255C, "CameraRowEnable"},         script_camera_row_enable,            takes<path, number>},
        {240, camera_row_set_target_command,             script_camera_row_set_target,        takes<path, object, number, number>},
        {241, Text{0x202534, "CameraRowSetRadius"},      script_camera_row_set_radius,        takes<path, number, number>},
        {246, Text{0x2024D0, "CameraSetFocus"},          script_camera_set_focus_trail,       takes<number>},
        {257, Text{0x2023EC, "CameraSetTrail"},          script_camera_set_trail,             takes<number>},
        {258, camera_reset_trails_command,               script_camera_reset_trails,          takes<>},
        {275, Text{0x2022A4, "CameraSetFreeze"},         script_camera_set_freeze,            takes<number>},
        {291, Text{0x202168, "CameraSetFollowTarget"},   script_camera_set_follow_target,     takes<number>},
        {301, Text{0x2020C4, "CameraShowBoard"},         script_camera_show_board,            takes<>},
        {305, Text{0x202078, "LookOverride"},            script_camera_look_override,         takes<volume, number, number>},
        {323, Text{0x201F1C, "SetKeepDistance"},         script_camera_row_set_keep_distance, takes<path, number>},
        {324, Text{0x201F04, "CameraRowSetMinimum"},     script_camera_row_set_minimum,       takes<path, number>},
        {327, camera_set_field_of_view_command,          script_camera_set_field_of_view,     takes<number>},
        {347, camera_goal_switch_command,                script_camera_goal_switch,           takes<number>},
        {348, camera_goal_set_command,                   script_camera_goal_set,              takes<object, number, number>},
        {349, Text{0x201D24, "CameraSetFocusTiming"},    script_camera_set_focus_timing,      takes<number>},

        // Timed camera shots
        { 21, camera_shot_add_command,                   script_camera_shot_add,              takes<path, object, number>},
        { 22, Text{0x2032D0, "CameraShotAppend"},        script_camera_shot_add,              takes<path, object, number>},
        { 23, Text{0x2032C0, "CameraShotsEnd"},          script_camera_shots_end,             takes<>},
        { 24, Text{0x2032B0, "CameraShotsWait"},         script_camera_shots_wait,            takes<>},
        { 25, Text{0x20329C, "BeanCounterShow"},         script_bean_counter_show,            takes<number>},
        { 35, Text{0x203214, "CameraShotSet"},           script_camera_shot_set_target,       takes<object, number>},
        { 36, Text{0x203204, "ShotSetZoom"},             script_camera_shot_set_zoom,         takes<number, number, number>},

        // The flight
        {144, Text{0x202B08, "FlightStart"},             script_flight_start,                 takes<object, number>},
        {145, Text{0x202AFC, "FlightEnd"},               script_flight_end,                   takes<object, number>},
        {146, Text{0x202AF0, "AlignToHero"},             script_flight_align_to_hero,         takes<object>},
        {147, Text{0x202ADC, "FlightGetValue147"},       script_flight_get_value_147,         takes<number>},
        {148, flight_get_score_command,                  script_flight_get_score,             takes<number>},
        {149, Text{0x202AC0, "IgnoreValue"},             script_flight_ignore_value,          takes<object, number>},
        {150, Text{0x202AB4, "NoBoost"},                 script_flight_disable_boost,         takes<object, number>},
        {151, Text{0x202AA4, "FlightCourse4"},           script_flight_course_4_set_up,       takes<number>},
        {152, Text{0x202A94, "FlightGatesShow"},         script_flight_gates_show,            takes<number>},
        {153, Text{0x202A84, "HoopCourseStart"},         script_flight_hoop_course_start,     takes<text>},
        {154, Text{0x202A74, "FlightCourse1"},           script_flight_course_1_set_up,       takes<>},
        {155, Text{0x202A60, "FlightCourse2SetUp"},      script_flight_course_2_set_up,       takes<>},
        {156, Text{0x202A50, "CourseTearDown"},          script_flight_course_tear_down,      takes<>},
        {157, Text{0x202A40, "FlightCourse3"},           script_flight_course_3_set_up,       takes<text, text>},
        {158, Text{0x202A34, "CourseEnd"},               script_flight_course_tear_down,      takes<>},
        {159, Text{0x202A24, "SetParameters"},           script_flight_set_guide_ranges,      takes<number, number, number, number>},
        {160, Text{0x202A10, "FlightSetParameters"},     script_flight_set_swarm_speeds,      takes<number, number, number, number>},
        {161, Text{0x202A04, "FlightSet"},               script_flight_set_speeds,            takes<number, number, number, number>},
        {162, flight_set_hoop_scale_command,             script_flight_set_hoop_scale,        takes<number>},
        {163, Text{0x2029EC, "SetHeroMode"},             script_flight_set_free_flight,       takes<>},
        {164, Text{0x2029DC, "FlightRestart"},           script_flight_restart,               takes<number>},
        {165, Text{0x2029CC, "SetParameter165"},         script_flight_set_parameter_165,     takes<number>},
        {166, Text{0x2029BC, "SetParameter166"},         script_flight_set_parameter_166,     takes<number>},
        {167, Text{0x2029AC, "SetParameter167"},         script_flight_set_parameter_167,     takes<number>},
        {168, Text{0x20299C, "SetParameter168"},         script_flight_set_parameter_168,     takes<number>},
        {169, flight_set_bonus_hits_command,             script_flight_set_bonus_hits,        takes<number>},
        {170, Text{0x202978, "FlightCourse"},            script_flight_course_append,         takes<number>},
        {171, Text{0x202968, "SetDifficulty"},           script_flight_set_difficulty,        takes<number>},
        {172, Text{0x20295C, "PanelTime"},               script_flight_set_panel_time,        takes<number, number>},
        {173, Text{0x202950, "EffectEnd"},               script_flight_effect_end,            takes<>},
        {174, Text{0x202944, "FlightReset"},             script_flight_reset_defaults,        takes<>},
        {175, Text{0x202938, "EffectStop"},              script_flight_effect_end,            takes<>},
        {176, Text{0x202928, "FlightSetMode"},           script_flight_set_mode_speed,        takes<number>},
        {177, Text{0x202918, "PlaceObjects"},            script_flight_course_place_objects,  takes<>},
        {178, Text{0x202908, "Parameters178"},           script_flight_set_yaw_limits,        takes<number, number>},
        {179, Text{0x2028F8, "Parameters179"},           script_flight_set_pitch_limits,      takes<number, number, number, number>},

        // Commands that have lost their effect
        { 34, Text{0x203224, "Ignored34"},               script_do_nothing,                   takes<volume, number, text>},
        { 53, Text{0x2030F8, "Ignored53"},               script_do_nothing,                   takes<object, path, number, number>},
        { 56, Text{0x2030C8, "Ignored56"},               script_do_nothing,                   takes<number, number, number, number, number>},
        { 57, Text{0x2030B8, "Ignored57"},               script_do_nothing,                   takes<text>},
        { 61, Text{0x203080, "Ignored61"},               script_do_nothing,                   takes<object>},
        { 69, Text{0x203008, "Ignored69"},               script_do_nothing,                   takes<text>},
        { 86, Text{0x202F1C, "Ignored86"},               script_do_nothing,                   takes<object>},
        { 92, Text{0x202EB4, "Ignored92"},               script_do_nothing,                   takes<>},
        {198, Text{0x2027D4, "Ignored198"},              script_do_nothing,                   takes<object, number>},
        {199, Text{0x2027C4, "Ignored199"},              script_do_nothing,                   takes<>},
        {255, Text{0x202418, "Ignored255"},              script_do_nothing,                   takes<object, number>},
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

constexpr Ptr<u32> assign_index{0x331154};        // never read
constexpr Ptr<u32> calculate_index{0x331150};     // never read
constexpr Ptr<u32> script_start_index{0x331148};  // never read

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
