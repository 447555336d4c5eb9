// The states read what they are given from words of the actor's record that each of them uses in its own way.
#include "title/script/commands/script_behaviour.h"

#include <cstring>

#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/scene/scene_frame.h"
#include "title/script/script_context.h"
#include "title/system/game_state.h"

namespace title {

/// Writes each value to its field and begins the state.
template <auto... fields, class... Values>
static void begin(s32 state, Ptr<ActorRecord> actor, const Values&... values) {
    (std::memcpy(&((*actor).*fields), &values, sizeof(values)), ...);
    // The fold copies the values first, in the order of the fields, so the state finds its input
    // in place. Bytes are copied without conversion, and the size of the value, not of the field,
    // decides how many: an f32 can lie in a word declared as a pointer, and a bool fills just its
    // own size. Fields and values must be equal in number, or the expansion does not compile.
    behaviour_state_set(actor, Behaviour(state));
}

/// Two states are also those of things that are no actors.
static void begin(s32 state, Ptr<NamedObject> object) {
    // The cast changes just the type of the pointer. An object that is no actor need not have the
    // actor's fields, so this overload takes no values to write.
    behaviour_state_set(object.as<ActorRecord>(), Behaviour(state));
}

SCRIPT_COMMAND(sub_0004C740, script_behaviour_state_0);
void script_behaviour_state_0(Ptr<NamedObject> object) {
    begin(0, object);
}

SCRIPT_COMMAND(sub_00049740, script_behaviour_state_5);
// Without fields the fold is empty, and setting the state is all that is done here; the command
// does not clear what earlier ones left in the shared words.
void script_behaviour_state_5(Ptr<ActorRecord> actor) {
    begin(5, actor);
}

SCRIPT_COMMAND(sub_00049760, script_behaviour_state_6);
void script_behaviour_state_6(Ptr<ActorRecord> actor) {
    begin(6, actor);
}

SCRIPT_COMMAND(sub_00049780, script_behaviour_state_7);
// The path goes into walk_path, the same word that states 27, 31, 36 and 51 fill with a grid; its
// meaning depends on the state that is set.
void script_behaviour_state_7(Ptr<ActorRecord> actor, Ptr<CurvePath> path) {
    begin<&ActorRecord::walk_path>(7, actor, path);
}

SCRIPT_COMMAND(sub_00049810, script_behaviour_state_8);
void script_behaviour_state_8(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 speed) {
    begin<&ActorRecord::walk_grid, &ActorRecord::walk_value>(8, actor, grid, speed);
}

SCRIPT_COMMAND(sub_00049890, script_behaviour_state_9);
void script_behaviour_state_9(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 speed) {
    begin<&ActorRecord::walk_grid, &ActorRecord::walk_value>(9, actor, grid, speed);
}

SCRIPT_COMMAND(sub_000498D0, script_behaviour_state_10);
// Path and grid each have a word of their own here, with the speed in the third. Either of the two
// may be none.
void script_behaviour_state_10(Ptr<ActorRecord> actor, OrNone<CurvePath> path, OrNone<NavGrid> grid, f32 speed) {
    begin<&ActorRecord::walk_path, &ActorRecord::walk_grid, &ActorRecord::walk_value>(10, actor, path, grid, speed);
}

SCRIPT_COMMAND(sub_00049910, script_behaviour_state_11);
void script_behaviour_state_11(Ptr<ActorRecord> actor, OrNone<CurvePath> path, OrNone<NavGrid> grid, f32 speed) {
    begin<&ActorRecord::walk_path, &ActorRecord::walk_grid, &ActorRecord::walk_value>(11, actor, path, grid, speed);
}

SCRIPT_COMMAND(sub_00049950, script_behaviour_state_12);
void script_behaviour_state_12(Ptr<ActorRecord> actor, OrNone<NavGrid> grid) {
    begin<&ActorRecord::walk_grid>(12, actor, grid);
}

SCRIPT_COMMAND(sub_00049980, script_behaviour_state_13);
void script_behaviour_state_13(Ptr<ActorRecord> actor, OrNone<NavGrid> grid) {
    begin<&ActorRecord::walk_grid>(13, actor, grid);
}

SCRIPT_COMMAND(sub_000499B0, script_behaviour_state_14);
void script_behaviour_state_14(Ptr<ActorRecord> actor, Ptr<CurvePath> path) {
    begin<&ActorRecord::walk_path>(14, actor, path);
}

SCRIPT_COMMAND(sub_0004A710, script_behaviour_state_18);
// The field names do not describe the contents here: the path lies in walk_grid, the value in
// walk_path and the count in walk_value. With 2.5 and 3, walk_path holds the bits 0x40200000 and
// walk_value the integer 3, not 3.0.
void script_behaviour_state_18(Ptr<ActorRecord> actor, Ptr<CurvePath> path, f32 value, s32 count) {
    begin<&ActorRecord::walk_grid, &ActorRecord::walk_path, &ActorRecord::walk_value>(18, actor, path, value, count);
}

SCRIPT_COMMAND(sub_00049850, script_behaviour_state_25);
void script_behaviour_state_25(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 speed) {
    begin<&ActorRecord::walk_grid, &ActorRecord::walk_value>(25, actor, grid, speed);
}

SCRIPT_COMMAND(sub_0004AA60, script_behaviour_state_27);
// Shifted by one word against states 8 and 9: the grid lies in walk_path and the number in
// walk_grid. A reader of the record has to know the state before it reads either.
void script_behaviour_state_27(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value) {
    begin<&ActorRecord::walk_path, &ActorRecord::walk_grid>(27, actor, grid, value);
}

SCRIPT_COMMAND(sub_0004AAA0, script_behaviour_state_28);
void script_behaviour_state_28(Ptr<ActorRecord> actor) {
    begin(28, actor);
}

SCRIPT_COMMAND(sub_0004AAC0, script_behaviour_state_29);
void script_behaviour_state_29(Ptr<ActorRecord> actor) {
    begin(29, actor);
}

SCRIPT_COMMAND(sub_0004AAE0, script_behaviour_state_30);
void script_behaviour_state_30(Ptr<ActorRecord> actor) {
    begin(30, actor);
}

SCRIPT_COMMAND(sub_000499F0, script_behaviour_state_31);
void script_behaviour_state_31(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value) {
    begin<&ActorRecord::walk_path, &ActorRecord::walk_grid>(31, actor, grid, value);
}

SCRIPT_COMMAND(sub_000497E0, script_behaviour_state_32);
void script_behaviour_state_32(Ptr<ActorRecord> actor, Ptr<CurvePath> path) {
    begin<&ActorRecord::walk_path>(32, actor, path);
}

SCRIPT_COMMAND(sub_00049DA0, script_behaviour_state_34);
// States 34, 35, 38 and 56 share this layout, with the grid in state_grid and the path in
// state_path, and their commands write none of the walk words.
void script_behaviour_state_34(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<CurvePath> path) {
    begin<&ActorRecord::state_grid, &ActorRecord::state_path>(34, actor, grid, path);
}

SCRIPT_COMMAND(sub_00049BA0, script_behaviour_state_35);
void script_behaviour_state_35(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<CurvePath> path) {
    begin<&ActorRecord::state_grid, &ActorRecord::state_path>(35, actor, grid, path);
}

SCRIPT_COMMAND(sub_00049B40, script_behaviour_state_36);
// Three walk words are filled out of step with their names: walk_path takes the grid, walk_grid
// the number and walk_value the flag. The flag covers only sizeof(bool) bytes, and the command
// leaves the rest of walk_value alone.
void script_behaviour_state_36(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value, bool flag) {
    begin<&ActorRecord::walk_path, &ActorRecord::walk_grid, &ActorRecord::walk_value>(36, actor, grid, value, flag);
}

SCRIPT_COMMAND(sub_00049C50, script_behaviour_state_38);
void script_behaviour_state_38(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<CurvePath> path) {
    begin<&ActorRecord::state_grid, &ActorRecord::state_path>(38, actor, grid, path);
}

SCRIPT_COMMAND(sub_00049C20, script_behaviour_state_39);
// A path lies in state_grid here, as in states 58 and 59, whereas state 65 has it in state_path.
void script_behaviour_state_39(Ptr<ActorRecord> actor, Ptr<CurvePath> path) {
    begin<&ActorRecord::state_grid>(39, actor, path);
}

SCRIPT_COMMAND(sub_00049EA0, script_behaviour_state_40);
void script_behaviour_state_40(Ptr<ActorRecord> actor, s32 value) {
    begin<&ActorRecord::state_grid>(40, actor, value);
}

SCRIPT_COMMAND(sub_00049ED0, script_behaviour_state_41);
void script_behaviour_state_41(Ptr<ActorRecord> actor) {
    begin(41, actor);
}

SCRIPT_COMMAND(sub_000497B0, script_behaviour_state_42);
void script_behaviour_state_42(Ptr<ActorRecord> actor, Ptr<CurvePath> path) {
    begin<&ActorRecord::walk_path>(42, actor, path);
}

SCRIPT_COMMAND(sub_0004A520, script_behaviour_state_44);
void script_behaviour_state_44(Ptr<ActorRecord> actor) {
    begin(44, actor);
}

SCRIPT_COMMAND(sub_0004A540, script_behaviour_state_46);
void script_behaviour_state_46(Ptr<ActorRecord> actor) {
    begin(46, actor);
}

SCRIPT_COMMAND(sub_0004A580, script_behaviour_state_47);
// Writes the flag's own bytes at the start of state_grid and nothing behind them, as state 52
// does.
void script_behaviour_state_47(Ptr<ActorRecord> actor, bool flag) {
    begin<&ActorRecord::state_grid>(47, actor, flag);
}

SCRIPT_COMMAND(sub_0004A5D0, script_behaviour_state_48);
void script_behaviour_state_48(Ptr<ActorRecord> actor) {
    begin(48, actor);
}

SCRIPT_COMMAND(sub_0004A560, script_behaviour_state_50);
void script_behaviour_state_50(Ptr<ActorRecord> actor) {
    begin(50, actor);
}

SCRIPT_COMMAND(sub_00049A50, script_behaviour_state_51);
void script_behaviour_state_51(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value) {
    begin<&ActorRecord::walk_path, &ActorRecord::walk_grid>(51, actor, grid, value);
}

SCRIPT_COMMAND(sub_0004A5F0, script_behaviour_state_52);
void script_behaviour_state_52(Ptr<ActorRecord> actor, bool flag) {
    begin<&ActorRecord::state_grid>(52, actor, flag);
}

SCRIPT_COMMAND(sub_0004A680, script_behaviour_state_53);
void script_behaviour_state_53(Ptr<ActorRecord> actor) {
    begin(53, actor);
}

SCRIPT_COMMAND(sub_0004A0F0, script_behaviour_state_54);
void script_behaviour_state_54(Ptr<ActorRecord> actor, OrNone<NavGrid> grid) {
    begin<&ActorRecord::state_grid>(54, actor, grid);
}

SCRIPT_COMMAND(sub_00049BE0, script_behaviour_state_56);
void script_behaviour_state_56(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<CurvePath> path) {
    begin<&ActorRecord::state_grid, &ActorRecord::state_path>(56, actor, grid, path);
}

SCRIPT_COMMAND(sub_00049A90, script_behaviour_state_58);
void script_behaviour_state_58(Ptr<ActorRecord> actor, Ptr<CurvePath> path) {
    begin<&ActorRecord::state_grid>(58, actor, path);
}

SCRIPT_COMMAND(sub_00049AC0, script_behaviour_state_59);
void script_behaviour_state_59(Ptr<ActorRecord> actor, Ptr<CurvePath> path) {
    begin<&ActorRecord::state_grid>(59, actor, path);
}

SCRIPT_COMMAND(sub_00049B00, script_behaviour_state_60);
// The three words follow the order of the arguments: the grid in state_grid, the first object in
// state_path, the second in state_target. State 43 uses state_target for an object too.
void script_behaviour_state_60(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, OrNone<NamedObject> first,
                               OrNone<NamedObject> second) {
    begin<&ActorRecord::state_grid, &ActorRecord::state_path, &ActorRecord::state_target>(60, actor, grid, first,
                                                                                          second);
}

SCRIPT_COMMAND(sub_00049A30, script_behaviour_state_61);
void script_behaviour_state_61(Ptr<ActorRecord> actor) {
    begin(61, actor);
}

SCRIPT_COMMAND(sub_0004D570, script_behaviour_state_63);
void script_behaviour_state_63(Ptr<NamedObject> object) {
    begin(63, object);
}

SCRIPT_COMMAND(sub_0004CB80, script_behaviour_state_64);
void script_behaviour_state_64(ScriptContext& script, Ptr<ActorRecord> actor, OrNone<NamedObject> controller,
                               f32 value) {
    // Leaves before anything is written, so the hero keeps his present state and fields; the
    // script just gets the report.
    if (actor == *hero_actor) {
        return script_report(script, "passed over, since the hero needs a controller of his own");
    }
    behaviour_state_set(actor, Behaviour::none);  // what it does now ends with the record that it has for that
    // The fields are filled after the old state has ended, because that state may have used
    // state_grid for something else, as state 34 does for its grid. The number's bytes go into
    // state_grid.
    begin<&ActorRecord::controller, &ActorRecord::state_grid>(64, actor, controller, value);
}

SCRIPT_COMMAND(sub_00049DE0, script_behaviour_state_65);
void script_behaviour_state_65(Ptr<ActorRecord> actor, Ptr<CurvePath> path) {
    begin<&ActorRecord::state_path>(65, actor, path);
}

SCRIPT_COMMAND(sub_00049E10, script_behaviour_state_66);
// The path moves to state_grid when a number comes with it, and the number takes state_path, where
// state 65 keeps its path.
void script_behaviour_state_66(Ptr<ActorRecord> actor, Ptr<CurvePath> path, f32 value) {
    begin<&ActorRecord::state_grid, &ActorRecord::state_path>(66, actor, path, value);
}

/// State 43 has two commands: both give it a grid, a number and whom it is about.
static void begin_state_43(Ptr<ActorRecord> actor, Ptr<NavGrid> grid, f32 value, Ptr<NamedObject> target) {
    // A missing target does not clear the field: the one from an earlier command stays.
    if (target) {
        actor->state_target = target;
    }
    // The grid goes into state_path and the number into state_grid, the reverse of what the names
    // suggest.
    begin<&ActorRecord::state_path, &ActorRecord::state_grid>(43, actor, grid, value);
}

SCRIPT_COMMAND(sub_0004A120, script_behaviour_state_43_facing);
void script_behaviour_state_43_facing(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value,
                                      OrNone<NamedObject> target, OrNone<NamedObject> place) {
    // Without a place or its frame, a default Mat4 stands in, so both fields below are written in
    // either case and do not keep old values. The copy is taken from worlds[0] directly, whereas
    // the position command asks scene_frame_world().
    const Mat4 world = place && place->frame ? place->frame->worlds[0] : Mat4{};
    actor->state_stand = world.translation();
    actor->state_facing = world.axis(2);
    begin_state_43(actor, grid, value, target);
}

SCRIPT_COMMAND(sub_0004A1D0, script_behaviour_state_43_position);
void script_behaviour_state_43_position(Ptr<ActorRecord> actor, OrNone<NavGrid> grid, f32 value,
                                        OrNone<NamedObject> target, OrNone<NamedObject> place) {
    // Unlike the facing command, this one leaves state_position as it was when there is no place
    // to read.
    if (place && place->frame) {
        actor->state_position = scene_frame_world(place->frame).translation();
    }
    begin_state_43(actor, grid, value, target);
}

}  // namespace title
