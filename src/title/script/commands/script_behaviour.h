// Lets scripts put characters, creatures and objects into a numbered behaviour with its targets.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Puts the object in behaviour state 5.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_5{0x00049740};

/// Puts the object in behaviour state 6.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_6{0x00049760};

/// Stores a point list in walk_path, then puts the object in behaviour state 7.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path), ScriptCommand> script_behaviour_state_7{
    0x00049780};

/// Stores a point list in walk_path, then puts the object in behaviour state 42.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path), ScriptCommand> script_behaviour_state_42{
    0x000497B0};

/// Stores a point list in walk_path, then puts the object in behaviour state 32.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path), ScriptCommand> script_behaviour_state_32{
    0x000497E0};

/// Stores a navigation grid in walk_grid and a number in walk_argument_3, then puts the object in behaviour state 8.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 speed), ScriptCommand>
    script_behaviour_state_8{0x00049810};

/// Stores a navigation grid in walk_grid and a number in walk_argument_3, then puts the object in behaviour state 25.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 speed), ScriptCommand>
    script_behaviour_state_25{0x00049850};

/// Stores a navigation grid in walk_grid and a number in walk_argument_3, then puts the object in behaviour state 9.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 speed), ScriptCommand>
    script_behaviour_state_9{0x00049890};

/// Stores a point list in walk_path, a navigation grid in walk_grid and a number in walk_argument_3, then puts the
/// object in behaviour state 10.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path, OrNone<VolumeDef> grid, f32 speed),
                          ScriptCommand>
    script_behaviour_state_10{0x000498D0};

/// Stores a point list in walk_path, a navigation grid in walk_grid and a number in walk_argument_3, then puts the
/// object in behaviour state 11.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path, OrNone<VolumeDef> grid, f32 speed),
                          ScriptCommand>
    script_behaviour_state_11{0x00049910};

/// Stores a navigation grid in walk_grid, then puts the object in behaviour state 12.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid), ScriptCommand>
    script_behaviour_state_12{0x00049950};

/// Stores a navigation grid in walk_grid, then puts the object in behaviour state 13.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid), ScriptCommand>
    script_behaviour_state_13{0x00049980};

/// Stores a point list in walk_path, then puts the object in behaviour state 14.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path), ScriptCommand> script_behaviour_state_14{
    0x000499B0};

/// Stores a navigation grid in walk_path and a number in walk_grid, then puts the object in behaviour state 31.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 value), ScriptCommand>
    script_behaviour_state_31{0x000499F0};

/// Puts the object in behaviour state 61.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_61{0x00049A30};

/// Stores a navigation grid in walk_path and a number in walk_grid, then puts the object in behaviour state 51.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 value), ScriptCommand>
    script_behaviour_state_51{0x00049A50};

/// Stores a point list in state_grid, then puts the object in behaviour state 58.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path), ScriptCommand> script_behaviour_state_58{
    0x00049A90};

/// Stores a point list in state_grid, then puts the object in behaviour state 59.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path), ScriptCommand> script_behaviour_state_59{
    0x00049AC0};

/// Stores a navigation grid in state_grid, an object in state_path and an object in state_target, then puts the object
/// in behaviour state 60.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, OrNone<NamedObject> first,
                               OrNone<NamedObject> second),
                          ScriptCommand>
    script_behaviour_state_60{0x00049B00};

/// Stores a navigation grid in walk_path, a number in walk_grid and a flag in walk_argument_3, then puts the object in
/// behaviour state 36.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 value, bool flag), ScriptCommand>
    script_behaviour_state_36{0x00049B40};

/// Stores a navigation grid in state_grid and a point list in state_path, then puts the object in behaviour state 35.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, Ptr<TypePath> path), ScriptCommand>
    script_behaviour_state_35{0x00049BA0};

/// Stores a navigation grid in state_grid and a point list in state_path, then puts the object in behaviour state 56.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, Ptr<TypePath> path), ScriptCommand>
    script_behaviour_state_56{0x00049BE0};

