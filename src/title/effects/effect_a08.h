// Lets 250 sprites drift upwards in a box around the place where it is drawn.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates an effect with 250 sprites spread at random in a box and returns it.
inline constexpr Original<Ptr<EffectA08>(Ptr<char> name)> effect_a08_create{0x000F8B60};

/// Destroy callback: frees the sprites, the vertex record and the texture.
inline constexpr Original<void(Ptr<EffectA08> effect)> effect_a08_destroy{0x000F8D60};

/// Draw callback: enters the effect in the module's queue of four, or when called back moves its sprites through the
/// box and draws them.
inline constexpr Original<void(Ptr<EffectA08> effect, const Mat4& matrix, bool draw_now)> effect_a08_draw{0x000F8DA0};

/// Draws the up to four queued effects of the class and empties the queue.
inline constexpr Original<void()> effect_a08_draw_queued{0x000F9270};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_a08_register{0x000F92B0};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_a08_unregister{0x000F9300};

}  // namespace title
