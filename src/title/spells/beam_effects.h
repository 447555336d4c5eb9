// Five beams from a caster to his target, and what they hit on the way.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<u32> beam_hits_are_tested{0x343698};  // set when the beams have been laid out

/// Who shoots the running beams and is never hit.
inline constexpr Ptr<Ptr<ActorRecord>> beam_aiming_actor{held<0x34369C>};

inline constexpr Ptr<Ptr<ActorRecord>> beam_caster{held<0x3436A0>};  // whom the next beams are to hit; null: the hero
inline constexpr Ptr<Ptr<SceneFrame>> beam_source{held<0x3436B0>};   // handed to every hit test
inline constexpr Ptr<Vec3> beam_end{0x3436B4};                       // far end, or where the way is blocked

/// 5 entries; each beam is tested on the line from beam_start to its point.
inline constexpr Ptr<Vec3> beam_path_points{0x3436C0};

inline constexpr Ptr<Vec3> beam_start{0x343708};
inline constexpr Ptr<Ptr<EffectObject>> beam_effects{held<0x343714, 5>};
inline constexpr Ptr<u32> beam_layout_mode{0x343728};  // 0 to 4, set before the layout

inline constexpr Ptr<char> beam_effect_name{0x20A04C};    // class and name of the effects
inline constexpr Ptr<char> hero_aim_node_name{0x20A060};  // the same node of the hero

/// Creates the five beam effects in the four levels that use them.
void beam_effect_create_all();

/// Destroys the five beam effects in the four levels that use them.
void beam_effect_release_all();

/// Names the character from whom the next beam starts; without one it is the hero.
Ptr<ActorRecord> beam_effect_set_caster(Ptr<ActorRecord> caster);

/// Lays the five beams from the caster to his target and starts them, in levels 29, 30, 66 and 67; callers may push six
/// more words, which are not read.
inline constexpr Original<void(Ptr<SceneFrame> source)> beam_effect_lay_out{0x000E08B0};

/// Tests what lies on the way of each running beam, as a hit of spell 47, until something answers.
void beam_effect_update_all();

/// Marks every running beam past the threshold as answered, so that it is not tested again.
void beam_effect_mark_answered();

}  // namespace title
