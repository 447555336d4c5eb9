// Winding ribbons like the darkening ones, in two colours.
#include "title/effects/ribbons/coloured_ribbons.h"

#include "title/effects/ribbons/darkening_ribbons.h"

namespace title {

// Creates winding ribbons in blue or green; both creators leave the setup to
// winding_ribbons_create.
static Ptr<WindingRibbons> coloured_ribbons_create_blue(Ptr<char> name) {
    return winding_ribbons_create(name, coloured_ribbons_node_type, ArcColour::blue);
}
GUEST_FUNCTION(sub_001176C0, coloured_ribbons_create_blue);

// Has the same node type as the blue ribbons, so the type alone does not tell the two colours
// apart.
static Ptr<WindingRibbons> coloured_ribbons_create_green(Ptr<char> name) {
    return winding_ribbons_create(name, coloured_ribbons_node_type, ArcColour::green);
}
GUEST_FUNCTION(sub_00122AD0, coloured_ribbons_create_green);

}  // namespace title
