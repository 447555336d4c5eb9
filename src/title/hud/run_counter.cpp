// What the player has reached in a counting challenge.
#include "title/hud/run_counter.h"

#include <algorithm>

#include "title/hud/held_picture.h"
#include "title/hud/hud_count.h"
#include "title/system/player_progress.h"

namespace title {

// Shows a picture with the current challenge count for a few seconds, and files that count as a
// best result when a run ends. Showing the counter sets a shared timer, which each draw runs down
// and also turns into opacity. Starting a run records its kind, which ending it needs to choose
// the record to update.
constexpr Ptr<Ptr<ResourceRecord>> run_counter_picture{0x322CC8};

GUEST_FUNCTION(sub_0001A250, run_counter_load);
void run_counter_load() {
    *run_counter_time = 0;
    held_picture_load(run_counter_picture_name, run_counter_picture, run_counter_texture);
}

GUEST_FUNCTION(sub_0001A2A0, run_counter_release);
void run_counter_release() {
    held_picture_release(run_counter_picture, run_counter_texture);
}

GUEST_FUNCTION(sub_0001A280, run_counter_show);
void run_counter_show() {
    constexpr f32 display_time = 3;
    *run_counter_time = display_time;
}

GUEST_FUNCTION(sub_0001A2D0, run_counter_draw);
void run_counter_draw() {
    if (!(*run_counter_time > 0)) {
        return;
    }
    hud_count_pass_time(*run_counter_time);
    if (*run_counter_texture) {
        hud_count_draw(*run_counter_texture, 64, player_progress->challenge_count,
                       hud_count_opacity(*run_counter_time));
    }
}

GUEST_FUNCTION(sub_0001A4C0, run_counter_start);
void run_counter_start(u32 kind) {
    *count_is_running = true;
    *count_kind = kind;
}

GUEST_FUNCTION(sub_0001A4E0, run_counter_end);
s32 run_counter_end() {
    // Kinds do not map straight to places: kind 2 gives index 1 and so best_counts[3].
    constexpr u32 places_of_best_counts[] = {1, 3, 4, 5};  // by kind, from 1 on
    const s16 count = player_progress->challenge_count;
    // Kind 0 wraps to the largest u32 and fails the bound, so no best result changes, yet the
    // count is still returned and cleared.
    if (const u32 index = *count_kind - 1; index < std::size(places_of_best_counts)) {
        s16& best = player_progress->best_counts[places_of_best_counts[index]];
        best = std::max(best, count);
    }
    player_progress->challenge_count = 0;
    *count_is_running = false;
    *count_kind = 0;
    return count;
}

}  // namespace title
