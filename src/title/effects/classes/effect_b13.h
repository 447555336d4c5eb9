// Throws ten tumbling brown boxes apart, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives all boxes new random places, speeds, turns and sizes.
inline constexpr Original<void(Ptr<EffectB13> effect)> effect_b13_scatter_boxes{0x00105220};

/// Adds the 36 vertices of one dark brown box to the open batch.
inline constexpr Original<void(f32 size, f32 alpha)> effect_b13_emit_box{0x00105300};

/// Command 1 starts a new burst of boxes at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB13> effect, u32 command, f32 value)> effect_b13_command{0x001060C0};

/// Builds an idle B13 effect with its ten boxes and returns it.
inline constexpr Original<Ptr<EffectB13>(Ptr<char> name, u32 node_type, u32 size)> effect_b13_construct{0x00106100};

/// Creates a B13 effect, a one-time burst of tumbling boxes.
inline constexpr Original<Ptr<EffectB13>(Ptr<char> name)> effect_b13_create{0x00106190};

/// Destroy callback: frees the array at +400 and the material at +300; B24, B32, B47 and B48 use it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b13_destroy{0x001061B0};

/// Draw callback: queues the effect, or when called back moves the boxes and draws each of them twice.
inline constexpr Original<void(Ptr<EffectB13> effect, const Mat4& matrix, bool draw_now)> effect_b13_draw{0x001061E0};

/// Registers effect class B13 on first use and counts the use.
inline constexpr Original<void()> effect_b13_register{0x001064E0};

/// Drops a use of effect class B13 and frees its node type with the last one.
inline constexpr Original<void()> effect_b13_unregister{0x00106530};

}  // namespace title
