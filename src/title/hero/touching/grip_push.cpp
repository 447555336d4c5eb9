// Lets the hero grip a level object and push or pull it step by step.
#include "title/hero/touching/grip_push.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/sprite_batch.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/part_table.h"
#include "title/hero/walking/placement.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/movers/falling_object.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

using Grip = GripMoveState;

// lets_go can come together with either of the others, but pulls and pushes exclude each other.
enum StickFlag : u8 { pulls = 1, pushes = 2, lets_go = 4 };

GUEST_FUNCTION(sub_0009A9C0, hero_grip_push_read_stick);
u8 hero_grip_push_read_stick(Ptr<ActorRecord> hero) {
    constexpr f32 least = 0.5f;
    // Turned into the hero's own space, the stick's z tells how far it points along his facing,
    // and a sideways push drops out. A value of exactly 0.5 or -0.5 still counts as no direction.
    const f32 ahead = unrotate(stick_push(), scene_frame_world(hero->frame)).z;
    u8 flags = pad_control(let_go_control).press ? lets_go : 0;
    if (ahead < -least) {
        flags |= pulls;
    } else if (ahead > least) {
        flags |= pushes;
    }
    return flags;
}

GUEST_FUNCTION(sub_0009AAB0, hero_grip_push_enter);
// Fills the scratch area that hero_grip_push_update() works on and leaves it in taking_hold. It
// has to run before the first update, as the later phases rely on the two start placements kept
// here.
void hero_grip_push_enter(Ptr<ActorRecord> hero, GripMoveState& grip, GripRequest& request) {
    constexpr Text push_sound_suffix{0x206378, "scrape"};  // sound of an object while it is pushed
    hero_play(HeroModel::gripping, PlayMode::once);
    grip.hold_target = request.placement;
    grip.hold_start = scene_frame_world(hero->frame);
    grip.hero_start = request.placement;
    // make_step() multiplies the forward axis by a length, so the axis must have length 1 for a
    // step of 100 to cover 100 units. hold_target keeps the placement as requested.
    mat4_orthonormalise(grip.hero_start);
    grip.object = request.object;
    grip.object_start = scene_frame_world(request.object->frame);
    mat4_orthonormalise(grip.object_start);
    grip.push_step = request.push_step;
    grip.pull_step = request.pull_step;
    grip.phase = Grip::taking_hold;
    grip.sound = named_object_find_part(request.object, push_sound_suffix).as<ObjectSound>();
    hero_part_table_add(HeroPart::gripping);
}

namespace {

/// The three animations of a step.
struct StepModels {
    // start and arrival play once, while move loops so that consecutive steps can run into each
    // other without a halt.
    HeroModel start, move, arrival;
};
constexpr StepModels push_models{HeroModel::push_start, HeroModel::push, HeroModel::push_end};
constexpr StepModels pull_models{HeroModel::pull_start, HeroModel::pull, HeroModel::pull_end};

/// A step of a fixed length along the hero's direction, which leads backward when it is negative.
GripProbe make_step(const Grip& grip, const StepModels& models, f32 way, f32 animated_way) {
    // Both targets lie the same way from their starts, so the hero keeps his place at the object.
    // displacement is kept apart: it is what he covers during the animation. With a pull_step of
    // 90, a pull has targets 100 behind but a displacement of 90 backward; end_step() then takes
    // up the exact target.
    const Vec3& ahead = grip.hero_start.axis(2);
    GripProbe step{};
    step.hero_target = grip.hero_start;
    step.hero_target.translation() += ahead * way;
    step.object_target = grip.object_start;
    step.object_target.translation() += ahead * way;
    step.start_model = models.start;
    step.move_model = models.move;
    step.arrival_model = models.arrival;
    step.displacement = ahead * animated_way;
    return step;
}

constexpr f32 step_length = 100;

}  // namespace

GUEST_FUNCTION(sub_0009AE60, hero_grip_push_probe_forward);
bool hero_grip_push_probe_forward(Ptr<ActorRecord> hero, GripMoveState& grip, GripProbe& probe) {
    // The probe is overwritten even when the test fails. Callers therefore pass a local one and
    // copy it into grip.step only on success.
    probe = make_step(grip, push_models, step_length, grip.push_step);
    return hero_grip_push_probe_test(hero, grip, probe);
}

