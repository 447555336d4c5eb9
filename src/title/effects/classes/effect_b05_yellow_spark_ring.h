// Shows a yellow-white ring from which sparks fall.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b04_unlock_spell_glow.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B05. Shows a yellow-white ring from which sparks fall.
struct EffectB05 : PhasedEffect {
    EffectMaterial ring_material;
    EffectMaterial spark_material;
    DriftingSparks sparks;  // 20
    u8 unknown_504[8];
};
static_assert(sizeof(EffectB05) == 512);

inline constexpr Ptr<u32> effect_b05_node_type{0x3526A8};
inline constexpr Ptr<u32> effect_b05_users{0x3526AC};

inline constexpr Ptr<const f32> spark_ring_radius{0x20AF2C};  // one of two

/// Of the strips that close the ring; which coordinate it is is not known.
inline constexpr Ptr<const f32> ring_closing_corner_1{0x20C1F4};

inline constexpr Ptr<const f32> ring_closing_corner_2{0x20C1F8};  // as ring_closing_corner_1
inline constexpr Ptr<const f32> ring_closing_corner_3{0x20C1FC};  // as ring_closing_corner_1
inline constexpr Ptr<const f32> ring_texture_begin{0x20C200};     // texture coordinate at angle 0

/// By which the texture coordinate falls with each radian.
inline constexpr Ptr<const f32> ring_texture_rate{0x20C204};

inline constexpr Ptr<char> ring_texture_name{0x20C1D8};  // also of the flat ring of class B66

/// Commands 1, 2 and 4 start, hold and stop the ring at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB05> effect, EffectCommand command, f32 value)> effect_b05_command{0x001000B0};

/// Runs the phase and makes a stopped effect idle once its last sprite is gone.
inline constexpr Original<void(Ptr<EffectB05> effect)> effect_b05_update{0x00100110};

/// Builds an idle B05 effect with its sprites and returns it.
inline constexpr Original<Ptr<EffectB05>(Ptr<char> name, u32 node_type, u32 size)> effect_b05_construct{0x001001D0};

/// Creates a B05 effect, a yellow-white ring with falling sparks.
inline constexpr Original<Ptr<EffectB05>(Ptr<char> name)> effect_b05_create{0x00100280};

/// Destroy callback: frees the sprites, their motion records and both materials.
inline constexpr Original<void(Ptr<EffectB05> effect)> effect_b05_destroy{0x001002A0};

/// Adds one segment of the ring to the open batch as twelve vertices; the corners are overwritten with the midpoints it
/// uses.
inline constexpr Original<void(Vec3& corner_0, Vec3& corner_1, Vec3& corner_2, Vec3& corner_3, u32 colour, f32 u_start,
                               f32 u_end)>
    effect_b05_emit_ring_strip{0x001002E0};

/// Adds one of the ring's two closing strips to the open batch in the same way.
inline constexpr Original<void(Vec3& corner_0, Vec3& corner_1, Vec3& corner_2, Vec3& corner_3, u32 colour, f32 u_start,
                               f32 u_end)>
    effect_b05_emit_closing_strip{0x001007D0};

/// Draw callback: queues the effect, or when called back moves the sprites and draws ring and sprites.
inline constexpr Original<void(Ptr<EffectB05> effect, const Mat4& matrix, bool draw_now)> effect_b05_draw{0x00100CC0};

}  // namespace title
