// Each of the six entries has a picture for its begin and another for its end.
#include "title/menus/collectibles/tracked_entry_page.h"

#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/map_placement.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/spell_button_panel.h"
#include "title/progress/collectible_texts.h"
#include "title/system/player_progress.h"

namespace title {

// Shows six slots in two rows of three and moves a cursor over them. Drawing takes the id in a
// slot from the player's progress, and that id, not the slot, picks the state, the picture and the
// text. Updating acts on one input at a time and changes page by writing collectibles_state. Both
// share tracked_entry_cursor, a slot number from 0 to 5.
constexpr s32 slots_in_row = 3, slot_count = 6;
constexpr s16 first_id = 1, last_id = 6;

using X = Ptr<const f32>;  // where a side stands, as the image has it
constexpr SlotRow rows[] = {
    {0, slots_in_row, 180, X{0x1FAFD4}, X{0x20123C}, 172, X{0x201220}, X{0x201224}, X{0x201238}, X{0x201234},
     X{0x201230}, X{0x20122C}},
    {slots_in_row, slots_in_row, 248, X{0x1FAFD4}, X{0x20123C}, 240, X{0x201220}, X{0x201224}, X{0x201238}, X{0x201234},
     X{0x201228}, X{0x1FC6B8}},
};

static void draw_slot(s32 slot) {
    constexpr s16 begun = 1, done = 3;
    const s16 id = player_progress->tracked_ids[slot];
    // Leaves before the id is used as an index. An empty slot under the cursor thus gets neither a
    // description nor the hint to read it.
    if (id < first_id || id > last_id) {
        return;
    }
    const s16 state = player_progress->tracked_states[id];
    // Any state but begun takes the finished picture, while the mark below needs exactly state 3.
    if (const ResourceUse<TextureRecord> picture(state == begun ? tracked_entry_pictures[id]
                                                                : finished_entry_pictures[id]);
        picture) {
        slot_picture_draw(rows, slot, picture);
    }
    if (state == done) {
        slot_picture_draw(rows, slot, icon_pictures[IconPicture::completed_mark].texture);
    }
    // Only the chosen slot writes its text, as all would write at the same spot.
    if (slot == *tracked_entry_cursor) {
        constexpr Number inset{0x1FAC6C, 10};
        FlatText{}.set();
        page_notice_draw(tracked_entry_texts[id], 320, 408);
        page_hint_draw(Text{0x20120C, "read"}, inset, 1);
    }
}

GUEST_FUNCTION(sub_0003DCB0, tracked_entry_page_draw);
void tracked_entry_page_draw() {
    spell_button_panel_draw();
    slot_frames_draw(rows);
    slot_cursor_draw(rows, *tracked_entry_cursor);
    for (s32 slot = 0; slot < slot_count; ++slot) {
        draw_slot(slot);
    }
    page_heading_draw(Text{0x2011FC, "discoveries"});
}

static void read_entry() {
    // An id of 0 means an empty slot: the refusal sounds and the page stays.
    if (player_progress->tracked_ids[*tracked_entry_cursor]) {
        collectibles_sound_play(CollectiblesSound::leave);
        *collectibles_state = CollectiblesState::notice;
    } else {
        collectibles_sound_play(CollectiblesSound::refusal);
    }
}

GUEST_FUNCTION(sub_0003E430, tracked_entry_page_update);
void tracked_entry_page_update() {
    const PageInput input = page_input_read();
    s8& cursor = *tracked_entry_cursor;
    // The first match wins, so confirming together with a direction reads the entry and leaves the
    // cursor alone.
    if (input.confirm) {
        read_entry();
    } else if (input.next_page) {
        // Both ways to a neighbouring page drop the tracked pictures first; opening a notice does
        // not.
        collectible_picture_drop_tracked();
        map_placement_prepare(*current_level);
        *collectibles_state = CollectiblesState::map;
    } else if (input.previous_page) {
        collectible_picture_drop_tracked();
        *collectibles_state = CollectiblesState::tasks;
    } else if (input.cursor.left || input.cursor.right) {
        page_cursor_move(cursor, input.cursor.left ? -1 : 1, slot_count - 1);
    } else if (input.cursor.up && cursor >= slots_in_row) {
        // A step of 3 keeps the column: up from slot 4 leads to 1. The test on the row stops a
        // move up from the upper row, and the branch below stops one down from the lower row.
        page_cursor_move(cursor, -slots_in_row, slot_count - 1);
    } else if (input.cursor.down && cursor < slots_in_row) {
        page_cursor_move(cursor, slots_in_row, slot_count - 1);
    }
}

}  // namespace title
