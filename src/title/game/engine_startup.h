// Starts the engine's heap, renderer, sound emitters and draw list in the right order.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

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
    u32 unknown_48[3];
    u32 push_buffer_size;  // 0 keeps the default
    u32 unknown_64[11];
};
static_assert(sizeof(EngineConfig) == 108);

inline constexpr Ptr<EngineConfig> engine_config{0x36EA28};  // copy of what the game was started with
inline constexpr Ptr<u32> engine_is_started{0x36EAD8};

/// Copies the configuration and starts heap, renderer, sound emitters and draw list in order; returns true.
inline constexpr Original<bool(Ptr<EngineConfig> config)> engine_startup_run{0x001774E0};

}  // namespace title
