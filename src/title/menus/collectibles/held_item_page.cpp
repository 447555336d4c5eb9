// Spells stand in the first row, things that the hero carries in the second.
#include "title/menus/collectibles/held_item_page.h"

#include <algorithm>

#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/bean_counter.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/inventory_page.h"
#include "title/menus/collectibles/map_placement.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/collectibles/spell_book.h"
#include "title/menus/collectibles/spell_button_panel.h"
#include "title/progress/collectible_texts.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/spells/spell_buttons.h"
#include "title/system/player_progress.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/picture_table.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Draws twelve slots in two rows of six and lets the pad act on the slot under held_item_cursor.
// The item numbers come from player_progress->held_items, where 0 marks an empty slot, and drawing
// the chosen slot also draws its texts. The pictures have to be asked for before the page is
// shown; held_item_page_update gives them back when it changes to a neighbouring page.
// shown_bean_picture ties the two together: the slots appear once that picture is loaded, and
// giving back sets it to null.
constexpr s32 slot_count = 12, slots_in_row = 6;
constexpr s16 last_spell = 14;

using X = Ptr<const f32>;  // where a side stands, as the image has it
// Both rows take their left and right sides from the same addresses, so slot 6 stands right below
// slot 0. That is why a step of slots_in_row moves the cursor straight up or down.
constexpr SlotRow rows[] = {
    {0, slots_in_row, 180, X{0x1FB020}, X{0x201228}, 176, X{0x201278}, X{0x201220}, X{0x201284}, X{0x201280},
     X{0x201230}, X{0x20122C}},
    {slots_in_row, slots_in_row, 248, X{0x1FB020}, X{0x201228}, 240, X{0x201278}, X{0x201220}, X{0x201284}, X{0x201280},
     X{0x201228}, X{0x1FC6B8}},
};

bool is_in_spell_book(s16 item) {
    const auto spells = spell_book_spells;
    return std::ranges::count(spells, static_cast<u32>(item)) != 0;
}

// ---- The texts of the chosen item ----

void draw_name(s16 item, bool wraps) {
    constexpr Number scale{0x1FB5A0, 1.2};
    const Ptr<char> name = item_names[item];
    FlatText{.scale = scale, .wraps = wraps}.set();
    // An item without a name shows its number instead. The formatted text starts at the pen, so
    // the pen has to be set first.
    if (name) {
        page_text_draw(name, 320, 340);
    } else {
        text_set_pen(320, 340);
        text_layout_draw_formatted(Text{0x201260, "item %d"}, {s32{item}});
    }
}

void draw_description(s16 item) {
    FlatText{.colour = gold, .wraps = true}.set();
    // 288 is half the window's width of 576, and 32 + 288 = 320, the x at which the name stands.
    // The window is shared by later texts, so it is undone after the drawing.
    text_set_window(32, 0, 576, 480);
    page_notice_draw(item_descriptions[item], 288, 362);
    text_use_whole_screen();
}

void draw_texts(s16 item) {
    constexpr s16 cannot_be_assigned[] = {20, Item::first_vessel, Item::second_vessel};
    constexpr Number hint_scale{0x1FB4F0, 0.95};
    if (item < 0 || item >= item_names.size()) {
        return;
    }
    // These three get neither hint, and their name is wrapped. If one has no name, the name is
    // left out, while other items fall back to their number in draw_name.
    if (std::ranges::count(cannot_be_assigned, item) == 0) {
        FlatText{.colour = gold, .scale = hint_scale}.set();
        page_notice_draw(game_text_find(assign_hint_key), 320, 436);
        draw_name(item, false);
        if (is_in_spell_book(item)) {
            constexpr Number inset{0x1FAC64, 12};
            page_hint_draw(open_hint_key, inset, 0);
        }
    } else if (item_names[item]) {
        draw_name(item, true);
    }
    draw_description(item);
}

// ---- Slots ----

void draw_count(s32 slot) {
    constexpr Number held_item_count_x{0x201274, 212};  // of the count on the first slot of row 2
    FlatText{.colour = gold}.set();
    // Counts from the first slot of the second row: slot 6 gives 212 and slot 8 gives 2 * 64 + 212
    // = 340. The formula and the fixed height fit the second row alone.
    page_number_draw(player_progress->held_item_counts[slot], (slot - slots_in_row) * slot_distance + held_item_count_x,
                     252);
}

void draw_slot(s32 slot) {
    const s16 item = static_cast<s16>(player_progress->held_items[slot]);
    if (item == 0) {
        return;
    }
    const bool is_barred = item == Item::flight && !hero_spell_button_flight_allowed();
    const Ptr<ResourceRecord> file = is_barred ? *dimmed_flight_picture : picture_table_find(static_cast<u32>(item));
    if (!file) {
        return;
    }
    // While the picture cannot be used, the slot stays without picture and count, but the chosen
    // item's texts below are still drawn.
    if (const ResourceUse<TextureRecord> picture(file); picture) {
        slot_picture_draw(rows, slot, picture, is_barred ? 0.5f : 1.0f);
        if (item_can_be_stacked(item)) {
            draw_count(slot);
        }
    }
    if (slot == *held_item_cursor) {
        draw_texts(item);
    }
}

void draw_beans() {
    constexpr Number count_scale{0x1FB4F0, 0.95};
    FlatText{.colour = gold}.set();
    page_number_draw(player_progress->bean_capacity, 96, 156);
    FlatText{.scale = count_scale, .shadow = 1.1f}.set();
    page_number_draw(player_progress->bean_count, 96, 130);
}

}  // namespace

