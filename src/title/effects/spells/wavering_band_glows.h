// The glows on the characters whom the wavering band ties together.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws them on eleven nodes of each character. While the hero holds the band, they show for how long he has.
void wavering_band_draw_glows(WaveringBand& effect, f64 hold_time);

/// Where a node of a character is in the picture that is being drawn; false for one that he lacks.
bool drawn_node_place(Ptr<NamedObject> character, Ptr<char> node_name, Vec3& place);

}  // namespace title
