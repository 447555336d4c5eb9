// The album shows ten cards on a page, and the one under the cursor large with its description.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/menus/collectibles/card_album.h"

#include "guest/substitute.h"
#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/level_save_screen.h"
#include "title/menus/options_confirm_page.h"
#include "title/progress/collectible_texts.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/engine_config.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

constexpr s32 card_count = std::size(ProgressBlock{}.card_counts), cards_in_row = 5;
constexpr s32 last_page = 10;
constexpr f32 column_width = 48, row_height = 40;
constexpr s16 trading = 1;  // a mode of the album

constexpr Number smaller{0x201130, 0.9}, smallest{0x201134, 0.85};

/// How many of a card the player has; the last page has room for cards that do not exist.
s16 count_of(s32 card) {
    return card >= 0 && card < card_count ? player_progress->card_counts[card] : 0;
}

void draw_picture(Ptr<ResourceRecord> file, f64 left, f32 top, f64 right, f32 bottom, f32 brightness) {
    if (const ResourceUse<TextureRecord> picture(file); picture) {
        screen_picture_draw(picture, static_cast<f32>(left), top, static_cast<f32>(right), bottom,
                            {brightness, brightness, brightness, 1});
    }
}

/// Who has a card more than once sees a second one lie on it.
void draw_thumbnail(s32 card, s32 slot) {
    constexpr Number left{0x1FC6B0, 56}, right{0x1FAC68, 120};
    constexpr Number copy_left{0x1FABD0, 50}, dimmed{0x201028, 0.5};
    constexpr f32 size = 64, copy_drop = 6;
    const f32 x = static_cast<f32>(slot % cards_in_row) * column_width;
    const f32 top = 311 + static_cast<f32>(slot / cards_in_row) * row_height;
    const f32 brightness = slot == *album_slot ? 1 : static_cast<f32>(dimmed);
    const Ptr<ResourceRecord> file = count_of(card) ? *owned_card_thumbnail : *missing_card_thumbnail;
    draw_picture(file, x + left, top, x + right, top + size, brightness);
    if (count_of(card) > 1) {
        constexpr Number thumbnail_copy_right{0x1FB5C0, 114};  // right edge of the second copy of the first thumbnail
        draw_picture(file, x + copy_left, top + copy_drop, x + thumbnail_copy_right, top + copy_drop + size,
                     brightness);
    }
}

/// Calls a function with each card of a page and its slot there.
template <class Draw>
void for_cards(s32 page, const Draw& draw) {
    for (s32 slot = 0; slot < cards_on_page; ++slot) {
        if (const s32 card = page * cards_on_page + slot; card < card_count) {
            draw(card, slot);
        }
    }
}

void draw_number(s32 card, s32 slot) {
    constexpr f32 x = 82, y = 351;
    text_set_pen(x + static_cast<f32>(slot % cards_in_row) * column_width,
                 y + static_cast<f32>(slot / cards_in_row) * row_height);
    text_layout_draw_formatted(number_format, {card + 1});
}

void describe(s32 card) {
    constexpr Number name_scale{0x1FB4F0, 0.95}, line_scale{0x1FAC2C, 0.8};
    PageText{.scale = name_scale}.set();
    page_notice_draw(card_names[card], 460, 64);
    PageText{.scale = line_scale}.set();
    page_notice_draw(card_second_lines[card], 460, 94);
    PageText{.alignment = TextAlignment::left, .scale = smallest, .left = 336, .width = 260}.set();
    page_notice_draw(card_descriptions[card], 0, 128);
}

void draw_counts(s32 page, s32 card) {
    page_numbered_text_draw(page_key, page + 1, 514, 382);
    text_set_pen(414, 382);
    text_layout_draw_formatted(Text{0x201110, "%d/101"}, {progress_block_count_cards()});
    const std::string copies =
        format_message(Text{0x2010F4, "%s: %d"}, {game_text_find(Text{0x201100, "copies"}), s32{count_of(card)}});
    page_text_draw(GuestText(copies), 184, 432);
}

// What the player is asked while he trades

void draw_trade_prompt(s32 card) {
    card_album_page_draw_box(30, 26, 326, 134);
    text_set_shadow(2, 2);
    PageText{.scale = smallest, .colour = white}.set();
    page_text_draw(game_text_find(Text{0x2010E4, "trade_prompt"}), 178, 42);
    if (count_of(card) > 1) {
        card_album_page_draw_trade_button(100, 48);
    }
    card_album_page_draw_leave_button(100, 88);
}

