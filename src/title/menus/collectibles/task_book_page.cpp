// First the pages of found things, two on each, then those of finished tasks, four on each.
#include "title/menus/collectibles/task_book_page.h"

#include "title/hud/quest_item_notice.h"
#include "title/menus/collectibles/presentation_book.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/progress_block.h"
#include "title/progress/task_list.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"
#include "title/text/text_state.h"

namespace title {

// Draws the spread of the book that selected_entry points at, counting found pages first and task
// pages after them. task_book_draw draws the scene, stops there unless the presentation is
// waiting, and then hands a page number that starts at 0 to one of two helpers. Each helper turns
// page and place into an index, looks up a text and passes it to write, which sets the text state
// before drawing.
static constexpr Number smaller{0x201130, 0.9};
static constexpr f32 first_line = 76, second_line = 204;

static void write(Ptr<char> text, f32 left, f32 y) {
    constexpr f32 width = 240;
    PageText{.alignment = TextAlignment::left, .scale = smaller, .left = left, .width = width}.set();
    page_notice_draw(text, 0, y);
}

static void draw_found_entries(s32 page) {
    constexpr f32 columns[] = {62, 340};
    constexpr u32 loose_language = 9;  // its letters are higher
    const bool is_loose = *game_language == loose_language;
    if (is_loose) {
        text_set_line_spacing(1.15f);
    }
    for (s32 i = 0; i < std::ssize(columns); ++i) {
        // Page 2 asks for entries 4 and 5; a negative answer leaves its column blank.
        if (const s32 entry = progress_block_get_found_entry(page * 2 + i); entry >= 0) {
            write(quest_texts[entry], columns[i], first_line);
        }
    }
    // The spacing stays set in the text state, so it goes back to 1 before the page number and
    // caption are drawn.
    if (is_loose) {
        text_set_line_spacing(1);
    }
}

/// Task at each place of the task pages, four to a page; -1: none.
constexpr Array<const s32, 64> task_book_tasks{0x211DF8};

static void draw_finished_tasks(s32 page) {
    constexpr Vec2 places[] = {{62, first_line}, {62, second_line}, {336, first_line}, {336, second_line}};
    for (s32 i = 0; i < std::ssize(places); ++i) {
        // Places run on across pages: page 1 covers 4 to 7. Behind the 64th the task is -1, so the
        // table is not read past its end.
        const s32 place = page * 4 + i, task = place < task_book_tasks.size() ? task_book_tasks[place] : -1;
        // An unfinished task leaves a gap; the others keep their places.
        if (task >= 0 && task < task_texts.size() && player_progress->task_states[task] >= TaskState::completed) {
            write(task_texts[task], places[i].x, places[i].y);
        }
    }
}

GUEST_FUNCTION(sub_0003D1B0, task_book_draw);
void task_book_draw() {
    page_draw_scene();
    if (*presentation_step != PresentationStep::waiting) {
        return;
    }
    const TaskBookPages pages = task_book_pages();
    const s32 page = *selected_entry;
    if (page < pages.found) {
        draw_found_entries(page);
    } else {
        // With 3 found pages, entry 4 is task page 1.
        draw_finished_tasks(page - pages.found);
    }
    PageText{.scale = smaller}.set();
    page_numbered_text_draw(page_key, page + 1, 184, 430);
    page_draw_arrows(page > 0, page < pages.found + pages.tasks - 1, 3);
    presentation_page_draw_caption(320, 40);
}

}  // namespace title
