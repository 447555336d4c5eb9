// Carries the hero through a quick move to one side.
#include "title/hero/walking/dodge.h"

#include "title/actors/actor_record.h"
#include "title/collision/collision_query.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/walking/ground_probe.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/hero_state.h"

namespace title {

/// A flat box from one place of his body to the other.
static bool way_is_free(const Vec3& from, const Vec3& to, const GatherBuffer& colliders) {
    // The box lies along the way and reaches beyond both ends by margin: places 200 apart give a
    // half depth of 100 + 30 = 130.
    constexpr Number half_width{0x1FC8B0, 40}, half_height{0x1FABD0, 50}, margin{0x1FBC88, 30};
    Vec3 way = from - to;
    // Keeps the box level when the two places differ in height.
    way.y = 0;
    const f64 distance = length(way);
    Mat4 box = identity;
    place_face(box, normalised(way));
    box.translation() = (from + to) * 0.5f;
    return body_has_room(box, {half_width, half_height, static_cast<f32>(distance * 0.5 + margin)}, colliders);
}

// Takes the end of the move from the animation's offset, sets it on the ground there, then tests
// the room for his body and the way. The record is written on success alone; a refused entry
// leaves it as it was.
GUEST_FUNCTION(sub_00086C70, hero_dodge_test);
bool hero_dodge_test(Ptr<ActorRecord> hero, Ptr<HeroController> controller, DodgeOffer& move, s8 entry) {
    constexpr Number probe_share{0x1FAC38, 0.1};  // of his height
    constexpr f32 step = 2;
    const Vec3 &centre = hero->volume.centre, &half_extents = hero->volume.half_extents;
    const GatherBuffer& colliders = controller->colliders;

    const Mat4 start = scene_frame_world(hero->frame);
    Mat4 target = start;
    target.translation() += rotate(controller->dodge_offsets[entry], start);
    // From the origin of his frame to the centre of his body. The ground is sought under the body
    // but the target is for the frame, so this is added here and taken off again below.
    const Vec3 to_centre = rotate(centre, target);
    Mat4 feet = target;
    feet.translation() += to_centre;
    feet.translation().y -= half_extents.y;

    const Vec3 probe{half_extents.x, static_cast<f32>(half_extents.y * probe_share), half_extents.x};
    f32 height = 0;
    CollisionHit ground{};
    if (!hero_ground_probe_height(feet, probe, colliders, height, 0, nullptr, &ground) ||
        (ground.surface_flags & forbidden_surface)) {
        return false;
    }
    Mat4 body = identity;
    body.translation() = {feet.translation().x, height + half_extents.y, feet.translation().z};
    // With the ground at 20, a half height of 90 and a centre 5 above the origin, the body's
    // centre is at 110 and the target at 105. Its x and z stay as they were.
    target.translation() = body.translation() - to_centre;
    // Shortened by step, the box ends 2 above the ground, so the floor under him does not fill it.
    if (!body_has_room(body, {half_extents.x, half_extents.y - step, half_extents.z}, colliders, 0, *steepest_ground) ||
        !way_is_free(transform(centre, start), transform(centre, target), colliders)) {
        return false;
    }
    move.entry = entry;
    move.target = target;
    return true;
}

GUEST_FUNCTION(sub_00087090, hero_dodge_enter);
void hero_dodge_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr u32 model_count = 150;
    auto& move = controller->scratch<HeroDodgeState>();
    move.entry = controller->dodge.entry;
    // The sign is tested first, as a negative entry must not index dodge_models. Both cases store
    // -1, which tells the update that start, delta and target have not been set.
    if (move.entry < 0 || controller->dodge_models[move.entry] >= model_count) {
        move.entry = -1;
        hero_play(HeroModel::failed_dodge, PlayMode::once);
        return;
    }
    hero_play(controller->dodge_models[move.entry], PlayMode::once);
    move.start = scene_frame_world(hero->frame);
    move.target = controller->dodge.target;
    // The target was made from the same offset, so if he has not moved since the test, delta is
    // just the difference in height: ground that lies 15 higher gives 15 upwards.
    Mat4 carried = move.start;
    carried.translation() += rotate(controller->dodge_offsets[move.entry], move.start);
    move.delta = place_difference(carried, move.target);
}

GUEST_FUNCTION(sub_000871B0, hero_dodge_update);
void hero_dodge_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const auto& move = controller->scratch<HeroDodgeState>();
    const bool moves = move.entry >= 0;
    if (moves) {
        const f64 share = hero_move_share(hero, controller->dodge_models[move.entry]);
        scene_frame_move(hero->frame, place_along(move.start, move.delta, share));
    }
    if (actor_is_animated(hero)) {
        return;
    }
    // The frame has moved by delta alone, and the animation's share is lost when the next one
    // starts. So it takes the full target first, and the pose changes without a blend. A failed
    // dodge has not moved him and can blend.
    if (moves) {
        hero_put(hero, move.target);
    }
    hero_play(HeroModel::aiming, PlayMode::loop, moves ? 0 : hero_blend);
    controller->state = HeroState::start_aiming;
}

}  // namespace title
