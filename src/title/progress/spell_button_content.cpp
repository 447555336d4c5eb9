// The spells on the player's three buttons.
#include "title/progress/spell_button_content.h"

#include <algorithm>

#include "title/progress/progress_block.h"
#include "title/system/player_progress.h"

namespace title {

// Works on the button bytes in the player's progress, where 0 stands for an empty button. Setting
// an action first takes it off the other buttons, and button numbers past the end are never
// written to.
GUEST_RETURNING(sub_0014FEB0, spell_button_set, 1);
void spell_button_set(u32 button, u32 action) {
    auto& buttons = player_progress->spell_buttons;
    if (action != u32{Item::every_button}) {
        // Runs before the range check: {5, 7, 0} with action 5 on button 2 becomes {0, 7, 5}.
        std::ranges::replace(buttons, action, u8{0});
    }
    if (button < std::size(buttons)) {
        // Compared before the cast: 300 would shrink to 44 and pass as an action, but empties the
        // button instead.
        buttons[button] = static_cast<u8>(action < action_count ? action : 0);
    }
}

GUEST_RETURNING(sub_0014FF10, spell_button_clear, 0);
void spell_button_clear(u32 button) {
    auto& buttons = player_progress->spell_buttons;
    if (button < std::size(buttons)) {
        buttons[button] = 0;
    }
}

GUEST_FUNCTION(sub_0014FF20, spell_button_find_flight);
s32 spell_button_find_flight() {
    const auto& buttons = player_progress->spell_buttons;
    const auto found = std::ranges::find(buttons, Item::flight);
    return found != std::end(buttons) ? static_cast<s32>(found - buttons) : -1;
}

}  // namespace title
