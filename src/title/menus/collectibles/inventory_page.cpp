// Most entries of the inventory open something: an album, a book, a picture.
#include "title/menus/collectibles/inventory_page.h"

#include <algorithm>

#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/hud/inventory_counters.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/held_item_page.h"
#include "title/menus/collectibles/presentation_book.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/collectibles/spell_button_panel.h"
#include "title/system/case_table.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

// Shows the inventory in rows of seven, six and three framed slots and opens what belongs to the
// slot under inventory_cursor. The slots hold entry numbers from player_progress->inventory,
// counted from 1, so names and textures are looked up at the number less one. On confirm the
// number goes through a case table to a function that opens a presentation or refuses. Going back
// to the held items asks for their pictures first, since that page draws its slots from them.
constexpr s32 slot_count = std::size(ProgressBlock{}.inventory), last_reached_slot = 15;
constexpr s32 first_entry = 1, last_entry = 16;

using X = Ptr<const f32>;  // where a side stands, as the image has it

/// The last slot has no frame, and the cursor does not reach it.
constexpr SlotRow rows[] = {
    {0, 7, 180, X{0x1FB5E8}, X{0x2012AC}, 172, X{0x2012A0}, X{0x1FABA8}, X{0x1FAC68}, X{0x201238}, X{0x201230},
     X{0x20122C}},
    {7, 6, 248, X{0x201278}, X{0x201238}, 240, X{0x1FB600}, X{0x201228}, X{0x1FB5E8}, X{0x1FAFD4}, X{0x201228},
     X{0x1FC6B8}},
    {13, 3, 316, X{0x1FAFD4}, X{0x20123C}, 308, X{0x201220}, X{0x201224}, X{0x201238}, X{0x201234}, X{0x2012A8},
     X{0x2012A4}},
};

// Used-up entries stay in their slot and are drawn at half opacity.
bool is_used_up(s32 entry) {
    return (entry == 7 && player_progress->item_35_is_used_up) || (entry == 14 && player_progress->item_48_is_used_up);
}

void draw_slot(s32 slot) {
    const s32 entry = player_progress->inventory[slot];
    // Keeps entry - 1 within 0 to 15 for the lookups below. An empty slot ends here, so the cursor
    // on it shows no name.
    if (entry < first_entry || entry > last_entry) {
        return;
    }
    slot_picture_draw(rows, slot, inventory_entry_textures[entry - 1], is_used_up(entry) ? 0.5f : 1.0f);
    if (slot == *inventory_cursor) {
        FlatText{}.set();
        page_notice_draw(inventory_entry_names[entry - 1], 320, 408);
    }
}

// Decides about the hint alone. What confirm really opens is decided by the case table in
// open_entry, so a change to one has to be matched in the other.
bool can_be_opened(s32 entry) {
    return (entry >= 1 && entry <= 6) || entry == 16;
}

}  // namespace

GUEST_FUNCTION(sub_0003F630, inventory_page_draw);
void inventory_page_draw() {
    page_corner_draw();
    slot_frames_draw(rows);
    slot_cursor_draw(rows, *inventory_cursor);
    for (s32 slot = 0; slot < slot_count; ++slot) {
        draw_slot(slot);
    }
    spell_button_panel_draw();
    if (can_be_opened(player_progress->inventory[*inventory_cursor])) {
        constexpr Number inset{0x1FAC64, 12};
        page_hint_draw(open_hint_key, inset, 0);
    }
    page_heading_draw(Text{0x201288, "inventory"});
    if (const Ptr<TextureRecord> picture = icon_pictures[IconPicture::inventory_corner].texture) {
        screen_picture_draw(picture, 32, 54, 160, 182);
    }
    FlatText{.colour = gold}.set();
    page_number_draw(inventory_counter_get_shown(0), 96, 156);
}

// ---- What the player does ----

static void refuse() {
    collectibles_sound_play(CollectiblesSound::refusal);
}

static void open_album() {
    *album_mode = 0;
    presentation_scene_open_cards(CollectiblesState::card_album);
}

static void open_entry(s32 entry) {
    // The lookup has two stages: the entry number picks a case in inventory_confirm_cases, the
    // case picks a place here, and the place picks the function in cases. The first stage is
    // indexed by the number itself, hence last_entry + 1 elements to cover 0 to 16.
    static constexpr Array<const u32, 9> inventory_confirm_entries{0x457F4};
    static constexpr Array<const u8, 17> inventory_confirm_cases{0x45818};  // by inventory entry
    static constexpr struct {
        u32 place;
        void (*open)();
    } cases[] = {
        {0x4574D, refuse},
        {0x4576B, open_album},
        {0x4577F, presentation_scene_open_grid},
        {0x45784, presentation_scene_open_marked},
        {0x45789, presentation_scene_open_row},
        {0x4578E, presentation_scene_open_item_detail},
        {0x45793, progress_book_open},
        {0x45798, task_book_open},
        {0x4579D, refuse},
    };
    const auto* const found = find_case(cases, inventory_confirm_entries, inventory_confirm_cases.first(last_entry + 1),
                                        static_cast<u32>(entry));
    // Entries for which no case is found are refused like those whose case says so.
    if (found) {
        found->open();
    } else {
        refuse();
    }
}

/// How far the next row is: the rows have different lengths.
static s32 step_down(s32 slot) {
    // By slot. Slot 0 leads to 7, and slot 6, with nothing below it, to 12, the end of the second
    // row. Slots 7 and 8 both lead to 13, slots 10 to 12 all to 15. The last row has no step.
    constexpr s32 steps[] = {7, 7, 7, 7, 7, 7, 6, 6, 5, 5, 5, 4, 3};
    return slot < std::ssize(steps) ? steps[slot] : 0;
}

static s32 step_up(s32 slot) {
    // The second row goes straight up, 7 to 0 and 12 to 5; the third leads to the middle of the
    // second, 13 to 8 and 15 to 10. Up therefore does not always undo down: 7 goes down to 13 and
    // from there up to 8.
    return slot < rows[1].first_slot ? 0 : slot < rows[2].first_slot ? -7 : -5;
}

GUEST_FUNCTION(sub_00045500, inventory_page_update);
void inventory_page_update() {
    const PageInput input = page_input_read();
    s8& cursor = *inventory_cursor;
    if (input.next_page) {
        *collectibles_state = CollectiblesState::tasks;
    } else if (input.previous_page) {
        // Counterpart of the drop that the held item page does when it is left; the requests and
        // drops have to stay in pairs for the fetch counts to come out even.
        held_item_page_request_pictures();
        *collectibles_state = CollectiblesState::held_items;
        *held_item_cursor = 0;
    } else if (input.cursor.left || input.cursor.right) {
        page_cursor_move(cursor, input.cursor.left ? -1 : 1, last_reached_slot);
    } else if (input.cursor.down || input.cursor.up) {
        // In the outer rows the step can be 0, which leaves the cursor where it is.
        page_cursor_move(cursor, input.cursor.down ? step_down(cursor) : step_up(cursor), last_reached_slot);
    } else if (input.confirm) {
        open_entry(player_progress->inventory[cursor]);
    }
}

}  // namespace title
