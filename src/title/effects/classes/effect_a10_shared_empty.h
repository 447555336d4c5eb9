// Keeps the one empty effect that all falling-sprite effects share, and a list of the level's volumes with a fixed name
// prefix.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> effect_a10_name_count{0x351710};
inline constexpr Ptr<Ptr<EffectObject>> effect_a10{0x351714};  // that all A09 effects share
inline constexpr Ptr<u32> effect_a10_references{0x351718};     // above 0 effect_a10 exists

/// Volumes of the level whose names begin with listed_volume_prefix; nothing reads them.
inline constexpr Ptr<Ptr<Ptr<VolumeDef>>> effect_a10_names{0x35171C};

inline constexpr Ptr<u32> effect_a10_node_type{0x351720};
inline constexpr Ptr<u32> effect_a10_users{0x351724};

inline constexpr Ptr<char> listed_volume_prefix{0x20C068};  // fourteen characters

/// Returns the one shared A10 effect with one more reference; the first request creates it under the given name.
Ptr<EffectObject> effect_a10_acquire(Ptr<char> name);

/// Destroy callback: lowers the reference count; the last one takes the effect out of the effect list.
void effect_a10_destroy(Ptr<EffectObject> effect);

/// Lists the volumes of the level whose names begin with a fixed prefix.
void effect_a10_names_build();

/// Frees the list of level volumes.
void effect_a10_names_free();

}  // namespace title
