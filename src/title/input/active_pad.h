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
InputControl& pad_control(Ptr<PadControl> control);

/// Forgets what is pressed on a pad.
void active_pad_clear_inputs(Ptr<InputDevice> pad);

/// Tells each action its button. The game's own layouts stand in its code only.
inline constexpr Original<void()> active_pad_set_button_layout{0x00148740};

inline constexpr Ptr<s32> active_port{0x21BC88};                // 0 to 3; -1: none
inline constexpr Ptr<Ptr<InputDevice>> selected_pad{0x356C40};  // result of the last active_pad_update
inline constexpr Ptr<Ptr<InputDevice>> frontend_pad{0x325364};  // read anew in every frame of the frontend only
inline constexpr Ptr<b8> pad_message_is_shown{0x356740};        // the panel that asks for a controller

/// One for each port; null until it is made.
inline constexpr Array<Ptr<InputDevice>, 4> pad_controllers{0x356C2C};

// ---- Which control does what: the hero ----

inline constexpr Ptr<PadControl> move_horizontal_control{0x356C94};  // a stick
inline constexpr Ptr<PadControl> move_vertical_control{0x356C28};    // a stick
inline constexpr Ptr<PadControl> action_control{0x356BFC};           // does what is offered
inline constexpr Ptr<PadControl> drop_control{0x356C3C};             // lets a hanging hero go
inline constexpr Ptr<PadControl> let_go_control{0x356C4C};
inline constexpr Ptr<PadControl> cast_control{0x356C10};
inline constexpr Ptr<PadControl> first_spell_control{0x356C7C};
inline constexpr Ptr<PadControl> second_spell_control{0x356BF8};
inline constexpr Ptr<PadControl> third_spell_control{0x356CA8};
inline constexpr Ptr<PadControl> fourth_action_control{0x356C54};  // holds no spell; leaves the notice page

/// Each lets him aim past one end of a wall.
inline constexpr Ptr<PadControl> wall_aim_control_1{0x356C9C};
inline constexpr Ptr<PadControl> wall_aim_control_2{0x356CA0};

// ---- The camera ----

inline constexpr Ptr<PadControl> camera_swing_control{0x356BE0};  // a stick
inline constexpr Ptr<PadControl> camera_zoom_control{0x356C20};   // a stick
inline constexpr Ptr<PadControl> camera_centre_control{0x356C50};
inline constexpr Ptr<PadControl> look_start_control{0x356CD0};  // held for nine frames it lets the hero look around
inline constexpr Ptr<PadControl> look_hold_control{0x356C90};   // he looks around until it is released

// ---- Menus and notices ----

inline constexpr Ptr<PadControl> menu_horizontal_control{0x356C6C};  // a stick: press is 1 right, -1 left
inline constexpr Ptr<PadControl> menu_vertical_control{0x356BA8};    // a stick: press is 1 up, -1 down
inline constexpr Ptr<PadControl> menu_up_control{0x356BB0};
inline constexpr Ptr<PadControl> menu_down_control{0x356BD0};
inline constexpr Ptr<PadControl> menu_left_control{0x356CA4};
inline constexpr Ptr<PadControl> menu_right_control{0x356C18};
inline constexpr Ptr<PadControl> second_horizontal_control{0x356C08};  // a stick; only for pads of kind 3
inline constexpr Ptr<PadControl> second_vertical_control{0x356CB4};    // a stick; only for pads of kind 3
inline constexpr Ptr<PadControl> confirm_control{0x356C14};
inline constexpr Ptr<PadControl> second_confirm_control{0x356BE4};
inline constexpr Ptr<PadControl> back_control{0x356C74};
inline constexpr Ptr<PadControl> previous_page_control{0x356C24};
inline constexpr Ptr<PadControl> next_page_control{0x356BF0};
inline constexpr Ptr<PadControl> extra_menu_control{0x356CC8};         // leads from a notice to the system's own menu
inline constexpr Ptr<PadControl> second_extra_menu_control{0x356C84};  // skips movies
inline constexpr Ptr<PadControl> pause_control{0x356CB0};              // opens and closes the pause menu
inline constexpr Ptr<PadControl> close_screen_control{0x356C98};       // of the collectibles

}  // namespace title
