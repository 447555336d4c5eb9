// An effect without a picture of its own.
#include "title/effects/spells/projectile_source.h"

#include "title/effects/effect_class.h"
#include "title/spells/projectile_slots.h"

namespace title {

// Passes a launch on to projectile_slots_launch with a third of the requested speed and a fixed 1
// as its third argument. Creation puts this routine into the new effect, which is how callers
// reach it.
static void projectile_source_launch(Ptr<ProjectileSource> effect, const Mat4* offset, u32 use_strength,
                                     AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    // A requested speed of 15 goes on as about 5.
    constexpr Number speed_share{0x1FB56C, 0.33333334};
    projectile_slots_launch(effect, offset, 1, use_strength, hit_routine, hit_argument, speed * speed_share);
}
GUEST_FUNCTION(sub_00122AF0, projectile_source_launch);

static Ptr<ProjectileSource> projectile_source_create(Ptr<char> name) {
    const auto effect = effect_create<ProjectileSource>(name, projectile_source_node_type);
    if (effect) {
        effect->launch = projectile_source_launch;
    }
    return effect;
}
GUEST_FUNCTION(sub_00122B30, projectile_source_create);

}  // namespace title
