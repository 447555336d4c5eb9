// Events by which the title's threads wait for one another.
#pragma once

#include "guest/guest.h"

namespace title {

struct TitleEvent {
    u32 handle;  // of the kernel's event, which one waiting thread resets
};

/// Makes an event that is not signalled; null when there is no memory.
Ptr<TitleEvent> title_event_create();
void title_event_destroy(Ptr<TitleEvent> event);

/// Signals or resets an event and returns the system's result.
u32 title_event_set(Ptr<TitleEvent> event, bool signalled = true);

/// Waits for an event, without limit for a timeout below 0 seconds; returns 1 when the time ran out, else 0.
u32 title_event_wait(Ptr<TitleEvent> event, f32 timeout);

}  // namespace title
