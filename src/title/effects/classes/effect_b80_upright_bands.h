// Effect class B80: two upright bands whose textures run against each other.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B80. Lets two upright rings with a moving texture grow out of the ground and sink back.
struct EffectB80 : MaterialEffect {
    f32 scroll;  // of the texture, 0 to 1
};
static_assert(sizeof(EffectB80) == 384);

inline constexpr Ptr<u32> effect_b80_node_type{0x354910};
inline constexpr Ptr<u32> effect_b80_users{0x354914};

inline constexpr Ptr<const f32> band_step{0x20C264};  // radians of one of twenty segments

inline constexpr Ptr<char> rising_band_texture_name{0x20C244};  // of the classes B12 and B80

/// Create routine of the effect name table: builds and returns a B80 effect.
inline constexpr Original<Ptr<EffectB80>(Ptr<char> name)> effect_b80_create{0x00133E60};

/// Draw callback: queues the effect, or when called back draws two upright bands whose textures run against each other.
inline constexpr Original<void(Ptr<EffectB80> effect, const Mat4& matrix, bool draw_now)> effect_b80_draw{0x00133E80};

}  // namespace title
