// The texts of the image that script_command_bindings reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Gives the addresses of the names by which the script commands are known, so that the binding
// code can match a handler to its command by name. The characters stay in the image: a constant
// holds just the place where a text begins, fixed at compile time, so it fits only an image laid
// out this way. Addresses rise from 0x201BB0 to 0x2033D0 while command numbers fall from 369 to 7.
// Two of the texts serve two commands each, so 361 constants cover 363 commands. The numbers stand
// in comments alone, so whoever uses a constant must pair it with the right handler.
inline constexpr Ptr<char> room_volume_enable_command{0x201BB0};            // command 369
inline constexpr Ptr<char> card_get_owned_command{0x201BCC};                // command 368
inline constexpr Ptr<char> door_wait_open_command{0x201BDC};                // command 367
inline constexpr Ptr<char> caption_set_hold_language_command{0x201BEC};     // command 366
inline constexpr Ptr<char> room_volume_add_command{0x201C08};               // command 365
inline constexpr Ptr<char> caption_set_speed_language_command{0x201C20};    // command 364
// The 63 is not the command number, which is 363; that the last two digits agree is chance.
// Elsewhere they don't: behaviour_state_66_command is command 340 and behaviour_state_65_command
// is command 332. Take the command number from the comment, never from a behaviour_state name.
inline constexpr Ptr<char> behaviour_state_63_command{0x201C3C};            // command 363
inline constexpr Ptr<char> caption_set_hold_command{0x201C4C};              // command 362
inline constexpr Ptr<char> caption_set_speed_command{0x201C5C};             // command 361
inline constexpr Ptr<char> item_notice_wait_command{0x201C6C};              // command 360
inline constexpr Ptr<char> room_objects_notify_command{0x201C78};           // command 359
inline constexpr Ptr<char> music_cue_set_levels_command{0x201C84};          // command 358
inline constexpr Ptr<char> frame_place_command{0x201C94};                   // command 357
inline constexpr Ptr<char> followed_object_restart_command{0x201CAC};       // command 356
inline constexpr Ptr<char> motion_remove_command{0x201CB8};                 // command 355
inline constexpr Ptr<char> level_value_get_command{0x201CC8};               // command 354
// The quoted name shows how the texts are packed. It has 21 characters, 22 bytes with its closing
// zero, and rounding up to a multiple of four gives 24, or 0x18. 0x201CD8 + 0x18 = 0x201CF0, which
// is where the next text begins. The same sum works for the other quoted names and is a quick test
// of an address after an edit.
inline constexpr Ptr<char> card_pack_collect_command{0x201CD8};             // "CollectWizardCardPack": command 353
inline constexpr Ptr<char> animated_character_queue_command{0x201CF0};      // command 352
// This command and the one with props have a text each, 0x201D04 and 0x201D14. The name that a
// script uses thus decides between them, not an argument, and each needs its own handler bound to
// its own constant.
inline constexpr Ptr<char> cutscene_select_command{0x201D04};               // command 351
inline constexpr Ptr<char> cutscene_select_with_props_command{0x201D14};    // command 350
// The next text begins at 0x201D44, which is 0x20 or 32 bytes further on. The name here can
// therefore have at most 31 characters before its closing zero.
inline constexpr Ptr<char> camera_set_focus_timing_command{0x201D24};       // command 349
inline constexpr Ptr<char> camera_goal_set_command{0x201D44};               // command 348
inline constexpr Ptr<char> camera_goal_switch_command{0x201D54};            // command 347
inline constexpr Ptr<char> borrowed_objects_run_command{0x201D68};          // command 346
inline constexpr Ptr<char> music_cues_suspend_command{0x201D80};            // command 345
inline constexpr Ptr<char> light_preset_select_command{0x201D90};           // command 344
inline constexpr Ptr<char> hero_loop_animation_command{0x201DB0};           // command 343
inline constexpr Ptr<char> handover_wait_command{0x201DBC};                 // command 342
inline constexpr Ptr<char> timed_move_start_command{0x201DCC};              // command 341
inline constexpr Ptr<char> behaviour_state_66_command{0x201DD8};            // command 340
inline constexpr Ptr<char> hero_cast_knock_back_command{0x201DE4};          // command 339
inline constexpr Ptr<char> scene_light_add_command{0x201DF8};               // command 338
inline constexpr Ptr<char> timed_sounds_start_command{0x201E10};            // command 337
inline constexpr Ptr<char> beam_opponent_renew_parts_command{0x201E24};     // command 336
inline constexpr Ptr<char> music_cue_set_command{0x201E30};                 // command 335
inline constexpr Ptr<char> music_cue_switch_command{0x201E40};              // command 334
inline constexpr Ptr<char> focus_set_quick_rebuild_command{0x201E50};       // command 333
inline constexpr Ptr<char> behaviour_state_65_command{0x201E70};            // command 332
inline constexpr Ptr<char> object_file_under_room_command{0x201E80};        // command 331
inline constexpr Ptr<char> object_light_release_command{0x201E8C};          // command 330
inline constexpr Ptr<char> object_light_start_on_command{0x201EA0};         // command 329
inline constexpr Ptr<char> object_light_start_command{0x201EB8};            // command 328
inline constexpr Ptr<char> camera_set_field_of_view_command{0x201ECC};      // command 327
inline constexpr Ptr<char> collectibles_extend_pages_command{0x201ED8};     // command 326
inline constexpr Ptr<char> card_present_command{0x201EF4};                  // command 325
// The camera_row names stand in two groups: commands 324 and 323 here, and 241 to 239 further
// down, from 0x202534. A change that touches all of them has to look in both places, since
// neighbours in this list are neighbours by number and not by subject.
inline constexpr Ptr<char> camera_row_set_minimum_command{0x201F04};        // command 324
inline constexpr Ptr<char> camera_row_set_keep_distance_command{0x201F1C};  // command 323
inline constexpr Ptr<char> caption_page_open_command{0x201F2C};             // command 322
inline constexpr Ptr<char> level_content_unload_command{0x201F44};          // command 321
inline constexpr Ptr<char> level_content_load_command{0x201F54};            // command 320
inline constexpr Ptr<char> sound_fade_start_command{0x201F64};              // command 319
inline constexpr Ptr<char> tracked_id_get_command{0x201F78};                // command 318
inline constexpr Ptr<char> aura_remove_command{0x201F94};                   // command 317
inline constexpr Ptr<char> aura_add_command{0x201FA4};                      // command 316
// Only 8 bytes separate this text from the next, 0x201FC0 - 0x201FB8, so it has at most seven
// characters and a closing zero. The fade-in text after it has the same room. An eighth character
// written in place would push the zero onto the first byte of the following name and spoil both.
inline constexpr Ptr<char> screen_fade_out_command{0x201FB8};               // command 315
inline constexpr Ptr<char> screen_fade_in_command{0x201FC0};                // command 314
inline constexpr Ptr<char> tracked_id_set_command{0x201FC8};                // command 313
inline constexpr Ptr<char> tracked_id_add_command{0x201FE4};                // command 312
inline constexpr Ptr<char> motion_set_object_offset_command{0x201FF8};      // command 311
inline constexpr Ptr<char> object_status_wait_command{0x202008};            // command 310
inline constexpr Ptr<char> behaviour_state_64_command{0x20201C};            // command 309
inline constexpr Ptr<char> staged_sequence_run_command{0x202030};           // command 308
inline constexpr Ptr<char> effect_fire_at_point_command{0x20203C};          // command 307
inline constexpr Ptr<char> effect_fire_at_object_command{0x20205C};         // command 306
inline constexpr Ptr<char> camera_look_override_command{0x202078};          // command 305
inline constexpr Ptr<char> debug_number_command{0x202088};                  // command 304
inline constexpr Ptr<char> object_switch_faded_command{0x2020A0};           // command 303
inline constexpr Ptr<char> view_fade_switch_command{0x2020B4};              // command 302
inline constexpr Ptr<char> camera_show_board_command{0x2020C4};             // command 301
inline constexpr Ptr<char> board_seat_hero_command{0x2020D4};               // command 300
inline constexpr Ptr<char> board_mark_square_command{0x2020E0};             // command 299
inline constexpr Ptr<char> level_change_to_saved_command{0x2020F0};         // command 298
inline constexpr Ptr<char> health_hud_show_command{0x202104};               // command 297
inline constexpr Ptr<char> save_point_get_command{0x202114};                // command 296
inline constexpr Ptr<char> save_point_set_command{0x202124};                // command 295
inline constexpr Ptr<char> game_get_resumed_command{0x202134};              // command 294
inline constexpr Ptr<char> inventory_remove_command{0x202140};              // command 293
inline constexpr Ptr<char> progress_word_set_command{0x202150};             // command 292
inline constexpr Ptr<char> camera_set_follow_target_command{0x202168};      // command 291
// The three random_get names are far apart: this is command 290, while the index and fraction ones
// are 27 and 26. Their texts are also bounded differently: 8 bytes here (0x202188 - 0x202180), 16
// for the index one and 8 for the fraction one.
inline constexpr Ptr<char> random_get_between_command{0x202180};            // command 290
inline constexpr Ptr<char> object_set_focusable_command{0x202188};          // command 289
inline constexpr Ptr<char> counter_reward_command{0x20219C};                // command 288
inline constexpr Ptr<char> object_set_shown_command{0x2021B8};              // command 287
// Names that begin with counter are scattered over the numbers: 288 and 286 here, 283 to 281 just
// below, and 196 to 193 much further down. Check all of these places before adding a constant, as
// a second one with the same name would not compile.
inline constexpr Ptr<char> counter_get_command{0x2021CC};                   // command 286
inline constexpr Ptr<char> object_lend_to_room_command{0x2021DC};           // command 285
inline constexpr Ptr<char> cutscene_wait_end_command{0x2021F0};             // command 284
inline constexpr Ptr<char> counter_run_end_command{0x2021FC};               // command 283
inline constexpr Ptr<char> counter_run_start_command{0x202210};             // command 282
inline constexpr Ptr<char> counter_run_get_command{0x202224};               // command 281
inline constexpr Ptr<char> board_lay_out_command{0x202238};                 // command 280
inline constexpr Ptr<char> board_reset_command{0x20224C};                   // command 279
inline constexpr Ptr<char> focus_set_sight_test_command{0x202260};          // command 278
inline constexpr Ptr<char> hero_veil_take_off_command{0x20227C};            // command 277
inline constexpr Ptr<char> hero_veil_put_on_command{0x202290};              // command 276
inline constexpr Ptr<char> camera_set_freeze_command{0x2022A4};             // command 275
inline constexpr Ptr<char> spells_give_starting_command{0x2022B4};          // command 274
inline constexpr Ptr<char> duel_scenery_change_command{0x2022CC};           // command 273
inline constexpr Ptr<char> collectibles_screen_wait_command{0x2022E4};      // command 272
inline constexpr Ptr<char> beans_get_enough_command{0x2022F8};              // command 271
// State numbers do not follow command numbers: 0 stands here at command 270, 61 at command 268,
// and 5 only at command 43. Sorting these lines by state would lose the falling order of commands
// that the list keeps.
inline constexpr Ptr<char> behaviour_state_0_command{0x202304};             // command 270
inline constexpr Ptr<char> sounding_object_start_command{0x202310};         // command 269
inline constexpr Ptr<char> behaviour_state_61_command{0x202320};            // command 268
inline constexpr Ptr<char> item_buy_command{0x202330};                      // command 267
// No single difference turns a state number into a command number. 268 - 61, 266 - 59 and 265 - 58
// all give 207, but a few lines on 263 - 60 gives 203. A loop that worked out one from the other
// would bind wrong names, so each pair has to be written out.
inline constexpr Ptr<char> behaviour_state_59_command{0x202344};            // command 266
inline constexpr Ptr<char> behaviour_state_58_command{0x202358};            // command 265
inline constexpr Ptr<char> quest_item_find_command{0x20236C};               // command 264
inline constexpr Ptr<char> behaviour_state_60_command{0x202378};            // command 263
inline constexpr Ptr<char> slot_object_reset_command{0x202388};             // command 262
inline constexpr Ptr<char> room_items_pair_command{0x20239C};               // command 261
inline constexpr Ptr<char> room_items_bind_command{0x2023B0};               // command 260
inline constexpr Ptr<char> collectibles_screen_open_command{0x2023C4};      // command 259
inline constexpr Ptr<char> camera_reset_trails_command{0x2023D4};           // command 258
inline constexpr Ptr<char> camera_set_trail_command{0x2023EC};              // command 257
inline constexpr Ptr<char> icon_meter_start_command{0x202404};              // command 256
// In the ignored names the number is the command number, unlike in the behaviour_state names.
// Binding goes by name, so a command that does nothing needs its text as much as one that does
// something; the constant is not spare because its handler is empty.
inline constexpr Ptr<char> ignored_255_command{0x202418};                   // command 255, which does nothing
inline constexpr Ptr<char> focus_set_height_factor_command{0x20242C};       // command 254
inline constexpr Ptr<char> focus_set_height_test_command{0x202440};         // command 253
inline constexpr Ptr<char> behaviour_state_53_command{0x202458};            // command 252
inline constexpr Ptr<char> followed_object_stop_command{0x202468};          // command 251
// Opposite commands do not keep one order. Here remove is 250 and add is 249, but in the next pair
// show is 248 and hide is 247. Read the name on each line when writing bindings; counting on a
// pattern would swap the two halves of a pair.
inline constexpr Ptr<char> sprite_light_remove_command{0x202478};           // command 250
inline constexpr Ptr<char> sprite_light_add_command{0x202494};              // command 249
inline constexpr Ptr<char> sprite_show_command{0x2024AC};                   // command 248
inline constexpr Ptr<char> sprite_hide_command{0x2024C0};                   // command 247
inline constexpr Ptr<char> camera_set_focus_trail_command{0x2024D0};        // command 246
inline constexpr Ptr<char> sprites_set_speed_command{0x2024E0};             // command 245
inline constexpr Ptr<char> behaviour_state_51_command{0x202500};            // command 244
inline constexpr Ptr<char> creature_release_command{0x202510};              // command 243
inline constexpr Ptr<char> effect_part_start_command{0x20251C};             // command 242
inline constexpr Ptr<char> camera_row_set_radius_command{0x202534};         // command 241
inline constexpr Ptr<char> camera_row_set_target_command{0x202548};         // command 240
inline constexpr Ptr<char> camera_row_enable_command{0x20255C};             // command 239

