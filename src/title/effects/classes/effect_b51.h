// Lets branching bolts reach for a character, with a glow at both ends and a light.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives a segment its random direction and end, then grows its branch and the rest of the bolt while free segments
/// last.
inline constexpr Original<void(Ptr<EffectB51Bolt> bolt, Ptr<EffectB51Segment> segment, f32 yaw, f32 pitch, u32 depth,
                               f32 shortest, f32 longest, bool aimed)>
    effect_b51_bolt_grow{0x0011E3F0};

/// Makes a bolt anew as a tree of at most ten segments, towards the target or free.
inline constexpr Original<void(bool has_target, Ptr<EffectB51Bolt> bolt, Ptr<EffectB51> effect, f32 yaw, f32 pitch,
                               f32 distance),
                          Registers<EAX, ESI>>
    effect_b51_bolt_generate{0x0011E690};

/// Draws the segments of a bolt as crossed bluish ribbons.
inline constexpr Original<void(Ptr<EffectB51Bolt> bolt)> effect_b51_bolt_draw{0x0011E8B0};

/// Command 1 starts the bolts and lights the rooms at the given rate; commands 2 to 4 stop a running effect.
inline constexpr Original<void(Ptr<EffectB51> effect, u32 command, f32 value)> effect_b51_command{0x0011EDE0};

/// Switches the light by the visibility of the effect, runs the fade, and makes a stopped effect idle once no bolt is
/// left.
inline constexpr Original<void(Ptr<EffectB51> effect)> effect_b51_update{0x0011EE70};

/// Builds an idle B51 effect with 25 empty bolts, two glows and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB51>(Ptr<char> name, u32 node_type, u32 size)> effect_b51_construct{0x0011EF80};

/// Creates a B51 effect, branching bolts that reach for a named target, with glows and a light.
inline constexpr Original<Ptr<EffectB51>(Ptr<char> name)> effect_b51_create{0x0011F160};

/// Destroy callback: frees the bolts and the materials and destroys the light.
inline constexpr Original<void(Ptr<EffectB51> effect)> effect_b51_destroy{0x0011F180};

/// Draw callback: queues the effect, or when called back finds the target, renews and draws the bolts, draws the glows
/// and sets the light.
inline constexpr Original<void(Ptr<EffectB51> effect, const Mat4& matrix, bool draw_now)> effect_b51_draw{0x0011F1E0};

/// Registers effect class B51 on first use and counts the use.
inline constexpr Original<void()> effect_b51_register{0x0011F840};

/// Drops a use of effect class B51 and frees its node type with the last one.
inline constexpr Original<void()> effect_b51_unregister{0x0011F890};

}  // namespace title
