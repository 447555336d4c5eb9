// The hero on foot.
#include "title/hero/walking/locomotion.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_record.h"
#include "title/actors/level_object_slots.h"
#include "title/camera/camera_goals.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/attached_effects.h"
#include "title/hero/body_size.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/climbing/wall_contact.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/part_table.h"
#include "title/hero/states.h"
#include "title/hero/touching/action_triggers.h"
#include "title/hero/touching/interaction_scan.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/update.h"
#include "title/hero/walking/focus_stance.h"
#include "title/hero/walking/footing.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hero/walking/movement_step.h"
#include "title/hero/walking/placement.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix.h"
#include "title/minigames/board_puzzle.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/obstacles/colliders.h"
#include "title/progress/progress_block.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/sound/footsteps.h"
#include "title/spells/spell_buttons.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

using Hero = Ptr<ActorRecord>;
using Walk = HeroLocomotionState;

// Puts him into a standing start and clears what the last state left in the scratch area.
// hero_locomotion_update relies on these values from its first frame on.
GUEST_FUNCTION(sub_00083B80, hero_locomotion_enter);
void hero_locomotion_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr u8 frames_to_start = 2;
    constexpr f32 room_to_grow = 2;

    for (const Ptr<EntityVolume> volume : {*first_carry_barrier, *second_carry_barrier, *ferry_carry_barrier,
                                           *level_volume, entity_volume_find(carry_volume_name)}) {
        // The volumes are looked up by different ways and may be missing in a level, hence the
        // test for null.
        if (volume) {
            volume->is_enabled = false;
        }
    }
    auto& walk = controller->scratch<Walk>();
    walk.run_frames = 0;
    walk.turn = 0;
    walk.last_ground = nullptr;
    // These must agree with the animation started below, because show_gait acts on a difference
    // between them and the wanted gait.
    walk.playing_gait = walk.last_gait = Walk::standing;
    walk.playing_model = HeroModel::standing;
    *hero_is_jolted = false;
    hero_play(HeroModel::standing, PlayMode::loop);
    walk.touched_frame = nullptr;
    walk.idle_time = 0;
    // For the first frame he can walk but not run. After that, moves sets this from what he met.
    walk.footing.is_restricted = true;
    walk.footing.edge_is_found = false;
    walk.stop_frames = frames_to_start;

    Vec3& body = hero->volume.half_extents;
    // Shrinks the body but does not widen it: with an upright half width of 30, a body of 35
    // becomes 28 and one of 20 stays. The full upright size is then requested.
    body.x = std::min(body.x, upright_half_extents->x - room_to_grow);
    body.z = std::min(body.z, upright_half_extents->z - room_to_grow);
    *requested_half_extents = *upright_half_extents;
    *body_size_is_requested = true;

    hero_part_table_set_mask(*hero_part_mask & ~HeroPart::every_occasion);
    progress_block_refresh_spell_parts();
    context_action_offer(ContextAction::none);
}

