// Items that turn or bob until the hero takes them. Some lie hidden in other objects and fly out of them.
#include "title/objects/movers/turning_object.h"

#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/effect_list.h"
#include "title/level_files/level_object_creators.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/angles.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/turning_speed.h"
#include "title/objects/ground_shades.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/obstacles/moving_body.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"
#include "title/system/linked_list.h"
#include "title/system/player_progress.h"

namespace title {

// Runs collectible items through a chain of states. create copies the object, enter marks it
// fresh, and the next update sets it up as lying or, for the hidden class, as waiting. reveal
// brings a waiting item out; it then flies until it comes to rest and lies there. A lying item in
// the hero's reach goes through collecting and collected, one update each, and is then switched
// off or waits to be revealed again. The state decides what each step may do, so its changes must
// keep this order.
GUEST_FUNCTION(sub_00079C10, turning_object_create);
Ptr<NamedObject> turning_object_create(Ptr<NamedObject> source) {
    const auto object = level_object_copy<TurningObject>(source, NamedObject::collectible);
    if (object) {
        // The object gets a frame of its own; update later uses it as a TurningObjectFrame.
        object->frame = turning_object_frame_create(Text{0x205674, "turning"});
        behaviour_state_set(object.as<ActorRecord>(), Behaviour::collectible);
        level_object_load_model(object);
    }
    return object;
}

GUEST_FUNCTION(sub_00079E50, turning_object_enter);
void turning_object_enter(Ptr<NamedObject> object) {
    // Only a mark: properties and placement are read when the next update finds this state.
    object.as<TurningObject>()->state = TurningObject::fresh;
}

GUEST_FUNCTION(sub_00079E60, turning_object_set_up);
void turning_object_set_up(Ptr<NamedObject> named) {
    constexpr Number half_length{0x205694, 30};
    constexpr Number half_height{0x205698, 40};
    constexpr Number half_width{0x20569C, 35};
    constexpr f32 lift = 5;
    constexpr Text object_moves_property{0x20567C, "moves"};  // 0: the object neither turns nor bobs
    const auto object = named.as<TurningObject>();
    const Mat4& world = scene_frame_world(object->frame);
    // The object rests 5 above its place in the level. As it bobs by 5 to either side, one placed
    // at height 100 moves between 100 and 110.
    object->rest_position = world.translation() + Vec3{0, lift, 0};
    object->scale = {1, 1, 1};
    // The rotation is kept as three angles so that turning can add to angle_y alone and rebuild
    // the matrix from them.
    Vec3 angles;
    mat4_get_euler_angles(angles, world);
    object->angle_x = angles.x;
    object->angle_y = angles.y;
    object->angle_z = angles.z;
    object->rotation_is_stale = true;
    object->flight_half_extents = {static_cast<f32>(half_width), static_cast<f32>(half_height),
                                   static_cast<f32>(half_length)};
    object->state = TurningObject::lying;
    // A random phase lets bobbing objects start at different heights.
    object->time = static_cast<f32>(random_f32());

    object->mode = static_cast<u32>(math_floor_to_int(named_object_number(object, Text{0x205688, "mode"}, 0)));
    object->item = static_cast<u16>(static_cast<s32>(named_object_number(object, item_property, 0)));
    object->moves = static_cast<s32>(named_object_number(object, object_moves_property, 1)) != 0;
    // This needs the mode, the angles and the rest position from above, and it raises the frame to
    // its resting height.
    turning_object_place(object);

    if (object->class_number == ObjectClass::hidden_collectible) {
        // This replaces the lying state set above, as reveal accepts only a waiting object.
        object->state = TurningObject::waiting;
        named_object_switch_off(object);
    } else if (object->mode == TurningObject::never_collected) {
        // The node must leave its present list before it joins another. When no room is found for
        // the frame, the object stays out of both lists.
        list_node_unlink(object->node);
        if (const Ptr<RoomRecord> room = room_find_by_frame(object->frame)) {
            list_node_insert(room->idle_objects, object->node, object);
        }
    }
}

GUEST_FUNCTION(sub_00079C60, turning_object_place);
void turning_object_place(Ptr<NamedObject> named) {
    constexpr f32 turning_speed = 4;  // radians in a second
    constexpr f32 bobbing_height = 5;
    const auto object = named.as<TurningObject>();
    const bool turns = object->mode == TurningObject::turning;
    if (turns) {
        // At 4 radians in a second a full turn takes about 1.57 seconds; a frame of 1/30 second
        // adds about 0.133. One subtraction is enough to wrap the angle as long as a frame adds
        // less than a full turn.
        object->angle_y = static_cast<f32>(f64{*effect_frame_time} * turning_speed + object->angle_y);
        if (object->angle_y > effect_full_turn) {
            object->angle_y = static_cast<f32>(object->angle_y - effect_full_turn);
        }
        object->rotation_is_stale = true;
    }
    // The matrix is rebuilt only after a change of the angles, so an object that does not turn
    // keeps the one it has.
    if (object->rotation_is_stale) {
        object->rotation = identity;
        mat4_set_euler_angles(object->rotation, object->angle_x, object->angle_y, object->angle_z);
        object->rotation_is_stale = false;
    }
    Mat4 place = object->rotation;
    place.translation() = object->rest_position;
    // Only an object that does not turn bobs. Its time is the phase in radians: 0 gives the rest
    // height, and a quarter turn gives 5 above it.
    if (!turns) {
        place.translation().y = static_cast<f32>(math_sine(object->time) * bobbing_height + object->rest_position.y);
    }
    scene_frame_place(object->frame, place);
}

GUEST_FUNCTION(sub_0007A020, turning_object_deactivate);
void turning_object_deactivate(Ptr<NamedObject> named) {
    const auto object = named.as<TurningObject>();
    if (object->state == TurningObject::switched_off) {
        return;
    }
    // The test relies on the order of the state numbers from waiting to flying. It must come
    // before the state is overwritten below, or the flight buffer would not be released.
    if (object->state >= TurningObject::waiting && object->state <= TurningObject::flying) {
        moving_body_release(object->flight_buffer);
    }
    object->state = TurningObject::switched_off;
    behaviour_state_set(object.as<ActorRecord>(), Behaviour::none);
    named_object_switch_off(object);
}

GUEST_FUNCTION(sub_0007A6C0, turning_object_reveal);
void turning_object_reveal(Ptr<NamedObject> named) {
    constexpr u8 kind_without_events = 21;
    const auto object = named.as<TurningObject>();
    // A second call does nothing, since the first one has left the waiting state.
    if (object->state != TurningObject::waiting) {
        return;
    }
    named_object_switch_on(object);
    // The next update sees this state and starts the flight.
    object->state = TurningObject::brought_out;
    if (object->kind == kind_without_events) {
        for (EventBinding& binding : items(object->event_bindings, object->definition->link_count)) {
            binding.is_active = false;
        }
    }
}

// The update of a title that lacks the game's own

namespace {

using Item = TurningObject;

/// The hero reaches an item along his whole height.
bool is_in_reach(const Item& item) {
    // Added to the hero's squared radius: within it he collects an item.
    constexpr Number item_reach_squared{0x2056B8, 2500};
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero) {
        return false;
    }
    const f32 half_height = hero->half_extents.y;
    const Vec3& stand = scene_frame_world(hero->frame).translation();
    const Vec3 feet = stand + Vec3{0, hero->centre.y - half_height, 0};
    // Both tests must hold: the distance from the hero's origin to the item's frame, and that from
    // his upright line to the item's rest position. With a half height of 40 the first limit is
    // 1600 + 2500 = 4100. An item 40 aside and 30 up gives 2500 and, for a line starting at the
    // origin, 1600, so it is taken. One 30 aside and 60 up gives 4500 and is not, though it is
    // only 30 from the line.
    return distance_squared(scene_frame_world(item.frame).translation(), stand) <
               f64{half_height} * half_height + item_reach_squared &&
           vec3_segment_distance_squared(feet, {0, half_height * 2, 0}, item.rest_position) < item_reach_squared;
}

void take(Ptr<Item> item) {
    if (const Ptr<GroundShade> shadow = ground_shade_find(item->frame)) {
        scene_frame_destroy(shadow);
    }
    // Leaving the lying state keeps the item from being taken twice; the next update reports it as
    // collected.
    item->state = Item::collecting;
    item->time = 0;
    collect_effect_play(scene_frame_world(item->frame).translation());
    event_post(*item_taken_event, *root_object, item.address);
    event_post(*item_taken_event, item, item.address);
    // Item number 0 stands for no award; the events are posted all the same.
    if (item->item != 0) {
        item_award(Items::Item(item->item));
    }
}

void wait_hidden(Ptr<Item> item) {
    // In this state reveal can bring the item out again.
    item->state = Item::waiting;
    named_object_switch_off(item);
}

/// It belongs to no room until something throws it out again.
void leave_room(Ptr<Item> item) {
    if (const Ptr<SceneFrame> room = scene_frame_parent(item->frame)) {
        scene_frame_unlink(item->frame, room);
    }
    wait_hidden(item);
}

void lie(Ptr<Item> item) {
    constexpr Items::Item never_taken{44};
    if (item->frame->is(SceneFrame::hidden) || item->mode == Item::never_collected || item->item == never_taken) {
        return;
    }
    // A full bag stops the taking of every item here, whatever its number. Only then does a
    // thrown-out item vanish after its hide time; with room in the bag it lies until it is taken.
    const bool bag_is_full = player_progress->bean_count >= player_progress->bean_capacity;
    if (!bag_is_full && is_in_reach(*item)) {
        take(item);
    } else if (bag_is_full && item->mode == Item::thrown_out && item->hide_time < *game_clock) {
        // The frame goes back to the origin with its rotation kept, before it is taken from its
        // parent.
        Mat4 upright = item->rotation;
        upright.translation() = {0, 0, 0};
        scene_frame_place(item->frame, upright);
        leave_room(item);
    }
}

/// Scripts hear of it, and the model is put away.
void tell_collected(Ptr<Item> item) {
    constexpr Number taken_item_scale{0x2056B4, 0.01};     // of the model of a collected item
    constexpr Number taken_item_height{0x2056B0, -10000};  // where the model of a collected item is put away
    event_post(*item_collected_event, *root_object, item.address);
    event_post(*item_collected_event, item, item.address);
    event_post(*item_collected_event, *hero_actor, 0);
    const f32 scale = static_cast<f32>(taken_item_scale);
    Mat4 place{{{scale, 0, 0, 0}, {0, scale, 0, 0}, {0, 0, scale, 0}, {0, 0, 0, 1}}};
    place.translation().y = static_cast<f32>(taken_item_height);
    scene_frame_place(item->frame, place);
    // The item is put away in the next update, after the events have been posted.
    item->state = Item::collected;
}

void put_away(Ptr<Item> item) {
    // The mode is tested before the class because fly gives this mode to every item that lands,
    // hidden ones too. Such items leave their room, hidden ones that never flew only wait, and the
    // rest are switched off.
    if (item->mode == Item::thrown_out) {
        leave_room(item);
    } else if (item->class_number == ObjectClass::hidden_collectible) {
        wait_hidden(item);
    } else {
        turning_object_deactivate(item);
    }
}

/// It is thrown out, or only falls from where it has been.
void fly_out(Ptr<Item> item) {
    constexpr Number gravity{0x204E58, 800}, longest_flight{0x1FAE78, 15};
    constexpr Number bounce{0x1FB608, 0.6};
    constexpr f32 speed = 300;
    item->body_volume = named_object_find_volume(item, Text{0x2056A0, "body"});
    item->state = Item::flying;
    // During a flight the time is no phase but the moment at which the flight ends at the latest:
    // a start at 100 gives 115.
    item->time = static_cast<f32>(*game_clock + longest_flight);
    const auto aside = [] { return static_cast<f32>(random_f32() - 0.5); };
    // The direction leans at random but points mostly upwards, and the speed is 300 in total.
    // Sideways parts of 0.5 and 0 give about (134, 268, 0). Without a launch the velocity is zero
    // and gravity alone moves the item.
    const Vec3 velocity = item->needs_launch ? normalised(Vec3{aside(), 1, aside()}) * speed : Vec3{};
    moving_body_start(item->body, {item->flight_half_extents, scene_frame_world(item->frame).translation(), velocity,
                                   static_cast<f32>(gravity), static_cast<f32>(bounce)});
    // The next flight is a plain fall unless the launch is asked for again.
    item->needs_launch = false;
}

void fly(Ptr<Item> item) {
    constexpr f32 reach = 100, rest_time = 5;
    MovingBody& body = item->body;
    const GuestLocal<GatherBuffer> colliders;
    // The colliders are gathered anew around the present position in each frame, as the body moves
    // on.
    collider_gather(body.position, reach, *colliders, *hero_actor);
    moving_body_update(body, *colliders);
    scene_frame_move(item->frame, body.position);
    // The flight goes on only while the body moves and its time has not run out, so an item that
    // never settles is stopped as well.
    if (body.is_moving && !(item->time < *game_clock)) {
        return;
    }
    item->state = Item::lying;
    item->hide_time = *game_clock + rest_time;
    // The reach test measures to the rest position, so it must follow the item to where it landed.
    item->rest_position = body.position;
    // From now on the item can vanish when the bag is full, and it leaves its room when put away.
    item->mode = Item::thrown_out;
}

void update(Ptr<NamedObject> object) {
    const auto item = object.as<Item>();
    const auto frame = item->frame.as<TurningObjectFrame>();
    // The set-up changes the state, and the switch below acts on the new one in the same update.
    if (item->state == Item::fresh) {
        turning_object_set_up(item);
        frame->is_active = true;
    }
    // The frame gets the state from before the switch; a change made there reaches it in the next
    // update.
    frame->is_held = item->state;
    frame->object = item;
    switch (item->state) {
        case Item::lying:
            lie(item);
            break;
        case Item::collecting:
            tell_collected(item);
            break;
        case Item::collected:
            put_away(item);
            break;
        case Item::brought_out:
            // The body must be started before fly moves it. Falling through gives the item its
            // first step of flight in the same update.
            fly_out(item);
            [[fallthrough]];
        case Item::flying:
            fly(item);
            break;
        // Waiting and switched-off items do nothing here until a call from elsewhere changes their
        // state.
        default:
            break;
    }
}
GUEST_SUBSTITUTE(sub_0007A070, update);

}  // namespace

}  // namespace title
