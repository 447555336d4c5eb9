// Stands in for effects that show nothing, so that their names can still be used.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/records.h"

namespace title {

struct EmptyEffect : CommandedEffect {};
static_assert(sizeof(EmptyEffect) == 272);

inline constexpr Ptr<u32> empty_effect_node_type{0x353900};

}  // namespace title
