// What the throwing character does besides standing: it throws, strikes, turns, and reacts to spells.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/thrower_actions.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_strike.h"
#include "title/actors/character_model.h"
#include "title/actors/character_model_names.h"
#include "title/actors/hero_bearing.h"
#include "title/collision/collision_geometry.h"
#include "title/creatures/opponents/quake_creature_behaviour.h"
#include "title/creatures/projectile_pool.h"
#include "title/creatures/striking_ring.h"
#include "title/creatures/thrower.h"
#include "title/effects/particles/particle_burst.h"
#include "title/hero/controller.h"
#include "title/hud/focus_target.h"
#include "title/input/pad_feedback.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/obstacles/flight_obstacle.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Carries out what the thrower's update asks for: it loads and frees models, chooses attacks,
// answers spells, moves the prop and turns body and head. Choices and reactions write the
// controller's state, while the prop goes from aiming through launching and flying to resting in
// the pool, and has to rest before the next attack is chosen. Turns are counted in steps from
// thrower_start, so the placement, the two stored axes and the count belong together and are reset
// together.
constexpr f32 blend = 0.2f;  // seconds

GUEST_FUNCTION(sub_000C9890, thrower_load_models);
// The caller must pass room for twelve slots. Their order is that of ThrowerHelperModels::Model,
// and callers pick animations by these numbers, so a suffix that changes place changes what a
// helper plays.
void thrower_load_models(Ptr<ActorRecord> owner, Ptr<CharacterModelSlot> slots) {
    constexpr Ptr<char> suffixes[] = {stand_suffix,          strike_suffix,          lunge_suffix,
                                      lunge_2_suffix,        extra_1_suffix,         extra_2_suffix,
                                      recover_suffix,        helper_model_7_suffix,  helper_model_8_suffix,
                                      helper_model_9_suffix, helper_model_10_suffix, helper_model_11_suffix};
    for (const Ptr<char> suffix : suffixes) {
        character_model_fill_slot(owner, *slots++, suffix);
    }
}

Ptr<NamedObject> thrower_find_helper(Ptr<ActorRecord> owner, Ptr<char> suffix, Ptr<ThrowerHelperModels>& models) {
    const Ptr<NamedObject> helper = named_object_find_part(owner, suffix);
    // The record is made even when there is no such helper, and its slots are then not filled.
    // Either way it belongs to the controller until thrower_release_helper frees it.
    models = heap_new<ThrowerHelperModels>();
    if (helper && models) {
        thrower_load_models(helper.as<ActorRecord>(), Ptr<CharacterModelSlot>::of(models->models[0]));
    }
    return helper;
}

template <std::size_t count>
static void release(const CharacterModelSlot (&slots)[count]) {
    for (const CharacterModelSlot& slot : slots) {
        multi_part_model_release(slot.model);
    }
}

void thrower_release_helper(Ptr<ThrowerHelperModels> helper) {
    if (helper) {
        release(helper->models);
        heap_free(helper);
    }
}

GUEST_FUNCTION(sub_000C9680, thrower_destroy);
void thrower_destroy(Ptr<ActorRecord> thrower) {
    const auto controller = thrower->controller.as<PropThrower>();
    if (!controller) {
        return;
    }
    // The pool, the models and the helpers' records are all reached through the controller, so
    // they go before it is freed.
    projectile_pool_release(controller->pool);
    release(controller->models);
    for (const Ptr<ThrowerHelperModels> helper : {controller->first_helper_models, controller->second_helper_models}) {
        thrower_release_helper(helper);
    }
    heap_free(controller);
    // With the pointer cleared, a second call returns at once and the update finds nothing to run.
    thrower->controller = nullptr;
}

GUEST_FUNCTION(sub_000C8E90, thrower_place_at_marker);
void thrower_place_at_marker(Ptr<ActorRecord> thrower, ProjectilePool& pool) {
    const Ptr<NamedObject> marker = named_object_find_part(thrower, Text{0x207C18, "_marker"});
    if (!marker || !pool.held_object) {
        return;
    }
    const Mat4 place = scene_frame_world(marker->frame);
    const Ptr<SceneFrame> held = pool.held_object->frame;
    pool.marker_place = place.translation();
    scene_frame_move(held, place);
    // Only the first placing jumps. The later ones blend, so the prop follows the hand smoothly.
    if (pool.skips_blend) {
        scene_frame_skip_blend(held);
        pool.skips_blend = false;
    }
}

