// Two books of the inventory open like all presentations: one with the player's records, one with what he has done.
#include "title/menus/collectibles/presentation_book.h"

#include <algorithm>

#include "title/files/resource_loader.h"
#include "title/input/active_pad.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/presentation_player.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/progress_block.h"
#include "title/system/player_progress.h"
#include "title/text/picture_table.h"

namespace title {

// Runs two books as presentations that share selected_entry, the page counted from 0. Opening a
// book resets the shared state here first and then sets up its scene. From then on each update
// hands presentation_run a set of functions for showing, reading the buttons, turning and ending.
// Reading the buttons starts a turn but leaves the page number alone; turn_to changes it. The
// number of pages is worked out from the player's progress whenever the buttons are read.
static void begin(CollectiblesState state) {
    *collectibles_state = state;
    *selected_entry = 0;
    *presentation_step = PresentationStep::opening;
    *presentation_camera_distance = static_cast<f32>(closed_presentation_distance);
    *album_slot = 0;
}

// Checks no limits; read_buttons has to refuse a turn past either end before it starts.
static void turn_to(s16 direction) {
    *selected_entry = static_cast<s16>(*selected_entry + direction);
}

static void read_buttons(s32 page_count) {
    // Leaving goes first, so a page button pressed together with it has no effect.
    if (presentation_leave_when_asked()) {
        return;
    }
    const s32 page = *selected_entry;
    // With 3 pages, forward works on pages 0 and 1 and back on 1 and 2. With no pages at all, page
    // 0 allows neither. If both buttons are pressed and forward is possible, forward wins.
    const bool forward = presentation_is_pressed(next_page_control) && page < page_count - 1;
    if (forward || (presentation_is_pressed(previous_page_control) && page > 0)) {
        collectibles_sound_play(CollectiblesSound::page_turn);
        presentation_turn(forward);
        *album_slot = 0;
    }
}

// ---- Records ----

s32 progress_book_page_count() {
    const ProgressBlock& progress = *player_progress;
    const s32 records[] = {progress.best_counts[1], progress.best_counts[3], progress.best_counts[4],
                           progress.best_counts[5], progress.best_flight_score};
    // A negative record means there is none, while 0 counts. Records of 3, -1, 0, -1 and -1 give
    // two pages.
    return static_cast<s32>(std::ranges::count_if(records, [](s32 record) { return record >= 0; }));
}

GUEST_FUNCTION(sub_0003C520, progress_book_open);
void progress_book_open() {
    constexpr u32 plain = 0, flight_picture = 32;
    begin(CollectiblesState::progress_book);
    presentation_scene_open_kind(plain, true);
    collectible_picture_demand_items();
    resource_demand(picture_table_find(flight_picture));
}

GUEST_FUNCTION(sub_0003C5E0, progress_book_update);
void progress_book_update() {
    presentation_run({
        .show = [] {},
        .read = [] { read_buttons(progress_book_page_count()); },
        .turn = turn_to,
        .end = collectible_picture_end_status_page,
    });
}

// ---- Tasks ----

TaskBookPages task_book_pages() {
    constexpr s32 tasks_on_page = 4, entries_on_page = 2;
    const s32 tasks = static_cast<s32>(progress_block_count_completed_tasks());
    const s32 entries = static_cast<s32>(progress_block_count_found_entries());
    // Both divisions round up, so a page that is partly filled counts: 5 tasks give (5 + 3) / 4 =
    // 2 pages, 3 entries give (3 + 1) / 2 = 2, and 0 gives 0.
    return {(entries + entries_on_page - 1) / entries_on_page, (tasks + tasks_on_page - 1) / tasks_on_page};
}

GUEST_FUNCTION(sub_0003D980, task_book_open);
void task_book_open() {
    begin(CollectiblesState::task_book);
    presentation_scene_build(task_book_model_name);
}

GUEST_FUNCTION(sub_0003CE10, task_book_update);
void task_book_update() {
    presentation_run({
        .show = [] { collectible_picture_show_entry(static_cast<u32>(*selected_entry)); },
        .read =
            [] {
                const TaskBookPages pages = task_book_pages();
                // Both kinds of pages are numbered in one run: 2 and 2 make pages 0 to 3.
                read_buttons(pages.found + pages.tasks);
            },
        .turn =
            [](s16 direction) {
                collectibles_sound_play(CollectiblesSound::page_turn);
                turn_to(direction);
            },
        .end = collectible_picture_end_marked,
    });
}

}  // namespace title
