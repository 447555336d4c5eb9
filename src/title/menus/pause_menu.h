// The pause menu in a level: resume, save, options, sound levels and quit.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/drawing/material_block.h"
#include "title/records.h"

namespace title {

namespace PausePages {
enum PausePage : s32 {
    opened = 0,
    finished = 1,  // play goes on
    rows = 2,
    closing_soon = 4,
    closing = 10,
    question = 16,  // whether to quit
    settings = 32,  // a page of the program's own
};
}  // namespace PausePages
using PausePages::PausePage;

/// Picture of the pause menu with the way it is drawn.
struct PausePicture {
    Ptr<ResourceRecord> file;
    MaterialBlock material;  // how it is drawn; the draw puts the texture in
};
static_assert(sizeof(PausePicture) == 88);

/// Loads the pause menu's pictures and sounds at level set-up.
void pause_menu_load();

/// Frees the pause menu's pictures and sounds at level tear-down.
void pause_menu_release();

/// Sets the animated colours of all rows to 0.
void pause_menu_reset_colours();

/// Returns true once when the menu has closed, so that the level frame resumes the game.
bool pause_menu_take_finished();

/// Draws the button picture below the row list.
void pause_menu_draw_hint_panel();
inline constexpr Unhooked<void()> pause_menu_draw_hint_panel_unhooked{0x00030510};

namespace PauseSounds {
enum PauseSound : u32 { move, confirm, close };
}
using PauseSounds::PauseSound;

void pause_menu_play_sound(PauseSound sound);

/// Gives the menu's two pictures back to the resource loader when the game resumes.
void pause_menu_drop_pictures();

/// Resets the menu and asks for its pictures when the game is paused.
void pause_menu_open();

/// Reads the pad and runs the pause menu for one frame.
void pause_menu_update();
inline constexpr Unhooked<void()> pause_menu_update_unhooked{0x000307F0};

/// Draws the current page of the pause menu.
void pause_menu_draw();
inline constexpr Unhooked<void()> pause_menu_draw_unhooked{0x00030F00};

inline constexpr Ptr<f32> pause_close_delay{0x32E628};  // seconds until the menu closes
inline constexpr Ptr<f32> pause_frame_time{0x32E62C};   // seconds since the last frame; 0 after opening
inline constexpr Ptr<f32> pause_time{0x32E630};         // seconds; 0 after opening

inline constexpr Ptr<PausePage> pause_page{0x32E638};

/// 0 to 9, with the rows of the PC version up to 12.
inline constexpr Ptr<s32> pause_row{0x32E644};

inline constexpr Array<f32, 12> pause_row_scales{0x32E648};

/// Move towards the colour of a chosen or other row.
inline constexpr Array<Vec4, 12> pause_row_colours{0x32E678};

inline constexpr Ptr<s32> pause_answer{0x32E7F8};                  // 1: yes, 0: no
inline constexpr Ptr<PausePicture> pause_second_slider{0x32E800};  // picture second_slider_name
inline constexpr Ptr<PausePicture> pause_first_slider{0x32E858};   // picture first_slider_name
inline constexpr Ptr<f32> icon_pause_time{0x338A94};               // set to 1 when a menu has closed

inline constexpr Array<const Ptr<char>, 3> pause_sound_names{0x211900};  // by PauseSound

inline constexpr Ptr<char> pause_hint_key{0x2118E0};

}  // namespace title
