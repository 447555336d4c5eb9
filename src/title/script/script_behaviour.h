// Lets scripts put characters, creatures and objects into a numbered behaviour with its targets.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #43: puts the object in behaviour state 5.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_5{
    0x00049740};

/// Command #44: puts the object in behaviour state 6.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_6{
    0x00049760};

/// Command #45: stores a point list at +732, then puts the object in behaviour state 7.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_7{
    0x00049780};

/// Command #213: stores a point list at +732, then puts the object in behaviour state 42.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_42{
    0x000497B0};

/// Command #94: stores a point list at +732, then puts the object in behaviour state 32.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_32{
    0x000497E0};

/// Command #46: stores a navigation grid at +736 and a number at +740, then puts the object in behaviour state 8.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_8{
    0x00049810};

/// Command #87: stores a navigation grid at +736 and a number at +740, then puts the object in behaviour state 25.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_25{
    0x00049850};

/// Command #47: stores a navigation grid at +736 and a number at +740, then puts the object in behaviour state 9.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_9{
    0x00049890};

/// Command #48: stores a point list at +732, a navigation grid at +736 and a number at +740, then puts the object in
/// behaviour state 10.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_10{
    0x000498D0};

/// Command #49: stores a point list at +732, a navigation grid at +736 and a number at +740, then puts the object in
/// behaviour state 11.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_11{
    0x00049910};

/// Command #50: stores a navigation grid at +736, then puts the object in behaviour state 12.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_12{
    0x00049950};

/// Command #51: stores a navigation grid at +736, then puts the object in behaviour state 13.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_13{
    0x00049980};

/// Command #52: stores a point list at +732, then puts the object in behaviour state 14.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_14{
    0x000499B0};

/// Command #93: stores a navigation grid at +732 and a number at +736, then puts the object in behaviour state 31.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_31{
    0x000499F0};

/// Command #268: puts the object in behaviour state 61.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_61{
    0x00049A30};

/// Command #244: stores a navigation grid at +732 and a number at +736, then puts the object in behaviour state 51.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_51{
    0x00049A50};

/// Command #265: stores a point list at +224, then puts the object in behaviour state 58.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_58{
    0x00049A90};

/// Command #266: stores a point list at +224, then puts the object in behaviour state 59.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_59{
    0x00049AC0};

/// Command #263: stores a navigation grid at +224, an object at +228 and an object at +232, then puts the object in
/// behaviour state 60.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_60{
    0x00049B00};

/// Command #119: stores a navigation grid at +732, a number at +736 and a flag at +740, then puts the object in
/// behaviour state 36.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_36{
    0x00049B40};

/// Command #117: stores a navigation grid at +224 and a point list at +228, then puts the object in behaviour state 35.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_35{
    0x00049BA0};

/// Command #118: stores a navigation grid at +224 and a point list at +228, then puts the object in behaviour state 56.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_56{
    0x00049BE0};

/// Command #180: stores a point list at +224, then puts the object in behaviour state 39.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_39{
    0x00049C20};

/// Command #128: stores a navigation grid at +224 and a point list at +228, then puts the object in behaviour state 38.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_38{
    0x00049C50};

/// Command #114: stores a navigation grid at +224 and a point list at +228, then puts the object in behaviour state 34.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_34{
    0x00049DA0};

/// Command #332: stores a point list at +228, then puts the object in behaviour state 65.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_65{
    0x00049DE0};

/// Command #340: stores a point list at +224 and a number at +228, then puts the object in behaviour state 66.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_66{
    0x00049E10};

/// Command #135: stores a whole number at +224, then puts the object in behaviour state 40.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_40{
    0x00049EA0};

/// Command #191: puts the object in behaviour state 41.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_41{
    0x00049ED0};

/// Command #97: stores a navigation grid at +224, then puts the object in behaviour state 54.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_54{
    0x0004A0F0};

/// Command #99: stores the grid, a number, an object and the place and facing of another one, and puts the object in
/// behaviour state 43.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_behaviour_state_43_facing{0x0004A120};

/// Command #100: stores the grid, a number, an object and the place of another one, and puts the object in behaviour
/// state 43.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)>
    script_behaviour_state_43_position{0x0004A1D0};

/// Command #104: puts the object in behaviour state 44.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_44{
    0x0004A520};

/// Command #105: puts the object in behaviour state 46.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_46{
    0x0004A540};

/// Command #106: puts the object in behaviour state 50.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_50{
    0x0004A560};

/// Command #107: stores a flag at +224, then puts the object in behaviour state 47.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_47{
    0x0004A580};

/// Command #235: puts the object in behaviour state 48.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_48{
    0x0004A5D0};

/// Command #108: stores a flag at +224, then puts the object in behaviour state 52.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_52{
    0x0004A5F0};

/// Command #252: puts the object in behaviour state 53.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_53{
    0x0004A680};

/// Command #60: stores a point list at +736, a number at +732 and a whole number at +740, then puts the object in
/// behaviour state 18.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_18{
    0x0004A710};

/// Command #83: stores a navigation grid at +732 and a number at +736, then puts the object in behaviour state 27.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_27{
    0x0004AA60};

/// Command #89: puts the object in behaviour state 28.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_28{
    0x0004AAA0};

/// Command #90: puts the object in behaviour state 29.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_29{
    0x0004AAC0};

/// Command #91: puts the object in behaviour state 30.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_30{
    0x0004AAE0};

/// Command #270: puts the object in behaviour state 0.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_0{
    0x0004C740};

/// Command #309: stores an object at +220 and a number at +224, then puts the object in behaviour state 64.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_64{
    0x0004CB80};

/// Command #363: puts the object in behaviour state 63.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_behaviour_state_63{
    0x0004D570};

}  // namespace title
