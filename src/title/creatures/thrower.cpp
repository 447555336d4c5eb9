// The creature that turns to the hero, throws things at him from afar, and sends rings over the ground from near by.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/thrower.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/hero_request.h"
#include "title/creatures/projectile_pool.h"
#include "title/creatures/striking_ring.h"
#include "title/creatures/thrower_actions.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/hero/controller.h"
#include "title/hud/focus_target.h"
#include "title/hud/timed_icon.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Runs a creature that stands in one place, turns to the hero and attacks him with thrown props
// and rings. Each update measures where the hero is, carries out the step of the current state,
// and then, unless defeat has begun, chooses an attack and reacts to spells. A chosen attack is
// just a starting state, whose animation begins with the next frame's step. The throw runs beside
// this with its own state in the pool, and the two meet in throw_prop. Creation must come first,
// as it records the start placement from which turns and the reset are worked out.
GUEST_FUNCTION(sub_000CAB80, thrower_find_idle_ring);
// A ring may be missing from the level, so null entries are passed over. The result is null when
// each ring is missing or still runs, and the callers then go without one.
Ptr<EffectObject> thrower_find_idle_ring(Ptr<PropThrower> controller) {
    for (const Ptr<EffectObject> ring : controller->rings) {
        if (ring && !effect_object_get_state(ring)) {
            return ring;
        }
    }
    return nullptr;
}

