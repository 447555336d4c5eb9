// Calls every level module in its fixed order when a level starts, runs, is drawn and ends.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// At the start of a level, before all others: the particle emitters.
void module_list_run_emitter_setup();

/// The particle emitters go, at the end of a level.
void module_list_run_emitter_shutdown();

/// In each frame: what sparkles.
void module_list_run_update_sparkles();

/// Draws what sparkles.
void module_list_run_draw_sparkles();

/// At the start of a level, before it is loaded.
void module_list_run_init();

/// Finds the water of the level, once its rooms are there.
void module_list_run_find_water();

/// At the end of a level.
void module_list_run_shutdown();

/// Once the level is loaded: what looks for objects by their names.
void module_list_run_load();

/// Before the objects of the level go.
void module_list_run_reset();

/// In each step of the game. Spells and scene lights stand still while it is paused.
inline constexpr Original<void()> module_list_run_update_play{0x000F4760};

/// In each frame, before it is drawn: effects, lights and shadows.
inline constexpr Original<void()> module_list_run_update_effects{0x000F4800};

/// Draws what lies on the ground, once the scene is drawn: shadows and reflections.
void module_list_run_draw_ground();

/// Draws effects, what they do to the whole picture, and the texts of a level. The display of health and the menus come
/// later.
void module_list_run_draw_effects();

/// Draws what covers all but a fading screen.
void module_list_run_draw_panels();

inline constexpr Ptr<u32> module_set_up_count{0x34FA2C};  // 1 inside a level

}  // namespace title
