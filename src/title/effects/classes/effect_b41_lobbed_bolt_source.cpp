// The effect itself shows nothing: it only says where the bolt comes from.
#include "title/effects/classes/effect_b41_lobbed_bolt_source.h"

#include "title/effects/effect_class.h"
#include "title/spells/bolt_slots.h"

namespace title {

// Creation installs this launch handler, which hands the effect, the offset, the hit routine and
// its argument on to hero_aimed_slot_launch.
static void effect_b41_launch(Ptr<EffectB41> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                              u32 hit_argument, f32 speed) {
    constexpr Ptr<const f32> speed_factor{0x1FB56C};
    // The speed of the caller is scaled by a stored factor, so doubling it doubles the speed
    // passed on, and 0 stays 0.
    hero_aimed_slot_launch(effect, offset, 1, use_strength, hit_routine, hit_argument, speed * *speed_factor);
}
GUEST_FUNCTION(sub_00118F40, effect_b41_launch)

static Ptr<EffectB41> effect_b41_create(Ptr<char> name) {
    const auto effect = effect_create<EffectB41>(name, effect_b41_node_type);
    if (effect) {
        effect->launch = effect_b41_launch;
    }
    return effect;
}
GUEST_FUNCTION(sub_00118F80, effect_b41_create)

}  // namespace title
