// Lets scripts switch prepared groups of level objects on and off by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u16> hub_configuration{0x34A228};  // 0 or 1: which set of objects levels 29, 30, 66 and 67 show

/// 1: hero and companion show only as a ripple, and characters notice him from another distance.
inline constexpr Ptr<u32> hero_is_veiled{0x34FA20};

/// Puts ten part names of the hero and of a second object into the named-object list, once.
inline constexpr Original<void()> named_object_switch_register{0x000F1FE0};

/// Takes those part names out of the named-object list again.
inline constexpr Original<void()> named_object_switch_unregister{0x000F2140};

/// In levels 29, 30, 66 and 67 switches four nodes and twenty named objects to configuration 1.
inline constexpr Original<void()> named_object_switch_set_config_1{0x000F22A0};

/// In levels 29, 30, 66 and 67 switches the same nodes and objects back to configuration 0.
inline constexpr Original<void()> named_object_switch_set_config_0{0x000F24A0};

}  // namespace title
