// Fires the effects of a level's invisible launchers at a steady rate, with their sounds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fires once: launches a target effect that is free with the stored size and speed and plays its sound; nothing while
/// hidden.
inline constexpr Original<void(Ptr<EffectA04> effect)> effect_a04_fire{0x000F6B60};

/// Update callback: finds the named targets and fires at a steady rate, on level 20 only where the camera may see it.
inline constexpr Original<void(Ptr<EffectA04> effect)> effect_a04_update{0x000F6BF0};

/// Sets the size that a fired effect gets (+252).
inline constexpr Original<void(Ptr<EffectA04> effect, f32 size)> effect_a04_set_size{0x000F6F30};

/// Sets the acceleration that a fired effect gets (+260).
inline constexpr Original<void(Ptr<EffectA04> effect, f32 value)> effect_a04_set_acceleration{0x000F6F50};

/// Sets the speed of fired effects (+248).
inline constexpr Original<void(Ptr<EffectA04> effect, f32 speed)> effect_a04_set_speed{0x000F6F70};

/// Stores a launch argument that no routine reads (+256).
inline constexpr Original<void(Ptr<EffectA04> effect, s32 value)> effect_a04_set_unread_word{0x000F6F90};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_a04_register{0x000F6FA0};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_a04_unregister{0x000F6FF0};

/// Creates an invisible launcher with the standard rate and a random start phase and returns it.
inline constexpr Original<Ptr<EffectA04>(Ptr<char> name)> effect_a04_create{0x000F7010};

}  // namespace title
