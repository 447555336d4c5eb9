// Takes a level from its set-up behind the loading screen through every frame to its tear-down.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/game_state.h"

namespace title {

inline constexpr Ptr<GameState> last_game_state{0x356514};  // before the last change
inline constexpr Ptr<u32> ticks_this_second{0x35652C};
inline constexpr Ptr<f32> ticks_last_second{0x3565B4};
inline constexpr Ptr<Ptr<ProfileSection>> level_profile_sections{0x356718};  // 10 entries; only the first four are made

inline constexpr Ptr<char> objects_profile_name{0x20D334};  // section whose share of the frame is measured
inline constexpr Ptr<char> draw_profile_name{0x20D340};
inline constexpr Ptr<char> scripts_profile_name{0x20D34C};
inline constexpr Ptr<char> frame_profile_name{0x20D354};
inline constexpr Ptr<char> shadow_picture_name{0x20D358};  // texture that shadow casters are drawn with
inline constexpr Ptr<char> common_archive_path{0x20D36C};  // mounted in every level
inline constexpr Ptr<char> extra_archive_path{0x20D39C};   // mounted in some levels only
inline constexpr Ptr<char> archive_ending{0x20D3B0};       // seven characters behind a level's name

/// Five characters; levels named so lie in an archive folder of their own.
inline constexpr Ptr<char> long_level_prefix{0x20D3C0};

/// Three characters; levels named so lie in an archive folder of their own.
inline constexpr Ptr<char> short_level_prefix{0x20D3D0};

inline constexpr Ptr<char> archive_folder{0x20D3D4};  // nine characters

/// Sets a level up behind the loading screen: archives, modules, content and first game state.
inline constexpr Original<void(Ptr<char> level_name, Ptr<char> key)> level_state_enter{0x001409F0};

/// Game update of one step: moves the game clock, then runs objects, scripts, events, doors and the camera.
inline constexpr Original<void()> level_state_update{0x001412C0};

/// Frame of a cutscene or level-flow state: runs the level flow, the module lists and the draw passes.
inline constexpr Original<void()> level_state_flow_frame{0x00141530};

/// Tears a level down: releases its content and modules and takes its archives away.
inline constexpr Original<void()> level_state_exit{0x001419A0};

/// Frame of a level state: catches up the fixed update steps, runs the entity pass and draws the current game state.
inline constexpr Original<void()> level_state_frame{0x00141D50};

}  // namespace title
