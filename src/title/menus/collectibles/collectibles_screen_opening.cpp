// The screen opens on the page that the occasion asks for, and gives back what its page holds when it closes.
#include "title/menus/collectibles/collectibles_screen_opening.h"

#include <algorithm>

#include "title/hero/controller.h"
#include "title/menus/collectibles/card_album.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/held_item_page.h"
#include "title/menus/collectibles/presentation_book.h"
#include "title/menus/collectibles/presentation_player.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/progress_block.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

// Opens the collectibles screen for the game and for scripts, and closes it. The openers first run
// the common preparation, or at least set the game state, and then start a presentation. The
// common steps reset shared values such as presentation_is_busy and album_mode, so an opener that
// needs others writes them afterwards. Closing hands back what the present state holds and sets
// the closing state, which the screen's next update carries out.
constexpr s32 card_count = std::size(ProgressBlock{}.card_counts);

constexpr Ptr<u8> collectibles_unread_flag{0x3308E1};  // cleared when the screen opens; nobody reads it

GUEST_FUNCTION(sub_00040CB0, collectibles_screen_open);
// Does not touch collectibles_state. If that is still entry, the first update of the screen picks
// the page; the other openers choose a state after this call.
void collectibles_screen_open() {
    constexpr Number widest_swing{0x1FAC6C, 10};
    constexpr s16 progress_book_entry = 5;
    spell_cast_end(*hero_actor, hero_controller_get());
    game_state_set(GameState::collectibles);
    *arrow_swing = static_cast<f32>(widest_swing);
    *arrow_swing_direction = -1;
    *presentation_is_busy = false;
    // The progress book gets its inventory entry only once it has a page to show.
    if (progress_book_page_count() > 0) {
        progress_block_add_inventory_entry(progress_book_entry);
    }
    *collectibles_unread_flag = 0;
}

GUEST_FUNCTION(sub_00041010, collectibles_screen_open_current_tasks);
void collectibles_screen_open_current_tasks() {
    collectibles_screen_open();
    *collectibles_state = CollectiblesState::tasks;
}

// ---- Cards ----

/// Opens the album at a card, by its index.
static void show_card(CollectiblesState state, s32 card) {
    *album_mode = 0;
    // album_mode is already 0 here, so a caller that wants to trade sets it after this function
    // returns.
    presentation_scene_open_cards(state);
    // Card index 37 turns the album to page 3 and the cursor to slot 7.
    card_album_select(card);
    // Loaded whether or not the player owns the card, unlike when he moves the cursor in the
    // album.
    collectible_picture_show_card(static_cast<s16>(card));
    *presentation_is_busy = false;
}

GUEST_FUNCTION(sub_000461B0, collectibles_screen_show_card);
void collectibles_screen_show_card(s32 card) {
    // Cards are numbered from 1 here, and 0 is taken as 1: both give index 0. With any number
    // outside the range the screen does not open at all.
    if (card >= 0 && card <= card_count) {
        collectibles_screen_open();
        show_card(CollectiblesState::card_album, std::max(card - 1, 0));
    }
}

constexpr Ptr<s32> awarded_card_count{0x33090C};  // nobody sets it: take 5

GUEST_FUNCTION(sub_0003FF90, collectibles_screen_show_five_cards);
void collectibles_screen_show_five_cards(s32 card_1, s32 card_2, s32 card_3, s32 card_4, s32 card_5) {
    // Sets the game state without the rest of collectibles_screen_open, so the arrows keep their
    // swing and no inventory entry is added.
    game_state_set(GameState::collectibles);
    s32 cards[] = {card_1, card_2, card_3, card_4, card_5};
    for (s32& card : cards) {
        // Numbers from 1 become indices, and those out of range move to the nearest card. So 12,
        // 3, 0, 7, 3 become 11, 2, 0, 6, 2.
        card = std::clamp(card - 1, 0, card_count - 1);
    }
    // Sorted into album order, with duplicates kept: the five above become 0, 2, 2, 6, 11. The
    // sort must come before the copy and before the first card is taken, so that both begin with
    // the lowest.
    std::ranges::sort(cards);
    std::ranges::copy(cards, awarded_cards.begin());
    *awarded_card_count = std::size(cards);
    *awarded_card_position = 0;
    show_card(CollectiblesState::awarded_cards, cards[0]);
}

constexpr Ptr<u8> card_trade_unread_flag{0x33102C};  // cleared when a card trade opens; nobody reads it

GUEST_FUNCTION(sub_00040F80, collectibles_screen_open_card_trade);
void collectibles_screen_open_card_trade() {
    constexpr s16 trading = 1;
    collectibles_screen_open();
    *card_trade_unread_flag = 0;
    // The trading mode is set after this call, which would otherwise put it back to 0.
    show_card(CollectiblesState::card_album, 0);
    *album_mode = trading;
}

