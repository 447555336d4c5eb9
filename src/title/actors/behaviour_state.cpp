// How objects change their behaviour state, and how all who have one act in every frame.
#include "title/actors/behaviour_state.h"

#include <utility>
#include <vector>

#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/characters/attackers/light_shy_character.h"
#include "title/characters/bystanders/card_screen_lines.h"
#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/patrol_music.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/creatures/creature_module.h"
#include "title/hero/controller.h"
#include "title/level_files/level_object_loader.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/borrowed_objects.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/value_reading.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/list_records.h"
#include "title/system/player_progress.h"
#include "title/system/released.h"
#include "title/system/text_compare.h"

namespace title {

using Routine = Callback<void(Ptr<ActorRecord> object)>;

// The cast turns a negative number into a very large one, so one comparison covers both ends of
// the table.
static bool is_in_table(Behaviour state) {
    return static_cast<u32>(state) < behaviour_state_count;
}

/// Runs one of the three routines of the object's state. Returns false when the state has none.
static bool run(Routine BehaviourState::*routine, Ptr<ActorRecord> object) {
    // Read once, because the routine may itself change the object's state.
    const Behaviour state = object->behaviour_state;
    if (!is_in_table(state) || !(behaviour_states[state].*routine)) {
        return false;
    }
    (behaviour_states[state].*routine)(object);
    // Tells only that a routine was there and ran, not what came of it.
    return true;
}

/// Ends what an object does. The record with which it did that goes, and others may have named it.
static void end_state(Ptr<ActorRecord> object) {
    // Lives until the function returns and so spans the exit routine.
    const Release release;
    const Behaviour state = object->behaviour_state;
    // States with this exit are also counted elsewhere. They are taken off that count before the
    // exit routine runs, while the object's record is still there.
    if (is_in_table(state) && behaviour_states[state].exit == light_shy_character_release) {
        light_shy_character_uncount(object);
    }
    run(&BehaviourState::exit, object);
}

// Runs the exit routine of the old state, then the enter routine of the new one, even if both are
// the same. For a borrowed object the entry keeps the state meanwhile: if 20 is parked and 24 is
// set, 20 is put back to be ended, 24 is parked and entered, and the object is left with none.
GUEST_FUNCTION(sub_00057560, behaviour_state_set);
void behaviour_state_set(Ptr<ActorRecord> object, Behaviour state) {
    if (!is_in_table(state)) {
        return;  // level scripts give any number
    }
    bool is_borrowed = false;
    for (int i = 0; i < 3; ++i) {
        BorrowedObjectEntry& entry = borrowed_objects[i];
        if (entry.object == object && entry.mode <= 7) {
            // Puts the parked state back into the object, since the exit routine is looked up by
            // the object's own state.
            object->behaviour_state = std::exchange(entry.parked_state, state);
            entry.may_continue = entry.state_has_changed = true;
            is_borrowed = true;
        }
    }

    // Must come before the new state is written, for the same lookup would otherwise end the new
    // state.
    end_state(object);
    object->behaviour_state = state;
    run(&BehaviourState::enter, object);
    if (is_borrowed) {
        // Only after the enter routine, which is also found through the object's state. A borrowed
        // object is not filed in a room here.
        object->behaviour_state = Behaviour::none;
    } else {
        room_file_object(object);
    }
}

/// Lets an object act, and files it anew when that has taken it into another room.
static void update(Ptr<ActorRecord> object, Ptr<RoomRecord> room) {
    // The room is looked up after the routine has run, so a move made by it shows. Without an
    // update routine the object is not filed anew.
    if (run(&BehaviourState::update, object) && room_find_by_frame(object->frame) != room) {
        room_file_object(object);
    }
}

/// Counts down for how long an actor is held.
static void update_hold(ActorMessage& message) {
    constexpr Number passenger_hold_time{0x2043B4, 0.5};
    if (message.source && message.source->behaviour_state == Behaviour::grid_creature) {
        // The time is set afresh in each frame in which the holder is in this state, so the hold
        // runs out about half a second after the holder leaves it.
        message.hold_time = static_cast<f32>(passenger_hold_time);
    }
    // Exactly -1 means a hold without end. A hold that counts down cannot be mistaken for one,
    // because it is ended at the first value below 0.
    if (message.hold_time == -1) {
        return;
    }
    message.hold_time -= *frame_duration;
    if (message.hold_time < 0) {
        message.is_held = false;
        actor_hold_mark_ended(Ptr<u8>::of(message.hold_mark[0]));
    }
}

/// Lets the objects of a room act, but not the hero. Returns whether he is among them.
static bool update_room(Ptr<RoomRecord> room) {
    // What an object does can take others out of the list.
    std::vector<Ptr<ActorRecord>> objects;
    for (const Ptr<ActorRecord> object : records<ActorRecord>(room->updated_objects)) {
        objects.push_back(object);
    }

    bool has_hero = false;
    for (const Ptr<ActorRecord> object : objects) {
        // Frozen objects neither act nor have their hold counted down. A frozen hero is also not
        // reported as present.
        if (object->flags & NamedObject::frozen) {
            continue;
        }
        // The message is read only in objects of kind actor, although the list hands out every
        // object as an ActorRecord.
        if (object->kind == NamedObject::actor && object->message.is_held) {
            update_hold(object->message);
        }
        // The hero's hold has been counted down by now, but he acts only after the objects of all
        // rooms.
        if (object == *hero_actor) {
            has_hero = true;
        } else {
            update(object, room);
        }
    }

    // These run straight from their list, without the tests for frozen objects and holds, and are
    // not filed anew if they move.
    for (const Ptr<ActorRecord> object : records<ActorRecord>(room->class_4_objects)) {
        run(&BehaviourState::update, object);
    }
    return has_hero;
}

constexpr Ptr<Ptr<SceneFrame>> last_hero_support{held<0x331BD8>};  // hero_support as the behaviour pass saw it last

/// Starts the scripts that wait for the hero to stand on a certain thing, once when he steps on it.
static void post_support_change() {
    const Ptr<SceneFrame> support = *hero_support;
    // The new support is stored even if it is null. Stepping off a thing and on again therefore
    // posts a second time, while standing on it posts once.
    if (std::exchange(*last_hero_support, support) == support || !support) {
        return;
    }
    // A binding fits if it targets the hero and its first parameter names the support.
    post_to_bindings(*support_change_event, [&](const EventBinding& binding) {
        const Ptr<char> name = value_text(binding.first_parameter);
        return binding.target == *hero_actor && name && text_equals(name, support->name);
    });
}

// One frame for all: first the patrol, line and creature updates, then the objects of the rooms
// near the hero, and the hero last, so that he acts on what the others did in the same frame.
GUEST_FUNCTION(sub_000572A0, behaviour_state_update_all);
void behaviour_state_update_all() {
    constexpr u8 health_stays_full = 2;
    constexpr Number full_health{0x1FABB8, 100};

    patrol_music_update();
    patrol_follow_line();
    card_screen_line_follow();
    creature_module_update();
    // Refilled in every pass before the objects act, so damage they do stays until the next pass.
    if (player_progress->flags & health_stays_full) {
        player_progress->health = static_cast<f32>(full_health);
    }
    timed_object_list_update();

    constexpr u32 last_depth = 2;  // from the hero's room
    bool hero_acts = false;
    // Read once, so the walk keeps to this room's neighbours even if the current room changes on
    // the way.
    const Ptr<RoomRecord> centre = *current_room;
    // Stops at the first neighbour that is too deep, so the list must be ordered by depth. The
    // centre's own objects act only through an entry of this list.
    for (u32 i = 0; centre && i < centre->neighbour_count && centre->neighbours[i].depth <= last_depth; ++i) {
        const Ptr<RoomRecord> room = centre->neighbours[i].room;
        if (room_is_ready(room)) {
            // Unlike a logical or, this calls update_room for the later rooms too once the hero
            // has been found.
            hero_acts |= update_room(room);
        }
    }

    // Read after the rooms have acted, as they may have changed it.
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero) {
        return;
    }
    patrol_release_forgotten_hero();
    const HeroState state = hero_controller_get()->state;
    // In the two door states the hero acts even if no updated room reported him.
    if (hero_acts || state == HeroState::start_door || state == HeroState::door) {
        // His room is looked up before he acts, which lets update notice that he has left it.
        update(hero, room_find_by_frame(hero->frame));
        post_support_change();
    }
}

