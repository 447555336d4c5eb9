// Lets scripts switch prepared groups of level objects on and off by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u16> hub_configuration{0x34A228};  // 0 or 1: which set of objects levels 29, 30, 66 and 67 show

/// 1: hero and companion show only as a ripple, and characters notice him from another distance.
inline constexpr Ptr<u32> hero_is_veiled{0x34FA20};

/// Lets hero and companion show only as a ripple, and takes that back.
void named_object_switch_register();
void named_object_switch_unregister();

/// Choose which set of objects levels 29, 30, 66 and 67 show; nothing happens in others.
void named_object_switch_set_config_1();
void named_object_switch_set_config_0();

}  // namespace title