// ---- What scripts ask for ----

namespace {

/// Presentation that a script can open, with as many entries.
struct ScriptPresentation {
    // Key by which find_case matches a row with the value that script_presentation_entries holds
    // for a kind.
    u32 place;
    void (*open)(s32 entry);
    s32 entry_count;
};

void open_grid(s32 page) {
    presentation_scene_open_grid();
    *grid_page = static_cast<s16>(page);
    *presentation_is_busy = true;
}

// Leaves album_mode as it is. The picture is that of the first card on the page: page 3 loads card
// index 30.
void open_album(s32 page) {
    presentation_scene_open_cards(CollectiblesState::card_album);
    *selected_entry = static_cast<s16>(page);
    collectible_picture_show_card(static_cast<s16>(page * cards_on_page));
}

void open_album_to_look(s32 page) {
    *album_mode = 0;
    open_album(page);
}

void open_spell_book(s32 page) {
    *collectibles_state = CollectiblesState::held_items;
    // The held items page is set up underneath the spell book. While presentation_is_busy is set,
    // collectible_picture_end_row returns to that page, which then needs these pictures.
    held_item_page_request_pictures();
    *held_item_cursor = 0;
    presentation_scene_open_row();
    *selected_entry = static_cast<s16>(page);
    *presentation_is_busy = true;
}

void open_marked_entry(s32 entry) {
    // Marked before it is shown, so that collectible_picture_show_entry picks the entry's own
    // picture and not number 13. The index has already been limited to 0 to 12.
    player_progress->marked_entries[entry] = 1;
    presentation_scene_open_marked();
    *selected_entry = static_cast<s16>(entry);
}

void open_item_detail(s32) {
    presentation_scene_open_item_detail();
    *selected_entry = 0;
}

}  // namespace

GUEST_FUNCTION(sub_00041020, collectibles_screen_open_presentation);
void collectibles_screen_open_presentation(u32 kind, s32 number) {
    constexpr Array<const u32, 6> script_presentation_entries{0x410CC};  // by kind
    constexpr ScriptPresentation presentations[] = {
        {0x41043, open_grid, 6},       {0x41058, open_album_to_look, 11}, {0x41061, open_album, 11},
        {0x4107A, open_spell_book, 6}, {0x410A5, open_marked_entry, 13},  {0x410BA, open_item_detail, 1},
    };
    // Runs before the kind is looked up, so an unknown kind still opens the screen. It also clears
    // presentation_is_busy, which open_grid and open_spell_book set again later.
    collectibles_screen_open();
    if (const ScriptPresentation* const found = find_case(presentations, script_presentation_entries, kind)) {
        // Scripts count from 1, and 0 or less means the first entry. For the grid with its 6
        // pages, 6 gives index 5, while 7 gives 6, which is too high and falls back to 0.
        const s32 entry = std::max(number - 1, 0);
        found->open(entry < found->entry_count ? entry : 0);
    }
}

// ---- Closing ----

/// Gives back what the page that shows now holds.
static void leave_page() {
    // Several of these routines write collectibles_state themselves, for example to inventory.
    // That has no lasting effect here, as the caller sets closing afterwards.
    switch (*collectibles_state) {
        case CollectiblesState::held_items:
            return held_item_page_drop_pictures();
        case CollectiblesState::map:
            return collectible_picture_drop_map();
        case CollectiblesState::tracked_entries:
        // The notice page shares the pictures of the tracked entries, so both states drop the same
        // set.
        case CollectiblesState::notice:
            return collectible_picture_drop_tracked();
        case CollectiblesState::card_album:
        case CollectiblesState::awarded_cards:
            presentation_scene_end_cards();
            return;
        case CollectiblesState::marked:
        case CollectiblesState::task_book:
            return collectible_picture_end_marked();
        case CollectiblesState::grid:
            return presentation_player_end_grid();
        case CollectiblesState::spell_book:
            collectible_picture_end_row();
            // A spell book opened over the held items page leaves two sets to give back: the item
            // pictures, dropped above, and those of the page beneath.
            if (*saved_collectibles_state == CollectiblesState::held_items) {
                held_item_page_drop_pictures();
            }
            return;
        case CollectiblesState::item_detail:
            return collectible_picture_end_item_detail();
        case CollectiblesState::progress_book:
            return collectible_picture_end_status_page();
        default:
            return;
    }
}

GUEST_FUNCTION(sub_00040E80, collectibles_screen_close);
void collectibles_screen_close() {
    // A second call while the screen is closing does nothing, so no picture is dropped twice. The
    // page must be left before the state changes, because leave_page uses the state to tell what
    // is held.
    if (*collectibles_state != CollectiblesState::closing) {
        leave_page();
        *collectibles_state = CollectiblesState::closing;
    }
}

}  // namespace title
