// The levels of a day share the files of its hub, and so do those of a night: from outside they are reached through it.
#include "extras/trainer/travel.h"

#include <strings.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <optional>
#include <string>
#include <utility>

#include "extras/checked_reads.h"
#include "title/game/top_level_state.h"
#include "title/hero/hurt/knock_down.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/levels/level_change.h"
#include "title/menus/frontend_state.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/system/current_play.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

namespace extras {

namespace {

using namespace title;

/// How a level is reached, by its number.
constexpr struct {
    u8 hub;
    u8 last_save_point;  // 0: none
} ways[] = {
    {0, 0},  {0, 0},  {0, 0},  {0, 0},  {0, 0},  {0, 0},  {6, 6},  {7, 3},  {8, 7},  {8, 0},  {10, 5},
    {11, 5}, {11, 0}, {13, 5}, {13, 0}, {15, 6}, {15, 0}, {17, 9}, {17, 0}, {19, 4}, {19, 0}, {21, 4},
    {21, 0}, {23, 5}, {23, 0}, {25, 1}, {25, 0}, {25, 0}, {25, 0}, {25, 0}, {25, 0}, {31, 0},
};
static_assert(std::size(ways) == Level::day_6 + 1);

/// Of day 5; it starts the match.
constexpr const char* match_script = "VXE53Script";

/// What a saved game would have set, and the travel has set in its place.
struct ResumedGame {
    bool was_resumed;
    s32 save_point;
};

struct {
    u32 level = 0;  // 0: nowhere
    std::string script;
    s32 save_point = 0;
    std::optional<ResumedGame> before;  // while the player counts as coming from a saved game
} travel;

u32 waiting_level = 0;    // until its hub is loaded; 0: none
u32 last_hub = 0;         // that was entered
u32 postponed_level = 0;  // until the hero stands again; 0: none
bool match_is_asked_for = false;

/// A duel has all spell buttons until its end, and a lesson counts up to its end. Who travels away in between would
/// keep the duel's buttons for good, and begin the next lesson with the points of this one.
struct {
    std::array<u8, 3> spell_buttons;                     // as the player has chosen them
    std::array<s16, Level::day_6 + 1> challenge_counts;  // of each level that he has left
} kept;

bool duel_has_buttons() {
    return std::ranges::count(player_progress->spell_buttons, Item::every_button) != 0;
}

void note_own_buttons() {
    if (!duel_has_buttons()) {
        std::ranges::copy(player_progress->spell_buttons, kept.spell_buttons.begin());
    }
}

void break_off(u32 next_level) {
    if (duel_has_buttons()) {
        std::ranges::copy(kept.spell_buttons, player_progress->spell_buttons);
    }
    if (*current_level < kept.challenge_counts.size()) {
        kept.challenge_counts[*current_level] = player_progress->challenge_count;
    }
    player_progress->challenge_count = kept.challenge_counts[next_level];
}

void resume_at_save_point() {
    if (!travel.before) {
        travel.before = {*game_was_resumed, *resumed_save_point};
    }
    *game_was_resumed = true;
    *resumed_save_point = player_progress->save_point = travel.save_point;
    std::fprintf(stderr, "[TRAINER] level %u as a saved game at save point %d\n", travel.level, travel.save_point);
}

void end_resuming() {
    if (const auto before = std::exchange(travel.before, {})) {
        *game_was_resumed = before->was_resumed;
        *resumed_save_point = before->save_point;
    }
}

void load_level(u32 level) {
    constexpr u32 begin_anew = 5;  // a level cannot follow itself
    const bool is_possible = *knock_down_state == KnockDownState::none;
    postponed_level = is_possible ? 0 : level;
    if (!is_possible) {
        return;
    }
    const u32 target = level == *current_level ? begin_anew : level;
    level_change_request(static_cast<Level>(target));
    // The request forgets about saved games, and remembers no hub for some levels: so this comes behind it.
    if (travel.save_point && level == travel.level) {
        resume_at_save_point();
    }
    if (travel.level) {
        break_off(level);
    }
    if (player_progress->return_level == 0 && ways[level].hub != level) {
        player_progress->return_level = ways[level].hub;
    }
    std::fprintf(stderr, "[TRAINER] loading level %u\n", target);
}

bool is_leaving() {
    return waiting_level || postponed_level || *game_state == GameState::level_change;
}

f64 time_there = 0;  // seconds that he has played in the present level; 0 while he is about to leave it

/// Whether he has been in a level for a moment, so that its first scripts have run.
bool has_settled_in(u32 level) {
    constexpr f64 settling_time = 1;
    return *current_level == level && time_there > settling_time;
}

bool is_night(u32 level) {
    const Ptr<char> name = level_names[level];
    return name && text_compare_start(name, GuestText("night"), 5) == 0;
}

}  // namespace

bool load_level_via_hub(u32 level) {
    if (!is_playable(level)) {
        return false;
    }
    if (!level_names[level]) {
        std::fprintf(stderr, "[TRAINER] this title has no level %u\n", level);
        return false;
    }
    match_is_asked_for = level == Level::match;
    waiting_level = 0;
    if (level == Level::match) {
        std::fprintf(stderr, "[TRAINER] level %u is day5's Skyvane match: day5, then its %s\n", level, match_script);
        load_level(Level::day_5);
        return true;
    }
    const u32 hub = ways[level].hub;
    if (hub == level || (last_hub && is_night(last_hub) == is_night(hub))) {
        load_level(level);
        return true;
    }
    std::fprintf(stderr, "[TRAINER] level %u needs its hub's archive: hub %u first\n", level, hub);
    waiting_level = level;
    load_level(hub);
    return true;
}

void start_script(const char* name) {
    const Ptr<NamedObject> level = checked(*root_object);
    const Ptr<ObjectTypeDef> type = level ? checked(level->definition) : nullptr;
    if (type) {
        for (ScriptProgram& script : items(type->scripts, type->script_count)) {
            if (script.name && strcasecmp(script.name.get(), name) == 0) {
                const auto program = Ptr<ScriptProgram>::of(script);
                script_context_start(level, program);
                std::fprintf(stderr, "[TRAINER] %s started (script %08X)\n", name, program.address);
                return;
            }
        }
    }
    std::fprintf(stderr, "[TRAINER] level %u has no script %s\n", u32{*current_level}, name);
}

void travel_begin_frame() {
    if (postponed_level) {
        load_level(postponed_level);
    }
}

void travel_enter_level() {
    const u32 level = *current_level;
    if (ways[level].hub == level) {
        last_hub = level;
    }
    if (waiting_level == level) {
        waiting_level = 0;
    } else if (waiting_level && ways[waiting_level].hub == level) {
        load_level(std::exchange(waiting_level, 0));
    }
    if (level != travel.level && !is_leaving() && !match_is_asked_for) {
        travel.level = 0;  // the story has led him elsewhere before he had settled in
        travel.before.reset();
    }
}

void travel_arrive() {
    // He may travel to the level where he is. Frames are counted, since menus and cutscenes can stop them. Of two
    // scripts that begin cutscenes together, one would wait for the end of its own for ever.
    time_there = is_leaving() || *cutscene_is_starting ? 0 : time_there + *frame_duration;
    note_own_buttons();
    if (match_is_asked_for && has_settled_in(Level::day_5)) {
        match_is_asked_for = false;
        start_script(match_script);
    }
    if (travel.level && has_settled_in(travel.level)) {
        end_resuming();
        if (!travel.script.empty()) {
            start_script(travel.script.c_str());
        }
        travel.level = 0;
    }
}

bool travel_is_under_way() {
    return waiting_level != 0;
}

void travel_cancel() {
    end_resuming();
    travel.level = waiting_level = postponed_level = 0;
    match_is_asked_for = false;
    kept = {};
}

void travel_to(u32 level, const char* script) {
    travel.script = script ? script : "";
    const bool has_script = !travel.script.empty();
    std::fprintf(stderr, "[TRAINER] travel to level %u%s%s\n", level, has_script ? ", " : "", travel.script.c_str());
    travel.level = is_playable(level) ? level : 0;
    travel.save_point = travel.level && !has_script ? ways[level].last_save_point : 0;
    load_level_via_hub(level);
}

bool travel_is_revisit() {
    return travel.before.has_value();
}

}  // namespace extras