/// One of bean_pictures; null while the page is not shown.
constexpr Ptr<Ptr<ResourceRecord>> shown_bean_picture{0x33035C};

GUEST_FUNCTION(sub_0003EA30, held_item_page_draw);
void held_item_page_draw() {
    page_corner_draw();
    spell_button_panel_draw();
    const Ptr<ResourceRecord> beans = *shown_bean_picture;
    // The corner and the button panel are drawn in any case; everything else waits for this
    // picture.
    if (!beans || beans->state != ResourceRecord::loaded) {
        return;
    }
    if (const ResourceUse<TextureRecord> picture(beans); picture) {
        screen_picture_draw(picture, 56, 56, 136, 136);
    }
    slot_cursor_draw(rows, *held_item_cursor);
    slot_frames_draw(rows);
    for (s32 slot = 0; slot < slot_count; ++slot) {
        draw_slot(slot);
    }
    page_heading_draw(Text{0x201240, "held_items"});
    draw_beans();
}

// ---- Its pictures ----

GUEST_FUNCTION(sub_00040D80, held_item_page_request_pictures);
void held_item_page_request_pictures() {
    for (Ptr<PictureEntry> entry = item_pictures; entry->key; ++entry) {
        // An item that is not owned leaves its count untouched, because && stops before the
        // increment. The file is demanded when the count goes from 0 to 1; a second request just
        // makes it 2.
        if (item_is_owned(static_cast<Item>(entry->key)) && entry->fetch_count++ == 0) {
            resource_demand(entry->picture);
        }
    }
    const Ptr<ResourceRecord> flight = *dimmed_flight_picture;
    // This picture has no count of its own, so its state decides whether to ask for it.
    if (flight && flight->state == ResourceRecord::unloaded) {
        resource_demand(flight);
    }
    *shown_bean_picture = bean_pictures[bean_counter_picture_index()];
    resource_demand(*shown_bean_picture);
}

GUEST_FUNCTION(sub_00040E00, held_item_page_drop_pictures);
void held_item_page_drop_pictures() {
    for (Ptr<PictureEntry> entry = item_pictures; entry->key; ++entry) {
        // Testing the count before lowering it keeps it from going below 0, as for an item that
        // became owned after the request. The file is given up when the count goes from 1 to 0.
        if (item_is_owned(static_cast<Item>(entry->key)) && entry->fetch_count && --entry->fetch_count == 0) {
            resource_drop_demand_later(entry->picture);
        }
    }
    const Ptr<ResourceRecord> flight = *dimmed_flight_picture;
    if (flight && flight->state == ResourceRecord::loaded) {
        resource_drop_demand_later(flight);
    }
    // Gives back the very record that was asked for. Working out the index again could name
    // another picture by now.
    resource_drop_demand_later(*shown_bean_picture);
    *shown_bean_picture = nullptr;
}

// ---- What the player does ----

/// The spell book opens on the page of the chosen spell.
static void open_spell_book(s16 spell) {
    const auto spells = spell_book_spells;
    presentation_scene_open_row();
    const auto page = std::ranges::find(spells, static_cast<u32>(spell));
    // The position in the list is the page, so the third spell opens page 2. A spell that is not
    // in the list leaves selected_entry as it is after the scene has opened.
    if (page != spells.end()) {
        *selected_entry = static_cast<s16>(page - spells.begin());
    }
}

static void use_item(const PageInput& input) {
    const s16 item = static_cast<s16>(player_progress->held_items[*held_item_cursor]);
    if (item <= 0) {
        return;
    }
    // A spell button wins over confirm when both come in the same update.
    if (input.spell_button >= 0) {
        collectibles_sound_play(CollectiblesSound::spell_assigned);
        spell_button_set(static_cast<u32>(input.spell_button), static_cast<u32>(item));
    } else if (input.confirm) {
        collectibles_sound_play(CollectiblesSound::leave);
        if (item > last_spell) {
            collectibles_sound_play(CollectiblesSound::refusal);
        } else {
            open_spell_book(item);
        }
    }
}

GUEST_FUNCTION(sub_000451B0, held_item_page_update);
void held_item_page_update() {
    const PageInput input = page_input_read();
    s8& cursor = *held_item_cursor;
    // One update does one thing: changing the page goes before moving the cursor, and that before
    // using the item.
    if (input.next_page) {
        held_item_page_drop_pictures();
        *collectibles_state = CollectiblesState::inventory;
        *inventory_cursor = 0;
    } else if (input.previous_page) {
        held_item_page_drop_pictures();
        map_placement_prepare(*current_level);
        *collectibles_state = CollectiblesState::map;
    } else if (input.cursor.left || input.cursor.right) {
        page_cursor_move(cursor, input.cursor.left ? -1 : 1, slot_count - 1);
    } else if (input.cursor.down || input.cursor.up) {
        // Down counts in the first row and up in the second. From slot 2, down gives true == true
        // and leads to 8; from slot 8, down gives true == false and nothing moves.
        if (input.cursor.down == (cursor < slots_in_row)) {
            page_cursor_move(cursor, input.cursor.down ? slots_in_row : -slots_in_row, slot_count - 1);
        }
    } else {
        use_item(input);
    }
}

}  // namespace title
