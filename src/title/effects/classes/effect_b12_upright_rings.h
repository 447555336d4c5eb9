// Effect class B12: two upright rings with a moving texture that grow out of the ground.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B12. Lets two upright rings with a moving texture grow out of the ground and sink back.
struct EffectB12 : MaterialEffect {
    f32 scroll;  // of the texture, 0 to 1
};
static_assert(sizeof(EffectB12) == 384);

inline constexpr Ptr<u32> effect_b12_node_type{0x353728};
inline constexpr Ptr<u32> effect_b12_users{0x35372C};

/// Creates a B12 effect, two upright textured rings that grow out of the ground.
inline constexpr Original<Ptr<EffectB12>(Ptr<char> name)> effect_b12_create{0x00104920};

/// Draw callback: queues the effect, or when called back scrolls the texture and draws both rings.
inline constexpr Original<void(Ptr<EffectB12> effect, const Mat4& matrix, bool draw_now)> effect_b12_draw{0x00104940};

/// Builds an idle effect of class B12 or B80, whose records are alike, and returns it.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> name, u32 node_type, u32 size)> effect_b12_construct{0x00133DF0};

}  // namespace title