/// Props that lie in a socket begin anew without it.
static void restart_props_of(Ptr<ActorRecord> socket) {
    for (const Ptr<ActorRecord> prop : prop_objects) {
        // Each prop in the list must have its controller, which is read without a check.
        if (prop && prop->controller.as<PropStateRecord>()->followed_object == socket) {
            // Going through none ends the prop's state, and entering it again sets the prop up
            // from the start.
            behaviour_state_set(prop, Behaviour::none);
            behaviour_state_set(prop, Behaviour::prop);
        }
    }
}

// Begins after the level's first object, which keeps its state, while the start of a level
// includes it.
GUEST_FUNCTION(sub_000578A0, behaviour_state_release_level);
void behaviour_state_release_level(Ptr<LevelSlot> level) {
    for (u32 i = level->first_object + 1; i < level->end_object; ++i) {
        const Ptr<ActorRecord> object = named_objects[i].as<ActorRecord>();
        if (!object) {
            continue;
        }
        if (object->class_number == ObjectClass::socket) {
            // Done before the socket's own state ends, so its props have let go of it by then.
            restart_props_of(object);
        }
        end_state(object);
        // Written directly instead of through behaviour_state_set, so nothing is entered and the
        // object is not filed in a room again.
        object->behaviour_state = Behaviour::none;
    }
}

