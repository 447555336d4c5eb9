// Lets the hero hang from a ledge, also a moving one, climb up, shift to a wall or drop.
//
// A ledge may move at any time. His place is therefore kept as seen from its frame, and the moves of his climb lead
// from and to places as they were when the climb began.
#include "title/hero/climbing/ledge_hang.h"

#include "title/actors/actor_record.h"
#include "title/collision/collision_query.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/climb_up.h"
#include "title/hero/climbing/hang_placement.h"
#include "title/hero/climbing/wall_placement.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/walking/animated_moves.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hud/context_action.h"
#include "title/hud/quest_item_notice.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Hang = HeroHangState;

// Runs the hang as a chain of phases kept in the controller's scratch area. Entering takes over
// the ledge that was found, and each update calls the function of the current phase. Grabbing
// leads to hanging, from where the stick starts a climb or a shift to a wall, and the drop control
// a drop followed by touching down. The moving phases set his frame by the progress of the
// animation and go on when it ends. World places are tied to the ledge by frame_inverse, which a
// climb or shift renews as it begins.
constexpr f64 climbing_speed = 4;                             // his place is reached in this part of the animation
// The numbers in drop depend on this split: it counts down from frame 12 and multiplies by a
// twelfth, so a change here needs one there.
constexpr u32 letting_go_end = 12, touching_down_start = 13;  // frames of the animation of dropping

void play_drop(u32 first_frame, u32 last_frame, f32 blend) {
    constexpr auto drop = HeroModel::dropping;
    hero_play_frames(drop, PlayMode::once, first_frame, last_frame, hero_models[drop].rate, blend);
}

/// Places him where a place lies now that was taken when his move began.
Mat4 place_with_ledge(Hero hero, Hang& hang, const Mat4& place) {
    // The old inverse makes the place relative to the ledge, and the present frame brings it back
    // into the world. If an unturned ledge went from x 100 to 130, a place at 110 becomes 10 and
    // then 140.
    hang.placement = place * hang.frame_inverse;
    const Mat4 now = hang.placement * scene_frame_world(hang.frame);
    scene_frame_move(hero->frame, now);
    return now;
}

/// Places him on his way down, 0 to 1. Should the ledge move, he goes with it only until his next frame.
void place_dropping(Hero hero, Hang& hang, f32 share) {
    Mat4 place = hang.drop_start;
    place.translation() += hang.drop_shift * share;
    scene_frame_move(hero->frame, place);
    // The way down is reckoned in the world, but the placement is still renewed, because the
    // update hands out its address as his place on the support.
    hang.placement = place_on(place, hang.frame);
}

// The action on offer is cleared because only hang_on renews it, and the phases started here do
// not call that.
void start_move(Hang& hang, Hang::Phase phase, HeroModel model) {
    hang.phase = phase;
    hero_play(model, PlayMode::once);
    context_action_offer(ContextAction::none);
}

/// When he cannot climb, he may get back to the wall from which he fell, or to the one he finds.
void start_shift_to_wall(Hero hero, Ptr<HeroController> controller, Hang& hang) {
    constexpr Number reach_squared{0x1FABC0, 150};
    const Mat4& place = scene_frame_world(hero->frame);
    WallPlacement wall{};
    // The limit is a squared distance, so it allows about 12.2 units: a wall 12 away gives 144 and
    // is taken, one 13 away gives 169 and is not.
    if (hero_wall_placement_probe(hero, controller, wall, 1, place) &&
        distance_squared(place.translation(), wall.placement.translation()) < reach_squared) {
        controller->wall_placement = wall;
        controller->wall_is_pressed = false;
    } else {
        Mat4& known = controller->wall_placement.placement;
        // Carries the known wall along with the ledge since the inverse was taken. This has to
        // come before the inverse is renewed below; afterwards the two factors would cancel out
        // and the wall would stay behind.
        known = known * hang.frame_inverse * scene_frame_world(hang.frame);
    }
    hang.frame_inverse = rigid_inverse(scene_frame_world(hang.frame));
    start_move(hang, Hang::shifting_to_wall, HeroModel::shifting_to_wall);
}

