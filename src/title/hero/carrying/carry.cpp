// Lets the hero carry an object and put it into a socket, set it down or throw it.
#include "title/hero/carrying/carry.h"

#include <algorithm>

#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/level_object_slots.h"
#include "title/actors/prop_object.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/body_size.h"
#include "title/hero/carrying/carry_goals.h"
#include "title/hero/carrying/carry_walk.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/states.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/update.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/rooms/entity_volumes.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/spells/spell_buttons.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Controller = Ptr<HeroController>;
using Carry = HeroCarryState;

// The object's controller seen as its prop record, through which hero and object work together:
// the hero's code writes its state and plays its models. There is no null check, so the object
// must have been set by hero_carry_enter and have such a controller.
PropStateRecord& prop_of(const Carry& carry) {
    return *carry.object->controller.as<PropStateRecord>();
}

void play(Ptr<MultiPartModel> model, PlayMode mode, f64 rate, f32 blend, u32 last_frame = last_animation_frame) {
    multi_part_model_play(model, mode, 0, last_frame, static_cast<f32>(rate), blend);
}

// One and a half times the slot's rate: 45 frames a second for the usual 30. Hero and object both
// use it, which keeps their animations in step.
f64 putting_down_rate() {
    constexpr Number hurry{0x1FAC3C, 1.5};
    return hero_models[HeroModel::putting_down].rate * hurry;
}

/// Hero and object put it down together.
void play_putting_down(const Carry& carry, u32 last_frame) {
    hero_play_at(HeroModel::putting_down, PlayMode::once, putting_down_rate());
    play(prop_of(carry).put_down_model, PlayMode::once, putting_down_rate(), hero_blend, last_frame);
}

constexpr u32 last_frame_in_hands = 50;  // then the object acts by itself

/// The object slides to the hero while he reaches for it.
void take_up(Hero hero, Carry& carry) {
    // The slide begins at a tenth of the animation and takes a fifteenth of it, so it is over at a
    // share of about 0.167.
    constexpr Number delay{0x1FAC38, 0.1}, speed{0x1FB4D4, 15};
    const HeroModelSlot& model = hero_models[HeroModel::carry_start];
    const f64 frame = actor_animation_frame(hero), range = model.last_frame - model.first_frame;
    // With frames 0 to 50 and frame 7 showing, the share is 1 - 43 / 50 = 0.14 and slid is 0.04 *
    // 15 = 0.6. An empty range would divide by zero; it gives 2 for slid instead, which ends the
    // slide at once.
    const f64 share = range == 0 ? 1 : 1 - (model.last_frame - frame) / range;
    const f64 slid = range == 0 ? 2 : std::max(share - delay, 0.0) * speed;

    if (slid <= 1) {
        // Each step is measured from the fixed start and not from the last place, so errors do not
        // add up. The height stays that of the start until the object is put at its end place.
        Mat4 place = carry.object_start;
        place.translation() += Vec3{carry.slide.x, 0, carry.slide.z} * static_cast<f32>(slid);
        scene_frame_move(carry.object->frame, place);
        return;
    }
    play(prop_of(carry).taken_up_model, PlayMode::once, model.rate, 0);
    scene_frame_move(carry.object->frame, carry.object_end);
    scene_frame_skip_blend(carry.object->frame);
    // The object's animation starts later than the hero's. Setting it to the frame he shows now
    // lets both go on together.
    multi_part_model_set_frame(carry.object->models.last_played, static_cast<f32>(frame));
    carry.phase = Carry::standing;
}

/// Waits for the object, though a push of the stick may cut its animation short.
void stand(Hero hero, Carry& carry) {
    constexpr Number free_frame{0x1FB4F8, 33};
    // Up to frame 33 the stick has no effect; after that a push ends the wait even though the
    // object's animation still plays.
    const bool wants_to_go = actor_animation_frame(hero) > free_frame && stick_is_pushed();
    if (multi_part_model_is_playing(prop_of(carry).taken_up_model) && !wants_to_go) {
        return;
    }
    carry.phase = Carry::walking;
    hero_play(HeroModel::carry_standing, PlayMode::loop);
    play(prop_of(carry).carried_model, PlayMode::loop, hero_models[HeroModel::carry_standing].rate, hero_blend);
    // The walking phase starts from here on the next update, so its gait values are set back and
    // name the standing animation that has just been started.
    carry.gait = 0;
    carry.next_gait = 0;
    carry.gait_model = HeroModel::carry_standing;
    carry.unknown_268 = 0;
    carry.walks_slowly = false;
    carry.pause = 2;
    carry.object->shown = ShownAs::nothing;
}

