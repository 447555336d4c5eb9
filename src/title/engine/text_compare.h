// Gives the whole title its linked lists and its comparison of names without regard to case.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Compares two texts without regard to the case of a to z; returns 0 when equal, else the difference of the first
/// unequal characters.
inline constexpr Original<s32(Ptr<char> a, Ptr<char> b)> text_compare{0x00177600};

/// Compares at most count characters of two texts without regard to case; returns 0 when they match or count is 0.
inline constexpr Original<s32(Ptr<char> a, Ptr<char> b, u32 count)> text_compare_start{0x00177640};

}  // namespace title
