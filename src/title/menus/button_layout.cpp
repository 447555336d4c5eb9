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

/// The buttons as the game's own menus name them, where that is known; the others lie where players look for them.
constexpr struct {
    Ptr<PadControl> action;
    PadControl control;
} layout[] = {
    {move_horizontal_control, PadControl::left_stick_x},
    {move_vertical_control, PadControl::left_stick_y},
    {menu_horizontal_control, PadControl::left_stick_x},
    {menu_vertical_control, PadControl::left_stick_y},
    {menu_up_control, PadControl::up},
    {menu_down_control, PadControl::down},
    {menu_left_control, PadControl::left},
    {menu_right_control, PadControl::right},
    {confirm_control, PadControl::a},
    {second_confirm_control, PadControl::a},
    {back_control, PadControl::b},
    {close_screen_control, PadControl::back},
    {pause_control, PadControl::start},
    {extra_menu_control, PadControl::x},
    {second_extra_menu_control, PadControl::start},
    {previous_page_control, PadControl::left_trigger},
    {next_page_control, PadControl::right_trigger},

    {camera_swing_control, PadControl::right_stick_x},
    {camera_zoom_control, PadControl::right_stick_y},
    {camera_centre_control, PadControl::right_stick},
    {look_start_control, PadControl::left_trigger},
    {look_hold_control, PadControl::left_trigger},
    {second_horizontal_control, PadControl::right_stick_x},
    {second_vertical_control, PadControl::right_stick_y},

    {action_control, PadControl::a},  // this and the next three do what the action button offers
    {fourth_action_control, PadControl::a},
    {drop_control, PadControl::a},
    {let_go_control, PadControl::a},
    {cast_control, PadControl::right_trigger},
    {first_spell_control, PadControl::x},
    {second_spell_control, PadControl::y},
    {third_spell_control, PadControl::b},
    {wall_aim_control_1, PadControl::left_trigger},
    {wall_aim_control_2, PadControl::right_trigger},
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
