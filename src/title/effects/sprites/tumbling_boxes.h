// Throws ten tumbling brown boxes apart, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Tumbling box, drawn on both sides of the anchor.
struct TumblingBox {
    f32 angle;        // around the vertical line through the anchor; radians
    f32 distance;     // from that line
    f32 angle_speed;  // always 0
    Vec3 spin;        // radians about three axes
    f32 height;       // above the anchor
    f32 rise_speed;   // added to the height in each of the console's frames
    f32 size;
    f32 distance_speed;  // in a second
};
static_assert(sizeof(TumblingBox) == 40);

struct TumblingBoxes : AnchoredEffect {
    Ptr<TumblingBox> boxes;  // owned
    u8 unknown_404[12];
};
static_assert(sizeof(TumblingBoxes) == 416);

void tumbling_boxes_draw(Ptr<TumblingBoxes> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> tumbling_boxes_node_type{0x353730};

}  // namespace title
