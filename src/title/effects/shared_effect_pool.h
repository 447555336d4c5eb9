// Lends four ready effects to whoever needs one for a while.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<EffectObject>> shared_effects{0x3562A4};  // 4 entries
inline constexpr Ptr<u32> shared_effects_are_lent{0x3562B4};       // 4 entries

/// Fills the empty slots of the shared effect pool.
inline constexpr Original<void()> shared_effect_pool_update{0x0013E350};

/// Lends the first free effect of the pool, or returns 0.
inline constexpr Original<Ptr<EffectObject>()> shared_effect_pool_borrow{0x0013E380};

/// Gives a lent effect back to the shared pool.
inline constexpr Original<void(Ptr<EffectObject> effect)> shared_effect_pool_return{0x0013E3C0};

/// Empties the shared effect pool and fills its four slots.
inline constexpr Original<void()> shared_effect_pool_reset{0x0013E3F0};

}  // namespace title
