// Shows a bright trough with rays that flicker along its rim.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B11. Shows a bright trough with rays that flicker along its rim.
struct EffectB11 : MaterialEffect {
    f32 phases[10];        // of the flickering rays, 0 to 1
    f32 phase_speeds[10];  // in a second
    u8 unknown_460[4];
};
static_assert(sizeof(EffectB11) == 464);

/// 80 entries; other ends of the edges at which the rays begin.
inline constexpr Ptr<Vec3> trough_ray_second_feet{0x3526D8};

inline constexpr Ptr<u32> effect_b11_node_type{0x352A98};

/// 80 entries; of the longest rays, opposite trough_ray_first_feet.
inline constexpr Ptr<Vec3> trough_ray_first_tips{0x352AA0};

/// 80 entries; which of the ten phases of an effect moves each ray.
inline constexpr Ptr<u32> trough_ray_phases{0x352E60};

/// 80 entries; where the rays begin; shared by all B11 effects, as all tables of rays.
inline constexpr Ptr<Vec3> trough_ray_first_feet{0x352FA0};

/// 80 entries; of the longest rays, opposite trough_ray_second_feet.
inline constexpr Ptr<Vec3> trough_ray_second_tips{0x353360};

inline constexpr Ptr<u32> effect_b11_users{0x353720};

inline constexpr Ptr<const f32> trough_offset_z{0x21AF70};
inline constexpr Ptr<const f32> trough_offset_y{0x21AF74};

/// From the place of the effect; cleared memory that nothing writes.
inline constexpr Ptr<const f32> trough_offset_x{0x353724};

/// Builds an idle B11 effect with its ten random ray phases and returns it.
inline constexpr Original<Ptr<EffectB11>(Ptr<char> name, u32 node_type, u32 size)> effect_b11_construct{0x00103B10};

/// Creates a B11 effect, a bright trough with flickering rays along its rim.
inline constexpr Original<Ptr<EffectB11>(Ptr<char> name)> effect_b11_create{0x00103BB0};

/// Draw callback: queues the effect, or when called back moves the ray phases and draws rays and trough.
inline constexpr Original<void(Ptr<EffectB11> effect, const Mat4& matrix, bool draw_now)> effect_b11_draw{0x00103BD0};

/// Registers effect class B11 on first use, builds the shared tables of its eighty rays and counts the use.
inline constexpr Original<void()> effect_b11_register{0x001045B0};

/// Drops a use of effect class B11 and frees its node type with the last one.
inline constexpr Original<void()> effect_b11_unregister{0x00104870};

}  // namespace title