/// He takes one of three actions, whichever is possible first: socket, place to set down, throw.
void choose(Hero hero, Controller controller, Carry& carry) {
    const InputControl& button = pad_control(action_control);
    // Only living objects go into sockets; for others the search is skipped and no socket is
    // offered.
    const bool fits_socket = carry.kind == Carry::living;
    if (const auto socket = fits_socket ? hero_carry_goals_find_socket(hero, controller) : nullptr) {
        hero_offer_action(ContextAction::put_into_socket);
        if (button.press) {
            *action_is_taken = true;
            carry.socket = socket;
            carry.phase = Carry::put_into_socket_start;
        }
        // Returns even without a press: while a socket is in reach, neither setting down nor
        // throwing is offered.
        return;
    }
    if (hero_carry_goals_find_set_down(hero, controller, carry.object, prop_of(carry).set_down_place)) {
        hero_offer_action(ContextAction::set_down);
        // Any value other than 0 is enough here, while the socket and the throw ask for a press.
        if (button.value == 0) {
            return;
        }
        carry.phase = Carry::set_down_start;
        // The pose from which set_down leads him to end_pose.
        carry.start_pose = scene_frame_world(hero->frame);
    } else if (carry.hold_time > 0) {
        // hero_carry_enter sets the time to 0, so no throw is offered until it has been raised.
        hero_offer_action(ContextAction::throw_carried);
        if (!button.press) {
            return;
        }
        carry.phase = Carry::throw_start;
    } else {
        context_action_withdraw(ContextAction::throw_carried);
        context_action_withdraw(ContextAction::put_into_socket);
        return;
    }
    *action_is_taken = true;
    // Reached only when setting down or throwing has been chosen; the offer goes away along with
    // the choice.
    context_action_offer(ContextAction::none);
}

/// The object lands upright in its socket and belongs to it from now on.
void leave_in_socket(Carry& carry) {
    constexpr f64 rate = 24;
    PropStateRecord& prop = prop_of(carry);
    const Ptr<SceneFrame> frame = carry.object->frame;

    // Keeps the position that the resting offset gives and rebuilds only the axes. The third axis
    // is laid flat, the second points straight up, and the first is their cross product. A third
    // axis of (0.6, 0.8, 0) becomes (1, 0, 0), and the first then is (0, 0, -1).
    Mat4 place = prop.resting_offset * scene_frame_world(frame);
    place.axis(2).y = 0;
    normalise(place.axis(2));
    place.axis(1) = {0, 1, 0};
    place.axis(0) = normalised(cross(place.axis(1), place.axis(2)));
    scene_frame_move(frame, place);
    scene_frame_skip_blend(frame);
    play(prop.resting_model, PlayMode::once, rate, 0);
    carry.object->shown = ShownAs::body;

    prop_object_enter_socket(carry.object, carry.socket);
    // A socket without this property is still filled; it just has no value to mark.
    if (const auto is_filled = named_object_get_property(carry.socket, active_property).as<f32>()) {
        *is_filled = 1;
    }
}

