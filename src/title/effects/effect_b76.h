// Draws branching bolts from a glow towards every running ring effect of class B38.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives a segment its random direction and end, then grows its branch and the rest of the chain.
inline constexpr Original<void(Ptr<B76Bolt> bolt, Ptr<B76Segment> segment, f32 yaw, f32 pitch, u32 depth, f32 shortest,
                               f32 longest, bool aimed)>
    effect_b76_bolt_grow{0x0012F460};

/// Makes a bolt anew as a tree of at most ten segments, towards its target or free.
inline constexpr Original<void(bool has_target, Ptr<B76Bolt> bolt, Ptr<EffectB76> effect, f32 yaw, f32 pitch,
                               f32 distance),
                          Registers<EAX, ESI>>
    effect_b76_bolt_generate{0x0012F700};

/// Draws the segments of a bolt as crossed ribbons, as bright as its target effect.
inline constexpr Original<void(Ptr<B76Bolt> bolt)> effect_b76_bolt_draw{0x0012F920};

/// Update callback: switches the light off while the effect is off or hidden.
inline constexpr Original<void(Ptr<EffectB76> effect)> effect_b76_update{0x0012FEF0};

/// Builds an effect with 25 bolts, a glow and a light and returns it.
inline constexpr Original<Ptr<EffectB76>(Ptr<char> name, u32 node_type, u32 size)> effect_b76_construct{0x0012FF30};

/// Create routine of the effect name table: builds and returns a B76 effect.
inline constexpr Original<Ptr<EffectB76>(Ptr<char> name)> effect_b76_create{0x00130100};

/// Destroy callback: frees the bolts, the materials and the light.
inline constexpr Original<void(Ptr<EffectB76> effect)> effect_b76_destroy{0x00130120};

/// Draw callback: queues the effect, or when called back renews and draws the bolts towards the running B38 effects,
/// with glow and light.
inline constexpr Original<void(Ptr<EffectB76> effect, const Mat4& matrix, bool draw_now)> effect_b76_draw{0x00130170};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_b76_register{0x001308C0};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_b76_unregister{0x00130910};

}  // namespace title
