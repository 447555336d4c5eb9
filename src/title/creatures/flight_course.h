// Finds the hoops of a flight course, shows them one by one and puts them away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes a hoop appear fresh, with its effect and the look of the difficulty.
inline constexpr Original<void(s32 index)> flight_course_show_hoop{0x000699A0};

/// Makes a hoop appear and takes its plane as the next one to cross.
inline constexpr Original<void(s32 index)> flight_course_aim_at_hoop{0x00069A50};

/// Stops a running hoop course: puts its hoops back to their places and hides them.
inline constexpr Original<void()> flight_course_stop{0x00069AC0};

/// Fills the course list with the level's numbered hoops of that name, hides them and resets the counters.
inline constexpr Original<void(Ptr<char> prefix)> flight_course_build{0x0006A0C0};

/// Moves the flying hero one step along his small circling bob.
inline constexpr Original<void(Ptr<FlightRecord> flight, Mat4& matrix)> flight_bob_step{0x0006A960};

}  // namespace title
