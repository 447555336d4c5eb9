// Level scripts: small ones, run by the script machine on a level of two objects.
#include "title/script/script_command.h"

#include "support/script_level_test.h"
#include "title/actors/actor_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/script/commands/script_command_bindings.h"
#include "title/script/commands/script_effects.h"
#include "title/script/commands/script_flow.h"
#include "title/script/commands/script_hero.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

using namespace title;

namespace {

std::string told;  // what the scripts have told the test

void tell(f32 number, Ptr<char> text) {
    told += std::to_string(static_cast<int>(number)) + text.get() + " ";
}
SCRIPT_COMMAND(sub_001ECA00, tell);

void tell_object(Ptr<NamedObject> object, OrNone<TypePath> path) {
    told += std::string(object->name.get()) + (path ? "+path " : " ");
}
SCRIPT_COMMAND(sub_001ECA10, tell_object);

// Answers true once the wait is over. With a count of 2 the wait time goes 1, 2, 3 and passes on
// the third call, two frames after the first; with 0 the script goes on at once.
bool wait_frames(ScriptContext& script, f32 count) {
    return ++script.wait_time > count;
}
SCRIPT_COMMAND(sub_001ECA20, wait_frames);

void end_level() {
    end_script_level();
}
SCRIPT_COMMAND(sub_001ECA30, end_level);

void tell_command(Ptr<EffectObject>, EffectCommand, f32 value) {
    told += std::to_string(static_cast<int>(value)) + " ";
}
GUEST_FUNCTION(sub_001EE160, tell_command);

// Gives the scripts a few commands that write into told. They are described before the base class
// sets up and bound to functions after it, since script_command_bind looks a command up by name
// and answers -1 where there is none. Case does not count in that search, so TELL reaches Tell.
class ScriptTest : public ScriptLevelTest {
  protected:
    void SetUp() override {
        define("Tell", {"number", "text"});
        define("TellObject", {"OBJECT", "path"});
        define("WaitFrames", {"number"});
        define("EndLevel", {});
        // Described but not bound to a function: the machine passes over such an instruction
        // without logging it.
        define("NothingBound", {"number"});
        ScriptLevelTest::SetUp();
        script_command_bind(GuestText("TELL"), tell);
        script_command_bind(GuestText("TellObject"), tell_object);
        script_command_bind(GuestText("WaitFrames"), wait_frames);
        script_command_bind(GuestText("EndLevel"), end_level);
        told.clear();
    }

