// What a level costs in a frame in which nothing happens.
#include <benchmark/benchmark.h>

#include <cstring>
#include <string>
#include <vector>

#include "start_title.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/level_files/level_object_loader.h"
#include "title/models/model_instance.h"
#include "title/objects/ground_shades.h"
#include "title/objects/movers/object_motion.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_flow.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/script/script_operand.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"

using namespace title;

namespace {

// These sizes give 800 models in all, and 50 objects to a room, since objects are dealt out by
// index modulo 40.
constexpr u32 room_total = 40, models_per_room = 20, object_total = 2000;

// Only the characters are copied. The one byte allocated beyond them is the terminator and has to
// come zeroed from heap_new.
Ptr<char> keep(const std::string& text) {
    const Ptr<char> copy = heap_new<char>(static_cast<u32>(text.size() + 1));
    std::memcpy(copy.get(), text.data(), text.size());
    return copy;
}

Ptr<SceneFrame> create_frame(const std::string& name) {
    return scene_frame_create(GuestText(name), *plain_node_type, sizeof(SceneFrame));
}

/// Rooms in a row, of which the hero is in the middle one.
void build_rooms() {
    portal_node_register();
    ground_shade_init();
    *model_node_type = node_type_register({.is_used = 1});
    Ptr<SceneFrame> first, before;
    for (u32 i = 0; i < room_total; ++i) {
        const Ptr<SceneFrame> room = create_frame("room " + std::to_string(i));
        room->set(SceneFrame::placement_root, true);
        // Joins neighbours in both directions with a portal for each, as the links run one way:
        // before to portal to room, then room to portal to before. The first room has no neighbour
        // yet, so 40 rooms get 78 portals.
        for (const auto& [from, to] : {std::pair(before, room), std::pair(room, before)}) {
            if (before) {
                const auto portal = portal_node_create(0, nullptr, nullptr);
                scene_frame_link_add(from, portal, SceneLink::to_neighbour);
                scene_frame_link_add(portal, to, SceneLink::to_neighbour);
            }
        }
        first = first ? first : room;
        before = room;
    }
    // The table gets only the first room, so the others have to be reachable over the portal
    // links, which must be complete by now.
    room_table_build(first);
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        room->instance_count = models_per_room;
        room->instances = heap_new<RoomInstance>(models_per_room);
        for (RoomInstance& instance : items(room->instances, models_per_room)) {
            instance.name = keep("model");
            instance.frame = scene_frame_create(nullptr, 0, sizeof(ModelInstance));
        }
        // Set by hand, as no file is loaded for these rooms.
        room->is_active = room->is_visible = room->is_finalised = room->is_ready = true;
    }
}

/// Every tenth one is in a behaviour state, which has no routines.
void add_objects() {
    for (u32 i = 0; i < object_total; ++i) {
        const auto object = heap_new<NamedObject>();
        object->name = keep("object " + std::to_string(i));
        object->table_index = static_cast<u16>(i);
        object->flags = NamedObject::placed;
        object->shown = 1;
        // Dividing by the room count first spreads the states evenly: objects 0 to 39, 400 to 439
        // and so on get one, which makes 5 in each room. A plain i % 10 would put them all in
        // rooms 0, 10, 20 and 30.
        object->behaviour_state = i / room_total % 10 ? Behaviours::none : Behaviours::plain_object;
        object->frame = create_frame("object");
        scene_frame_attach(level_rooms[i % room_total]->frame, object->frame, SceneLink::is_visitor);
        named_objects[i] = object;
        *named_object_count = i + 1;
        room_file_object(object);
    }
}

/// Scripts that wait, as most do.
void start_scripts() {
    std::strcpy(parameter_prefix.get(), "arg");
    *script_contexts = heap_new<ScriptContext>(ScriptContext::limit);
    // Starting a script names only an object and a program, so the contexts have to wait on the
    // free list beforehand.
    for (ScriptContext& context : items(*script_contexts, ScriptContext::limit)) {
        list_node_insert(*free_script_contexts, context.node, Ptr<ScriptContext>::of(context));
    }
    const Ptr<char> wait = keep("Wait");
    const Ptr<ScriptCommandDesc> command = script_command_add();
    // The name has to be written before the binding, since the bind and the find below go by name.
    std::strcpy(command->name, wait.get());
    command->argument_count = 1;
    script_command_bind(wait, script_seconds_wait);
    const auto program = heap_new<ScriptProgram>();
    program->name = wait;
    program->instruction_count = 1;
    program->instructions = heap_new<ScriptInstruction>();
    program->instructions->command = script_command_find(wait);
    program->instructions->operand_count = 1;
    // One operand, held as text. A million seconds is 60 million frames at the step of the timed
    // loop, so the waits outlast a run.
    program->instructions->operands = heap_new<Ptr<char>>();
    *program->instructions->operands = keep("1000000");  // seconds
    for (u32 i = 0; i < ScriptContext::limit; ++i) {
        script_context_start(named_objects[i], program);
    }
}

// The order matters: objects are attached to rooms, and scripts run on objects. The hero is object
// 20, which 20 % 40 puts in room 20.
void start_level() {
    start_title();
    build_rooms();
    add_objects();
    *current_level_slot = level_slots;
    *level_slot_count = 1;
    *game_state = GameStates::playing;
    const auto hero = named_objects[room_total / 2];
    *hero_actor = hero.as<ActorRecord>();
    start_scripts();
}

void EmptyFrameOfALevel(benchmark::State& state) {
    start_level();
    for (auto _ : state) {
        // Stamp and clock advance before the updates, so that these see a new frame.
        ++*frame_stamp;
        *game_clock += 1 / 60.0f;
        scene_frame_invalidate_hooked();
        behaviour_state_update_all();
        script_context_update_all();
        object_motion_update();
        room_table_update();
    }
    // Counted after the last frame, as a check on what was measured: 40 means that no room was
    // shut down, and 0 free scripts that every context is still in use.
    const auto is_active = [](Ptr<RoomRecord> room) { return room->is_active; };
    state.counters["rooms"] = static_cast<f64>(std::ranges::count_if(level_rooms.first(*room_count), is_active));
    state.counters["free scripts"] = free_script_contexts->first ? 1 : 0;
}
BENCHMARK(EmptyFrameOfALevel)->Unit(benchmark::kMicrosecond);

/// A light goes, and whoever named it is told.
void ReleaseInALevel(benchmark::State& state) {
    start_level();
    for (auto _ : state) {
        // The frame is created within the timed loop too, so the figure covers both its creation
        // and its release.
        scene_frame_destroy(create_frame("light"));
    }
}
BENCHMARK(ReleaseInALevel)->Unit(benchmark::kMicrosecond);

}  // namespace
