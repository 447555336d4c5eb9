// The rings of class B12 in other measures, and as wide at the top as on the ground.
#include "title/effects/classes/effect_b80_upright_bands.h"

#include "title/effects/classes/effect_b12_upright_rings.h"

namespace title {

static Ptr<EffectB12> effect_b80_create(Ptr<char> name) {
    return upright_rings_create(name, effect_b80_node_type);
}
GUEST_FUNCTION(sub_00133E60, effect_b80_create)

GUEST_FUNCTION(sub_00133E80, effect_b80_draw)
void effect_b80_draw(Ptr<EffectB12> effect, const Mat4& matrix, bool draw_now) {
    constexpr Ptr<const f32> first_radius{0x1FAC70}, first_height{0x204454}, second_radius{0x1FB574},
        second_height{0x1FABCC};
    upright_rings_draw(effect, matrix, draw_now, {*first_radius, *first_radius, *first_height},
                       {*second_radius, *second_radius, *second_height});
}

}  // namespace title
