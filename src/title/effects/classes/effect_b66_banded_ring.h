// Shows a flat ring with a low standing band of moving texture that stays where it was started.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B66. Shows a flat ring with a low standing band of moving texture that stays where it was started.
struct EffectB66 : MaterialEffect {
    s32 anchor_is_pending;  // the next draw sets anchor
    Vec3 anchor;            // in the world, where the effect stays from its first drawn frame on
    f32 scroll;             // of the standing band's texture, 0 to 1
    f32 unread_scales[32];  // 0.8 to 1.2, new at each start; never read
    f32 unread_angles[32];  // radians, new at each start; never read
};
static_assert(sizeof(EffectB66) == 656);

inline constexpr Ptr<u32> effect_b66_node_type{0x354570};
inline constexpr Ptr<u32> effect_b66_users{0x354574};

/// By which the texture coordinate of the standing band grows with its length; also a factor in light_spell_picture.
inline constexpr Ptr<const f32> band_texture_rate{0x20AF08};

inline constexpr Ptr<const f32> flat_ring_outer_radius{0x20C700};
inline constexpr Ptr<const f32> flat_ring_inner_radius{0x20C704};
inline constexpr Ptr<const f32> flat_ring_step{0x20C708};  // radians of one of 32 segments

/// Command 1 fades the ring in at a new place, command 2 fades it out; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB66> effect, EffectCommand command, f32 value)> effect_b66_command{0x00128C10};

/// Runs the fade and makes the effect idle after a fade-out.
inline constexpr Original<void(Ptr<EffectB66> effect)> effect_b66_update{0x00128CB0};

/// Builds an idle B66 effect with its material and returns it.
inline constexpr Original<Ptr<EffectB66>(Ptr<char> name, u32 node_type, u32 size)> effect_b66_construct{0x00128D40};

/// Creates a B66 effect, a flat ring with a low standing band of moving texture.
inline constexpr Original<Ptr<EffectB66>(Ptr<char> name)> effect_b66_create{0x00128DD0};

/// Draw callback: queues the effect, or when called back takes its place if asked to and draws ring and band.
inline constexpr Original<void(Ptr<EffectB66> effect, const Mat4& matrix, bool draw_now)> effect_b66_draw{0x00128DF0};

}  // namespace title
