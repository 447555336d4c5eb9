// Reads the player's input for the current menu page, draws it and fades from page to page.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/records.h"

namespace title {

/// Picture of the frontend with the way it is drawn.
struct FrontendPicture {
    Ptr<ResourceRecord> file;    // null when nothing is loaded
    Ptr<TextureRecord> texture;  // data of file
    MaterialBlock material;      // how it is drawn; holds the texture too
};
static_assert(sizeof(FrontendPicture) == 92);

inline constexpr Ptr<f32> frontend_frame_time{0x322D48};  // seconds since the last frame

/// 4 entries; 0: confirm, 1: move, 2: back, 3: test of a sound level.
inline constexpr Ptr<Ptr<SoundVoice>> menu_sounds{0x322D9C};

inline constexpr Ptr<f32> frontend_time{0x322DC8};  // seconds; -1 before the first frame

/// 11 entries; seven of them are reset at each change of page.
inline constexpr Ptr<f32> row_scales{0x3251A8};

/// 11 entries; move towards row_goal_colours; seven are cleared at each change of page.
inline constexpr Ptr<Vec4> row_colours{0x3251D4};

inline constexpr Ptr<Vec4> row_goal_colours{0x325284};  // 11 entries; the main menu shows and changes these
inline constexpr Ptr<s32> frontend_row{0x325334};       // chosen row of main menu and options page

/// 0 options, 1 main menu, 2 languages, 3 saved games, 4 keep options, 5 gallery, 6 bonus, 7 to 10 movies, 11 left.
inline constexpr Ptr<u32> frontend_page{0x325344};

inline constexpr Ptr<u32> next_frontend_page{0x325348};         // taken when the fade-out ends; 11 leaves the frontend
inline constexpr Ptr<s32> frontend_exit{0x32534C};              // the frontend is left for level or state 6 + this
inline constexpr Ptr<f32> frontend_pulse{0x325350};             // swings between 0 and 0.6
inline constexpr Ptr<f32> frontend_pulse_direction{0x325354};   // above 0: rising, below 0: falling, 0: still
inline constexpr Ptr<f32> frontend_repeat_time{0x325358};       // seconds until a held direction counts again
inline constexpr Ptr<s32> frontend_vertical_step{0x32535C};     // 1 up, -1 down
inline constexpr Ptr<s32> frontend_horizontal_step{0x325360};   // -1, 0 or 1
inline constexpr Ptr<Ptr<InputDevice>> frontend_pad{0x325364};  // read anew in every frame of the frontend only
inline constexpr Ptr<f32> frontend_fade{0x325368};              // 0: black, 1: fully shown
inline constexpr Ptr<bool> frontend_fades_in{0x32536C};
inline constexpr Ptr<bool> frontend_fades_out{0x32536D};  // a change of page is under way

/// Clears the animated row colours of all pages at a page change.
inline constexpr Original<void()> frontend_page_reset_rows{0x0001D170};

/// Plays a menu sound from its start: 0 confirm, 1 move, 2 back, 3 level test.
inline constexpr Original<void(u32 sound)> frontend_page_play_sound{0x0001D3F0};

/// Advances time, fades and page changes, reads the pad's directions and runs the current page's input.
inline constexpr Original<void()> frontend_page_input{0x000234B0};

/// Draws the current page and the fade over it, inside a render frame of its own when asked.
inline constexpr Original<void(bool open_frame)> frontend_page_draw{0x000239E0};

}  // namespace title