GUEST_FUNCTION(sub_0009AF30, hero_grip_push_probe_backward);
bool hero_grip_push_probe_backward(Ptr<ActorRecord> hero, GripMoveState& grip, GripProbe& probe) {
    probe = make_step(grip, pull_models, -step_length, -grip.pull_step);
    return hero_grip_push_probe_test(hero, grip, probe);
}

/// The object has room on the whole step, and at its end ground as high as it stands on now.
static bool is_free(Ptr<ActorRecord>, GripMoveState& grip, const GripProbe& probe) {
    // greatest_step is used twice: as the height by which the body is lifted for the room test,
    // and as the allowed difference in ground height.
    constexpr f32 reach = 500, greatest_step = 2;

    const Ptr<NamedObject> object = grip.object;
    const Vec3 target = transform(object->centre, probe.object_target);
    const GuestLocal<GatherBuffer> colliders;
    collider_gather(target, reach, *colliders, object);

    const Vec3 way = probe.object_target.translation() - grip.object_start.translation();
    // Tests the body halfway and at the end. For a step of 100 the first test is 50 short of the
    // target, so an obstacle within the way is not jumped over.
    for (const f32 rest : {0.5f, 0.0f}) {
        Mat4 body = probe.object_target;
        // Raised by 2 so that the floor and small unevenness do not count as obstacles.
        body.translation() = target - way * rest + Vec3{0, greatest_step, 0};
        if (!body_has_room(body, object->half_extents, *colliders)) {
            return false;
        }
    }
    // The segment leads from the centre down by the full height, half a height further than the
    // bottom. With a half height of 50 and the centre at 150, it looks for ground between 150 and
    // 50. Ground at 101.5 is accepted, ground at 97 is not, unless it belongs to a platform, where
    // the height does not matter.
    SegmentQuery below{};
    below.start = {target.x, target.y, target.z, 1};
    below.end = {target.x, target.y - 2 * object->half_extents.y, target.z, 1};
    below.colliders = colliders;
    SegmentHit ground{};
    if (!collider_segment_query(below, ground)) {
        // Without ground below the target the step is refused.
        return false;
    }
    // The game knows only objects of one height.
    return std::fabs(ground.point.y + object->half_extents.y - target.y) <= greatest_step ||
           (ground.object && ground.object->class_number == ObjectClass::platform);
}
GUEST_SUBSTITUTE(sub_0009AB90, is_free);

GUEST_FUNCTION(sub_0009B000, hero_grip_push_step_start);
void hero_grip_push_step_start(Ptr<ActorRecord>, GripMoveState& grip, const GripProbe& probe) {
    // A copy, since the probe is a local variable of the caller.
    grip.step = probe;
    hero_play(probe.start_model, PlayMode::once);
    grip.phase = Grip::step_start;
}

GUEST_FUNCTION(sub_0009B060, hero_grip_push_step_continue);
// Leaves play_rate alone, so the hero keeps the pace he has reached, whereas a step from standing
// begins slowly in start_step().
void hero_grip_push_step_continue(Ptr<ActorRecord>, GripMoveState& grip, const GripProbe& probe) {
    grip.step = probe;
    hero_play(probe.move_model, PlayMode::loop, 0);
    grip.phase = Grip::stepping;
}

void hero_grip_push_sound(const GripMoveState& grip, bool plays) {
    // Starting needs the phase to be stepping already, so callers set the phase first. Stopping
    // works in every phase, and without a sound neither does anything.
    if (grip.sound && plays && grip.phase == Grip::stepping) {
        object_sound_attach_continuous(grip.sound);
    } else if (grip.sound && !plays) {
        object_sound_detach(grip.sound);
    }
}

