// Calls every level module in its fixed order when a level starts, runs, is drawn and ends.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Level set-up: runs the set-up entries of the particle emitter modules in their fixed order.
inline constexpr Original<void()> module_list_run_emitter_setup{0x000EF470};

/// Level tear-down: runs the shutdown entries of the particle emitter modules.
inline constexpr Original<void()> module_list_run_emitter_shutdown{0x000EF4A0};

/// Each level frame: steps the two random-counter modules.
inline constexpr Original<void()> module_list_run_update_pair{0x000EF4D0};

/// Each level frame: draws the two random-counter modules.
inline constexpr Original<void()> module_list_run_draw_pair{0x000EF4E0};

/// Level set-up: runs the init entries of all modules, then sets the two level flags.
inline constexpr Original<void()> module_list_run_init{0x000F4190};

/// Level set-up: registers the entity whose surface part is drawn specially in some levels.
inline constexpr Original<void()> module_list_run_level_lookup{0x000F43B0};

/// Level tear-down: runs the shutdown entries of all modules.
inline constexpr Original<void()> module_list_run_shutdown{0x000F4450};

/// End of level set-up: runs the load entries and the entries of single levels.
inline constexpr Original<void()> module_list_run_load{0x000F45B0};

/// Start of level tear-down: runs the reset entries and releases the level-20 effect frame.
inline constexpr Original<void()> module_list_run_reset{0x000F4730};

/// First update list: in normal play runs the game modules' per-frame steps.
inline constexpr Original<void()> module_list_run_update_1{0x000F4760};

/// Second update list: runs the effect and scene modules' per-frame steps.
inline constexpr Original<void()> module_list_run_update_2{0x000F4800};

/// Draw pass 1: draws the scene, the list objects and the level-20 reflection.
inline constexpr Original<void()> module_list_run_draw_1{0x000F48B0};

/// Draw pass 2: draws part surfaces, deferred effects, screen tint and level overlays.
inline constexpr Original<void()> module_list_run_draw_2{0x000F48D0};

/// Draw pass 3: draws boxes, panels and on-screen text last.
inline constexpr Original<void()> module_list_run_draw_3{0x000F4910};

}  // namespace title
