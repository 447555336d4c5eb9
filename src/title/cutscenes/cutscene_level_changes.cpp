// Each cutscene changes its level before it begins, and most of that is taken back once it `is_over`.
//
// What exactly changes before only the game knows. Where its own code is missing, that is the reverse of what the end
// and the timeline of the cutscene do.
#include "title/cutscenes/cutscene_level_changes.h"

#include "guest/substitute.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_light_table.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/cutscenes/swinging_points.h"
#include "title/effects/scenery/thrown_squares.h"
#include "title/hud/inventory_counters.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_content.h"
#include "title/minigames/flight_commands.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/room_visits.h"
#include "title/rooms/door_link_control.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

namespace {

constexpr Text flight_room_name{0x200DD4, "r02"};
constexpr Text closing_room_a_name{0x2093DC, "r11c"};
constexpr Text hub_entry_room_name{0x200C60, "grounds"};

// Looks the names up from the root frame of the whole level, unlike show_below, which starts at
// the frame of one object.
void show_in_world(bool shown, std::initializer_list<Ptr<char>> names) {
    for (const Ptr<char> name : names) {
        cutscene_scenery_show_frame(level_root_frame(), name, shown);
    }
}

void switch_objects(bool on, std::initializer_list<Ptr<char>> names) {
    for (const Ptr<char> name : names) {
        named_object_switch(named_object_find(name), on);
    }
}

// Does nothing when the level has no object of that name, so a caller need not test for it.
void show_below(bool shown, Ptr<char> object_name, Ptr<char> frame_name) {
    if (const Ptr<NamedObject> object = named_object_find(object_name)) {
        cutscene_scenery_show_frame(object->frame, frame_name, shown);
    }
}

// The frames below the hub are skipped when the level has no root frame or the hub is not found
// under it, but the garden objects and the lamp are switched either way.
void change_hub(bool is_over) {
    const Ptr<SceneFrame> world = level_root_frame();
    if (const Ptr<SceneFrame> hub = world ? scene_frame_find(world, hub_entry_room_name, own_parts_only) : nullptr) {
        // 21 numbered frames of the hub that are shown after a cutscene.
        constexpr Text hub_leaves_name{0x2098CC, "leaf"};
        for (const Ptr<char> name :
             {Text{0x209940, "kept model 4"}, Text{0x209924, "hub part b"}, Text{0x209908, "hub part c"}}) {
            cutscene_scenery_show_frame(hub, name, is_over);
        }
        cutscene_scenery_show_numbered_frames(hub, Text{0x2098EC, "stone"}, 39, is_over);
        cutscene_scenery_show_numbered_frames(hub, hub_leaves_name, 20, is_over);
    }
    cutscene_scenery_switch_numbered_objects(Text{0x208440, "garden"}, 12, is_over);
    show_below(is_over, Text{0x2084D8, "lamp"}, Text{0x20971C, "glass"});
    if (is_over) {
        // Only the end touches this object; the opening branch does not switch it off.
        switch_objects(true, {Text{0x208434, "gate"}});
    } else if (*cutscene_level) {
        // The number is kept across the call because cutscene_closing_actions_run picks its entry
        // by current_cutscene. If preparing the other cutscene left its own number there, the end
        // would take back the wrong changes.
        const s32 cutscene = *current_cutscene;
        cutscene_prepare(Text{0x208758, "opening 2"});
        *current_cutscene = cutscene;
    }
}

// The two props are switched opposite to the load: they are on while the cutscene runs and off
// afterwards, when the load is shown.
void load_carrier(bool is_over) {
    show_below(is_over, carrier_name, carrier_load_name);
    switch_objects(!is_over, {closing_prop_a_name, Text{0x20942C, "prop b"}});
}

// Stands in the closings only and ignores its argument, so the object is off after the cutscene.
void remove_prop(bool) {
    switch_objects(false, {Text{0x20830C, "prop c"}});
}

void switch_narrow_room(bool is_over) {
    // Room that is switched on after a cutscene; the camera stays closer in it.
    constexpr Text narrow_bounds_room_name{0x1FAC48, "cellar"};
    // A level without this room is left as it is.
    if (const Ptr<RoomRecord> room = room_find_by_name(narrow_bounds_room_name)) {
        if (is_over) {
            room_activate(room);
        } else {
            room_deactivate(room);
        }
    }
}

void show_single_part(bool is_over) {
    // Frame below the world that is shown after a cutscene.
    constexpr Text closing_single_part_name{0x209410, "scaffold"};
    show_in_world(is_over, {closing_single_part_name});
}

// Adds the same amount to counters 0 to 3 before the cutscene that it subtracts afterwards: a
// counter at 20 goes to 170 and comes back to 20 if nothing else changes it meanwhile. Both
// directions must keep using the one constant.
void lend_counters(bool is_over) {
    constexpr s32 amount = 150;
    for (u32 counter = 0; counter < 4; ++counter) {
        if (is_over) {
            inventory_counter_subtract(amount, counter);
        } else {
            inventory_counter_add(amount, counter);
            inventory_counter_mark_changed(counter);
        }
    }
    // Called once after the loop, not per counter, and only when lending; taking the amount back
    // shows no change.
    if (!is_over) {
        constexpr s32 greatest_shown = 99;
        inventory_counter_show_change(greatest_shown);
    }
}

// Several cutscenes can lead to this one entry, so the number is tested again here. Cutscene 10
// changes its rooms in both directions, cutscene 8 only resets two expressions at its end, and any
// other number changes nothing.
void change_rooms_or_faces(bool is_over) {
    if (*current_cutscene == 10) {
        // part of two rooms that is shown after cutscene 10
        constexpr Text cutscene_10_room_part_name{0x2093C4, "shutter"};
        constexpr Text closing_room_b_name{0x200954, "room b"};  // room of which a part is shown after cutscene 10
        cutscene_scenery_show_part(closing_room_a_name, cutscene_10_room_part_name, is_over);
        cutscene_scenery_show_part(closing_room_b_name, cutscene_10_room_part_name, is_over);
        show_in_world(is_over, {Text{0x2093B4, "panel a"}, Text{0x2093A0, "panel b"}});
    }
    if (*current_cutscene == 8 && is_over) {
        const Ptr<NamedObject> object = named_object_find(expressive_object_name);
        cutscene_animation_show(object, expression_frame_name, 0);
        cutscene_animation_show(object, second_expression_frame_name, 0);
    }
}

// The parts and flames belong to the time after the cutscene, the three lights to the cutscene
// itself, hence the opposite switches.
void switch_lights(bool is_over) {
    show_in_world(is_over, {Text{0x209380, "part a"}, Text{0x20936C, "part b"}, Text{0x209358, "part c"},
                            Text{0x209344, "part d"}, Text{0x209330, "part e"}, Text{0x209318, "part f"}});
    switch_objects(!is_over, {Text{0x2092E8, "light a"}, Text{0x2092DC, "light b"}, Text{0x2092D0, "light c"}});
    switch_objects(is_over, {Text{0x209304, "flame a"}, Text{0x2092F4, "flame b"}});
}

// Listed in the closings only, so it is called with true; leave_flight does the same and moves the
// view as well.
void show_flight_gates(bool is_over) {
    flight_gates_show(is_over);
}

/// The timelines of these cutscenes cut to the flight first.
void leave_flight(bool is_over) {
    cutscene_scenery_move_view_to_room(is_over ? flight_room_name : second_cut_room_name);
    flight_gates_show(is_over);
}

// Neighbours in the array share a door: the loop handles third with second, then second with
// first. A new room must therefore stand next to the one that its door leads to.
void open_meeting_rooms(bool is_over) {
    constexpr f32 turn = -262.337f;  // degrees
    // Its door to second_meeting_room_name is shut after a cutscene.
    constexpr Text third_meeting_room_name{0x200E44, "r07"};
    constexpr Text meeting_barrier_part_name{0x20928C, "barrier"};  // part of two rooms that is shown after a cutscene
    const Ptr<char> rooms[] = {third_meeting_room_name, second_meeting_room_name, first_meeting_room_name};
    for (int i = 0; i < 2; ++i) {
        const Ptr<RoomRecord> room = room_find_by_name(rooms[i]), next = room_find_by_name(rooms[i + 1]);
        if (room && next && is_over) {
            // The doors are shut after the cutscene and held open during it. The second branch
            // tests both rooms again because the first also fails when one is missing; such a pair
            // is skipped.
            door_link_keep_shut(room, next);
        } else if (room && next) {
            door_link_keep_open(room, next);
        }
    }
    cutscene_scenery_show_part(first_meeting_room_name, meeting_barrier_part_name, is_over);
    cutscene_scenery_show_part(second_meeting_room_name, meeting_barrier_part_name, is_over);
    // The turn is applied at the end only, with no counterpart in the opening.
    if (is_over) {
        // part of two rooms that is turned after a cutscene
        constexpr Text turned_door_part_name{0x209260, "door leaf"};
        cutscene_scenery_turn_part(third_meeting_room_name, turned_door_part_name, 0, turn, 0);
        cutscene_scenery_turn_part(second_meeting_room_name, turned_door_part_name, 0, turn, 0);
    }
}

// Counterpart of throw_squares, which sets up both the squares and the swinging points.
void free_thrown_squares(bool) {
    thrown_squares_release();
    swinging_point_set_destroy();
}

// Leaves the thrown squares alone, which is enough where only a point set was created, as in
// clear_flicker_scene.
void free_swinging_points(bool) {
    swinging_point_set_destroy();
}

// The variant is a template parameter because Change::act takes nothing but is_over; each variant
// thus becomes a plain function that fits the table.
template <bool variant>
void throw_squares(bool) {
    constexpr u32 named_by_variant = 1;
    thrown_squares_set_up(variant);
    swinging_point_set_create(named_by_variant, variant);
}

/// They come back when the flicker is over.
void clear_flicker_scene(bool) {
    switch_objects(false, {hero_object_name, first_companion_name});
    // Switched one by one because switch_objects takes an initializer list, which an existing
    // array cannot be turned into.
    for (const Ptr<char> name : returning_objects) {
        switch_objects(false, {name});
    }
    swinging_point_set_create(0, false);
}

// Has no counterpart among the closings, so ending the cutscene through that table does not bring
// the two objects back.
void await_arrival(bool) {
    switch_objects(false, {first_arriving_object_name, second_arriving_object_name});
}

// Ties a place from an entry table to the function that does its work. Many functions stand in
// both tables: openings call them with false, closings with true.
struct Change {
    u32 place;
    void (*act)(bool is_over) = nullptr;
};

/// Others change what neither the end nor the timeline of a cutscene speaks of.
constexpr Change openings[] = {
    {0xD1D3F, change_hub},          {0xD2D9F, load_carrier},          {0xD2DFD, show_single_part},
    {0xD2E60, lend_counters},       {0xD2EBE, change_rooms_or_faces}, {0xD3017, clear_flicker_scene},
    {0xD32AB, switch_lights},       {0xD33FB, switch_narrow_room},    {0xD342F, leave_flight},
    {0xD349D, leave_flight},        {0xD34EF, open_meeting_rooms},    {0xD3586, throw_squares<false>},
    {0xD359E, throw_squares<true>}, {0xD35B6, await_arrival},
};

// The last entry has a null act: its place is known, but nothing is to be done there.
constexpr Change closings[] = {
    {0xD3900, change_hub},
    {0xD39CB, load_carrier},
    {0xD3A2C, remove_prop},
    {0xD3A33, switch_narrow_room},
    {0xD3A4B, show_single_part},
    {0xD3A69, lend_counters},
    {0xD3AA1, change_rooms_or_faces},
    {0xD3B76, switch_lights},
    {0xD3C6D, show_flight_gates},
    {0xD3C7C, leave_flight},
    {0xD3C95, open_meeting_rooms},
    {0xD3D29, free_thrown_squares},
    {0xD3D2E, free_swinging_points},
    {0xD3D33},  // nothing
};

// Choosing takes two steps: the case byte of a cutscene is an index into these entries, and the
// entry is the place that is looked for in openings. Cutscenes with equal bytes share one change.
constexpr Ptr<const u32> cutscene_opening_entries{0xD382C};  // 24
constexpr Ptr<const u8> cutscene_opening_cases{0xD388C};     // 43; for cutscenes 1 to 43

// The change of the cutscene is applied on each call, so again for every further episode; the
// render texture, the light table and the actor marks are touched for the first episode only.
void run_opening_actions() {
    constexpr u32 cutscenes = 43, entries = 24;
    *cutscene_anchor = nullptr;
    const bool is_first = *current_episode_index == 0;
    if (is_first) {
        cutscene_scenery_apply_render_texture();
    }
    // Cutscene 1 gives index 0 and 43 gives 42. Cutscene 0 wraps to 4294967295 and fails the same
    // test, so one comparison guards both ends of the table.
    if (const u32 index = static_cast<u32>(*current_cutscene) - 1; index < cutscenes) {
        const auto places = items(cutscene_opening_entries, entries);
        if (const Change* opening = find_case(openings, places, cutscene_opening_cases[index])) {
            // No test of act is needed here, since each entry of openings has one; an entry
            // without a function would need the test that the closing side makes.
            opening->act(false);
        }
    }
    if (is_first) {
        cutscene_light_table_switch(true);
        cutscene_scenery_switch_actor_marks(false);
    }
}
GUEST_SUBSTITUTE(sub_000D1CF0, run_opening_actions);

}  // namespace

