// A blinking icon while a part of a level loads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Clears the object counts at level start and requests the loading icon's picture.
void loading_icon_reset();

/// Stops the loading icon's thread, waits for it and returns the game to play.
void loading_icon_stop();

/// Thread body: draws the blinking loading icon until it is asked to stop.
void loading_icon_run(u32 parameter);

/// Starts the thread that draws the loading icon.
void loading_icon_start();

/// Draws the icon in the screen's lower left corner.
void loading_icon_draw(Ptr<TextureRecord> icon);

inline constexpr Ptr<Ptr<TitleThreadRecord>> loading_icon_thread{0x356A50};  // null: the icon is not shown
inline constexpr Ptr<Ptr<ResourceRecord>> loading_icon_picture{0x356A60};

}  // namespace title
