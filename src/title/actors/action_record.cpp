// How a character's named properties become the record of what it does, and what scripts change in it.
#include "title/actors/action_record.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/hero_awareness.h"
#include "title/characters/bystanders/scripted_path_walk.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"

namespace title {

namespace {

template <class Value>
Ptr<Value> property(Ptr<ActorRecord> character, Ptr<char> name) {
    return named_object_get_property(character, name).as<Value>();
}

Ptr<NamedObject> named_object(Ptr<ActorRecord> character, Ptr<char> property_name) {
    const auto name = property<Ptr<char>>(character, property_name);
    return name ? named_object_find(*name) : nullptr;
}

/// The property is a height, or names an object.
void read_lift(Ptr<ActorRecord> character, ActionRecord& action) {
    constexpr u32 memory_end = 0x04000000;  // heights other than 0 lie above it when read as addresses
    action.lift = named_object_number(character, lift_property, 0);
    const auto name = property<Ptr<char>>(character, lift_property);
    action.lift_object = name && *name && name->address < memory_end ? named_object_find(*name) : nullptr;
}

void read_turn_radius(Ptr<ActorRecord> character, ActionRecord& action) {
    const auto width = [](const Vec3& half_extents) {
        return static_cast<f32>(2 * length(Vec2{half_extents.x, half_extents.z}));
    };
    action.turn_radius = width(character->volume.half_extents);
    action.turn_radius_is_due = action.turn_radius == 0;
    if (action.turn_radius_is_due) {
        action.turn_radius = width(character->half_extents);
    }
    if (const auto radius = property<f32>(character, turn_radius_property)) {
        action.turn_radius = *radius;
        action.turn_radius_is_due = false;
    }
}

/// Two whole numbers of a property, or what stands for it.
void read_pair(Ptr<ActorRecord> character, Ptr<char> name, f32& first, f32& second) {
    if (const auto pair = property<u32>(character, name)) {
        first = static_cast<f32>(pair[0]);
        second = static_cast<f32>(pair[1]);
    }
}

void read_pauses(Ptr<ActorRecord> character, ActionRecord& action) {
    constexpr f32 shortest = 3, longest = 5;
    constexpr Number usual{0x1FAC6C, 10};
    // two numbers, else 3 and 5; nothing is known to read them
    constexpr Text second_pause_property{0x206ECC, "second pause"};
    // two numbers, else 3 and 5; nothing is known to read them
    constexpr Text third_pause_property{0x206EB4, "third pause"};
    f32 first = usual, last = usual + usual;
    read_pair(character, pause_property, first, last);
    action.shortest_pause = first;
    action.pause_spread = last > first ? last - first : 0;

    for (f32* const pause : {action.second_pause, action.third_pause}) {
        pause[0] = shortest, pause[1] = longest;
    }
    read_pair(character, second_pause_property, action.second_pause[0], action.second_pause[1]);
    read_pair(character, third_pause_property, action.third_pause[0], action.third_pause[1]);
}

/// The frames in which an animation moves the character: one range, or two. Returns how many there are, as bits.
u8 read_step_frames(Ptr<ActorRecord> character, Ptr<char> first_name, Ptr<char> second_name, f32 (&frames)[4]) {
    if (!property<u32>(character, first_name)) {
        return 0;
    }
    read_pair(character, first_name, frames[0], frames[1]);
    if (!property<u32>(character, second_name)) {
        return 1;
    }
    read_pair(character, second_name, frames[2], frames[3]);
    return 3;
}

}  // namespace

GUEST_FUNCTION(sub_000AB3C0, action_record_construct);
void action_record_construct(Ptr<ActorRecord> character, ActionRecord& action) {
    // Its half sizes are the ranges in which the character notices the hero.
    constexpr Text awareness_volume{0x206F84, "awareness"};
    constexpr Text first_object_property{0x206F24, "object 1"};   // names an object; nothing is known to use it
    constexpr Text second_object_property{0x206F18, "object 2"};  // names an object; nothing is known to use it
    constexpr Text tilt_property{0x206EFC, "tilt"};               // how far the character may lean over in a frame
    constexpr Text turning_node_property{0x206E98, "node"};       // node of the model that turns to the hero
    constexpr Text walk_step_property{0x2064D8,
                                      "walk steps"};  // two frames: where the walk animation moves a character
    action.unknown_376[0] = 0;
    character_model_pool_register(character, Ptr<ActionRecord>::of(action));

    action.strike_volume = property<Ptr<char>>(character, Text{0x206F94, "strike"});
    action.awareness = named_object_find_volume(character, awareness_volume).as<AwarenessSettings>();
    action.run_speed = property<f32>(character, Text{0x206F78, "run speed"});
    action.walk_speed = property<f32>(character, walk_speed_property);
    action.escape_mode = property<f32>(character, Text{0x206F5C, "escape mode"});
    action.moving_frames = property<u32>(character, moving_frames_property);

    action.is_running = false;
    action.plays_idle_animations = true;
    action.restarts_walk = false;
    action.stands_on_ground = named_object_number(character, path_height_property, 0) != 1;

    action.first_object = named_object(character, first_object_property);
    action.second_object = named_object(character, second_object_property);
    read_lift(character, action);
    const auto tilt = property<f32>(character, tilt_property);
    action.tilts = static_cast<bool>(tilt);
    if (tilt) {
        action.tilt_step = *tilt;
    }
    read_turn_radius(character, action);
    read_pauses(character, action);
    action.lunge_range = named_object_number(character, Text{0x206EA0, "lunge range"}, 0);

    const auto node = property<Ptr<char>>(character, turning_node_property);
    const Ptr<PoseObject> pose = character->models.pose;
    action.turning_node = node && pose ? static_cast<u32>(std::max(0, pose_object_find_node(pose, *node))) : 0;
    action.hit_class = HitClass::none;
    action.obstacle_index = -1;

    const u8 walk = read_step_frames(character, walk_step_property, walk_step_2_property, action.walk_step_frames);
    const u8 run = read_step_frames(character, run_step_property, run_step_2_property, action.run_step_frames);
    action.step_frame_flags = static_cast<u8>(walk | run << 2);
}

/// The record of a character whose class has nothing before it.
static Ptr<ActionRecord> record_of(Ptr<ActorRecord> character) {
    return character->controller.as<ActionRecord>();
}

GUEST_FUNCTION(sub_000ACAD0, action_record_set_stop_parameter);
void action_record_set_stop_parameter(Ptr<ActorRecord> character, f32 parameter) {
    if (const Ptr<ActionRecord> action = record_of(character)) {
        action->data<ScriptedPathWalkData>().stop_parameter = parameter;
    }
}

GUEST_FUNCTION(sub_000ACAF0, action_record_set_go);
void action_record_set_go(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = record_of(character)) {
        action->data<ScriptedPathWalkData>().may_go = true;
    }
}

GUEST_FUNCTION(sub_000ACB10, action_record_set_hero_near);
void action_record_set_hero_near(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = record_of(character)) {
        action->data<ScriptedPathWalkData>().hero_counts_as_near = true;
    }
}

GUEST_FUNCTION(sub_000ACB30, action_record_set_held);
void action_record_set_held(Ptr<ActorRecord> character, bool held) {
    if (const Ptr<ActionRecord> action = record_of(character)) {
        action->data<ScriptedPathWalkData>().is_held = held;
    }
}

GUEST_FUNCTION(sub_000B0230, action_record_set_idling);
void action_record_set_idling(Ptr<ActorRecord> character, f32 value) {
    if (const Ptr<ActionRecord> action = record_of(character)) {
        action->plays_idle_animations = math_floor_to_int(value) != 0;
    }
}

GUEST_FUNCTION(sub_000B0260, action_record_set_running);
void action_record_set_running(Ptr<ActorRecord> character, f32 value) {
    if (const Ptr<ActionRecord> action = record_of(character)) {
        action->is_running = math_floor_to_int(value) != 0;
    }
}

}  // namespace title
