// The sprouting rings in other measures, and as wide at the top as on the ground.
#include "title/effects/rings/upright_bands.h"

#include "title/effects/rings/sprouting_rings.h"

namespace title {

static Ptr<UprightRings> upright_bands_create(Ptr<char> name) {
    return upright_rings_create(name, upright_bands_node_type);
}
GUEST_FUNCTION(sub_00133E60, upright_bands_create);

GUEST_FUNCTION(sub_00133E80, upright_bands_draw);
void upright_bands_draw(Ptr<UprightRings> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number first_radius{0x1FAC70, 70}, first_height{0x204454, 1000}, second_radius{0x1FB574, 360},
        second_height{0x1FABCC, 400};
    upright_rings_draw(effect, matrix, draw_now, {first_radius, first_radius, first_height},
                       {second_radius, second_radius, second_height});
}

}  // namespace title
