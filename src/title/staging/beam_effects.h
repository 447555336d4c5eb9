// Five beams from a caster to his target, and what they hit on the way.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the five beam effects in the four levels that use them.
inline constexpr Original<void()> beam_effect_create_all{0x000E0810};

/// Destroys the five beam effects in the four levels that use them.
inline constexpr Original<void()> beam_effect_release_all{0x000E0860};

/// Names the character from whom the next beam starts; without one it is the hero.
inline constexpr Original<void(Ptr<ActorRecord> caster)> beam_effect_set_caster{0x000E08A0};

/// Lays the five beams from the caster to his target and starts them, in levels 29, 30, 66 and 67; callers may push six
/// more words, which are not read.
inline constexpr Original<void(Ptr<SceneFrame> source)> beam_effect_lay_out{0x000E08B0};

/// Tests what lies on the way of each running beam, as a hit of spell 47, until something answers.
inline constexpr Original<void()> beam_effect_update_all{0x000E1080};

/// Marks every running beam past the threshold as answered, so that it is not tested again.
inline constexpr Original<void()> beam_effect_mark_answered{0x000E1240};

}  // namespace title