/// Command 238; also the event type that the panel raises.
inline constexpr Ptr<char> task_panel_show_command{0x20256C};

inline constexpr Ptr<char> follow_camera_snap_command{0x202578};           // command 237
inline constexpr Ptr<char> tasks_retire_command{0x202590};                 // command 236
inline constexpr Ptr<char> behaviour_state_48_command{0x20259C};           // command 235
inline constexpr Ptr<char> room_set_object_command{0x2025A8};              // command 234
inline constexpr Ptr<char> box_list_add_command{0x2025B4};                 // command 233
inline constexpr Ptr<char> object_timed_motion_add_command{0x2025C0};      // command 232
inline constexpr Ptr<char> camera_set_profile_command{0x2025CC};           // command 231
inline constexpr Ptr<char> award_page_step_command{0x2025E0};              // command 230
inline constexpr Ptr<char> camera_set_zoom_command{0x2025F4};              // command 229
inline constexpr Ptr<char> nav_grid_add_box_command{0x2025FC};             // command 228
// Commands 227 to 222 form one run of six music names. The music_cue names, at 358, 335 and 334,
// and music_cues_suspend_command at 345 are separate commands, though a search for music finds
// them all.
inline constexpr Ptr<char> music_stop_command{0x20260C};                   // command 227
inline constexpr Ptr<char> music_play_once_command{0x202618};              // command 226
inline constexpr Ptr<char> music_switch_through_command{0x202624};         // command 225
inline constexpr Ptr<char> music_switch_command{0x202630};                 // command 224
inline constexpr Ptr<char> music_add_sample_command{0x20263C};             // command 223
inline constexpr Ptr<char> music_add_stream_command{0x20264C};             // command 222
inline constexpr Ptr<char> item_name_list_add_command{0x20265C};           // command 221
inline constexpr Ptr<char> platforms_reset_command{0x20266C};              // command 220
// The 3 belongs to the constant's name and is not a command number, which is 219. Numbers in these
// names thus come in several kinds, and just the comment at the end of the line gives the command.
inline constexpr Ptr<char> object_glance_set_mode_3_command{0x202680};     // command 219
inline constexpr Ptr<char> object_glance_start_command{0x20268C};          // command 218
inline constexpr Ptr<char> subframe_animation_end_command{0x202694};       // command 217
inline constexpr Ptr<char> character_hold_command{0x2026A4};               // command 216
inline constexpr Ptr<char> scenery_switch_request_command{0x2026B4};       // command 215
inline constexpr Ptr<char> scenery_switch_add_command{0x2026CC};           // command 214
inline constexpr Ptr<char> behaviour_state_42_command{0x2026E0};           // command 213
inline constexpr Ptr<char> foothold_add_command{0x2026F0};                 // command 212
inline constexpr Ptr<char> slider_add_command{0x2026FC};                   // command 211
inline constexpr Ptr<char> hero_resume_command{0x20270C};                  // command 210
inline constexpr Ptr<char> hero_hold_command{0x20271C};                    // command 209
// Stop and end are two separate commands here, 208 and 206, with texts at 0x202728 and 0x202744.
// The start has two forms as well, 207 and 205. Near synonyms in these names must not be merged,
// because each stands for a different text.
inline constexpr Ptr<char> camera_side_stop_command{0x202728};             // command 208
inline constexpr Ptr<char> camera_side_start_room_command{0x202738};       // command 207
inline constexpr Ptr<char> camera_side_end_command{0x202744};              // command 206
inline constexpr Ptr<char> camera_side_start_command{0x202754};            // command 205
inline constexpr Ptr<char> character_walk_on_command{0x202768};            // command 204
// This name is the first 17 characters of "CollectWizardCardPack", command 353. A comparison of
// names has to go on to the closing zero: one that stopped after 17 characters would take either
// command for the other. With the zero it is 18 bytes, rounded up to 20, and 0x202780 + 0x14 =
// 0x202794.
inline constexpr Ptr<char> card_collect_command{0x202780};                 // "CollectWizardCard": command 203
inline constexpr Ptr<char> cutscene_ignore_command{0x202794};              // command 202
// The text has a capital S in the middle, while the constant treats cutscene as one word and puts
// it first. The spelling of a constant is no guide to the spelling of its text, so a name typed in
// by hand must be copied from the image and not worked out from here.
inline constexpr Ptr<char> cutscene_start_command{0x2027A4};               // "StartCutScene": command 201
inline constexpr Ptr<char> hero_knock_down_command{0x2027B4};              // command 200
// Commands 199 and 198 both do nothing, yet each has a text of its own, 16 bytes apart. Having the
// same effect is no reason to share a constant: the names differ, so binding by name needs both.
inline constexpr Ptr<char> ignored_199_command{0x2027C4};                  // command 199, which does nothing
inline constexpr Ptr<char> ignored_198_command{0x2027D4};                  // command 198, which does nothing
inline constexpr Ptr<char> named_light_get_command{0x2027E4};              // command 197
inline constexpr Ptr<char> counter_mark_changed_command{0x2027F8};         // command 196
inline constexpr Ptr<char> counter_show_change_command{0x20280C};          // command 195
inline constexpr Ptr<char> counter_subtract_command{0x202820};             // command 194
inline constexpr Ptr<char> counter_add_command{0x202834};                  // command 193
// The numbers step from 193 to 191 because command 192 has the same text as command 13,
// animation_swap_play_once_command at 0x203378. The addresses show no gap: 0x202834 + 0x10 =
// 0x202844, so nothing lies between the two texts for another constant to name.
inline constexpr Ptr<char> behaviour_state_41_command{0x202844};           // command 191
inline constexpr Ptr<char> search_place_add_command{0x202850};             // command 190
// The constant's name says more than its text can. The next text starts at 0x202864, 8 bytes on,
// which leaves room for seven characters and the closing zero.
inline constexpr Ptr<char> search_place_add_filled_command{0x20285C};      // command 189
inline constexpr Ptr<char> ride_course_add_command{0x202864};              // command 188
// Here the packing leaves no spare byte. "SetTaskComplete" has 15 characters, so its zero is the
// 16th byte and "AddTask" starts right after it at 0x202880. That name in turn has seven
// characters and fills its 8 bytes up to 0x202888. A reader that missed the zero would run
// straight into the next name.
inline constexpr Ptr<char> task_complete_command{0x202870};                // "SetTaskComplete": command 187
inline constexpr Ptr<char> task_add_command{0x202880};                     // "AddTask": command 186
inline constexpr Ptr<char> award_page_close_command{0x202888};             // command 185
inline constexpr Ptr<char> award_page_open_command{0x202898};              // command 184
inline constexpr Ptr<char> collectibles_state_enter_command{0x2028B0};     // command 183
inline constexpr Ptr<char> character_set_running_command{0x2028CC};        // command 182
inline constexpr Ptr<char> character_allow_idling_command{0x2028D8};       // command 181
inline constexpr Ptr<char> behaviour_state_39_command{0x2028E8};           // command 180
// From here down to command 144 the list deals with flight and its courses. Four names in that run
// do not begin with flight: swarm_course (157), gate_course (155), guided_course (154) and
// chase_course (151). A search for flight alone passes them by.
inline constexpr Ptr<char> flight_set_pitch_limits_command{0x2028F8};      // command 179
inline constexpr Ptr<char> flight_set_yaw_limits_command{0x202908};        // command 178
inline constexpr Ptr<char> flight_course_place_objects_command{0x202918};  // command 177
inline constexpr Ptr<char> flight_set_mode_speed_command{0x202928};        // command 176
// Two commands have close names: flight_effect_stop_command is 175 and flight_effect_end_command
// is 173, with the reset to defaults, 174, between them. Their texts are at 0x202938 and 0x202950,
// so they are bound separately.
inline constexpr Ptr<char> flight_effect_stop_command{0x202938};           // command 175
inline constexpr Ptr<char> flight_reset_defaults_command{0x202944};        // command 174
inline constexpr Ptr<char> flight_effect_end_command{0x202950};            // command 173
inline constexpr Ptr<char> flight_set_panel_time_command{0x20295C};        // command 172
inline constexpr Ptr<char> flight_set_difficulty_command{0x202968};        // command 171
inline constexpr Ptr<char> flight_course_append_command{0x202978};         // command 170
inline constexpr Ptr<char> flight_set_bonus_hits_command{0x202988};        // command 169
// The 168 is the command number, and so are 167, 166 and 165 below and the 147 in
// flight_get_value_147_command; they give no index of a parameter. These four addresses are
// exactly 0x10 apart, so one wrong hexadecimal digit still points at a valid name. It would
// compile and bind a handler to a neighbour's command.
inline constexpr Ptr<char> flight_set_parameter_168_command{0x20299C};     // command 168
inline constexpr Ptr<char> flight_set_parameter_167_command{0x2029AC};     // command 167
inline constexpr Ptr<char> flight_set_parameter_166_command{0x2029BC};     // command 166
inline constexpr Ptr<char> flight_set_parameter_165_command{0x2029CC};     // command 165
inline constexpr Ptr<char> flight_restart_command{0x2029DC};               // command 164
inline constexpr Ptr<char> flight_set_free_flight_command{0x2029EC};       // command 163
inline constexpr Ptr<char> flight_set_hoop_scale_command{0x2029F8};        // command 162
inline constexpr Ptr<char> flight_set_speeds_command{0x202A04};            // command 161
inline constexpr Ptr<char> flight_set_swarm_speeds_command{0x202A10};      // command 160
inline constexpr Ptr<char> flight_set_guide_ranges_command{0x202A24};      // command 159
inline constexpr Ptr<char> flight_course_end_command{0x202A34};            // command 158
inline constexpr Ptr<char> swarm_course_set_up_command{0x202A40};          // command 157
inline constexpr Ptr<char> flight_course_tear_down_command{0x202A50};      // command 156
inline constexpr Ptr<char> gate_course_set_up_command{0x202A60};           // command 155
inline constexpr Ptr<char> guided_course_set_up_command{0x202A74};         // command 154
inline constexpr Ptr<char> flight_hoop_course_start_command{0x202A84};     // command 153
inline constexpr Ptr<char> flight_gates_show_command{0x202A94};            // command 152
// chase_course_set_up_command belongs to the run of flight commands by number, 151. The other
// chase names, 134 and 133, stand beside the patrol names 132 to 129 instead, so the shared first
// word does not mark one family.
inline constexpr Ptr<char> chase_course_set_up_command{0x202AA4};          // command 151
inline constexpr Ptr<char> flight_disable_boost_command{0x202AB4};         // command 150
inline constexpr Ptr<char> flight_ignore_value_command{0x202AC0};          // command 149
inline constexpr Ptr<char> flight_get_score_command{0x202ACC};             // command 148
inline constexpr Ptr<char> flight_get_value_147_command{0x202ADC};         // command 147
inline constexpr Ptr<char> flight_align_to_hero_command{0x202AF0};         // command 146
inline constexpr Ptr<char> flight_end_command{0x202AFC};                   // command 145
inline constexpr Ptr<char> flight_start_command{0x202B08};                 // command 144
// This is the third quoted name that starts with "Collect", after those of commands 353 and 203,
// so the first seven characters cannot tell them apart. It takes 21 bytes with its zero and 24
// when rounded up: 0x202B14 + 0x18 = 0x202B2C.
inline constexpr Ptr<char> item_collect_command{0x202B14};                 // "CollectInventoryItem": command 143
inline constexpr Ptr<char> item_take_command{0x202B2C};                    // command 142
inline constexpr Ptr<char> item_get_owned_command{0x202B40};               // command 141
// The firing commands differ by target and have a name each: at the hero is 140 here, at a point
// is 307 and at an object is 306. A change common to the three has to be made at both ends of the
// list.
inline constexpr Ptr<char> effect_fire_at_hero_command{0x202B50};          // command 140
inline constexpr Ptr<char> effect_stop_command{0x202B64};                  // command 139
inline constexpr Ptr<char> effect_burst_command{0x202B78};                 // command 138
inline constexpr Ptr<char> effect_hold_command{0x202B90};                  // command 137
inline constexpr Ptr<char> effect_start_command{0x202BA4};                 // command 136
inline constexpr Ptr<char> behaviour_state_40_command{0x202BB8};           // command 135
inline constexpr Ptr<char> chase_check_arrival_command{0x202BCC};          // command 134
inline constexpr Ptr<char> chase_start_command{0x202BE4};                  // command 133
inline constexpr Ptr<char> patrol_alert_at_hero_command{0x202BF8};         // command 132
inline constexpr Ptr<char> patrol_check_arrival_command{0x202C14};         // command 131
inline constexpr Ptr<char> patrol_set_facing_command{0x202C28};            // command 130
inline constexpr Ptr<char> patrol_start_command{0x202C3C};                 // command 129
inline constexpr Ptr<char> behaviour_state_38_command{0x202C4C};           // command 128
inline constexpr Ptr<char> door_close_command{0x202C58};                   // command 127
inline constexpr Ptr<char> door_open_command{0x202C64};                    // command 126
// The constant puts the thing first and the text puts the verb first. Searching the source for a
// name seen in a level script thus succeeds only where a comment quotes the text, which is so for
// eleven of the constants. The others have to be found through the address or the command number.
inline constexpr Ptr<char> door_lock_command{0x202C70};                    // "LockDoor": command 125
inline constexpr Ptr<char> creature_react_command{0x202C7C};               // command 124
inline constexpr Ptr<char> character_go_command{0x202C8C};                 // command 123
inline constexpr Ptr<char> character_place_on_path_command{0x202CA0};      // command 122
inline constexpr Ptr<char> character_place_facing_hero_command{0x202CBC};  // command 121
inline constexpr Ptr<char> character_set_path_stop_command{0x202CD4};      // command 120
inline constexpr Ptr<char> behaviour_state_36_command{0x202CE8};           // command 119
inline constexpr Ptr<char> behaviour_state_56_command{0x202CF4};           // command 118
inline constexpr Ptr<char> behaviour_state_35_command{0x202D00};           // command 117
inline constexpr Ptr<char> model_release_command{0x202D10};                // command 116
inline constexpr Ptr<char> model_load_command{0x202D1C};                   // command 115
inline constexpr Ptr<char> behaviour_state_34_command{0x202D28};           // command 114
inline constexpr Ptr<char> named_light_switch_command{0x202D34};           // command 113
inline constexpr Ptr<char> slider_add_lit_command{0x202D44};               // command 112
inline constexpr Ptr<char> named_light_add_command{0x202D58};              // command 111
inline constexpr Ptr<char> encounter_set_partner_command{0x202D6C};        // command 110
inline constexpr Ptr<char> encounter_end_command{0x202D8C};                // command 109
inline constexpr Ptr<char> behaviour_state_52_command{0x202DA0};           // command 108
inline constexpr Ptr<char> behaviour_state_47_command{0x202DB0};           // command 107
inline constexpr Ptr<char> behaviour_state_50_command{0x202DC8};           // command 106
inline constexpr Ptr<char> behaviour_state_46_command{0x202DDC};           // command 105
inline constexpr Ptr<char> behaviour_state_44_command{0x202DF0};           // command 104
inline constexpr Ptr<char> character_add_candidate_command{0x202E00};      // command 103
inline constexpr Ptr<char> object_dismiss_command{0x202E18};               // command 102
inline constexpr Ptr<char> prop_hand_over_command{0x202E28};               // command 101
// State 43 has two commands, 100 for a position and 99 for a facing, each with its own text. A
// state number therefore cannot serve as a key that picks out one command, and the ending of the
// name has to be kept.
inline constexpr Ptr<char> behaviour_state_43_position_command{0x202E38};  // command 100
inline constexpr Ptr<char> behaviour_state_43_facing_command{0x202E4C};    // command 99
inline constexpr Ptr<char> actor_set_state_flag_command{0x202E58};         // command 98
inline constexpr Ptr<char> behaviour_state_54_command{0x202E6C};           // command 97
inline constexpr Ptr<char> ledge_set_test_command{0x202E7C};               // command 96
inline constexpr Ptr<char> footstep_play_command{0x202E8C};                // command 95
inline constexpr Ptr<char> behaviour_state_32_command{0x202E98};           // command 94
inline constexpr Ptr<char> behaviour_state_31_command{0x202EA8};           // command 93
// This command breaks the run of states around it. Above it the difference is 62, as in 94 - 32
// and 93 - 31; below it the difference is 61, as in 91 - 30 and 89 - 28. Leaving it out when
// counting would shift the pairs on one side by one.
inline constexpr Ptr<char> ignored_92_command{0x202EB4};                   // command 92, which does nothing
inline constexpr Ptr<char> behaviour_state_30_command{0x202EC4};           // command 91
inline constexpr Ptr<char> behaviour_state_29_command{0x202ED4};           // command 90
inline constexpr Ptr<char> behaviour_state_28_command{0x202EE8};           // command 89
inline constexpr Ptr<char> subframe_attach_to_node_command{0x202EF4};      // command 88
inline constexpr Ptr<char> behaviour_state_25_command{0x202F0C};           // command 87
inline constexpr Ptr<char> ignored_86_command{0x202F1C};                   // command 86, which does nothing
inline constexpr Ptr<char> follow_camera_place_command{0x202F2C};          // command 85
inline constexpr Ptr<char> object_move_to_room_command{0x202F40};          // command 84
inline constexpr Ptr<char> behaviour_state_27_command{0x202F54};           // command 83
inline constexpr Ptr<char> context_action_unlock_command{0x202F60};        // command 82
inline constexpr Ptr<char> context_action_set_command{0x202F6C};           // command 81
inline constexpr Ptr<char> program_end_command{0x202F80};                  // command 80
inline constexpr Ptr<char> object_resources_wait_command{0x202F88};        // command 79
inline constexpr Ptr<char> model_set_light_mask_command{0x202F94};         // command 78
// The numbers step from 78 to 76 because command 77 shares the text of command 20,
// emitter_start_command at 0x2032F8. The stop and prerun commands, 76 and 75, are thus listed
// here, but the start that goes with them is near the end of the list.
inline constexpr Ptr<char> emitter_stop_command{0x202FA8};                 // command 76
inline constexpr Ptr<char> emitter_prerun_command{0x202FB4};               // command 75
inline constexpr Ptr<char> room_wait_ready_command{0x202FC8};              // command 74
inline constexpr Ptr<char> rooms_deactivate_all_command{0x202FD8};         // command 73
inline constexpr Ptr<char> room_deactivate_command{0x202FE4};              // command 72
inline constexpr Ptr<char> room_activate_command{0x202FF0};                // command 71
inline constexpr Ptr<char> value_clear_command{0x202FFC};                  // command 70
inline constexpr Ptr<char> ignored_69_command{0x203008};                   // command 69, which does nothing
inline constexpr Ptr<char> camera_shake_command{0x203014};                 // command 68
inline constexpr Ptr<char> shadows_refresh_command{0x203020};              // command 67
inline constexpr Ptr<char> shadow_configure_command{0x203030};             // command 66
inline constexpr Ptr<char> object_ignore_value_command{0x203048};          // command 65
inline constexpr Ptr<char> pad_vibrate_command{0x20305C};                  // command 64
inline constexpr Ptr<char> value_set_constant_command{0x203064};           // command 63
inline constexpr Ptr<char> nav_grid_add_obstacle_command{0x203070};        // command 62
inline constexpr Ptr<char> ignored_61_command{0x203080};                   // command 61, which does nothing
inline constexpr Ptr<char> behaviour_state_18_command{0x20308C};           // command 60
inline constexpr Ptr<char> shadow_set_vector_command{0x203098};            // command 59
inline constexpr Ptr<char> nav_grid_load_command{0x2030A8};                // command 58
inline constexpr Ptr<char> ignored_57_command{0x2030B8};                   // command 57, which does nothing
inline constexpr Ptr<char> ignored_56_command{0x2030C8};                   // command 56, which does nothing
inline constexpr Ptr<char> motion_set_turn_command{0x2030D8};              // command 55
inline constexpr Ptr<char> motion_set_offset_command{0x2030E8};            // command 54
inline constexpr Ptr<char> ignored_53_command{0x2030F8};                   // command 53, which does nothing
// From here down to command 43 the state number is the command number less 38: 52 - 38 = 14 and 43
// - 38 = 5. The rule holds for these ten lines only; command 60 goes with state 18, a difference
// of 42.
inline constexpr Ptr<char> behaviour_state_14_command{0x203108};           // command 52
inline constexpr Ptr<char> behaviour_state_13_command{0x203118};           // command 51
inline constexpr Ptr<char> behaviour_state_12_command{0x20312C};           // command 50
inline constexpr Ptr<char> behaviour_state_11_command{0x20313C};           // command 49
inline constexpr Ptr<char> behaviour_state_10_command{0x203150};           // command 48
inline constexpr Ptr<char> behaviour_state_9_command{0x203160};            // command 47
inline constexpr Ptr<char> behaviour_state_8_command{0x203170};            // command 46
inline constexpr Ptr<char> behaviour_state_7_command{0x20317C};            // command 45
inline constexpr Ptr<char> behaviour_state_6_command{0x203190};            // command 44
inline constexpr Ptr<char> behaviour_state_5_command{0x20319C};            // command 43
inline constexpr Ptr<char> level_change_command{0x2031A8};                 // command 42
inline constexpr Ptr<char> shadow_remove_command{0x2031B4};                // command 41
inline constexpr Ptr<char> shadow_add_command{0x2031C4};                   // command 40
inline constexpr Ptr<char> room_get_active_command{0x2031D0};              // command 39
inline constexpr Ptr<char> object_hand_over_command{0x2031E0};             // command 38
inline constexpr Ptr<char> animation_wait_command{0x2031F0};               // command 37
inline constexpr Ptr<char> camera_shot_set_zoom_command{0x203204};         // command 36
inline constexpr Ptr<char> camera_shot_set_target_command{0x203214};       // command 35
inline constexpr Ptr<char> ignored_34_command{0x203224};                   // command 34, which does nothing
inline constexpr Ptr<char> subframe_show_command{0x203238};                // command 33
inline constexpr Ptr<char> object_sound_stop_command{0x203248};            // command 32
inline constexpr Ptr<char> object_sound_start_command{0x203254};           // command 31
inline constexpr Ptr<char> object_switch_command{0x203260};                // command 30
inline constexpr Ptr<char> object_set_updating_command{0x203270};          // command 29
inline constexpr Ptr<char> seconds_wait_command{0x20327C};                 // command 28
inline constexpr Ptr<char> random_get_index_command{0x203284};             // command 27
inline constexpr Ptr<char> random_get_fraction_command{0x203294};          // command 26
inline constexpr Ptr<char> bean_counter_show_command{0x20329C};            // command 25
inline constexpr Ptr<char> camera_shots_wait_command{0x2032B0};            // command 24
inline constexpr Ptr<char> camera_shots_end_command{0x2032C0};             // command 23
inline constexpr Ptr<char> camera_shot_append_command{0x2032D0};           // command 22
inline constexpr Ptr<char> camera_shot_add_command{0x2032E4};              // command 21
// One text names two commands, 77 and 20, so the name alone cannot tell them apart. A search that
// stopped at its first match would reach just one of the two, and the other would stay without a
// handler.
inline constexpr Ptr<char> emitter_start_command{0x2032F8};                // command 77 and 20
inline constexpr Ptr<char> event_binding_switch_command{0x203308};         // command 19
inline constexpr Ptr<char> object_attach_to_node_command{0x203318};        // command 18
inline constexpr Ptr<char> object_place_at_node_command{0x203328};         // command 17
inline constexpr Ptr<char> animation_named_play_loop_command{0x203334};    // command 16
inline constexpr Ptr<char> animation_named_play_once_command{0x203350};    // command 15
inline constexpr Ptr<char> animation_swap_play_loop_command{0x203364};     // command 14
// Commands 13 and 192 share this text, the second of the two cases in the list. Giving 192 a
// constant of its own with this address would add nothing, as it would still name the same
// characters. The loop form above, command 14, has a text to itself.
inline constexpr Ptr<char> animation_swap_play_once_command{0x203378};     // command 13 and 192
inline constexpr Ptr<char> speech_get_running_command{0x203388};           // command 12
// "WaitForSpeech" and "FadeOutSpeech" both have 13 characters and take 16 bytes with zero and
// padding. Checking the distance between addresses would not reveal that the two had been swapped;
// only reading the characters does.
inline constexpr Ptr<char> speech_wait_command{0x203398};                  // "WaitForSpeech": command 11
inline constexpr Ptr<char> speech_fade_out_command{0x2033A8};              // "FadeOutSpeech": command 10
// Eight characters do not fit in 8 bytes, because the closing zero is a ninth. The text is padded
// to 12 bytes, and 0x2033B8 + 0xC = 0x2033C4, where "PlaySpeech" begins.
inline constexpr Ptr<char> subtitle_show_command{0x2033B8};                // "Subtitle": command 9
inline constexpr Ptr<char> speech_play_command{0x2033C4};                  // "PlaySpeech": command 8
// This is the highest address and the lowest command number in the list. No later constant bounds
// the text, so its length cannot be judged from a distance as with the others, and a reader has
// only the closing zero to stop at.
inline constexpr Ptr<char> debug_text_command{0x2033D0};                   // command 7

}  // namespace title