// Runs on each update of the phase. The share of the hero's animation drives both bodies: he turns
// on the spot, while the object turns with him and also moves to the socket.
void put_into_socket(Hero hero, HeroController& controller, Carry& carry) {
    constexpr Number speed{0x1FAC3C, 1.5};
    constexpr Number object_delay{0x1FB5EC, 0.4}, object_speed{0x1FB4D4, 15};
    constexpr f32 rate = 24;

    if (!carry.socket) {
        controller.state = HeroState::start_on_foot;  // it has gone with its level
        return;
    }
    const f64 share = hero_animation_share(hero, HeroModel::putting_down);
    // The turn is complete at two thirds of the animation. The object moves only from 0.4 to about
    // 0.467: at a share of 0.42, turned is 0.63 and moved is 0.3.
    const f64 turned = std::min(share * speed, 1.0);
    const f64 moved = std::clamp((share - object_delay) * object_speed, 0.0, 1.0);
    Mat4 place = place_between(carry.start_pose, carry.end_pose, turned);
    const Vec3 start = carry.start_pose.translation();
    place.translation() = start + carry.pose_difference.translation() * static_cast<f32>(moved);
    scene_frame_move(carry.object->frame, place);
    // The hero takes the same turn as the object but not its movement, so the translation goes
    // back to the start before his frame is moved.
    place.translation() = start;
    scene_frame_move(hero->frame, place);
    // The end depends on the object's animation and not on the hero's share; the socket changes
    // only after it.
    if (actor_is_animated(carry.object)) {
        return;
    }
    context_action_offer(ContextAction::none);
    multi_part_def_swap_and_play_whole(carry.socket->models, PlayMode::once, rate, 0);
    if (const Ptr<NamedObject> sound = named_object_find_part(carry.socket, Text{0x205ECC, "socket sound"})) {
        object_sound_attach(sound.as<ObjectSound>());
    }
    controller.state = HeroState::start_on_foot;
    leave_in_socket(carry);
}

/// The object is free once it has left the state in which it was put down; the next step then ends it for the hero.
void leave(HeroController& controller, const Carry& carry, u8 object_state) {
    // A free object alone does not end the state: the player must also push the stick, and
    // hero_has_spent_item must be false.
    if (prop_of(carry).state != object_state && stick_is_pushed() && !hero_has_spent_item(controller)) {
        controller.state = HeroState::start_on_foot;
    }
}

// Shared by throwing and setting down, which differ in the state given to the object. leave later
// compares with the same state, so both calls must name the same one.
void start_putting_down(Carry& carry, Carry::Phase next, u8 object_state) {
    play_putting_down(carry, last_frame_in_hands);
    carry.phase = next;
    carry.unknown_484 = 0;
    prop_of(carry).state = object_state;
}

void set_down(Hero hero, Controller controller, Carry& carry) {
    constexpr f64 speed = 5;
    // He reaches end_pose after a fifth of the animation; at a share of 0.1 he is halfway there.
    const f64 share = std::min(hero_animation_share(hero, HeroModel::putting_down) * speed, 1.0);
    scene_frame_move(hero->frame, place_between(carry.start_pose, carry.end_pose, share));
    hero_spell_button_dispatch(hero, controller);
    leave(*controller, carry, PropStateRecord::leaving_for_place);
}

}  // namespace

// Carries out one phase per update: taking up, standing, walking, and then the socket, the throw
// or the setting down. A phase set during an update takes effect on the next one, except that
// set_down_start runs straight on into setting_down.
GUEST_FUNCTION(sub_0008D9B0, hero_carry_update);
void hero_carry_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& carry = controller->scratch<HeroCarryState>();
    switch (carry.phase) {
        case Carry::taking_up:
            take_up(hero, carry);
            break;
        case Carry::standing:
            stand(hero, carry);
            break;
        case Carry::walking:
            // He walks first, so that choose looks for sockets and places from where he stands
            // after this update's step.
            hero_carry_walk_update(hero, controller);
            choose(hero, controller, carry);
            break;
        case Carry::put_into_socket_start:
            // The object plays its animation to the end here, unlike in the other two actions,
            // which stop it at last_frame_in_hands: put_into_socket waits for that end.
            play_putting_down(carry, last_animation_frame);
            carry.phase = Carry::putting_into_socket;
            context_action_offer(ContextAction::none);
            break;
        case Carry::putting_into_socket:
            put_into_socket(hero, *controller, carry);
            break;
        case Carry::throw_start:
            start_putting_down(carry, Carry::throwing, PropStateRecord::leaving_hands);
            break;
        case Carry::throwing:
            hero_spell_button_dispatch(hero, controller);
            leave(*controller, carry, PropStateRecord::leaving_hands);
            break;
        case Carry::set_down_start:
            start_putting_down(carry, Carry::setting_down, PropStateRecord::leaving_for_place);
            // The first step towards end_pose is made in the same update that starts the
            // animation.
            [[fallthrough]];
        case Carry::setting_down:
            set_down(hero, controller, carry);
            break;
    }
}

