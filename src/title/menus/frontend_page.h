// Reads the player's input for the current menu page, draws it and fades from page to page.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/menus/menu_input.h"
#include "title/records.h"

namespace title {

namespace FrontendPages {
enum FrontendPage : u32 {
    options = 0,
    main_menu = 1,
    languages = 2,
    saved_games = 3,
    keep_options = 4,
    gallery = 5,
    bonus = 6,
    first_movie = 7,  // the movies follow one another while nobody touches the pad
    last_movie = 10,  // plays again and again
    left = 11,
};
}  // namespace FrontendPages
using FrontendPages::FrontendPage;

namespace MenuSounds {
/// Index in menu_sounds.
enum MenuSound : u32 { confirm = 0, move = 1, back = 2, level_test = 3 };
}  // namespace MenuSounds
using MenuSounds::MenuSound;

/// Picture of the frontend with the way it is drawn.
struct FrontendPicture {
    Ptr<ResourceRecord> file;    // null when nothing is loaded
    Ptr<TextureRecord> texture;  // data of file
    MaterialBlock material;      // how it is drawn; holds the texture too
};
static_assert(sizeof(FrontendPicture) == 92);

/// Clears the animated row colours of all pages at a page change.
void frontend_page_reset_rows();

/// Plays a menu sound from its start; `sound` is a MenuSound.
void frontend_page_play_sound(u32 sound);

/// Advances time, fades and page changes, reads the pad's directions and runs the current page's input.
void frontend_page_input();

/// Draws the current page and the fade over it, inside a render frame of its own when asked.
void frontend_page_draw(bool open_frame);

/// Lets this page fade out and another one follow.
void frontend_page_change(FrontendPage next);

/// Lets this page fade out and the frontend end, in favour of level Level::day_0 + `exit`.
void frontend_page_leave(s32 exit);

/// What the player presses on this page, where either confirm button counts.
MenuInput frontend_page_read_pad();

/// The row to which the player goes from one of so many, whose last one leads to the first. Plays the move sound.
s32 frontend_page_move(s32 row, s32 row_count, const MenuInput& input);

/// How many of the console's frames the last one was long. What a page moves by a fixed step in each frame moves by
/// this many steps. Over a movie, each of the movie's frames counts as one.
f64 frontend_frame_steps();

/// Loads a picture, which is then drawn as its alpha says.
void frontend_picture_load(Ptr<FrontendPicture> picture, Ptr<char> name);

/// Gives the picture back; nothing when there is none.
void frontend_picture_release(Ptr<FrontendPicture> picture);

/// Draws a picture, or what lies between two corners of it; nothing when there is none.
void frontend_picture_draw(Ptr<FrontendPicture> picture, f32 left, f32 top, f32 right, f32 bottom,
                           const Vec2& first = {0, 0}, const Vec2& last = {1, 1});

inline constexpr Ptr<f32> frontend_frame_time{0x322D48};  // seconds since the last frame

/// By MenuSound.
inline constexpr Array<Ptr<SoundVoice>, 4> menu_sounds{0x322D9C};

inline constexpr Ptr<f32> frontend_time{0x322DC8};  // seconds; -1 before the first frame

/// Seven of them are reset at each change of page.
inline constexpr Array<f32, 11> row_scales{0x3251A8};

inline constexpr Array<Vec4, 11> row_goal_colours{0x325284};  // the main menu shows and changes these
inline constexpr Ptr<s32> frontend_row{0x325334};             // chosen row of main menu and options page

inline constexpr Ptr<FrontendPage> frontend_page{0x325344};
inline constexpr Ptr<s32> frontend_exit{0x32534C};             // the frontend is left for level Level::day_0 + this
inline constexpr Ptr<f32> frontend_pulse{0x325350};            // swings between 0 and 0.6
inline constexpr Ptr<f32> frontend_pulse_direction{0x325354};  // above 0: rising, below 0: falling, 0: still
inline constexpr Ptr<f32> frontend_repeat_time{0x325358};      // seconds until a held direction counts again
inline constexpr Ptr<s32> frontend_vertical_step{0x32535C};    // 1 up, -1 down
inline constexpr Ptr<s32> frontend_horizontal_step{0x325360};  // -1, 0 or 1
inline constexpr Ptr<f32> frontend_fade{0x325368};             // 0: black, 1: fully shown
inline constexpr Ptr<b8> frontend_fades_in{0x32536C};
inline constexpr Ptr<b8> frontend_fades_out{0x32536D};  // a change of page is under way

}  // namespace title
