// The duel. The opponent walks about, throws things and fires his beam, which the hero catches by pressing a button in
// time. If he lets go soon enough, but not too soon, it flies back.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/opponents/beam_opponent.h"

#include <algorithm>
#include <limits>
#include <string_view>

#include "guest/substitute.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/node_turn.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/rays/pulsing_wedges.h"
#include "title/hero/controller.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/input/pad_feedback.h"
#include "title/input/pad_port.h"
#include "title/maths/planar_maths.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/spells/beam_effects.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

using Hub = BeamOpponent;

namespace {

// Runs the opponent as a state machine whose data lives in his BeamOpponent record, the hub. In a
// frame, update steps the props, then the hero's hold on the beam, then the opponent's own state
// through take_step. It then writes the hub's position and heading into the scene, and end_state
// clears what the old state has left. Functions that begin a state set hub->state and play its
// model; the step functions below watch animation frames, clocks or the walker to leave it again.
constexpr f32 blend = 0.2f;
constexpr f32 walk_speed = 186.2069f, turn_radius = 50;

void play(const Hub& hub, int model, PlayMode mode, f32 rate) {
    multi_part_model_play_whole(hub.models[model], mode, rate, blend);
}

// A null effect is passed over, so the duel runs on without it.
void command(Ptr<EffectObject> effect, EffectCommand command, f64 rate) {
    if (effect) {
        effect_object_command(effect, command, static_cast<f32>(rate));
    }
}

}  // namespace

// How his states begin

GUEST_FUNCTION(sub_000BF2D0, beam_opponent_fire);
// Only begins the state. The beam leaves later, in fire_beam, which relies on beam_step being 0;
// end_state sets it back after each shot.
void beam_opponent_fire(Ptr<ActorRecord>, Ptr<Hub> hub) {
    hub->state = Hub::firing_beam;
    play(*hub, Hub::fire, PlayMode::once, 24);
    command(hub->beam_effect, EffectCommand::start, 5);
    hub->unknown_240 = 0;
    hub->unknown_244 = 0;
    hub->unknown_248 = 0;
}

GUEST_FUNCTION(sub_000BEEB0, beam_opponent_throw);
void beam_opponent_throw(Ptr<ActorRecord>, Ptr<Hub> hub, Ptr<DuelProp> slot) {
    constexpr Number rate{0x201AC8, 0.6};
    // A time of 0 counts as 1, because the rate is divided by it. A time of 2 gives a rate of 0.3,
    // and 0.5 gives 1.2.
    const f64 time = hub->throw_time == 0 ? 1 : hub->throw_time;
    hub->state = Hub::throwing;
    hub->slot = slot;
    // throw_missile reads both values. If they were left from the last throw, the new missile
    // would stay on its base.
    hub->missile_has_left = false;
    hub->lift = 0;
    play(*hub, Hub::throw_part, PlayMode::once, static_cast<f32>(rate / time));
    slot->missile->flags = static_cast<u8>(slot->missile->flags & ~NamedObject::no_focus_target);
    for (const Ptr<EffectObject> effect : hub->throw_effects) {
        command(effect, EffectCommand::start, 1);
    }
}

GUEST_FUNCTION(sub_000BFC60, beam_opponent_return_to_grid);
void beam_opponent_return_to_grid(Ptr<ActorRecord> opponent, Ptr<Hub> hub) {
    constexpr f32 curve_radius = 20;
    Vec3 direction = scene_frame_world(opponent->frame).axis(2);
    hub->state = Hub::returning;
    // Starts the curve at his present place and direction. return_to_grid steps along it until it
    // reports the end, and then he stands.
    curve_follower_start_to_grid(hub->grid, hub->curve, hub->position, direction, walk_speed, 0, curve_radius, 0);
    play(*hub, Hub::walk, PlayMode::loop, 40);
}

