// Leaves the level as it has to be after each cutscene.
#include "title/cutscenes/cutscene_closing_actions.h"

#include "title/cutscenes/cutscene_closing_actions_texts.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_light_table.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/cutscenes/cutscene_timeline_texts.h"
#include "title/cutscenes/swinging_points.h"
#include "title/effects/scenery/thrown_squares.h"
#include "title/hud/inventory_counters.h"
#include "title/level_files/level_object_loader.h"
#include "title/minigames/flight_commands.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/room_visits.h"
#include "title/rooms/door_link_control.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/case_table.h"

namespace title {

namespace {

constexpr Ptr<char> flight_room_name{0x200DD4};
constexpr Ptr<char> closing_room_a_name{0x2093DC};
constexpr Ptr<char> hub_part_a_name{0x209940};
constexpr Ptr<char> carrier_name{0x208AE0};
constexpr Ptr<char> hub_entry_room_name{0x200C60};

Ptr<SceneFrame> world_frame() {
    return *root_object ? (*root_object)->frame : nullptr;
}

void show_in_world(std::initializer_list<Ptr<char>> names) {
    for (const Ptr<char> name : names) {
        cutscene_scenery_show_frame(world_frame(), name, true);
    }
}

void switch_objects(bool on, std::initializer_list<Ptr<char>> names) {
    for (const Ptr<char> name : names) {
        if (const Ptr<NamedObject> object = named_object_find(name)) {
            (on ? named_object_switch_on : named_object_switch_off)(object);
        }
    }
}

void show_below(Ptr<char> object_name, Ptr<char> frame_name) {
    if (const Ptr<NamedObject> object = named_object_find(object_name)) {
        cutscene_scenery_show_frame(object->frame, frame_name, true);
    }
}

void restore_hub() {
    constexpr u32 passed_over = SceneLink::is_visitor | SceneLink::hidden;
    const Ptr<SceneFrame> world = world_frame();
    if (const Ptr<SceneFrame> hub = world ? scene_frame_find(world, hub_entry_room_name, passed_over) : nullptr) {
        for (const Ptr<char> name : {hub_part_a_name, duel_missile_name, hub_part_c_name}) {
            cutscene_scenery_show_frame(hub, name, true);
        }
        cutscene_scenery_show_numbered_frames(hub, hub_stones_name, 39, true);
        cutscene_scenery_show_numbered_frames(hub, hub_leaves_name, 20, true);
    }
    cutscene_scenery_switch_numbered_objects(garden_props_name, 12, true);
    show_below(garden_lamp_name, garden_lamp_part_name);
    switch_objects(true, {garden_gate_name});
}

void unload_carrier() {
    show_below(carrier_name, carrier_load_name);
    switch_objects(false, {closing_prop_a_name, closing_prop_b_name});
}

void remove_prop() {
    switch_objects(false, {closing_prop_c_name});
}

void activate_narrow_room() {
    if (const Ptr<RoomRecord> room = room_find_by_name(narrow_bounds_room_name)) {
        room_activate(room);
    }
}

void show_single_part() {
    show_in_world({closing_single_part_name});
}

void take_counters() {
    constexpr s32 amount = 150;
    for (u32 counter = 0; counter < 4; ++counter) {
        inventory_counter_subtract(amount, counter);
    }
}

void restore_rooms_or_faces() {
    if (*current_cutscene == 10) {
        cutscene_scenery_show_part(closing_room_a_name, cutscene_10_room_part_name, true);
        cutscene_scenery_show_part(closing_room_b_name, cutscene_10_room_part_name, true);
        show_in_world({cutscene_10_part_a_name, cutscene_10_part_b_name});
    }
    if (*current_cutscene == 8) {
        const Ptr<NamedObject> object = named_object_find(expressive_object_name);
        cutscene_animation_show(object, expression_frame_name, 0);
        cutscene_animation_show(object, second_expression_frame_name, 0);
    }
}

void put_lights_out() {
    show_in_world({closing_part_a_name, closing_part_b_name, closing_part_c_name, closing_part_d_name,
                   closing_part_e_name, closing_part_f_name});
    switch_objects(false, {closing_light_a_name, closing_light_b_name, closing_light_c_name});
    switch_objects(true, {closing_flame_a_name, closing_flame_b_name});
}

void show_flight_gates() {
    flight_gates_show(true);
}

void return_to_flight() {
    cutscene_scenery_move_view_to_room(flight_room_name);
    flight_gates_show(true);
}

void shut_meeting_rooms() {
    constexpr f32 turn = -262.337f;  // degrees
    const Ptr<char> rooms[] = {third_meeting_room_name, second_meeting_room_name, first_meeting_room_name};
    for (int i = 0; i < 2; ++i) {
        const Ptr<RoomRecord> room = room_find_by_name(rooms[i]), next = room_find_by_name(rooms[i + 1]);
        if (room && next) {
            door_link_keep_shut(room, next);
        }
    }
    cutscene_scenery_show_part(first_meeting_room_name, meeting_barrier_part_name, true);
    cutscene_scenery_show_part(second_meeting_room_name, meeting_barrier_part_name, true);
    cutscene_scenery_turn_part(third_meeting_room_name, turned_door_part_name, 0, turn, 0);
    cutscene_scenery_turn_part(second_meeting_room_name, turned_door_part_name, 0, turn, 0);
}

void free_thrown_squares() {
    thrown_squares_release();
    swinging_point_set_destroy();
}

void free_swinging_points() {
    swinging_point_set_destroy();
}

struct Closing {
    u32 place;
    void (*act)() = nullptr;
};

constexpr Closing closings[] = {
    {0xD3900, restore_hub},
    {0xD39CB, unload_carrier},
    {0xD3A2C, remove_prop},
    {0xD3A33, activate_narrow_room},
    {0xD3A4B, show_single_part},
    {0xD3A69, take_counters},
    {0xD3AA1, restore_rooms_or_faces},
    {0xD3B76, put_lights_out},
    {0xD3C6D, show_flight_gates},
    {0xD3C7C, return_to_flight},
    {0xD3C95, shut_meeting_rooms},
    {0xD3D29, free_thrown_squares},
    {0xD3D2E, free_swinging_points},
    {0xD3D33},  // nothing
};

}  // namespace

GUEST_FUNCTION(sub_000D38D0, cutscene_closing_actions_run);
void cutscene_closing_actions_run() {
    constexpr u32 first_cutscene = 7, cutscenes = 37;
    cutscene_light_table_switch(false);
    cutscene_scenery_restore_render_texture();

    const u32 index = static_cast<u32>(*current_cutscene) - first_cutscene;
    if (index < cutscenes) {
        const Closing* closing = find_case(closings, cutscene_closing_entries, cutscene_closing_cases[index]);
        if (closing && closing->act) {
            closing->act();
        }
    }
    if (*episode_step_count == *current_episode_index + 1) {
        cutscene_scenery_switch_actor_marks(true);
    }
    room_visits_end();
}

}  // namespace title
