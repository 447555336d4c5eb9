// Makes all effect classes available when a level starts and takes them away when it ends.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 106 entries; names and create routines stand in the image, the links are written at run time.
inline constexpr Ptr<EffectNameEntry> effect_class_names{0x21B118};

/// 12 entries; names and create routines of family A.
inline constexpr Ptr<const EffectNameEntry> effect_family_a_names{0x21ADD0};

/// Registers the ten effect classes of family A and adds its twelve effect names to the name list.
inline constexpr Original<void()> effect_family_a_init{0x000E4E70};

/// Releases the ten effect classes of family A in the reverse order.
inline constexpr Original<void()> effect_family_a_shutdown{0x000E4ED0};

/// Registers the 87 effect classes of family B and enters the 106 names of the effect name table in the name list.
inline constexpr Original<void()> effect_class_register_all{0x0013CB90};

/// Drops the uses of all effect classes of family B but B35, which has no routine for it.
inline constexpr Original<void()> effect_class_unregister_all{0x0013CD70};

}  // namespace title
