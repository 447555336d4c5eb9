// Walks the hero with the carried object, which frees itself when he takes too long or has no health left.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/carrying/carry_walk.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/walking/edge_probe.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hero/walking/movement_step.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Controller = Ptr<HeroController>;
using Carry = HeroCarryState;

PropStateRecord& prop_of(const Carry& carry) {
    return *carry.object->controller.as<PropStateRecord>();
}

void play(Ptr<MultiPartModel> model, PlayMode mode, f32 rate, f32 blend) {
    multi_part_model_play_whole(model, mode, rate, blend);
}

/// The object struggles, slips out of his hands and runs: each step waits for the animation of the one before.
enum Escape : u8 { restless = 0, struggles = 1, slips_out = 2, is_gone = 3 };

/// The hero's own animation then ends the state, so nothing else may be played.
bool is_losing_object(Hero hero) {
    // Relies on last_played, so any other animation started on the hero would make this false
    // again.
    return hero->models.last_played == hero_models[HeroModel::carry_losing].model;
}

void slip_out(Hero hero, Carry& carry) {
    constexpr Number losing_frame{0x1FBF9C, 20};
    constexpr f32 rate = 36;
    // This is the struggle only because change_gait plays no carrying animation on the object
    // while it escapes.
    const Ptr<MultiPartModel> struggle = carry.object->models.last_played;
    const bool is_out = !multi_part_model_is_playing(struggle);
    const bool loses = is_out || multi_part_model_get_frame(struggle) > losing_frame || player_progress->health == 0;
    // Runs in every frame of the struggle, so without the second test the losing animation would
    // start afresh each time. It begins after frame 20 of the struggle, at its end, or at once
    // without health.
    if (loses && !is_losing_object(hero)) {
        hero_play_at(HeroModel::carry_losing, PlayMode::once, rate);
    }
    if (is_out) {
        Mat4 place = scene_frame_world(carry.object->frame);
        // Keeps the object's rotation and replaces only its position, with that of the hero's node
        // 0 in the world.
        place.translation() = transform(hero_node_place(hero, 0), scene_frame_world(hero->frame));
        play(prop_of(carry).escaping_model, PlayMode::once, rate, 0);
        scene_frame_move(carry.object->frame, place);
        scene_frame_skip_blend(carry.object->frame);
        carry.escape_step = slips_out;
    }
}

void run_away(Hero hero, Carry& carry) {
    constexpr f32 rate = 24;
    if (actor_is_animated(carry.object)) {
        return;
    }
    Mat4 place;
    pose_object_get_node_matrix(hero->models.pose, 0, place);
    place = place * scene_frame_world(carry.object->frame);
    // Turns the object round, to look against the forward axis that the matrix had.
    place_face(place, -place.axis(2));
    play(prop_of(carry).escaped_model, PlayMode::once, rate, 0);
    scene_frame_move(carry.object->frame, place);
    scene_frame_skip_blend(carry.object->frame);
    prop_of(carry).state = PropStateRecord::slipped_away;
    carry.escape_step = is_gone;
}

void escape(Hero hero, HeroController& controller, Carry& carry) {
    constexpr f32 delay = 2;  // seconds
    constexpr f32 rate = 36;
    // At most one step is taken in a frame. The object is restless for more than 2 seconds unless
    // health is 0, which cuts the wait short.
    switch (carry.escape_step) {
        case restless:
            carry.escape_delay += *frame_duration;
            if (carry.escape_delay > delay || player_progress->health == 0) {
                carry.escape_step = struggles;
                play(prop_of(carry).struggling_model, PlayMode::once, rate, hero_blend);
            }
            break;
        case struggles:
            slip_out(hero, carry);
            break;
        case slips_out:
            run_away(hero, carry);
            break;
        case is_gone:
            // The end of the hero's animation decides here, not that of the object, which may
            // still be playing its own.
            if (!actor_is_animated(hero)) {
                controller.state = HeroState::start_on_foot;
            }
            break;
    }
}

/// Some objects free themselves after a while. Returns whether this one does now.
bool update_hold_time(Hero hero, HeroController& controller, Carry& carry) {
    constexpr f32 longest_hold = 5;  // seconds
    constexpr f32 rate = 24;
    // After more than 5 seconds the time becomes -1 and the escape starts in the same frame. It
    // stays negative because the return below comes before the time is added, so this block does
    // not run again and reset the steps. A plain object just keeps counting.
    if (carry.kind == Carry::living && carry.hold_time > longest_hold) {
        carry.hold_time = -1;
        carry.escape_step = restless;
        carry.escape_delay = 0;
        play(prop_of(carry).restless_model, PlayMode::loop, rate, hero_blend);
    }
    if (carry.kind == Carry::living && carry.hold_time < 0) {
        escape(hero, controller, carry);
        return true;
    }
    carry.hold_time += *frame_duration;
    return false;
}

