// Checks before play whether a saved game fits on the disk and lets the player make room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> save_space_state{0x331790};        // 0 to 25
inline constexpr Ptr<u32> save_space_unread_word{0x331794};  // 0; nobody reads it
inline constexpr Ptr<u32> free_save_blocks{0x3317A0};        // of 16 KB
inline constexpr Ptr<Ptr<TextureRecord>> save_space_texture{0x3317A4};
inline constexpr Ptr<u32> save_space_second_unread_word{0x3317A8};  // 0; nobody reads it
inline constexpr Ptr<b8> save_space_is_done{0x3317B4};              // ends the screen
inline constexpr Ptr<Ptr<ResourceRecord>> save_space_picture{0x3317B8};
inline constexpr Ptr<u32> save_space_was_shown{0x3317BC};
inline constexpr Ptr<u32> save_space_choice{0x3317C0};  // highlighted answer, 0 to 2

inline constexpr Ptr<char> free_blocks_many_key{0x2037FC};

/// Each: presumably for this number of free blocks.
inline constexpr Ptr<char> free_blocks_1_key{0x203818};
inline constexpr Ptr<char> free_blocks_2_key{0x203830};
inline constexpr Ptr<char> free_blocks_3_key{0x203848};
inline constexpr Ptr<char> free_blocks_4_key{0x203860};
inline constexpr Ptr<char> free_blocks_5_key{0x203878};
inline constexpr Ptr<char> free_blocks_6_key{0x203890};
inline constexpr Ptr<char> free_blocks_7_key{0x2038A8};
inline constexpr Ptr<char> free_blocks_8_key{0x2038C0};
inline constexpr Ptr<char> free_blocks_9_key{0x2038D8};

inline constexpr Ptr<char> save_space_wait_key{0x2038F0};
inline constexpr Ptr<char> save_space_notice_key{0x203904};

/// Draws a message with its answers and highlights the selected one.
void save_space_screen_draw_panel(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2);

/// Loads the background picture of the screen.
void save_space_screen_load();

/// Reads the pad and carries out one step of the screen: question, space check, deletion or leaving.
void save_space_screen_update();

/// Draws the message of the current state.
void save_space_screen_draw();

/// Runs the screen in a frame loop of its own until the player leaves it.
void save_space_screen_run();

}  // namespace title
