// Lets scripts put characters, creatures and objects into a numbered behaviour with its targets.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

// Each one puts an actor into the behaviour state of its number. What the state works with is written into the actor's
// record before. State 43 also gets the place of an object to stand at, with the direction to face or without. Who
// has a grid can do without a path.

void script_behaviour_state_0(Ptr<NamedObject> object);
void script_behaviour_state_5(Ptr<ActorRecord> actor);
void script_behaviour_state_6(Ptr<ActorRecord> actor);
void script_behaviour_state_7(Ptr<ActorRecord> actor, Ptr<CurvePath> path);
// The grid may be none here. It is stored either way and replaces what an earlier command put into
// the same word.
void script_behaviour_state_8(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 speed);
void script_behaviour_state_9(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 speed);
// The path comes before the grid here, while states 34, 35, 38 and 56 take the grid first.
void script_behaviour_state_10(Ptr<ActorRecord> actor, OrNone<CurvePath> path, OrNone<NavGrid> grid, f32 speed);
void script_behaviour_state_11(Ptr<ActorRecord> actor, OrNone<CurvePath> path, OrNone<NavGrid> grid, f32 speed);
void script_behaviour_state_12(Ptr<ActorRecord> actor, OrNone<NavGrid> grid);
void script_behaviour_state_13(Ptr<ActorRecord> actor, OrNone<NavGrid> grid);
void script_behaviour_state_14(Ptr<ActorRecord> actor, Ptr<CurvePath> path);
// The count is stored as an integer, byte for byte, so its type cannot become f32 without a change
// to what reads the record.
void script_behaviour_state_18(Ptr<ActorRecord> actor, Ptr<CurvePath> path, f32 value, s32 count);
void script_behaviour_state_25(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 speed);
void script_behaviour_state_27(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value);
void script_behaviour_state_28(Ptr<ActorRecord> actor);
void script_behaviour_state_29(Ptr<ActorRecord> actor);
void script_behaviour_state_30(Ptr<ActorRecord> actor);
void script_behaviour_state_31(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value);
void script_behaviour_state_32(Ptr<ActorRecord> actor, Ptr<CurvePath> path);
void script_behaviour_state_34(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<CurvePath> path);
void script_behaviour_state_35(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<CurvePath> path);
// The grid, the number and the flag go to the words that states 10 and 11 use for path, grid and
// speed.
void script_behaviour_state_36(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value, bool flag);
void script_behaviour_state_38(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<CurvePath> path);
void script_behaviour_state_39(Ptr<ActorRecord> actor, Ptr<CurvePath> path);
// The integer shares its word with the flag of states 47 and 52 and with the grid of state 54.
void script_behaviour_state_40(Ptr<ActorRecord> actor, s32 value);
void script_behaviour_state_41(Ptr<ActorRecord> actor);
void script_behaviour_state_42(Ptr<ActorRecord> actor, Ptr<CurvePath> path);
// Writes a spot and a direction. When the place is none or has no frame, both come from a default
// matrix, so earlier ones do not survive.
void script_behaviour_state_43_facing(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value,
                                      OrNone<NamedObject> target, OrNone<NamedObject> place);
// Writes a position only if the place has a frame, and no direction; in both variants a target of
// none keeps the earlier target.
void script_behaviour_state_43_position(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value,
                                        OrNone<NamedObject> target, OrNone<NamedObject> place);
void script_behaviour_state_44(Ptr<ActorRecord> actor);
void script_behaviour_state_46(Ptr<ActorRecord> actor);
void script_behaviour_state_47(Ptr<ActorRecord> actor, bool flag);
void script_behaviour_state_48(Ptr<ActorRecord> actor);
void script_behaviour_state_50(Ptr<ActorRecord> actor);
void script_behaviour_state_51(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value);
void script_behaviour_state_52(Ptr<ActorRecord> actor, bool flag);
void script_behaviour_state_53(Ptr<ActorRecord> actor);
void script_behaviour_state_54(Ptr<ActorRecord> actor, OrNone<NavGrid> grid);
void script_behaviour_state_56(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<CurvePath> path);
void script_behaviour_state_58(Ptr<ActorRecord> actor, Ptr<CurvePath> path);
void script_behaviour_state_59(Ptr<ActorRecord> actor, Ptr<CurvePath> path);
// Either object may be none and still overwrites its word, whereas state 43 skips a target of
// none.
void script_behaviour_state_60(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<NamedObject> first,
                               OrNone<NamedObject> second);
void script_behaviour_state_61(Ptr<ActorRecord> actor);
// Takes a NamedObject like state 0, since no actor fields are written for these two.
void script_behaviour_state_63(Ptr<NamedObject> object);
// Needs the script context for the report that it makes when the actor is the hero; in that case
// the state does not change.
void script_behaviour_state_64(ScriptContext& script, Ptr<ActorRecord> actor, OrNone<NamedObject> controller,
                               f32 value);
void script_behaviour_state_65(Ptr<ActorRecord> actor, Ptr<CurvePath> path);
// More than state 65 with one extra argument: the path is stored in another word.
void script_behaviour_state_66(Ptr<ActorRecord> actor, Ptr<CurvePath> path, f32 value);

}  // namespace title