namespace {

// Only starts the animation; the state ends when hero_grip_push_update() finds it finished.
void let_go(Grip& grip, f32 blend) {
    grip.phase = Grip::letting_go;
    hero_play(HeroModel::letting_go, PlayMode::once, blend);
}

void take_hold(Ptr<ActorRecord> hero, Grip& grip) {
    const f64 share = hero_animation_share(hero, HeroModel::gripping);
    // Worked out from the two fixed placements and the share of the animation, not from the last
    // frame's place, so no error adds up.
    scene_frame_move(hero->frame, place_between(grip.hold_start, grip.hold_target, share));
    if (!actor_is_animated(hero)) {
        grip.phase = Grip::holding;
        hero_play(HeroModel::holding, PlayMode::loop);
        // Ends exactly on the orthonormalised placement from which the steps are measured.
        scene_frame_move(hero->frame, grip.hero_start);
    }
}

/// Returns true when the hero has no health left to go on.
bool hold(Ptr<ActorRecord> hero, Grip& grip) {
    // Offered anew on each update in which he holds the object.
    hero_offer_action(ContextAction::let_go);
    if (player_progress->health == 0) {
        return true;
    }
    const u8 stick = hero_grip_push_read_stick(hero);
    GripProbe step;
    // Letting go takes precedence over the stick. If the wanted step has no room, no phase changes
    // and he simply goes on holding.
    if (stick & lets_go) {
        let_go(grip, hero_blend);
    } else if (((stick & pulls) && hero_grip_push_probe_backward(hero, grip, step)) ||
               ((stick & pushes) && hero_grip_push_probe_forward(hero, grip, step))) {
        hero_grip_push_step_start(hero, grip, step);
    }
    return false;
}

void place_both(Ptr<ActorRecord> hero, const Grip& grip, f64 share) {
    Mat4 hero_place = grip.hero_start, object_place = grip.object_start;
    // Hero and object move by different measures: he follows the way of the animation, the object
    // goes evenly to its target. At share 0.25 of a push of 100 the object has moved 25 and the
    // hero a quarter of displacement.
    hero_place.translation() += grip.step.displacement * static_cast<f32>(share);
    object_place.translation() =
        interpolate(grip.object_start.translation(), grip.step.object_target.translation(), static_cast<f32>(share));
    scene_frame_move(hero->frame, hero_place);
    scene_frame_move(grip.object->frame, object_place);
}

/// Begins the next step at once when the player goes on the same way. The animation runs on without a halt.
bool go_on(Ptr<ActorRecord> hero, Grip& grip, f64 frames_too_far) {
    const u8 stick = hero_grip_push_read_stick(hero);
    const HeroModel model = grip.step.move_model;
    GripProbe next;
    // Only the same direction carries on. If the player turns from pushing to pulling, the step
    // ends with its arrival animation and the pull must start from holding.
    const bool is_free =
        ((stick & pulls) && model == HeroModel::pull && hero_grip_push_probe_backward(hero, grip, next)) ||
        ((stick & pushes) && model == HeroModel::push && hero_grip_push_probe_forward(hero, grip, next));
    if (!is_free) {
        return false;
    }
    hero_grip_push_step_continue(hero, grip, next);
    // The frames by which the last step was overshot are carried into the new one, so the pace
    // does not depend on the frame rate. Both are placed afterwards, from the new step and this
    // frame.
    multi_part_model_set_frame(hero->models.last_played, static_cast<f32>(frames_too_far));
    place_both(hero, grip, hero_animation_share(hero, next.move_model));
    return true;
}

void end_step(Ptr<ActorRecord> hero, Grip& grip, f64 frames_too_far) {
    // place_both() has already brought the object to the end of the step, so the fall is tested
    // there.
    const bool object_falls = falling_object_start(grip.object.as<ActorRecord>());
    // The starts must move on before go_on(), which measures the next step from them. When go_on()
    // fails, grip.step is still the finished step and gives the arrival animation.
    grip.hero_start = grip.step.hero_target;
    grip.object_start = grip.step.object_target;
    if (object_falls) {
        context_action_offer(ContextAction::none);
        // No blend here: he lets go at once, and no further step is tried with a falling object.
        let_go(grip, 0);
        scene_frame_move(hero->frame, grip.hero_start);
        scene_frame_move(grip.object->frame, grip.object_start);
        hero_grip_push_sound(grip, false);
    } else if (!go_on(hero, grip, frames_too_far)) {
        scene_frame_move(grip.object->frame, grip.object_start);
        hero_play(grip.step.arrival_model, PlayMode::once, 0);
        grip.phase = Grip::step_end;
        hero_grip_push_sound(grip, false);
    }
}

/// The animation begins anew where the step ends, and a long frame may pass over its last picture.
bool has_begun_anew(const Grip& grip, f64 share) {
    const Vec3& start = grip.object_start.translation();
    const f64 way = distance(grip.step.object_target.translation(), start);
    // Compares the share shown now with the share the object had covered by the last update, so it
    // must run before place_both(). If the object stood at 0.95 and the animation now shows 0.03,
    // 0.53 is less than 0.95 and it has begun anew. The slack of 0.5 keeps small differences from
    // counting. The way is never zero, as steps are 100 long.
    return share + 0.5 < distance(scene_frame_world(grip.object->frame).translation(), start) / way;
}

/// He sets out slowly and gets faster up to the pace of the animation.
void step(Ptr<ActorRecord> hero, Grip& grip) {
    constexpr Number acceleration{0x206384, 24};

    const HeroModelSlot& model = hero_models[grip.step.move_model];
    const f64 shown = hero_animation_share(hero, grip.step.move_model);
    const bool is_over = has_begun_anew(grip, shown);
    const f64 share = is_over ? 1 : shown, frame = actor_animation_frame(hero);
    // After a restart the frame itself is the overshoot. Otherwise it is what exceeds the last
    // frame: 30.4 with a last frame of 30 gives 0.4, and before the end it is 0.
    const f64 frames_too_far = is_over ? frame : std::max(frame - model.last_frame, 0.0);
    place_both(hero, grip, share);
    if (share >= 1) {
        end_step(hero, grip, frames_too_far);
    }
    // end_step() may have changed the phase and started another animation, whose rate must not be
    // touched. If the step went on, the same move model is playing and keeps getting faster.
    if (grip.phase == Grip::stepping) {
        // With a frame duration of 0.05 the rate grows by 0.05 * 24 = 1.2, from 5 to 6.2, until it
        // meets the rate of the model slot.
        grip.play_rate = std::min<f32>(grip.play_rate + *frame_duration * acceleration, model.rate);
        multi_part_model_set_rate(hero->models.last_played, grip.play_rate);
    }
}

void start_step(Ptr<ActorRecord> hero, Grip& grip) {
    constexpr f32 first_rate = 5;
    grip.play_rate = first_rate;
    if (!actor_is_animated(hero)) {
        hero_play(grip.step.move_model, PlayMode::loop, 0);
        grip.phase = Grip::stepping;
        hero_grip_push_sound(grip, true);
        // The first part of the step is done in the same update, so no frame passes without
        // movement. The sound comes after the phase because it depends on it.
        step(hero, grip);
    }
}

}  // namespace

GUEST_FUNCTION(sub_0009B0C0, hero_grip_push_update);
// Returns true in two cases: when the animation of letting go has ended, or when the hero has no
// health while holding. Both leave before the placement call at the end, which the continuing
// phases share.
bool hero_grip_push_update(Ptr<ActorRecord> hero, GripMoveState& grip) {
    switch (grip.phase) {
        case Grip::taking_hold:
            take_hold(hero, grip);
            break;
        case Grip::holding:
            if (hold(hero, grip)) {
                return true;
            }
            break;
        case Grip::letting_go:
            if (!actor_is_animated(hero)) {
                return true;
            }
            break;
        case Grip::step_start:
            start_step(hero, grip);
            break;
        case Grip::stepping:
            step(hero, grip);
            break;
        case Grip::step_end:
            if (!actor_is_animated(hero)) {
                // Back to holding, where the next update reads the stick again.
                hero_play(HeroModel::holding, PlayMode::loop, 0);
                grip.phase = Grip::holding;
            }
            break;
    }
    hero_placement_move(nullptr);
    return false;
}

}  // namespace title
