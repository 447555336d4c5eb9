// Takes a level from its set-up behind the loading screen through every frame to its tear-down.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/game_state.h"

namespace title {

/// Sets a level up behind the loading screen: archives, modules, content and first game state.
inline constexpr Original<void(Ptr<char> level_name, Ptr<char> key)> level_state_enter{0x001409F0};

/// A step of play: moves the clock, then runs objects, scripts, events, doors and the camera.
inline constexpr Original<void()> level_state_update{0x001412C0};

/// The same for a level that is a cutscene.
inline constexpr Original<void()> level_state_flow_frame{0x00141530};

/// Tears a level down: releases its content and modules and takes its archives away.
inline constexpr Original<void()> level_state_exit{0x001419A0};

/// A frame of a level: the steps that are due, the rooms around the hero, then the picture.
inline constexpr Original<void()> level_state_frame{0x00141D50};

inline constexpr Ptr<f32> ticks_last_second{0x3565B4};

/// Five characters; levels named so lie in an archive folder of their own.
inline constexpr Text long_level_prefix{0x20D3C0, "stage"};

}  // namespace title