namespace {

constexpr f32 blend = 0.2f;  // seconds

void find_helpers(Ptr<ActorRecord> thrower, PropThrower& controller) {
    controller.first_helper = thrower_find_helper(thrower, thrower_helper_1_suffix, controller.first_helper_models);
    controller.second_helper = thrower_find_helper(thrower, thrower_helper_2_suffix, controller.second_helper_models);
}

/// Hangs a part of the thrower beside it, at its place.
void set_apart(Ptr<ActorRecord> thrower, Ptr<NamedObject> part) {
    // On the thrower's own parent the part no longer follows the thrower's turns, so it has to be
    // placed anew whenever its place matters.
    scene_frame_change_parent(part->frame, scene_frame_parent(thrower->frame));
    scene_frame_move(part->frame, scene_frame_world(thrower->frame));
}

void prepare_throws(Ptr<ActorRecord> thrower, PropThrower& controller) {
    const Ptr<NamedObject> hand = controller.hand_object = named_object_find_part(thrower, Text{0x20471C, "_hand"});
    if (hand) {
        constexpr Text thrower_hand_node_name{0x207D24, "hand"};  // in the model of the hand object
        // The node is looked up once and its number kept for thrower_hand_place, which casts it
        // back to a signed number.
        controller.pool.hand_node = static_cast<u32>(pose_object_find_node(hand->models.pose, thrower_hand_node_name));
        hand->flags |= NamedObject::no_focus_target;
    }
    const auto pool = Ptr<ProjectilePool>::of(controller.pool);
    projectile_pool_set_owner(thrower, pool, 0);
    projectile_pool_create(pool);
    controller.prop_object = named_object_find_part(thrower, thrower_prop_name);
    if (controller.prop_object) {
        set_apart(thrower, controller.prop_object);
        named_object_hide(controller.prop_object);
    }
    if (hand) {
        set_apart(thrower, hand);
        // The hand object serves for the pose of its node, from which the place of the hand is
        // worked out, so it need not be seen.
        scene_frame_set_visible(hand->frame, false);
    }
    // This may be null. The throw then shows nothing in the hand, but a prop of the pool still
    // flies.
    pool->held_object = controller.prop_object.as<ActorRecord>();
    // The first placing at the marker is to be a jump and not a glide from the old place.
    // thrower_place_at_marker clears the flag once it has done so.
    pool->skips_blend = true;
}

void create(Ptr<ActorRecord> thrower) {
    constexpr Number usual_range{0x1FAF34, 200}, round_time{0x1FBC88, 30}, least_reaction_wait{0x1FAC6C, 10},
        start_value_708{0x1FABE4, 0.2};
    constexpr s16 icon = 8;
    const auto controller = heap_new<PropThrower>();
    thrower->controller = controller;
    if (!controller) {
        return;
    }
    // The grid of the behaviour state is no pointer here: its low byte is a flag that decides
    // whether the timed icon is shown, and with it whether thrower_reset is set as the callback.
    controller->uses_timed_icon = static_cast<u8>(thrower->state_grid.address);
    action_record_construct(thrower, controller->action);
    constexpr Ptr<char> suffixes[] = {helper_model_7_suffix,  helper_model_8_suffix,  helper_model_9_suffix,
                                      helper_model_10_suffix, helper_model_11_suffix, Text{0x207D50, "t5"},
                                      Text{0x207D44, "t6"}};
    // Slots are filled in the order of the suffixes without a check of the end, so the list must
    // not grow longer than the seven slots of models.
    for (CharacterModelSlot* slot = controller->models; const Ptr<char> suffix : suffixes) {
        character_model_fill_slot(thrower, *slot++, suffix);
    }
    for (const int i : {0, 1}) {
        controller->rings[i] = effect_part_find(thrower, i == 0 ? thrower_ring_1_suffix : thrower_ring_2_suffix);
    }

    *thrower_start = scene_frame_world(thrower->frame);
    // Home and both axes are read from thrower_start, which therefore has to be written before
    // them.
    controller->home = {thrower_start->translation().x, 0, thrower_start->translation().z};
    controller->forward = thrower_start->axis(2);
    controller->side = thrower_start->axis(0);
    controller->start_count = named_object_number(thrower, thrower_count_property, 1);
    controller->count = static_cast<s32>(controller->start_count);
    controller->range = named_object_number(thrower, Text{0x207D34, "range"}, usual_range);
    controller->tests_rings = 2;
    find_helpers(thrower, *controller);
    // The random number runs from 0 to 1, so the wait lies between 10 and 13 seconds and differs
    // from one creation to the next.
    controller->reaction_wait = static_cast<f32>(random_f32() * 3 + least_reaction_wait);
    controller->unknown_700 = static_cast<f32>(random_f32() * 5 + 1);
    controller->unknown_708 = start_value_708;
    controller->unknown_724 = 3;
    controller->unknown_864 = controller->unknown_876 = -1;
    controller->companion = named_object_find_part(thrower, thrower_companion_suffix);
    prepare_throws(thrower, *controller);
    if (controller->uses_timed_icon) {
        timed_icon_show(icon);
        // The callback gets no thrower, so thrower_reset looks for it by name.
        timed_icon_set_callback(thrower_reset);
    }
    *thrower_timer = round_time;
    *thrower_turn_count = 0;
}
GUEST_SUBSTITUTE(sub_000CABC0, create);

/// Turns by a step when the hero is not before it.
void turn_to_hero(Ptr<ActorRecord> thrower) {
    constexpr Number ahead_cosine{0x1FAC40, 0.9};
    constexpr Number thrower_left_cosine{0x2047B0, -0.3};
    const auto controller = thrower->controller.as<PropThrower>();
    const f32 ahead = controller->hero_bearings[0], aside = controller->hero_bearings[2];
    const bool is_aside = aside > thrower_right_cosine || aside < thrower_left_cosine;
    // Within a cosine of 0.9, about 26 degrees, it stays as it is. With ahead 0.8 and aside 0.6 it
    // turns. With ahead 0.8 and aside 0.1 the hero is mostly above or below, and a turn about the
    // upright axis would not help. The test for a negative ahead catches a hero straight behind,
    // for whom aside is near 0.
    if (!(ahead > ahead_cosine) && (is_aside || ahead < 0)) {
        thrower_turn_step(thrower);
    }
}
GUEST_SUBSTITUTE(sub_000CB0B0, turn_to_hero);

/// The thrower in this frame.
struct Thrower {
    Ptr<ActorRecord> actor;
    PropThrower& controller;
};

bool is_animated(const Thrower& thrower) {
    return actor_is_animated(thrower.actor);
}

void play(const Thrower& thrower, CharacterModel model, PlayMode mode) {
    character_model_play(character_model(thrower.controller.action, model), mode, blend);
}

/// Its helpers move with it.
void play_together(const Thrower& thrower, CharacterModel model, int of_helpers, PlayMode mode) {
    play(thrower, model, mode);
    for (const Ptr<ThrowerHelperModels> helper :
         {thrower.controller.first_helper_models, thrower.controller.second_helper_models}) {
        // A helper that is missing or busy is left out, while the thrower itself plays in any
        // case. The number of the helper's model is an index into its twelve slots.
        if (helper && !helper->is_busy) {
            character_model_play(helper->models[of_helpers], mode, blend);
        }
    }
}

// The steps of an attack end here, because a new attack is chosen only while the state is
// standing.
void stand(Thrower& thrower) {
    play_together(thrower, CharacterModel::stand, 0, PlayMode::loop);
    thrower.controller.state = PropThrower::standing;
}

void start_throw(Thrower& thrower) {
    play_together(thrower, CharacterModel::strike, 1, PlayMode::once);
    // From now on thrower_throw_update aims anew in each frame until the prop is launched.
    thrower.controller.pool.throw_state = ProjectilePool::aiming;
    thrower.controller.state = PropThrower::throwing;
}

/// The prop is in its hand until it flies.
void throw_prop(Thrower& thrower) {
    constexpr Number release_frame{0x1FABB4, 15};
    ProjectilePool& pool = thrower.controller.pool;
    const f64 frame = multi_part_model_get_frame(thrower.actor->models.last_played);
    if (pool.throw_state == ProjectilePool::aiming && pool.held_object) {
        scene_frame_set_visible(pool.held_object->frame, true);
        // The prop is no child of the hand, so it has to be put at the marker again in each frame
        // of the aiming.
        thrower_place_at_marker(thrower.actor, pool);
    }
    // The end of the animation also releases the prop, so one that stops at frame 14 still throws.
    // The launch itself follows later in the same update.
    if (pool.throw_state == ProjectilePool::aiming && (frame > release_frame || !is_animated(thrower))) {
        // Standing has to wait for a later frame: were it tested first, an animation that ends
        // early would leave the pool aiming, and no attack would be chosen any more.
        pool.throw_state = ProjectilePool::launching;
    } else if (!is_animated(thrower)) {
        stand(thrower);
    }
}

void start_ring(Thrower& thrower) {
    play_together(thrower, CharacterModel::lunge, 2, PlayMode::once);
    thrower.controller.state = PropThrower::sending_ring;
}

/// The ring spreads from its hand when the animation ends.
void send_ring(Thrower& thrower) {
    if (is_animated(thrower)) {
        return;
    }
    // The ring is looked for again, as the choice of this attack kept only the state and not the
    // ring. If none is idle, the thrower simply stands.
    if (const Ptr<EffectObject> ring = thrower_find_idle_ring(Ptr<PropThrower>::of(thrower.controller))) {
        scene_frame_place(ring, thrower_hand_place(thrower.actor));
        // The ring is used again and again. Without this it would glide from where it last lay to
        // its new place.
        scene_frame_skip_blend(ring);
        striking_ring_start(ring, 1, 1);
        *thrower_ring_has_hit = false;
    }
    stand(thrower);
}

/// Each hit of a spell takes its share of the thrower's strength. An animation without an end is not waited for.
void recover(Thrower& thrower) {
    PropThrower& controller = thrower.controller;
    const PlayMode mode = multi_part_model_is_playing(thrower.actor->models.last_played);
    // A loop would never reach its end, so it lets the step go on at once. The stun, played once,
    // is waited for.
    if (mode != PlayMode::stopped && mode != PlayMode::loop) {
        return;
    }
    if (controller.uses_timed_icon) {
        // With a start count of 4, each hit takes a quarter of the icon.
        timed_icon_spend(1 / controller.start_count);
    }
    // From a count of 2 the first hit leaves 1 and it stands again, and the second leaves 0 and
    // defeat begins.
    if (--controller.count > 0) {
        stand(thrower);
    } else {
        controller.state = PropThrower::starting_defeat;
    }
}

void start_defeat(Thrower& thrower) {
    // The hero's focus is taken away before the defeat plays, so he does not stay aimed at a
    // beaten thrower.
    focus_target_drop(thrower.actor);
    play_together(thrower, CharacterModel::defeat, 6, PlayMode::once);
    thrower.controller.state = PropThrower::defeated;
}

void fall(Thrower& thrower) {
    if (is_animated(thrower)) {
        return;
    }
    ProjectilePool& pool = thrower.controller.pool;
    projectile_pool_reset(Ptr<ProjectileSlot>::of(pool.slots[0]));
    if (pool.held_object) {
        scene_frame_set_visible(pool.held_object->frame, false);
    }
    event_post(*health_gone_event, thrower.actor, 0);
    // Leaving the state here makes sure that the event is posted once and not in each later frame.
    thrower.controller.state = PropThrower::over;
}

// Reactions, choices and the reset set a state between two steps, and this turns it into action in
// the next frame. There is no default, so a state with no case here does nothing.
void take_step(Thrower& thrower) {
    switch (thrower.controller.state) {
        case PropThrower::starting:
        case PropThrower::hero_is_down:
        case PropThrower::back_at_start:
            return stand(thrower);
        case PropThrower::starting_throw:
            return start_throw(thrower);
        case PropThrower::throwing:
            return throw_prop(thrower);
        case PropThrower::starting_ring:
            return start_ring(thrower);
        case PropThrower::sending_ring:
            return send_ring(thrower);
        case PropThrower::cut:
        case PropThrower::burnt:
        case PropThrower::stunned:
            return recover(thrower);
        case PropThrower::starting_defeat:
            return start_defeat(thrower);
        case PropThrower::defeated:
            return fall(thrower);
        case PropThrower::standing:
        case PropThrower::over:
            return;
    }
}

void look_at_hero(const Thrower& thrower) {
    PropThrower& controller = thrower.controller;
    const Mat4& world = scene_frame_world(thrower.actor->frame);
    controller.hero_position = hero_position();
    controller.to_hero = controller.hero_position - world.translation();
    // The length has to be taken before the vector is normalised, since it is 1 afterwards.
    controller.hero_distance = static_cast<f32>(length(controller.to_hero));
    normalise(controller.to_hero);
    // The axes go in from the last to the first, so bearing 0 is ahead, 1 is up and 2 is to the
    // side. A hero straight ahead gives 1, 0, 0. The fourth bearing is not written here.
    for (const int axis : {2, 1, 0}) {
        controller.hero_bearings[2 - axis] = static_cast<f32>(dot(controller.to_hero, world.axis(axis)));
    }
}

void hit_with_rings(PropThrower& controller) {
    constexpr Number damage{0x1FAC38, 0.1};
    // A hero who already holds a message is spared for now, but the flag stays clear. As the hero
    // stays inside a growing ring, a later frame can still deliver the hit.
    if (controller.tests_rings && std::ranges::any_of(controller.rings, striking_ring_reaches_hero) &&
        !*thrower_ring_has_hit && !(*hero_actor)->message.is_held) {
        hero_request_hit(controller.hero_position, controller.first_helper, damage);
        *thrower_ring_has_hit = true;
    }
}

void react_to_spells(const Thrower& thrower) {
    PropThrower& controller = thrower.controller;
    const auto self = Ptr<PropThrower>::of(controller);
    const auto hero = hero_controller_get();
    // Fire comes first, and a message that it takes is cleared, so the cutting spell's reaction
    // does not count it again in the same frame.
    thrower_react_to_fire_spell(thrower.actor, self, hero);
    controller.reaction_time += *frame_duration;
    const bool is_back =
        controller.state == PropThrower::back_at_start || controller.state == PropThrower::starting_ring;
    // Until the wait is over the message is not looked at for the cutting spell, which limits how
    // fast the count can be brought down.
    if (controller.reaction_time > controller.reaction_wait && !is_back) {
        thrower_react_to_cutting_spell(thrower.actor, self, hero);
    }
}

void update(Ptr<ActorRecord> actor) {
    const auto controller = actor->controller.as<PropThrower>();
    if (!controller || !character_model_all_loaded(actor, controller->action)) {
        return;
    }
    Thrower thrower{actor, *controller};
    // This comes before everything else, because the choice of attack, the rings' hits and the
    // turns all read the distance or bearings of this frame.
    look_at_hero(thrower);
    if (!controller->clock_is_halted) {
        controller->clock += *frame_duration;
    }
    take_step(thrower);
    hit_with_rings(*controller);

    const auto pool = Ptr<ProjectilePool>::of(controller->pool);
    // It is read after the step, so a defeat that the step has just started already stops choices
    // and reactions. The comparison needs the states of defeat to keep the highest numbers.
    const bool is_defeated = controller->state >= PropThrower::starting_defeat;
    if (!is_defeated) {
        thrower_choose_animation(actor, controller);
        // Reactions follow the choice, so a spell that hits in this frame replaces an attack
        // chosen a moment before.
        react_to_spells(thrower);
    }
    // The throw and its pool go on during defeat, so a prop already in the air does not hang
    // there.
    thrower_throw_update(actor, pool);
    projectile_pool_update(pool);
    if (!is_defeated) {
        thrower_turn_to_hero(actor);
        thrower_turn_nodes(actor);
        thrower_strike_hero(actor, controller);
    }
}
GUEST_SUBSTITUTE(sub_000CB350, update);

}  // namespace

}  // namespace title
