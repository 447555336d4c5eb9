// All flat pages look alike, so that the player finds his way.
#include "title/menus/collectibles/flat_page.h"

#include <algorithm>

#include "title/drawing/material_block.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/menu_input.h"
#include "title/system/engine_config.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

// Gives the flat pages one way to read the pad, move a cursor over slots, and draw frames,
// pictures and texts. The spell button is reported as the place of the first pressed one of three,
// or -1. Slots are numbered on through the rows of a page; row_of finds the row of a slot and
// column_offset its shift to the right, and the slot drawing functions build their boxes from
// both. Text settings are shared state, so FlatText::set has to run before a text is drawn.
PageInput page_input_read() {
    constexpr Ptr<PadControl> spell_controls[] = {first_spell_control, second_spell_control, third_spell_control};
    const auto is_pressed = [](Ptr<PadControl> control) { return pad_control(control).press != 0; };
    const auto* const spell_control = std::ranges::find_if(spell_controls, is_pressed);
    return {
        .cursor = menu_input_read(*active_pad),
        .next_page = is_pressed(next_page_control),
        .previous_page = is_pressed(previous_page_control),
        .confirm = is_pressed(action_control),
        .spell_button =
            spell_control == std::end(spell_controls) ? -1 : static_cast<s32>(spell_control - spell_controls),
    };
}

// Stops at both ends without wrapping: from slot 0 a step of -1 stays at 0 and makes no sound.
// last_slot must be from 0 to 127, since std::clamp needs its bounds in order and the cursor is an
// s8.
void page_cursor_move(s8& cursor, s32 step, s32 last_slot) {
    const s32 slot = std::clamp(cursor + step, 0, last_slot);
    if (slot != cursor) {
        cursor = static_cast<s8>(slot);
        collectibles_sound_play(CollectiblesSound::cursor);
    }
}

// ---- Slots ----

static const SlotRow& row_of(SlotRows rows, s32 slot) {
    // Finds the first row that begins after the slot; the row before it holds the slot. With rows
    // beginning at 0, 5 and 10, slot 7 finds the row of 10 and gets the row of 5. The rows must be
    // sorted by first_slot and must not be empty.
    const auto next = std::ranges::upper_bound(rows, slot, {}, &SlotRow::first_slot);
    return next == rows.begin() ? rows.front() : next[-1];
}

// Counted from the first slot of the row: slot 7 in a row that begins at 5 lies two slot distances
// to the right.
static f64 column_offset(const SlotRow& row, s32 slot) {
    return (slot - row.first_slot) * slot_distance;
}

void slot_frames_draw(SlotRows rows) {
    constexpr f32 height = 48;
    for (const SlotRow& row : rows) {
        // A row with first_slot 5 and frame_count 3 gets frames for the slots 5, 6 and 7.
        for (s32 slot = row.first_slot; slot < row.first_slot + row.frame_count; ++slot) {
            const f64 offset = column_offset(row, slot);
            page_box_draw(slot_pictures[SlotPicture::slot_frame].material, offset + *row.frame_left, row.frame_top,
                          offset + *row.frame_right, row.frame_top + height);
        }
    }
}

void slot_cursor_draw(SlotRows rows, s32 slot) {
    // The offset only shifts the box sideways; top and bottom come from the row unchanged.
    const SlotRow& row = row_of(rows, slot);
    const f64 offset = column_offset(row, slot);
    page_box_draw(slot_pictures[SlotPicture::cursor_frame].material, offset + *row.cursor_left, *row.cursor_top,
                  offset + *row.cursor_right, *row.cursor_bottom);
}

void slot_picture_draw(SlotRows rows, s32 slot, Ptr<TextureRecord> picture, f32 opacity) {
    constexpr f32 height = 64;
    // Lets callers pass the texture of a picture that is not loaded; the slot then shows only its
    // frame.
    if (!picture) {
        return;
    }
    const SlotRow& row = row_of(rows, slot);
    const f64 offset = column_offset(row, slot);
    screen_picture_draw(picture, static_cast<f32>(offset + *row.picture_left), row.picture_top,
                        static_cast<f32>(offset + *row.picture_right), row.picture_top + height, {1, 1, 1, opacity});
}

