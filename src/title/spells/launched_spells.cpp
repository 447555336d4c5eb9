// The controller that moves these effects is in spell_effect_controllers.
#include "title/spells/launched_spells.h"

#include "title/effects/spells/spell_cloud.h"
#include "title/scene/scene_frame.h"
#include "title/spells/effect_flight.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/lent_effects.h"

namespace title {

static std::span<LaunchedSpell> all_spells() {
    return items(launched_spells, 4);
}

GUEST_FUNCTION(sub_0013DDC0, launched_spell_reset);
void launched_spell_reset() {
    effect_spawn_add_user();
    for (LaunchedSpell& spell : all_spells()) {
        spell.effect = nullptr;
        spell.state = FlightStates::ready;
    }
}

GUEST_FUNCTION(sub_0013DE00, launched_spell_launch);
void launched_spell_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, bool use_strength,
                           AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    constexpr f32 usual_size = 0.2f, start_rate = 0.2f;
    LaunchedSpell* spell = effect_flight_find_ready(all_spells());
    if (!spell) {
        return;
    }
    const auto cloud = spell->effect.as<SpellCloud>();
    spell_cloud_set_size(cloud, use_strength && strength >= 0.2f ? strength : usual_size);
    spell_cloud_set_strength(cloud, strength);
    effect_spawn_launch(caster, Ptr<EffectControllerSlot>::of(*spell), offset, nullptr, hit_routine, hit_argument,
                        speed, EffectControllerSlot::homing, launch_range);
    effect_flight_begin(*spell, start_rate);
    spell->flight_time = 0;
}

}  // namespace title
