// First the pages of found things, two on each, then those of finished tasks, four on each.
#include "title/menus/collectibles/task_book_page.h"

#include <algorithm>
#include <vector>

#include "title/hud/quest_item_notice.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/progress_block.h"
#include "title/progress/task_list.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"
#include "title/text/text_state.h"

namespace title {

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
        if (const s32 entry = progress_block_get_found_entry(page * 2 + i); entry >= 0) {
            write(quest_texts[entry], columns[i], first_line);
        }
    }
    if (is_loose) {
        text_set_line_spacing(1);
    }
}

/// Four tasks, each in its place; -1: none.
using TaskPage = s32[4];
constexpr Array<const TaskPage, 16> task_book_tasks{0x211DF8};

static bool is_finished(s32 task) {
    return task >= 0 && task < task_texts.size() && player_progress->task_states[task] >= TaskState::completed;
}

/// Pages without a finished task are left out. In a multiworld these can be the first ones.
static std::vector<const TaskPage*> pages_of_tasks() {
    std::vector<const TaskPage*> pages;
    for (const TaskPage& page : task_book_tasks) {
        if (std::ranges::any_of(page, is_finished)) {
            pages.push_back(&page);
        }
    }
    return pages;
}

static void draw_finished_tasks(const TaskPage& page) {
    constexpr Vec2 places[] = {{62, first_line}, {62, second_line}, {336, first_line}, {336, second_line}};
    for (std::size_t i = 0; i < std::size(places); ++i) {
        if (is_finished(page[i])) {
            write(task_texts[page[i]], places[i].x, places[i].y);
        }
    }
}

static s32 found_page_count() {
    return (static_cast<s32>(progress_block_count_found_entries()) + 1) / 2;
}

s32 task_book_page_count() {
    return found_page_count() + static_cast<s32>(pages_of_tasks().size());
}

GUEST_FUNCTION(sub_0003D1B0, task_book_draw);
void task_book_draw() {
    page_draw_scene();
    if (*presentation_step != PresentationSteps::waiting) {
        return;
    }
    const s32 page = *selected_entry, first_task_page = found_page_count();
    const auto task_pages = pages_of_tasks();
    if (page < first_task_page) {
        draw_found_entries(page);
    } else if (page < task_book_page_count()) {
        draw_finished_tasks(*task_pages[static_cast<std::size_t>(page - first_task_page)]);
    }
    PageText{.scale = smaller}.set();
    page_numbered_text_draw(page_key, page + 1, 184, 430);
    page_draw_arrows(page > 0, page < task_book_page_count() - 1, 3);
    presentation_page_draw_caption(320, 40);
}

}  // namespace title
