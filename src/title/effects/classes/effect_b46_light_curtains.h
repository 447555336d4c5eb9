// Shows a ring of upright curtains of light that pulse, in the size that the level gives.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B46. Shows a ring of upright curtains of light that pulse, in the size that the level gives.
struct EffectB46 : MaterialEffect {
    f32 phases[10];        // of the pulsing curtains, 0 to 1
    f32 phase_speeds[10];  // in a second
    f32 height_scale;
    f32 radius_scale;
    u8 unknown_468[12];
};
static_assert(sizeof(EffectB46) == 480);

inline constexpr Ptr<Vec3> curtain_second_feet{0x3539A8};  // 50 entries; on the ground, at the other end of the curtain

/// 50 entries; of the highest curtain, above curtain_first_feet.
inline constexpr Ptr<Vec3> curtain_first_tops{0x353C00};

/// 50 entries; on the ground, where a curtain begins; shared by all B46 effects, as all tables of curtains.
inline constexpr Ptr<Vec3> curtain_first_feet{0x353E58};

/// 50 entries; of the highest curtain, above curtain_second_feet.
inline constexpr Ptr<Vec3> curtain_second_tops{0x3540B0};

inline constexpr Ptr<u32> effect_b46_node_type{0x354308};  // node type
inline constexpr Ptr<f32> curtain_colour_mixes{0x354310};  // 50 entries; 0: the first of curtain_colours, 1: the second

/// 50 entries; which of the ten phases of an effect moves each curtain.
inline constexpr Ptr<s32> curtain_phases{0x3543D8};

inline constexpr Ptr<u32> effect_b46_users{0x3544A0};

inline constexpr Ptr<const f32> curtain_radius_share{0x2060B4};  // of radius_scale that counts outside level 29

/// 2 entries; red, green, blue, 0 to 255; a curtain has a colour between the two.
inline constexpr Ptr<const Vec3> curtain_colours{0x21AFE4};

inline constexpr Ptr<char> curtain_texture_name{0x20C5F4};

/// Builds an idle B46 effect with ten random phases and returns it.
inline constexpr Original<Ptr<EffectB46>(Ptr<char> name, u32 node_type, u32 size)> effect_b46_construct{0x0011B9A0};

/// Creates a B46 effect, a ring of upright curtains of light that pulse.
inline constexpr Original<Ptr<EffectB46>(Ptr<char> name)> effect_b46_create{0x0011BA60};

/// Draw callback: queues the effect, or when called back moves the phases and draws the fifty curtains.
inline constexpr Original<void(Ptr<EffectB46> effect, const Mat4& matrix, bool draw_now)> effect_b46_draw{0x0011BA80};

/// Sets how wide the ring is; the level object set-up calls it.
inline constexpr Original<void(Ptr<EffectB46> effect, f32 scale)> effect_b46_set_radius_scale{0x0011C290};

/// Sets how high the curtains are; the level object set-up calls it.
inline constexpr Original<void(Ptr<EffectB46> effect, f32 scale)> effect_b46_set_height_scale{0x0011C2B0};

/// Registers effect class B46 on first use, makes the shared random tables of its fifty curtains anew and counts the
/// use.
inline constexpr Original<void()> effect_b46_register{0x0011C2D0};

/// Drops a use of effect class B46 and frees its node type with the last one.
inline constexpr Original<void()> effect_b46_unregister{0x0011C4E0};

}  // namespace title
