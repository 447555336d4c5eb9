// All commands of level scripts by subject: the name that scripts use, and its function. The headers tell what each
// of them does.
#include "title/script/commands/script_command_bindings.h"

#include <cstdio>
#include <initializer_list>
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

// Joins the command names of level scripts to the functions that carry them out. One table, built
// at its first use, holds a Command for each number from 0 to 369, and a Command derives its
// argument types from the signature of its function. Binding goes through the table by number,
// gives each name its function, compares the signature with what the command file says, and
// records where the first seven commands ended up. A second function hands the same table to a
// receiver. Both rely on the table staying unchanged after it is built, because they pass on
// pointers and references into it.
struct Command {
    // Serves as an index during binding, so the numbers must run from 0 without a gap and without
    // a repeat. With 370 entries the highest is 369, and a new command has to take 370. Numbers 0
    // to 6 also choose the variable that receives the command's index, so these seven cannot be
    // renumbered alone.
    u32 number;
    // Binding looks the command up by this text, not by its number. A name need not be unique:
    // "AnimationSwap" stands at 13 and 192, and "EmitterStart" at 20 and 77.
    Ptr<char> name;
    // One type for handlers of every signature, which lets a single vector hold them all. Several
    // commands may share a handler: 206 and 208 both run script_camera_side_end, and 5 and 6 both
    // run script_program_start.
    AnyCallback handler;
    // Everything a script writes after the command's name, in order: first the arguments that the
    // handler reads, then the unread ones. "Ignored34" has volume, number and text here although
    // its handler reads none of them.
    std::vector<ScriptValueType> argument_types;
    // Never greater than the size of argument_types, and equal to it when the table line gives no
    // unread types. For "State54", whose line adds one unread number, it is one less than that
    // size.
    std::size_t read_count;  // of the arguments: the handler leaves the last ones alone

    /// The function's parameters tell what the command takes. Scripts also write the `unread` ones.
    template <class Function>
    Command(u32 place, Ptr<char> text, Function* function, std::initializer_list<ScriptValueType> unread = {})
        : number(place), name(text), handler(function) {
        // Must be taken here, while the exact function type is still known to the template; the
        // stored handler has one common type for all. It also means that a changed parameter list
        // changes the check and the listed types with it, without an edit in the table. For
        // script_camera_shot_add, with a path, a target and seconds, it yields three types.
        const auto read = script_types_of(function);
        // Keeps the order of the parameters, because position i is later compared with argument i
        // of the command file.
        argument_types.assign(read.begin(), read.end());
        // Unread types can only stand at the end. Put before the others, they would shift each
        // read type against its place in the command file, and the check would compare the wrong
        // pairs. A handler that skips an argument in the middle therefore still needs a parameter
        // for it.
        argument_types.insert(argument_types.end(), unread);
        // Taken from the signature alone and not from the joined list. Otherwise the check would
        // also judge arguments that no code looks at, and "State48" could be switched off over one
        // of its five unread numbers.
        read_count = read.size();
    }
};

