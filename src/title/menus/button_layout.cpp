// What each button does. The player's region decides which of two confirms.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include <utility>

#include "guest/substitute.h"
#include "title/input/active_pad.h"
#include "title/system/engine_config.h"
#include "title/text/game_text.h"

namespace title {

namespace {

enum Control : u32 {
    left_x,
    left_y,
    right_x,
    right_y,
    start,
    back,
    white,
    left_trigger,
    black,
    right_trigger,
    up,
    down,
    left,
    right,
    a,
    b,
    y,
    x,
    left_stick,
    right_stick
};

/// The buttons as the game's own menus name them, where that is known; the others lie where players look for them.
constexpr struct {
    Ptr<u32> action;
    Control control;
} layout[] = {
    {move_horizontal_control, left_x},
    {move_vertical_control, left_y},
    {menu_horizontal_control, left_x},
    {menu_vertical_control, left_y},
    {menu_up_control, up},
    {menu_down_control, down},
    {menu_left_control, left},
    {menu_right_control, right},
    {confirm_control, a},
    {second_confirm_control, a},
    {back_control, b},
    {close_screen_control, back},
    {pause_control, start},
    {extra_menu_control, x},
    {second_extra_menu_control, start},
    {previous_page_control, left_trigger},
    {next_page_control, right_trigger},

    {camera_swing_control, right_x},
    {camera_zoom_control, right_y},
    {camera_centre_control, right_stick},
    {look_start_control, left_trigger},
    {look_hold_control, left_trigger},
    {second_horizontal_control, right_x},
    {second_vertical_control, right_y},

    {action_control, a},
    {fourth_action_control, a},
    {drop_control, b},
    {let_go_control, b},
    {cast_control, right_trigger},
    {first_spell_control, x},
    {second_spell_control, y},
    {third_spell_control, b},
    {wall_aim_control_1, left_trigger},
    {wall_aim_control_2, right_trigger},
};

}  // namespace

static void set_button_layout() {
    constexpr u32 last_layout = 3;
    if (engine_config->platform > last_layout) {
        return;
    }
    for (const auto& [action, control] : layout) {
        *action = control;
    }
    if (game_text_get_buttons_swapped()) {
        std::swap(*confirm_control, *back_control);
        *second_confirm_control = *confirm_control;
    }
}
GUEST_SUBSTITUTE(sub_00148740, set_button_layout);

}  // namespace title
