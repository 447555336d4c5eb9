// What describes the console and the running title: hardware, settings of the player, launch data, sections.
#pragma once

#include <array>
#include <string>

#include "guest/types.h"

namespace kernel {

/// Fills the data that the title reads through its import slots. The title's image is loaded.
void system_start();

// The player's settings, by the numbers under which the console keeps them.
enum class Setting : u32 {
    time_zone = 0x000,  // minutes from local time to universal time
    language = 0x007,
    video_flags = 0x008,
    audio_flags = 0x009,
    video_region = 0x103,
    game_region = 0x104,
};

/// A setting; 0 for those that nobody has made.
u32 system_setting(Setting setting);

/// What the title tells the program that it wants to start next; empty when it tells nothing.
std::string describe_launch_data();

/// The key of the console and the title for saved games.
std::array<u8, 16> signature_key();

}  // namespace kernel
