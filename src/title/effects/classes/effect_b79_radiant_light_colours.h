// Gives the radiant light effect of class B53 a second set of colours and blends between the two.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b53_radiant_light.h"
#include "title/records.h"

namespace title {

/// Effect of class B79. Gives the radiant light effect of class B53 a second set of colours and blends between the two.
struct EffectB79 : EffectB53 {
    s32 colour_set;    // parameter 0; 1: the colours of class B53, 0: the other ones
    f32 colour_blend;  // 0: the colours of class B53, 1: the other ones
    u8 unknown_936[8];
};
static_assert(sizeof(EffectB79) == 944);

inline constexpr Ptr<u32> effect_b79_node_type{0x354908};
inline constexpr Ptr<u32> effect_b79_users{0x35490C};

/// Writes the five colours that lie between the two sets at the current blend.
inline constexpr Original<void(Ptr<EffectB79> effect), Registers<EAX>> effect_b79_write_colours{0x00133AC0};

/// Parameter 0 with 0 or 1 chooses the colour set; anything else does nothing.
inline constexpr Original<void(Ptr<EffectB79> effect, s32 parameter, s32 value)> effect_b79_set_parameter{0x00133C40};

/// Returns the chosen colour set for parameter 0, else 0.
inline constexpr Original<s32(Ptr<EffectB79> effect, s32 parameter)> effect_b79_get_parameter{0x00133C80};

/// Create routine of the effect name table: builds a B53 effect with the first colour set and returns it.
inline constexpr Original<Ptr<EffectB79>(Ptr<char> name)> effect_b79_create{0x00133CA0};

/// Draw callback: at the queueing call moves the colours towards the chosen set, then does what class B53 does.
inline constexpr Original<void(Ptr<EffectB79> effect, const Mat4& matrix, bool draw_now)> effect_b79_draw{0x00133CF0};

/// Destroy callback: frees what a B53 effect owns.
inline constexpr Original<void(Ptr<EffectB79> effect)> effect_b79_destroy{0x00133D70};

}  // namespace title
