// The winding ribbons of class B34 in two colours.
#include "title/effects/classes/effect_b37_coloured_ribbons.h"

#include "title/effects/classes/effect_b34_winding_ribbons.h"

namespace title {

static Ptr<EffectB34> effect_b37_create_blue(Ptr<char> name) {
    return winding_ribbons_create(name, effect_b37_node_type, ArcColour::blue);
}
GUEST_FUNCTION(sub_001176C0, effect_b37_create_blue)

static Ptr<EffectB34> effect_b37_create_green(Ptr<char> name) {
    return winding_ribbons_create(name, effect_b37_node_type, ArcColour::green);
}
GUEST_FUNCTION(sub_00122AD0, effect_b37_create_green)

}  // namespace title
