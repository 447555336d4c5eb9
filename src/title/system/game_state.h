// What the game is doing: play, pause, menus or cutscenes, and which kind of level runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

namespace GameStates {
/// What runs in a level.
enum GameState : u32 {
    loading = 0,  // the level is set up; most releases then happen at once
    playing = 2,
    paused = 3,        // the pause menu is open
    collectibles = 4,  // the collectibles screen is open
    quest_notice = 5,  // a notice tells of a found quest item
    level_save = 6,    // the save screen inside a level
    level_change = 7,  // the screen fades, then another level begins
    cutscene = 9,
    caption_pages = 11,
};
}  // namespace GameStates
using GameStates::GameState;

namespace Levels {
/// Levels and the states of the frontend, which share their numbers. From first_cutscene to last_cutscene each is a
/// cutscene of its own.
enum Level : u32 {
    opening = 1,  // movies and title picture
    frontend = 2,
    day_0 = 6,  // the tutorial
    night_0 = 7,
    day_1 = 8,
    light_lesson = 9,
    night_1 = 10,
    day_2 = 11,
    bounce_lesson = 12,
    night_2 = 13,
    day_3 = 15,
    cutting_lesson = 16,
    night_3 = 17,
    beside_night_3 = 18,
    day_4 = 19,
    fire_lesson = 20,
    night_4 = 21,
    beside_night_4 = 22,
    day_5 = 23,
    match = 24,  // a script of day_5 starts it
    night_5 = 25,
    staged_encounter = 26,
    winglock_flight = 27,
    board_puzzle = 28,
    beam_duel = 29,
    beam_duel_2 = 30,  // nearly all code treats it like the first one
    day_6 = 31,
    first_cutscene = 32,
    snow_cutscene = 53,
    beam_duel_cutscene = 66,
    beam_duel_cutscene_2 = 67,
    cutscene_by_night = 71,
    last_cutscene = 74,
};
}  // namespace Levels
using Levels::Level;

namespace CameraModes {
/// What moves the player's view.
enum CameraMode : s32 {
    follow = 1,       // behind the hero
    look_around = 2,  // through his eyes
    timed_shot = 3,   // set by a script
    stored_view = 4,
    held_by_door = 5,
};
}  // namespace CameraModes
using CameraModes::CameraMode;

/// Whether the state shows a menu or notice over play, which stands still and silent meanwhile.
bool game_state_covers_play(GameState state);

/// True while the game is not in normal play, so that what moves by itself stands still.
bool shell_query_is_play_suspended();

// What the present level belongs to

u32 level_is_by_night();
u32 level_is_by_day();

/// The days and nights after the tutorial share one place, with its mirror, its living picture and its lights.
bool level_is_in_hub();

bool level_is_beam_duel();

/// The duel, or one of the cutscenes at the same place.
bool level_has_duel_scenery();

/// Changes the game state, keeps the old one and passes a pause on to music, models and sounds.
inline constexpr Original<void(GameState state)> game_state_set{0x00141060};

/// Second setter of the game state word; how it differs from game_state_set is not known.
inline constexpr Original<void(GameState state)> game_state_set_variant{0x00141120};

/// Returns to the game state before the last change and releases the pause menu's pictures.
inline constexpr Original<void()> game_state_restore{0x00141450};

/// Not 0: the free camera runs and the camera modes stand still.
inline constexpr Ptr<s32> camera_hold{0x31FA18};

inline constexpr Ptr<CameraMode> camera_mode{0x31F5D0};
inline constexpr Ptr<CameraMode> next_camera_mode{0x31F5DC};
inline constexpr Ptr<u32> cutscene_level{0x33FEF0};                 // level number - 31 in levels 32 to 74, else 0
inline constexpr Ptr<Ptr<InputDevice>> active_pad{0x356520};        // read anew in every tick
inline constexpr Ptr<u32> tick_count{0x356590};                     // ticks that have run, from the level's start
inline constexpr Ptr<f32> game_clock{0x356598};                     // seconds since the level began
inline constexpr Ptr<u32> pause_menu_is_blocked{0x35659C};          // not 0: a pause does not open the menu
inline constexpr Ptr<Ptr<ActorRecord>> hero_actor{held<0x3565B0>};  // null before a level has him
inline constexpr Ptr<GameState> game_state{0x3566C0};
inline constexpr Ptr<Level> requested_level{0x356BB4};        // taken over at the next pass of the main loop
inline constexpr Ptr<Ptr<TitleTimer>> title_clock{0x356C5C};  // counts stopwatch_rate units a second
inline constexpr Ptr<Level> current_level{0x356CC4};          // 0 before the first
inline constexpr Ptr<Ptr<CameraNode>> view_camera{0x356CCC};  // from which the player sees and hears the world

/// Nights and most of what they lead to; many lights stay off there.
inline constexpr Ptr<u32> is_level_by_night{0x34FA24};

/// Days with their lessons and the match; other lights stay off there.
inline constexpr Ptr<u32> is_level_by_day{0x34FA28};

inline constexpr Ptr<const u32> ticks_per_second{0x21B7B8};  // steps of the game in a second
inline constexpr Ptr<const f32> frame_duration{0x21B7BC};    // seconds between two game frames

}  // namespace title
