// Animates and draws a list of points whose counters advance at random; the game itself leaves this list empty.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<PlacedPoint>> random_counter_entries{0x34FA40};  // always null in the title
inline constexpr Ptr<Ptr<BufferRecord>> random_counter_buffer{0x34FA44};  // what is drawn
inline constexpr Ptr<MaterialBlock> random_counter_material{0x34FA48};
inline constexpr Ptr<u32> random_counter_count{0x34FAA0};
inline constexpr Ptr<Ptr<ResourceRecord>> random_counter_texture{0x34FAA4};
inline constexpr Ptr<u32> random_counter_list_is_open{0x34FAA8};  // 1: entries can be added

/// Empties the module and sets its add-entries flag.
inline constexpr Original<void()> random_counter_list_init{0x000F4930};

/// Frees the entry buffer, the draw object and the texture use.
inline constexpr Original<void()> random_counter_list_shutdown{0x000F4950};

/// Draws the entries in world space from the camera; nothing while the list is empty.
inline constexpr Original<void()> random_counter_list_draw{0x000F4990};

/// Raises each entry's counter at random and wraps it past the limit.
inline constexpr Original<void()> random_counter_list_update{0x000F4A20};

}  // namespace title
