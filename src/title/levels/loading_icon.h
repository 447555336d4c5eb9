// A blinking icon while a part of a level loads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<TitleEvent>> loading_icon_finished{0x356948};       // set when its thread ends
inline constexpr Ptr<Ptr<TitleThreadRecord>> loading_icon_thread{0x356A50};  // null: the icon is not shown
inline constexpr Ptr<bool> loading_icon_must_stop{0x356A54};
inline constexpr Ptr<Ptr<ResourceRecord>> loading_icon_picture{0x356A60};

inline constexpr Ptr<char> loading_icon_picture_name{0x20DA3C};

/// Clears the object counts at level start and requests the loading icon's picture.
inline constexpr Original<void()> loading_icon_reset{0x00147770};

/// Stops the loading icon's thread, waits for it and returns the game to play.
inline constexpr Original<void()> loading_icon_stop{0x00147A40};

/// Thread body: draws the blinking loading icon until it is asked to stop.
inline constexpr Original<void(u32 parameter)> loading_icon_run{0x00147A90};

/// Starts the thread that draws the loading icon.
inline constexpr Original<void()> loading_icon_start{0x00147C30};

}  // namespace title
