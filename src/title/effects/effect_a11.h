// Keeps the flip-book sprites of a level, single or in lists, and lets level files and scripts size, hide and show
// them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Update callback: lets a single sprite finish growing or shrinking when it is shown or hidden.
inline constexpr Original<void(Ptr<EffectA11> effect)> effect_a11_update{0x000F9BE0};

/// Creates a flip-book sprite with the pictures of variant 1 and returns it; the first one loads the twelve pictures.
inline constexpr Original<Ptr<EffectA11>(Ptr<char> name)> effect_a11_create_variant_1{0x000F9C60};

/// Creates a flip-book sprite with the pictures of variant 2 and returns it; the first one loads the twelve pictures.
inline constexpr Original<Ptr<EffectA11>(Ptr<char> name)> effect_a11_create_variant_2{0x000FA060};

/// Creates a flip-book sprite with the pictures of variant 3 and returns it; the first one loads the twelve pictures.
inline constexpr Original<Ptr<EffectA11>(Ptr<char> name)> effect_a11_create_variant_3{0x000FA400};

/// Appends a sprite at a place of its own and returns its index.
inline constexpr Original<u32(Ptr<EffectA11> effect, const Vec3& position)> effect_a11_add_element{0x000FA7C0};

/// Tells whether the effect has elements; also used for the points of class A07.
inline constexpr Original<bool(Ptr<EffectObject> effect)> effect_a11_has_elements{0x000FA890};

/// Destroy callback: frees the elements, and with the last effect the pictures of its variant and the shared light.
inline constexpr Original<void(Ptr<EffectA11> effect)> effect_a11_destroy{0x000FA8B0};

/// Sets how fast the pictures of a single sprite change; nothing for an effect with elements.
inline constexpr Original<void(Ptr<EffectA11> effect, f32 rate)> effect_a11_set_phase_rate{0x000FBCE0};

/// Sets the size of an element, or of the single sprite.
inline constexpr Original<void(Ptr<EffectA11> effect, u32 element, f32 size)> effect_a11_set_size{0x000FBD00};

/// Sets or clears flag 0x0001 of a sprite, which lets it hang down from its place.
inline constexpr Original<void(Ptr<EffectA11> effect, u32 element, u32 on)> effect_a11_set_upside_down{0x000FBD40};

/// Sets or clears flag 0x0004 of a sprite: it shows also where level flag B is set.
inline constexpr Original<void(Ptr<EffectA11> effect, u32 element, u32 on)> effect_a11_set_shown_by_flag_b{0x000FBD90};

/// Sets or clears flag 0x0008 of a sprite: it shows also where level flag A is set.
inline constexpr Original<void(Ptr<EffectA11> effect, u32 element, u32 on)> effect_a11_set_shown_by_flag_a{0x000FBDE0};

/// Sets or clears flag 0x0080 of a sprite, which then lights nothing around it.
inline constexpr Original<void(Ptr<EffectA11> effect, u32 element, u32 on)> effect_a11_set_unlit{0x000FBE30};

/// Sets or clears flag 0x0100 of a sprite, which nothing reads.
inline constexpr Original<void(Ptr<EffectA11> effect, u32 element, u32 on)> effect_a11_set_flag_100{0x000FBE80};

/// Hides or shows a sprite: a single one shrinks or grows, an element changes at once.
inline constexpr Original<void(Ptr<EffectA11> effect, u32 element, u32 hidden)> effect_a11_set_hidden{0x000FBED0};

/// Stores the factor for the speed of all flip-book sprites.
inline constexpr Original<void(f32 factor)> effect_a11_set_speed{0x000FBFB0};

/// Registers the three node types on first use, empties the light list and counts the use.
inline constexpr Original<void()> effect_a11_register{0x000FC5D0};

/// Drops a use; the last one destroys the listed lights and frees the three node types.
inline constexpr Original<void()> effect_a11_unregister{0x000FC6A0};

}  // namespace title
