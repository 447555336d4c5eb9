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
Ptr<EffectObject> effect_a12_create(Ptr<char> name);

void effect_a12_register();
void effect_a12_unregister();
void effect_a14_register();
void effect_a14_unregister();

}  // namespace title
