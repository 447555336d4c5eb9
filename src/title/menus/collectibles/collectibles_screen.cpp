// The frame of the level asks whether the screen is done.
#include "title/menus/collectibles/collectibles_screen.h"

namespace title {

GUEST_FUNCTION(sub_000369F0, collectibles_screen_take_finished)
bool collectibles_screen_take_finished() {
    if (*collectibles_state != CollectiblesStates::finished) {
        return false;
    }
    *collectibles_state = CollectiblesStates::entry;
    return true;
}

}  // namespace title
