// Twelve effects at a time, with those that are hidden in grey.
#include "title/effects/effect_browser.h"

#include <algorithm>

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/effects/effect_list.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Lists the live effects in a window of twelve rows and lets the pad hide or show the chosen one.
// The choice is held as a scroll position plus a row within the window, and both moving and
// drawing work from that pair. Each update first fits the pair to the current number of effects
// and then, unless a delay is running, lets the pad act on it.
constexpr u32 row_count = 12, input_delay = 4;

bool is_pressed(Ptr<PadControl> control) {
    return pad_control(control).press != 0;
}

u32 shown_count() {
    return std::min(*effect_count, row_count);
}

// Null when the list is empty, or when it has shrunk past the choice since the last update, so
// callers must test the result.
Ptr<EffectObject> selected_effect() {
    const u32 index = *effect_browser_scroll + *effect_browser_row;
    return index < *effect_count ? live_effects[index] : nullptr;
}

void move_down() {
    // The row moves first, and the window scrolls only once the row is at its end. With 20 effects
    // the row runs to 11, then the scroll position to 8, where 8 + 12 reaches the count and the
    // choice stays put.
    if (*effect_browser_row + 1 < shown_count()) {
        ++*effect_browser_row;
    } else if (*effect_browser_scroll + row_count < *effect_count) {
        ++*effect_browser_scroll;
    }
}

void move_up() {
    if (*effect_browser_row > 0) {
        --*effect_browser_row;
    } else if (*effect_browser_scroll > 0) {
        --*effect_browser_scroll;
    }
}

void set_visible(bool visible) {
    if (const Ptr<EffectObject> effect = selected_effect()) {
        scene_frame_set_visible(effect, visible);
    }
}

constexpr Ptr<u32> effect_browser_shows_details{0x3562E0};

/// Carries out what the pad asks for; false when that is nothing.
bool read_pad() {
    if (is_pressed(extra_menu_control)) {
        effect_browser_toggle();
        game_state_set(GameState::playing);
    } else if (is_pressed(confirm_control)) {
        *effect_browser_shows_details ^= 1;
    } else if (*effect_browser_shows_details) {
        // While the details show, the branches below are out of reach, so the choice and its
        // visibility stay as they are.
        return false;
    } else if (is_pressed(menu_up_control)) {
        move_up();
    } else if (is_pressed(menu_down_control)) {
        move_down();
    } else if (is_pressed(menu_left_control)) {
        set_visible(false);
    } else if (is_pressed(menu_right_control)) {
        set_visible(true);
    } else {
        return false;
    }
    return true;
}

void draw_panel() {
    constexpr Vec4 shade{0, 0, 0, 0.5f};
    render_reset_draw_state();
    render_set_world(identity);
    screen_colour_draw(40, 60, 600, 420, shade);
    text_use_whole_screen();
    text_set_layout(TextAlignment::left, TextAlignment::below);
    text_set_scale(0.8f);
    text_reset_material();
}

void draw_name(Ptr<EffectObject> effect, u32 row) {
    const f32 grey = effect->is(SceneFrame::hidden) ? 0.5f : 1;
    // Without its blue part the chosen row turns yellow, or dark yellow when its effect is hidden.
    text_set_colour(grey, grey, row == *effect_browser_row ? 0 : grey, 1);
    text_set_pen(60, 80 + 26 * static_cast<f32>(row));
    text_layout_draw_formatted(effect->name);
}

}  // namespace

constexpr Ptr<u32> effect_browser_is_on{0x3562E4};

GUEST_FUNCTION(sub_0013E6E0, effect_browser_reset);
void effect_browser_reset() {
    *effect_browser_is_on = 0;
    *effect_browser_scroll = 0;
}

constexpr Ptr<u32> effect_browser_delay{0x3562DC};  // frames until the pad is read again

GUEST_FUNCTION(sub_0013EF20, effect_browser_toggle);
bool effect_browser_toggle() {
    *effect_browser_is_on ^= 1;
    // Only opening resets the row, the details and the delay; the scroll position is kept from the
    // last time.
    if (*effect_browser_is_on) {
        *effect_browser_delay = input_delay;
        *effect_browser_row = 0;
        *effect_browser_shows_details = 0;
    }
    return *effect_browser_is_on;
}

GUEST_FUNCTION(sub_0013EF50, effect_browser_update);
// If 20 effects shrink to 15, a scroll position of 8 drops to 3. With no effects at all, the lower
// bound of 1 keeps the unsigned subtraction for the row from wrapping round.
void effect_browser_update() {
    if (!*effect_browser_is_on || !*active_pad) {
        return;
    }
    // Effects come and go while the list is open.
    *effect_browser_scroll = std::min(*effect_browser_scroll, *effect_count - shown_count());
    *effect_browser_row = std::min(*effect_browser_row, std::max(shown_count(), 1u) - 1);
    // After an action four updates only count down, and the fifth reads the pad again.
    if (*effect_browser_delay) {
        --*effect_browser_delay;
    } else if (read_pad()) {
        *effect_browser_delay = input_delay;
    }
}

GUEST_FUNCTION(sub_0013E6F0, effect_browser_draw);
void effect_browser_draw() {
    if (!*effect_browser_is_on) {
        return;
    }
    draw_panel();
    const Ptr<EffectObject> selected = selected_effect();
    if (*effect_browser_shows_details && selected) {
        draw_name(selected, 0);
        return;
    }
    for (u32 row = 0; row < row_count && *effect_browser_scroll + row < *effect_count; ++row) {
        draw_name(live_effects[*effect_browser_scroll + row], row);
    }
}

}  // namespace title
