// The credits are numbered texts: their list, their places at each moment and their fading.
#include "title/menus/credits_roll.h"

#include "guest/format.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/files/archive_list.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_traversal.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"
#include "title/system/title_timer.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/string_table.h"
#include "title/text/text_font.h"
#include "title/text/text_state.h"

namespace title {

namespace {

constexpr Text roll_name{0x207DB4, "scene"};  // of the string table and the font
constexpr Number speed{0x1FBC88, 30};         // units in a second

constexpr u32 line_limit = 10'000;
constexpr s32 window_size = 20;  // lines that can be on the screen together
constexpr s32 line_height = 25;
constexpr f32 width = 640, height = 480;

/// The text with a number; null behind the last one.
Ptr<char> find_line(u32 number) {
    const Ptr<char> format = number <= 9    ? Text{0x207D9C, "roll00%d"}
                             : number <= 99 ? Text{0x207D84, "roll0%d"}
                                            : Text{0x207D70, "roll%d"};
    return string_table_find_text(GuestText(format_message(format, number)));
}

/// A text that begins with a line break has an empty line above it.
void list_lines() {
    u32 slot = 0;
    for (u32 number = 1; slot < line_limit; ++number) {
        const Ptr<char> text = find_line(number);
        if (!text) {
            return;
        }
        if (text[0] != '\\' || text[1] != 'n') {
            roll_lines[0][slot++] = text;
            continue;
        }
        text[0] = '\0';
        roll_lines[0][slot++] = text;
        if (slot < line_limit) {
            roll_lines[0][slot++] = text + 2;
        }
    }
}

bool is_skipped() {
    const Ptr<InputControl> controls = active_pad_update()->controls;
    return controls[*second_confirm_control].press || controls[*confirm_control].press;
}

Ptr<char> line_at(s32 slot) {
    return slot >= 0 && slot < static_cast<s32>(line_limit) ? roll_lines[0][slot] : nullptr;
}

constexpr Ptr<u32> roll_first_line{0x218880};  // number of the first line that is drawn, from 1
constexpr Ptr<b8> roll_has_ended{0x33F8DC};    // the last line has left the screen

void draw_lines(f32 seconds) {
    text_set_shadow(0, 0);
    text_set_scale(1);
    text_set_colour(1, 1, 1, 1);
    text_set_layout(TextAlignment::centred, TextAlignment::below);
    text_reset_material();
    const s32 first = static_cast<s32>(*roll_first_line) - 1;
    *roll_has_ended = !line_at(first);
    if (*roll_has_ended) {
        return;
    }
    const GuestText as_it_stands("%s");
    for (s32 slot = first; slot < first + window_size; ++slot) {
        if (const Ptr<char> line = line_at(slot)) {
            text_set_pen(width / 2, static_cast<f32>(height - f64{seconds} * speed + line_height * slot));
            button_icon_text_draw(as_it_stands, line);
        }
    }
}

/// Lets the lines appear at the lower edge of the screen and vanish at the upper one.
void draw_fading_bands() {
    constexpr Number top_band{0x205698, 40};
    constexpr u32 black = 0xFF000000, clear = 0;
    constexpr Number roll_bottom_band{0x207DC0, 420};  // upper edge of the lower band
    const auto corner = [](f32 x, f64 y, u32 colour) {
        return BatchVertex{{x, static_cast<f32>(y), 0.5f}, colour, {}};
    };
    material_block_apply({.source_blend = MaterialBlock::by_alpha,
                          .destination_blend = MaterialBlock::by_rest_of_alpha,
                          .depth_comparison = MaterialBlock::always_visible,
                          .culling = MaterialBlock::cull_nothing});
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    run.add_quad(corner(0, 0, black), corner(width, 0, black), corner(width, top_band, clear),
                 corner(0, top_band, clear));
    run.add_quad(corner(0, roll_bottom_band, clear), corner(width, roll_bottom_band, clear),
                 corner(width, height, black), corner(0, height, black));
}

/// Leaves the highest line out once it is above the screen, one in each frame. Behind the last one the roll ends.
void move_window(f32 seconds) {
    constexpr Number roll_line_limit{0x207DC4, 500};  // how far a line moves from the lower edge before it is left out
    if (f64{seconds} * speed - line_height * f64{*roll_first_line} > roll_line_limit) {
        if (*roll_has_ended) {
            *requested_level = Level::frontend;
        } else {
            ++*roll_first_line;
        }
    }
}

}  // namespace

constexpr Ptr<Ptr<FontRecord>> roll_font{0x33F8D8};
constexpr Ptr<f32> roll_start_time{0x33F8E0};  // seconds; 0: not started

GUEST_FUNCTION(sub_000CC490, credits_roll_enter);
void credits_roll_enter() {
    constexpr u32 font_of_play = 1;
    archive_list_mount(frontend_archive_name, empty_text);
    if (!*roll_texts) {
        *roll_texts = game_text_load_table(roll_name);
    }
    *roll_font = game_text_load_font(font_of_play, roll_name);
    *roll_lines = heap_new<Ptr<char>>(line_limit);
    if (*roll_lines) {
        list_lines();
    } else {
        *requested_level = Level::frontend;
    }
    *roll_start_time = 0;
    *roll_first_line = 1;
    *roll_has_ended = false;
}

GUEST_FUNCTION(sub_000CC620, credits_roll_update);
void credits_roll_update() {
    const f32 now = static_cast<f32>(title_clock_seconds());
    if (*roll_start_time == 0) {
        *roll_start_time = now;
    }
    if (is_skipped() || !*roll_lines) {
        *requested_level = Level::frontend;
        return;
    }
    constexpr Vec4 black{};
    const f32 seconds = now - *roll_start_time;
    draw_list_frame_begin(&black, nullptr);
    scene_traversal_draw(*view_camera);
    render_reset_draw_state();
    render_set_world(identity);
    draw_lines(seconds);
    move_window(seconds);
    draw_fading_bands();
    draw_list_frame_end();
}

GUEST_FUNCTION(sub_000CC5D0, credits_roll_exit);
void credits_roll_exit() {
    render_device_finish();
    text_font_release(*roll_font);
    *roll_font = nullptr;
    if (*roll_texts) {
        string_table_destroy(*roll_texts);
        *roll_texts = nullptr;
    }
    heap_free(*roll_lines);
    *roll_lines = nullptr;
    archive_list_unmount(empty_text);
}

}  // namespace title
