// The screen is in one state at a time, each with a routine that reads the pad and one that draws.
#include "title/menus/collectibles/collectibles_screen.h"

#include "guest/substitute.h"
#include "title/characters/bystanders/card_screen_lines.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/effects/placed_sparkles.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/input/active_pad.h"
#include "title/menus/collectibles/card_album.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/current_task_page.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/held_item_page.h"
#include "title/menus/collectibles/inventory_page.h"
#include "title/menus/collectibles/map_page.h"
#include "title/menus/collectibles/notice_page.h"
#include "title/menus/collectibles/presentation_book.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_player.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/collectibles/progress_book_page.h"
#include "title/menus/collectibles/sparkle_layer.h"
#include "title/menus/collectibles/spell_book.h"
#include "title/menus/collectibles/spell_button_fill.h"
#include "title/menus/collectibles/task_book_page.h"
#include "title/menus/collectibles/tracked_entry_page.h"
#include "title/menus/sparkle_field.h"
#include "title/progress/progress_block.h"
#include "title/text/game_text.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Dispatches each frame's update and draw through the pages table, which collectibles_state
// indexes. Updates move the screen on by writing that state, so a draw that follows can already
// show another page. The entry state picks the first page unless an opener has set a state itself.
// Closing undoes what is unfinished and leads to finished, which collectibles_screen_take_finished
// turns back into entry.
void enter() {
    // The flag counts for one opening only; it is cleared as soon as it has been followed.
    if (*opens_on_task_page) {
        *opens_on_task_page = false;
        *collectibles_state = CollectiblesState::tasks;
    } else {
        // This request is matched by held_item_page_drop_pictures when the screen closes from the
        // held items page.
        held_item_page_request_pictures();
        *collectibles_state = CollectiblesState::held_items;
        *held_item_cursor = 0;
    }
}

/// What the player has begun and not confirmed is undone.
void finish() {
    presentation_scene_release();
    *collectibles_state = CollectiblesState::finished;
    // Does nothing unless a trade is pending. Then the received card is removed, the traded one is
    // awarded again and a remark appears as a caption. A card that the player chose to keep is no
    // longer pending and stays.
    card_trade_refuse();
    *album_mode = 0;
    spell_button_fill_empty();
    progress_block_refresh_spell_props();
    progress_block_refresh_spell_parts();
}

// A null update or draw is skipped, and a state without a draw routine cannot be closed with the
// button. Framed pages get the arrows and the caption, captioned ones just the caption, plain ones
// neither.
struct Page {
    enum Look { plain, captioned, framed };

    void (*update)();
    void (*draw)();
    Look look;
};

/// By CollectiblesState.
constexpr Page pages[] = {
    {enter, nullptr, Page::plain},
    {nullptr, nullptr, Page::plain},
    {held_item_page_update, held_item_page_draw, Page::framed},
    {inventory_page_update, inventory_page_draw, Page::framed},
    {map_page_update, map_page_draw, Page::framed},
    {current_task_page_update, current_task_page_draw, Page::framed},
    {card_album_update, card_album_page_draw, Page::plain},
    {presentation_player_step_marked, presentation_page_draw_marked, Page::plain},
    {presentation_player_step_grid, presentation_page_draw_grid, Page::plain},
    {spell_book_update, spell_book_draw, Page::plain},
    {presentation_player_step_item_detail, presentation_page_draw_item_detail, Page::plain},
    {progress_book_update, progress_book_draw, Page::plain},
    {tracked_entry_page_update, tracked_entry_page_draw, Page::framed},
    {notice_page_update, notice_page_draw, Page::captioned},
    {[] { presentation_player_step_award(); }, card_album_page_draw, Page::plain},
    {task_book_update, task_book_draw, Page::plain},
    {finish, nullptr, Page::plain},
};
// Catches a missing or extra row, with closing at 16 and so 17 rows, but not two rows in the wrong
// order.
static_assert(std::size(pages) == CollectiblesState::closing + 1);

/// The arrows beside a page swing to and fro.
void swing_arrows() {
    constexpr Number growth{0x1FB5A0, 1.2}, shrinkage{0x1FAC2C, 0.8};
    constexpr Number widest{0x1FAC6C, 10};
    f32 &swing = *arrow_swing, &direction = *arrow_swing_direction;
    // From 1 the swing grows by a factor of 1.2 and reaches 8.9 after 12 frames; the 13th would
    // give 10.7, so it is held at 10 and turns. It then shrinks by 0.8 to 1.07 after 10 frames,
    // and the 11th falls below 1, is set to 1 and turns again. Factors would never move a swing of
    // 0, so 1 is the lower end.
    if (direction == -1) {
        swing = static_cast<f32>(swing * shrinkage);
        if (swing <= 1) {
            swing = direction = 1;
        }
    } else {
        swing = static_cast<f32>(swing * growth);
        if (swing >= widest) {
            swing = static_cast<f32>(widest);
            direction = -1;
        }
    }
}

