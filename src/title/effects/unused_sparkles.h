// A second list of sparkles like the placed ones. The game runs and draws it, but leaves it empty.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<PlacedSparkle>> unused_sparkles{0x34FA40};       // always null in the title
inline constexpr Ptr<Ptr<BufferRecord>> unused_sparkle_buffer{0x34FA44};  // what is drawn
inline constexpr Ptr<MaterialBlock> unused_sparkle_material{0x34FA48};
inline constexpr Ptr<u32> unused_sparkle_count{0x34FAA0};
inline constexpr Ptr<Ptr<ResourceRecord>> unused_sparkle_texture{0x34FAA4};
inline constexpr Ptr<u32> unused_sparkle_list_is_open{0x34FAA8};  // 1: entries can be added

void unused_sparkles_init();
void unused_sparkles_shutdown();

/// Turns each point on at random.
void unused_sparkles_update();
void unused_sparkles_draw();

}  // namespace title
