// Texts and pictures lie on the open book, which is drawn first.
#include "title/menus/collectibles/presentation_pages.h"

#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/collectible_texts.h"
#include "title/scene/scene_traversal.h"
#include "title/system/player_progress.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

// Draws what lies over the 3-D book in the grid, marked and item detail presentations. Each page
// function draws the scene first and returns unless its step is waiting, so texts and pictures
// show only while the book lies open and no leaf turns. Text settings are shared state: a PageText
// is set, and the draws after it use its window, layout, colour and scale until the next one is
// set. The steps, pages and entries are only read here; presentation_player.cpp changes them.
constexpr Number smaller{0x201130, 0.9}, smallest{0x201134, 0.85};
constexpr u32 tight_language = 5;  // its texts are longer
constexpr f32 caption_x = 320, caption_y = 40;

// Writes every setting, defaults included, so nothing is left over from the text before. With a
// language scale of 0.8 and a factor of 0.9 the text is drawn at 0.72.
void PageText::set() const {
    text_set_window(left, 0, width, 480);
    text_set_wrapped_layout(alignment, alignment);
    text_set_colour(colour.x, colour.y, colour.z, colour.w);
    text_set_scale(static_cast<f32>(*collectibles_text_scale * scale));
}

// Callers that give their window a left edge pass 0 for x; those that keep the full width pass the
// place on the screen.
void page_text_draw(Ptr<char> text, f32 x, f32 y) {
    if (text) {
        text_set_pen(x, y);
        text_layout_draw_formatted(text);
    }
}

void page_notice_draw(Ptr<char> text, f32 x, f32 y) {
    if (text) {
        text_set_pen(x, y);
        button_icon_text_draw(text);
    }
}

// Joins text and number as "%s %d". The joined text lives until the draw call returns. Callers
// count from 0 and pass one more, so page 0 is shown as 1.
void page_numbered_text_draw(Ptr<char> key, s32 number, f32 x, f32 y) {
    page_text_draw(GuestText(format_message(Text{0x20111C, "%s %d"}, {game_text_find(key), number})), x, y);
}

void page_draw_scene() {
    if (*presentation_camera) {
        scene_traversal_draw(*presentation_camera);
    }
    // These calls come after the scene, so that the page does not inherit its draw state and
    // material. PageText::set leaves the shadow alone, so the one chosen here holds for the whole
    // page.
    render_reset_draw_state();
    text_reset_material();
    text_set_shadow(1, 1);
}

// Applies the material before the box that uses it; the corners 0, 0 and 1, 1 spread the whole
// picture over the box. The sides come in as f64 and are narrowed only here, after the arrows'
// sums.
static void draw_with(const MaterialBlock& material, f64 left, f32 top, f64 right, f32 bottom) {
    constexpr Vec2 first{0, 0}, last{1, 1};
    material_block_apply(material);
    screen_box_draw(static_cast<f32>(left), top, static_cast<f32>(right), bottom, &first, &last, &white, 1);
}

// The buttons stand still while the arrows swing apart: with a swing of 4 the back arrow spans 350
// to 382 and the forward arrow 544 to 576. At 0 each arrow touches its button, at 386 and 540.
// `drop` moves all four down alike.
void page_draw_arrows(bool back, bool forward, f32 drop) {
    constexpr Number arrow_width{0x1FB530, 32};
    const f32 arrow_top = 413 + drop, arrow_bottom = 445 + drop, button_top = 396 + drop, button_bottom = 460 + drop;
    const f64 swing = *arrow_swing;
    if (back) {
        constexpr Number previous_arrow_x{0x1FB538, 354};  // right of it lies the button
        const f64 left = previous_arrow_x - swing;
        draw_with(page_turn_pictures[PageTurnPicture::previous_arrow].material, left, arrow_top, left + arrow_width,
                  arrow_bottom);
        draw_with(page_turn_pictures[PageTurnPicture::previous_button].material, 386, button_top, 450, button_bottom);
    }
    if (forward) {
        constexpr Number next_arrow_right{0x1FB528, 572};
        constexpr Number next_arrow_left{0x201118, 540};
        draw_with(page_turn_pictures[PageTurnPicture::next_arrow].material, swing + next_arrow_left, arrow_top,
                  swing + next_arrow_right, arrow_bottom);
        draw_with(page_turn_pictures[PageTurnPicture::next_button].material, 476, button_top, 540, button_bottom);
    }
}

static void draw_caption(Ptr<char> key, f32 x, f32 y, bool wraps) {
    PageText{.colour = white}.set();
    // Replaces the wrapped layout that set() has just chosen, so it has to follow it.
    text_set_layout(TextAlignment::centred, TextAlignment::centred, wraps);
    page_notice_draw(game_text_find(key), x, y);
}

GUEST_FUNCTION(sub_00037A00, presentation_page_draw_caption);
void presentation_page_draw_caption(f32 x, f32 y) {
    draw_caption(Text{0x200FF8, "leave_page"}, x, y, true);
}

GUEST_FUNCTION(sub_00037AC0, presentation_page_draw_screen_caption);
void presentation_page_draw_screen_caption(f32 x, f32 y) {
    draw_caption(Text{0x201008, "leave_screen"}, x, y, false);
}

