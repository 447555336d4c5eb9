// What level scripts tell the multiworld.
#include "ap/script_checks.h"

#include "support/multiworld_test.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"

using namespace title;
using namespace ap;

namespace {

// Passes single script instructions to the client as the script machine would. A test creates the
// program and the command first, and write() then fills them.
class ApScriptTest : public MultiworldTest {
  protected:
    void SetUp() override {
        MultiworldTest::SetUp();
        enter(Level::day_2);
        // This is shared by all tests, so an earlier one could leave it set.
        last_scene_is_visited = false;
    }

    /// Makes the only instruction of a script.
    void write(const char* script, const char* command_name, const std::vector<const char*>& operands) {
        *command = {};
        std::strcpy(command->name, command_name);
        program->name = make_text(script);
        program->instruction_count = 1;
        program->instructions = heap_new<ScriptInstruction>();
        program->instructions->operand_count = static_cast<u16>(operands.size());
        // One more than needed, so that an instruction without operands still asks for at least
        // one element.
        program->instructions->operands = heap_new<Ptr<char>>(static_cast<u32>(operands.size() + 1));
        std::ranges::transform(operands, program->instructions->operands.get(), make_text);
    }

    /// Shows it to the client, and returns the number that its third argument has then.
    f32 run() {
        const GuestLocal<ScriptContext> context;
        const GuestLocal<ScriptArgumentArea> area;
        context->program = program;
        area->prepare(2);
        f32& third = *area->slots[2].value.as<f32>();
        // Starts at 1, so a 0 afterwards can only come from the look at the script.
        third = 1;
        look_at_script(*command, *context, Ptr<ScriptArgument>::of(area->slots[0]));
        return third;
    }

