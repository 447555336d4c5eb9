// Events over the SDK's.
#include "title/system/title_event.h"

#include <cmath>

#include "hle/system_calls.h"
#include "title/system/heap.h"

namespace title {

// Wraps a kernel event in a record on the title heap, which holds the handle until destroy closes
// it and frees the record. Setting and waiting go through that handle, so neither may follow
// destroy. A wait takes seconds and hands the kernel whole milliseconds.
static constexpr Number timeout_units{0x204454, 1000};  // milliseconds in a unit of a timeout

GUEST_FUNCTION(sub_00162A90, title_event_create);
Ptr<TitleEvent> title_event_create() {
    const Ptr<TitleEvent> event = heap_new<TitleEvent>();
    if (event) {
        event->handle = hle::sdk_event_create();
    }
    return event;
}

GUEST_FUNCTION(sub_00162B40, title_event_destroy);
void title_event_destroy(Ptr<TitleEvent> event) {
    hle::sdk_handle_close(event->handle);
    heap_free(event);
}

GUEST_FUNCTION(sub_00162AC0, title_event_set);
u32 title_event_set(Ptr<TitleEvent> event, bool signalled) {
    return signalled ? hle::sdk_event_set(event->handle) : hle::sdk_event_reset(event->handle);
}

GUEST_FUNCTION(sub_00162AF0, title_event_wait);
u32 title_event_wait(Ptr<TitleEvent> event, f32 timeout) {
    constexpr u32 without_limit = 0xFFFFFFFF, time_ran_out = 258;
    // Handled before the conversion below, because a negative float has no defined value as u32.
    if (timeout < 0) {
        hle::sdk_object_wait(event->handle, without_limit);
        return 0;
    }
    // Rounds down: 0.0159 becomes 15 and 0.0005 becomes 0.
    const u32 milliseconds = static_cast<u32>(std::floor(static_cast<f32>(timeout * timeout_units)));
    return hle::sdk_object_wait(event->handle, milliseconds) == time_ran_out;
}

}  // namespace title
