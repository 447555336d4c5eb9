// The game finds its own words for this; other titles get a plain message.
#include "title/menus/missing_pad_message.h"

#include "guest/substitute.h"
#include "title/drawing/screen_box.h"
#include "title/input/active_pad.h"
#include "title/menus/choice_panel.h"

namespace title {

static void draw_message() {
    if (!*pad_message_is_shown) {
        return;
    }
    screen_colour_draw(0, 0, 640, 480, {0, 0, 0, 0.8f});  // over a menu, the message could not be read
    constexpr PanelColour white_text{1, 1, 1, 1};
    const GuestLocal<PanelColour> colour(white_text);
    choice_panel_draw(GuestText("Connect the controller again, or press a key."), nullptr, nullptr, nullptr, 0,
                      ChoicePanelFlag::has_box, colour, colour);
}
GUEST_SUBSTITUTE(sub_00140330, draw_message);

}  // namespace title
