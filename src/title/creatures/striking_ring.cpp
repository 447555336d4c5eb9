// Rings of force grow to a radius that follows from their scale.
#include "title/creatures/striking_ring.h"

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/rings/quake_ring.h"
#include "title/scene/scene_frame.h"

namespace title {

void striking_ring_start(Ptr<EffectObject> ring, f32 scale, f32 rate) {
    quake_ring_set_scale(ring.as<QuakeRing>(), scale);
    effect_object_command(ring, EffectCommand::start, rate);
}

bool striking_ring_reaches_hero(Ptr<EffectObject> ring) {
    constexpr Number full_radius{0x1FABA8, 200};
    // A missing ring, or one whose state is 0, reaches nobody, whatever progress it still holds.
    if (!ring || !effect_object_get_state(ring)) {
        return false;
    }
    const Vec3 hero = hero_position();
    const f64 radius = quake_ring_get_scale(ring.as<QuakeRing>()) * ring.as<QuakeRing>()->progress * full_radius;
    return distance(hero, scene_frame_world(ring).translation()) < radius;
}

}  // namespace title
