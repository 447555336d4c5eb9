// A wavering band that ties a caster to his target, with its two flickering lights.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B78. Runs the effect that ties a wavering band to a target, with its two lights.
struct EffectB78 : PhasedEffect {
    Ptr<ActorRecord> target;  // to which the band leads; null: none
    EffectMaterial band_material;
    f32 scroll;                   // of the band, 0 to 1
    Ptr<EffectLight> room_light;  // shines on all rooms; owned
    Ptr<EffectLight> hero_light;  // shines on the hero and his companions; owned
    EffectMaterial glow_material;
    u8 unknown_492[4];
};
static_assert(sizeof(EffectB78) == 496);

inline constexpr Ptr<u32> effect_b78_node_type{0x354900};
inline constexpr Ptr<u32> effect_b78_users{0x354904};

inline constexpr Ptr<const f32> waver_frequency_1{0x20C738};  // radians over the length of the band
inline constexpr Ptr<const f32> waver_frequency_2{0x20C830};  // radians over the length of the band
inline constexpr Ptr<const f32> target_aim_height{0x20C834};  // above the place of a target that is not the hero

/// Command handler: 1 starts the effect and attaches its two lights, 4 lets it fade out, both at the given rate.
inline constexpr Original<void(Ptr<EffectB78> effect, EffectCommand command, f32 value)> effect_b78_command{0x00130EC0};

/// Update callback: shows the lights while the effect shows, moves the fade on and ends the effect.
inline constexpr Original<void(Ptr<EffectB78> effect)> effect_b78_update{0x00130F80};

/// Builds an idle effect without a target, with two materials and two lights, and returns it.
inline constexpr Original<Ptr<EffectB78>(Ptr<char> name, u32 node_type, u32 size)> effect_b78_construct{0x00131090};

/// Create routine of the effect name table: builds and returns a B78 effect.
inline constexpr Original<Ptr<EffectB78>(Ptr<char> name)> effect_b78_create{0x001312B0};

/// Destroy callback: frees the materials and the lights.
inline constexpr Original<void(Ptr<EffectB78> effect)> effect_b78_destroy{0x001312D0};

/// Draw callback: queues the effect, or when called back draws the wavering band to the target and the glows on the
/// characters.
inline constexpr Original<void(Ptr<EffectB78> effect, const Mat4& matrix, bool draw_now)> effect_b78_draw{0x00131310};

}  // namespace title
