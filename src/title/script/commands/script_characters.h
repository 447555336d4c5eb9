// Lets scripts steer the actions, paths and switches of characters and creatures.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Starts the scripted sequence of the one object with six reacting slots.
inline constexpr Original<void(), ScriptCommand> script_slot_object_reset{0x00049AF0};

/// Starts the first patrol action (176) of a character that has a controller.
inline constexpr Original<void(Ptr<NamedObject> character), ScriptCommand> script_patrol_start{0x00049C90};

/// Copies four floats into the patrol facing of the character's action record.
inline constexpr Original<void(Ptr<NamedObject> character, const Vec4& facing), ScriptCommand> script_patrol_set_facing{
    0x00049CB0};

/// Makes one arrival step of patrol action 176 when the character has a target.
inline constexpr Original<void(Ptr<NamedObject> character), ScriptCommand> script_patrol_check_arrival{0x00049D10};

/// Stores the hero's position as the point that alerted patrols walk to.
inline constexpr Original<void(), ScriptCommand> script_patrol_alert_at_hero{0x00049D40};

/// Starts a timed move of an object between its path's two points at the given speed.
inline constexpr Original<void(Ptr<NamedObject> object, f32 speed), ScriptCommand> script_timed_move_start{0x00049E40};

/// Starts the second patrol action (193) of a character that has a controller.
inline constexpr Original<void(Ptr<NamedObject> character), ScriptCommand> script_chase_start{0x00049E60};

/// Makes one arrival step of patrol action 193.
inline constexpr Original<void(Ptr<NamedObject> character), ScriptCommand> script_chase_check_arrival{0x00049E80};

/// Starts an object that carries an attached sound.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_sounding_object_start{0x00049EF0};

/// Sets the path position at which a walking character stops.
inline constexpr Original<void(Ptr<NamedObject> character, f32 position), ScriptCommand> script_character_set_path_stop{
    0x00049F10};

/// Places a character at a path point and turns it to the hero.
inline constexpr Original<void(Ptr<NamedObject> character, f32 point), ScriptCommand>
    script_character_place_facing_hero{0x00049F30};

/// Places a character at a path point with its present heading.
inline constexpr Original<void(Ptr<NamedObject> character, f32 point), ScriptCommand> script_character_place_on_path{
    0x00049F70};

/// Keeps a character from walking on (non-zero) or lets it go.
inline constexpr Original<void(Ptr<NamedObject> character, bool is_held), ScriptCommand> script_character_hold{
    0x00049FB0};

/// Puts the movers of the one level that has them back to their start.
inline constexpr Original<void(), ScriptCommand> script_movers_reset{0x00049FF0};

/// Lets a character play its idle animations at pauses, or forbids it.
inline constexpr Original<void(Ptr<NamedObject> character, f32 is_allowed), ScriptCommand>
    script_character_allow_idling{0x0004A000};

/// Makes a character run (non-zero) or walk.
inline constexpr Original<void(Ptr<NamedObject> character, f32 is_running), ScriptCommand> script_character_set_running{
    0x0004A020};

/// Gives a creature the reaction chosen by the value.
inline constexpr Original<void(Ptr<NamedObject> creature, f32 value), ScriptCommand> script_creature_react{0x0004A040};

/// Lets a creature in AI state 23 play its fixed animation and go on to state 25.
inline constexpr Original<void(Ptr<NamedObject> creature), ScriptCommand> script_creature_release{0x0004A060};

/// Gives a waiting character its go signal.
inline constexpr Original<void(Ptr<NamedObject> character), ScriptCommand> script_character_go{0x0004A080};

/// Lets a stopped character walk on as if the hero stood beside it.
inline constexpr Original<void(Ptr<NamedObject> character), ScriptCommand> script_character_walk_on{0x0004A0A0};

/// Stores 0 or 1 in byte state_path of the object.
inline constexpr Original<void(Ptr<NamedObject> object, bool flag), ScriptCommand> script_object_set_flag_228{
    0x0004A0C0};

/// Appends an object to a character's list of candidate objects.
inline constexpr Original<void(Ptr<NamedObject> character, Ptr<NamedObject> candidate), ScriptCommand>
    script_character_add_candidate{0x0004A500};

/// Sets the state of a staged encounter object to 16.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_encounter_set_state_16{0x0004A640};

/// Stores the second object as the first one's linked object.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<NamedObject> partner), ScriptCommand>
    script_encounter_set_partner{0x0004A660};

/// Sets the start values in the object's controller and attaches the object's sound.
inline constexpr Original<void(Ptr<NamedObject> object)> sounding_object_start{0x0009F8B0};

}  // namespace title
