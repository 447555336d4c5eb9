// What the flat pages of the collectibles screen share: rows of slots, texts, a hint, and what the player presses.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/drawing/screen_box.h"
#include "title/menus/menu_input.h"
#include "title/records.h"

namespace title {

// ---- The pad ----

struct PageInput {
    MenuInput cursor;  // only its directions
    bool next_page, previous_page;
    b8 confirm;
    s32 spell_button;  // that is to get the chosen spell, 0 to 2; -1: none
};

PageInput page_input_read();

/// Moves a cursor and plays its sound; one that is at the end already stays there in silence.
void page_cursor_move(s8& cursor, s32 step, s32 last_slot);

// ---- Slots ----

/// A row of slots: where its first one has its frame, its picture and its cursor. The others follow to the right.
struct SlotRow {
    s32 first_slot, frame_count;
    f32 frame_top;
    Ptr<const f32> frame_left, frame_right;
    f32 picture_top;
    Ptr<const f32> picture_left, picture_right;
    Ptr<const f32> cursor_left, cursor_right;
    Ptr<const f32> cursor_top, cursor_bottom;
};
using SlotRows = std::span<const SlotRow>;

void slot_frames_draw(SlotRows rows);
void slot_cursor_draw(SlotRows rows, s32 slot);

/// Draws nothing without a picture.
void slot_picture_draw(SlotRows rows, s32 slot, Ptr<TextureRecord> picture, f32 opacity = 1);

// ---- Panels and texts ----

constexpr Vec4 gold{1, 0.84f, 0.32f, 1};

/// Draws a rectangle with a material, such as those of the screen's own pictures.
void page_box_draw(const MaterialBlock& material, f64 left, f64 top, f64 right, f64 bottom);

/// Draws the panel in the corner, in which each page shows a picture and a number.
void page_corner_draw();

/// Draws one of the pad's buttons: a quarter of the picture that has four of them.
void page_button_draw(const Vec2& quarter, f32 left, f32 top, f32 right, f32 bottom);

/// Sets how the next texts look. The scale is that of the screen's language times a factor.
struct FlatText {
    Vec4 colour = white;
    f64 scale = 1;
    f32 shadow = 1;
    bool wraps = false;  // then it stands below the pen, else centred on it

    void set() const;
};

void page_heading_draw(Ptr<char> key);
void page_number_draw(s32 number, f64 x, f64 y);

/// Draws what the player can do, on the right beside the picture of the button.
void page_hint_draw(Ptr<char> key, Ptr<const f32> inset, f32 shadow);

inline constexpr Number slot_distance{0x1FC6B4, 64};

}  // namespace title
