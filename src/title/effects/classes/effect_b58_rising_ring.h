// Lets 150 sprites rise on a ring and fade towards the top.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B58. Lets 150 sprites rise on a ring and fade towards the top.
struct EffectB58 : PhasedEffect {
    EffectMaterial material;
    EffectGeometry sprites;  // in the space of the effect
};
static_assert(sizeof(EffectB58) == 400);

inline constexpr Ptr<u32> effect_b58_node_type{0x354518};
inline constexpr Ptr<u32> effect_b58_users{0x35451C};

/// Shared update callback: moves the fade on; a stopping effect becomes idle when its fade is over.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b58_update{0x001236B0};

/// Builds an idle B58 effect with its 150 sprites on the ring and returns it.
inline constexpr Original<Ptr<EffectB58>(Ptr<char> name, u32 node_type, u32 size)> effect_b58_construct{0x00123740};

/// Creates a B58 effect, a ring of 150 sprites that rise and fade towards the top.
inline constexpr Original<Ptr<EffectB58>(Ptr<char> name)> effect_b58_create{0x001238D0};

/// Destroy callback: frees the sprites at +380 and the material at +284; B44 and others use it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b58_destroy{0x001238F0};

/// Draw callback: queues the effect, or when called back lets the sprites rise and draws them.
inline constexpr Original<void(Ptr<EffectB58> effect, const Mat4& matrix, bool draw_now)> effect_b58_draw{0x00123920};

/// Registers effect class B58 on first use and counts the use.
inline constexpr Original<void()> effect_b58_register{0x00123A80};

/// Drops a use of effect class B58 and frees its node type with the last one.
inline constexpr Original<void()> effect_b58_unregister{0x00123AD0};

}  // namespace title
