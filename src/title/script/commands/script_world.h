// Lets scripts change rooms, volumes, doors, the board puzzle and staged set pieces.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Stores the pending on or off request of a switchable room item.
inline constexpr Original<void(Ptr<char> item, s32 value), ScriptCommand> script_scenery_switch_request{0x0004BF90};

/// Adds a volume as a static box to the navigation grid named by the first one.
inline constexpr Original<void(Ptr<NavGrid> grid, Ptr<VolumeDef> box), ScriptCommand> script_nav_grid_add_box{
    0x0004C1F0};

/// Stores the named object as the special object of the current room.
inline constexpr Original<void(Ptr<char> object_name), ScriptCommand> script_room_set_object{0x0004C710};

/// Switches the objects of four levels to their first configuration.
inline constexpr Original<void(), ScriptCommand> script_level_variant_apply{0x0004C760};

/// Registers the fixed set of model parts of the level.
inline constexpr Original<void(), ScriptCommand> script_named_parts_register{0x0004C7A0};

/// Takes the fixed set of model parts out again.
inline constexpr Original<void(), ScriptCommand> script_named_parts_unregister{0x0004C7B0};

/// Resets the board puzzle for a new game.
inline constexpr Original<void(), ScriptCommand> script_board_reset{0x0004C7C0};

/// Lays out the pieces of the board puzzle.
inline constexpr Original<void(), ScriptCommand> script_board_lay_out{0x0004C7D0};

/// Hangs an object under the named room and remembers where it came from.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<char> room_name), ScriptCommand> script_object_lend_to_room{
    0x0004C8A0};

/// Stores the shown byte of an object.
inline constexpr Original<void(Ptr<NamedObject> object, s32 value), ScriptCommand> script_object_set_shown{0x0004C8C0};

/// Lets an object be chosen as focus target (non-zero) or excludes it.
inline constexpr Original<void(Ptr<NamedObject> object, bool is_focusable), ScriptCommand> script_object_set_focusable{
    0x0004C8E0};

/// Marks one square of the board puzzle, or none.
inline constexpr Original<void(f32 x, f32 y, f32 kind), ScriptCommand> script_board_mark_square{0x0004CA60};

/// Seats the hero at the board puzzle.
inline constexpr Original<void(), ScriptCommand> script_board_seat_hero{0x0004CAD0};

/// Adds an object to the zone-effect table.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_zone_effects_add{0x0004CC50};

/// Removes an object from the zone-effect table.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_zone_effects_remove{0x0004CC70};

/// Fades the sounds of an object's parts out over a time.
inline constexpr Original<void(Ptr<NamedObject> object, f32 seconds), ScriptCommand> script_sound_fade_start{
    0x0004CC90};

/// Hangs an object under the named room and files it in that room's lists.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<RoomRecord> room), ScriptCommand>
    script_object_file_under_room{0x0004CE40};

/// Hides the second parts of the one object with six reacting slots.
inline constexpr Original<void(), ScriptCommand> script_slot_object_show{0x0004CF00};

/// Starts the animation of an object whose sounds are timed by it.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_timed_sounds_start{0x0004CF10};

/// Starts the level set piece and waits for its end.
inline constexpr Original<bool(), ScriptCommand> script_set_piece_wait{0x0004D000};

/// Starts the sequence with three borrowed objects and waits for its end.
inline constexpr Original<bool(Ptr<NamedObject> first, Ptr<NamedObject> second, Ptr<NamedObject> third), ScriptCommand>
    script_borrowed_objects_run{0x0004D090};

/// Adds a volume to the named room.
inline constexpr Original<void(Ptr<VolumeDef> volume, Ptr<RoomRecord> room), ScriptCommand> script_room_volume_add{
    0x0004D590};

/// Waits until a door between two named rooms is open.
inline constexpr Original<bool(Ptr<RoomRecord> first, Ptr<RoomRecord> second), ScriptCommand> script_door_wait_open{
    0x0004D5C0};

/// Enables or disables all room volumes of a name.
inline constexpr Original<void(Ptr<VolumeDef> volume, bool is_enabled), ScriptCommand> script_room_volume_enable{
    0x0004D690};

}  // namespace title
