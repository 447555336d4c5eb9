// Gives the flight its default values and counts down to the event of a restart.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives all flight values their defaults and forgets the objects and models of the last course.
inline constexpr Original<void()> flight_defaults_apply{0x0006DBB0};

/// Counts the frames after a course restart and then enables the checkpoint's event.
inline constexpr Original<void(Ptr<ActorRecord> object)> flight_restart_countdown_step{0x00071620};

}  // namespace title
