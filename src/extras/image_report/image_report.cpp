// Each kind of question has a table: add a row for whatever else only the image can answer.
#include "extras/image_report/image_report.h"

#include <algorithm>
#include <cstdio>
#include <string>
#include <utility>
#include <vector>

#include "app/settings.h"
#include "extras/checked_reads.h"
#include "extras/image_report/code_search.h"
#include "extras/image_report/original_arguments.h"
#include "guest/dispatch.h"
#include "title/camera/camera_distance.h"
#include "title/creatures/opponents/spell_opponent.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/effects/screen/passing_auras.h"
#include "title/game/top_level_state.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/levels/return_point.h"
#include "title/menus/collectibles/spell_book.h"
#include "title/menus/frontend_state.h"
#include "title/menus/opening_sequence.h"
#include "title/rooms/door_link.h"
#include "title/script/event_types.h"
#include "title/shadows/shadow_record.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace extras {

namespace {

// Compares what the loaded image holds with what the C++ code assumes, and writes a line to stderr
// for each difference it finds. report_image runs the checks one after another, and searches for
// calls once, because both the check of the libraries and that of the links need the list. The
// checks go through tables of numbers, address ranges and links, whose rows also hold the words
// for the log. Functions appear there by the name of their C++ binding, or by their address when
// they have none.
std::string name_of(u32 function) {
    if (const guest::Binding* const binding = guest::find_binding(function)) {
        return binding->name;
    }
    char text[16];
    std::snprintf(text, sizeof(text), "0x%08X", function);
    return text;
}

// ---- Numbers: a formula was read right only if they lie within limits ----

struct Limits {
    // Both limits belong to the permitted range, so a row with the same number twice demands
    // exactly that number.
    u32 number;
    f32 least, greatest;
    const char* otherwise;
};

// Stands for a side without a limit.
constexpr f32 any = 1e30f;
constexpr Limits limits[] = {
    {0x2058FC, -any, -0.5f, "the hero hangs from no edge, and neither climbs up nor drops"},
    {title::follower_bounce.address, -2, -1, "what he carries never comes to rest, or falls through the ground"},
    {0x204898, 0.125f, 0.125f, "the squares of the board puzzle have another size than its pieces expect"},
    {title::door_swing_shape.address, 0.75f, 0.75f, "doors open too far, or not far enough"},
    {0x1FB56C, 0.3333f, 0.3334f, "doors open too far, or not far enough"},
};

void report_numbers() {
    for (const Limits& limit : limits) {
        const f32 number = *Ptr<const f32>{limit.number};
        // Written as a negation so that a NaN is reported too: each comparison with it is false,
        // and asking for less or greater would let it pass.
        if (!(number >= limit.least && number <= limit.greatest)) {
            std::fprintf(stderr, "[BOOT] 0x%06X is %g: %s\n", limit.number, number, limit.otherwise);
        }
    }
}

// ---- Arguments: who removes another number from the stack than declared leaves his caller with nonsense ----

void report_arguments() {
    for (const guest::Binding& binding : guest::bindings()) {
        const bool is_of_library = std::string_view(binding.file).starts_with("src/hle/");
        if (!is_of_library && binding.words_removed == 0) {
            continue;  // the caller removes them, as for nearly all of the game's own functions
        }
        const std::optional<u32> bytes = bytes_removed_by(binding.address);
        // The declaration counts words of four bytes, the ret instruction bytes. With three words
        // declared, a ret 8 gives 8 against 12 and is reported as two words instead of three. A
        // function whose end was not found is passed over.
        if (bytes && *bytes != 4 * binding.words_removed) {
            std::fprintf(stderr, "[BOOT] 0x%08X %s takes %u words from the stack, not the %u of its declaration\n",
                         binding.address, binding.name, *bytes / 4, binding.words_removed);
        }
    }
}

// ---- The console's libraries: what the game calls there has to be written in C++, or it waits for devices ----

struct Library {
    // The range includes begin and excludes end.
    const char* name;
    u32 begin, end;
};
constexpr Library libraries[] = {
    {"Direct3D", 0x190720, 0x1A4300},
    {"DirectSound", 0x1A5FAA, 0x1A9000},
    {"the library for controllers", 0x1F4543, 0x1FA42C},
};

const Library* library_at(u32 address) {
    const auto* const found = std::ranges::find_if(
        libraries, [&](const Library& each) { return address >= each.begin && address < each.end; });
    // The search returns the end of the table when nothing fits, and callers test for null, so the
    // one is turned into the other.
    return found == std::end(libraries) ? nullptr : found;
}

/// What stands between functions, or ends one.
bool may_begin_function(u32 address) {
    // find_calls also takes bytes that merely look like a call, and their targets can lie in the
    // middle of a function. The byte before the target helps to tell these from real beginnings.
    constexpr u8 ends[] = {0xCC, 0x90, 0xC3, 0x00, 0xFF};
    return std::ranges::count(ends, *guest::host(address - 1)) > 0;
}

void report_library_calls(std::span<const CodeCall> calls) {
    std::vector<u32> reported;
    for (const auto& [place, target] : calls) {
        const Library* const library = library_at(target);
        // Calls that come from within a library do not count, since what matters is where the game
        // enters it. The list of calls ascends by place, so a target is reported once, with the
        // first caller in the image.
        if (library && !library_at(place) && !guest::find_binding(target) && may_begin_function(target) &&
            std::ranges::count(reported, target) == 0) {
            reported.push_back(target);
            std::fprintf(stderr, "[BOOT] 0x%08X of %s has no C++ body: the game may stand still where %s calls it\n",
                         target, library->name, name_of(function_around(place, calls)).c_str());
        }
    }
}

/// A stream of sound is called through tables of the image, which lie behind each other.
void report_sound_methods() {
    constexpr u32 tables = 0x20F08C, most_methods = 32;
    const std::span methods(guest::host<const u32>(tables), most_methods);
    for (const u32 method : methods) {
        // The tables carry no count here, so the first word that leads to no library is taken as
        // their end; the 32 words are an upper limit.
        if (!library_at(method)) {
            return;
        }
        if (!guest::find_binding(method)) {
            std::fprintf(stderr, "[BOOT] 0x%08X, a method of sound streams, has no C++ body\n", method);
        }
    }
}

// ---- Missing links: what the game's own functions do, and no C++ body is known to ----

struct Link {
    // report_links uses the kind as an index into its verbs, so both must keep the same order.
    enum Kind { sets, reads, calls } kind;
    u32 address;
    const char* otherwise;
};
constexpr u32 hero_second_effect_entry = 0x13FE80;  // hero_second_effect_update
constexpr Link links[] = {
    {Link::sets, title::opponent_round.address, "hits on the spell opponent may not count"},
    {Link::sets, title::spell_book_waits.address, "the spell book's lesson cannot be confirmed"},
    {Link::sets, title::camera_near_height.address, "the view may be too low when it is close to the hero"},
    {Link::sets, title::must_choose_language.address, "nobody is asked for his language at the start"},
    {Link::reads, title::passing_auras.address, "auras do not pass from one object to another"},
    {Link::reads, title::shadow_level_callback.address, "fourteen kinds of objects may have no shadow"},
    {Link::calls, hero_second_effect_entry, "the hero's second effect never shows"},
    {Link::reads, title::event_type_36.address, "a script may wait for event 36 for ever"},
    {Link::reads, title::event_type_37.address, "a script may wait for event 37 for ever"},
    {Link::reads, title::event_type_39.address, "a script may wait for event 39 for ever"},
    {Link::reads, title::event_type_43.address, "a script may wait for event 43 for ever"},
    {Link::reads, title::event_type_48.address, "a script may wait for event 48 for ever"},
    {Link::reads, title::event_type_49.address, "a script may wait for event 49 for ever"},
    {Link::reads, title::event_type_58.address, "a script may wait for event 58 for ever"},
    {Link::reads, title::event_type_75.address, "a script may wait for event 75 for ever"},
    {Link::reads, title::event_type_99.address, "a script may wait for event 99 for ever"},
};

/// The functions of the image that do what a link tells.
std::vector<u32> functions_behind(const Link& link, std::span<const CodeCall> calls, std::span<const WordUse> uses) {
    // Holds a function once, however many of its instructions do what the link tells.
    std::vector<u32> functions;
    const auto add = [&](u32 place) {
        const u32 function = function_around(place, calls);
        if (std::ranges::count(functions, function) == 0) {
            functions.push_back(function);
        }
    };
    for (const CodeCall& call : calls) {
        if (link.kind == Link::calls && call.target == link.address) {
            add(call.place);
        }
    }
    for (const WordUse& use : uses) {
        // A use has one kind: an instruction that both reads and writes the word, such as an inc,
        // counts as setting it and not as reading it. A constant with the word's address counts as
        // reading.
        if (use.word == link.address && link.kind == (use.writes ? Link::sets : Link::reads)) {
            add(use.place);
        }
    }
    return functions;
}

// Collects the words of all rows first, so that the image is searched once and not again for every
// row. Rows about calls have no word to look for, as the list of calls answers them.
void report_links(std::span<const CodeCall> calls) {
    std::vector<u32> words;
    for (const Link& link : links) {
        if (link.kind != Link::calls) {
            words.push_back(link.address);
        }
    }
    const std::vector<WordUse> uses = find_uses(words);
    for (const Link& link : links) {
        const std::vector<u32> functions = functions_behind(link, calls, uses);
        // One function without a C++ body is enough to settle a row, because the image's code then
        // does the work itself. When no function was found at all, any_of is false and the row is
        // reported with "nothing".
        if (std::ranges::any_of(functions, [](u32 function) { return !guest::find_binding(function); })) {
            continue;  // the game's own code runs there
        }
        std::string names;
        for (const u32 function : functions) {
            names += (names.empty() ? "" : ", ") + name_of(function);
        }
        constexpr const char* verbs[] = {"sets", "reads", "calls"};
        // The joined text is a temporary that lives until the end of this whole statement, so its
        // c_str stays valid while fprintf reads it.
        std::fprintf(stderr, "[BOOT] %s in the image %s 0x%06X: unless C++ does so, %s\n",
                     names.empty() ? "nothing" : ("only " + names).c_str(), verbs[link.kind], link.address,
                     link.otherwise);
    }
}

// ---- States: what the game does between its start and its end ----

/// The names of a state's level and cutscene.
std::string name_of_state(u32 state) {
    // Cutscene names count from the last state without one: state 32 takes entry 1 and state 74
    // takes entry 43, while level names are indexed by the state itself.
    constexpr u32 last_without_cutscene = 31, last_with_cutscene = 74;
    if (state < title::Level::day_0) {
        return "";
    }
    const std::string level = checked_text(title::level_names[state]);
    const bool has_cutscene = state > last_without_cutscene && state <= last_with_cutscene;
    return has_cutscene ? level + " " + checked_text(title::cutscene_names[state - last_without_cutscene]) : level;
}

/// One action of a state, as the image's tables have it: its number and its place in the game's code.
std::string action_of(u8 number, Ptr<const Callback<void()>> actions) {
    // A number of 6 or more would lie outside the table of actions, so it is shown with the
    // address 0 instead of being looked up.
    constexpr u8 action_count = 6;
    char text[32];
    std::snprintf(text, sizeof(text), "%u at 0x%06X", number, number < action_count ? actions[number].address : 0);
    return text;
}

bool keeps_return_point(u32 state) {
    // return_point_is_kept takes no argument, so the state is put into the player's progress for
    // the length of the call. The old level has to go back before returning, or the game would go
    // on with the state that was asked about last.
    auto& level = title::player_progress->level;
    const auto before = std::exchange(level, static_cast<s16>(state));
    const bool is_kept = title::return_point_is_kept();
    level = before;
    return is_kept;
}

void list_states() {
    constexpr u32 state_count = 75;
    for (u32 state = 1; state <= state_count; ++state) {
        // The tables of exits, entries and runs begin with state 1, so state 1 has entry 0 and
        // state 75 has entry 74.
        const u32 i = state - 1;
        std::fprintf(stderr, "[BOOT] state %u %s: ends by %s, begins by %s, runs by %s%s\n", state,
                     name_of_state(state).c_str(), action_of(title::state_exits[i], title::state_exit_actions).c_str(),
                     action_of(title::state_enters[i], title::state_enter_actions).c_str(),
                     action_of(title::state_runs[i], title::state_run_actions).c_str(),
                     keeps_return_point(state) ? ", keeps the return point" : "");
    }
    std::fprintf(stderr, "[BOOT] the opening begins with %s, the menu with page %d\n",
                 *title::opening_was_shown ? "its title picture" : "its movies",
                 static_cast<int>(*title::first_frontend_page));
}

}  // namespace

void report_image() {
    if (guest::count_functions_of_image() == 0) {
        return;
    }
    const std::vector<CodeCall> calls = find_calls();
    report_numbers();
    report_arguments();
    report_original_arguments();
    report_library_calls(calls);
    report_sound_methods();
    report_links(calls);
    // Comes last and depends on the setting, as it lists every state whether or not something
    // differs.
    if (app::settings().debug_logs) {
        list_states();
    }
}

}  // namespace extras