namespace {

/// How far the stick is pushed and where it points in the world.
struct Stick {
    f64 push;
    Vec3 direction;
};

// Reads the stick and applies the limit that the last frame's footing put on him. The direction
// keeps its raw length; turn normalises it.
Stick read_stick(Walk& walk) {
    constexpr Number restricted_push{0x1FAF30, 0.7};
    constexpr u8 frames_to_start = 2;

    const Vec3 direction = stick_direction();
    // A stick pushed fully into a corner may give a length of 1.41, which must not make him faster
    // than 1.
    f64 push = std::min(length(direction), 1.0);
    if (walk.footing.is_restricted) {
        push = std::min(push, f64{restricted_push});
    }
    // As long as the stick rests the count is renewed, so that each new start has its frames of
    // turning on the spot in next_way.
    if (push == 0) {
        walk.stop_frames = frames_to_start;
    }
    return {push, direction};
}

Walk::Gait choose_gait(const HeroController& controller, const Walk& walk, f64 push) {
    constexpr Number least_push{0x1FABC8, 0.01};
    // The controller's thresholds do not count here: a push of 0.02 already makes him walk, and a
    // full one does not make him run.
    if (walk.footing.is_restricted) {
        return push > least_push ? Walk::walking : Walk::standing;
    }
    if (push > controller.gait_thresholds[1]) {
        return Walk::running;
    }
    return push > controller.gait_thresholds[0] ? Walk::walking
           : push > least_push                  ? Walk::walking_slowly
                                                : Walk::standing;
}

/// The frame of the next gait's animation at which his feet stand as they do now.
f64 matching_frame(Hero hero, const HeroModelSlot& from, const HeroModelSlot& to) {
    const f64 frame = actor_animation_frame(hero);
    const int range = from.last_frame - from.first_frame;
    // Keeps the share of the cycle: frame 15 of 10 to 20 is half way, which is frame 50 of 40 to
    // 60. An animation of a single frame has no share, and dividing by its range would fail.
    return range == 0 ? frame : (frame - from.first_frame) / range * (to.last_frame - to.first_frame) + to.first_frame;
}

/// A gait shows once it has lasted for two frames.
void show_gait(Hero hero, Walk& walk, Walk::Gait gait) {
    // The gait must equal that of the frame before. If the stick passes through walking for one
    // frame on its way to running, walking is not shown, and running starts in its second frame.
    if (gait == walk.last_gait && gait != walk.playing_gait) {
        // Has to be read before hero_play, which replaces the animation that the frame belongs to.
        const f64 frame = gait == Walk::standing
                              ? actor_animation_frame(hero)
                              : matching_frame(hero, hero_models[walk.playing_model], hero_models[gait]);
        hero_play(HeroModel(u32{gait}), PlayMode::loop);
        multi_part_model_set_frame(hero->models.last_played, static_cast<f32>(frame));
        walk.playing_gait = gait;
        walk.playing_model = gait;
    }
    walk.last_gait = gait;
}

/// How far a gait's animation carries him in one of its frames.
f64 stride_of(const HeroController& controller, Walk::Gait gait) {
    // The strides are stored in the opposite order of the gaits: gait 3 has entry 0 and gait 1 has
    // entry 2. Standing has no stride to look up.
    return gait == Walk::standing ? 0 : controller.gait_strides[3 - gait];
}

/// He slows down at once, but takes time to get faster.
void change_speed(const HeroController& controller, Walk& walk, Walk::Gait gait, f64 push) {
    constexpr Number acceleration{0x204E58, 800};
    // Frames in a second times units in a frame gives units in a second: a rate of 30, a stride of
    // 12 and a push of 0.5 make 180.
    const f64 wanted = hero_models[gait].rate * stride_of(controller, gait) * push;
    // At 60 frames a second he gains at most about 13 units a second in each frame, while a lower
    // wanted speed is taken over at once.
    walk.speed = static_cast<f32>(std::min(wanted, walk.speed + *frame_duration * acceleration));
}

void turn(Mat4& place, Walk& walk, Walk::Gait gait, const Vec3& direction) {
    // A zero vector has no direction to normalise. He keeps his facing, and walk.turn stays at the
    // 0 set by the update.
    if (length_squared(direction) == 0) {
        return;
    }
    constexpr Number strolling{0x1FB5F4, 0.25}, jogging{0x1FAF28, 0.6};
    // Indexed by the gait, so the order must be that of the gaits. The angles hold for a frame and
    // are not scaled by its duration.
    const f64 limits[] = {0, strolling, jogging, 1};  // radians in a frame
    const Vec3 wanted = normalised(direction);
    // Measured before he turns: 0 when the wanted direction lies straight ahead or behind, and 1
    // or -1 when it lies square to his side.
    walk.turn = static_cast<f32>(dot(wanted, place.axis(0)));
    place.axis(1) = {0, 1, 0};
    place_face(place, hero_turned_towards(place.axis(2), wanted, limits[gait]));
}

/// Turns him and tells his way of this frame.
Vec3 next_way(Hero hero, const HeroController& controller, Walk& walk, Walk::Gait gait, const Stick& stick,
              Mat4& place) {
    // The speed is dropped entirely, so the next start accelerates from zero.
    if (gait == Walk::standing) {
        walk.speed = 0;
        multi_part_model_set_rate(hero->models.last_played, hero_models[HeroModel::standing].rate);
        *hero_is_audible = false;
        return {};
    }
    change_speed(controller, walk, gait, stick.push);
    turn(place, walk, gait, stick.direction);
    if (gait != Walk::running) {
        *hero_is_audible = false;
    }
    // He has already turned and his speed already grows; just the way is held back until the count
    // has run out.
    if (walk.stop_frames != 0) {
        --walk.stop_frames;
        return {};
    }
    // Takes the gait that is shown, which can lag behind the chosen one, so that the feet fit the
    // ground: at speed 180 a stride of 12 needs 15 frames a second. While standing is still shown
    // there is no stride to divide by.
    if (const f64 stride = stride_of(controller, walk.playing_gait); stride != 0) {
        multi_part_model_set_rate(hero->models.last_played, static_cast<f32>(walk.speed / stride));
    }
    return place.axis(2) * static_cast<f32>(*frame_duration * walk.speed);
}

/// From the next frame on he walks slowly when he runs into a wall head on.
bool is_held_up(const CharacterMoveRecord& move, const Vec3& forward) {
    constexpr Number least_normal{0x1FAC38, 0.1}, head_on{0x205B50, -0.7};
    const Vec3 normal{move.wall_normal.x, 0, move.wall_normal.z};
    // The height of the normal is left out, and what is nearly a floor or ceiling is not taken for
    // a wall. Below -0.7 he faces the wall within about 45 degrees; at a flatter angle he slides
    // along it without being slowed.
    const bool meets_wall = (move.result_flags & CharacterMoveRecord::blocked_by_wall) &&
                            length(normal) > least_normal && dot(normalised(normal), forward) < head_on;
    return meets_wall || (move.result_flags & CharacterMoveRecord::touched_something);
}

void collapse(HeroController& controller, f64 rate) {
    hero_play_at(HeroModel::collapsing, PlayMode::once, rate);
    controller.state = HeroState::collapsing;
}

bool is_near_barred_place(const Vec3& place) {
    constexpr Number radius_squared{0x205B40, 250000}, height{0x1FABD0, 50};
    constexpr Number no_jump_x{0x205B48, 1000};    // the third night
    constexpr Number no_jump_z{0x205B44, 1000};    // the third night
    constexpr Number no_jump_height{0x205B3C, 0};  // the third night: place from which no running jump starts
    const Vec2 barred{static_cast<f32>(no_jump_x), static_cast<f32>(no_jump_z)};
    // The place bars a circle of 500 units around it, since the distances are compared squared,
    // and 50 units up and down.
    return *current_level == Level::night_3 && distance_squared(Vec2{place.x, place.z}, barred) < radius_squared &&
           std::fabs(place.y - no_jump_height) < height;
}

/// Running, he jumps from an edge.
bool jumps_off(const HeroStep& step, const Walk& walk, bool ground_is_marked) {
    constexpr Number least_speed{0x1FABC0, 150};
    constexpr u16 no_jump = 4;  // movement mark

    const Ptr<NamedObject> ground = step.move.ground_object;
    // At exactly 150 he does not jump yet. The marks come from the last frame he stood on, as the
    // ground may already be lost when this is asked.
    if (!*jumps_are_allowed || !(walk.speed > least_speed) || ground_is_marked ||
        (walk.last_ground && (walk.last_ground->movement_marks & no_jump)) ||
        (ground && ground->class_number == ObjectClass::slippery) || is_near_barred_place(step.place.translation())) {
        return false;
    }
    step.controller->state = HeroState::start_airborne;
    step.controller->airborne_request.kind = AirborneRequest::running_jump;
    step.controller->airborne_request.strength = -1;
    return true;
}

/// Where the ground ends he steps onto its edge or stays, or goes on in another state. Returns whether he does.
bool leaves_ground(HeroStep& step, const Walk& walk) {
    // While the ground holds, none of the edge tests run, and the walk goes on.
    if (!step.has_lost_ground()) {
        return false;
    }
    step.look_for_edge();
    bool is_marked = false;
    // Plain ground within reach below means a step down that he can simply walk. Marked ground
    // does not end the test here, but is_marked then keeps jumps_off from jumping. If nothing is
    // found, is_marked stays false.
    if (hero_ground_probe_walkable(step.hero, step.controller, step.place, HeroStep::ground_depth(), &is_marked) &&
        !is_marked) {
        return false;
    }
    // Either he stands on the edge or his step is undone; he keeps the new facing in both cases.
    if (!step.step_onto_edge()) {
        step.take_back();
    }
    // His frame must be at the final place before the ways out below are tried, and the
    // restriction slows him in the next frame if none of them applies.
    step.place_hero();
    step.footing.is_restricted = true;
    // The order ranks the ways out: the first that applies ends the search, so a running jump goes
    // before a jump across, and hanging comes last.
    return step.is_moved_by_room() || jumps_off(step, walk, is_marked) || step.jumps_across() || step.hangs_from_edge();
}

/// In some rooms he does not step over edges at all. Returns whether he had to go back.
bool is_held_back(const HeroStep& step) {
    if (!*edge_guard_is_on) {
        return false;
    }
    SegmentHit ground{};
    // A hit counts when it has a frame or an object. A forbidden surface holds him even where it
    // is too steep to stand on otherwise.
    const bool stands =
        step.find_ground(ground) && (ground.frame || ground.object) &&
        ((ground.triangle.surface_flags & forbidden_surface) || !HeroStep::is_too_steep(ground.triangle));
    if (!stands) {
        step.put_hero_back();
    }
    return !stands;
}

void take_action(HeroController& controller, HeroState state) {
    *action_is_taken = true;
    controller.state = state;
}

/// Offers what he can do here. The action button does it. Returns whether there is something.
bool offers_action(HeroController& controller) {
    const InputControl& action = pad_control(action_control);
    // The offers rank carry, slide, search, and the first one found hides the rest. Each returns
    // true even without a press, which ends his frame in the update: spells, lifting and the idle
    // clock wait as long as something is offered.
    if (controller.carry_offer.is_found) {
        hero_offer_action(ContextAction::carry);
        // Carrying also accepts a button that is still held down, whereas sliding and searching
        // need a new press.
        if (action.value != 0 || action.press) {
            take_action(controller, HeroState::start_carrying);
        }
        return true;
    }
    context_action_withdraw(ContextAction::carry);
    if (controller.slide_offer.is_found) {
        hero_offer_action(ContextAction::slide);
        if (action.press) {
            take_action(controller, HeroState::start_sliding_object);
        }
        return true;
    }
    if (!*context_action_is_locked) {
        context_action_withdraw(ContextAction::slide);
    }
    if (controller.search_offer.is_found) {
        hero_offer_action(ContextAction::search);
        if (action.press) {
            take_action(controller, HeroState::start_searching);
        }
        return true;
    }
    // An offer of a card or of a held object keeps the search prompt from being withdrawn,
    // although neither is acted on here.
    if (!controller.card_offer.is_found && !controller.held_object_offer.is_found) {
        context_action_withdraw(ContextAction::search);
    }
    return false;
}

/// What he can only do with ground under his feet. Returns whether that ends his frame.
bool acts_on_ground(HeroController& controller) {
    // Comes before everything else, so that without health he can neither cast nor take up an
    // object.
    if (player_progress->health == 0) {
        collapse(controller, hero_models[HeroModel::collapsing].rate);
        return true;
    }
    if (pad_control(cast_control).press) {
        controller.state = HeroState::start_aiming;
        hero_focus_stance_choose_target(controller);
        return true;
    }
    return offers_action(controller);
}

/// Without anything to do he begins to idle after a while.
bool begins_to_idle(HeroController& controller, Walk& walk) {
    constexpr f32 patience = 5;  // seconds
    constexpr u8 puzzle_runs = 1;
    // The clock runs in each frame that gets this far and is reset by the stick after the test. In
    // the duel and the running puzzle it goes on, but he does not idle.
    walk.idle_time += *frame_duration;
    const bool plays_along = *current_level == Level::beam_duel ||
                             (*current_level == Level::board_puzzle && board_puzzle_get_state() == puzzle_runs);
    if (walk.idle_time > patience && !plays_along) {
        controller.state = HeroState::start_idling;
        return true;
    }
    if (stick_is_pushed()) {
        walk.idle_time = 0;
    }
    return false;
}

/// Some ground throws him into the air.
void let_ground_throw(HeroController& controller, Ptr<NamedObject> ground) {
    constexpr u32 flight_models = 0x100;
    // In which the object throws the hero, in its own space.
    constexpr Text launch_direction_property{0x205B28, "direction"};
    constexpr Text launch_strength_property{0x205B34, "force"};
    const Ptr<EffectTimer> timer = timed_object_find_effect_timer(ground);
    // As long as the flight models are not ready nothing happens, and the question is put again in
    // the next frame in which he gets here.
    if (!timer || !timer->launch || !hero_animations_ready(flight_models, false)) {
        return;
    }
    const Ptr<NamedObject> thrower = timer->object;
    if (const Ptr<NamedObject> place = named_object_find_part(thrower, launch_place_suffix)) {
        hero_launch_effect_update(scene_frame_world(place->frame));
    }
    // The direction is given in the space of the thrower and has to be turned with it. Without the
    // property the request gets a zero vector.
    const auto direction = named_object_get_property(thrower, launch_direction_property).as<Vec3>();
    controller.state = HeroState::start_airborne;
    controller.airborne_request = {AirborneRequest::throw_off, timer->launch,
                                   named_object_number(thrower, launch_strength_property, 0),
                                   direction ? rotate(*direction, scene_frame_world(thrower->frame)) : Vec3{}};
}

void count_run(Walk& walk) {
    constexpr u32 most_frames = 13;
    if (walk.playing_gait == Walk::running) {
        // Rises to 13 and falls by one in each frame without running, so a short slowdown does not
        // wipe it out: from 13, five such frames leave 8.
        walk.run_frames = std::min(walk.run_frames + 1, most_frames);
    } else if (walk.run_frames > 0) {
        --walk.run_frames;
    }
}

/// Notes what steps sound of. The number lies in last_ground_world, in a word that no place needs.
void note_surface(const CharacterMoveRecord& move) {
    // Flags of 0x25 thus give the number 5. In the air the number is 0.
    constexpr u32 numbers = 0xF;  // the other bits tell what may pass
    const bool stands = move.result_flags & CharacterMoveRecord::stands_on_ground;
    *ground_surface = stands ? move.ground_triangle.surface_flags & numbers : 0;
}

constexpr Ptr<Mat4> last_ground_world{0x3566C8};  // as hero_support_world, but of every move, also without contact

/// Walks, and keeps him on the ground. Returns whether he does not go on in this state.
bool moves(HeroStep& step, Walk& walk, const Vec3& way) {
    constexpr Number height_speed{0x1FABC0, 150};
    constexpr f64 collapse_rate = 24;

    walk.touched_frame = nullptr;
    step.go(way, height_speed);
    *last_ground_world = step.move.ground_world;
    note_surface(step.move);
    step.publish_ground();
    // Kept when he loses the ground, so that jumps_off can still ask for the marks of what he ran
    // from.
    if ((step.move.result_flags & CharacterMoveRecord::stands_on_ground) && step.move.ground_frame) {
        walk.last_ground = step.move.ground_frame;
    }
    // Replaces the value that limited this frame. stop_at_gap and leaves_ground may still change
    // it, and read_stick and choose_gait use the result in the next frame.
    walk.footing.is_restricted = is_held_up(step.move, step.place.axis(2));
    // Has to come before place_hero, since it may change the place that his frame is given.
    if (hero_is_in(guarded_room) || hero_is_in(turned_body_room)) {
        step.stop_at_gap();
    }
    step.place_hero();

    const Ptr<RoomInstance> deadly = *deadly_ground;
    // Compares with the support that publish_ground has told above, so that call must come first.
    if (deadly && deadly->frame && deadly->frame == *hero_support) {
        collapse(*step.controller, collapse_rate);
        return true;
    }
    return leaves_ground(step, walk);
}

}  // namespace

