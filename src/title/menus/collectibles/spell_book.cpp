// Each learnt spell has a page, from which the player can put it on a button.
#include "title/menus/collectibles/spell_book.h"

#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/held_item_page.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_player.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/collectibles/spell_button_panel.h"
#include "title/progress/collectible_texts.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"
#include "title/text/picture_table.h"
#include "title/text/text_state.h"

namespace title {

constexpr s32 last_page = 5;

static bool is_learnt(s32 page) {
    return page >= 0 && page <= last_page && item_is_owned(static_cast<Item>(spell_book_spells[page]));
}

/// The next page that way with a learnt spell, or the same one: in a multiworld, spells come in any order.
static s16 next_learnt_page(s16 page, s16 way) {
    for (s32 next = page + way; next >= 0 && next <= last_page; next += way) {
        if (is_learnt(next)) {
            return static_cast<s16>(next);
        }
    }
    return page;
}

// ---- Drawing ----

static void draw_spell(s32 page) {
    constexpr Number smaller{0x201130, 0.9}, smallest{0x201134, 0.85};
    const u32 spell = spell_book_spells[page];
    PageText{}.set();
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::below);
    page_text_draw(item_names[spell], 176, 76);
    PageText{.alignment = TextAlignment::left, .scale = smallest, .left = 58, .width = 256}.set();
    page_notice_draw(spell_descriptions[spell], 0, 102);
    PageText{.scale = smaller}.set();
    page_notice_draw(game_text_find(assign_hint_key), 465, 324);
    if (const ResourceUse<TextureRecord> picture(item_pictures[page].picture); picture) {
        screen_picture_draw(picture, 400, 148, 528, 276);
    }
    PageText{.scale = smaller}.set();
    page_numbered_text_draw(page_key, page + 1, 464, 384);
    spell_button_panel_draw();
}

GUEST_FUNCTION(sub_00042E10, spell_book_draw);
void spell_book_draw() {
    page_draw_scene();
    if (*presentation_step != PresentationStep::waiting) {
        return;
    }
    const s16 page = *selected_entry;
    if (is_learnt(page)) {
        draw_spell(page);
    }
    page_draw_arrows(next_learnt_page(page, -1) != page, next_learnt_page(page, 1) != page);
    text_use_whole_screen();
    presentation_page_draw_caption(320, 40);
}

// ---- What the player does ----

/// A lesson can ask the player to press the button once before he may close the book.
static bool confirms_lesson() {
    constexpr u32 lesson = 28;  // among the quest items
    s16& press = pad_control(action_control).press;
    if (!press || !*spell_book_waits) {
        return false;
    }
    player_progress->found_quest_items[lesson] = 1;
    press = 0;
    *spell_book_waits = false;
    return true;
}

static void read_buttons() {
    if (confirms_lesson() || presentation_leave_when_asked()) {
        return;
    }
    const PageInput input = page_input_read();
    const s16 page = *selected_entry;
    const s16 way = input.next_page && page < last_page ? 1 : input.previous_page && page > 0 ? -1 : 0;
    if (way != 0) {
        if (next_learnt_page(page, way) != page) {
            presentation_leaf(way > 0);
        }
    } else if (input.spell_button >= 0 && (is_learnt(page) || *presentation_is_busy)) {  // a lesson may wait for it
        collectibles_sound_play(CollectiblesSound::spell_assigned);
        spell_button_set(static_cast<u32>(input.spell_button), spell_book_spells[page]);
    }
}

/// The player sees a spell that he has; only a script shows him another one.
static void show() {
    presentation_camera_place(open_presentation_distance);
    if (!*presentation_is_busy && !is_learnt(*selected_entry)) {
        *selected_entry = next_learnt_page(*selected_entry, 1);
    }
}

GUEST_FUNCTION(sub_00043420, spell_book_update);
void spell_book_update() {
    presentation_run({
        .show = show,
        .read = read_buttons,
        .turn = [](s16 direction) { *selected_entry = next_learnt_page(*selected_entry, direction); },
        .end = collectible_picture_end_row,
    });
}

}  // namespace title
