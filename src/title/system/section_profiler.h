// Measures which share of the frame time each named section of the title takes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Named section whose share of the frame is measured.
struct ProfileSection {
    ListNode link;  // among all sections
    char name[64];
    s32 ticks;  // spent in it but not in sections inside it; a quarter fades each frame
    f32 time;   // ticks of the last frame, scaled
    f32 share;  // of the last frame, 0 to 1
    f32 peak_share;
    f32 smooth_share;
};
static_assert(sizeof(ProfileSection) == 96);

/// Makes a named section for time measurement; null when there is no memory.
Ptr<ProfileSection> profile_section_create(Ptr<char> name);

/// Closes a section wherever it is open and frees it.
void profile_section_destroy(Ptr<ProfileSection> section);

/// Starts charging time to a section instead of the one around it.
void profile_section_begin(Ptr<ProfileSection> section);

/// Closes the innermost section and charges the one around it again.
void profile_section_end(Ptr<ProfileSection> section);

/// Works out each section's share of the frame, smoothed and as a peak.
void section_profiler_update();

/// Creates the profiler's timer and its root section.
void section_profiler_start();

/// Frees the root section and the timer.
void section_profiler_shutdown();

inline constexpr Ptr<Ptr<ProfileSection>> profile_root{0x36CC20};

inline constexpr Ptr<u32> open_profile_section_count{0x36CDC8};
inline constexpr Ptr<Ptr<TitleTimer>> profile_timer{0x36CDCC};  // counts milliseconds; null while nothing is measured

}  // namespace title