void draw_question(Ptr<char> question, Ptr<char> yes) {
    constexpr Vec4 grey{0.5f, 0.5f, 0.5f, 1};
    card_album_page_draw_box(0, 140, 640, 320);
    PageText{.colour = white}.set();
    page_text_draw(game_text_find(question), 320, 198);
    PageText{.colour = *album_answer_is_yes ? white : grey}.set();
    page_text_draw(game_text_find(yes), 272, 248);
    PageText{.colour = *album_answer_is_yes ? grey : white}.set();
    page_text_draw(game_text_find(no_key), 368, 248);
}

void draw_trade(s32 card) {
    constexpr Text trade_accept_key{0x2010C0, "keep_card"};  // question about the card that was received
    switch (*presentation_step) {
        case PresentationStep::waiting:
            return draw_trade_prompt(card);
        case PresentationStep::asking_to_trade:
            return draw_question(Text{0x2010D0, "trade_question"}, yes_key);
        case PresentationStep::asking_to_keep:
            return draw_question(trade_accept_key, accept_key);
        default:
            return;
    }
}

bool is_open() {
    return *presentation_step == PresentationStep::waiting || *presentation_step == PresentationStep::asking_to_trade ||
           *presentation_step == PresentationStep::asking_to_keep;
}

}  // namespace

GUEST_FUNCTION(sub_00038420, card_album_page_draw);
void card_album_page_draw() {
    if (const Ptr<SceneFrame> album = first_presentation_model->frame; album && *presentation_camera) {
        scene_frame_place(album, Mat4{scene_frame_world(album)});
    }
    page_draw_scene();
    if (!is_open()) {
        return;
    }
    const s32 page = *selected_entry, card = page * cards_on_page + *album_slot;
    draw_picture(count_of(card) > 0 ? *card_picture : *unknown_card_picture, 56, 76, 312, 332, 1);
    for_cards(page, draw_thumbnail);
    if (*album_mode != trading) {
        PageText{}.set();
        page_notice_draw(game_text_find(Text{0x201138, "card_album"}), 184, 64);
        presentation_page_draw_caption(320, 40);
    }
    if (count_of(card) > 0) {
        describe(card);
    }
    PageText{.scale = smaller}.set();
    for_cards(page, draw_number);
    draw_counts(page, card);
    page_draw_arrows(page > 0, page < last_page);
    if (*album_mode == trading) {
        draw_trade(card);
    }
}

// ---- Boxes and buttons of a title whose own code for them is not there ----

namespace {

void draw_box(f32 x1, f32 y1, f32 x2, f32 y2) {
    constexpr Vec4 shade{0, 0, 0, 0.5f};
    render_reset_draw_state();
    render_enable_lighting(false);
    render_enable_fog(false);
    screen_colour_draw(x1, y1, x2, y2, shade);
}

// The picture has the pad's buttons in its quarters. Which one each platform takes, only the game's own code knows.
constexpr Vec2 confirm_quarter{0, 0}, back_quarter{0.5f, 0};

bool quarters_are_swapped() {
    constexpr u32 platform_with_swapped_buttons = 0;
    return *buttons_are_swapped && engine_config->platform == platform_with_swapped_buttons;
}

void draw_button(Ptr<char> key, const Vec2& quarter, f32 x, f32 y) {
    constexpr Ptr<const f32> size = slot_distance, label_drop{0x1FABB4};
    constexpr Number button_label_offset{0x200FE8, 48};  // from the left of a button to its label
    page_button_draw(quarter, x, y, static_cast<f32>(x + *size), static_cast<f32>(y + *size));
    PageText{.alignment = TextAlignment::left, .colour = white}.set();
    page_text_draw(game_text_find(key), static_cast<f32>(x + button_label_offset), static_cast<f32>(y + *label_drop));
}

void draw_trade_button(f32 x, f32 y) {
    draw_button(Text{0x200FEC, "trade"}, quarters_are_swapped() ? back_quarter : confirm_quarter, x, y);
}

void draw_leave_button(f32 x, f32 y) {
    draw_button(button_hint_key, quarters_are_swapped() ? confirm_quarter : back_quarter, x, y);
}

}  // namespace
GUEST_SUBSTITUTE(sub_000374A0, draw_box);
GUEST_SUBSTITUTE(sub_00037560, draw_trade_button);
GUEST_SUBSTITUTE(sub_000377B0, draw_leave_button);

}  // namespace title