    /// What a script tells in each of some frames, with a bar between two.
    std::string run(const char* name, int frames = 1) {
        told.clear();
        EXPECT_TRUE(script_context_start_by_name(hall, GuestText(name)));
        for (int i = 0; i < frames; ++i) {
            // The bar goes in before the frame is run, so four frames give three bars, and two
            // bars in a row mean a frame that told nothing.
            told += i ? "| " : "";
            script_context_update_all();
        }
        return told;
    }
};

const Line tell_1{"Tell", "1", "\"a\""}, tell_2{"Tell", "2", "\"b\""}, tell_3{"Tell", "3", "\"c\""};
// A condition opens a block, :: begins its other branch and ;; closes it. An unquoted word such as
// n names a property, while a quoted one is a text.
const Line less{"?", "n", "\"<\"", "3"}, end{";;"}, or_else{"::"};

// Each script is run with n at 0 and then at 3. A block left open lasts to the end of the script.
// The unknown operator =< makes the condition false both times, and an unknown name counts as 0,
// so n == nowhere holds for 0 and fails for 3.
TEST_F(ScriptTest, RunsBlocks) {
    const struct {
        std::vector<Line> lines;
        const char *below_3, *from_3_on;
    } cases[] = {
        {{less, tell_1, end, tell_2}, "1a 2b ", "2b "},
        {{less, tell_1, or_else, tell_2, end, tell_3}, "1a 3c ", "2b 3c "},
        {{less, less, tell_1, or_else, tell_2, end, or_else, tell_3, end}, "1a ", "3c "},
        {{less, tell_1, or_else}, "1a ", ""},
        {{less, tell_1}, "1a ", ""},
        {{{"?", "n", "\"=<\"", "3"}, tell_1}, "", ""},
        {{{"?", "n", "\"==\"", "nowhere"}, tell_1}, "1a ", ""},
    };
    for (const auto& [lines, below_3, from_3_on] : cases) {
        // Drops the script of the case before, so that the one added next is the only Test on the
        // hall.
        hall->definition->script_count = 0;
        add_script("Test", lines);
        number(hall, "n") = 0;
        EXPECT_EQ(run("Test"), below_3);
        number(hall, "n") = 3;
        EXPECT_EQ(run("test"), from_3_on);
    }
}

// With m at 4 and the door's n at 7, the sums give 4 + 7 = 11, 4 - 7 = -3, 4 * 7 = 28 and 7 / 4 =
// 1.75. An unknown operator leaves the first operand as it is, and a property of an unknown object
// counts as 0, so both of those rows end at 4.
TEST_F(ScriptTest, CalculatesWithPropertiesOfObjects) {
    const struct {
        std::vector<Line> lines;
        f32 result;
    } cases[] = {
        {{{"=", "n", "-2.5"}}, -2.5f},
        {{{":=", "n", "m", "\"+\"", "Door.n"}}, 11},
        {{{":=", "n", "m", "\"-\"", "Door.n"}}, -3},
        {{{":=", "n", "m", "\"*\"", "Door.n"}}, 28},
        {{{":=", "n", "7", "\"/\"", "m"}}, 1.75f},
        {{{":=", "n", "m", "\",\"", "Door.n"}}, 4},
        {{{":=", "n", "m", "\"+\"", "nowhere.n"}}, 4},
        {{{":=", "nowhere", "m", "\"+\"", "1"}, {"=", "n", "nowhere"}}, 0},  // what is written there is lost
    };
    number(hall, "m") = 4;
    number(door, "n") = 7;
    for (const auto& [lines, result] : cases) {
        hall->definition->script_count = 0;
        add_script("Test", lines);
        run("Test");
        EXPECT_EQ(number(hall, "n"), result) << lines[0][1] << lines[0][2];
    }
}

// An empty operand, like a missing one, means the object that runs the script. The missing one is
// logged as well, yet its command still runs and tells the fourth name. Window fits nothing, so
// that instruction is passed over. The log counts instructions from 0 and arguments from 1.
TEST_F(ScriptTest, FindsObjectsByWhatOperandsSay) {
    add_script("Test", {{"TellObject", "Door", "none"},
                        {"TellObject", "", ""},
                        {"TellObject", "parent.Hall", "none"},
                        {"TellObject", "Window", "none"},
                        {"TellObject"},
                        {"NothingBound"},
                        tell_1});
    testing::internal::CaptureStderr();
    EXPECT_EQ(run("Test"), "Hall.Door Hall Hall Hall 1a ");
    EXPECT_EQ(
        testing::internal::GetCapturedStderr(),
        "[SCRIPT] Test of Hall, instruction 3, TellObject(Window, none): passed over, since nothing fits argument 1\n"
        "[SCRIPT] Test of Hall, instruction 4, TellObject(): argument 1 is missing\n");
}

TEST_F(ScriptTest, WaitsAndStartsOthers) {
    add_script("Wait", {tell_1, {"WaitFrames", "2"}, tell_2, {"WaitFrames", "0"}, tell_3});
    EXPECT_EQ(run("Wait", 4), "1a | | 2b 3c | ");

    add_script("Child", {{"Tell", "arg1", "arg2"}, {"TellObject", "arg3", "none"}, {"WaitFrames", "1"}, tell_3},
               {ScriptValueType::number, ScriptValueType::text, ScriptValueType::object});
    add_script("Parent", {{"RunAndWait", "Child", "n", "\"x\"", "Door"}, tell_2});
    add_script("Sibling", {{"RunBesideMe", "Child", "n", "\"x\"", "Door"}, {"=", "n", "6"}, tell_2});
    number(hall, "n") = 5;
    // A started script first runs in the frame after its start, hence the empty first frame. Child
    // ends in the third frame, and Parent goes on within that same frame.
    EXPECT_EQ(run("Parent", 4), "| 5x Hall.Door | 3c 2b | ");
    // Sibling does not wait, so 2b comes first. It sets n to 6 before Child has run, but Child
    // still tells 5: arguments are worked out when a script is started.
    EXPECT_EQ(run("Sibling", 3), "2b | 5x Hall.Door | 3c ");

    // A text that a script was given reaches a third one, which outlives it.
    add_script("Between", {{"RunBesideMe", "Child", "1", "arg1", "arg2"}},
               {ScriptValueType::text, ScriptValueType::object});
    add_script("Chain", {{"RunBesideMe", "Between", "\"y\"", "nowhere"}, {"RunBesideMe", "Between", "\"z\"", "Door"}});
    // Chain runs in the first frame, both Betweens in the second and both Children in the third.
    // The Child given nowhere tells 1y but no object, and still goes on to its 3c.
    EXPECT_EQ(run("Chain", 4), "| | 1y 1z Hall.Door | 3c 3c ");
    EXPECT_EQ(running_count(), 0);
}

TEST_F(ScriptTest, PutsActorsIntoBehaviourStates) {
    hall->definition->path_count = 1;
    hall->definition->paths = heap_new<TypePath>();
    hall->definition->paths->name = keep("way");
    const std::string command = "State18";
    add_script("Test", {{command, "Door", "way", "2.5", "-2.9"}});
    run("Test");
    const Ptr<ActorRecord> actor = door.as<ActorRecord>();
    EXPECT_EQ(actor->behaviour_state, 18);
    EXPECT_EQ(actor->walk_grid.address, guest::address_of(&hall->definition->paths->path));
    // This field gets the bits of the number 2.5, which are 0x40200000, and no address, so it must
    // not be followed after such a command.
    EXPECT_EQ(actor->walk_path.address, std::bit_cast<u32>(2.5f));
    // The fraction is cut towards zero, from -2.9 to -2, and the unsigned field then holds
    // 0xFFFFFFFE.
    EXPECT_EQ(actor->walk_value, static_cast<u32>(-2));
}

TEST_F(ScriptTest, TimesOfAMusicCueAreTheLastArguments) {
    const auto room = room_create(scene_frame_create(GuestText("Hall"), 0, sizeof(SceneFrame)));
    const std::string command = "CueSetLevels";
    add_script("Six", {{command, "\"Hall\"", "1", "2", "3", "4", "5.5"}});
    add_script("Three", {{command, "\"Hall\"", "1", "2"}});
    run("Six");
    // Fades are stored as ten times the script's numbers and come from the last two arguments: 4
    // and 5.5 of the six, 1 and 2 of the three.
    EXPECT_EQ(room->music_cue.first_fade, 40);
    EXPECT_EQ(room->music_cue.second_fade, 55);
    run("Three");
    EXPECT_EQ(room->music_cue.first_fade, 10);
    EXPECT_EQ(room->music_cue.second_fade, 20);
}

TEST_F(ScriptTest, WaitsInGameTime) {
    ScriptContext script{};
    // One context is asked three times. The call at 10 starts the wait; at 11.5 exactly 1.5
    // seconds have gone, which is not yet enough, and at 11.75 it is over.
    for (const auto& [clock, is_over] : {std::pair(10.f, false), {11.5f, false}, {11.75f, true}}) {
        *game_clock = clock;
        EXPECT_EQ(script_seconds_wait(script, 1.5f), is_over) << clock;
    }
}

TEST_F(ScriptTest, StopsWhatIsDamagedOrEndless) {
    // Each one starts two more, and waits for the second.
    add_script("Flood", {{"RunBesideMe", "Flood"}, {"RunAndWait", "Flood"}});
    testing::internal::CaptureStderr();
    run("Flood", 200);
    EXPECT_LE(running_count(), ScriptContext::limit);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "[SCRIPT] Flood is not started: too many scripts run\n");
    end_level();
    EXPECT_EQ(running_count(), 0);

