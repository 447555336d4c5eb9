// Calls every level module in its fixed order when a level starts, runs, is drawn and ends.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<u32> module_set_up_count{0x34FA2C};  // 1 inside a level
inline constexpr Ptr<Ptr<EffectObject>> shell_effect{held<0x34FA30>};
inline constexpr Ptr<Ptr<EffectObject>> level_20_effect{held<0x34FA34>};  // null in other levels

/// 65 entries; by level number, from level 7 on: which of the three cases of level_lookup_places it takes.
inline constexpr Ptr<const u8> level_lookup_cases{0xF4400};
inline constexpr Ptr<const u32> level_lookup_places{0xF43F4};

inline constexpr Ptr<char> surface_part_name{0x2095F4};  // also the one object that stays solid in level 71
inline constexpr Ptr<char> level_20_effect_class{0x20A80C};
inline constexpr Ptr<char> level_20_lit_object_3_name{0x20B248};  // object that gets a light
inline constexpr Ptr<char> level_20_lit_object_5_name{0x20B2F4};  // object that gets a light
inline constexpr Ptr<char> level_20_lit_object_1_name{0x20B3A8};  // object that gets a light
inline constexpr Ptr<char> level_9_light_name{0x20BC80};          // object at which a scene light is placed
inline constexpr Ptr<char> level_20_lit_object_4_name{0x20BE54};  // object that gets a light
inline constexpr Ptr<char> level_20_lit_object_2_name{0x20BEE4};  // object that gets a light
inline constexpr Ptr<char> shell_effect_name{0x20BF0C};
inline constexpr Ptr<char> level_20_effect_name{0x20BF1C};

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

}  // namespace title
