// The gallery opens for who has found most of the cards.
#include "title/menus/bonus_choice_page.h"

#include "guest/substitute.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/menu_input.h"
#include "title/menus/picture_gallery_page.h"
#include "title/progress/progress_block.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Runs a menu page of three rows, whose enum values serve as the selection in bonus_row, as the
// drawing order and as the index of the text keys. Each pass of input moves the selection first
// and then acts on confirm or back. Moving and drawing both ask gallery_is_open(), so the cursor
// steps over the row that is drawn grey; choose() makes no such test and relies on that.
enum BonusRow : s32 { first_choice, gallery, last_choice, row_count };

bool gallery_is_open() {
    constexpr u32 cards_wanted = 100;
    return progress_block_count_cards() > cards_wanted;
}

void choose(s32 row) {
    frontend_page_play_sound(MenuSound::confirm);
    switch (row) {
        case first_choice:
            return frontend_page_leave(-3);
        case gallery:
            *gallery_index = -1;
            return frontend_page_change(FrontendPage::gallery);
        // Takes last_choice and also any value outside the enum.
        default:
            return frontend_page_leave(-2);
    }
}

}  // namespace

GUEST_FUNCTION(sub_0001CFF0, bonus_choice_page_move);
void bonus_choice_page_move(s32 step) {
    const auto move = [step] {
        // Leaving one end enters at the other: 2 + 1 becomes 0, and 0 - 1 becomes 2.
        const s32 row = *bonus_row + step;
        *bonus_row = row >= row_count ? 0 : row < 0 ? row_count - 1 : row;
    };
    move();
    if (*bonus_row == gallery && !gallery_is_open()) {
        // Repeats the step in the same direction, so a closed gallery is passed from either side:
        // 0 goes to 2, and 2 to 0.
        move();
    }
}

GUEST_FUNCTION(sub_0001FB80, bonus_choice_page_input);
void bonus_choice_page_input() {
    const MenuInput input = frontend_page_read_pad();
    // Stands before the fade test, so the cursor still moves during a fade. A press of confirm in
    // the same pass chooses the new row.
    if (input.down || input.up) {
        frontend_page_play_sound(MenuSound::move);
        bonus_choice_page_move(input.down ? 1 : -1);
    }
    if (*frontend_fades_out) {
        return;  // he has chosen already, or gone back
    }
    if (input.confirm) {
        choose(*bonus_row);
    } else if (input.back) {
        frontend_page_change(FrontendPage::main_menu);
        frontend_page_play_sound(MenuSound::back);
    }
}

/// The page of a title whose own code for it is not there.
static void draw_page() {
    // In the order of BonusRow, since the row number picks the key.
    constexpr const char* keys[] = {"credits", "gallery", "epilogue"};
    constexpr f32 x = 200, first_y = 180, spacing = 56;
    frontend_page_draw_title("bonus");
    for (s32 row = 0; row < row_count; ++row) {
        const f32 y = first_y + spacing * static_cast<f32>(row);
        if (row == gallery && !gallery_is_open()) {
            text_set_colour(0.5f, 0.5f, 0.5f, 1);
            text_set_scale(1);
            frontend_text_draw(frontend_text(keys[row]), TextAlignment::left, x, y);
        } else {
            frontend_row_draw(frontend_text(keys[row]), row, *bonus_row, x, y, 1.3f);
        }
    }
    frontend_row_draw_label();
    frontend_row_draw_value();
}
GUEST_SUBSTITUTE(sub_00020900, draw_page);

}  // namespace title