GUEST_FUNCTION(sub_000BF1C0, beam_opponent_launch_parts);
void beam_opponent_launch_parts(Ptr<Hub> hub) {
    constexpr f32 least_wait = 2;  // seconds
    for (DuelProp& slot : hub->slots) {
        // Broken props and missiles already asked for or under way are left alone, so a second
        // call does not restart their clocks.
        if (!slot.base_is_broken && slot.missile_state == DuelProp::at_rest) {
            slot.missile_state = DuelProp::launch_is_asked;
            slot.clock = 0;
            // A moment on the game clock, not a span: at 10 seconds, with a random 0.5, the launch
            // is due at 12.5. The random part spreads the launches out.
            slot.launch_time = static_cast<f32>(*game_clock + random_f32() + least_wait);
        }
    }
}

GUEST_FUNCTION(sub_000C0E60, beam_opponent_update_slots);
void beam_opponent_update_slots(Ptr<ActorRecord> opponent, Ptr<Hub> hub) {
    for (DuelProp& slot : hub->slots) {
        beam_opponent_update_slot(opponent, hub, slot);
    }
}

GUEST_FUNCTION(sub_000BE550, beam_opponent_block_cast);
void beam_opponent_block_cast() {
    constexpr f32 least_cosine = -0.5f;  // below it the hero looks at him
    const Ptr<ActorRecord> opponent = *beam_opponent;
    const Ptr<Hub> hub = opponent ? opponent->controller.as<Hub>() : nullptr;
    // He can block only while he stands or walks. In another state the call changes nothing.
    if (!hub || (hub->state != Hub::standing && hub->state != Hub::walking)) {
        return;
    }
    const Mat4 &hero = scene_frame_world((*hero_actor)->frame), &world = scene_frame_world(opponent->frame);
    Vec3 to_hero = actor_position(*hero_actor) - actor_position(opponent);
    to_hero.y = 0;
    normalise(to_hero);
    // to_hero points from him to the hero, so the cosine is -1 when the hero looks straight at
    // him. The limit of -0.5 allows 60 degrees to either side.
    if (dot(to_hero, hero.axis(2)) > least_cosine) {
        return;
    }
    // 0 when the hero is in front of him, 1 when behind. The same index picks the block point, the
    // model and its last frame, so these three must keep the same order.
    const int side = dot(to_hero, world.axis(2)) < 0;
    *aim_point = transform(hub->block_points[side], world);
    *aim_point_owner = opponent;
    hub->state = Hub::has_blocked;
    hub->block_side = side;
    multi_part_model_play(hub->models[Hub::first_block + side], PlayMode::once, 0, hub->block_frames[side], 36, blend);
}

// Only the game's own code knows how he decides, and what he does in each state.

namespace {

/// The opponent in one frame of the duel.
struct Duel {
    Ptr<ActorRecord> opponent;
    Hub& hub;
    // Not of unit length: approach_slot normalises it before it compares angles.
    Vec3 to_hero;  // on the ground

