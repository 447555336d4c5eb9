// Where the program takes part in the calls of the console's SDK: these functions have their bodies in src/extras.
#pragma once

#include "app/pad_state.h"
#include "guest/types.h"

namespace hle {

struct Voice;

/// Replaces the SDK's counter query: writes the clock that runs faster during a fast-forward and returns 1.
u32 virtual_clock_read(u64& ticks);

/// Lets the clock go on for another frame. Slows a fast-forward down when the game cannot keep up with it.
void virtual_clock_begin_frame();

/// The port whose pad the title obeys. Keyboard and mouse, and all that the program adds to a pad, go along with it.
u32 leading_port();

/// Has the title obey another pad when the player presses Start there: the one before may be built into the PC, so that
/// he cannot pull it out. Any input will do when keys alone have led the title to a pad that he has never touched.
void lead_by_used_pad(u32 port, const app::PadState& pad);

/// Tells the mapping of that pad what the game's menu needs, if one shows, and whether the hero walks.
void note_game_state();

/// Changes what the title is to see of that pad, and what the player is taken to press on his own.
void change_leading_pad(app::PadState& pad, app::PadState& host_pad);

/// Logs a voice's new position when RECOMP_DS3D_TRACE is on, twice a second for each voice at most:
/// for finding sounds that are too loud, too faint or misplaced.
void trace_position(const Voice& voice);

}  // namespace hle