    const Ptr<ScriptProgram> script = add_script("Damaged", {tell_1, {"Unknown"}, tell_2, tell_3});
    // Replaces the text operand of the third instruction with an address that holds no text, which
    // the log shows as a question mark. An unknown command costs just its own instruction, but
    // this ends the script, so 3c is not told.
    script->instructions[2].operands[1] = Ptr<char>{0xEEEE'EEEE};
    testing::internal::CaptureStderr();
    EXPECT_EQ(run("Damaged", 2), "1a | ");
    EXPECT_EQ(
        testing::internal::GetCapturedStderr(),
        "[SCRIPT] Damaged of Hall, instruction 1, an unknown command(): passed over, since there is no such command\n"
        "[SCRIPT] Damaged of Hall, instruction 2, Tell(2, ?): stopped, since an operand is missing\n");
}

TEST_F(ScriptTest, OperandsNeedNotBeCounted) {
    const Ptr<ScriptProgram> script = add_script("Test", {tell_1, tell_2});
    for (ScriptInstruction& instruction : items(script->instructions, 2)) {
        // The operands stay in place and Tell still gets both of them, so the machine must not
        // rely on this count.
        instruction.operand_count = 0;
    }
    EXPECT_EQ(run("Test"), "1a 2b ");
}

TEST_F(ScriptTest, ScriptsCanEndTheirLevel) {
    add_script("Other", {{"WaitFrames", "9"}});
    // The level ends in the middle of this script's own run: the Tell after EndLevel is not
    // reached, and Other is dropped though it still had frames to wait.
    add_script("Test", {{"RunBesideMe", "Other"}, tell_1, {"EndLevel"}, tell_2});
    EXPECT_EQ(run("Test", 3), "1a | | ");
    EXPECT_EQ(running_count(), 0);
}

TEST_F(ScriptTest, StartsWithItsLevel) {
    add_script("start", {{"TellObject", "", "none"}, {"WaitFrames", "1"}, tell_1});
    const GuestLocal<LevelSlot> level({.first_object = 0, .end_object = *named_object_count});
    told.clear();
    // Runs the started script up to its first wait at once, so Hall is told before an update. The
    // wait has then been asked once, and the next call, in the update, ends it.
    script_context_start_level(level);
    EXPECT_EQ(told, "Hall ") << "the door has no such script";
    EXPECT_TRUE(*intro_script_runs);
    script_context_update_all();
    EXPECT_EQ(told, "Hall 1a ");
}

TEST_F(ScriptTest, BindsTheLaterOfTwoCommandsWithOneName) {
    const u16 index = script_command_find(GuestText("EmitterStart"));
    ASSERT_NE(index, unknown_command);
    EXPECT_EQ((*script_commands)[index].handler.address, AnyCallback(script_emitter_start).address);
    EXPECT_EQ((*script_commands)[script_command_find(GuestText("tellobject"))].argument_count, 2);
    EXPECT_EQ(*script_start_and_wait_index, 5);
    EXPECT_EQ(script_command_bind(GuestText("nothing"), tell), -1);
}

TEST_F(ScriptTest, CommandsWorkWithOtherArgumentsThanTheyExpect) {
    const struct {
        const char* command;
        ScriptValueType given;
        bool works;
    } cases[] = {
        {"Activate", ScriptValueType::path, true},  // in place of a text
        {"Activate", ScriptValueType::object, true},
        {"Activate", ScriptValueType::event_binding, false},
        {"Activate", ScriptValueType::number, false},
        {"CameraShotAdd", ScriptValueType::object, true},  // in place of a path
        {"CameraShotAdd", ScriptValueType::text, false},
        {"CameraShotAdd", ScriptValueType::volume, false},
    };
    for (const auto& [name, given, works] : cases) {
        ScriptCommandDesc& command = (*script_commands)[script_command_find(GuestText(name))];
        // Changes the described type of the first argument and binds anew. A handler must be there
        // if the function can take such a value, and must be gone if it cannot, even where the
        // case before left one set.
        const ScriptValueType asked = std::exchange(command.argument_types[0], given);
        script_command_bind_all();
        EXPECT_EQ(static_cast<bool>(command.handler), works) << name << " " << given;
        command.argument_types[0] = asked;
    }
}

TEST_F(ScriptTest, PassesOverObjectsOfAnotherKind) {
    const std::string start_sound = "ObjectSound", begin_state = "State5";
    const auto lamp = heap_new<NamedObject>();
    *lamp = *door;
    // The copy takes the door's slot with the same name and index, so Door in the script now leads
    // to a plain NamedObject. Both commands must turn it down instead of treating it as the kind
    // they work on.
    named_objects[door->table_index] = lamp;
    add_script("Test", {{start_sound, "Door", "1"}, {begin_state, "Door"}, tell_1});
    testing::internal::CaptureStderr();
    EXPECT_EQ(run("Test"), "1a ");
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("instruction 0, " + start_sound + "(Door, 1): passed over"), log.npos) << log;
    EXPECT_NE(log.find("instruction 1, " + begin_state + "(Door): passed over"), log.npos) << log;
    EXPECT_FALSE(playing_object_sounds->first);
}

