// Makes effects that are never drawn and only hold a place in the scene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> unseen_effect_node_type{0x352664};
inline constexpr Ptr<u32> unseen_effect_users{0x352668};
inline constexpr Ptr<u32> unused_effect_node_type{0x355994};
inline constexpr Ptr<u32> unused_effect_users{0x355998};

/// Creates an effect that is never drawn and returns it.
Ptr<EffectObject> unseen_effect_create(Ptr<char> name);

void unseen_effect_register();
void unseen_effect_unregister();
void unused_effect_register();
void unused_effect_unregister();

}  // namespace title
