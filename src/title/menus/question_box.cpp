// The message stands above its answers, which share a line. Where that is too long, the answers get narrower.
#include "title/menus/question_box.h"

#include <string>

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/menus/choice_panel.h"
#include "title/menus/saved_games_page.h"
#include "title/text/button_icon_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

constexpr Number centre_x{0x1FB564, 260}, centre_y{0x1FAFD4, 240};
constexpr u32 never_chosen = 0xFFF0FFF0;  // the message and what stands between answers

void draw_panel() {
    render_reset_draw_state();
    render_set_world(identity);
    constexpr Vec4 shade{0, 0, 0, 0.5f};
    screen_colour_draw(50, 100, 590, 380, shade);
}

f64 width_of(Ptr<char> text) {
    return text ? text_layout_measure_width(text_format, {text}) : 0;
}

f64 height_of(Ptr<char> text) {
    return text ? text_layout_measure_height(text_format, {text}) : 0;
}

constexpr Text answer_separator{0x1FB568, " / "};  // at most three characters

/// Answers of one question, and what separates them.
std::string join(const Ptr<char> (&answers)[3]) {
    std::string line;
    for (const Ptr<char>& answer : answers) {
        if (answer) {
            line += &answer == answers ? "" : answer_separator.get();
            line += answer.get();
        }
    }
    return line;
}

/// Makes texts so narrow that the line fits, and returns that scale.
f32 fit(const std::string& line) {
    constexpr f64 widest = 480;
    constexpr Number step{0x1FABBC, 0.05};
    const GuestText text(line);
    f32 scale = 1;
    text_set_scale_x(scale);
    while (width_of(text) > widest) {
        scale -= step;
        text_set_scale_x(scale);
    }
    return scale;
}

/// Whoever is chosen is higher than the others and has a colour of his own.
void choose_look(u32 index, f32 scale) {
    const bool is_chosen = *prompt_choice == index;
    text_set_scale_y(is_chosen ? 1.4f : 1);
    text_set_scale_x(scale);
    const PanelColour& colour = is_chosen ? *prompt_highlight_colour : *prompt_normal_colour;
    text_set_colour(colour.red, colour.green, colour.blue, colour.alpha);
}

void draw_message(Ptr<char> message, f64 x, f64 y) {
    text_reset_material();
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::centred);
    text_set_pen(static_cast<f32>(x), static_cast<f32>(y));
    choose_look(never_chosen, 1);
    button_icon_text_draw(message);
}

/// Draws a piece of the answers' line and returns where the next one begins.
f64 draw_piece(Ptr<char> text, u32 index, f64 x, f64 y, f32 scale) {
    const f64 end = x + width_of(text);
    text_reset_material();
    text_set_layout(TextAlignment::left, TextAlignment::centred);
    text_set_pen(static_cast<f32>(x), static_cast<f32>(y));
    choose_look(index, scale);
    text_layout_draw_formatted(text_format, {text});
    text_set_scale_y(1);
    return end;
}

}  // namespace

GUEST_FUNCTION(sub_0001D610, question_box_draw);
void question_box_draw(Ptr<char> message, Ptr<char> answer_0, Ptr<char> answer_1, Ptr<char> answer_2, f32 dx, f32 dy) {
    constexpr Number free_share{0x1FB56C, 0.33333334};
    constexpr Number question_box_height{0x1FB570, 280};
    draw_panel();
    text_set_window(55, 0, 530, 480);
    text_set_scale(1);
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::centred);
    const f64 message_height = height_of(message);

    text_set_layout(TextAlignment::centred, TextAlignment::centred);
    const Ptr<char> answers[] = {answer_0, answer_1, answer_2};
    const std::string line = join(answers);
    const f32 scale = fit(line);
    const f64 line_width = width_of(GuestText(line)), answer_height = height_of(answer_0);
    const f64 free_height = question_box_height - message_height;
    const f64 height = (free_height + answer_height) * free_share + answer_height + message_height;

    const f64 middle = centre_y + dy;
    if (message) {
        draw_message(message, centre_x + dx, line.empty() ? middle : middle - height / 2 + message_height / 2);
    }
    text_set_scale_x(scale);
    text_set_scale_y(1);
    const f64 y = middle + height / 2 - answer_height / 2;
    f64 x = centre_x - line_width / 2 + dx;
    for (u32 i = 0; i < std::size(answers); ++i) {
        if (answers[i]) {
            if (i) {
                x = draw_piece(answer_separator, never_chosen, x, y, scale);
            }
            x = draw_piece(answers[i], i, x, y, scale);
        }
    }
    text_use_whole_screen();
}

}  // namespace title
