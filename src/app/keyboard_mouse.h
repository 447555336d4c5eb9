// The keyboard and the mouse: what is held down, how the mouse moves, and which key the player gives to a binding.
#pragma once

#include <atomic>
#include <chrono>

#include "app/settings.h"
#include "guest/types.h"
#include "platform/input_event.h"

namespace app {

/// Takes each event of the game window, on the window's thread. All else here may be asked by any thread.
void take_input_event(const platform::InputEvent& event);

/// Whether a key or mouse button (platform::key) is held down while the game window has the focus.
bool key_is_down(u32 key);

/// To be called whenever the game reads its pad: from now on it sees the keys that are held, and those that were
/// pressed since the last time, however short that was.
void read_keys();
bool game_sees_key(u32 key);

/// Whether the game window has the focus.
bool has_focus();

/// Whether the player has used a pad, and no key since. Otherwise it may lie on the table.
inline std::atomic<bool> pad_was_used_last = false;

/// Whether the player has pressed a key or mouse button since the program began. Else he may have a pad alone.
inline std::atomic<bool> key_was_pressed = false;

/// Whether keys and mouse play the game now. Meanwhile the game window keeps the cursor to itself and reports only how
/// the mouse moves (SDL's relative mode); its thread asks for that each time round.
bool keys_play();

/// Mouse motion since the last call, in pixels to the right and down.
struct MouseMotion {
    s32 x, y;
    std::chrono::nanoseconds reported;  // when the mouse told of the last of it, by input_time()
};
MouseMotion take_mouse_motion();

/// Waits for a key or mouse button for one of the settings' KeyBindings.
void key_capture_start(s32 binding);

/// The binding that waits, or -1.
s32 key_capture_binding();

/// Whether the player has chosen a key, which ends the wait. Escape chooses none (0) where it clears a binding.
bool key_capture_take(u32& key);

/// Start can have Escape, its first key, again: nothing else would open the pause menu for who only wants to leave.
bool escape_clears(s32 binding);

void key_capture_cancel();

/// What the player reads for each of the settings' KeyBindings.
inline constexpr const char* key_binding_names[KeyBindingCount] = {"A",
                                                                   "B",
                                                                   "X",
                                                                   "Y",
                                                                   "Black",
                                                                   "White",
                                                                   "Left trigger",
                                                                   "Right trigger",
                                                                   "D-pad up",
                                                                   "D-pad down",
                                                                   "D-pad left",
                                                                   "D-pad right",
                                                                   "Start",
                                                                   "Back",
                                                                   "Left stick click",
                                                                   "Right stick click",
                                                                   "Move forward",
                                                                   "Move back",
                                                                   "Move left",
                                                                   "Move right",
                                                                   "Camera up",
                                                                   "Camera down",
                                                                   "Camera left",
                                                                   "Camera right",
                                                                   "Sneak on and off"};

inline constexpr const char* move_mode_names[] = {"Sneak", "Walk", "Run"};

/// When the mouse wheel last changed the pace of the movement keys, in ms of input_time().
inline std::atomic<u64> g_pace_note = 0;

/// Whether keyboard and mouse play as the first pad: when they are switched on, or when no pad plays.
bool keyboard_mouse_is_on();

/// Tells whether the first host pad is there.
void note_first_pad(bool is_present);

/// Whether keyboard and mouse step in for the leading pad when that is not there. When it was pulled out while the
/// player used it, they wait for a key: until then the game pauses and asks for a pad. They also make way for another.
bool keyboard_steps_in();

}  // namespace app