/// The names are the sample's. The game has "PlaySpeech", "Subtitle", "FadeOutSpeech", "WaitForSpeech",
/// "StartCutScene", "LockDoor", "CollectInventoryItem", "AddTask", "SetTaskComplete", "CollectWizardCard" and
/// "CollectWizardCardPack", too.
///
/// They are bound in the order of their numbers, which counts for the names that stand here twice.
const std::vector<Command>& commands() {
    // clang-format off
    static const std::vector<Command> list = {
        // Blocks, values and other scripts
        {  0, condition_command,                         script_condition_test},
        {  1, block_else_command,                        script_condition_else},
        {  2, block_end_command,                         script_do_nothing},
        {  3, assign_command,                            script_value_assign},
        {  4, calculate_command,                         script_value_calculate},
        {  5, script_start_and_wait_command,             script_program_start},
        {  6, script_start_command,                      script_program_start},
        { 63, Text{0x203064, "SetConstant"},             script_value_set_constant},
        { 70, Text{0x202FFC, "ValueClear"},              script_value_clear},
        { 80, Text{0x202F80, "End"},                     script_program_end},
        {272, Text{0x2022E4, "CollectiblesScreen"},      script_collectibles_screen_wait},
        {360, Text{0x201C6C, "ItemNotice"},              script_item_notice_wait},

        // Waiting, chance, offered actions and events
        { 19, Text{0x203308, "BindingSwitch"},           script_event_binding_switch},
        { 26, Text{0x203294, "Random"},                  script_random_get_fraction},
        { 27, Text{0x203284, "RandomGetIndex"},          script_random_get_index},
        { 28, Text{0x20327C, "Wait"},                    script_seconds_wait},
        { 81, Text{0x202F6C, "ContextActionSet"},        script_context_action_set},
        { 82, Text{0x202F60, "Unlock"},                  script_context_action_unlock},

        // Speech, captions and notes for developers
        {  7, Text{0x2033D0, "DebugText"},               script_debug_text_show},
        {  8, Text{0x2033C4, "PlaySpeech"},              script_speech_play},
        {  9, Text{0x2033B8, "Subtitle"},                script_subtitle_show},
        { 10, Text{0x2033A8, "FadeOutSpeech"},           script_speech_fade_out},
        { 11, Text{0x203398, "WaitForSpeech"},           script_speech_wait},
        { 12, Text{0x203388, "GetRunning"},              script_speech_get_running},
        {304, Text{0x202088, "DebugNumber"},             script_debug_number_show},

        // Levels, cutscenes and fades of the screen
        { 42, Text{0x2031A8, "LevelChange"},             script_level_change},
        {201, Text{0x2027A4, "StartCutScene"},           script_cutscene_start},
        {202, Text{0x202794, "CutsceneIgnore"},          script_cutscene_ignore},
        {284, Text{0x2021F0, "CutsceneEnd"},             script_cutscene_wait_end},
        {298, Text{0x2020F0, "LevelChangeToSaved"},      script_level_change_to_saved},
        {302, Text{0x2020B4, "ViewFadeSwitch"},          script_view_fade_switch},
        {308, Text{0x202030, "SequenceRun"},             script_staged_sequence_run},
        {314, Text{0x201FC0, "FadeIn"},                  script_screen_fade_in},
        {315, Text{0x201FB8, "FadeOut"},                 script_screen_fade_out},
        {320, Text{0x201F54, "LevelContent"},            script_level_content_load},
        {321, Text{0x201F44, "ContentUnload"},           script_level_content_unload},
        {350, Text{0x201D14, "SelectWithProps"},         script_cutscene_select_with_props},
        {351, Text{0x201D04, "CutsceneSelect"},          script_cutscene_select},

        // Rooms, doors and navigation grids
        { 58, Text{0x2030A8, "NavGridLoad"},             script_nav_grid_load},
        { 62, Text{0x203070, "GridAddObstacle"},         script_nav_grid_add_obstacle},
        { 71, Text{0x202FF0, "Activate"},                script_room_activate},
        { 72, Text{0x202FE4, "Deactivate"},              script_room_deactivate},
        { 73, Text{0x202FD8, "RoomsOff"},                script_rooms_deactivate_all},
        { 74, Text{0x202FC8, "RoomWaitReady"},           script_room_wait_ready},
        { 84, Text{0x202F40, "ObjectMoveToRoom"},        script_object_move_to_room},
        {125, Text{0x202C70, "LockDoor"},                script_door_lock},
        {126, Text{0x202C64, "DoorOpen"},                script_door_open},
        {127, Text{0x202C58, "DoorClose"},               script_door_close},

        // Volumes, lent objects, the board puzzle and other staged scenes
        {215, Text{0x2026B4, "ScenerySwitchRequest"},    script_scenery_switch_request},
        {228, Text{0x2025FC, "NavGridAddBox"},           script_nav_grid_add_box},
        {234, Text{0x2025A8, "SetObject"},               script_room_set_object},
        {273, Text{0x2022CC, "LevelVariantApply"},       script_duel_scenery_change},
        {276, Text{0x202290, "NamedPartsRegister"},      script_hero_veil_put_on},
        {277, Text{0x20227C, "PartsUnregister"},         script_hero_veil_take_off},
        {279, Text{0x20224C, "BoardReset"},              script_board_reset},
        {280, Text{0x202238, "BoardLayOut"},             script_board_lay_out},
        {285, Text{0x2021DC, "ObjectLendToRoom"},        script_object_lend_to_room},
        {287, Text{0x2021B8, "ObjectSetShown"},          script_object_set_shown},
        {289, Text{0x202188, "ObjectSetFocusable"},      script_object_set_focusable},
        {299, Text{0x2020E0, "BoardMarkSquare"},         script_board_mark_square},
        {300, Text{0x2020D4, "BoardSeat"},               script_board_seat_hero},
        {316, Text{0x201FA4, "ZoneEffectsAdd"},          script_aura_add},
        {317, Text{0x201F94, "EffectsRemove"},           script_aura_remove},
        {319, Text{0x201F64, "SoundFadeStart"},          script_sound_fade_start},
        {331, Text{0x201E80, "ObjectFile"},              script_object_file_under_room},
        {336, Text{0x201E24, "SlotObject"},              script_beam_opponent_renew_parts},
        {337, Text{0x201E10, "TimedSoundsStart"},        script_timed_sounds_start},
        {342, Text{0x201DBC, "SetPieceWait"},            script_card_handover_wait},
        {346, Text{0x201D68, "BorrowedObjectsRun"},      script_borrowed_objects_run},
        {365, Text{0x201C08, "RoomVolumeAdd"},           script_room_volume_add},
        {367, Text{0x201BDC, "DoorWaitOpen"},            script_door_wait_open},
        {369, Text{0x201BB0, "RoomVolumeEnable"},        script_room_volume_enable},

        // Objects: on and off, sounds, change of room
        { 20, Text{0x2032F8, "EmitterStart"},            script_level_effect_start},
        { 29, Text{0x203270, "SetUpdating"},             script_object_set_updating},
        { 30, Text{0x203260, "ObjectSwitch"},            script_object_switch},
        { 31, Text{0x203254, "ObjectSound"},             script_object_sound_start},
        { 32, Text{0x203248, "SoundStop"},               script_object_sound_stop},
        { 38, Text{0x2031E0, "ObjectHandOver"},          script_object_hand_over},
        { 39, Text{0x2031D0, "RoomGetActive"},           script_room_get_active},
        {102, Text{0x202E18, "ObjectDismiss"},           script_object_dismiss},
        {303, Text{0x2020A0, "ObjectSwitchFaded"},       script_object_switch_faded},

        // Objects: place
        {260, Text{0x2023B0, "RoomItemsBind"},           script_room_items_bind},
        {261, Text{0x20239C, "RoomItemsPair"},           script_room_items_pair},
        {290, Text{0x202180, "Pick"},                    script_random_get_between},
        {357, Text{0x201C94, "FramePlace"},              script_frame_place},

        // Objects: motion
        { 54, Text{0x2030E8, "MotionSetOffset"},         script_motion_set_offset},
        { 55, Text{0x2030D8, "MotionSetTurn"},           script_motion_set_turn},
        {311, Text{0x201FF8, "MotionSetObject"},         script_motion_set_object_offset},
        {355, Text{0x201CB8, "MotionRemove"},            script_motion_remove},

        // Objects: hanging on others
        { 17, Text{0x203328, "PlaceAtNode"},             script_object_place_at_node},
        { 18, Text{0x203318, "ObjectAttachTo"},          script_object_attach_to_node},
        { 33, Text{0x203238, "SubframeShow"},            script_subframe_show},
        { 88, Text{0x202EF4, "SubframeAttachToNode"},    script_subframe_attach_to_node},

        // Objects: animations
        { 13, Text{0x203378, "AnimationSwap"},           script_animation_swap_play_once},
        { 14, Text{0x203364, "AnimationSwapPlay2"},      script_animation_swap_play_loop},
        { 15, Text{0x203350, "AnimationNamedPlay1"},     script_animation_named_play_once},
        { 16, Text{0x203334, "AnimationNamedPlay2"},     script_animation_named_play_loop},
        { 37, Text{0x2031F0, "AnimationWait"},           script_animation_wait},
        {192, Text{0x203378, "AnimationSwap"},           script_animation_swap_play_once},

        // Objects: models
        { 65, Text{0x203048, "ObjectIgnoreValue"},       script_object_ignore_value},
        { 78, Text{0x202F94, "ModelSetLightMask"},       script_model_set_light_mask},
        { 79, Text{0x202F88, "Resources"},               script_object_resources_wait},
        {101, Text{0x202E28, "PropHandOver"},            script_prop_hand_over},
        {115, Text{0x202D1C, "ModelLoad"},               script_model_load},
        {116, Text{0x202D10, "ModelFree"},               script_model_release},

        // Objects: shadows
        { 40, Text{0x2031C4, "ShadowAdd"},               script_shadow_add},
        { 41, Text{0x2031B4, "ShadowRemove"},            script_shadow_remove},
        { 66, Text{0x203030, "ShadowConfigure"},         script_shadow_configure},

        // Objects: sprites and lights
        {197, Text{0x2027E4, "NamedLightGet"},           script_named_light_get},
        {217, Text{0x202694, "AnimationEnd"},            script_subframe_animation_end},
        {242, Text{0x20251C, "EffectPartStart"},         script_effect_part_start},
        {245, Text{0x2024E0, "SpritesSetSpeed"},         script_sprites_set_speed},
        {247, Text{0x2024C0, "SpriteHide"},              script_sprite_hide},
        {248, Text{0x2024AC, "SpriteShow"},              script_sprite_show},
        {249, Text{0x202494, "SpriteLightAdd"},          script_sprite_light_add},
        {250, Text{0x202478, "SpriteLightRemove"},       script_sprite_light_remove},
        {328, Text{0x201EB8, "ObjectLightStart"},        script_object_light_start},
        {329, Text{0x201EA0, "ObjectLightStartOn"},      script_object_light_start_on},
        {330, Text{0x201E8C, "ObjectLightRelease"},      script_object_light_release},
        {338, Text{0x201DF8, "SceneLightAdd"},           script_scene_light_add},
        {344, Text{0x201D90, "LightPresetSelect"},       script_light_preset_select},
        {352, Text{0x201CF0, "AnimatedCharacter"},       script_animated_character_queue},

        // Effects and particles
        { 75, Text{0x202FB4, "EmitterPrerun"},           script_emitter_prerun},
        { 76, Text{0x202FA8, "EmitterStop"},             script_emitter_stop},
        { 77, Text{0x2032F8, "EmitterStart"},            script_emitter_start},
        {136, Text{0x202BA4, "EffectSend1"},             script_effect_start},
        {137, Text{0x202B90, "EffectSend2"},             script_effect_hold},
        {138, Text{0x202B78, "EffectSend3"},             script_effect_burst},
        {139, Text{0x202B64, "EffectSend4"},             script_effect_stop},
        {140, Text{0x202B50, "EffectFireAtHero"},        script_effect_fire_at_hero},
        {306, Text{0x20205C, "EffectFireAtObject"},      script_effect_fire_at_object},
        {307, Text{0x20203C, "EffectFireAtPoint"},       script_effect_fire_at_point},

        // Shaking, vibration, footsteps and named lights
        { 59, Text{0x203098, "ShadowSetVector"},         script_shadow_set_vector},
        { 64, Text{0x20305C, "Vibrate"},                 script_pad_vibrate},
        { 67, Text{0x203020, "ShadowsRefresh"},          script_shadows_refresh},
        { 68, Text{0x203014, "CameraShake"},             script_camera_shake},
        { 85, Text{0x202F2C, "FollowCameraPlace"},       script_follow_camera_place},
        { 95, Text{0x202E8C, "Footstep"},                script_footstep_play},
        { 96, Text{0x202E7C, "LedgeSetTest"},            script_ledge_set_test},
        {111, Text{0x202D58, "NamedLightAdd"},           script_named_light_add},
        {113, Text{0x202D34, "LightSwitch"},             script_named_light_switch},
        {237, Text{0x202578, "FollowCameraSnap"},        script_follow_camera_snap},

        // Music
        {222, Text{0x20264C, "MusicAddStream"},          script_music_add_stream},
        {223, Text{0x20263C, "MusicAddSample"},          script_music_add_sample},
        {224, Text{0x202630, "MusicSwitch"},             script_music_switch},
        {225, Text{0x202624, "MusicVia"},                script_music_switch_through},
        {226, Text{0x202618, "MusicPlay"},               script_music_play_once},
        {227, Text{0x20260C, "MusicStop"},               script_music_stop},
        {334, Text{0x201E40, "MusicCueSwitch"},          script_music_cue_switch},
        {335, Text{0x201E30, "MusicCueSet"},             script_music_cue_set},
        {345, Text{0x201D80, "CuesSuspend"},             script_music_cues_suspend},
        {358, Text{0x201C84, "CueSetLevels"},            script_music_cue_set_levels},

        // Behaviour states of characters, creatures and objects
        { 43, Text{0x20319C, "State5"},                  script_behaviour_state_5},
        { 44, Text{0x203190, "State6"},                  script_behaviour_state_6},
        { 45, Text{0x20317C, "Stroll"},                  script_behaviour_state_7},
        { 46, Text{0x203170, "State8"},                  script_behaviour_state_8},
        { 47, Text{0x203160, "State9"},                  script_behaviour_state_9},
        { 48, Text{0x203150, "State10"},                 script_behaviour_state_10},
        { 49, Text{0x20313C, "State11"},                 script_behaviour_state_11},
        { 50, Text{0x20312C, "State12"},                 script_behaviour_state_12},
        { 51, Text{0x203118, "State13"},                 script_behaviour_state_13},
        { 52, Text{0x203108, "State14"},                 script_behaviour_state_14},
        { 60, Text{0x20308C, "State18"},                 script_behaviour_state_18},
        { 83, Text{0x202F54, "State27"},                 script_behaviour_state_27},
        { 87, Text{0x202F0C, "State25"},                 script_behaviour_state_25},
        { 89, Text{0x202EE8, "State28"},                 script_behaviour_state_28},
        { 90, Text{0x202ED4, "State29"},                 script_behaviour_state_29},
        { 91, Text{0x202EC4, "State30"},                 script_behaviour_state_30},
        { 93, Text{0x202EA8, "State31"},                 script_behaviour_state_31},
        { 94, Text{0x202E98, "State32"},                 script_behaviour_state_32},
        { 97, Text{0x202E6C, "State54"},                 script_behaviour_state_54, {number}},
        { 99, Text{0x202E4C, "State43Face"},             script_behaviour_state_43_facing},
        {100, Text{0x202E38, "State43Place"},            script_behaviour_state_43_position},
        {104, Text{0x202DF0, "State44"},                 script_behaviour_state_44},
        {105, Text{0x202DDC, "State46"},                 script_behaviour_state_46},
        {106, Text{0x202DC8, "State50"},                 script_behaviour_state_50},
        {107, Text{0x202DB0, "State47"},                 script_behaviour_state_47},
        {108, Text{0x202DA0, "State52"},                 script_behaviour_state_52},
        {114, Text{0x202D28, "State34"},                 script_behaviour_state_34},
        {117, Text{0x202D00, "State35"},                 script_behaviour_state_35},
        {118, Text{0x202CF4, "State56"},                 script_behaviour_state_56},
        {119, Text{0x202CE8, "State36"},                 script_behaviour_state_36},
        {128, Text{0x202C4C, "Patrol"},                  script_behaviour_state_38},
        {135, Text{0x202BB8, "State40"},                 script_behaviour_state_40},
        {180, Text{0x2028E8, "State39"},                 script_behaviour_state_39},
        {191, Text{0x202844, "State41"},                 script_behaviour_state_41},
        {213, Text{0x2026E0, "State42"},                 script_behaviour_state_42},
        {235, Text{0x20259C, "State48"},                 script_behaviour_state_48, {number, number, number, number, number}},
        {244, Text{0x202500, "State51"},                 script_behaviour_state_51},
        {252, Text{0x202458, "State53"},                 script_behaviour_state_53},
        {263, Text{0x202378, "State60"},                 script_behaviour_state_60},
        {265, Text{0x202358, "State58"},                 script_behaviour_state_58},
        {266, Text{0x202344, "State59"},                 script_behaviour_state_59},
        {268, Text{0x202320, "State61"},                 script_behaviour_state_61},
        {270, Text{0x202304, "Rest"},                    script_behaviour_state_0},
        {309, Text{0x20201C, "State64"},                 script_behaviour_state_64},
        {332, Text{0x201E70, "State65"},                 script_behaviour_state_65},
        {340, Text{0x201DD8, "State66"},                 script_behaviour_state_66},
        {363, Text{0x201C3C, "State63"},                 script_behaviour_state_63},

        // Characters and creatures
        { 98, Text{0x202E58, "ObjectSetFlag228"},        script_actor_set_state_flag},
        {103, Text{0x202E00, "CharacterAddCandidate"},   script_character_add_candidate},
        {109, Text{0x202D8C, "EncounterSetState16"},     script_encounter_end},
        {110, Text{0x202D6C, "EncounterSetPartner"},     script_encounter_set_partner},
        {120, Text{0x202CD4, "PathStop"},                script_character_set_path_stop},
        {121, Text{0x202CBC, "CharacterPlaceFacing"},    script_character_place_facing_hero},
        {122, Text{0x202CA0, "CharacterPlaceOnPath"},    script_character_place_on_path},
        {123, Text{0x202C8C, "CharacterGo"},             script_character_go},
        {124, Text{0x202C7C, "CreatureReact"},           script_creature_react},
        {129, Text{0x202C3C, "PatrolStart"},             script_patrol_start},
        {130, Text{0x202C28, "PatrolSetFacing"},         script_patrol_set_facing},
        {131, Text{0x202C14, "PatrolCheckArrival"},      script_patrol_check_arrival},
        {132, Text{0x202BF8, "PatrolAlertAtHero"},       script_patrol_alert_at_hero},
        {133, Text{0x202BE4, "ChaseStart"},              script_chase_start},
        {134, Text{0x202BCC, "ChaseCheckArrival"},       script_chase_check_arrival},
        {181, Text{0x2028D8, "CharacterAllow"},          script_character_allow_idling},
        {182, Text{0x2028CC, "SetRunning"},              script_character_set_running},
        {204, Text{0x202768, "CharacterWalkOn"},         script_character_walk_on},
        {216, Text{0x2026A4, "CharacterHold"},           script_character_hold},
        {220, Text{0x20266C, "MoversReset"},             script_platforms_reset},
        {243, Text{0x202510, "Creature"},                script_creature_release},
        {262, Text{0x202388, "SlotObjectReset"},         script_beam_duel_restart},
        {269, Text{0x202310, "SoundingObject"},          script_sounding_object_start},
        {341, Text{0x201DCC, "TimedMove"},               script_timed_move_start},

        // The hero and what he can use
        {200, Text{0x2027B4, "HeroKnockDown"},           script_hero_knock_down},
        {209, Text{0x20271C, "HeroHold"},                script_hero_hold},
        {210, Text{0x20270C, "HeroResume"},              script_hero_resume},
        {212, Text{0x2026F0, "HeroList4"},               script_foothold_add},
        {214, Text{0x2026CC, "ScenerySwitchAdd"},        script_scenery_switch_add},
        {218, Text{0x20268C, "Carry"},                   script_object_glance_start},
        {219, Text{0x202680, "ObjectCarry"},             script_object_glance_set_mode_3},
        {221, Text{0x20265C, "ItemNameListAdd"},         script_item_name_list_add},
        {232, Text{0x2025C0, "ObjectTimed"},             script_object_timed_motion_add},
        {233, Text{0x2025B4, "BoxListAdd"},              script_box_list_add},
        {251, Text{0x202468, "FollowedObject"},          script_followed_object_stop},
        {310, Text{0x202008, "ObjectStatusWait"},        script_object_status_wait},
        {339, Text{0x201DE4, "HeroCastSpell1"},          script_hero_cast_knock_back},
        {343, Text{0x201DB0, "Animation2"},              script_hero_loop_animation},
        {356, Text{0x201CAC, "Followed"},                script_followed_object_restart},
        {359, Text{0x201C78, "RoomObjects"},             script_room_objects_notify},

        // Places that only the hero uses
        {112, Text{0x202D44, "HeroList3AddLit"},         script_slider_add_lit},
        {188, Text{0x202864, "HeroList1"},               script_ride_course_add},
        {189, Text{0x20285C, "AddPair"},                 script_search_place_add_filled},
        {190, Text{0x202850, "HeroList2"},               script_search_place_add},
        {211, Text{0x2026FC, "HeroList3Add"},            script_slider_add},

        // Items, cards, tasks and counters
        {141, Text{0x202B40, "ItemGetOwned"},            script_item_get_owned},
        {142, Text{0x202B2C, "ItemTake"},                script_item_take},
        {143, Text{0x202B14, "CollectInventoryItem"},    script_item_collect},
        {183, Text{0x2028B0, "CollectiblesStateEnter"},  script_collectibles_state_enter},
        {184, Text{0x202898, "AwardPageOpen"},           script_award_page_open},
        {185, Text{0x202888, "AwardPageClose"},          script_award_page_close},
        {186, Text{0x202880, "AddTask"},                 script_task_add},
        {187, Text{0x202870, "SetTaskComplete"},         script_task_complete},
        {193, Text{0x202834, "CounterAdd"},              script_counter_add},
        {194, Text{0x202820, "CounterSubtract"},         script_counter_subtract},
        {195, Text{0x20280C, "CounterShowChange"},       script_counter_show_change},
        {196, Text{0x2027F8, "CounterMarkChanged"},      script_counter_mark_changed},
        {203, Text{0x202780, "CollectWizardCard"},       script_card_collect},
        {230, Text{0x2025E0, "AwardPageStep"},           script_award_page_step},
        {271, Text{0x2022F8, "GetEnough"},               script_beans_get_enough},
        {286, Text{0x2021CC, "CounterGet"},              script_counter_get},
        {288, Text{0x20219C, "CounterReward"},           script_counter_reward},
        {294, Text{0x202134, "GetResumed"},              script_game_get_resumed},
        {318, Text{0x201F78, "TrackedIdGet"},            script_tracked_id_get},
        {353, Text{0x201CD8, "CollectWizardCardPack"},   script_card_pack_collect},

        // Saved progress and the collectibles screen
        {236, Text{0x202590, "TasksRetire"},             script_tasks_retire},
        {238, Text{0x20256C, "TaskPanel"},               script_task_panel_show},
        {259, Text{0x2023C4, "Collectibles"},            script_collectibles_screen_open},
        {274, Text{0x2022B4, "SpellsGiveStarting"},      script_spells_give_starting},
        {293, Text{0x202140, "InventoryRemove"},         script_inventory_remove},
        {295, Text{0x202124, "SavePointSet"},            script_save_point_set},
        {296, Text{0x202114, "SavePointGet"},            script_save_point_get},
        {312, Text{0x201FE4, "TrackedIdAdd"},            script_tracked_id_add},
        {313, Text{0x201FC8, "TrackedIdSet"},            script_tracked_id_set},
        {322, Text{0x201F2C, "CaptionPageOpen"},         script_caption_page_open},
        {325, Text{0x201EF4, "CardPresent"},             script_card_present},
        {326, Text{0x201ED8, "CollectiblesExtendPages"}, script_collectibles_extend_pages},
        {354, Text{0x201CC8, "LevelValueGet"},           script_level_value_get},
        {368, Text{0x201BCC, "CardGetOwned"},            script_card_get_owned},

        // Health, captions, target selection and purchases
        {253, Text{0x202440, "FocusSetHeightTest"},      script_focus_set_height_test},
        {254, Text{0x20242C, "SetHeightFactor"},         script_focus_set_height_factor},
        {256, Text{0x202404, "IconMeterStart"},          script_icon_meter_start},
        {264, Text{0x20236C, "QuestItem"},               script_quest_item_find},
        {267, Text{0x202330, "ItemBuy"},                 script_item_buy},
        {278, Text{0x202260, "FocusSetSightTest"},       script_focus_set_sight_test},
        {281, Text{0x202224, "CounterRunGet"},           script_counter_run_get},
        {282, Text{0x202210, "CounterRunStart"},         script_counter_run_start},
        {283, Text{0x2021FC, "CounterRunEnd"},           script_counter_run_end},
        {292, Text{0x202150, "ProgressWordSet"},         script_progress_word_set},
        {297, Text{0x202104, "HealthHudShow"},           script_health_hud_show},
        {333, Text{0x201E50, "FocusSetQuickRebuild"},    script_focus_set_quick_rebuild},
        {361, Text{0x201C5C, "CaptionSetSpeed"},         script_caption_set_speed},
        {362, Text{0x201C4C, "CaptionSetHold"},          script_caption_set_hold},
        {364, Text{0x201C20, "CaptionSetSpeedLanguage"}, script_caption_set_speed_language},
        {366, Text{0x201BEC, "CaptionSetHoldLanguage"},  script_caption_set_hold_language},

        // The following camera
        {205, Text{0x202754, "CameraSideStart"},         script_camera_side_start},
        {206, Text{0x202744, "CameraSideEnd"},           script_camera_side_end},
        {207, Text{0x202738, "CameraSide"},              script_camera_side_start_room},
        {208, Text{0x202728, "CameraSideStop"},          script_camera_side_end},
        {229, Text{0x2025F4, "SetZoom"},                 script_camera_set_zoom},
        {231, Text{0x2025CC, "CameraSetProfile"},        script_camera_set_profile},
        {239, Text{0x20255C, "CameraRowEnable"},         script_camera_row_enable},
        {240, Text{0x202548, "CameraRowSetTarget"},      script_camera_row_set_target},
        {241, Text{0x202534, "CameraRowSetRadius"},      script_camera_row_set_radius},
        {246, Text{0x2024D0, "CameraSetFocus"},          script_camera_set_focus_trail},
        {257, Text{0x2023EC, "CameraSetTrail"},          script_camera_set_trail},
        {258, Text{0x2023D4, "CameraResetTrails"},       script_camera_reset_trails},
        {275, Text{0x2022A4, "CameraSetFreeze"},         script_camera_set_freeze},
        {291, Text{0x202168, "CameraSetFollowTarget"},   script_camera_set_follow_target},
        {301, Text{0x2020C4, "CameraShowBoard"},         script_camera_show_board},
        {305, Text{0x202078, "LookOverride"},            script_camera_look_override},
        {323, Text{0x201F1C, "SetKeepDistance"},         script_camera_row_set_keep_distance},
        {324, Text{0x201F04, "CameraRowSetMinimum"},     script_camera_row_set_minimum},
        {327, Text{0x201ECC, "FieldOfView"},             script_camera_set_field_of_view},
        {347, Text{0x201D54, "CameraGoalSwitch"},        script_camera_goal_switch},
        {348, Text{0x201D44, "CameraGoalSet"},           script_camera_goal_set},
        {349, Text{0x201D24, "CameraSetFocusTiming"},    script_camera_set_focus_timing},

        // Timed camera shots
        { 21, Text{0x2032E4, "CameraShotAdd"},           script_camera_shot_add},
        { 22, Text{0x2032D0, "CameraShotAppend"},        script_camera_shot_add},
        { 23, Text{0x2032C0, "CameraShotsEnd"},          script_camera_shots_end},
        { 24, Text{0x2032B0, "CameraShotsWait"},         script_camera_shots_wait},
        { 25, Text{0x20329C, "BeanCounterShow"},         script_bean_counter_show},
        { 35, Text{0x203214, "CameraShotSet"},           script_camera_shot_set_target},
        { 36, Text{0x203204, "ShotSetZoom"},             script_camera_shot_set_zoom},

        // The flight
        {144, Text{0x202B08, "FlightStart"},             script_flight_start},
        {145, Text{0x202AFC, "FlightEnd"},               script_flight_end},
        {146, Text{0x202AF0, "AlignToHero"},             script_flight_align_to_hero},
        {147, Text{0x202ADC, "FlightGetValue147"},       script_flight_get_value_147},
        {148, Text{0x202ACC, "FlightGetScore"},          script_flight_get_score},
        {149, Text{0x202AC0, "IgnoreValue"},             script_flight_ignore_value},
        {150, Text{0x202AB4, "NoBoost"},                 script_flight_disable_boost},
        {151, Text{0x202AA4, "FlightCourse4"},           script_flight_chase_course_set_up},
        {152, Text{0x202A94, "FlightGatesShow"},         script_flight_gates_show},
        {153, Text{0x202A84, "HoopCourseStart"},         script_flight_hoop_course_start},
        {154, Text{0x202A74, "FlightCourse1"},           script_flight_guided_course_set_up},
        {155, Text{0x202A60, "FlightCourse2SetUp"},      script_flight_gate_course_set_up},
        {156, Text{0x202A50, "CourseTearDown"},          script_flight_course_tear_down},
        {157, Text{0x202A40, "FlightCourse3"},           script_flight_swarm_course_set_up},
        {158, Text{0x202A34, "CourseEnd"},               script_flight_course_tear_down},
        {159, Text{0x202A24, "SetParameters"},           script_flight_set_guide_ranges},
        {160, Text{0x202A10, "FlightSetParameters"},     script_flight_set_swarm_speeds},
        {161, Text{0x202A04, "FlightSet"},               script_flight_set_speeds},
        {162, Text{0x2029F8, "HoopScale"},               script_flight_set_hoop_scale},
        {163, Text{0x2029EC, "SetHeroMode"},             script_flight_set_free_flight},
        {164, Text{0x2029DC, "FlightRestart"},           script_flight_restart},
        {165, Text{0x2029CC, "SetParameter165"},         script_flight_set_parameter_165},
        {166, Text{0x2029BC, "SetParameter166"},         script_flight_set_parameter_166},
        {167, Text{0x2029AC, "SetParameter167"},         script_flight_set_parameter_167},
        {168, Text{0x20299C, "SetParameter168"},         script_flight_set_parameter_168},
        {169, Text{0x202988, "FlightSetBonusHits"},      script_flight_set_bonus_hits},
        {170, Text{0x202978, "FlightCourse"},            script_flight_course_append},
        {171, Text{0x202968, "SetDifficulty"},           script_flight_set_difficulty},
        {172, Text{0x20295C, "PanelTime"},               script_flight_set_panel_time},
        {173, Text{0x202950, "EffectEnd"},               script_flight_effect_end},
        {174, Text{0x202944, "FlightReset"},             script_flight_reset_defaults},
        {175, Text{0x202938, "EffectStop"},              script_flight_effect_end},
        {176, Text{0x202928, "FlightSetMode"},           script_flight_set_mode_speed},
        {177, Text{0x202918, "PlaceObjects"},            script_flight_course_place_objects},
        {178, Text{0x202908, "Parameters178"},           script_flight_set_yaw_limits},
        {179, Text{0x2028F8, "Parameters179"},           script_flight_set_pitch_limits},

        // Commands that have lost their effect
        { 34, Text{0x203224, "Ignored34"},               script_do_nothing, {volume, number, text}},
        { 53, Text{0x2030F8, "Ignored53"},               script_do_nothing, {object, path, number, number}},
        { 56, Text{0x2030C8, "Ignored56"},               script_do_nothing, {number, number, number, number, number}},
        { 57, Text{0x2030B8, "Ignored57"},               script_do_nothing, {text}},
        { 61, Text{0x203080, "Ignored61"},               script_do_nothing, {object}},
        { 69, Text{0x203008, "Ignored69"},               script_do_nothing, {text}},
        { 86, Text{0x202F1C, "Ignored86"},               script_do_nothing, {object}},
        { 92, Text{0x202EB4, "Ignored92"},               script_do_nothing},
        {198, Text{0x2027D4, "Ignored198"},              script_do_nothing, {object, number}},
        {199, Text{0x2027C4, "Ignored199"},              script_do_nothing},
        {255, Text{0x202418, "Ignored255"},              script_do_nothing, {object, number}},
    };
    // clang-format on
    return list;
}

