// Runs the menus outside the levels, from loading their pictures to leaving for a game.
#pragma once

#include "guest/guest.h"
#include "title/menus/frontend_page.h"
#include "title/records.h"

namespace title {

/// Stores whether play began from a saved game.
void frontend_state_set_resumed(u8 value);

/// Releases the frontend's pictures, sounds, font and string table when the top-level state machine leaves it.
void frontend_state_exit();

/// Movie callback of pages 7 to 10: returns true and ends the movie loop when a confirm button is pressed, or when
/// there is no movie.
bool frontend_state_test_movie_skip();

/// Returns true when the running game was started from a saved game.
bool frontend_state_get_resumed();

/// Sets the options that a player begins with: all is on and as loud as it gets.
void frontend_state_reset_options();

/// Loads everything the menu pages need and starts on the first page with a fade-in.
void frontend_state_enter();
void frontend_state_enter_unhooked();

/// Movie callback that runs the menu over the background movie; returns true when the movie must stop.
bool frontend_state_step_movie();

/// Runs one frame of the frontend: a movie for the movie pages, else input and drawing of the current page.
inline constexpr Original<void()> frontend_state_update{0x00023D50};

/// Of the buttons that turn pages, for platform_text_choose.
inline constexpr Ptr<char> left_button_names[] = {Text{0x1FBA04, "menus\\trigger_l.tga"},
                                                  Text{0x1FB9C8, "menus\\trigger_l.tga"},
                                                  Text{0x1FB97C, "menus\\trigger_l.tga"}};
inline constexpr Ptr<char> right_button_names[] = {Text{0x1FB9EC, "menus\\trigger_r.tga"},
                                                   Text{0x1FB9A4, "menus\\trigger_r.tga"},
                                                   Text{0x1FB954, "menus\\trigger_r.tga"}};

inline constexpr Ptr<b8> game_was_resumed{0x322D50};     // play began from a saved game
inline constexpr Ptr<s32> resumed_save_point{0x322DAC};  // 0: none

/// Steps to the gallery's previous picture; left and right may be the other way round.
inline constexpr Ptr<FrontendPicture> left_button_picture{0x324488};

inline constexpr Ptr<FrontendPicture> right_button_picture{0x324514};
inline constexpr Ptr<FrontendPicture> left_arrow_picture{0x3245A0};  // beside the gallery's picture
inline constexpr Ptr<FrontendPicture> right_arrow_picture{0x32462C};
inline constexpr Ptr<FrontendPicture> backdrop_picture{0x3246E4};  // behind most pages

/// Buttons of a pad, from which rows and gallery show a part.
inline constexpr Ptr<FrontendPicture> buttons_picture{0x324770};

inline constexpr Ptr<FrontendPicture> logo_picture{0x32499C};  // above the main menu, by language
inline constexpr Ptr<char> logo_file{0x3249F8};                // 48 entries
inline constexpr Ptr<FrontendPicture> sparkle_picture{0x324A28};
inline constexpr Ptr<FrontendPicture> first_slider_picture{0x324AB4};  // bar of a sound level
inline constexpr Ptr<FrontendPicture> second_slider_picture{0x324B10};

inline constexpr Array<Ptr<ResourceRecord>, 17> language_pictures{0x324B8C};  // by language

/// The frontend begins with the language page and is left for the opening after it.
inline constexpr Ptr<b8> must_choose_language{0x325374};

inline constexpr Ptr<Ptr<FontRecord>> frontend_font{0x325378};
inline constexpr Ptr<Ptr<SoundStream>> frontend_music{0x32537C};  // null when none plays

inline constexpr Ptr<const FrontendPage> first_frontend_page{0x211028};  // the main menu; pages also go back to it

/// Part of the name of the logo picture, by language.
inline constexpr Array<const Ptr<char>, 17> logo_names{0x211520};

inline constexpr Text logo_format{0x1FB508, "menus\\%s.tga"};  // file of logo_picture; takes an entry of logo_names
inline constexpr Text frontend_text_name{0x1FB524, "ui"};  // of the font and the string table; at most three characters
inline constexpr Text second_slider_name{0x1FB8D8, "menus\\empty.tga"};
inline constexpr Text first_slider_name{0x1FB8F8, "menus\\full.tga"};
inline constexpr Text right_arrow_name{0x1FB91C, "menus\\right.tga"};
inline constexpr Text left_arrow_name{0x1FB938, "menus\\left.tga"};

}  // namespace title
