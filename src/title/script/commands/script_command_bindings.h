// Binds the code of the 370 script commands to their names at start-up, so that level scripts can run them.
#pragma once

#include <functional>
#include <vector>

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_machine.h"

namespace title {

/// Binds the 370 command handlers to their descriptors by name, once at start-up.
void script_command_bind_all();

/// Tells of each command what scripts call it, and what it takes.
void script_command_list(const std::function<void(Ptr<char> name, const std::vector<ScriptValueType>& types)>& receive);

inline constexpr Ptr<u32> block_end_index{0x331144};  // index of the command that ends a block

/// Index of the command that starts a script and waits for it.
inline constexpr Ptr<u32> script_start_and_wait_index{0x33114C};

/// Index of the command that begins the other part of a block.
inline constexpr Ptr<u32> block_else_index{0x331158};

inline constexpr Ptr<u32> condition_index{0x33115C};  // index of the command that begins a block

inline constexpr Text door_wait_open_command{0x201BDC, "DoorWaitOpen"};               // command 367
inline constexpr Text behaviour_state_63_command{0x201C3C, "State63"};                // command 363
inline constexpr Text music_cue_set_levels_command{0x201C84, "CueSetLevels"};         // command 358
inline constexpr Text level_value_get_command{0x201CC8, "LevelValueGet"};             // command 354
inline constexpr Text camera_goal_set_command{0x201D44, "CameraGoalSet"};             // command 348
inline constexpr Text camera_goal_switch_command{0x201D54, "CameraGoalSwitch"};       // command 347
inline constexpr Text borrowed_objects_run_command{0x201D68, "BorrowedObjectsRun"};   // command 346
inline constexpr Text handover_wait_command{0x201DBC, "SetPieceWait"};                // command 342
inline constexpr Text camera_set_field_of_view_command{0x201ECC, "FieldOfView"};      // command 327
inline constexpr Text level_content_unload_command{0x201F44, "ContentUnload"};        // command 321
inline constexpr Text sound_fade_start_command{0x201F64, "SoundFadeStart"};           // command 319
inline constexpr Text tracked_id_get_command{0x201F78, "TrackedIdGet"};               // command 318
inline constexpr Text staged_sequence_run_command{0x202030, "SequenceRun"};           // command 308
inline constexpr Text level_change_to_saved_command{0x2020F0, "LevelChangeToSaved"};  // command 298
inline constexpr Text save_point_get_command{0x202114, "SavePointGet"};               // command 296
inline constexpr Text save_point_set_command{0x202124, "SavePointSet"};               // command 295
inline constexpr Text random_get_between_command{0x202180, "Pick"};                   // command 290
inline constexpr Text object_set_focusable_command{0x202188, "ObjectSetFocusable"};   // command 289
inline constexpr Text counter_reward_command{0x20219C, "CounterReward"};              // command 288
inline constexpr Text object_set_shown_command{0x2021B8, "ObjectSetShown"};           // command 287
inline constexpr Text cutscene_wait_end_command{0x2021F0, "CutsceneEnd"};             // command 284
inline constexpr Text counter_run_start_command{0x202210, "CounterRunStart"};         // command 282
inline constexpr Text counter_run_get_command{0x202224, "CounterRunGet"};             // command 281
inline constexpr Text beans_get_enough_command{0x2022F8, "GetEnough"};                // command 271
inline constexpr Text camera_reset_trails_command{0x2023D4, "CameraResetTrails"};     // command 258
inline constexpr Text camera_row_set_target_command{0x202548, "CameraRowSetTarget"};  // command 240

inline constexpr Text camera_set_zoom_command{0x2025F4, "SetZoom"};                   // command 229
inline constexpr Text cutscene_start_command{0x2027A4, "StartCutScene"};              // "StartCutScene": command 201
inline constexpr Text ride_course_add_command{0x202864, "HeroList1"};                 // command 188
inline constexpr Text flight_set_bonus_hits_command{0x202988, "FlightSetBonusHits"};  // command 169
inline constexpr Text flight_set_hoop_scale_command{0x2029F8, "HoopScale"};           // command 162
inline constexpr Text flight_get_score_command{0x202ACC, "FlightGetScore"};           // command 148
inline constexpr Text effect_start_command{0x202BA4, "EffectSend1"};                  // command 136
inline constexpr Text character_place_on_path_command{0x202CA0, "CharacterPlaceOnPath"};  // command 122
inline constexpr Text behaviour_state_34_command{0x202D28, "State34"};                    // command 114
inline constexpr Text prop_hand_over_command{0x202E28, "PropHandOver"};                   // command 101
inline constexpr Text ledge_set_test_command{0x202E7C, "LedgeSetTest"};                   // command 96
inline constexpr Text object_move_to_room_command{0x202F40, "ObjectMoveToRoom"};          // command 84
inline constexpr Text emitter_stop_command{0x202FA8, "EmitterStop"};                      // command 76
inline constexpr Text emitter_prerun_command{0x202FB4, "EmitterPrerun"};                  // command 75
inline constexpr Text room_activate_command{0x202FF0, "Activate"};                        // command 71
inline constexpr Text camera_shake_command{0x203014, "CameraShake"};                      // command 68
inline constexpr Text behaviour_state_18_command{0x20308C, "State18"};                    // command 60
inline constexpr Text behaviour_state_5_command{0x20319C, "State5"};                      // command 43
inline constexpr Text shadow_add_command{0x2031C4, "ShadowAdd"};                          // command 40
inline constexpr Text subframe_show_command{0x203238, "SubframeShow"};                    // command 33
inline constexpr Text object_sound_start_command{0x203254, "ObjectSound"};                // command 31
inline constexpr Text camera_shot_add_command{0x2032E4, "CameraShotAdd"};                 // command 21
inline constexpr Text emitter_start_command{0x2032F8, "EmitterStart"};                    // command 77 and 20
inline constexpr Text speech_wait_command{0x203398, "WaitForSpeech"};                     // "WaitForSpeech": command 11
inline constexpr Text speech_play_command{0x2033C4, "PlaySpeech"};                        // "PlaySpeech": command 8
inline constexpr Text debug_text_command{0x2033D0, "DebugText"};                          // command 7

}  // namespace title