// Lets go of the object without touching the hero's state or animation. It acts only while the
// object is still marked as carried, so a second call, or one after a throw has begun, changes
// nothing.
void hero_carry_drop(const HeroCarryState& carry) {
    const auto prop = carry.object->controller.as<PropStateRecord>();
    if (prop && prop->state == PropStateRecord::carried) {
        play(prop->put_down_model, PlayMode::once, putting_down_rate(), hero_blend, last_frame_in_hands);
        prop->state = PropStateRecord::leaving_hands;
        scene_frame_set_visible(carry.object->frame, true);  // a script that held him has hidden it
    }
}

/// Barriers of the level hold the hero back while he carries something.
static void close_barriers() {
    // Of the level's root object; 1: ferry_carry_barrier holds back a carried object.
    constexpr Text barrier_property{0x205EBC, "has barrier"};
    // A level need not have all of these barriers; a null one is skipped.
    const auto close = [](Ptr<EntityVolume> barrier) {
        if (barrier) {
            barrier->is_enabled = true;
        }
    };
    close(*first_carry_barrier);
    close(*second_carry_barrier);
    close(*level_volume);
    // This barrier is closed only if the root object asks for it with a value of 1; a missing
    // property counts as 0.
    if (*ferry_carry_barrier && named_object_number(*root_object, barrier_property, 0) == 1) {
        close(*ferry_carry_barrier);
    }
    close(entity_volume_find(carry_volume_name));
}

// Fills the carry state from the controller's carry_offer, which must already name the object and
// the poses. take_up then works from these values on the following updates.
GUEST_FUNCTION(sub_0008D1E0, hero_carry_enter);
void hero_carry_enter(Ptr<ActorRecord>, Ptr<HeroController> controller) {
    // Type of carried objects that go into sockets and free themselves.
    constexpr Text socket_object_type{0x205764, "creature"};
    close_barriers();
    // Twice the upright half depth becomes the half size in both x and z, so 0.25 gives 0.5, while
    // the height stays. This is only a request: hero_body_size_update grows the body as far as
    // there is room.
    const f32 width = upright_half_extents->z * 2;
    *requested_half_extents = {width, upright_half_extents->y, width};
    *body_size_is_requested = true;
    hero_play(HeroModel::carry_start, PlayMode::once);

    const VolumeEntryCandidate& offer = controller->carry_offer;
    auto& carry = controller->scratch<HeroCarryState>();
    carry.object = offer.object;
    // prop_of reads carry.object, so the object must be set before this line.
    prop_of(carry).state = PropStateRecord::carried;
    carry.grip_node = pose_object_find_node(carry.object->models.pose, Text{0x205EB4, "grip"});
    carry.hero_pose = offer.hero_pose;
    // The object ends at the hero's own pose, with its frame on his.
    carry.object_end = offer.hero_pose;
    carry.phase = Carry::taking_up;

    const Mat4& world = scene_frame_world(carry.object->frame);
    Vec4 turn;
    // The axis of the turn comes back in the first three components and its angle in the fourth.
    vec3_turn_between(offer.object_place.axis(2), world.axis(2), turn);
    carry.turn_axis = turn.xyz();
    carry.turn_angle = turn.w;
    // The whole way from the object's present place to the offered one. take_up uses a growing
    // part of it, and only along x and z.
    carry.slide = offer.object_place.translation() - world.translation();
    carry.object_start = world;
    context_action_offer(ContextAction::none);

    const Ptr<char> type = carry.object->definition->file_name;
    carry.hold_time = 0;
    // The type decides the kind, and with it whether choose looks for sockets at all.
    if (text_equals(type, socket_object_type)) {
        carry.kind = HeroCarryState::living;
    } else if (text_equals(type, plain_object_type)) {
        carry.kind = HeroCarryState::plain;
    }
}

}  // namespace title
