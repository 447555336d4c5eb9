// Makes the game's pad of the player's: other buttons, dead zones, keyboard and mouse, the sneak toggle.
#pragma once

#include <atomic>

#include "app/pad_state.h"
#include "guest/types.h"

namespace app {

/// Whether the sneak key or button has been pressed an odd number of times.
bool sneak_is_on();

/// Turns the state of a host pad into what the game reads. Keyboard and mouse add to the pad that leads: the game
/// obeys no other.
void map_pad(bool leads, PadState& pad);

/// Whether the left stick of that pad is for the hero's steps. Only these have a pace.
inline std::atomic<bool> hero_walks = true;

/// Whether the right stick of the pad that leads shows how fast the mouse moves.
bool mouse_leads_right_stick();

/// Whether the player looks through the hero's eyes.
inline std::atomic<bool> hero_looks_round = false;

/// How far to the right and up the mouse has led them, as a stick; centred while he does not look, and while the player
/// pushes the left stick.
PadStick eyes_led_by_mouse();

/// Scales the speeds of the motors as the player wants it. They stand still while he plays by keys and mouse: on the
/// table, the pad would buzz with each spell.
void scale_rumble(u16& left, u16& right);

}  // namespace app