/// Stores a point list in state_grid, then puts the object in behaviour state 39.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path), ScriptCommand> script_behaviour_state_39{
    0x00049C20};

/// Stores a navigation grid in state_grid and a point list in state_path, then puts the object in behaviour state 38.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, Ptr<TypePath> path), ScriptCommand>
    script_behaviour_state_38{0x00049C50};

/// Stores a navigation grid in state_grid and a point list in state_path, then puts the object in behaviour state 34.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, Ptr<TypePath> path), ScriptCommand>
    script_behaviour_state_34{0x00049DA0};

/// Stores a point list in state_path, then puts the object in behaviour state 65.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path), ScriptCommand> script_behaviour_state_65{
    0x00049DE0};

/// Stores a point list in state_grid and a number in state_path, then puts the object in behaviour state 66.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path, f32 value), ScriptCommand>
    script_behaviour_state_66{0x00049E10};

/// Stores a whole number in state_grid, then puts the object in behaviour state 40.
inline constexpr Original<void(Ptr<NamedObject> object, s32 value), ScriptCommand> script_behaviour_state_40{
    0x00049EA0};

/// Puts the object in behaviour state 41.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_41{0x00049ED0};

/// Stores a navigation grid in state_grid, then puts the object in behaviour state 54.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid), ScriptCommand>
    script_behaviour_state_54{0x0004A0F0};

/// Stores the grid, a number, an object and the place and facing of another one, and puts the object in behaviour
/// state 43.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 value, OrNone<NamedObject> target,
                               OrNone<NamedObject> place),
                          ScriptCommand>
    script_behaviour_state_43_facing{0x0004A120};

/// Stores the grid, a number, an object and the place of another one, and puts the object in behaviour state 43.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 value, OrNone<NamedObject> target,
                               OrNone<NamedObject> place),
                          ScriptCommand>
    script_behaviour_state_43_position{0x0004A1D0};

/// Puts the object in behaviour state 44.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_44{0x0004A520};

/// Puts the object in behaviour state 46.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_46{0x0004A540};

/// Puts the object in behaviour state 50.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_50{0x0004A560};

/// Stores a flag in state_grid, then puts the object in behaviour state 47.
inline constexpr Original<void(Ptr<NamedObject> object, bool flag), ScriptCommand> script_behaviour_state_47{
    0x0004A580};

/// Puts the object in behaviour state 48.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_48{0x0004A5D0};

/// Stores a flag in state_grid, then puts the object in behaviour state 52.
inline constexpr Original<void(Ptr<NamedObject> object, bool flag), ScriptCommand> script_behaviour_state_52{
    0x0004A5F0};

/// Puts the object in behaviour state 53.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_53{0x0004A680};

/// Stores a point list in walk_grid, a number in walk_path and a whole number in walk_argument_3, then puts the object
/// in behaviour state 18.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<TypePath> path, f32 value, s32 count), ScriptCommand>
    script_behaviour_state_18{0x0004A710};

/// Stores a navigation grid in walk_path and a number in walk_grid, then puts the object in behaviour state 27.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<VolumeDef> grid, f32 value), ScriptCommand>
    script_behaviour_state_27{0x0004AA60};

/// Puts the object in behaviour state 28.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_28{0x0004AAA0};

/// Puts the object in behaviour state 29.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_29{0x0004AAC0};

/// Puts the object in behaviour state 30.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_30{0x0004AAE0};

/// Puts the object in behaviour state 0.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_0{0x0004C740};

/// Stores an object in controller and a number in state_grid, then puts the object in behaviour state 64.
inline constexpr Original<void(Ptr<NamedObject> object, OrNone<NamedObject> controller, f32 value), ScriptCommand>
    script_behaviour_state_64{0x0004CB80};

/// Puts the object in behaviour state 63.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_behaviour_state_63{0x0004D570};

}  // namespace title
