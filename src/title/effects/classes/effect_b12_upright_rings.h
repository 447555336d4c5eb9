// Effect class B12: two upright rings with a moving texture that grow out of the ground.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B12. Lets two upright rings with a moving texture grow out of the ground and sink back.
struct EffectB12 : PhasedEffect {
    EffectMaterial material;
    f32 scroll;  // of the texture, 0 to 1
};
static_assert(sizeof(EffectB12) == 384);

inline constexpr Ptr<u32> effect_b12_node_type{0x353728};
inline constexpr Ptr<u32> effect_b12_users{0x35372C};

/// Lets the progress rise to 1.0 after a start, and makes the effect idle when it passes 1.0 after a stop; B11, B15,
/// B46 and B80 use it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b12_update{0x00104890};

/// Creates a B12 effect, two upright textured rings that grow out of the ground.
inline constexpr Original<Ptr<EffectB12>(Ptr<char> name)> effect_b12_create{0x00104920};

/// Draw callback: queues the effect, or when called back scrolls the texture and draws both rings.
inline constexpr Original<void(Ptr<EffectB12> effect, const Mat4& matrix, bool draw_now)> effect_b12_draw{0x00104940};

/// Registers effect class B12 on first use and counts the use.
inline constexpr Original<void()> effect_b12_register{0x001051B0};

/// Drops a use of effect class B12 and frees its node type with the last one.
inline constexpr Original<void()> effect_b12_unregister{0x00105200};

/// Builds an idle effect of class B12 or B80, whose records are alike, and returns it.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> name, u32 node_type, u32 size)> effect_b12_construct{0x00133DF0};

}  // namespace title
