// Makes effects that are never drawn and only hold a place in the scene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> effect_a12_node_type{0x352664};
inline constexpr Ptr<u32> effect_a12_users{0x352668};
inline constexpr Ptr<u32> effect_a14_node_type{0x355994};
inline constexpr Ptr<u32> effect_a14_users{0x355998};

/// Creates an effect that is never drawn and returns it.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> name)> effect_a12_create{0x000FC700};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_a12_register{0x000FC720};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_a12_unregister{0x000FC760};

/// Registers the plain node type A14 on first use and counts the use.
inline constexpr Original<void()> effect_a14_register{0x001383F0};

/// Drops a use of the plain node type A14; the last one frees it.
inline constexpr Original<void()> effect_a14_unregister{0x00138430};

}  // namespace title
