// Flashes a square on the ground with pulsing strips around it and lights the rooms.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B84. Flashes a square on the ground with pulsing strips around it and lights the rooms.
struct EffectB84 : MaterialEffect {
    f32 phases[10];          // of the pulsing strips, 0 to 1
    f32 phase_speeds[10];    // in a second
    Ptr<EffectLight> light;  // owned
    s32 light_is_attached;   // it shines on all rooms
    u8 unknown_468[12];
};
static_assert(sizeof(EffectB84) == 480);

inline constexpr Ptr<s32> strip_phases{0x354930};       // 80 entries; which of the ten phases moves each strip
inline constexpr Ptr<Vec3> strip_first_tops{0x354A70};  // 80 entries
inline constexpr Ptr<Vec3> strip_first_feet{0x354E30};  // 80 entries
inline constexpr Ptr<u32> effect_b84_node_type{0x3551F0};
inline constexpr Ptr<Vec3> strip_second_feet{0x3551F8};  // 80 entries
inline constexpr Ptr<Vec3> strip_second_tops{0x3555B8};  // 80 entries
inline constexpr Ptr<u32> effect_b84_users{0x355978};

inline constexpr Ptr<const f32> flash_width{0x207434};  // half the edge of the square on the ground along x
inline constexpr Ptr<const f32> flash_depth{0x20C840};  // half the edge of the square on the ground along z

/// Command handler: 1 starts a flash and lights every room, 4 lets it fade out, both at the given rate.
inline constexpr Original<void(Ptr<EffectB84> effect, EffectCommand command, f32 value)> effect_b84_command{0x00135B60};

/// Update callback: lets the flash grow, then fade, and detaches the light at the end.
inline constexpr Original<void(Ptr<EffectB84> effect)> effect_b84_update{0x00135C10};

/// Builds an idle effect with ten random pulses and a light and returns it.
inline constexpr Original<Ptr<EffectB84>(Ptr<char> name, u32 node_type, u32 size)> effect_b84_construct{0x00135CF0};

/// Create routine of the effect name table: builds and returns a B84 effect.
inline constexpr Original<Ptr<EffectB84>(Ptr<char> name)> effect_b84_create{0x00135E60};

/// Destroy callback: frees the light and the material.
inline constexpr Original<void(Ptr<EffectB84> effect)> effect_b84_destroy{0x00135E80};

/// Draw callback: queues the effect, or when called back draws the square on the ground and the pulsing strips around
/// it and sets the light.
inline constexpr Original<void(Ptr<EffectB84> effect, const Mat4& matrix, bool draw_now)> effect_b84_draw{0x00135EC0};

/// Registers the node type on first use, with eighty new random strips for all effects of the class, and counts the
/// use.
inline constexpr Original<void()> effect_b84_register{0x00136730};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_b84_unregister{0x001369D0};

}  // namespace title
