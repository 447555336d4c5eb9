// Measures which share of the frame time each named section of the title takes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes a named section for time measurement.
inline constexpr Original<Ptr<ProfileSection>(Ptr<char> name)> profile_section_create{0x0016A510};

/// Closes a section wherever it is open and frees it.
inline constexpr Original<void(Ptr<ProfileSection> section)> profile_section_destroy{0x0016A550};

/// Starts charging time to a section instead of the one around it.
inline constexpr Original<void(Ptr<ProfileSection> section)> profile_section_begin{0x0016A5C0};

/// Closes the innermost section and charges the one around it again.
inline constexpr Original<void(Ptr<ProfileSection> section)> profile_section_end{0x0016A620};

/// Works out each section's share of the frame, smoothed and as a peak.
inline constexpr Original<void()> section_profiler_update{0x0016A670};

/// Creates the profiler's timer and its root section.
inline constexpr Original<void()> section_profiler_start{0x0016A7A0};

/// Frees the root section and the timer.
inline constexpr Original<void()> section_profiler_shutdown{0x0016A810};

}  // namespace title
