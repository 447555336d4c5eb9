// Makes the 87 effect classes of family B available when a level starts and takes them away when it ends.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Registers the 87 effect classes of family B and enters the 106 names of the effect name table in the name list.
inline constexpr Original<void()> effect_class_register_all{0x0013CB90};

/// Drops the uses of all effect classes of family B but B35, which has no routine for it.
inline constexpr Original<void()> effect_class_unregister_all{0x0013CD70};

}  // namespace title
