// Raises events on timers, distances to the hero, vibration zones and animation frames.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<NamedObject>> matched_target{0x356714};  // nothing writes it

/// Fires once when the target's watched value is 0 or less.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_value_empty{0x000548B0};

/// Fires once when the target is the object at 0x356714.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_target_match{0x000548E0};

/// Fires at intervals while the hero is within the distance of the target.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_hero_near{0x00054910};

/// Fires at intervals while the hero is beyond the distance of the target.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_hero_far{0x000549A0};

/// Fires and vibrates the pad the more the nearer the hero is to the target.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_vibration_zone{0x00054A30};

/// Fires at each interval of game time.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_timer{0x00054AE0};

/// Fires when the target's named animation passes the watched frame.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_animation_frame{0x00054B20};

}  // namespace title
