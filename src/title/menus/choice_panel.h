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

namespace ChoicePanelFlags {
/// Bits: how the panel is drawn.
enum ChoicePanelFlag : u8 {
    has_box = 0x1,
    highlights_title = 0x2,
    is_compact = 0x4,
};
}  // namespace ChoicePanelFlags
using ChoicePanelFlags::ChoicePanelFlag;

/// Draws a title and up to three options below it, null for none, of which the selected one has the highlight colour.
/// `flags` are ChoicePanelFlags. The panel keeps nothing: who wants it to stay draws it in every frame.
void choice_panel_draw(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2, u32 selection,
                       u32 flags, Ptr<PanelColour> normal, Ptr<PanelColour> highlight);

}  // namespace title