// One frame on foot. The stick gives a gait, the gait a speed and a way, and moves carries him
// along it with collision; then come actions, idling, spells and throwing ground, in this order of
// rank. An early return leaves out all that ranks lower, often because another state has been
// chosen.
GUEST_FUNCTION(sub_000854A0, hero_locomotion_update);
void hero_locomotion_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& walk = controller->scratch<Walk>();
    hero_action_trigger_scan(hero);
    walk.turn = 0;
    // Nothing moves in such a frame, and the gait shown stays as it is.
    if (*space_behind_is_blocked && pad_control(move_vertical_control).value < 0) {
        return;
    }
    // Holds the footing by reference: what the step notes there lasts into the next frame.
    HeroStep step(hero, controller, walk.footing);
    const Stick stick = read_stick(walk);
    const Walk::Gait gait = choose_gait(*controller, walk, stick.push);
    show_gait(hero, walk, gait);
    // next_way runs before moves and turns step.place itself, so the collision starts from the new
    // facing.
    if (moves(step, walk, next_way(hero, *controller, walk, gait, stick, step.place))) {
        return;
    }
    const bool is_back = is_held_back(step);
    hero_interaction_scan(hero, controller);
    hero_wall_contact_update(hero, controller);

    // Having been put back at an edge counts as standing; otherwise he could not act there.
    const bool stands = (step.move.result_flags & CharacterMoveRecord::on_firm_ground) || is_back;
    if ((stands && acts_on_ground(*controller)) || begins_to_idle(*controller, walk)) {
        return;
    }
    // Casting by button and being thrown both need something that carries him.
    if (*hero_support) {
        hero_spell_button_dispatch(hero, controller);
        if (hero_has_spent_item(*controller)) {
            return;
        }
        let_ground_throw(*controller, *hero_support_object);
    }
    count_run(walk);
    // With both on offer, lifting goes before the follower.
    if (controller->has_lift_offer) {
        controller->state = HeroState::start_lifting;
    } else if (*follower_is_near) {
        controller->state = HeroState::start_retrieving;
    }
}

}  // namespace title
