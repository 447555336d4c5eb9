// Which commands and which scripts make a check stands in tables.
#include "ap/script_checks.h"

#include <strings.h>

#include <algorithm>
#include <cstdio>
#include <set>
#include <string_view>
#include <vector>

#include "ap/bridge.h"
#include "ap/check_keys.h"
#include "ap/object_watch.h"
#include "extras/level_start.h"
#include "extras/trainer/travel.h"
#include "title/actors/actor_record.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/script/script_operand.h"
#include "title/system/game_state.h"

namespace ap {
namespace {

using namespace title;

/// A command that is about to run.
struct Step {
    const ScriptCommandDesc& command;
    const ScriptProgram& program;
    const ScriptInstruction& instruction;
    Ptr<ScriptArgument> arguments;

    std::string script() const { return key_text(program.name); }

    /// As the script has it, without blanks and quotes around it.
    std::string operand(u32 index) const {
        constexpr char around[] = " \t\"";
        const std::string text = index < instruction.operand_count ? key_text(instruction.operands[index]) : "";
        const std::size_t begin = text.find_first_not_of(around);
        return begin == text.npos ? "" : text.substr(begin, text.find_last_not_of(around) + 1 - begin);
    }

    std::string operands() const {
        std::string all;
        for (u32 i = 0; i < std::min<u32>(instruction.operand_count, 8); ++i) {
            all += i ? "|" : "";
            all += operand(i);
        }
        return all;
    }
};

bool contains_any(const std::string& text, std::span<const std::string_view> words) {
    return std::ranges::any_of(words, [&](std::string_view word) { return text.find(word) != text.npos; });
}

// ---- Commands ----

void report_new_task(const Step& step) {
    report_check(check_key("task", step.operand(0), "added"));
}

void report_finished_task(const Step& step) {
    report_check(check_key("task", step.operand(0), "completed"));
}

void report_gift(const Step& step) {
    report_check(check_key("script", level_number(), step.script(), step.command.name, step.operands()));
}

void report_scene(const Step& step) {
    report_check(check_key("scene", level_number(), step.script()));
}

std::set<const ScriptInstruction*> opened_doors;  // commands of this level that no longer lock theirs

/// Who comes back to a day finds the doors open that its story locks at first, or could not get out again. They stay
/// so for as long as the level does.
void leave_door_open(const Step& step) {
    constexpr std::string_view locked_anyway[] = {"libcor",         "liblink",    "libpot",    "libstealth",
                                                  "barredcorridor", "snarloroom", "looroom01", "sivorduel"};
    if (step.instruction.operand_count != 3 || step.operand(2) != "1") {
        return;
    }
    if (extras::travel_is_revisit() &&
        !contains_any(lower_case(step.operand(0) + '|' + step.operand(1)), locked_anyway) &&
        opened_doors.insert(&step.instruction).second) {
        std::fprintf(stderr, "[AP] revisit: %s left open (%s)\n", step.operands().c_str(), step.script().c_str());
    }
    if (opened_doors.contains(&step.instruction)) {
        *step.arguments[2].value.as<f32>() = 0;
    }
}

struct CommandLook {
    std::string_view command;
    void (*look)(const Step& step);
};
constexpr CommandLook looks[] = {
    {"AddTask", report_new_task},
    {"SetTaskComplete", report_finished_task},
    {"AwardSpellChallengePoints", report_gift},
    {"CollectInventoryItem", report_gift},
    {"CollectWizardCard", report_gift},
    {"CollectWizardCardPack", report_gift},
    {"SetSkyvLevel", report_scene},
    {"FlyStartHoops", report_scene},
    {"GlintChaseStart", report_scene},
    {"FlyQuizHoops", report_scene},
    {"SetSkyvHoopCount", report_scene},
    {"LockDoor", leave_door_open},
};

// ---- Scripts ----

bool is_scene(const std::string& script) {
    constexpr std::string_view words[] = {"secret",  "rattick",     "password",     "plumdame",     "plum_dame",
                                          "pursuit", "throughdoor", "gotobromwick", "makedunricrun"};
    constexpr std::string_view talk = "Talk";
    return contains_any(lower_case(script), words) || (script.size() > talk.size() && script.ends_with(talk));
}

/// Everything that a script tells by its name is said when it begins.
void look_at_begin(const Step& step) {
    const std::string script = step.script();
    if (is_scene(script)) {
        report_scene(step);
    }
    if (*current_level == Level::beam_duel && script == goal_script && !last_scene_is_visited && cards_goal() == 0) {
        report_goal();
    }
}

// ---- Creatures ----

struct Creature {
    u32 level;
    std::string kind, name;
};
std::vector<Creature> creatures;  // that are checks, as scripts have named them

auto find_creature(const std::string& name) {
    return std::ranges::find_if(creatures, [&](const Creature& creature) {
        return creature.level == level_number() && strcasecmp(creature.name.c_str(), name.c_str()) == 0;
    });
}

/// Scripts tell a creature what to do by a command for its kind.
void note_creature(const Step& step) {
    constexpr std::string_view command = "SetAI";
    const std::string_view name = step.command.name;
    if (!name.starts_with(command) || name == command || step.instruction.operand_count == 0) {
        return;
    }
    const Creature creature{level_number(), std::string(name.substr(command.size())), step.operand(0)};
    if (is_known(check_key("enemy", creature.level, creature.kind, creature.name)) &&
        find_creature(creature.name) == creatures.end()) {
        creatures.push_back(creature);
    }
}

}  // namespace

void look_at_script(const ScriptCommandDesc& command, const ScriptContext& context, Ptr<ScriptArgument> arguments) {
    const ScriptProgram& program = *context.program;
    const Step step{command, program, program.instructions[context.counter], arguments};
    static extras::LevelStart level_start;
    if (level_start.has_come()) {
        opened_doors.clear();
        last_scene_is_visited &= *current_level != Level::day_6;  // from where he may go there again
    }
    const auto look = std::ranges::find(looks, std::string_view(command.name), &CommandLook::command);
    if (look != std::end(looks)) {
        look->look(step);
    }
    note_creature(step);
    if (context.counter == 0) {
        look_at_begin(step);
    }
}

void report_defeated(Ptr<ActorRecord> creature) {
    const auto known = find_creature(key_text(creature->name));
    if (known != creatures.end()) {
        report_check(check_key("enemy", known->level, known->kind, known->name));
        report_check(check_key("enemytype", known->kind));
    }
}

}  // namespace ap

namespace title {

/// Some creatures count their hits in a way of their own, and keep their health to the end: only scripts hear of it.
GUEST_FUNCTION(sub_000545D0, event_post);
void event_post(u32 type, Ptr<NamedObject> object, u32 value) {
    if (type == *health_gone_event && object) {
        ap::report_defeated(object.as<ActorRecord>());
    }
    if (type == *item_taken_event && object && object.address == value) {  // not for those who wait for any item
        ap::report_collected(*object);
    }
    event_post_unhooked(type, object, value);
}

}  // namespace title
