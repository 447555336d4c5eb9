// Scripts open the caption panel, and play goes on when the player has closed it.
#include "title/hud/caption_panel.h"

#include "title/files/resource_loader.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000300B0, caption_panel_open)
void caption_panel_open(s16 page) {
    constexpr s16 last_page = 6;
    if (page < 0 || page > last_page) {
        return;
    }
    *caption_page = page;
    *caption_page_state = 0;
    if (*game_state != GameStates::loading) {
        game_state_set(GameStates::caption_pages);
        *caption_page_frames = 0;
        resource_demand(*caption_page_picture, true);
    }
}

GUEST_FUNCTION(sub_00030090, caption_panel_take_finished)
bool caption_panel_take_finished() {
    constexpr s16 closed = 3;
    if (*caption_page_state != closed) {
        return false;
    }
    *caption_page_state = 0;
    return true;
}

}  // namespace title
