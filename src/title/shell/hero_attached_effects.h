// Two effects that stay at the hero and fade in with him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Counts a use of hero-attached effect A and clears it on first use.
inline constexpr Original<void()> hero_attached_effect_a_create{0x0013E280};

/// Drops a use of hero-attached effect A.
inline constexpr Original<void()> hero_attached_effect_a_release{0x0013E2A0};

/// Takes effect A if need be, places it under the hero's frame and fades it in.
inline constexpr Original<void(const Mat4& placement)> hero_attached_effect_a_update{0x0013E2B0};

/// Counts a use of hero-attached effect B and clears it on first use.
inline constexpr Original<void()> hero_attached_effect_b_create{0x0013FE50};

/// Drops a use of hero-attached effect B.
inline constexpr Original<void()> hero_attached_effect_b_release{0x0013FE70};

/// Finds effect B if need be, places it under the hero's frame and fades it in.
inline constexpr Original<void(const Mat4& placement)> hero_attached_effect_b_update{0x0013FE80};

}  // namespace title
