// Effects that stay at the hero, fade in with him and are off while he goes through a door.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<Ptr<EffectObject>> hero_launch_effect{held<0x356298>};
inline constexpr Ptr<u32> hero_launch_effect_is_placed{0x35629C};
inline constexpr Ptr<u32> hero_launch_effect_users{0x3562A0};
inline constexpr Ptr<Ptr<EffectObject>> hero_second_effect{held<0x356370>};
inline constexpr Ptr<u32> hero_second_effect_is_placed{0x356374};
inline constexpr Ptr<u32> hero_second_effect_users{0x356378};

inline constexpr Ptr<char> hand_effect_suffix{0x204C90};  // shows what he takes or lifts

/// Each: effect of the hero that is switched off on his way through a door.
inline constexpr Ptr<char> carried_effect_8_suffix{0x207758};
inline constexpr Ptr<char> carried_effect_7_suffix{0x207764};
inline constexpr Ptr<char> carried_effect_6_suffix{0x207774};
inline constexpr Ptr<char> carried_effect_5_suffix{0x207784};
inline constexpr Ptr<char> carried_effect_4_suffix{0x207790};
inline constexpr Ptr<char> carried_effect_2_suffix{0x2077A0};
inline constexpr Ptr<char> carried_effect_1_suffix{0x2077AC};

/// Switches the eight named effects of an owner off when the flag is set and on again when it is not.
void carried_effects_set_off(Ptr<NamedObject> owner, bool off);

void hero_launch_effect_create();
void hero_launch_effect_release();
void hero_second_effect_create();
void hero_second_effect_release();

/// Starts the effect at the place from which the ground throws the hero.
void hero_launch_effect_update(const Mat4& placement);

/// Finds the effect if need be, places it under the hero's frame and fades it in. Only the image knows its name.
inline constexpr Original<void(const Mat4& placement)> hero_second_effect_update{0x0013FE80};

}  // namespace title