/// Whether code that asks for one type of argument can work with another one. Each argument names an object.
bool can_take(ScriptValueType asked, ScriptValueType given) {
    // These three kinds of record begin with their name. That one fact is used in two opposite
    // ways below: it lets them pass where a text is asked for, and it keeps them from passing as a
    // number. An event binding is not among them, so it needs a test of its own in the last case.
    const bool begins_with_name = given == script || given == path || given == volume;
    // The answer depends on the direction. A path given where a text is asked for fits, but a text
    // given where a path is asked for does not, so the two parameters must not be swapped by a
    // caller.
    switch (asked) {
        // No look at the given type is needed, so even a number or an event binding passes here.
        case object:
            return true;
        // Text, object, script, path and volume pass, while a number or an event binding is
        // refused. For a given volume, the first two comparisons fail and begins_with_name
        // decides.
        case ScriptValueType::text:
            return given == asked || given == object || begins_with_name;  // an object brings an empty text
        // Path and volume share a rule but do not stand in for each other: with a volume asked and
        // a path given, the type is neither the asked one nor an object, so the answer is false.
        // Having a name at the start does not help here, because the handler needs the rest of the
        // record.
        case path:
        case volume:
            return given == asked || given == object;  // which means none
        // Nothing replaces these two, not even an object, which for a path or a volume would still
        // count as none. They are also the two types that check_description does not let a command
        // file leave out, so a handler that asks for one gets the real thing or is not run at all.
        case script:
        case event_binding:
            return given == asked;
        // Covers a number and whatever other type has no case above. A new type added to
        // ScriptValueType lands here without a warning, so decide whether this loose rule suits
        // it.
        default:
            // With a number asked, a given number, text or object passes; a script, path, volume
            // or event binding does not. Both halves are needed, since begins_with_name is false
            // for an event binding.
            return given != event_binding && !begins_with_name;  // anything but a record may stand for a number
    }
}

