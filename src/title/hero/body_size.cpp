// The hero straightens up where there is room.
#include "title/hero/body_size.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"

namespace title {

/// Whether a body of these half sizes fits where the hero is, if it steps onto what is low.
static bool fits(const ActorRecord& hero, const HeroController& controller, const Vec3& half_extents) {
    const auto lift = static_cast<f32>(hero.volume.half_extents.y * *step_share * 0.5);
    Mat4 placement = identity;
    placement.translation() = scene_frame_world(hero.frame).translation() + hero.volume.centre + Vec3{0, lift, 0};
    return body_has_room(placement, half_extents - Vec3{0, lift, 0}, controller.colliders, 0, *steepest_ground);
}

GUEST_FUNCTION(sub_0007D5F0, hero_body_size_update);
void hero_body_size_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number least_share{0x1FAC38, 0.1};
    constexpr int tries = 5;
    if (!*body_size_is_requested) {
        return;
    }
    // Halves the range between the largest body that fits and the smallest one that does not.
    const Vec3 present = hero->volume.half_extents;
    Vec3 largest = present;
    f32 share = 1, too_much = 1, enough = static_cast<f32>(least_share);
    for (int i = 0; i < tries; ++i) {
        const Vec3 size = interpolate(present, *requested_half_extents, share);
        if (!fits(*hero, *controller, size)) {
            too_much = share;
        } else if (share >= 1) {
            hero->volume.half_extents = *requested_half_extents;
            *body_size_is_requested = false;
            return;
        } else {
            largest = size;
            enough = share;
        }
        share = (too_much + enough) * 0.5f;
    }
    hero->volume.half_extents = largest;
}

}  // namespace title
