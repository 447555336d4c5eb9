// Tests whether the hero can hang from a ledge, and where his hands and body would be.
#include "title/hero/climbing/hang_placement.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/climbing/climb_up.h"
#include "title/hero/controller.h"
#include "title/hero/walking/edge_probe.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/matrix.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Works out a hanging place from the edge and the middle of the hero's grips, then puts it through
// tests that end at the first failure. His body needs room there; a strict test also tries the
// climb from that place and feels for a hold near its target. The result is written after the last
// test, relative to the ledge's frame, as the hang state expects it.
constexpr Number grip_depth{0x1FAC6C, 10};  // of his hands below the edge

/// His place when the middle between his hands is at the edge.
static Mat4 hanging_place(const HeroController& controller, const LedgeEdge& edge) {
    constexpr f32 distance = 2;  // from the wall below the edge
    const Vec3 grip = (controller.hand_grips[0] + controller.hand_grips[1]) * 0.5f;
    Mat4 place = identity;
    // The outward direction is flattened so that he hangs upright at a tilted edge. His axes must
    // be set before the grip is rotated by them.
    place_face(place, normalised(Vec3{edge.outward.x, 0, edge.outward.z}));
    // With the edge at height 300 and the grip at 150 he comes to 150, then 140, so his hands are
    // at 290.
    place.translation() = edge.foot - rotate(grip, place);
    place.translation().y -= grip_depth;
    place.translation() += place.axis(2) * distance;
    return place;
}

static bool body_can_hang(const VolumeDef& body, const GatherBuffer& colliders, const Mat4& hanging) {
    Mat4 place = hanging;
    place.translation() += hanging.axis(2) * (body.half_extents.z * 2) + rotate(body.centre, hanging);
    // Lowered by a full body height, so the box begins where his volume ends: with half height 90
    // it reaches from 90 to 270 below the volume's centre.
    place.translation().y -= body.half_extents.y * 2;
    const Vec3 half_extents{body.half_extents.x, body.half_extents.y, body.half_extents.z * 0.5f};
    return body_has_room(place, half_extents, colliders, passable_surface);
}

/// Both hands need something below them, also a little to the side.
static bool hands_find_hold(HeroController& controller, const Mat4& standing) {
    constexpr Number half_height{0x1FB4D4, 15};
    constexpr f32 half_width = 5, ahead = 20, aside = 8;
    for (int hand = 0; hand < 2; ++hand) {
        Mat4 place = standing;
        place.translation() = transform(controller.hand_grips[hand], standing) + standing.axis(2) * ahead;
        place.translation().y += grip_depth;
        place.translation() += standing.axis(0) * (hand == 0 ? aside : -aside);
        // The sense is reversed here: room means that there is nothing to hold.
        if (body_has_room(place, {half_width, half_height, grip_depth}, controller.colliders)) {
            return false;
        }
    }
    return true;
}

GUEST_FUNCTION(sub_00080B40, hero_hang_placement_test);
bool hero_hang_placement_test(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const LedgeEdge& edge, const Mat4&,
                              LedgeHang& hang, bool lenient) {
    if (!controller) {
        controller = hero->controller.as<HeroController>();
    }
    if (*current_level == Level::staged_encounter) {
        return false;
    }
    const Mat4 place = hanging_place(*controller, edge);
    if (!body_can_hang(hero->volume, controller->colliders, place)) {
        return false;
    }
    if (!lenient) {
        Mat4 standing;
        Vec3 way;
        if (!hero_climb_up_test(hero, &place, standing, way, nullptr) || !hands_find_hold(*controller, standing)) {
            return false;
        }
    }
    // Clears can_shift_to_wall too, so a caller that wants it must set it after this test.
    hang = {};
    hang.kind = LedgeHang::grabs;
    hang.placement = place_on(place, edge.frame);
    hang.frame = edge.frame;
    return true;
}

}  // namespace title
