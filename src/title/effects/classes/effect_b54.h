// Sprays grey sprites that fall and shrink until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Shared update callback: moves the fade on; a stopping effect becomes idle when its fade is over and no sprite is
/// left.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b54_update{0x001218F0};

/// Builds an idle B54 effect with 200 free sprites and returns it.
inline constexpr Original<Ptr<EffectB54>(Ptr<char> name, u32 node_type, u32 size)> effect_b54_construct{0x00121990};

/// Creates a B54 effect, a spray of up to 200 grey sprites that fall and shrink.
inline constexpr Original<Ptr<EffectB54>(Ptr<char> name)> effect_b54_create{0x00121A60};

/// Draw callback: does nothing while idle; else queues the effect, or when called back launches, moves and draws the
/// sprites.
inline constexpr Original<void(Ptr<EffectB54> effect, const Mat4& matrix, bool draw_now)> effect_b54_draw{0x00121A80};

/// Registers effect class B54 on first use and counts the use.
inline constexpr Original<void()> effect_b54_register{0x00121E40};

/// Drops a use of effect class B54 and frees its node type with the last one.
inline constexpr Original<void()> effect_b54_unregister{0x00121E90};

}  // namespace title
