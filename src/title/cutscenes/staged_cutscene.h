// Shows, hides, lights and starts things at the right moment of each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<Ptr<SceneFrame>> staged_flicker_light{held<0x347014>};  // null while it does not burn

/// Greatest random addition to flickering_light_least_reach.
inline constexpr Ptr<const f32> flickering_light_reach_spread{0x205048};

inline constexpr Ptr<const f32> room_effect_last_end_tick{0x207A20};
inline constexpr Ptr<const f32> first_lamp_z{0x20A248};
inline constexpr Ptr<const f32> first_lamp_y{0x20A24C};
inline constexpr Ptr<const f32> scenery_change_tick{0x20A25C};
inline constexpr Ptr<const f32> duel_effects_end_tick{0x20A2B0};
inline constexpr Ptr<const f32> duel_charges_tick{0x20A2BC};
inline constexpr Ptr<const f32> duel_wipe_tick{0x20A324};
inline constexpr Ptr<const f32> hall_lamps_tick{0x20A328};
inline constexpr Ptr<const f32> hero_beam_tick{0x20A32C};
inline constexpr Ptr<const f32> opponent_beam_tick{0x20A330};
inline constexpr Ptr<const f32> duel_effects_begin_tick{0x20A33C};
inline constexpr Ptr<const f64> room_effect_last_begin_tick{0x20A378};
inline constexpr Ptr<const f64> room_effect_second_begin_tick{0x20A380};
inline constexpr Ptr<const f32> target_glow_end_tick{0x20A3B8};
inline constexpr Ptr<const f32> flickering_light_least_reach{0x20A684};
inline constexpr Ptr<const f32> first_wipe_end_tick{0x20A6DC};
inline constexpr Ptr<const f32> first_wipe_begin_tick{0x20A6E0};

/// Runs the events of the current cutscene that its clock has passed: shows, hides, starts, stops and lights named
/// objects.
inline constexpr Original<void()> staged_cutscene_update{0x000E2590};

}  // namespace title
