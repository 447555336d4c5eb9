// Texts, which the title draws in a font of the disc's archive.
#include "texts.h"

#include "checks.h"
#include "title_functions.h"

// Draws two blocks of text with one shared font. Font, material and window are set once per draw,
// while each block sets its own layout, colour, scale, shadow and pen, so neither depends on what
// the other left behind.
static Font* font;

void texts_create(void) {
    texture_file_register();
    font = text_font_load("fonts\\letters");
    CHECK(font != 0);
}

void texts_destroy(void) {
    text_font_release(font);
}

static void draw_title(void) {
    text_set_layout(ALIGN_LEFT, ALIGN_BELOW, 0, 0);
    text_set_colour(1, 0.75f, 0.3f, 1);
    text_set_scale(6);
    text_set_shadow(4, 4);
    text_set_pen(22, 18);
    text_layout_draw_formatted("Sample Title");
}

static void draw_hints(void) {
    text_set_layout(ALIGN_CENTRE, ALIGN_ABOVE, 0, 0);
    text_set_colour(1, 1, 1, 1);
    text_set_scale(2);
    text_set_shadow(1, 1);
    // Half of 640 across and 10 above the bottom of the 480 high window.
    text_set_pen(320, 470);
    text_layout_draw_formatted("Turn the ring: %s, %s\nPause: Escape, Start", "arrow keys", "right stick");
}

void texts_draw(void) {
    text_set_font(font);
    text_reset_material(BY_ALPHA, BY_REST_OF_ALPHA);
    text_set_window(0, 0, 640, 480);
    draw_title();
    draw_hints();
}
