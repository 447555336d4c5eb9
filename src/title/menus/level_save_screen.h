// Lets the player save the game from the pause menu inside a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace LevelSaveStates {
enum LevelSaveState : u32 {
    opened = 0,
    requesting = 1,
    saving = 2,  // follows the save manager
    closing = 4,
};
}  // namespace LevelSaveStates
using LevelSaveStates::LevelSaveState;

/// Loads the screen's picture at level set-up.
inline constexpr Original<void()> level_save_screen_load{0x000464A0};

/// Releases the screen's picture at level tear-down.
void level_save_screen_release();

/// Draws a prompt with up to three answers, the chosen one highlighted.
void level_save_screen_draw_choices(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2);

/// Opens the save screen over the running level.
void level_save_screen_open();

/// Whether the screen has finished. It says so once.
bool level_save_screen_finished();

/// Reads the pad, steps the save manager and passes on the player's answers.
inline constexpr Original<void()> level_save_screen_input_step{0x000465E0};

/// Draws the picture, the texts and the prompt that fit the save manager's state.
inline constexpr Original<void()> level_save_screen_draw_step{0x00046D30};

/// Runs the input step for the level frame.
void level_save_screen_update();

/// Runs the draw step for the level frame.
void level_save_screen_draw();

/// A character routine that opens the save screen; neither it nor its arguments are explained yet.
inline constexpr Original<void()> character_open_save_screen{0x000A5470};

inline constexpr Text button_hint_key{0x1FB7AC, "back"};       // label beside a button icon
inline constexpr Text select_caption_key{0x1FB834, "select"};  // caption under selections
inline constexpr Text yes_key{0x1FB8A8, "yes"};                // first answer of a question

}  // namespace title
