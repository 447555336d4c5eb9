// Staged scenes run in modules of their own. Scripts start them, and wait for their end.
#include "title/script/commands/script_world.h"

#include "title/actors/actor_record.h"
#include "title/creatures/card_handover.h"
#include "title/creatures/creature_sounds.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/effects/screen/object_auras.h"
#include "title/level_files/object_type_file.h"
#include "title/minigames/board_puzzle.h"
#include "title/navigation/nav_grid.h"
#include "title/objects/borrowed_objects.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/hero_veil.h"
#include "title/objects/named_objects.h"
#include "title/objects/room_visits.h"
#include "title/objects/timed_object_list.h"
#include "title/rooms/door_link.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/script/commands/script_places.h"
#include "title/script/script_command.h"
#include "title/system/text_compare.h"

namespace title {

SCRIPT_COMMAND(sub_0004C8C0, script_object_set_shown);
void script_object_set_shown(Ptr<NamedObject> object, s32 value) {
    object->shown = static_cast<u8>(value);
}

SCRIPT_COMMAND(sub_0004C8E0, script_object_set_focusable);
void script_object_set_focusable(Ptr<NamedObject> object, bool is_focusable) {
    object->flags = static_cast<u8>(is_focusable ? object->flags & ~NamedObject::no_focus_target
                                                 : object->flags | NamedObject::no_focus_target);
}

SCRIPT_COMMAND(sub_0004C8A0, script_object_lend_to_room);
void script_object_lend_to_room(Ptr<NamedObject> object, Ptr<char> room) {
    object_visit_room(object, room);
}

SCRIPT_COMMAND(sub_0004CE40, script_object_file_under_room);
void script_object_file_under_room(Ptr<NamedObject> object, Ptr<RoomRecord> room) {
    if (object->frame) {
        script_frame_hang(object->frame, room->frame, SceneLink::is_visitor);
        room_file_object(object);
    }
}

// Rooms, doors and navigation grids

SCRIPT_COMMAND(sub_0004C710, script_room_set_object);
void script_room_set_object(Ptr<char> name) {
    const Ptr<NamedObject> object = named_object_find(name);
    if (*current_room && object) {
        (*current_room)->respawn_point = object;
    }
}

SCRIPT_COMMAND(sub_0004D5C0, script_door_wait_open);
bool script_door_wait_open(Ptr<RoomRecord> first, Ptr<RoomRecord> second) {
    return std::ranges::any_of(items(first->doors, first->door_count), [&](const PortalLink& door) {
        const bool joins_them =
            (door.room_a == first && door.room_b == second) || (door.room_a == second && door.room_b == first);
        return joins_them && door.state == PortalLink::open;
    });
}

SCRIPT_COMMAND(sub_0004D590, script_room_volume_add);
void script_room_volume_add(Ptr<VolumeDef> volume, Ptr<RoomRecord> room) {
    entity_volume_create(volume, room);
}

SCRIPT_COMMAND(sub_0004D690, script_room_volume_enable);
void script_room_volume_enable(Ptr<VolumeDef> volume, bool is_enabled) {
    entity_volume_set_enabled(volume->name, is_enabled);
}

SCRIPT_COMMAND(sub_0004C1F0, script_nav_grid_add_box);
void script_nav_grid_add_box(Ptr<NavGrid> grid, Ptr<VolumeDef> box) {
    nav_grid_add_box(grid, box);
}

SCRIPT_COMMAND(sub_0004BF90, script_scenery_switch_request);
void script_scenery_switch_request(Ptr<char> item, s32 requests) {
    for (const Ptr<TimedObject> object : items(*timed_objects, *timed_object_count)) {
        auto& scenery = object->as<InstanceSwitch>();
        if (object->kind == TimedObjectKind::instance_switch && text_compare(scenery.instance->name, item) == 0) {
            scenery.requests = static_cast<u8>(requests);
            return;
        }
    }
}

SCRIPT_COMMAND(sub_0004C760, script_level_variant_apply);
void script_level_variant_apply() {
    duel_scenery_show_second();
}

SCRIPT_COMMAND(sub_0004C7A0, script_named_parts_register);
void script_named_parts_register() {
    hero_veil_put_on();
}

SCRIPT_COMMAND(sub_0004C7B0, script_named_parts_unregister);
void script_named_parts_unregister() {
    hero_veil_take_off();
}

SCRIPT_COMMAND(sub_0004CC50, script_aura_add);
void script_aura_add(Ptr<NamedObject> object) {
    object_aura_add(object);
}

SCRIPT_COMMAND(sub_0004CC70, script_aura_remove);
void script_aura_remove(Ptr<NamedObject> object) {
    object_aura_remove(object);
}

// The board puzzle

SCRIPT_COMMAND(sub_0004C7C0, script_board_reset);
void script_board_reset() {
    board_puzzle_reset();
}

SCRIPT_COMMAND(sub_0004C7D0, script_board_lay_out);
void script_board_lay_out() {
    board_puzzle_lay_out();
}

SCRIPT_COMMAND(sub_0004CAD0, script_board_seat_hero);
void script_board_seat_hero() {
    board_puzzle_seat_hero();
}

SCRIPT_COMMAND(sub_0004CA60, script_board_mark_square);
void script_board_mark_square(f32 column, f32 row, s32 mark) {
    constexpr f32 squares = 8;
    if (column < -0.5f || row < -0.5f) {
        board_puzzle_mark_square(nullptr, 0);
    } else if (column < squares && row < squares) {
        const BoardSquare square{static_cast<u8>(column), static_cast<u8>(row)};
        board_puzzle_mark_square(&square, static_cast<u32>(mark));
    }
}

// Staged scenes

SCRIPT_COMMAND(sub_0004D090, script_borrowed_objects_run);
bool script_borrowed_objects_run(OrNone<ActorRecord> first, OrNone<ActorRecord> second, OrNone<ActorRecord> third) {
    enum State : u32 { idle = 0, running = 1, ended = 2 };
    if (*borrowing_state == idle) {
        borrowed_objects_start(first, second, third);
        *borrowing_state = running;
    } else if (*borrowing_state == ended) {
        *borrowing_state = idle;
        return true;
    }
    return false;
}

SCRIPT_COMMAND(sub_0004CC90, script_sound_fade_start);
void script_sound_fade_start(Ptr<NamedObject> object, f32 seconds) {
    creature_sounds_fade_start(object, seconds);
}

SCRIPT_COMMAND(sub_0004CF10, script_timed_sounds_start);
void script_timed_sounds_start(Ptr<NamedObject> object) {
    creature_sounds_timed_start(object);
}

SCRIPT_COMMAND(sub_0004D000, script_card_handover_wait);
bool script_card_handover_wait() {
    if (*handover_state == CardHandoverState::waiting) {
        card_handover_start();
    }
    return *handover_state >= CardHandoverState::over;
}

SCRIPT_COMMAND(sub_0004CF00, script_slot_object_show);
void script_slot_object_show() {
    beam_opponent_renew_parts();
}

}  // namespace title
