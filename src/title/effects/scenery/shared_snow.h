// Keeps the one empty effect that all snow shares, and a list of the level's volumes with a fixed name
// prefix.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the one shared effect with one more reference; the first request creates it under the given name.
Ptr<EffectObject> shared_snow_acquire(Ptr<char> name);

/// Destroy callback: lowers the reference count; the last one takes the effect out of the effect list.
void shared_snow_destroy(Ptr<EffectObject> effect);

/// Lists the volumes of the level whose names begin with a fixed prefix.
void snow_volumes_list();

/// Frees the list of level volumes.
void snow_volumes_free();

inline constexpr Ptr<u32> snow_volume_count{0x351710};
inline constexpr Ptr<u32> shared_snow_references{0x351718};  // above 0 shared_snow exists

/// Volumes of the level whose names begin with that of special volumes; nothing reads them.
inline constexpr Ptr<Ptr<Ptr<VolumeDef>>> snow_volumes{0x35171C};

inline constexpr Ptr<u32> shared_snow_node_type{0x351720};

}  // namespace title
