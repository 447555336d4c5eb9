// A notice leads back to the list of tracked entries.
#include "title/menus/collectibles/notice_page.h"

#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000368B0, notice_page_update)
void notice_page_update() {
    if ((*active_pad)->controls[*fourth_action_control].press) {
        collectibles_sound_play(CollectiblesSounds::leave);
        *collectibles_state = CollectiblesStates::tracked_entries;
    }
}

}  // namespace title