    Ptr<Hub> self() const { return Ptr<Hub>::of(hub); }
    f64 frame() const { return multi_part_model_get_frame(opponent->models.last_played); }
    bool is_animated() const { return actor_is_animated(opponent); }
    void stand() const {
        hub.state = Hub::standing;
        play(hub, Hub::stand, PlayMode::loop, 24);
    }
};

// The window is rebuilt last, after its centre and the grid position have been set to where he
// stands now.
void prepare_walk(Ptr<Hub> hub, Ptr<WalkerRecord> walker) {
    walker_set_window_centre(walker, hub->position);
    walker_set_grid_position(walker, hub->position);
    walker_rebuild_window(walker, 1);
}
GUEST_SUBSTITUTE(sub_000BDC50, prepare_walk);

// Follows a successful path search in both callers.
void set_off(Hub& hub) {
    constexpr f32 time_limit = 5;  // seconds
    walker_motion_set_heading(hub.walker, walk_speed, static_cast<f32>(*frame_duration), turn_radius, time_limit,
                              nullptr);
}

/// He keeps his distance from the hero.
bool start_walk(Ptr<Hub> hub, const Vec3& goal) {
    constexpr f32 search_radius = 10000, distance_from_hero = 300;
    if (!hub->walker) {
        return false;
    }
    beam_opponent_prepare_walk(hub, hub->walker);
    const Vec3& hero = hero_position();
    // The fourth value is the radius of the circle to avoid. The callers pass the hero's own place
    // as the goal, and this circle keeps the path 300 away from him.
    const Vec4 avoided{hero.x, hero.y, hero.z, distance_from_hero};
    if (walker_path_around_circle(hub->walker, goal, search_radius, avoided) != PathResult::found) {
        // The state is left as it was, so the caller has to choose something else to do.
        return false;
    }
    set_off(*hub);
    return true;
}
GUEST_SUBSTITUTE(sub_000BF210, start_walk);

/// The nearest slot that is whole.
Ptr<DuelProp> choose_slot(Ptr<ActorRecord>, Ptr<Hub> hub) {
    Ptr<DuelProp> nearest;
    f64 least = std::numeric_limits<f64>::max();
    for (DuelProp& slot : hub->slots) {
        // The prop needs both its objects, an unbroken base and a missile at rest. If no prop
        // qualifies, the result is null.
        if (!slot.base || !slot.missile || slot.base_is_broken || slot.missile_state != DuelProp::at_rest) {
            continue;
        }
        const f64 way = distance(hub->position, scene_frame_world(slot.base->frame).translation());
        // At equal distances the earlier slot wins.
        if (way < least) {
            least = way;
            nearest = Ptr<DuelProp>::of(slot);
        }
    }
    return nearest;
}
GUEST_SUBSTITUTE(sub_000BDF80, choose_slot);

void walk_to_slot(Ptr<ActorRecord>, Ptr<Hub> hub, Ptr<DuelProp> slot) {
    constexpr f32 search_radius = 10000;
    const Vec3 place = scene_frame_world(slot->base->frame).translation();
    if (!hub->walker) {
        return;
    }
    beam_opponent_prepare_walk(hub, hub->walker);
    // Slot and state change only when a path is found. choose_attack reads the state afterwards to
    // see whether this worked.
    if (walker_path_near_point(hub->walker, place, search_radius) == PathResult::found) {
        hub->slot = slot;
        hub->slot_place = place;
        hub->state = Hub::walking_to_slot;
        set_off(*hub);
    }
}
GUEST_SUBSTITUTE(sub_000BE0C0, walk_to_slot);

/// The place of a node in his own space.
Vec3 node_place(Ptr<ActorRecord> opponent, std::string_view name, const Vec3& without_node) {
    const Ptr<PoseObject> pose = opponent->models.pose;
    const s32 node = pose ? pose_object_find_node(pose, GuestText(name)) : -1;
    if (node < 0) {
        // Used without a pose as well as for a node that the pose lacks.
        return without_node;
    }
    Mat4 place;
    pose_object_get_node_matrix(pose, node, place);
    return place.translation();
}

void find_nodes(Ptr<ActorRecord> opponent, Hub& hub) {
    constexpr std::string_view turned_node = "turned", block_nodes[] = {"block 1", "block 2"},
                               hand_nodes[] = {"hand 1", "hand 2"};
    const Vec3 &centre = opponent->volume.centre, &size = opponent->volume.half_extents;
    for (const int side : {0, 1}) {
        const Vec3 ahead{0, 0, side == 0 ? size.z : -size.z};
        hub.block_points[side] = node_place(opponent, block_nodes[side], centre + ahead);
        hub.hand_points[side] = node_place(opponent, hand_nodes[side], centre + Vec3{0, size.y, size.z});
    }
    const Ptr<PoseObject> pose = opponent->models.pose;
    // -1 makes face_hero turn his whole body.
    hub.turned_node = pose ? pose_object_find_node(pose, GuestText(turned_node)) : -1;
}

void read_properties(Ptr<ActorRecord> opponent, Hub& hub) {
    constexpr std::string_view throw_time = "throw time", block_frames[] = {"block frame 1", "block frame 2"};
    hub.throw_time = named_object_number(opponent, GuestText(throw_time), 1);
    for (const int side : {0, 1}) {
        // Without the property the block animation plays up to last_animation_frame.
        hub.block_frames[side] =
            static_cast<u32>(named_object_number(opponent, GuestText(block_frames[side]), last_animation_frame));
    }
}

bool is_ready(Ptr<ActorRecord> opponent, Ptr<Hub> hub) {
    // The set-up below runs once, in the first frame in which the models are loaded; later calls
    // return here.
    if (!hub->needs_set_up) {
        return true;
    }
    for (const Ptr<MultiPartModel> model : hub->models) {
        // Empty model entries do not hold up the set-up.
        if (model && !multi_part_model_is_ready(model)) {
            return false;
        }
    }
    const Mat4& world = scene_frame_world(opponent->frame);
    hub->start_placement = world;
    hub->position = hub->start_position = world.translation();
    hub->heading = hub->start_heading = heading_of(world.axis(2));
    // Negative means that no beam is held, so run_hold does nothing yet.
    hub->hold_time = -1;
    find_nodes(opponent, *hub);
    read_properties(opponent, *hub);
    hub->needs_set_up = false;
    play(*hub, Hub::stand, PlayMode::loop, 24);
    return true;
}
GUEST_SUBSTITUTE(sub_000BE1C0, is_ready);

// The beam in the hero's hands

constexpr f32 not_held = -1;

void rumble() {
    constexpr f32 strength = 60, duration = 0.2f;
    pad_rumble(strength, duration);
}

void start_hero_effect(Ptr<char> suffix, EffectCommand what, f64 rate) {
    command(effect_part_find(*hero_actor, suffix), what, rate);
}

// Shared by the three outcomes of a hold and by its abandonment. The negative time keeps run_hold
// from going on in the next frame.
void end_hold(Hub& hub) {
    if (hub.hold_sound) {
        object_sound_detach(hub.hold_sound);
    }
    hub.hold_time = not_held;
    context_action_offer(ContextAction::none);
}

/// The beam strikes him who holds it for too long.
void hold_too_long() {
    constexpr Text overheld_effect_suffix{0x207748, "held long"};  // effect of the hero who holds the beam too long
    const Ptr<ActorRecord> hero = *hero_actor;
    // The hero is named as the source of his own hit, which waits as a pending message.
    hero->message = {.source = hero, .is_pending = true, .effect_type = *pulsing_wedges_node_type};
    start_hero_effect(overheld_effect_suffix, EffectCommand::start, 1);
}

void let_go_too_soon() {
    // Effect of the hero who lets the beam go too early.
    constexpr Text failed_catch_effect_suffix{0x207730, "fail two"};
    // Rates are reciprocals of times. An end_time of 0.5 gives a rate of 2 here; the other effect
    // doubles its time, so the same value would give 1.
    start_hero_effect(failed_catch_second_effect_suffix, EffectCommand::burst, 1 / f64{spell_timings[1].end_time});
    start_hero_effect(failed_catch_effect_suffix, EffectCommand::start, 1 / (f64{spell_timings[0].end_time} * 2));
    (*hero_actor)->message = {};
    // Puts the hero into his hit state directly, after his message has been cleared.
    hero_controller_get()->state = HeroState::start_hit;
}

void return_beam(const Duel& duel) {
    constexpr u32 returned = 1;
    // The roles are the reverse of those in fire_beam: the hero aims, and the opponent is the
    // caster. Both are set before the launch.
    effect_spawn_set_aiming_entity(*hero_actor);
    beam_effect_set_caster(duel.opponent);
    *beam_layout_mode = returned;
    if (duel.hub.returned_beam_effect) {
        effect_object_launch_plain(duel.hub.returned_beam_effect, nullptr);
    }
}

/// The hero holds the beam for as long as he presses the button.
void run_hold(const Duel& duel) {
    // Released after 1.5 seconds the catch fails, and after 3 the beam flies back. Past 4 seconds
    // it strikes the hero though the button is still down.
    constexpr f32 least_hold = 2, longest_hold = 4;  // seconds
    constexpr Number rumble_per_second{0x1FB5F4, 0.25}, most_rumble{0x1FAC54, 60}, least_rumble{0x1FBC88, 30};
    Hub& hub = duel.hub;
    const bool is_pressed = pad_control(let_go_control).value != 0;
    // fire_beam clears this mark at the launch. It shows that the button has been up since then,
    // which tells a fresh press from one that began earlier.
    if (hub.beam_can_be_caught && !is_pressed) {
        hub.button_is_released = true;
    }
    // The value for no hold is -1, so a limit halfway to 0 avoids an exact comparison.
    if (hub.hold_time <= -0.5f) {
        return;
    }
    // Ends the hold without a result: no hit, no returned beam, and no sound or rumble for letting
    // go.
    if (!hub.is_active) {
        return end_hold(hub);
    }
    if (is_pressed) {
        hub.hold_time += *frame_duration;
        // Falls from 1 at the start to 0 after four seconds, so the strength of the rumble goes
        // from 90 down to 30.
        const f64 time_left = (longest_hold - hub.hold_time) * rumble_per_second;
        pad_rumble(static_cast<f32>(time_left * most_rumble + least_rumble), 0.5f);
        if (hub.hold_time <= longest_hold) {
            return;
        }
        hold_too_long();
    } else if (hub.hold_time <= least_hold) {
        let_go_too_soon();
    } else {
        return_beam(duel);
    }
    if (hub.let_go_sound) {
        object_sound_attach(hub.let_go_sound);
    }
    end_hold(hub);
    rumble();
}

// His states

/// Moves him along his path; true when he has arrived or cannot go on.
bool walk(const Duel& duel) {
    Hub& hub = duel.hub;
    // Without a walker he counts as arrived, so no state waits for a movement that cannot happen.
    return !hub.walker || walker_movement_update(hub.walker, hub.position, hub.heading, 0) != WalkerRecord::moving;
}

void decide_to_walk(const Duel& duel) {
    constexpr Number rest_time{0x1FABE4, 0.2};
    if (!(duel.hub.state_time > rest_time)) {
        return;
    }
    if (beam_opponent_start_walk(duel.self(), hero_position())) {
        duel.hub.state = Hub::walking;
        // This rate serves only until choose_attack sets one from the walker's speed in the next
        // frame.
        play(duel.hub, Hub::walk, PlayMode::loop, 1);
    } else {
        // No path was found from where he stands, so he first goes back to the grid.
        beam_opponent_return_to_grid(duel.opponent, duel.self());
    }
}

/// He walks from place to place for a moment and then attacks.
void choose_attack(const Duel& duel) {
    constexpr u8 has_decided = 255;
    constexpr f32 rate = 24;
    Hub& hub = duel.hub;
    const bool has_arrived = walk(duel);
    if (hub.state_time < hub.state_delay) {
        const Vec3& hero = hero_position();
        // A new path is sought only after arrival. If none is found, he attacks before the delay
        // has passed.
        if (!has_arrived || beam_opponent_start_walk(duel.self(), hero)) {
            // The walker is not null here: either walk has found it moving or a new walk has just
            // begun. A speed factor of 0.5 gives a rate of 12.
            multi_part_model_set_rate(hub.models[Hub::walk], hub.walker->speed_factor * rate);
            return;
        }
    }
    multi_part_model_set_rate(hub.models[Hub::walk], 0);
    // Half of the draws lead straight to the beam. The others ask for a prop, and the beam follows
    // here too when no prop is whole or no path leads to one.
    const Ptr<DuelProp> slot = random_f32() < 0.5 ? nullptr : beam_opponent_choose_slot(duel.opponent, duel.self());
    if (slot) {
        beam_opponent_walk_to_prop(duel.opponent, duel.self(), slot);
    }
    if (hub.state != Hub::walking_to_slot) {
        beam_opponent_fire(duel.opponent, duel.self());
    }
    hub.decision_mark = has_decided;
}

/// Only his upper body turns to the hero, if his model can do that.
void face_hero(const Duel& duel) {
    if (duel.hub.turned_node < 0) {
        // Shows in the model when place runs, later in the same update.
        duel.hub.heading = heading_of(duel.to_hero);
    } else {
        // The turned node keeps its override until end_state clears it.
        node_turn_show(duel.opponent, duel.hub.turned_node, node_turn_angle_to_hero(duel.opponent));
    }
}

void fire_beam(const Duel& duel) {
    constexpr Number launch_frame{0x1FAE78, 15};
    Hub& hub = duel.hub;
    face_hero(duel);
    // The frame stays past 15 for the rest of the animation, so beam_step is what limits this to
    // one launch per shot.
    if (hub.beam_step == 0 && duel.frame() > launch_frame) {
        hub.beam_step = 1;
        hub.beam_can_be_caught = true;
        // Both marks belong to one shot and must be cleared before the hero can try to catch this
        // one.
        hub.button_is_released = hub.catch_has_failed = false;
        command(hub.beam_effect, EffectCommand::hold, 1);
        beam_effect_set_caster(nullptr);
        effect_spawn_set_aiming_entity(duel.opponent);
        if (hub.beam_effect) {
            effect_object_launch_with_strength(hub.beam_effect, nullptr, 1);
        }
    }
    if (!duel.is_animated()) {
        duel.stand();
    }
}

/// He waits for the spell that he has blocked.
void end_block(const Duel& duel) {
    constexpr Number longest_wait{0x204FAC, 2.5};  // seconds
    // beam_opponent_block_cast has made him the owner of the aim point. He stands again once that
    // is cleared, or after 2.5 seconds if it is not, but not before his animation has ended.
    if (!duel.is_animated() && (!*aim_point_owner || duel.hub.state_time > longest_wait)) {
        duel.stand();
    }
}

/// He slides to where the hit has thrown him.
void slide(Ptr<ActorRecord> opponent, Ptr<Hub> hub) {
    constexpr f32 speed = 400;
    const Vec3 place = scene_frame_world(opponent->frame).translation();
    // hub->position is already the goal, while the scene frame still shows where he is.
    const Vec3 way = hub->position - place;
    const f64 step = speed * *frame_duration;
    // In a frame of 0.05 seconds he slides 20. A goal closer than that is taken exactly, which
    // prevents overshooting and keeps a zero vector from being normalised.
    scene_frame_move(opponent->frame,
                     length(way) > step ? place + normalised(way) * static_cast<f32>(step) : hub->position);
}
GUEST_SUBSTITUTE(sub_000BF330, slide);

void reel(const Duel& duel) {
    constexpr f32 daze_time = 2;  // seconds
    enum : u8 { falling_back, dazed, getting_up };
    Hub& hub = duel.hub;
    beam_opponent_struck_step(duel.opponent, duel.self());
    if (hub.reel_step == falling_back) {
        play(hub, Hub::reel, PlayMode::loop, 24);
        hub.reel_step = dazed;
    } else if (hub.reel_step == dazed && hub.state_time > daze_time) {
        // Replaces the loop with a single play, so that its end can be noticed.
        play(hub, Hub::reel, PlayMode::once, 24);
        hub.reel_step = getting_up;
    } else if (hub.reel_step == getting_up && !duel.is_animated()) {
        const Mat4& world = scene_frame_world(duel.opponent->frame);
        // place has been left out while he reeled. The hub must take over the frame's position and
        // heading now, since place writes them back later in this update.
        hub.position = world.translation();
        hub.heading = heading_of(world.axis(2));
        duel.stand();
    }
}

void let_missile_go(const Duel& duel) {
    duel.hub.missile_has_left = true;
    // Changes the missile's state, after which throw_missile no longer carries it.
    duel_missile_launch(*duel.hub.slot, DuelProp::thrown);
    for (const Ptr<EffectObject> effect : duel.hub.throw_effects) {
        command(effect, EffectCommand::hold, 5);
    }
    if (*focus_object == duel.opponent) {
        *focus_object = nullptr;
    }
}

/// The missile rises from its base to his hands, and leaves them at one frame of his animation.
void throw_missile(const Duel& duel) {
    Hub& hub = duel.hub;
    const bool is_over = !duel.is_animated();
    const bool is_whole = hub.slot->missile_state == DuelProp::at_rest ||
                          hub.slot->missile_state == DuelProp::launch_is_asked;  // like all others
    // If the missile leaves these states while it rises, he plays the animation to its end without
    // launching it.
    if (!hub.missile_has_left && is_whole) {
        constexpr Number throw_release_frame{0x207720, 25};  // frame of the throw animation
        // Frame 10 gives a lift of 0.4. The end of the animation counts as a full lift, so the
        // missile also goes when no update saw frame 25.
        hub.lift = is_over ? 1 : static_cast<f32>(std::min(duel.frame() / throw_release_frame, 1.0));
        const Vec3 hands = transform(interpolate(hub.hand_points[0], hub.hand_points[1], 0.5f),
                                     scene_frame_world(duel.opponent->frame));
        // Worked out anew from the resting place, so the missile follows the hands as they move
        // and reaches them at a lift of 1.
        scene_frame_move(hub.slot->missile->frame,
                         interpolate(hub.slot->missile_placement.translation(), hands, hub.lift));
        // The exact comparison holds because the minimum above gives precisely 1 from the release
        // frame on.
        if (hub.lift == 1) {
            let_missile_go(duel);
        }
    }
    if (is_over) {
        duel.stand();
    }
}

void return_to_grid(const Duel& duel) {
    Hub& hub = duel.hub;
    if (curve_follower_step(hub.curve, hub.position, hub.heading)) {
        duel.stand();
    }
}

constexpr Ptr<const f64> opponent_turn_start_frame{0x207718};

/// Animation frame up to which the opponent turns.
constexpr Ptr<const f64> opponent_turn_end_frame{0x207710};

/// He turns to the hero while he walks, in one part of his animation.
void turn(const Duel& duel) {
    Hub& hub = duel.hub;
    const f64 frame = duel.frame(), start = *opponent_turn_start_frame, end = *opponent_turn_end_frame;
    if (walk(duel)) {
        // Arriving ends the turn, even if the animation has not reached its last turning frame.
        duel.stand();
    } else if (frame > start && frame < end) {
        const f64 angle = planar_angle_difference(hub.turned_heading, heading_of(duel.to_hero));
        // Takes a growing share of the angle that is still left. With a start of 10 and an end of
        // 20, frame 15 closes half of it. The condition above rules out a division by zero.
        hub.turned_heading = static_cast<f32>(hub.turned_heading + angle * (frame - start) / (end - start));
    }
}

void approach_slot(const Duel& duel) {
    // Cosine of 45 degrees. He throws as soon as the hero is that near to his line of sight,
    // wherever he is on the way to the prop; if he arrives first, he just stands.
    constexpr Number least_cosine{0x203D58, 0.70710677};
    if (walk(duel)) {
        duel.stand();
    } else if (dot(normalised(duel.to_hero), scene_frame_world(duel.opponent->frame).axis(2)) > least_cosine) {
        beam_opponent_throw(duel.opponent, duel.self(), duel.hub.slot);
        // Marks the prop being thrown as well, which is why throw_missile accepts launch_is_asked.
        beam_opponent_launch_parts(duel.self());
    }
}

void take_step(const Duel& duel) {
    switch (duel.hub.state) {
        case Hub::idle:
            return;
        case Hub::standing:
            return decide_to_walk(duel);
        case Hub::walking:
            return choose_attack(duel);
        case Hub::firing_beam:
            return fire_beam(duel);
        case Hub::has_blocked:
            return end_block(duel);
        case Hub::reeling:
            return reel(duel);
        case Hub::throwing:
            return throw_missile(duel);
        case Hub::returning:
            return return_to_grid(duel);
        case Hub::turning:
            return turn(duel);
        case Hub::walking_to_slot:
            return approach_slot(duel);
    }
}

void place(Ptr<ActorRecord> opponent, Hub& hub) {
    const Vec3& centre = opponent->volume.centre;
    // While he turns, the shown heading is kept apart from the one that the walker steers by.
    const f32 heading = hub.state == Hub::turning ? hub.turned_heading : hub.heading;
    Mat4 world;
    actor_transform_build(world, {centre.x, 0, centre.z}, hub.position, heading, nullptr);
    actor_ground_align(opponent, world, hub.position);
    scene_frame_move(opponent->frame, world);
}

void end_state(const Duel& duel, Hub::State before) {
    Hub& hub = duel.hub;
    // Otherwise the node turned by face_hero would stay turned in the next state.
    pose_object_clear_node_overrides(duel.opponent->models.pose);
    hub.state_time = 0;
    if (hub.state == Hub::walking || hub.state == Hub::turning) {
        // Time to walk about before choose_attack decides, 1.5 seconds for a random 0.5.
        hub.state_delay = static_cast<f32>(1 + random_f32());
    }
    if (before == Hub::firing_beam) {
        hub.beam_can_be_caught = false;
        hub.beam_step = 0;
    }
}

void mirror(const DuelPropReflection& frames) {
    const auto follow = [](Ptr<SceneFrame> follower, Ptr<SceneFrame> leader) {
        if (follower && leader) {
            // Passes on visibility alone; the follower keeps its own placement.
            follower->set(SceneFrame::hidden, leader->is(SceneFrame::hidden));
        }
    };
    if (frames.slot) {
        follow(frames.follows_base, frames.slot->whole_base);
        follow(frames.follows_missile, frames.slot->whole_missile);
    }
}

void update(Ptr<ActorRecord> opponent) {
    const Ptr<Hub> hub = opponent->controller.as<Hub>();
    // Until his set-up is done, neither the props nor the hold are stepped.
    if (!hub || !beam_opponent_is_ready(opponent, hub)) {
        return;
    }
    beam_opponent_update_slots(opponent, hub);
    beam_opponent_step_before_hold(opponent, hub);
    Vec3 to_hero = actor_position(*hero_actor) - actor_position(opponent);
    // Facing and turning are judged on the ground, so a difference in height must not count.
    to_hero.y = 0;
    const Duel duel{opponent, *hub, to_hero};
    if (hub->state != Hub::idle) {
        run_hold(duel);
    }
    beam_opponent_step_after_hold(opponent, hub);
    hub->state_time += *frame_duration;
    const Hub::State before = hub->state;
    take_step(duel);
    // In a reel the frame slides towards hub->position step by step; place would put him there at
    // once.
    if (hub->state != Hub::reeling) {
        place(opponent, *hub);
    }
    // Comes after place, which still needs the state and heading that the step has chosen.
    if (hub->state != before) {
        end_state(duel, before);
    }
    for (const DuelPropReflection& frames : hub->mirrored_frames) {
        mirror(frames);
    }
}
GUEST_SUBSTITUTE(sub_000C0E90, update);

}  // namespace

}  // namespace title
