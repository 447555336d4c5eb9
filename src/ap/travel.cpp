// The list follows the levels: each day and night, and below it the set pieces that belong there.
#include "ap/travel.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "ap/bridge.h"
#include "ap/catalog.h"
#include "ap/script_checks.h"
#include "app/input_clock.h"
#include "extras/menu_pages.h"
#include "extras/trainer/travel.h"
#include "title/system/game_state.h"

namespace ap {
namespace {

using namespace std::chrono_literals;
using title::Level::beam_duel, title::Level::day_0, title::Level::day_6;

struct Place {
    std::string name;
    std::string script;    // starts a set piece of a level that has more to it; empty for a whole level
    std::string item;      // opens the place
    std::string hub_item;  // so does this one, which a set piece with a script needs as well
    s32 level;
    bool is_set_piece;
};

// A piece without a script has a level of its own, between its hub's and the next hub's; one with
// a script shares the hub's level. With hubs at 10 and 20, a piece at 13 without a script belongs
// to the first, and one with a script must be at 10.
bool belongs_to(const Place& piece, const Place& hub, s32 next_hub_level) {
    return piece.script.empty() ? piece.level > hub.level && piece.level < next_hub_level : piece.level == hub.level;
}

std::vector<Place> make_places() {
    std::vector<Place> hubs, pieces, places;
    for (const auto& [name, item] : catalog().items) {
        const bool is_piece = item.kind == "dungeon";
        if (item.level && (is_piece || item.kind == "pass")) {
            const std::size_t ending = std::string_view(is_piece ? " Pass" : " Unlock").size();
            // Only the length of the ending counts: "Cave Pass" loses five characters and becomes
            // "Cave". A shorter name is kept whole, because the unsigned subtraction would wrap
            // around.
            const std::string place = name.substr(0, name.size() < ending ? name.npos : name.size() - ending);
            (is_piece ? pieces : hubs).push_back({place, item.script, name, "", *item.level, is_piece});
        }
    }
    // Stable, so that places of the same level keep the catalog's order.
    std::ranges::stable_sort(hubs, {}, &Place::level);
    std::ranges::stable_sort(pieces, {}, &Place::level);
    for (std::size_t i = 0; i < hubs.size(); ++i) {
        // The last hub has no successor and takes each later piece without a script. A piece that
        // fits no hub is left out of the list.
        const s32 next_level = i + 1 < hubs.size() ? hubs[i + 1].level : std::numeric_limits<s32>::max();
        places.push_back(hubs[i]);
        for (const Place& piece : pieces) {
            if (belongs_to(piece, hubs[i], next_level)) {
                places.push_back(piece);
                places.back().hub_item = piece.script.empty() ? "" : hubs[i].item;
            }
        }
    }
    return places;
}

/// Null past the last one.
const Place* find_place(u32 index) {
    // Built at the first call, from the catalog as it is then, and not changed afterwards. So
    // indices and pointers into it stay valid, and several threads may read it.
    static const std::vector<Place> places = make_places();
    return index < places.size() ? &places[index] : nullptr;
}

bool is_open(const Place& place) {
    if (!app::multiworld_is_enabled()) {
        return false;
    }
    // The level day_0 needs no item, but it too is closed while the multiworld is off.
    const bool is_tutorial = place.level == day_0 && !place.is_set_piece;
    return is_tutorial || (has_item(place.item) && (place.hub_item.empty() || has_item(place.hub_item)));
}

// The type is wider than u32, so no index that is asked for can equal -1.
constexpr s64 nowhere = -1;
std::atomic<s64> wish = nowhere;  // an index of the list

}  // namespace

// Past the end the entry is left untouched. Whether a place is open is worked out anew at each
// call, since items may come in between.
bool travel_entry(u32 index, app::TravelEntry& entry) {
    const Place* const place = find_place(index);
    if (place) {
        entry = {place->name.c_str(), place->level, place->is_set_piece, is_open(*place)};
    }
    return place;
}

void travel_request(u32 index) {
    wish = index;
}

void travel_depart() {
    // Taking the wish and clearing it is one step, so it is used once and a request from another
    // thread is not lost. A wish for a closed place is dropped, not kept until its item comes.
    const s64 index = wish.exchange(nowhere);
    const Place* const place = index == nowhere ? nullptr : find_place(static_cast<u32>(index));
    if (!place || !is_open(*place)) {
        return;
    }
    std::fprintf(stderr, "[AP] travel: %s (level %d)\n", place->name.c_str(), place->level);
    // The last day begins with what follows the last duel.
    last_scene_is_visited = place->level == day_6 && place->script.empty();
    // A set piece with a script on day_6 takes the other way, and any other journey clears the
    // flag again.
    if (last_scene_is_visited) {
        extras::travel_to(beam_duel, goal_script);
    } else {
        extras::travel_to(static_cast<u32>(place->level), place->script.c_str());
    }
}

void travel_forget() {
    wish = nowhere;
    last_scene_is_visited = false;
}

void TravelChord::update(app::PadState& pad) {
    // The bits of the buttons are counted from PadUp.
    constexpr u16 start = 1 << (app::PadStart - app::PadUp), back = 1 << (app::PadBack - app::PadUp);
    constexpr u8 pulled = 128, touched = 64;  // beyond which a trigger is so
    constexpr auto start_time = 120ms, release_time = 500ms;

    const u8 left = pad.analog[app::PadLeftTrigger], right = pad.analog[app::PadRightTrigger];
    const bool back_is_held = pad.buttons & back;
    const std::chrono::nanoseconds now = app::input_time();
    // Back must go down while both triggers are already pulled. Holding it does not open the page
    // again; it has to be released first.
    if (left > pulled && right > pulled && back_is_held && !back_was_held_) {
        extras::menu_pages_open_travel_soon();
        time_ = now;
        std::fprintf(stderr, "[AP] travel window (triggers %u/%u, Back)\n", left, right);
    }
    // Remembers the real button, not the state masked below, or a held Back would look newly
    // pressed at the next update.
    back_was_held_ = back_is_held;
    // One trigger beyond 64 is enough to hide Back, even without the chord. The 500 ms cover a
    // player who lets go of the triggers before Back.
    if (left > touched || right > touched || (time_ && now - *time_ < release_time)) {
        pad.buttons &= static_cast<u16>(~back);
    }
    // Start is held for 120 ms from the chord on, however briefly the player pressed.
    if (time_ && now - *time_ < start_time) {
        pad.buttons |= start;
    }
}

}  // namespace ap