// ---- Grid ----

/// Entry of entry_names for each page of the grid presentation.
constexpr Array<const u32, 6> grid_entry_names{0x211940};

// One page number picks from three tables with different starts: page 2 takes title 103,
// description 16 and the name that grid_entry_names gives for it.
static void draw_grid_texts(s32 page) {
    constexpr Number heading_scale{0x1FB4F0, 0.95};
    constexpr u32 first_title = 101, first_description = 14;
    constexpr f32 left = 56, width = 256;
    PageText{.alignment = TextAlignment::left, .scale = heading_scale, .left = left, .width = width}.set();
    page_text_draw(entry_names[grid_entry_names[page]], 0, 76);
    page_text_draw(game_text_find(Text{0x2011E4, "grid heading"}), 0, 140);
    PageText{.alignment = TextAlignment::left, .scale = smaller, .left = left, .width = width}.set();
    page_text_draw(card_second_lines[first_title + page], 0, 184);
    // The tight language starts six units lower, which leaves more room for the title above.
    page_text_draw(entry_descriptions[first_description + page], 0, *game_language == tight_language ? 230 : 224);
    PageText{.scale = smaller}.set();
    page_numbered_text_draw(page_key, page + 1, 460, 384);
}

GUEST_FUNCTION(sub_0003B4E0, presentation_page_draw_grid);
void presentation_page_draw_grid() {
    page_draw_scene();
    if (*grid_step != GridStep::waiting) {
        return;
    }
    // The same limit as in read_grid_buttons; if they differed, an arrow would offer a page that
    // the buttons refuse.
    const s32 page = *grid_page, last_page = player_progress->has_extended_pages == 1 ? 5 : 2;
    draw_grid_texts(page);
    if (const ResourceUse<TextureRecord> picture(*grid_picture); picture) {
        screen_picture_draw(picture, 332, 92, 588, 348);
        // read_grid_buttons ignores the pad while the presentation is busy, so neither arrows nor
        // caption are offered then.
        if (!*presentation_is_busy) {
            page_draw_arrows(page > 0, page < last_page);
        }
    }
    if (!*presentation_is_busy) {
        presentation_page_draw_caption(caption_x, caption_y);
    }
}

// ---- Marked entries ----

static void draw_marked_texts(s32 entry) {
    // Names start two places into their table, descriptions at its beginning: entry 12 has name 14
    // and description 12.
    constexpr u32 first_name = 2;
    PageText{.scale = smaller}.set();
    page_text_draw(entry_names[first_name + entry], 180, 404);
    PageText{.alignment = TextAlignment::left, .scale = smaller, .left = 336, .width = 260}.set();
    page_notice_draw(entry_descriptions[entry], 0, 60);
}

GUEST_FUNCTION(sub_00039E10, presentation_page_draw_marked);
void presentation_page_draw_marked() {
    // One less than marked_entry_count in the player, which stops page turns at the same entry.
    constexpr s32 last_entry = 12;
    page_draw_scene();
    if (*presentation_step != PresentationStep::waiting) {
        return;
    }
    const s32 entry = *selected_entry;
    PageText{.alignment = TextAlignment::left}.set();
    page_text_draw(game_text_find(Text{0x201154, "marked heading"}), 64, 60);
    // Only name and description depend on the mark; heading, page number and arrows are drawn for
    // every entry.
    if (player_progress->marked_entries[entry]) {
        draw_marked_texts(entry);
    }
    if (const ResourceUse<TextureRecord> picture(*entry_picture); picture) {
        screen_picture_draw(picture, 52, 104, 308, 360);
    }
    // Goes back to centred text in the full window, since both ways to this line leave the text
    // aligned left.
    PageText{.scale = smaller}.set();
    page_numbered_text_draw(page_key, entry + 1, 184, 430);
    page_draw_arrows(entry > 0, entry < last_entry, 3);
    presentation_page_draw_caption(caption_x, caption_y);
}

// ---- Item detail ----

GUEST_FUNCTION(sub_0003A9A0, presentation_page_draw_item_detail);
void presentation_page_draw_item_detail() {
    page_draw_scene();
    if (*presentation_step != PresentationStep::waiting) {
        return;
    }
    // Two columns, from 52 to 292 and from 340 to 580; the heading shares the left one and shrinks
    // to 0.85 in the tight language.
    constexpr f32 width = 240, left = 52, right = 340;
    PageText{.alignment = TextAlignment::left,
             .scale = *game_language == tight_language ? f64{smallest} : 1,
             .left = left,
             .width = width}
        .set();
    page_notice_draw(game_text_find(Text{0x2011C8, "item detail heading"}), 0, 54);
    PageText{.alignment = TextAlignment::left, .scale = smallest, .left = left, .width = width}.set();
    page_notice_draw(game_text_find(Text{0x20119C, "item detail left"}), 0, 132);
    PageText{.alignment = TextAlignment::left, .scale = smallest, .left = right, .width = width}.set();
    page_notice_draw(game_text_find(Text{0x201170, "item detail right"}), 0, 60);
    presentation_page_draw_caption(caption_x, caption_y);
}

}  // namespace title
