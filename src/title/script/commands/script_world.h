// Lets scripts change rooms, volumes, doors, the board puzzle and staged set pieces.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Stores the pending on or off request of a switchable room item.
void script_scenery_switch_request(Ptr<char> item, s32 requests);

/// Adds a volume as a static box to the navigation grid named by the first one.
void script_nav_grid_add_box(Ptr<NavGrid> grid, Ptr<VolumeDef> box);

/// Stores the named object as the special object of the current room.
void script_room_set_object(Ptr<char> name);

/// Switches the objects of four levels to their first configuration.
void script_level_variant_apply();

/// Registers the fixed set of model parts of the level.
void script_named_parts_register();

/// Takes the fixed set of model parts out again.
void script_named_parts_unregister();

/// Resets the board puzzle for a new game.
void script_board_reset();

/// Lays out the pieces of the board puzzle.
void script_board_lay_out();

/// Hangs an object under the named room and remembers where it came from.
void script_object_lend_to_room(Ptr<NamedObject> object, Ptr<char> room);

/// Stores the shown byte of an object.
void script_object_set_shown(Ptr<NamedObject> object, s32 value);

/// Lets an object be chosen as focus target (non-zero) or excludes it.
void script_object_set_focusable(Ptr<NamedObject> object, bool is_focusable);

/// Marks one square of the board puzzle, or none.
void script_board_mark_square(f32 column, f32 row, s32 mark);

/// Seats the hero at the board puzzle.
void script_board_seat_hero();

/// Adds an object to the zone-effect table.
void script_aura_add(Ptr<NamedObject> object);

/// Removes an object from the zone-effect table.
void script_aura_remove(Ptr<NamedObject> object);

/// Fades the sounds of an object's parts out over a time.
void script_sound_fade_start(Ptr<NamedObject> object, f32 seconds);

/// Hangs an object under the named room and files it in that room's lists.
void script_object_file_under_room(Ptr<NamedObject> object, Ptr<RoomRecord> room);

/// Hides the second parts of the one object with six reacting slots.
void script_slot_object_show();

/// Starts the animation of an object whose sounds are timed by it.
void script_timed_sounds_start(Ptr<NamedObject> object);

/// Starts the level set piece and waits for its end.
bool script_card_handover_wait();

/// Starts the sequence with three borrowed objects and waits for its end.
bool script_borrowed_objects_run(OrNone<ActorRecord> first, OrNone<ActorRecord> second, OrNone<ActorRecord> third);

/// Adds a volume to the named room.
void script_room_volume_add(Ptr<VolumeDef> volume, Ptr<RoomRecord> room);

/// Waits until a door between two named rooms is open.
bool script_door_wait_open(Ptr<RoomRecord> first, Ptr<RoomRecord> second);

/// Enables or disables all room volumes of a name.
void script_room_volume_enable(Ptr<VolumeDef> volume, bool is_enabled);

}  // namespace title