// ---- Panels and texts ----

void page_box_draw(const MaterialBlock& material, f64 left, f64 top, f64 right, f64 bottom) {
    // Texture coordinates of the whole picture, from one corner to the opposite one.
    constexpr Vec2 first{0, 0}, last{1, 1};
    // The box is drawn with the material that is current, so this has to come first.
    material_block_apply(material);
    screen_box_draw(static_cast<f32>(left), static_cast<f32>(top), static_cast<f32>(right), static_cast<f32>(bottom),
                    &first, &last, &white, 1);
}

void page_corner_draw() {
    page_box_draw(slot_pictures[SlotPicture::corner_panel].material, 32, 56, 160, 184);
}

void page_button_draw(const Vec2& quarter, f32 left, f32 top, f32 right, f32 bottom) {
    // The picture holds four button signs, each half as wide and half as high as the whole. A
    // quarter of {0.5, 0} ends at {1, 0.5}, the upper right one.
    const Vec2 end = quarter + Vec2{0.5f, 0.5f};
    if (const Ptr<TextureRecord> buttons = icon_pictures[IconPicture::buttons].texture) {
        material_block_apply(screen_picture_material(buttons));
        screen_box_draw(left, top, right, bottom, &quarter, &end, &white, 1);
    }
}

// Sets layout, material, shadow, scale and colour together, so that nothing of these is left over
// from an earlier text. Window and pen are not set, and callers that need another layout must
// choose it afterwards.
void FlatText::set() const {
    text_set_layout(TextAlignment::centred, !wraps, wraps);
    text_reset_material();
    text_set_shadow(shadow, shadow);
    // The scale of a text is multiplied by the scale of the whole screen, which load_all sets to
    // 1; 0.95 then stays 0.95.
    text_set_scale(static_cast<f32>(*collectibles_text_scale * scale));
    text_set_colour(colour.x, colour.y, colour.z, colour.w);
}

void page_heading_draw(Ptr<char> key) {
    constexpr Number heading_scale{0x1FB5A0, 1.2};
    FlatText{.colour = gold, .scale = heading_scale}.set();
    page_text_draw(game_text_find(key), 320, 80);
}

// Sets only the pen, so the number takes the style of the last FlatText::set.
void page_number_draw(s32 number, f64 x, f64 y) {
    text_set_pen(static_cast<f32>(x), static_cast<f32>(y));
    text_layout_draw_formatted(number_format, {number});
}

void page_hint_draw(Ptr<char> key, Ptr<const f32> inset, f32 shadow) {
    constexpr Number second_top{0x200F9C, 15};
    constexpr Number usual_top{0x1FAC10, 50};
    constexpr Number left{0x200FC4, 52}, top_inset{0x1FABB4, 15};
    constexpr Number page_hint_y_3{0x200FA4, 60};  // of the hint on platform 3
    // By platform. With top_inset added, the hint begins at 65 on platforms 0 and 2, at 30 on
    // platform 1 and at 75 on platform 3.
    constexpr Ptr<const f32> tops[] = {usual_top, second_top, usual_top, page_hint_y_3};
    constexpr Number hint_scale{0x1FB4F0, 0.95};
    // A platform number above 3 uses the last place, so the table is not read past its end.
    const u32 platform = std::min<u32>(engine_config->platform, std::size(tops) - 1);

    FlatText{.scale = hint_scale, .shadow = shadow, .wraps = true}.set();
    text_set_window(450, 38, 128, 300);
    // The inset moves the hint sideways for each page: 7, as on the page of the current tasks,
    // gives 52 + 7 = 59.
    page_notice_draw(game_text_find(key), static_cast<f32>(left + *inset),
                     static_cast<f32>(*tops[platform] + top_inset));
    // The window is shared by all texts, so it is taken back once the hint is drawn.
    text_use_whole_screen();
}

}  // namespace title