GUEST_FUNCTION(sub_000C9960, thrower_react_to_cutting_spell);
void thrower_react_to_cutting_spell(Ptr<ActorRecord> thrower, Ptr<PropThrower> controller, Ptr<HeroController> hero) {
    ActorMessage& message = thrower->message;
    if (!message.is_pending) {
        return;
    }
    // Variant 0 stuns with an animation that plays once and is waited for. Variant 1 plays a loop,
    // from which recover goes on in the next frame. Both cost one of the count there.
    if (hero->spell == Spell::cutting && message.variant == 0) {
        character_model_play(character_model(controller->action, CharacterModel::stun), PlayMode::once, blend);
        controller->state = PropThrower::stunned;
    } else if (hero->spell == Spell::cutting && message.variant == 1) {
        character_model_play(character_model(controller->action, CharacterModel::hit), PlayMode::loop, blend);
        controller->state = PropThrower::cut;
    }
    // A pending message is dropped even when it came from another spell or variant, so that one
    // hit cannot count twice.
    message = {};
}

GUEST_FUNCTION(sub_000CA8F0, thrower_hero_is_in_range);
bool thrower_hero_is_in_range(Ptr<PropThrower> controller) {
    // A hero exactly at the range counts as far: with a range of 200, a distance of 199 is near
    // and 200 brings a throw.
    return controller->range > controller->hero_distance;
}

/// The level's thrower, which has one of two names; null when there is none.
static Ptr<ActorRecord> find_thrower() {
    Ptr<NamedObject> object = named_object_find(thrower_1_name);
    if (!object) {
        // The second name is tried only when no object has the first. An object that has the first
        // name but is no thrower gives null.
        object = named_object_find(thrower_2_name);
    }
    const auto thrower = object.as<ActorRecord>();
    // The behaviour state is tested because the callers read the controller as a PropThrower,
    // which would be wrong for a creature of another kind.
    return thrower && thrower->behaviour_state == Behaviour::thrower && thrower->controller ? thrower : nullptr;
}

GUEST_SUBSTITUTE(sub_000CA910, thrower_ring_touches_hero);
bool thrower_ring_touches_hero() {
    const Ptr<ActorRecord> thrower = find_thrower();
    return thrower && std::ranges::any_of(thrower->controller.as<PropThrower>()->rings, striking_ring_reaches_hero);
}

GUEST_FUNCTION(sub_000CAA40, thrower_reset);
void thrower_reset() {
    constexpr Number round_time{0x1FBC88, 30};
    constexpr f32 first_time = 3;  // seconds
    const Ptr<ActorRecord> thrower = find_thrower();
    if (!thrower) {
        return;
    }
    const auto controller = thrower->controller.as<PropThrower>();
    // The axes, the placement and the turn count go back together. If one were left out, the next
    // step would turn the body and the axes from different directions.
    controller->forward = thrower_start->axis(2);
    controller->side = thrower_start->axis(0);
    scene_frame_place(thrower->frame, *thrower_start);
    // Without this the thrower would be seen gliding from its last direction back to the start.
    scene_frame_skip_blend(thrower->frame);
    controller->hero_bearings[3] = 0;
    std::ranges::fill(controller->unknown_828, u8{0});
    controller->count = math_floor_to_int(controller->start_count);
    // This breaks off whatever it was doing, and the next step makes it stand.
    controller->state = PropThrower::back_at_start;
    *thrower_timer = round_time;
    controller->unknown_724 = first_time;
    *thrower_ring_has_hit = false;
    *thrower_turn_count = 0;
    // A prop that is still on its way is taken back too, so it cannot hit the hero after the new
    // start.
    projectile_pool_reset(Ptr<ProjectileSlot>::of(controller->pool.slots[0]));
}

