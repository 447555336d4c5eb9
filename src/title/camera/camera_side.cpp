// The camera stands at a side of the hero and does not follow him.
#include "title/camera/camera_side.h"

#include <iterator>

#include "title/actors/actor_record.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/hero/climbing/back_to_wall.h"
#include "title/hero/controller.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// The volume's centre is relative to the actor's frame, so the frame's world matrix carries it
// into the world.
GUEST_FUNCTION(sub_000151B0, camera_side_get_hero_point);
void camera_side_get_hero_point(Vec3& out) {
    out = transform((*hero_actor)->volume.centre, scene_frame_world((*hero_actor)->frame));
}

// Tests the line from 60 above the hero's body centre to where the camera stands now, against
// colliders gathered within 2000 of the camera. A hit on the hero himself still counts as seeing
// him.
GUEST_FUNCTION(sub_000152B0, camera_side_sees_hero);
bool camera_side_sees_hero() {
    constexpr Number rise{0x1FAC54, 60};
    constexpr f32 reach = 2000;
    const GuestLocal<GatherBuffer> colliders;
    const GuestLocal<SegmentHit> hit;
    const Vec3& position = camera_position->xyz();
    if (collider_gather(position, reach, *colliders, *hero_actor) == 0) {
        return true;
    }
    Vec3 hero;
    camera_side_get_hero_point(hero);
    hero.y = static_cast<f32>(hero.y + rise);
    return !collider_segment_test(hero, position, *colliders, *hit, 0) || hit->object == *hero_actor;
}

// Sides 0 to 3 step from the anchor along world x or z: side 1 with 150 gives anchor z + 150. Any
// other value takes the hero's own x and z. The height comes from the anchor either way.
void camera_side_set(f32 away) {
    constexpr Vec2 directions[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    const Vec4& anchor = *camera_anchor;
    Vec3 place;
    if (*camera_side < std::size(directions)) {
        const Vec2 aside = directions[*camera_side] * away;
        place = {anchor.x + aside.x, 0, anchor.z + aside.y};
    } else {
        camera_side_get_hero_point(place);
    }
    camera_position->xyz() = {place.x, anchor.y + *camera_side_height, place.z};
}

GUEST_FUNCTION(sub_00015600, camera_side_place);
bool camera_side_place() {
    constexpr Number first_distance{0x1FABC0, 150}, second_distance{0x1FABD0, 50};
    // The test uses the position left by an earlier call. When it fails, this call only sets the
    // flag and the camera stays; the next one sets it at 50 instead of 150. The flag then skips
    // the test, so the camera doesn't switch back and forth.
    if (!*camera_side_is_second && !camera_side_sees_hero()) {
        *camera_side_is_second = true;
    } else {
        camera_side_set(static_cast<f32>(*camera_side_is_second ? f64{second_distance} : f64{first_distance}));
    }
    return true;
}

/// To which side the hero looks round a corner; 0: to none.
static u8 side_of_peek() {
    // The scratch data is read as HeroWallState only while the hero is in that state.
    return follow_camera_hero_state() == HeroState::at_wall ? hero_controller_get()->scratch<HeroWallState>().peek_side
                                                            : 0;
}

GUEST_FUNCTION(sub_00016F10, camera_side_update);
void camera_side_update() {
    constexpr f32 ahead = 200, aside = 50;
    *camera_goal_is_set = false;
    const u8 side = side_of_peek();
    if (!side) {
        camera_side_place();
        return;
    }
    const Mat4& hero = scene_frame_world((*hero_actor)->frame);
    Vec3 place;
    camera_side_get_hero_point(place);
    // Normalised axes keep the offsets at 200 and 50 whatever the frame's scale. Side 1 goes
    // against axis 0, any other nonzero side along it.
    camera_position->xyz() =
        place + normalised(hero.axis(2)) * ahead + normalised(hero.axis(0)) * (side == 1 ? -aside : aside);
    // Clears movement left over from before, so that none is carried into the new place.
    camera_pending_move->xyz() = camera_displacement->xyz() = {};
    *camera_side_is_second = false;
}

}  // namespace title
