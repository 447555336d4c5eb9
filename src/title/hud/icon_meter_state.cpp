// Lets the timed icon shrink with a value that an object counts.
#include "title/hud/icon_meter_state.h"

#include "title/actors/actor_record.h"
#include "title/hud/timed_icon.h"
#include "title/system/heap.h"

namespace title {

// Turns changes of a counted value into shares of the timed icon. The meter is made on entering,
// start sets its reference values and lets it run, and each update spends what has changed since
// the last one.
GUEST_FUNCTION(sub_00058CC0, icon_meter_state_enter);
void icon_meter_state_enter(Ptr<ActorRecord> object) {
    object->controller = heap_new<IconMeter>();
}

GUEST_FUNCTION(sub_00058D20, icon_meter_state_start);
void icon_meter_state_start(Ptr<ActorRecord> object) {
    constexpr s16 icon = 5;
    timed_icon_show(icon);
    timed_icon_set_callback(nullptr);  // that of who had the icon before
    if (const auto meter = object->controller.as<IconMeter>()) {
        meter->last_value = meter->full_value = meter->value;
        meter->is_running = true;
    }
}

GUEST_FUNCTION(sub_00058CE0, icon_meter_state_update);
void icon_meter_state_update(Ptr<ActorRecord> object) {
    const auto meter = object->controller.as<IconMeter>();
    if (!meter || !meter->is_running) {
        return;
    }
    const f32 change = meter->value - meter->last_value;
    // A full value of 0 has no shares to divide into. With a full value of 10, a rise from 4 to 6
    // spends 0.2.
    if (change != 0 && meter->full_value != 0) {
        timed_icon_spend(change / meter->full_value);
    }
    meter->last_value = meter->value;
}

}  // namespace title
