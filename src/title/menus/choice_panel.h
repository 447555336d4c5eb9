// Shows a message or a question with up to three answers in menus, on the HUD and on the save screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Four floats of a text colour.
struct PanelColour {
    f32 red;  // 0 to 1
    f32 green;
    f32 blue;
    f32 alpha;
};
static_assert(sizeof(PanelColour) == 16);

inline constexpr Ptr<const f32> choice_panel_compact_centre{0x20AFFC};  // the same for the compact panel

/// Draws a title and up to three options below it, the selected one highlighted, optionally over a box.
inline constexpr Original<void(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2,
                               u32 selection, u32 flags, Ptr<PanelColour> normal, Ptr<PanelColour> highlight)>
    choice_panel_draw{0x000F11D0};

}  // namespace title
