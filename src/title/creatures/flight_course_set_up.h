// Prepares three kinds of flight course, resets a course and clears it away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Releases everything that a course set-up has loaded or found; harmless when nothing is set up.
inline constexpr Original<void()> flight_course_tear_down{0x0006C370};

/// Gives the values of the running course their start and hides its hoops.
inline constexpr Original<void()> flight_course_reset{0x0006C5E0};

/// Prepares course type 1.
inline constexpr Original<void()> flight_course_1_set_up{0x0006C8B0};

/// Prepares course type 4 with one of two paths.
inline constexpr Original<void(s32 variant)> flight_course_4_set_up{0x0006C9E0};

/// Prepares course type 2 with its ten gates and its own set of flight models.
inline constexpr Original<void()> flight_course_2_set_up{0x0006CAF0};

}  // namespace title
