// Marks a square of the board with a rising wall of scrolling light in one of three looks.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Its progress is the height of the wall, and only runs down while it is stopping.
struct EffectB16 : PhasedEffect {
    /// 0 to 2: which material; the square under the cursor or selection, a free one, an own piece.
    u32 look;
    EffectMaterial materials[3];  // by look
    f32 scroll;                   // of the texture, 0 to 1
    u8 unknown_580[12];
};
static_assert(sizeof(EffectB16) == 592);

inline constexpr Ptr<u32> effect_b16_node_type{0x35374C};
inline constexpr Ptr<u32> effect_b16_users{0x353750};

void effect_b16_destroy(Ptr<EffectB16> effect);
void effect_b16_draw(Ptr<EffectB16> effect, const Mat4& matrix, bool draw_now);

// Choose the look.

void effect_b16_set_mode_0(Ptr<EffectB16> effect);
void effect_b16_set_mode_1(Ptr<EffectB16> effect);
void effect_b16_set_mode_2(Ptr<EffectB16> effect);

}  // namespace title
