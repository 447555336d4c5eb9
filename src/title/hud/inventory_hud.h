// Draws the inventory page and the strip with the four counters.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Belongs to the inventory drawing; not explained yet.
inline constexpr Original<void()> inventory_hud_draw_detail{0x00029050};

/// Room callback: opens the inventory page when its room becomes active.
inline constexpr Original<void(Ptr<RoomRecord> room, u32 user)> inventory_hud_open{0x00029250};

/// Room callback: closes the inventory page when its room goes.
inline constexpr Original<void(Ptr<RoomRecord> room, u32 user)> inventory_hud_close{0x000292E0};

/// Takes the page's ten pictures and the strip picture at level set-up.
inline constexpr Original<void()> inventory_hud_load{0x00029390};

/// Frees the page's surfaces and pictures at level tear-down.
inline constexpr Original<void()> inventory_hud_release{0x000295A0};

/// Draws the strip with the four counters each frame.
inline constexpr Original<void()> inventory_hud_draw_strip{0x00029740};

/// Draws the open inventory page each frame.
inline constexpr Original<void()> inventory_hud_draw_page{0x000299F0};

}  // namespace title
