// The light spell's glow in two sets of colours. A change from one to the other takes a second.
#include "title/effects/spells/coloured_light_spell_glow.h"

#include <algorithm>

#include "title/effects/effect_list.h"
#include "title/effects/spells/light_spell_glow.h"
#include "title/effects/spells/light_spell_glow_drawing.h"
#include "title/system/game_state.h"

namespace title {

// Parameter 0 chooses one of two colour sets, but only the draw routine moves the blend towards
// it. In the pass that does not draw yet, it steps the blend by the frame time and writes the new
// colours into the effect, where the light spell's own draw routine then takes over.
static s32 coloured_light_spell_glow_get_parameter(Ptr<ColouredLightSpellGlow> effect, s32 parameter) {
    return parameter == 0 ? effect->colour_set : 0;
}
GUEST_FUNCTION(sub_00133C80, coloured_light_spell_glow_get_parameter);

static void coloured_light_spell_glow_set_parameter(Ptr<ColouredLightSpellGlow> effect, s32 parameter, s32 value) {
    // Other values are ignored, and colour_blend is left as it is, so the change starts gradually.
    if (parameter == 0 && (value == 0 || value == 1)) {
        effect->colour_set = value;
    }
}
GUEST_FUNCTION(sub_00133C40, coloured_light_spell_glow_set_parameter);

static void blend_colours(ColouredLightSpellGlow& effect) {
    // A beam duel shows the red colours at once. The stored blend is not touched, so after the
    // duel the colours jump back to it.
    const f64 blend = level_is_beam_duel() ? 1 : effect.colour_blend;
    /// From green to red, as far as the change goes.
    const auto colour = [&](f64 least, f64 most, f64 change, f32 alpha) -> Vec4 {
        // Red and green trade places, since most less change equals least. The first ray goes from
        // 0.1, 1, 0.1 at blend 0 through 0.55, 0.55, 0.1 at 0.5 to 1, 0.1, 0.1 at 1.
        return {least + blend * change, most - blend * change, least, alpha};
    };
    constexpr Number least_ray{0x1FAC38, 0.1}, ray_change{0x201130, 0.9}, least{0x1FB5FC, 0.3},
        least_spark{0x1FB5EC, 0.4}, change{0x1FB608, 0.6}, puff_change{0x1FAF30, 0.7};
    effect.glow.colour = colour(least, change, least, 1);
    effect.first_ray_colour = colour(least_ray, 1, ray_change, 1);
    effect.second_ray_colour = colour(0.5, 1, 0.5, 1);
    effect.puff_colour = colour(least, 1, puff_change, 0.5f);
    effect.spark_colour = colour(least_spark, 1, change, 1);
}

static Ptr<ColouredLightSpellGlow> coloured_light_spell_glow_create(Ptr<char> name) {
    // The larger size makes room for the fields added behind those of the plain glow.
    const auto effect =
        light_spell_glow_construct(name, *coloured_light_spell_glow_node_type, sizeof(ColouredLightSpellGlow))
            .as<ColouredLightSpellGlow>();
    if (effect) {
        effect->get_parameter = coloured_light_spell_glow_get_parameter;
        effect->set_parameter = coloured_light_spell_glow_set_parameter;
        effect->colour_set = 1;
        blend_colours(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_00133CA0, coloured_light_spell_glow_create);

GUEST_FUNCTION(sub_00133D70, coloured_light_spell_glow_destroy);
void coloured_light_spell_glow_destroy(Ptr<ColouredLightSpellGlow> effect) {
    light_spell_glow_destroy(effect);
}

GUEST_FUNCTION(sub_00133CF0, coloured_light_spell_glow_draw);
void coloured_light_spell_glow_draw(Ptr<ColouredLightSpellGlow> effect, const Mat4& matrix, bool draw_now) {
    // Stepping in this pass only keeps the blend from moving again when the effect is really
    // drawn.
    if (!draw_now) {
        // Set 1 leads down to blend 0, set 0 up to blend 1.
        const f64 change = effect->colour_set ? -*effect_frame_time : *effect_frame_time;
        effect->colour_blend = std::clamp(effect->colour_blend + change, 0.0, 1.0);
        blend_colours(*effect);
    }
    light_spell_glow_draw(effect, matrix, draw_now);
}

}  // namespace title