void start_climb(Hero hero, Ptr<HeroController> controller, Hang& hang) {
    Mat4 target;
    // The test fills climb_start even when it fails, and shift_to_wall relies on that. If no shift
    // is allowed either, the phase stays as it is and the climb is tried again while the stick is
    // held up.
    if (hero_climb_up_test(hero, nullptr, target, hang.climb_shift, &hang.climb_start)) {
        hang.climb_target = target;
        // Start and target were measured with the ledge where it is now. With the inverse from the
        // beginning of the hang, its movement since then would be added a second time.
        hang.frame_inverse = rigid_inverse(scene_frame_world(hang.frame));
        start_move(hang, Hang::climbing, HeroModel::climbing_up);
    } else if (hang.can_shift_to_wall) {
        start_shift_to_wall(hero, controller, hang);
    }
}

/// Where he would stand below the ledge, if there is ground within reach and room for him.
bool find_landing(Hero hero, const HeroController& controller, Mat4& landing) {
    constexpr Number distance_ahead{0x1FC8B0, 40}, depth{0x1FABA8, 200};
    constexpr f32 reach = 200;
    const Vec3& half_extents = hero->volume.half_extents;

    landing = scene_frame_world(hero->frame);
    const Vec3 centre = rotate(hero->volume.centre, landing);
    Vec3 offset = controller.drop_probe_offset;
    offset.z += distance_ahead;
    landing.translation() += rotate(offset, landing);
    // The point is lowered by the same 200 that the probe gets as its half height, so the two
    // belong together.
    landing.translation().y -= depth;

    const GuestLocal<GatherBuffer> colliders;
    collider_gather(landing.translation(), reach, *colliders, hero);
    f32 height = 0;
    CollisionHit ground{};
    if (!hero_ground_probe_height(landing, {half_extents.x, depth, half_extents.z}, *colliders, height, 0, nullptr,
                                  &ground) ||
        (ground.surface_flags & forbidden_surface)) {
        return false;
    }
    // Until the centre is taken off below, this is the middle of his volume, not his own place.
    // With ground at 100, half height 90 and centre 20, the box is tested at 190.5 and he is
    // placed at 170.
    landing.translation().y = half_extents.y + height;
    Mat4 body = landing;
    body.translation().y += 0.5f;
    landing.translation() -= centre;
    return body_has_room(body, half_extents, *colliders, passable_surface, *steepest_ground);
}

void offer_drop(Hero hero, const HeroController& controller, Hang& hang) {
    Mat4 landing;
    if (!find_landing(hero, controller, landing)) {
        context_action_withdraw(ContextAction::drop);  // the ledge may have taken him away from where he could
        return;
    }
    hero_offer_action(ContextAction::drop);
    // Either a value or a press is enough to let go.
    const InputControl& control = pad_control(drop_control);
    if (control.value == 0 && control.press == 0) {
        return;
    }
    context_action_offer(ContextAction::none);
    hang.landing = landing;
    hang.drop_start = scene_frame_world(hero->frame);
    // The drop offset is left out of the way his frame has to go. From height 500 with an offset
    // of -60 to a landing at 100, the shift is 100 - 440 = -340; touch_down makes up the rest when
    // it stands him at the landing.
    hang.drop_shift = landing.translation() - (hang.drop_start.translation() + rotate(controller.drop_offset, landing));
    play_drop(0, letting_go_end, hero_blend);
    hang.phase = Hang::dropping;
}

void hang_on(Hero hero, Ptr<HeroController> controller, Hang& hang) {
    // Up goes first: while the stick is held up no drop is offered or started, even if the climb
    // fails.
    if (pad_control(move_vertical_control).value > 0) {
        start_climb(hero, controller, hang);
    } else {
        offer_drop(hero, *controller, hang);
    }
}

void grab(Hero hero, Ptr<HeroController> controller, Hang& hang) {
    constexpr Number ready_frame{0x1FABD0, 50};
    constexpr s32 quest_item = 18;
    if (!actor_is_animated(hero)) {
        hero_play(HeroModel::hanging, PlayMode::once);
        quest_item_mark_found(quest_item);
        // Set before hang_on is called, which may start a climb or drop in the same update and
        // whose phase must remain.
        hang.phase = Hang::hanging;
    }
    // From frame 50 on he can already climb or drop, before the grabbing animation has ended.
    if (!(actor_animation_frame(hero) < ready_frame)) {
        hang_on(hero, controller, hang);
    }
}

void climb(Hero hero, HeroController& controller, Hang& hang) {
    const f64 share = hero_move_share(hero, HeroModel::climbing_up, climbing_speed);
    Mat4 place = hang.climb_start;
    place.translation() += hang.climb_shift * static_cast<f32>(share);
    const Mat4 now = place_with_ledge(hero, hang, place);
    if (!actor_is_animated(hero)) {
        // The target is from the beginning of the climb, so it is carried along with the ledge
        // before he is stood on it.
        Mat4 standing = hang.climb_target * hang.frame_inverse * scene_frame_world(hang.frame);
        hero_stand_turned(hero, standing, transform(hero_node_place(hero, 0), now), true);
        hang.placement = place_on(standing, hang.frame);
        controller.state = HeroState::start_on_foot;
    }
}

