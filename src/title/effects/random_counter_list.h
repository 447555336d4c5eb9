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

void random_counter_list_init();
void random_counter_list_shutdown();

/// Turns each point on at random.
void random_counter_list_update();
void random_counter_list_draw();

}  // namespace title
