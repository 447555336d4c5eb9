// Effects that stay at the hero, fade in with him and are off while he goes through a door.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Switches off all effects that the owner carries, or on again.
void carried_effects_set_off(Ptr<NamedObject> owner, bool off);

void hero_launch_effect_create();
void hero_launch_effect_release();
void hero_second_effect_create();
void hero_second_effect_release();

/// Starts the effect at the place from which the ground throws the hero.
void hero_launch_effect_update(const Mat4& placement);

/// Finds the effect if need be, places it under the hero's frame and fades it in. Only the image knows its name.
inline constexpr Original<void(const Mat4& placement)> hero_second_effect_update{0x0013FE80};

inline constexpr Text hand_effect_suffix{0x204C90, "sparkle"};  // shows what he takes or lifts

/// Each: effect of the hero that is switched off on his way through a door.
/// Each: effect of the hero that is switched off on his way through a door.
inline constexpr Text carried_effect_8_suffix{0x207758, "carried 8"};
inline constexpr Text carried_effect_1_suffix{0x2077AC, "carried 1"};

}  // namespace title
