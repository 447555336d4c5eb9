// Wears a captor down while the hero stays near it and shows the progress with the timed icon.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Wears the captor's counter down by one per interval, moves the on-screen icon along and starts its staged release at
/// zero.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<CharacterClassRecord> record)> captor_counter_step{
    0x00072430};

/// Gives every counted captor its full counter back and brings it back into the world; the timed icon calls it.
inline constexpr Original<void()> captor_counter_restart_all{0x000725E0};

/// Forgets the sum of the counters at level set-up so that the next captor shows the icon anew.
inline constexpr Original<void()> captor_counter_reset{0x00072640};

/// Answers event 5: true, after a counter step, once the hero has been near for more than four calls in a row.
inline constexpr Original<bool(Ptr<ActorRecord> character, u32 event, Ptr<CharacterClassRecord> record)>
    captor_counter_handle_event{0x00072830};

}  // namespace title
