// Marks a square of the board with a rising wall of scrolling light in one of three looks.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Its progress is the height of the wall, and only runs down while it is stopping.
struct BoardLight : PhasedEffect {
    /// 0 to 2: which material; the square under the cursor or selection, a free one, an own piece.
    u32 look;
    EffectMaterial materials[3];  // by look
    f32 scroll;                   // of the texture, 0 to 1
    u8 unknown_580[12];
};
static_assert(sizeof(BoardLight) == 592);

void board_light_destroy(Ptr<BoardLight> effect);
void board_light_draw(Ptr<BoardLight> effect, const Mat4& matrix, bool draw_now);

// Choose the look.

void board_light_show_chosen(Ptr<BoardLight> effect);
void board_light_show_free(Ptr<BoardLight> effect);
void board_light_show_own(Ptr<BoardLight> effect);

inline constexpr Ptr<u32> board_light_node_type{0x35374C};

}  // namespace title
