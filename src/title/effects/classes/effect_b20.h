// Draws a streak that grows along a curved path and then fades out.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds an idle B20 effect with its material and returns it.
inline constexpr Original<Ptr<EffectB20>(Ptr<char> name, u32 node_type, u32 size)> effect_b20_construct{0x0010A980};

/// Creates a B20 effect, a streak that grows along a curved path and fades.
inline constexpr Original<Ptr<EffectB20>(Ptr<char> name)> effect_b20_create{0x0010A9E0};

/// Draw callback: queues the effect, or when called back draws the reached part of the path as two crossing ribbons.
inline constexpr Original<void(Ptr<EffectB20> effect, const Mat4& matrix, bool draw_now)> effect_b20_draw{0x0010AA00};

/// Registers effect class B20 on first use, builds the shared path of thirty points and counts the use.
inline constexpr Original<void()> effect_b20_register{0x0010B300};

/// Drops a use of effect class B20 and frees its node type with the last one.
inline constexpr Original<void()> effect_b20_unregister{0x0010B4B0};

}  // namespace title
