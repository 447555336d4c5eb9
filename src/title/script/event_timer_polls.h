// Raises events on timers, distances to the hero, vibration zones and animation frames.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fires once when the target's watched value is 0 or less.
void event_poll_value_empty(Ptr<EventBinding> binding);

/// Fires once when the target is the object at 0x356714.
void event_poll_target_match(Ptr<EventBinding> binding);

/// Fires at intervals while the hero is within the distance of the target.
void event_poll_hero_near(Ptr<EventBinding> binding);

/// Fires at intervals while the hero is beyond the distance of the target.
void event_poll_hero_far(Ptr<EventBinding> binding);

/// Fires and vibrates the pad the more the nearer the hero is to the target.
void event_poll_vibration_zone(Ptr<EventBinding> binding);

/// Fires at each interval of game time.
void event_poll_timer(Ptr<EventBinding> binding);

/// Fires when the target's named animation passes the watched frame.
void event_poll_animation_frame(Ptr<EventBinding> binding);

}  // namespace title
