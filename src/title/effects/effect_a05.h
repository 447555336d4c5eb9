// Lets ten small winged motes flutter in a box around another effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Destroy callback: frees the motes and the material.
inline constexpr Original<void(Ptr<EffectA05> effect)> effect_a05_destroy{0x000F70A0};

/// Asks the next draw to move the motes on.
inline constexpr Original<void(Ptr<EffectA05> effect)> effect_a05_request_update{0x000F70D0};

/// Draw callback: queues the effect, or when called back moves the motes if asked to and draws their beating wings.
inline constexpr Original<void(Ptr<EffectA05> effect, const Mat4& matrix, bool draw_now)> effect_a05_draw{0x000F70E0};

/// Places all motes anew at random points of the box with new courses.
inline constexpr Original<void(Ptr<EffectA05> effect)> effect_a05_scatter_motes{0x000F8130};

/// Sets how strongly all motes show, from 0 to 1.
inline constexpr Original<void(Ptr<EffectA05> effect, f32 opacity)> effect_a05_set_opacity{0x000F8320};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_a05_register{0x000F8340};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_a05_unregister{0x000F8390};

/// Builds an effect with its material and ten scattered motes and returns it.
inline constexpr Original<Ptr<EffectA05>(Ptr<char> name)> effect_a05_construct{0x000F83B0};

/// Create routine of the effect name table: builds and returns an A05 effect.
inline constexpr Original<Ptr<EffectA05>(Ptr<char> name)> effect_a05_create{0x000F8460};

}  // namespace title
