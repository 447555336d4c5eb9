// Stands for the effect from which a projectile is launched and shows nothing itself.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/records.h"

namespace title {

struct ProjectileSource : CommandedEffect {};
static_assert(sizeof(ProjectileSource) == 272);

inline constexpr Ptr<u32> projectile_source_node_type{0x354508};

}  // namespace title