TEST_F(ScriptTest, WaitsForTheStatusOfAnObjectThatHasOne) {
    const GuestLocal<u8> status;
    // The field may hold a number instead of an address. Neither 0 nor 0xBF800000, the bits of
    // -1.0, is followed, and the wait counts as over; with a real address it lasts while the byte
    // there is 0.
    for (const auto& [word, is_over] : {std::pair(0u, true), {0xBF80'0000u, true}, {status.ptr().address, false}}) {
        door->state_path = Ptr<CurvePath>{word};
        EXPECT_EQ(script_object_status_wait(door), is_over) << word;
    }
    *status = 1;
    EXPECT_TRUE(script_object_status_wait(door));
}

TEST_F(ScriptTest, CommandsOnlyEffects) {
    const std::string start_effect = "EffectSend1";
    const auto effect = effect_object_create(GuestText("glow"), 1, sizeof(CommandedEffect)).as<CommandedEffect>();
    effect->command = tell_command;
    add_script("Test", {{start_effect, "Door", "7"}});
    door->frame = effect;
    EXPECT_EQ(run("Test"), "7 ");
    effect_list_remove(effect);
    // The door's frame still points at the effect, so the command has to go by the list of effects
    // and not by the pointer alone.
    EXPECT_EQ(run("Test"), "") << "no effect";
}

TEST_F(ScriptTest, ACommandDescribedInAnotherWayDoesNothing) {
    const auto description_of = [](const char* name) -> ScriptCommandDesc& {
        return (*script_commands)[script_command_find(GuestText(name))];
    };
    description_of("RunBesideMe").argument_types[0] = ScriptValueType::number;
    // This parameter is a number and takes a text too, whereas the first one of RunBesideMe cannot
    // be given as a number and costs that command its handler.
    description_of("ObjectSound").argument_types[1] = ScriptValueType::text;
    testing::internal::CaptureStderr();
    script_command_bind_all();
    EXPECT_NE(testing::internal::GetCapturedStderr().find("RunBesideMe"), std::string::npos);
    EXPECT_FALSE(description_of("RunBesideMe").handler);
    EXPECT_TRUE(description_of("ObjectSound").handler) << "anything may stand for a number";
}

}  // namespace
