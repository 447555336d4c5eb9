// Lets ribbons of light wind upwards round a place once and darken.
#pragma once

#include "guest/guest.h"
#include "title/effects/turning_arcs.h"
#include "title/records.h"

namespace title {

struct WindingRibbons : AnchoredArcsEffect {};
static_assert(sizeof(WindingRibbons) == 416);

/// Creates ribbons of this or another class that is drawn in the same way.
Ptr<WindingRibbons> winding_ribbons_create(Ptr<char> name, Ptr<u32> node_type, ArcColour colour);

void darkening_ribbons_draw(Ptr<WindingRibbons> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> darkening_ribbons_node_type{0x353948};

}  // namespace title
