// Reads the controllers, picks the one that plays, pauses when it is pulled out and maps its buttons.
#pragma once

#include "guest/guest.h"
#include "title/input/pad_port.h"
#include "title/records.h"

namespace title {

/// Reads the four controllers and returns the one that plays.
Ptr<InputDevice> active_pad_update();

/// Chooses the controller that plays, and pauses the game when it is pulled out.
Ptr<InputDevice> active_pad_select();

/// Pauses a running level for want of a controller. It lies in src/title/menus, which knows when nothing is in the way.
void active_pad_pause_level();

/// A control of the pad that plays: pad_control(action_control).press.
InputControl& pad_control(Ptr<u32> control);

/// Forgets what is pressed on a pad.
void active_pad_clear_inputs(Ptr<InputDevice> pad);

/// Tells each action its button. The game's own layouts stand in its code only.
inline constexpr Original<void()> active_pad_set_button_layout{0x00148740};

inline constexpr Ptr<s32> active_port{0x21BC88};                // 0 to 3; -1: none
inline constexpr Ptr<Ptr<InputDevice>> frontend_pad{0x325364};  // read anew in every frame of the frontend only
inline constexpr Ptr<b8> pad_message_is_shown{0x356740};        // the panel that asks for a controller
inline constexpr Ptr<u32> menu_vertical_control{0x356BA8};      // index in the pad's controls; stick axis
inline constexpr Ptr<u32> menu_up_control{0x356BB0};            // 10 on a pad
inline constexpr Ptr<u32> menu_down_control{0x356BD0};          // 11 on a pad
inline constexpr Ptr<u32> camera_swing_control{0x356BE0};       // stick axis, likely 2 on a pad
inline constexpr Ptr<u32> second_confirm_control{0x356BE4};     // index in the controls of an InputDevice
inline constexpr Ptr<u32> next_page_control{0x356BF0};          // index in the controls of an InputDevice
inline constexpr Ptr<u32> second_spell_control{0x356BF8};       // index in the pad's controls
inline constexpr Ptr<u32> action_control{0x356BFC};             // index in the pad's controls
inline constexpr Ptr<u32> second_horizontal_control{0x356C08};  // stick; only for pads of kind 3
inline constexpr Ptr<u32> cast_control{0x356C10};               // index in the pad's controls
inline constexpr Ptr<u32> confirm_control{0x356C14};            // index in the controls of an InputDevice
inline constexpr Ptr<u32> menu_right_control{0x356C18};         // index in the controls of an InputDevice
inline constexpr Ptr<u32> camera_zoom_control{0x356C20};        // stick axis, likely 3 on a pad
inline constexpr Ptr<u32> previous_page_control{0x356C24};      // index in the controls of an InputDevice
inline constexpr Ptr<u32> move_vertical_control{0x356C28};      // stick axis, 1 on a pad

/// One for each port; null until it is made.
inline constexpr Array<Ptr<InputDevice>, 4> pad_controllers{0x356C2C};

/// Index in the pad's controls; lets a hanging hero go.
inline constexpr Ptr<u32> drop_control{0x356C3C};

inline constexpr Ptr<Ptr<InputDevice>> selected_pad{0x356C40};  // result of the last active_pad_update
inline constexpr Ptr<u32> let_go_control{0x356C4C};             // index in the pad's controls
inline constexpr Ptr<u32> camera_centre_control{0x356C50};

/// Index in the pad's controls; the action button that holds no spell, leaves the notice page.
inline constexpr Ptr<u32> fourth_action_control{0x356C54};

inline constexpr Ptr<u32> menu_horizontal_control{0x356C6C};    // stick: press is 1 right, -1 left
inline constexpr Ptr<u32> back_control{0x356C74};               // index in the controls of an InputDevice
inline constexpr Ptr<u32> first_spell_control{0x356C7C};        // index in the pad's controls
inline constexpr Ptr<u32> second_extra_menu_control{0x356C84};  // skips movies
inline constexpr Ptr<u32> look_hold_control{0x356C90};          // the hero looks around until it is released
inline constexpr Ptr<u32> move_horizontal_control{0x356C94};    // stick axis, 0 on a pad
inline constexpr Ptr<u32> close_screen_control{0x356C98};       // 5 on a pad: the back button

/// Each: index in the pad's controls, used when the hero aims from a wall.
inline constexpr Ptr<u32> wall_aim_control_1{0x356C9C};
inline constexpr Ptr<u32> wall_aim_control_2{0x356CA0};

inline constexpr Ptr<u32> menu_left_control{0x356CA4};        // 12 on a pad
inline constexpr Ptr<u32> third_spell_control{0x356CA8};      // index in the pad's controls
inline constexpr Ptr<u32> pause_control{0x356CB0};            // opens and closes the pause menu
inline constexpr Ptr<u32> second_vertical_control{0x356CB4};  // stick; only for pads of kind 3
inline constexpr Ptr<u32> extra_menu_control{0x356CC8};       // leads from a notice to the system's own menu
inline constexpr Ptr<u32> look_start_control{0x356CD0};       // held for nine frames it lets the hero look around

}  // namespace title
