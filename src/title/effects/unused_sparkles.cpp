// Points that turn at random, like those of placed_sparkles.
#include "title/effects/unused_sparkles.h"

#include "title/drawing/material_block.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/placed_sparkles.h"
#include "title/files/resource_cache.h"
#include "title/system/heap.h"

namespace title {

constexpr Ptr<Ptr<PlacedSparkle>> unused_sparkles{0x34FA40};  // always null in the title
constexpr Ptr<u32> unused_sparkle_count{0x34FAA0};

static std::span<PlacedSparkle> all_points() {
    // Pointer and count are read afresh on each call, so update and draw see the list as it
    // stands; the count of 0 from init gives them an empty span.
    return items(*unused_sparkles, *unused_sparkle_count);
}

constexpr Ptr<Ptr<BufferRecord>> unused_sparkle_buffer{0x34FA44};  // what is drawn
constexpr Ptr<u32> unused_sparkle_list_is_open{0x34FAA8};          // 1: entries can be added

GUEST_FUNCTION(sub_000F4930, unused_sparkles_init);
// Has to run before the other functions, which read these globals. It leaves the texture pointer
// unset, which is why shutdown looks at that one only behind its buffer check.
void unused_sparkles_init() {
    *unused_sparkles = nullptr;
    *unused_sparkle_count = 0;
    *unused_sparkle_buffer = nullptr;
    *unused_sparkle_list_is_open = 1;
}

constexpr Ptr<Ptr<ResourceRecord>> unused_sparkle_texture{0x34FAA4};

GUEST_FUNCTION(sub_000F4950, unused_sparkles_shutdown);
void unused_sparkles_shutdown() {
    heap_free(*unused_sparkles);
    // The buffer stands for the texture too: while it is null, neither is touched.
    if (*unused_sparkle_buffer) {
        buffer_record_destroy(*unused_sparkle_buffer);
        // The count goes down before the release, while this list still holds the texture record.
        --(*unused_sparkle_texture)->fetch_count;
        resource_release(*unused_sparkle_texture);
    }
}

GUEST_FUNCTION(sub_000F4A20, unused_sparkles_update);
void unused_sparkles_update() {
    sparkles_flicker(all_points());
}

constexpr Ptr<MaterialBlock> unused_sparkle_material{0x34FA48};

GUEST_FUNCTION(sub_000F4990, unused_sparkles_draw);
void unused_sparkles_draw() {
    sparkles_draw(all_points(), *unused_sparkle_material, *unused_sparkle_buffer);
}

}  // namespace title
