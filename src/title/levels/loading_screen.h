// The loading screen with its progress bar.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Thread body: draws the loading picture with its progress bar and fade.
void loading_screen_run(u32 parameter);

/// Requests the loading pictures, mutes the sound and starts the loading-screen thread.
void loading_screen_start();

/// Stops the loading-screen thread, releases its pictures and restores the sound.
void loading_screen_stop();

inline constexpr Ptr<Ptr<TitleThreadRecord>> loading_screen_thread{0x356BA0};  // null while there is no such screen

}  // namespace title
