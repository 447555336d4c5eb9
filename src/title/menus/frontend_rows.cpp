// A chosen row brightens at once and darkens slowly, so that the eye follows it.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/menus/frontend_rows.h"

#include <algorithm>
#include <cstdlib>

#include "guest/substitute.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_state.h"
#include "title/menus/level_save_screen.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Draws the pieces that menu pages are put together from: backdrop, title, rows and the two
// buttons at the foot. Text colour and scale are shared state, so each drawing function here sets
// both and then calls frontend_text_draw, which sets layout and pen itself. Rows also keep a
// colour and a scale from one frame to the next in row_goal_colours and row_scales, and a call of
// frontend_row_draw moves them by one step. The backdrop and the buttons are reached by way of
// their game addresses: the title calls frontend_backdrop_draw, for which draw_backdrop is the
// substitute.
constexpr Vec4 gold{1, 0.84f, 0.32f, 1}, shining{1, 1, 1, 1};

void set_colour(const Vec4& colour) {
    text_set_colour(colour.x, colour.y, colour.z, colour.w);
}

void draw_backdrop() {
    // Without a camera only the placing is left out; the picture is still drawn.
    if (*view_camera) {
        scene_frame_place(*view_camera, identity);
        scene_frame_skip_blend(*view_camera);
    }
    frontend_picture_draw(backdrop_picture, 0, 0, 640, 480);
}

/// The picture has the confirm button in its left half and the back button in its right one, or the other way round.
void draw_button(bool is_back, Ptr<char> key, f32 x) {
    constexpr f32 y = 432, size = 32, gap = 8;
    // Not swapped, confirm gives false != false and so 0, the left half, and back gives 0.5, the
    // right half. A swap turns both results round.
    const f32 first = is_back != *buttons_are_swapped ? 0.5f : 0;
    frontend_picture_draw(buttons_picture, x, y, x + size, y + size, {first, 0}, {first + 0.5f, 1});
    set_colour(gold);
    text_set_scale(0.9f);
    // The text is centred on its y, so the middle of the button puts both on one line: 432 + 16 =
    // 448. For the confirm button it begins at 56 + 32 + 8 = 96.
    frontend_text_draw(frontend_text(key.get()), TextAlignment::left, x + size + gap, y + size / 2);
}

void draw_confirm_button() {
    draw_button(false, select_caption_key, 56);
}

void draw_back_button() {
    draw_button(true, button_hint_key, 216);
}

}  // namespace

GUEST_SUBSTITUTE(sub_0001D340, draw_backdrop);
GUEST_SUBSTITUTE(sub_0001C9C0, draw_confirm_button);
GUEST_SUBSTITUTE(sub_0001CB60, draw_back_button);

std::string frontend_text(const char* key) {
    // The std::string takes its own copy of the characters, so the result does not depend on the
    // GuestText, which ends with this statement.
    return game_text_find(GuestText(key)).get();
}

Vec4 frontend_row_colour(s32 distance) {
    constexpr Number red{0x1FB4E4, 0.2}, green{0x1FB4EC, 0.64}, blue{0x1FB4E0, 0.99}, alpha{0x1FB4F0, 0.95};
    constexpr Vec4 darker{0.02f, 0.0833333f, 0.0666667f, 0.1f};
    // Red goes from 0.2 to 0.18 one row away and to 0.16 from two rows on. Callers must pass a
    // distance that is not negative, since min bounds it only from above and a negative one would
    // brighten the row.
    return Vec4{red, green, blue, alpha} - darker * static_cast<f32>(std::min(distance, 2));
}

void row_colour_approach(Vec4& colour, const Vec4& goal, f64 frames) {
    constexpr Number rise_step{0x1FAC08, 0.04}, fall_step{0x1FB4F4, 0.02};
    const f32 rise = static_cast<f32>(rise_step * frames), fall = static_cast<f32>(fall_step * frames);
    const auto approach = [=](f32& value, f32 to) {
        // The step ends exactly at the goal, so a colour can't swing around it, and a value
        // already there stays. Each channel moves on its own: with a step of 0.04 red needs 21
        // frames from 0.18 to 1, and with 0.02 it needs 41 back.
        value = value < to ? std::min(value + rise, to) : std::max(value - fall, to);
    };
    approach(colour.x, goal.x);
    approach(colour.y, goal.y);
    approach(colour.z, goal.z);
    approach(colour.w, goal.w);
}

void frontend_row_draw(const std::string& text, s32 row, s32 chosen_row, f32 x, f32 y, f32 greatest_scale) {
    constexpr f32 growth = 4;  // in a second
    const bool is_chosen = row == chosen_row;
    const Vec4 goal = is_chosen ? shining : frontend_row_colour(std::abs(row - chosen_row));
    // A reference into the shared array, so that the step made here is the starting point of the
    // next frame. The row is the index here and in row_scales, so two texts drawn as the same row
    // would disturb each other.
    Vec4& colour = row_goal_colours[row];
    row_colour_approach(colour, goal, 1);  // as the game does: the page sees to shorter frames
    f32& scale = row_scales[row];
    const f32 change = *frontend_frame_time * (is_chosen ? growth : -growth);
    // At 60 frames a second the change is about 0.067, so a row reaches 1.3 in five frames. The
    // greatest scale must be at least 1, because std::clamp needs its bounds in order.
    scale = std::clamp(scale + change, 1.0f, greatest_scale);

    set_colour(colour);
    text_set_scale(scale);
    frontend_text_draw(text, TextAlignment::left, x, y);
}

void frontend_page_draw_title(const char* key) {
    frontend_backdrop_draw();
    set_colour(gold);
    text_set_scale(1.4f);
    frontend_text_draw(frontend_text(key), TextAlignment::centred, 320, 52);
}

void frontend_text_draw(const std::string& text, TextAlignment alignment, f32 x, f32 y) {
    text_set_layout(alignment, TextAlignment::centred);
    text_set_pen(x, y);
    const GuestText copy(text);
    // The copy is a named variable because the drawing call gets a pointer to it, which must hold
    // until the call is over. The text goes in as an argument and not as the format itself.
    text_layout_draw_formatted(text_format, {Ptr<char>{copy}});
}

}  // namespace title