// Indexes the table without a check, so the state must have been tested before. The entry,
// finished and closing states have no draw routine and are thereby ruled out.
bool can_be_closed() {
    return pages[*collectibles_state].draw && !*presentation_is_busy;
}

void draw_arrows() {
    constexpr Number left{0x1FB530, 32};
    constexpr Number right_arrow_left{0x2018B0, 576};   // left edge of the arrow on the right
    constexpr Number right_arrow_right{0x2018B4, 608};  // right edge of the arrow on the right
    // The swing pushes both arrows outwards, while the buttons stay still. At 10 the left arrow
    // spans 22 to 54 and the right one 586 to 618.
    const f64 swing = *arrow_swing;
    page_box_draw(page_turn_pictures[PageTurnPicture::previous_arrow].material, left - swing, 232, 2 * left - swing,
                  264);
    page_box_draw(page_turn_pictures[PageTurnPicture::next_arrow].material, swing + right_arrow_left, 232,
                  swing + right_arrow_right, 264);
    page_box_draw(page_turn_pictures[PageTurnPicture::previous_button].material, 48, 216, 112, 280);
    page_box_draw(page_turn_pictures[PageTurnPicture::next_button].material, 528, 216, 592, 280);
}

void set_text_scale() {
    constexpr Number scale_of_small_letters{0x1FB5A0, 1.2};
    constexpr u32 first_language = 13, last_language = 16;
    // Both ends belong to the range: languages 13, 14, 15 and 16 get 1.2, all others 1.
    const bool has_small_letters = *game_language >= first_language && *game_language <= last_language;
    *collectibles_text_scale = has_small_letters ? static_cast<f32>(scale_of_small_letters) : 1;
}

}  // namespace

GUEST_FUNCTION(sub_000462A0, collectibles_screen_update);
void collectibles_screen_update() {
    swing_arrows();
    // The timers for the card lines run before the state is looked at, so they advance on every
    // page and also when the state has no row.
    card_screen_line_timer_advance();
    card_screen_line_watch_update();
    if (*collectibles_state >= std::size(pages)) {
        return;
    }
    // The close button goes before the page's own routine, which is skipped in that frame. The
    // state is then closing, and finish runs at the next update.
    if (can_be_closed() && presentation_is_pressed(close_screen_control)) {
        collectibles_screen_close();
    } else if (const auto update = pages[*collectibles_state].update) {
        update();
    }
}

GUEST_FUNCTION(sub_00045A30, collectibles_screen_draw);
void collectibles_screen_draw() {
    constexpr Page nothing{};
    sparkle_layer_update();
    set_text_scale();
    sparkle_layer_draw();
    // A state beyond the table gets an empty page, so the sparkles are still drawn but no arrows,
    // page or caption.
    const Page& page = *collectibles_state < std::size(pages) ? pages[*collectibles_state] : nothing;
    if (page.look == Page::framed) {
        draw_arrows();
    }
    if (page.draw) {
        page.draw();
    }
    if (page.look != Page::plain) {
        presentation_page_draw_screen_caption(320, 52);
    }
    // Set last, so that the screen's own scale is in force afterwards, whatever scale the page or
    // its caption used.
    text_set_scale(*collectibles_text_scale);
}

GUEST_FUNCTION(sub_000369F0, collectibles_screen_take_finished);
// The state itself is the signal: reading it also resets it, so a second call returns false until
// the screen has finished again.
bool collectibles_screen_take_finished() {
    if (*collectibles_state != CollectiblesState::finished) {
        return false;
    }
    *collectibles_state = CollectiblesState::entry;
    return true;
}

/// Sparkles of other sizes than on the page of saved games: how large, only the game's own code tells.
static void reset_sparkles() {
    *collectibles_sparkle_picture = resource_acquire(sparkle_name);
    *collectibles_sparkle_material =
        screen_picture_material(resource_fetch(*collectibles_sparkle_picture).as<TextureRecord>());
    sparkles_reset(*collectibles_sparkles);
    sparkle_layer_update();
}
GUEST_SUBSTITUTE(sub_00040B40, reset_sparkles);

}  // namespace title
