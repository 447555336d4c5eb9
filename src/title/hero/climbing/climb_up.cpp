// Tests whether the hero can climb onto the surface above him, and where he would stand.
#include "title/hero/climbing/climb_up.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/walking/ground_probe.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"

namespace title {

// Moves the starting place by the climb offset, looks for ground at his feet there and sets him on
// it. A box of his size, raised a little above that ground, must then fit. Only after both tests
// are target and shift written.
GUEST_FUNCTION(sub_00080860, hero_climb_up_test);
bool hero_climb_up_test(Ptr<ActorRecord> hero, const Mat4* from, Mat4& target, Vec3& shift, Mat4* start) {
    constexpr Number clearance{0x200F9C, 15};  // below his feet
    const auto controller = hero->controller.as<HeroController>();
    const Vec3 &centre = hero->volume.centre, &half_extents = hero->volume.half_extents;

    Mat4 place = from ? *from : scene_frame_world(hero->frame);
    // Written before a test can fail, because the shift to a wall starts from this place after a
    // failed climb.
    if (start) {
        *start = place;
    }
    place.translation() -= rotate(controller->climb_up_offset, place);
    const Vec3 below = place.translation();

    Mat4 feet = place;
    feet.translation() += rotate(centre, place);
    feet.translation().y -= half_extents.y;
    const Vec3 probe{half_extents.x, half_extents.y * 0.5f, half_extents.z};
    f32 height = 0;
    if (!hero_ground_probe_height(feet, probe, controller->colliders, height)) {
        return false;
    }
    // Puts the bottom of his volume on the ground: with half height 90, centre 20 and ground 300
    // he comes to 370, and 370 + 20 - 90 is 300.
    place.translation().y = half_extents.y + height - centre.y;

    Mat4 body = identity;
    body.translation() = place.translation() + centre;
    body.translation().y += clearance;
    if (!body_has_room(body, half_extents, controller->colliders, passable_surface, *steepest_ground)) {
        return false;
    }
    target = place;
    // Only y has changed since below was taken, so the shift is purely vertical and leaves out the
    // climb offset.
    shift = place.translation() - below;
    return true;
}

}  // namespace title
