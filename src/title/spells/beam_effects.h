// Five beams from a caster to his target, and what they hit on the way.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the five beam effects in the four levels that use them.
void beam_effect_create_all();

/// Destroys the five beam effects in the four levels that use them.
void beam_effect_release_all();

/// Names the character from whom the next beam starts; without one it is the hero.
Ptr<ActorRecord> beam_effect_set_caster(Ptr<ActorRecord> caster);

/// Lays the five beams from their caster to his target and starts them, in the beam duel and its cutscenes.
inline constexpr Original<void(Ptr<SceneFrame> source)> beam_effect_lay_out{0x000E08B0};

/// Tests what lies on the way of each running beam, as a hit of spell 47, until something answers.
void beam_effect_update_all();

/// Marks every running beam past the threshold as answered, so that it is not tested again.
void beam_effect_mark_answered();

inline constexpr Ptr<u32> beam_layout_mode{0x343728};  // 0 to 4, set before the layout

inline constexpr Text hero_aim_node_name{0x20A060, "hero hand"};  // the same node of the hero

}  // namespace title
