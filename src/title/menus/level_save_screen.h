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

inline constexpr Ptr<s32> level_save_choice{0x211EF8};       // highlighted answer, -1: none
inline constexpr Ptr<s32> level_save_input_state{0x211F1C};  // save_state in the last input step

/// Save_state in the last draw step; nothing is highlighted in the frame in which it changes.
inline constexpr Ptr<s32> level_save_drawn_state{0x211F20};

inline constexpr Ptr<Ptr<TextureRecord>> level_save_texture{0x331110};
inline constexpr Ptr<s32> level_save_slot{0x331114};  // slot of the game in play when the save begins; -1: none
inline constexpr Ptr<LevelSaveState> level_save_state{0x331124};
inline constexpr Ptr<s32> level_save_reserved_word{0x331134};  // -1 once the screen was opened, nobody reads it
inline constexpr Ptr<f32> level_save_scale{0x331138};          // 1 once the screen was opened
inline constexpr Ptr<Ptr<ResourceRecord>> level_save_picture{0x331140};

inline constexpr Ptr<const PanelColour> level_save_highlight_colour{0x211EFC};  // of the chosen answer
inline constexpr Ptr<const PanelColour> level_save_normal_colour{0x211F0C};     // of the other answers

/// Loads the screen's picture at level set-up.
inline constexpr Original<void()> level_save_screen_load{0x000464A0};

/// Releases the screen's picture at level tear-down.
void level_save_screen_release();

/// Draws a prompt with up to three answers, the chosen one highlighted.
void level_save_screen_draw_choices(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2);

/// Opens the save screen over the running level.
void level_save_screen_open();

/// Returns true once when the screen's state word is 18 and clears the word.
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

}  // namespace title