u32 choose_gait(const HeroController& controller, const Carry& carry, f64 stick) {
    constexpr Number least_stick{0x1FABC8, 0.01};
    if (carry.walks_slowly) {
        return stick > least_stick ? 2 : 0;
    }
    if (stick > controller.gait_thresholds[1]) {
        return 3;
    }
    return stick > controller.gait_thresholds[0] ? 2 : stick > least_stick ? 1 : 0;
}

/// The frame at which the animation of another gait goes on, so that his feet do not jump.
f64 matching_frame(Hero hero, const HeroController& controller, u32 old_gait, HeroModel old_model, u32 gait,
                   HeroModel model) {
    // The old gait is not 0 here, as change_gait only calls this for a gait that differs;
    // otherwise the index would wrap round.
    if (gait == 0) {
        return controller.stop_frames[old_gait - 1];
    }
    const HeroModelSlot &from = hero_models[old_model], &to = hero_models[model];
    const f64 range = from.last_frame - from.first_frame;
    // Carries over the share of the animation already played: frame 5 of 0 to 20 is a quarter,
    // which in 10 to 50 gives frame 20. An animation of a single frame counts as played to its
    // end.
    const f64 share = range == 0 ? 1 : (actor_animation_frame(hero) - from.first_frame) / range;
    return share * (to.last_frame - to.first_frame) + to.first_frame;
}

/// A new gait is taken when it was wanted in two frames.
void change_gait(Hero hero, const HeroController& controller, Carry& carry, u32 wanted, bool object_escapes) {
    // A stick that flickers between two gaits changes nothing, because next_gait is overwritten in
    // each call and the same wish must come twice running.
    if (wanted == carry.next_gait && wanted != carry.gait) {
        const PropStateRecord& prop = prop_of(carry);
        const Ptr<MultiPartModel> object_models[] = {prop.carried_model, prop.carried_gait_1_model,
                                                     prop.carried_gait_2_model, prop.carried_gait_3_model};
        // The four carrying models must follow one another in HeroModel in the order of the gaits,
        // as must the object's models above.
        const auto model = HeroModel(HeroModel::carry_standing + wanted);
        // Must be worked out before hero_play, since it reads the frame of the animation still
        // playing, and before gait and gait_model are replaced below.
        const f32 frame =
            static_cast<f32>(matching_frame(hero, controller, carry.gait, carry.gait_model, wanted, model));
        hero_play(model, PlayMode::loop);
        multi_part_model_set_frame(hero->models.last_played, frame);
        if (!object_escapes) {
            play(object_models[wanted], PlayMode::loop, hero_models[model].rate, hero_blend);
            multi_part_model_set_frame(carry.object->models.last_played, frame);
        }
        carry.gait = wanted;
        carry.gait_model = model;
    }
    carry.next_gait = wanted;
}

void set_rate(Hero hero, const Carry& carry, f64 rate) {
    multi_part_model_set_rate(hero->models.last_played, static_cast<f32>(rate));
    multi_part_model_set_rate(carry.object->models.last_played, static_cast<f32>(rate));
}

f64 stride_of(const HeroController& controller, u32 gait) {
    // The strides are stored from the fastest gait to the slowest: gait 3 reads entry 0 and gait 1
    // reads entry 2.
    return gait == 0 ? 0 : controller.gait_strides[3 - gait];
}

/// He slows down at once but takes time to get faster.
void change_speed(const HeroController& controller, Carry& carry, f64 stick) {
    constexpr Number acceleration{0x204E58, 800};
    const f64 wanted = hero_models[carry.gait_model].rate * stride_of(controller, carry.gait) * stick;
    // The minimum lets a lower wish through at once, while a higher one is reached by 800 units a
    // second for each second, about 13 in a frame of 1/60 second.
    carry.speed = std::min<f64>(wanted, carry.speed + *frame_duration * acceleration);
}