namespace {

/// What the number in an object's property "start state" stands for.
struct Start {
    // The value from the table by which the row for a number is found.
    u32 place;
    void (*make)(Ptr<ActorRecord> object, Behaviour state);
    Behaviour state;
};

void start_actor(Ptr<ActorRecord> object, Behaviour state) {
    // An object that has already gone on to another state keeps it.
    if (object->behaviour_state == Behaviour::actor) {
        behaviour_state_set(object, state);
    }
}

void start_effect_timer(Ptr<ActorRecord> object, Behaviour) {
    constexpr Text timed_flag_property{0x2043C8, "timed"};  // flag of a timed object
    timed_object_add_effect_timer(object, named_object_number(object, timed_flag_property, 0) != 0);
}

void leave_as_it_is(Ptr<ActorRecord>, Behaviour) {}

constexpr Start starts[] = {
    {0x5767B, behaviour_state_set, Behaviour(20)},   {0x5768A, behaviour_state_set, Behaviour(21)},
    {0x57691, behaviour_state_set, Behaviour(22)},   {0x576A0, behaviour_state_set, Behaviour(23)},
    {0x576AF, behaviour_state_set, Behaviour(24)},   {0x576B6, behaviour_state_set, Behaviour(26)},
    {0x576C5, behaviour_state_set, Behaviour::prop}, {0x576D1, start_effect_timer, {}},
    {0x57719, start_actor, Behaviour(49)},           {0x5772A, behaviour_state_set, Behaviour(54)},
    {0x5772E, behaviour_state_set, Behaviour(57)},   {0x5773A, behaviour_state_set, Behaviour(62)},
    {0x57746, behaviour_state_set, Behaviour(63)},   {0x57758, leave_as_it_is, {}},
};

// The number leads through a byte for each number to a place in the table, and from there to a row
// of starts. Number 60 uses byte 7, and 109 the last, byte 56. Numbers outside the range must be
// turned away first, since they would read beyond the bytes; a number without a row does nothing.
void start(Ptr<ActorRecord> object, s32 number) {
    constexpr Ptr<const u32> table{0x57824};
    constexpr Ptr<const u8> entries{0x5785C};  // of the table, for each number
    constexpr s32 first_number = 53, last_number = 109;

    if (number < first_number || number > last_number) {
        return;
    }
    if (const Start* start = find_case(starts, table, entries[number - first_number])) {
        start->make(object, start->state);
    }
}

}  // namespace

// Three passes over the level's objects: all are filed in rooms before the first one starts, and
// all have started before any is put back into the condition in which it was left. Starting an
// object may involve others, so the passes should not be merged.
GUEST_FUNCTION(sub_00057600, behaviour_state_start_level);
void behaviour_state_start_level(Ptr<LevelSlot> level) {
    const auto for_each_object = [&](auto&& action) {
        for (u32 i = level->first_object; i < level->end_object; ++i) {
            if (const Ptr<ActorRecord> object = named_objects[i].as<ActorRecord>()) {
                action(object);
            }
        }
    };
    const auto start_number = [](Ptr<ActorRecord> object) {
        // The fraction is cut off. An object without the property gets 0, which lies outside the
        // range that start accepts.
        return static_cast<s32>(named_object_number(object, Text{0x2043D0, "start state"}, 0));
    };
    const auto is_set = [](Ptr<ActorRecord> object, Ptr<char> property) {
        // A flag is stored as a number, so 1 counts as set, and 0 or a missing property does not.
        return named_object_number(object, property, 0) > 0.5f;
    };

    for_each_object([](Ptr<ActorRecord> object) {
        // The first entry of the whole table is not filed in a room, but the later passes still
        // include it if it lies in the level's range.
        if (object != named_objects[0]) {
            room_file_object(object);
        }
    });
    for_each_object([&](Ptr<ActorRecord> object) { start(object, start_number(object)); });

    // What was moving, or had been opened, when the level was left, is so again.
    for_each_object([&](Ptr<ActorRecord> object) {
        // The same number that chose the start is compared with object classes here.
        const s32 number = start_number(object);
        if (number == ObjectClass::socket && is_set(object, active_property)) {
            followed_object_restart(object);
        } else if (number == ObjectClass::container && is_set(object, opened_property)) {
            constexpr u32 open_frame = 63;
            // First and last frame are the same, so the container stands open at once instead of
            // opening again.
            multi_part_def_swap_and_play(object->models, PlayMode::once, open_frame, open_frame, 24, 0);
        }
    });
}

}  // namespace title