void drop(Hero hero, Hang& hang) {
    constexpr Number last_frame{0x1FAC64, 12}, step{0x1FB4E8, 0.083333336};
    // At frame 6 there are 6 frames left, which gives 1 - 6 / 12 = 0.5 of the way.
    const f32 frames_left = static_cast<f32>(last_frame - actor_animation_frame(hero));
    place_dropping(hero, hang, 1 - frames_left * static_cast<f32>(step));
    if (!actor_is_animated(hero)) {
        play_drop(touching_down_start, last_animation_frame, 0);
        hang.phase = Hang::touching_down;
    }
}

void touch_down(Hero hero, HeroController& controller, Hang& hang) {
    // Puts him at the full shift, whatever share the last update of the drop reached.
    place_dropping(hero, hang, 1);
    if (!actor_is_animated(hero)) {
        const Vec3 root = transform(hero_node_place(hero, 0), scene_frame_world(hero->frame));
        // Unlike the target of a climb, the landing stays where it was found in the world and does
        // not go along with the ledge.
        Mat4 standing = hang.landing;
        hero_stand_turned(hero, standing, root, false);
        hang.placement = place_on(standing, hang.frame);
        controller.state = HeroState::start_on_foot;
    }
}

/// The hero's frame takes him from there into the state in which he stands at a wall.
void shift_to_wall(Hero hero, HeroController& controller, Hang& hang) {
    const f64 share = hero_move_share(hero, HeroModel::climbing_up, climbing_speed);
    Mat4 place = hang.climb_start;
    // Only the translation is interpolated, so he keeps the turn he had in climb_start. Both ends
    // are places from when the shift began, and place_with_ledge brings the result to where the
    // ledge is now.
    place.translation() =
        interpolate(place.translation(), controller.wall_placement.placement.translation(), static_cast<f32>(share));
    place_with_ledge(hero, hang, place);
    if (!actor_is_animated(hero)) {
        controller.wall_placement.mode = WallPlacement::without_animation;
        controller.wall_placement.is_found = true;
        controller.wall_is_pressed = true;
    }
}

}  // namespace

GUEST_FUNCTION(sub_000841B0, hero_ledge_hang_enter);
void hero_ledge_hang_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& hang = controller->scratch<HeroHangState>();
    const LedgeHang& ledge = controller->ledge_hang;
    const Mat4 world = scene_frame_world(ledge.frame);
    spell_cast_end(hero, controller);
    hang.kind = ledge.kind;
    hang.can_shift_to_wall = ledge.can_shift_to_wall;
    // Only a fresh grab moves him and plays an animation; one who hangs already stays where he is
    // and can act in the next update.
    if (ledge.kind == LedgeHang::grabs) {
        hero_play(HeroModel::grabbing_ledge, PlayMode::once);
        hero_put(hero, ledge.placement * world);
        hang.phase = Hang::grabbing;
    } else if (ledge.kind == LedgeHang::hangs_already) {
        hang.phase = Hang::hanging;
    }
    hero->volume.half_extents = *upright_half_extents;
    hang.frame = ledge.frame;
    hang.placement = ledge.placement;
    hang.frame_inverse = rigid_inverse(world);
}

GUEST_FUNCTION(sub_000842E0, hero_ledge_hang_update);
void hero_ledge_hang_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    // The support gets a pointer to hang.placement, which lies in the scratch area. The phase
    // functions must therefore keep that field current, also when they place him by world
    // coordinates.
    auto& hang = controller->scratch<HeroHangState>();
    *hero_support = hang.frame;
    *hero_support_placement = Ptr<Mat4>::of(hang.placement);
    switch (hang.phase) {
        case Hang::hanging:
            hang_on(hero, controller, hang);
            break;
        case Hang::climbing:
            climb(hero, *controller, hang);
            break;
        case Hang::dropping:
            drop(hero, hang);
            break;
        case Hang::touching_down:
            touch_down(hero, *controller, hang);
            break;
        case Hang::grabbing:
            grab(hero, controller, hang);
            break;
        case Hang::shifting_to_wall:
            shift_to_wall(hero, *controller, hang);
            break;
    }
}

}  // namespace title
