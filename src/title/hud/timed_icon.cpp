// The level of the timed icon, and who may refill it.
#include "title/hud/timed_icon.h"

namespace title {

GUEST_FUNCTION(sub_000117D0, timed_icon_spend)
void timed_icon_spend(f32 step) {
    constexpr Ptr<f32> empty_level{0x1FAB18};
    f32& level = timed_icon->target_level;
    level -= step;
    if (!(level > *empty_level)) {
        level = 0;
    } else if (!(level < 1)) {
        level = 1;
    }
}

GUEST_FUNCTION(sub_00011820, timed_icon_set_callback)
void timed_icon_set_callback(Callback<void()> restart) {
    timed_icon->restart = restart;
}

GUEST_FUNCTION(sub_00011910, timed_icon_shown_level)
f64 timed_icon_shown_level() {
    return timed_icon->shown_level;
}

GUEST_FUNCTION(sub_00011920, timed_icon_target_level)
f64 timed_icon_target_level() {
    return timed_icon->target_level;
}

GUEST_FUNCTION(sub_00011930, timed_icon_is_up)
bool timed_icon_is_up() {
    return timed_icon->visible || timed_icon->pinned;
}

GUEST_FUNCTION(sub_00011950, timed_icon_restart)
void timed_icon_restart() {
    if (!timed_icon_is_up()) {
        return;
    }
    timed_icon->target_level = 1;
    if (timed_icon->restart) {
        timed_icon->restart();
    }
}

}  // namespace title
