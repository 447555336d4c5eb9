// Records and helpers of the kernel's library: texts with their length before them, dates, error codes.
#pragma once

#include "kernel/objects.h"

namespace kernel {

struct UnicodeString {
    u16 length;    // in bytes
    u16 capacity;  // in bytes
    Ptr<u16> text;
};
static_assert(sizeof(UnicodeString) == 8);

struct TimeFields {
    u16 year, month, day, hour, minute, second, millisecond;
    u16 weekday;  // 0: Sunday
};
static_assert(sizeof(TimeFields) == 16);

/// Splits a time in 100 ns since the year 1601 into a date.
void RtlTimeToTimeFields(const s64& time, TimeFields& fields);
bool RtlTimeFieldsToTime(const TimeFields& fields, s64& time);

/// The error code that the SDK makes of a kernel status.
u32 RtlNtStatusToDosError(u32 status);

}  // namespace kernel
