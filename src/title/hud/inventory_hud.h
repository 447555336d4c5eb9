// Draws the inventory page and the strip with the four counters.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// Belongs to the inventory drawing; neither it nor its arguments are explained yet.
inline constexpr Original<void()> inventory_hud_draw_detail{0x00029050};

/// Room callback: opens the inventory page when its room becomes active.
void inventory_hud_open(Ptr<RoomRecord> room, u32 user);

/// Room callback: closes the inventory page when its room goes.
void inventory_hud_close(Ptr<RoomRecord> room, u32 user);

/// Takes the page's ten pictures and the strip picture at level set-up.
void inventory_hud_load();

/// Frees the page's surfaces and pictures at level tear-down.
void inventory_hud_release();

/// Writes changed counters on their surfaces, before the frame of the screen begins.
void inventory_hud_draw_strip();
inline constexpr Unhooked<void()> inventory_hud_draw_strip_unhooked{0x00029740};

/// Draws the open inventory page, or a counter's change, each frame.
void inventory_hud_draw_page();
inline constexpr Unhooked<void()> inventory_hud_draw_page_unhooked{0x000299F0};

inline constexpr Ptr<u32> inventory_level{0x32E1EC};  // level for which the inventory display was loaded; 0: none

inline constexpr Text inventory_room_name{0x1FC6CC, "r9a"};

}  // namespace title