Mat4 thrower_hand_place(Ptr<ActorRecord> thrower) {
    const auto controller = thrower->controller.as<PropThrower>();
    const Mat4& place = scene_frame_world(thrower->frame);
    if (!controller->hand_object) {
        // Without a hand object, rings and props start from the thrower's own place.
        return place;
    }
    Mat4 hand;
    pose_object_get_node_matrix(controller->hand_object->models.pose, static_cast<s32>(controller->pool.hand_node),
                                hand);
    // The node's matrix is relative to the model and comes first, and the thrower's placement then
    // carries it into the world. The hand object's own frame plays no part, as it does not follow
    // the turns.
    return hand * place;
}

namespace {

void leave_focus(Ptr<ActorRecord> thrower, const PropThrower& controller) {
    if (controller.companion) {
        controller.companion->flags |= NamedObject::no_focus_target;
    }
    // Setting the flag again changes nothing, so this can run in each frame after the burn.
    thrower->flags |= NamedObject::no_focus_target;
    focus_target_drop(thrower);
}

/// The fire spell hurts it once; then it is no target any more.
void react_to_fire_spell(Ptr<ActorRecord> thrower, Ptr<PropThrower> controller, Ptr<HeroController> hero) {
    if (!controller->has_reacted_to_fire) {
        // The message is left alone when it is not from the fire spell, so the reaction to the
        // cutting spell can still take it.
        if (!thrower->message.is_pending || hero->spell != Spell::fire) {
            return;
        }
        constexpr CharacterModel burning = CharacterModel::stun;  // only the game's own code knows which
        constexpr PlayMode modes[] = {PlayMode::once, PlayMode::loop, PlayMode::once_backward};
        // Variants 0, 1 and 2 pick the three modes in order, and anything higher is held at the
        // last: variant 5 gives index 2 and plays backward.
        const u32 kind = std::min<u32>(thrower->message.variant, std::size(modes) - 1);
        character_model_play(character_model(controller->action, burning), modes[kind], blend);
        controller->state = PropThrower::burnt;
        controller->has_reacted_to_fire = true;
        thrower->message = {};
    }
    // This is reached in the frame of the burn and in each later call, so the thrower stays out of
    // focus even if something gave it back.
    leave_focus(thrower, *controller);
}
GUEST_SUBSTITUTE(sub_000C9A10, react_to_fire_spell);

/// From the hand towards the hero, never quite straight.
void aim(Ptr<ActorRecord> thrower, ProjectilePool& pool) {
    constexpr f32 speed = 1200;   // units a second
    constexpr f64 spread = 0.05;  // of the direction, to each side
    // The difference of two random numbers lies between -1 and 1 and is mostly small, so wide
    // misses are rare. Scaled, it is at most 0.05, or about 3 degrees.
    const auto stray = [] { return (random_f32() - random_f32()) * spread; };
    Vec3 hero{};
    hero_bearing_point(hero);
    const f64 aside = stray(), ahead = stray();
    const Vec3 hand = thrower_hand_place(thrower).translation();
    // The stray is added to a unit vector, so it means the same at any distance: at 600 units,
    // 0.05 is some 30 units beside the hero. Normalising again afterwards keeps the speed at 1200.
    // The launch uses the velocity from the last frame of aiming.
    pool.velocity = normalised(normalised(hero - hand) + Vec3{aside, 0, ahead}) * speed;
}

/// A prop of the pool flies instead of the one in the hand.
void launch(Ptr<ActorRecord> thrower, ProjectilePool& pool) {
    if (pool.held_object) {
        named_object_hide(pool.held_object);
    }
    // Resting is set before the pool is asked, so when it has no prop to give, the throw is over
    // and the thrower can attack again.
    pool.throw_state = ProjectilePool::resting;
    pool.flying_prop = projectile_pool_launch(Ptr<ProjectileSlot>::of(pool.slots[0]));
    if (!pool.flying_prop) {
        return;
    }
    const Mat4 hand = thrower_hand_place(thrower);
    pool.throw_state = ProjectilePool::flying;
    scene_frame_place(pool.flying_prop, hand);
    // The prop is placed and its blend skipped before it is shown, so it is not seen sliding in
    // from its last flight.
    scene_frame_skip_blend(pool.flying_prop);
    scene_frame_set_visible(pool.flying_prop, true);
}

void burst(const Vec3& place) {
    constexpr Number lighter{0x1FB608, 0.6};
    constexpr f32 dark = 0.1f;
    const f32 light = lighter;
    particle_burst_request(place, {dark, dark, 0, 0}, {light, light, light, 0});
}

/// It tumbles forward on its way.
void tumble(Mat4& place, const Vec3& velocity) {
    constexpr f32 speed = 10;  // radians a second
    // The cross product with the upright axis gives a level axis at a right angle to the flight:
    // for a velocity along z it is x. At 60 frames a second each frame turns the prop by about
    // 0.17 radians.
    const Vec3 axis = normalised(cross(Vec3{0, 1, 0}, velocity));
    collision_geometry_turn_matrix(place, {axis.x, axis.y, axis.z, speed * *frame_duration}, nullptr);
}

/// It flies until it meets something. The pool tells when it has touched the hero, or flown for too long.
void fly(Ptr<ActorRecord> thrower, ProjectilePool& pool) {
    const auto slot = std::ranges::find(pool.slots, pool.flying_prop, &ProjectileSlot::prop);
    // The pool may have ended the flight since the last frame, and the throw state has to follow
    // it.
    if (slot == std::end(pool.slots) || !slot->is_flying) {
        pool.throw_state = ProjectilePool::resting;
        return;
    }
    Mat4 place = scene_frame_world(pool.flying_prop);
    const Vec3 from = place.translation(), to = from + pool.velocity * *frame_duration;
    tumble(place, pool.velocity);
    // The new place is written after the tumble, so whatever the turn did to the translation does
    // not matter.
    place.translation() = to;
    scene_frame_move(pool.flying_prop, place);
    SegmentHit hit{};
    // The whole piece of the way is tested and not just its end. At 60 frames a second it is 20
    // units long, and something thin could otherwise be passed through.
    if (!flight_obstacle_find(thrower, from, to, hit)) {
        return;
    }
    pool.throw_state = ProjectilePool::resting;
    if (hit.object == *hero_actor) {
        pad_rumble(1, 0.5f);
        burst(hit.point);
    } else {
        // An obstacle ends the flight here. After a touch of the hero the slot is left as it is,
        // for projectile_pool_update, which runs next.
        slot->is_flying = false;
        scene_frame_set_visible(pool.flying_prop, false);
    }
}

// One state is handled in each call, so a prop that is launched in this frame starts to move in
// the next.
void update_throw(Ptr<ActorRecord> thrower, Ptr<ProjectilePool> pool) {
    switch (pool->throw_state) {
        case ProjectilePool::aiming:
            return aim(thrower, *pool);
        case ProjectilePool::launching:
            return launch(thrower, *pool);
        case ProjectilePool::flying:
            return fly(thrower, *pool);
        case ProjectilePool::resting:
            return;
    }
}
GUEST_SUBSTITUTE(sub_000C9010, update_throw);

/// When it has stood for long enough, it attacks: from far away with a throw.
void choose_animation(Ptr<ActorRecord> thrower, Ptr<PropThrower> controller) {
    constexpr f32 pause = 3;  // seconds
    // The clock also runs during an attack, so the pause counts from the last choice and not from
    // the end of the animation: after a throw of 2 seconds it stands for 1 more.
    if (controller->state != PropThrower::standing || controller->clock < pause ||
        controller->pool.throw_state != ProjectilePool::resting) {
        return;
    }
    // The clock starts over only when an attack is chosen, so a thrower kept busy past the pause
    // attacks as soon as it stands again.
    controller->clock = 0;
    if (thrower_hero_is_in_range(controller)) {
        thrower_choose_near_animation(thrower, controller);
    } else {
        controller->state = PropThrower::starting_throw;
    }
}
GUEST_SUBSTITUTE(sub_000C9B60, choose_animation);

/// From near by it sends a ring over the ground, unless both still run.
void choose_near_animation(Ptr<ActorRecord>, Ptr<PropThrower> controller) {
    // Only whether there is a ring is kept. send_ring looks for the ring itself once the animation
    // is over.
    const bool has_ring = static_cast<bool>(thrower_find_idle_ring(controller));
    controller->state = has_ring ? PropThrower::starting_ring : PropThrower::starting_throw;
}
GUEST_SUBSTITUTE(sub_000CA740, choose_near_animation);

void strike_hero(Ptr<ActorRecord>, Ptr<PropThrower> controller) {
    constexpr Ptr<char> volumes[] = {Text{0x204580, "hit1"},  Text{0x207CE0, "hit2"},  Text{0x207CD4, "hit3"},
                                     Text{0x207CC8, "hit4"},  Text{0x207CBC, "hit5"},  Text{0x207CB0, "hit6"},
                                     Text{0x207CA4, "hit7"},  Text{0x207C98, "hit8"},  Text{0x207C8C, "hit9"},
                                     Text{0x207C80, "hit10"}, Text{0x207C74, "hit11"}, Text{0x207C68, "hit12"},
                                     Text{0x207C5C, "hit13"}, Text{0x204558, "hit14"}, Text{0x20454C, "hit15"},
                                     Text{0x204540, "hit16"}, Text{0x204534, "hit17"}};
    const auto helper = controller->second_helper.as<ActorRecord>();
    if (!helper) {
        return;
    }
    // The helper's place is taken once, so all volumes are tested against the same placement.
    const Mat4 place = scene_frame_world(helper->frame);
    for (const Ptr<char> volume : volumes) {
        // The first volume that strikes ends the search, so overlapping volumes bring the hero one
        // hit in a frame and not several.
        if (actor_strike_hero(helper, place, volume)) {
            return;
        }
    }
}
GUEST_SUBSTITUTE(sub_000C9F10, strike_hero);

/// It stands turned from its start by whole steps.
void turn_step(Ptr<ActorRecord> thrower) {
    constexpr f32 step = 0.26f;                          // radians
    constexpr Number thrower_turn_unit{0x204588, 0.26};  // radians for each count of thrower_turn_count
    const auto controller = thrower->controller.as<PropThrower>();
    // Everything that is not clearly to the right turns left, and so does a hero straight behind,
    // for whom the side is near 0.
    const bool turns_right = controller->hero_bearings[2] > thrower_right_cosine;
    *thrower_turn_count += turns_right ? 1 : -1;
    Vec3 up{0, 1, 0};
    for (Vec3* const axis : {&controller->forward, &controller->side}) {
        // The axis is both source and result, so a copy is passed as the source. The step has to
        // equal thrower_turn_unit, or the axes and the body would drift apart.
        vec3_rotate_about_axis(*axis, Vec3{*axis}, up, turns_right ? step : -step);
    }
    // The placement is worked out from the start and the whole count, so rounding errors do not
    // add up over many turns. A count of 3 gives 0.78 radians.
    Mat4 place = *thrower_start;
    mat4_rotate_y(place, static_cast<f32>(*thrower_turn_count * thrower_turn_unit));
    // The turn is taken from the start, but the place from the present, so a thrower that has been
    // moved is not thrown back.
    place.translation() = scene_frame_world(thrower->frame).translation();
    scene_frame_place(thrower->frame, place);
}
GUEST_SUBSTITUTE(sub_000CA140, turn_step);

/// Its head follows the hero, as far as a neck lets it.
void turn_nodes(Ptr<ActorRecord> thrower) {
    constexpr Text head_name{0x1FAF1C, "head"};
    constexpr f64 farthest = 1;  // radians to each side
    const Ptr<PoseObject> pose = thrower->models.pose;
    // A thrower without a pose is treated like one whose model has no head node, and nothing is
    // turned.
    const s32 head = pose ? pose_object_find_node(pose, head_name) : -1;
    if (head < 0) {
        return;
    }
    const auto controller = thrower->controller.as<PropThrower>();
    const f64 angle = std::atan2(controller->hero_bearings[2], controller->hero_bearings[0]);
    Mat4 turn = identity;
    // Only side and ahead go into the angle, so the head turns but does not nod. Equal bearings of
    // 0.5 give 0.79 radians, while a hero behind gives up to 3.14, which is held at 1, about 57
    // degrees.
    mat4_rotate_y(turn, static_cast<f32>(std::clamp(angle, -farthest, farthest)));
    pose_object_set_node_override(pose, head, turn);
}
GUEST_SUBSTITUTE(sub_000CA3E0, turn_nodes);

}  // namespace

}  // namespace title
