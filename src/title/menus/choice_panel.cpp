// The title stands above its options, all of them together in the middle of the screen.
#include "title/menus/choice_panel.h"

#include <cstring>

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/text/button_icon_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Draws a title with its options as one block in the middle of a screen 480 units high. The flags
// select one of two layouts; then all texts are measured, the block's total height gives the
// starting point, and the lines are drawn downwards from there. Positions are the vertical middles
// of lines, so each step adds half the line above, a gap and half the line itself. Wrapping and
// scale are shared text state and must be set before each measurement or drawing that depends on
// them.
struct Layout {
    Vec2 box_begin, box_end;
    f32 text_left, text_width;
    Ptr<const f32> centre;  // from the left of the text
    Ptr<const f32> height;  // which title and first option share
};

constexpr Number choice_panel_compact_centre{0x20AFFC, 230};  // the same for the compact panel

constexpr Number normal_centre{0x1FB564, 260}, normal_height{0x1FB574, 360}, compact_height{0x1FAB38, 300};
constexpr Layout normal_layout{{50, 50}, {590, 430}, 60, 520, normal_centre, normal_height};
constexpr Layout compact_layout{{80, 80}, {560, 400}, 90, 460, choice_panel_compact_centre, compact_height};

constexpr Number title_share{0x1FB56C, 0.33333334};  // of the free height: the gap below the title
constexpr f32 option_gap = 5;
constexpr Number widest_option{0x1FABCC, 400};  // of the third one, which else is squeezed
constexpr Number squeeze{0x201134, 0.85};

void draw_box(const Layout& layout) {
    constexpr Vec4 shade{0, 0, 0, 0.5f};
    screen_colour_draw(layout.box_begin.x, layout.box_begin.y, layout.box_end.x, layout.box_end.y, shade);
}

void draw_line(Ptr<char> text, f64 x, f64 y, Ptr<PanelColour> colour) {
    text_set_pen(static_cast<f32>(x), static_cast<f32>(y));
    text_set_colour(colour->red, colour->green, colour->blue, colour->alpha);
    button_icon_text_draw(text);
}

void set_wrapping(bool wraps) {
    text_set_layout(TextAlignment::centred, TextAlignment::centred, wraps);
}

}  // namespace

GUEST_FUNCTION(sub_000F11D0, choice_panel_draw);
void choice_panel_draw(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2, u32 selection,
                       u32 flags, Ptr<PanelColour> normal, Ptr<PanelColour> highlight) {
    const Layout& layout = flags & ChoicePanelFlag::is_compact ? compact_layout : normal_layout;
    render_reset_draw_state();
    render_set_world(identity);
    if (flags & ChoicePanelFlag::has_box) {
        draw_box(layout);
    }
    text_set_window(layout.text_left, 0, layout.text_width, 480);
    text_set_scale_x(1);
    text_set_scale_y(1);

    // The title is measured with wrapping because it is drawn so, and all its lines count; the
    // options are measured and drawn without it.
    set_wrapping(true);
    const f64 title_height = text_layout_measure_height(title);
    set_wrapping(false);
    struct Line {
        Ptr<char> text;
        f64 height = 0;
        f64 gap = 0;  // above it
    } options[] = {{option_0}, {option_1}, {option_2}};
    f64 options_height = 0;
    for (Line& option : options) {
        if (option.text) {
            option.height = text_layout_measure_height(option.text);
            // The first option lies a third of the free height below the title: with a layout
            // height of 360 and a title of 60, that is 100. The others follow at 5. A null option
            // adds neither height nor gap.
            option.gap = &option == options ? (*layout.height - title_height) * title_share : option_gap;
            options_height += option.gap + option.height;
        }
    }
    // Measured while the horizontal scale is still 1; the narrower scale is set only when this
    // option is drawn.
    const bool is_squeezed = option_2 && text_layout_measure_width(option_2) > widest_option;

    constexpr f64 screen_height = 480;
    // This is the middle of the title, not its top. A title of 60 with one option of 20 and a gap
    // of 100 makes a block of 180, which starts at 150, so y is 180.
    f64 y = options_height == 0 ? screen_height / 2
                                : (screen_height - (options_height + title_height)) / 2 + title_height / 2;
    text_reset_material();
    set_wrapping(true);
    draw_line(title, *layout.centre, y, flags & ChoicePanelFlag::highlights_title ? highlight : normal);

    text_reset_material();
    set_wrapping(false);
    f64 height_above = title_height;
    for (const Line& option : options) {
        if (option.text) {
            // With those numbers the option lands at 180 + 30 + 100 + 10 = 320 and ends at 330,
            // which leaves 150 below as above.
            y += height_above / 2 + option.gap + option.height / 2;
            height_above = option.height;
            text_set_scale_x(&option == &options[2] && is_squeezed ? static_cast<f32>(squeeze) : 1);
            // The selection counts argument positions, null options included: option_1 is 1 even
            // without option_0. A value above 2 highlights none.
            draw_line(option.text, *layout.centre, y, selection == &option - options ? highlight : normal);
        }
    }
    // Puts the window back to the full screen, as the panel's narrower one would otherwise stay in
    // force for text drawn later.
    text_set_window(0, 0, 640, static_cast<f32>(screen_height));
}

}  // namespace title
