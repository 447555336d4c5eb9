// What the game tells the engine when it starts it: sizes of the heap and the picture.
#pragma once

#include "guest/guest.h"

namespace title {

/// Start-up values of heap, display and engine.
struct EngineConfig {
    u32 flags;  // bit 0: windowed
    u32 width, height;
    u32 colour_depth;  // 16 or 32 bits
    u32 unknown_16;
    u32 multisample_count;
    u32 presentation;  // 0: at once, 2: every second vertical blank, else every blank
    u32 heap_size;
    u32 heap_descriptors;  // for each pool
    u32 heap_alignment;
    u32 draw_list_capacity;  // 0: 1024
    u32 sound_emitter_mode;
    u32 platform;  // decides on button layout, button pictures and thread priorities; the console is 3
    u32 unknown_52;
    u32 batch_capacity;    // vertices in each buffer of the primitive batch
    u32 push_buffer_size;  // 0 keeps the default
    u32 unknown_64[10];
    u32 light_limit;  // as many as the graphics library has
};
static_assert(sizeof(EngineConfig) == 108);

inline constexpr Ptr<EngineConfig> engine_config{0x36EA28};  // copy of what the game was started with

}  // namespace title