constexpr Ptr<const u32> cutscene_closing_entries{0xD3D54};  // 14
constexpr Ptr<const u8> cutscene_closing_cases{0xD3D8C};     // 37; for cutscenes 7 to 43

GUEST_FUNCTION(sub_000D38D0, cutscene_closing_actions_run);
void cutscene_closing_actions_run() {
    constexpr u32 first_cutscene = 7, cutscenes = 37;
    cutscene_light_table_switch(false);
    cutscene_scenery_restore_render_texture();

    // Cutscene 7 gives index 0 and 43 gives 36. Lower numbers wrap to huge values and are left
    // out, so cutscenes 1 to 6 can have an opening change but get no closing one here.
    const u32 index = static_cast<u32>(*current_cutscene) - first_cutscene;
    if (index < cutscenes) {
        const Change* closing = find_case(closings, cutscene_closing_entries, cutscene_closing_cases[index]);
        if (closing && closing->act) {
            closing->act(true);
        }
    }
    // episode_step_count is the number of episodes loaded, the index counts from 0. With three
    // loaded, the marks stay off after indexes 0 and 1 and return after index 2, the last.
    if (*episode_step_count == *current_episode_index + 1) {
        cutscene_scenery_switch_actor_marks(true);
    }
    // Runs for every cutscene, also for those that have no closing change.
    room_visits_end();
}

}  // namespace title
