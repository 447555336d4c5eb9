// Runs the menus outside the levels, from loading their pictures to leaving for a game.
#pragma once

#include "guest/guest.h"
#include "title/menus/frontend_page.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<b8> game_was_resumed{0x322D50};                   // play began from a saved game
inline constexpr Ptr<s32> resumed_save_point{0x322DAC};                // 0: none
inline constexpr Ptr<u32> previous_presentation{0x322DB4};             // presentation before the frontend was entered
inline constexpr Ptr<Ptr<ResourceRecord>> menu_sound_files{0x322DB8};  // 4 entries; of menu_sounds
inline constexpr Ptr<char> left_button_file{0x324458};                 // 48 entries

/// Steps to the gallery's previous picture; left and right may be the other way round.
inline constexpr Ptr<FrontendPicture> left_button_picture{0x324488};

inline constexpr Ptr<char> right_button_file{0x3244E4};  // 48 entries
inline constexpr Ptr<FrontendPicture> right_button_picture{0x324514};
inline constexpr Ptr<char> left_arrow_file{0x324570};                // 48 entries
inline constexpr Ptr<FrontendPicture> left_arrow_picture{0x3245A0};  // beside the gallery's picture
inline constexpr Ptr<char> right_arrow_file{0x3245FC};               // 48 entries
inline constexpr Ptr<FrontendPicture> right_arrow_picture{0x32462C};
inline constexpr Ptr<FrontendPicture> backdrop_picture{0x3246E4};  // behind most pages
inline constexpr Ptr<char> backdrop_file{0x324740};                // 48 entries

/// Buttons of a pad, from which rows and gallery show a part.
inline constexpr Ptr<FrontendPicture> buttons_picture{0x324770};

inline constexpr Ptr<char> buttons_file{0x3247CC};                // 48 entries
inline constexpr Ptr<FrontendPicture> undrawn_picture{0x3247FC};  // loaded with the others, but nothing draws it
inline constexpr Ptr<char> undrawn_file{0x324858};                // 48 entries
inline constexpr Ptr<FrontendPicture> logo_picture{0x32499C};     // above the main menu, by language
inline constexpr Ptr<char> logo_file{0x3249F8};                   // 48 entries
inline constexpr Ptr<FrontendPicture> sparkle_picture{0x324A28};
inline constexpr Ptr<char> sparkle_file{0x324A84};                     // 48 entries
inline constexpr Ptr<FrontendPicture> first_slider_picture{0x324AB4};  // bar of a sound level
inline constexpr Ptr<FrontendPicture> second_slider_picture{0x324B10};

/// Released with the frontend; nothing makes them.
inline constexpr Ptr<Ptr<SceneFrame>> frontend_frames{held<0x324B6C, 3>};

inline constexpr Ptr<Ptr<ResourceRecord>> language_pictures{0x324B8C};  // 17 entries; by language

/// The frontend begins with the language page and is left for state 1 after it.
inline constexpr Ptr<b8> must_choose_language{0x325374};

inline constexpr Ptr<Ptr<FontRecord>> frontend_font{0x325378};
inline constexpr Ptr<Ptr<SoundStream>> frontend_music{0x32537C};      // null when none plays
inline constexpr Ptr<f32> last_menu_input_time{0x325384};             // seconds of the background movie
inline constexpr Ptr<f32> frontend_brightness{0x325388};              // 1 to 10; nothing shows it
inline constexpr Ptr<f32> frontend_brightness_goal{0x32538C};         // -1: falling to 1
inline constexpr Ptr<Ptr<SoundSample>> menu_sound_samples{0x325390};  // 4 entries; data of menu_sound_files

/// Nobody has touched the pad: the movies follow one another.
inline constexpr Ptr<b8> movies_go_on{0x3253A4};

inline constexpr Ptr<const FrontendPage> first_frontend_page{0x211028};  // the main menu; pages also go back to it
inline constexpr Ptr<const Ptr<char>> menu_sound_names{0x21102C};        // 4 entries; in the order of menu_sounds

/// 17 entries; part of the name of the logo picture, by language.
inline constexpr Ptr<const Ptr<char>> logo_names{0x211520};

/// Stores whether play began from a saved game.
void frontend_state_set_resumed(u8 value);

/// Releases the frontend's pictures, sounds, font and string table when the top-level state machine leaves it.
void frontend_state_exit();

/// Movie callback of pages 7 to 10: returns true and ends the movie loop when a confirm button is pressed, or when
/// there is no movie.
bool frontend_state_test_movie_skip();

/// Returns true when the running game was started from a saved game.
bool frontend_state_get_resumed();

/// Sets the options to their defaults: language word 0, all switches on, all sound levels full.
void frontend_state_reset_options();

/// Loads everything the menu pages need and starts on the first page with a fade-in.
void frontend_state_enter();
void frontend_state_enter_unhooked();

/// Movie callback that runs the menu over the background movie; returns true when the movie must stop.
bool frontend_state_step_movie();

/// Runs one frame of the frontend: a movie for the movie pages, else input and drawing of the current page.
inline constexpr Original<void()> frontend_state_update{0x00023D50};

}  // namespace title