/// Takes its code from a command that the command file describes in another way.
void check_description(const Command& command, ScriptCommandDesc& description) {
    // Goes no further than the arguments that the handler reads. Unread ones may differ from the
    // command file without harm, and so may arguments that the file has beyond them. For
    // script_do_nothing the count is 0, so the loop body never runs and its commands always keep
    // their handler.
    for (u32 i = 0; i < command.read_count; ++i) {
        // The type comes from the function's signature, so it is the code's view; the command
        // file's view is read in the next step.
        const ScriptValueType asked = command.argument_types[i];
        // The count is tested first, because argument_types of the description may only be read
        // below argument_count. An argument that the file lacks is accepted unless it is a script
        // or an event binding. Example: a function with three parameters meets a description with
        // two. At i = 2 the test 2 < 2 fails, and a number asked for there still fits, while a
        // script asked for there does not.
        const bool fits = i < description.argument_count ? can_take(asked, description.argument_types[i])
                                                         : asked != script && asked != event_binding;
        // The first argument that does not fit settles the matter for the whole command. The
        // arguments before it were fine, but a handler cannot be called with only a part of them.
        if (!fits) {
            // The message counts arguments from 1, so the one at i = 0 is reported as argument 1.
            // It goes to stderr and stops nothing: the remaining commands are still bound, and
            // only this one loses its effect.
            std::fprintf(stderr, "[SCRIPT] %s does nothing: the command file tells another type of argument %u\n",
                         description.name, i + 1);
            // Takes back the handler of this description alone. Its entry stays where it is, so
            // the indices of other commands, and an index stored for this one, keep their meaning.
            description.handler = nullptr;
            // Leaves after one message. Going on would report further arguments of a command that
            // is already switched off.
            return;
        }
    }
}

}  // namespace