    Ptr<ScriptProgram> program;
    Ptr<ScriptCommandDesc> command;
};

// Spaces, tabs and quotes around an operand are dropped, so " \"7\"\t" becomes 7. Operands are
// joined with bars and end after the eighth. A script counts as a scene by its command or by its
// name, and there capitals matter and "Talk" alone is not enough.
TEST_F(ApScriptTest, ReportsWhatTheCatalogMayKnow) {
    program = heap_new<ScriptProgram>();
    command = heap_new<ScriptCommandDesc>();
    const struct {
        const char *script, *command;
        std::vector<const char*> operands;
        Keys keys;
    } cases[] = {
        {"Begin", "AddTask", {"7"}, {"task:7:added"}},
        {"Begin", "SetTaskComplete", {" \"7\"\t"}, {"task:7:completed"}},
        {"Hoops", "AwardSpellChallengePoints", {"0", "10"}, {"script:11:Hoops:AwardSpellChallengePoints:0|10"}},
        {"Gift",
         "CollectInventoryItem",
         {"1", "2", "3", "4", "5", "6", "7", "8", "9"},
         {"script:11:Gift:CollectInventoryItem:1|2|3|4|5|6|7|8"}},
        {"Ride", "FlyStartHoops", {}, {"scene:11:Ride"}},
        {"GuardTalk", "Wait", {"1"}, {"scene:11:GuardTalk"}},
        {"OldSecretDoor", "Wait", {"1"}, {"scene:11:OldSecretDoor"}},
        {"Talk", "Wait", {"1"}, {}},
        {"guardtalk", "Wait", {"1"}, {}},
    };
    // The program and the command are used again for each row; write() replaces what the row
    // before has left.
    for (const auto& each : cases) {
        write(each.script, each.command, each.operands);
        run();
        EXPECT_EQ(take_reports(), each.keys) << each.script << " " << each.command;
    }
}

// A creature counts only after a script of this level has named it with a command such as
// SetAIFlyer, which also tells its type. Capitals don't matter here: the script's bat01 is the
// actor BAT01.
TEST_F(ApScriptTest, DefeatedCreaturesAreKnownByTheirScript) {
    program = heap_new<ScriptProgram>();
    command = heap_new<ScriptCommandDesc>();
    checks = {"enemy:11:Flyer:bat00", "enemy:11:Flyer:bat01"};
    const Ptr<ActorRecord> bat = make_actor("BAT01");
    report_defeated(make_actor("bat00"));
    EXPECT_EQ(take_reports(), Keys{}) << "no script has named it";
    for (const char* const name : {"bat01", "bat02"}) {
        write("Begin", "SetAIFlyer", {name});
        run();
    }
    report_defeated(bat);
    EXPECT_EQ(take_reports(), (Keys{"enemy:11:Flyer:bat01", "enemytype:Flyer"}));
    *health_gone_event = 9;
    // The event is a second way to learn of a defeat, and it must lead to the same reports as the
    // direct call.
    event_post(9, bat, 0);
    EXPECT_EQ(take_reports(), (Keys{"enemy:11:Flyer:bat01", "enemytype:Flyer"})) << "it has counted its hits itself";
    // A script has named this one, but no check is known for it. After the change of level below,
    // the names are forgotten too, so the last report of the bat gives nothing.
    report_defeated(make_actor("bat02"));
    enter(Level::night_2);
    report_defeated(bat);
    EXPECT_EQ(take_reports(), Keys{});
}

// The third argument of LockDoor says whether to lock. On a revisit it is turned from 1 to 0, so
// that the hero is not shut out by a script that runs again.
TEST_F(ApScriptTest, DoorsStayOpenForWhoComesBack) {
    program = heap_new<ScriptProgram>();
    command = heap_new<ScriptCommandDesc>();
    write("Begin", "LockDoor", {"Door01", "x", "1"});
    EXPECT_EQ(run(), 1) << "he has not travelled";

    *current_level = Level::night_2;
    // Travel has to start in another level, and it is still pending when the hero arrives. That is
    // how the arrival is known as a revisit.
    extras::travel_to(Level::day_2, "");
    ASSERT_TRUE(extras::travel_is_revisit());
    enter(Level::day_2);
    EXPECT_EQ(run(), 0);
    extras::travel_cancel();
    EXPECT_EQ(run(), 0) << "a door that has been left open stays so";

    // Entered without travel this time, so the doors lock as usual.
    enter(Level::day_2);
    EXPECT_EQ(run(), 1) << "the level begins anew";

    *current_level = Level::night_2;
    extras::travel_to(Level::day_2, "");
    enter(Level::day_2);
    // This door is an exception and is locked even on a revisit.
    write("Begin", "LockDoor", {"LibCorridorDoor", "x", "1"});
    EXPECT_EQ(run(), 1);
}

// The goal script counts only in beam_duel, and not when the hero has merely travelled there to
// look.
TEST_F(ApScriptTest, LastDuelIsTheGoalUnlessCardsAreOrItWasOnlyVisited) {
    program = heap_new<ScriptProgram>();
    command = heap_new<ScriptCommandDesc>();
    write(goal_script, "Wait", {});
    run();
    EXPECT_EQ(goal_count, 0) << "another level";
    for (const char* const from : {"elsewhere", "the last day"}) {
        last_scene_is_visited = true;
        // This run in the old level must not use up the mark that the duel is only visited, or the
        // next run would count as a win.
        run();  // the level that he leaves goes on for a moment
        enter(Level::beam_duel);
        run();
        EXPECT_EQ(goal_count, 0) << from;
        // Leaving the duel ends the visit. The second round starts from this level, and the real
        // duel below counts although nothing here clears the mark.
        enter(Level::day_6);
        run();
    }
    enter(Level::beam_duel);
    cards_goal = 20;
    run();
    EXPECT_EQ(goal_count, 0) << "he has chosen to collect cards";
    // The script may run again in the same duel. The run that was ignored for the sake of the
    // cards does not stand in the way of this one.
    cards_goal = 0;
    run();
    EXPECT_EQ(goal_count, 1);
}

}  // namespace
