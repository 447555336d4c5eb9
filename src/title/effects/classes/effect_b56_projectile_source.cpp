// An effect without a picture of its own.
#include "title/effects/classes/effect_b56_projectile_source.h"

#include "title/effects/effect_class.h"
#include "title/spells/projectile_slots.h"

namespace title {

// Installs the launch routine in each effect it creates; a call through that field then hands
// effect, offset and hit routine on to the projectile slots, with only the speed changed.
static void effect_b56_launch(Ptr<EffectB56> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                              u32 hit_argument, f32 speed) {
    // Only the address is constant; the share itself is read from guest memory at each launch.
    constexpr Ptr<const f32> speed_share{0x1FB56C};
    projectile_slots_launch(effect, offset, 1, use_strength, hit_routine, hit_argument, speed * *speed_share);
}
GUEST_FUNCTION(sub_00122AF0, effect_b56_launch)

static Ptr<EffectB56> effect_b56_create(Ptr<char> name) {
    const auto effect = effect_create<EffectB56>(name, effect_b56_node_type);
    // A null effect skips the field write and goes back to the caller as null.
    if (effect) {
        effect->launch = effect_b56_launch;
    }
    return effect;
}
GUEST_FUNCTION(sub_00122B30, effect_b56_create)

}  // namespace title