// Receives the index of command 3. It is needed although nothing reads it: the binding loop
// chooses a variable by the command's number, and without this entry the indices of the commands
// after it would land one variable too early.
constexpr Ptr<u32> assign_index{0x331154};        // never read
// Receives the index of command 4 and fills that place in the same way.
constexpr Ptr<u32> calculate_index{0x331150};     // never read
// Receives the index of command 6, the last one that is stored. Commands 5 and 6 have the same
// handler, so it is their names and indices that keep them apart, not the function.
constexpr Ptr<u32> script_start_index{0x331148};  // never read

// Works in two passes: the first sorts pointers to the commands by their number, the second binds
// them in that order. The descriptions from the command file must already be reachable through
// script_commands, because each bound command is compared with its own at once. Afterwards a
// command either has its handler, or has lost it with a message because its arguments do not fit,
// or got a negative index and was not checked.
GUEST_FUNCTION(sub_0004D6D0, script_command_bind_all);
void script_command_bind_all() {
    // One place for each command, all null at first. The second loop follows each pointer without
    // a test, so the first loop has to fill every place. It does so exactly when the numbers are 0
    // to size - 1, each used once.
    std::vector<const Command*> in_order(commands().size());
    // The loop variable has to be a reference. Its address is kept beyond this loop, and the
    // address of a copy would be dangling by the time the second loop uses it. The commands
    // themselves live in a static table that never changes, so the pointers stay good.
    for (const Command& command : commands()) {
        // Each command goes straight to the place of its number, so no sorting by comparison is
        // needed. The range check of at() catches a number that is too high: with 370 commands,
        // number 370 throws std::out_of_range. A number used twice is not noticed here; the later
        // entry replaces the earlier one, and the number that is missing in turn leaves a null
        // pointer behind.
        in_order.at(command.number) = &command;
    }
    // The code of blocks and of starting scripts asks for the places of these.
    const Ptr<u32> indices[] = {condition_index,   block_else_index, block_end_index,
                                assign_index,      calculate_index,  script_start_and_wait_index,
                                script_start_index};
    // Goes by number and not by the table's subjects, which leaves the groups in the table free to
    // move. The order matters most for "EmitterStart", whose two entries have different functions:
    // 20 brings script_level_effect_start and is always bound before 77 with script_emitter_start.
    // For "AnimationSwap", 13 and 192 bring the same function.
    for (const Command* command : in_order) {
        // The result is the command's place in script_commands. It need not equal the command's
        // number, which is why the code that needs such a place has to be told it through a
        // variable. It is signed so that a negative value can say that there is none.
        const s32 index = script_command_bind(command->name, command->handler);
        // A negative index has no description behind it, and using it below would read in front of
        // the array. The command is passed over without a message, and the loop goes on to the
        // next one.
        if (index >= 0) {
            // Comes after the binding on purpose. The check removes a handler by setting it to
            // null, and a later binding of the same entry could put it back.
            check_description(*command, (*script_commands)[index]);
        }
        // True for numbers 0 to 6, as indices has seven entries. They must stand there in the
        // order of the table's numbers: command 5 writes the sixth entry,
        // script_start_and_wait_index. This test lies outside the one for a negative index, so
        // such an index is stored as well. As a u32, -1 becomes 0xFFFFFFFF, which is larger than
        // any real place and so matches none.
        if (command->number < std::size(indices)) {
            *indices[command->number] = static_cast<u32>(index);
        }
    }
}

// Reports what the code knows about its commands, without a look at the command file, so it can be
// called before anything is bound, and a handler that the check removed makes no difference to it.
// The receiver is called once for each table entry, 370 times in all. It must hold a function,
// since calling an empty std::function throws std::bad_function_call.
void script_command_list(const std::function<void(Ptr<char>, const std::vector<ScriptValueType>&)>& receive) {
    // Follows the table, so the commands arrive by subject: 0 to 6 come first, then 63, 70 and 80.
    // A receiver that needs them by number has to get the order elsewhere, because the number is
    // not passed on. The two names that stand in the table twice also arrive twice.
    for (const Command& command : commands()) {
        // Passes the full list of types with the unread ones at its end, as a script has to write
        // them; which of them the handler reads is not told. The vector belongs to the static
        // table, so a receiver may keep a reference to it, but must not expect to change it.
        receive(command.name, command.argument_types);
    }
}

}  // namespace title
