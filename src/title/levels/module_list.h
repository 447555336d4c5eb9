// Calls every level module in its fixed order when a level starts, runs, is drawn and ends.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Level set-up: runs the set-up entries of the particle emitter modules in their fixed order.
void module_list_run_emitter_setup();

/// Level tear-down: runs the shutdown entries of the particle emitter modules.
void module_list_run_emitter_shutdown();

/// Each level frame: steps the two random-counter modules.
void module_list_run_update_pair();

/// Each level frame: draws the two random-counter modules.
void module_list_run_draw_pair();

/// Level set-up: runs the init entries of all modules, then sets the two level flags.
void module_list_run_init();

/// Level set-up: registers the entity whose surface part is drawn specially in some levels.
void module_list_run_level_lookup();

/// Level tear-down: runs the shutdown entries of all modules.
void module_list_run_shutdown();

/// End of level set-up: runs the load entries and the entries of single levels.
void module_list_run_load();

/// Start of level tear-down: runs the reset entries and releases the level-20 effect frame.
void module_list_run_reset();

/// First update list: in normal play runs the game modules' per-frame steps.
inline constexpr Original<void()> module_list_run_update_play{0x000F4760};

/// Second update list: runs the effect and scene modules' per-frame steps.
inline constexpr Original<void()> module_list_run_update_effects{0x000F4800};

/// Draw pass 1: draws the scene, the ground shades and the hero's reflection.
void module_list_run_draw_ground();

/// Draw pass 2: draws part surfaces, deferred effects, screen tint and level overlays.
void module_list_run_draw_effects();

/// Draw pass 3: draws boxes, panels and on-screen text last.
void module_list_run_draw_panels();

inline constexpr Ptr<u32> module_set_up_count{0x34FA2C};  // 1 inside a level

}  // namespace title
