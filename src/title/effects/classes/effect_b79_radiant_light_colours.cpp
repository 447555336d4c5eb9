// The radiant light of class B53 in two sets of colours. A change from one to the other takes a second.
#include "title/effects/classes/effect_b79_radiant_light_colours.h"

#include <algorithm>

#include "title/effects/classes/effect_b53_radiant_light.h"
#include "title/effects/classes/effect_b53_radiant_light_drawing.h"
#include "title/effects/effect_list.h"
#include "title/system/game_state.h"

namespace title {

// Runs a B53 effect whose colours blend between two sets. Parameter 0 chooses the set, each
// queueing draw call moves colour_blend a step towards it, and blend_colours writes the mixed
// colours into the effect before the B53 drawing runs.
static s32 effect_b79_get_parameter(Ptr<EffectB79> effect, s32 parameter) {
    return parameter == 0 ? effect->colour_set : 0;
}
GUEST_FUNCTION(sub_00133C80, effect_b79_get_parameter)

static void effect_b79_set_parameter(Ptr<EffectB79> effect, s32 parameter, s32 value) {
    // Other parameters and values are ignored, so colour_set stays 0 or 1.
    if (parameter == 0 && (value == 0 || value == 1)) {
        effect->colour_set = value;
    }
}
GUEST_FUNCTION(sub_00133C40, effect_b79_set_parameter)

static void blend_colours(EffectB79& effect) {
    const bool is_duel = *current_level == Levels::beam_duel || *current_level == Levels::beam_duel_2;
    // In the duel levels the colours are fully those of blend 1, whatever the set; colour_blend
    // itself is left as it is.
    const f64 blend = is_duel ? 1 : effect.colour_blend;
    /// From green to red, as far as the change goes.
    const auto colour = [&](f64 least, f64 most, f64 change, f32 alpha) -> Vec4 {
        // Red rises by as much as green falls, and blue stays at the least value. The first ray
        // goes from 0.1, 1, 0.1 at blend 0 to 1, 0.1, 0.1 at blend 1; at 0.5 red and green are
        // both 0.55.
        return {least + blend * change, most - blend * change, least, alpha};
    };
    constexpr Ptr<const f32> bright{0x1FB608}, puff_blue{0x1FAF30};
    constexpr f64 dim = 0.3f;
    effect.glow.colour = colour(dim, *bright, dim, 1);
    effect.first_ray_colour = colour(0.1f, 1, 0.9f, 1);
    effect.second_ray_colour = colour(0.5, 1, 0.5, 1);
    effect.puff_colour = colour(dim, 1, *puff_blue, 0.5f);
    effect.spark_colour = colour(0.4f, 1, *bright, 1);
}

static Ptr<EffectB79> effect_b79_create(Ptr<char> name) {
    // The larger size makes room for the fields that follow those of B53.
    const auto effect = effect_b53_construct(name, *effect_b79_node_type, sizeof(EffectB79)).as<EffectB79>();
    if (effect) {
        effect->get_parameter = effect_b79_get_parameter;
        effect->set_parameter = effect_b79_set_parameter;
        effect->colour_set = 1;
        blend_colours(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_00133CA0, effect_b79_create)

GUEST_FUNCTION(sub_00133D70, effect_b79_destroy)
void effect_b79_destroy(Ptr<EffectB79> effect) {
    effect_b53_destroy(effect);
}

GUEST_FUNCTION(sub_00133CF0, effect_b79_draw)
void effect_b79_draw(Ptr<EffectB79> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        // Only the queueing call moves the blend, so being called back to draw does not hasten it.
        // The direction is opposite to the number: set 1 leads to blend 0, set 0 to blend 1.
        const f64 change = effect->colour_set ? -*effect_frame_time : *effect_frame_time;
        effect->colour_blend = std::clamp(effect->colour_blend + change, 0.0, 1.0);
        blend_colours(*effect);
    }
    effect_b53_draw(effect, matrix, draw_now);
}

}  // namespace title
