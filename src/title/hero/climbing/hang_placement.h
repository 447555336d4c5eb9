// Tests whether the hero can hang from a ledge, and where his hands and body would be.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Ledge from which the hero can hang.
struct LedgeHang {
    enum Kind : u8 {
        grabs = 0,
        hangs_already = 1,
    };

    Kind kind;
    u8 unknown_1[15];
    Mat4 placement;         // relative to the frame
    Ptr<SceneFrame> frame;  // that the ledge belongs to
    b8 can_shift_to_wall;   // a climb that fails may end at a wall instead
    u8 unknown_85[11];
};
static_assert(sizeof(LedgeHang) == 96);

/// True when the hero can hang from a ledge edge; gives his place relative to the ledge. Unless the test is lenient, he
/// must also be able to climb up there, and his hands must find something to hold. Without a controller his own counts.
bool hero_hang_placement_test(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const LedgeEdge& edge,
                              const Mat4& unused, LedgeHang& hang, bool lenient);

}  // namespace title
