// Lets scripts change rooms, volumes, doors, the board puzzle and staged set pieces.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #215: stores the pending on or off request of a switchable room item.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_scenery_switch_request{0x0004BF90};

/// Command #228: adds a volume as a static box to the navigation grid named by the first one.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_nav_grid_add_box{
    0x0004C1F0};

/// Command #234: stores the named object as the special object of the current room.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_room_set_object{
    0x0004C710};

/// Command #273: switches the objects of four levels to their first configuration.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_level_variant_apply{
    0x0004C760};

/// Command #276: registers the fixed set of model parts of the level.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_named_parts_register{
    0x0004C7A0};

/// Command #277: takes the fixed set of model parts out again.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_named_parts_unregister{0x0004C7B0};

/// Command #279: resets the board puzzle for a new game.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_board_reset{
    0x0004C7C0};

/// Command #280: lays out the pieces of the board puzzle.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_board_lay_out{
    0x0004C7D0};

/// Command #285: hangs an object under the named room and remembers where it came from.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_object_lend_to_room{
    0x0004C8A0};

/// Command #287: stores the shown byte of an object.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_object_set_shown{
    0x0004C8C0};

/// Command #289: lets an object be chosen as focus target (non-zero) or excludes it.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_object_set_focusable{
    0x0004C8E0};

/// Command #299: marks one square of the board puzzle, or none.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_board_mark_square{
    0x0004CA60};

/// Command #300: seats the hero at the board puzzle.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_board_seat_hero{
    0x0004CAD0};

/// Command #316: adds an object to the zone-effect table.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_zone_effects_add{
    0x0004CC50};

/// Command #317: removes an object from the zone-effect table.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_zone_effects_remove{
    0x0004CC70};

/// Command #319: fades the sounds of an object's parts out over a time.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_sound_fade_start{
    0x0004CC90};

/// Command #331: hangs an object under the named room and files it in that room's lists.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_object_file_under_room{0x0004CE40};

/// Command #336: hides the second parts of the one object with six reacting slots.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_slot_object_show{
    0x0004CF00};

/// Command #337: starts the animation of an object whose sounds are timed by it.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_timed_sounds_start{
    0x0004CF10};

/// Command #342: starts the level set piece and waits for its end.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_set_piece_wait{
    0x0004D000};

/// Command #346: starts the sequence with three borrowed objects and waits for its end.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_borrowed_objects_run{
    0x0004D090};

/// Command #365: adds a volume to the named room.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_room_volume_add{
    0x0004D590};

/// Command #367: waits (returns 0) until a door between two named rooms is open.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_door_wait_open{
    0x0004D5C0};

/// Command #369: enables or disables all room volumes of a name.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_room_volume_enable{
    0x0004D690};

}  // namespace title