void turn(Mat4& place, const Vec3& direction, u32 gait) {
    constexpr Number walking{0x1FB5F4, 0.25}, jogging{0x1FAF28, 0.6};
    const f64 limits[] = {0, walking, jogging, 1};  // radians in a frame
    // Rounding can push the product slightly past 1, where the arccosine has no value. The
    // direction must not be zero; the caller sees to that.
    const f32 cosine = std::clamp<f32>(dot(normalised(direction), place.axis(2)), -1, 1);
    const f64 angle = std::min(math_arccosine(cosine), limits[gait]);
    // The side axis gives the sign. A stick pointing straight back gives 0 there and so a positive
    // turn, not a standstill. A quarter turn of 1.57 at gait 1 takes seven frames.
    mat4_rotate_y(place, static_cast<f32>(dot(direction, place.axis(0)) < 0 ? -angle : angle));
}

/// With his hands full the hero does not step over edges: he keeps to them, or stays where he is.
void keep_to_ground(Hero hero, Controller controller, const Mat4& start, Mat4& place) {
    constexpr Number usual_depth{0x205B4C, 60}, guarded_depth{0x1FABF0, 30};
    const bool is_guarded = *guarded_room && *current_room == *guarded_room;
    const f32 depth = static_cast<f32>(is_guarded ? f64{guarded_depth} : f64{usual_depth});
    bool is_marked = false;
    if (!hero_ground_probe_walkable(hero, controller, place, depth, &is_marked)) {
        Mat4 at_edge;
        // Falling back to start also undoes the turn, because start was copied before it.
        place = hero_edge_probe_place(hero, controller, {}, place, at_edge) ? at_edge : start;
    }
}

void walk(Hero hero, Controller controller, const Carry& carry, const Vec3& direction) {
    constexpr Number ground_pull{0x205B58, -10};
    const Mat4 start = scene_frame_world(hero->frame);
    Mat4 place = start;
    turn(place, direction, carry.gait);
    // He moves where he looks after the limited turn, not where the stick points, so he walks in a
    // curve until both agree.
    Vec3 way = place.axis(2) * static_cast<f32>(carry.speed * *frame_duration);
    way.y = ground_pull;
    CharacterMoveRecord move = hero_move_request(hero, way);
    movement_step_run(hero, place, move);
    // The ground is probed only when the step reported neither of these flags; otherwise its
    // result stands as it is.
    if (!(move.result_flags & (CharacterMoveRecord::touched_something | 2))) {
        keep_to_ground(hero, controller, start, place);
    }
    scene_frame_move(hero->frame, place);
    // Both frames share one matrix, so the object's animation has to hold its offset from the
    // hero.
    scene_frame_move(carry.object->frame, place);
}

}  // namespace

static void walk_with_object(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number slow_stick{0x1FAF30, 0.7};

    auto& carry = controller->scratch<HeroCarryState>();
    const Vec3 direction = stick_direction();
    f64 stick = length(direction);
    if (carry.walks_slowly) {
        stick = std::min(stick, f64{slow_stick});
    } else if (stick == 0) {
        // Speed already builds up while the pause counts down. After a rest, the first frame with
        // the stick only notes the gait, the next two use up the pause, and the fourth moves him.
        carry.pause = 2;
    }
    // Comes before the gait is changed, because the result decides whether the object may get a
    // new animation.
    const bool object_escapes = update_hold_time(hero, *controller, carry);
    // A gait started now would replace the losing animation, by which slip_out knows that it has
    // begun.
    if (object_escapes && is_losing_object(hero)) {
        return;
    }
    change_gait(hero, *controller, carry, choose_gait(*controller, carry, stick), object_escapes);
    if (carry.gait == 0) {
        carry.speed = 0;
        set_rate(hero, carry, hero_models[HeroModel::carry_standing].rate);
        *hero_is_audible = false;
        return;
    }
    change_speed(*controller, carry, stick);
    if (carry.pause != 0) {
        --carry.pause;
        return;
    }
    if (const f64 stride = stride_of(*controller, carry.gait); stride != 0) {
        // Speed divided by stride gives the rate at which the feet keep up with the ground: 120
        // units a second at a stride of 5 play 24 frames a second.
        set_rate(hero, carry, carry.speed / stride);
    }
    // When he walks slowly the pause is not renewed, so a released stick can get here before gait
    // 0 is taken, and turn could not normalise a zero direction.
    if (stick != 0) {
        walk(hero, controller, carry, direction);
    }
}
// This is the address that hero_carry_walk_update names, so both signatures must stay alike.
GUEST_SUBSTITUTE(sub_0008C0A0, walk_with_object);

}  // namespace title
