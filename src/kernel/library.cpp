// The kernel's small helpers: memory blocks, long numbers, calendar dates, and error codes of the SDK.
#include "kernel/library.h"

#include <chrono>

#include "kernel/exports.h"

namespace kernel {

// Memory blocks

static u32 RtlCompareMemory(const u8* a, const u8* b, u32 size) {
    // Counts the equal bytes before the first difference: "abcd" against "abxd" gives 2, and equal
    // blocks give size.
    return static_cast<u32>(std::mismatch(a, a + size, b).first - a);
}
KERNEL_FUNCTION(268, RtlCompareMemory)

static u32 RtlCompareMemoryUlong(const u32* memory, u32 size, u32 pattern) {
    // Only whole words are compared. With a size of 10 two words are looked at, and the result,
    // counted in bytes, is at most 8.
    const u32* const end = memory + size / 4;
    return static_cast<u32>(std::find_if(memory, end, [=](u32 word) { return word != pattern; }) - memory) * 4;
}
KERNEL_FUNCTION(269, RtlCompareMemoryUlong)

// Titles also fill and copy registers of devices. Those see how they are reached: in words, as on the console, and
// what is left in bytes.

static void RtlFillMemory(Ptr<volatile u8> memory, u32 size, u8 value) {
    u32 done = 0;
    // The multiplication repeats the byte in all four places: 0xAB becomes 0xABABABAB. A size of 7
    // writes one word here and three bytes in the loop below.
    for (; done + 4 <= size; done += 4) {
        *(memory + done).as<volatile u32>() = 0x0101'0101u * value;
    }
    for (; done < size; ++done) {
        memory[done] = value;
    }
}
KERNEL_FUNCTION(284, RtlFillMemory)

static void RtlFillMemoryUlong(u32* memory, u32 size, u32 pattern) {
    // The size is in bytes, and a rest of less than a word stays untouched.
    std::fill_n(memory, size / 4, pattern);
}
KERNEL_FUNCTION(285, RtlFillMemoryUlong)

static void RtlMoveMemory(Ptr<volatile u8> target, Ptr<volatile u8> source, u32 size) {
    // True when the target begins inside the source, where copying forwards would overwrite bytes
    // not yet read. From 0x1000 to 0x1004 with 16 bytes the difference is 4, so memmove does it. A
    // target below the source wraps to a large difference and takes the loops; these are right
    // even if the blocks overlap, since each word is read before it is overwritten.
    if (target.address - source.address < size) {
        std::memmove(guest::host(target.address), guest::host(source.address), size);
        return;
    }
    u32 done = 0;
    for (; done + 4 <= size; done += 4) {
        *(target + done).as<volatile u32>() = *(source + done).as<volatile u32>();
    }
    for (; done < size; ++done) {
        target[done] = source[done];
    }
}
KERNEL_FUNCTION(298, RtlMoveMemory)

static void RtlZeroMemory(Ptr<volatile u8> memory, u32 size) {
    RtlFillMemory(memory, size, 0);
}
KERNEL_FUNCTION(320, RtlZeroMemory)

// Long numbers

static s64 RtlExtendedIntegerMultiply(s64 a, s32 b) {
    // Multiplied as unsigned numbers, because signed overflow is undefined in C++; a product that
    // is too large keeps its lower 64 bits. b is widened with its sign first, so that -1 gives the
    // negated a.
    return static_cast<s64>(static_cast<u64>(a) * static_cast<u64>(s64{b}));
}
KERNEL_FUNCTION(281, RtlExtendedIntegerMultiply)

/// Gives -1 for a division by 0, which the console's kernel answers with an exception.
static u64 RtlExtendedLargeIntegerDivide(u64 dividend, u32 divisor, u32* remainder) {
    // The remainder is optional, and 0 when the divisor is 0.
    if (remainder) {
        *remainder = divisor ? static_cast<u32>(dividend % divisor) : 0;
    }
    return divisor ? dividend / divisor : ~u64{0};
}
KERNEL_FUNCTION(282, RtlExtendedLargeIntegerDivide)

/// Divides by a constant: the upper half of the product with a fraction, shifted.
static s64 RtlExtendedMagicDivide(s64 dividend, u64 fraction, u8 shift) {
    __extension__ using Product = unsigned __int128;
    // Works on the size without the sign, so the result is rounded towards 0. Negating as unsigned
    // also holds for the smallest s64, which has no positive counterpart.
    const u64 size = dividend < 0 ? 0 - static_cast<u64>(dividend) : static_cast<u64>(dividend);
    // With the fraction 0x8000'0000'0000'0000, one half, and a shift of 0, a dividend of -7 gives
    // the size 7, the quotient 3 and the result -3. A shift of 64 or more would be undefined,
    // hence the mask.
    const u64 quotient = static_cast<u64>(Product{size} * fraction >> 64) >> (shift & 63);
    return static_cast<s64>(dividend < 0 ? 0 - quotient : quotient);
}
KERNEL_FUNCTION(283, RtlExtendedMagicDivide)

static u32 RtlUlongByteSwap(u32 value) {
    return __builtin_bswap32(value);
}
KERNEL_BIND(307, RtlUlongByteSwap, RegistersStdcall<ECX>)

static u16 RtlUshortByteSwap(u16 value) {
    return __builtin_bswap16(value);
}
KERNEL_BIND(318, RtlUshortByteSwap, RegistersStdcall<ECX>)

/// Replaces the general ways of access in a mask by those of an object's type.
static void RtlMapGenericMask(u32& access, const u32* mapping) {
    for (u32 i = 0; i < 4; ++i) {  // read, write, execute, all
        const u32 general = 0x8000'0000 >> i;
        if (access & general) {
            // The general bit goes and the type's own rights come in: 0xC000'0000 becomes
            // mapping[0] | mapping[1], for reading and writing.
            access = (access & ~general) | mapping[i];
        }
    }
}
KERNEL_FUNCTION(297, RtlMapGenericMask)

// Calendar dates

namespace {

using Ticks = std::chrono::duration<s64, std::ratio<1, 10'000'000>>;
constexpr std::chrono::sys_days first_day = std::chrono::year{1601} / 1 / 1;

}  // namespace

void RtlTimeToTimeFields(const s64& time, TimeFields& fields) {
    using namespace std::chrono;
    // Times below 0 count as 0 and give 1 January 1601.
    const Ticks since_first_day{std::max<s64>(time, 0)};
    const sys_days day = first_day + floor<days>(since_first_day);
    const year_month_day date{day};
    // What is left after the whole days, cut to milliseconds: 36'000'019'999 ticks are 1 hour, 1
    // millisecond and a rest that is dropped.
    const hh_mm_ss clock{floor<milliseconds>(since_first_day - (day - first_day))};
    fields = {
        static_cast<u16>(static_cast<int>(date.year())),     static_cast<u16>(static_cast<unsigned>(date.month())),
        static_cast<u16>(static_cast<unsigned>(date.day())), static_cast<u16>(clock.hours().count()),
        static_cast<u16>(clock.minutes().count()),           static_cast<u16>(clock.seconds().count()),
        static_cast<u16>(clock.subseconds().count()),        static_cast<u16>(weekday{day}.c_encoding())};
}
KERNEL_FUNCTION(305, RtlTimeToTimeFields)

/// False for a date that does not exist.
bool RtlTimeFieldsToTime(const TimeFields& fields, s64& time) {
    using namespace std::chrono;
    const year_month_day date{year{fields.year}, month{fields.month}, day{fields.day}};
    // date.ok() knows the length of the months, so 30 February fails here. The weekday is not
    // checked, and time stays unchanged on failure.
    if (!date.ok() || fields.year < 1601 || fields.hour > 23 || fields.minute > 59 || fields.second > 59 ||
        fields.millisecond > 999) {
        return false;
    }
    // 1 January 1601 at 00:00:01 gives 10'000'000.
    const Ticks result = sys_days{date} - first_day + hours{fields.hour} + minutes{fields.minute} +
                         seconds{fields.second} + milliseconds{fields.millisecond};
    time = result.count();
    return true;
}
KERNEL_FUNCTION(304, RtlTimeFieldsToTime)

// Error codes

u32 RtlNtStatusToDosError(u32 status) {
    static constexpr struct {
        u32 status;
        u32 error;
    } errors[] = {
        {STATUS_SUCCESS, 0},
        {STATUS_TIMEOUT, 258},
        {STATUS_PENDING, 997},
        {STATUS_BUFFER_OVERFLOW, 234},
        {STATUS_NO_MORE_FILES, 18},
        {STATUS_NO_MORE_ENTRIES, 259},
        {STATUS_UNSUCCESSFUL, 31},
        {STATUS_NOT_IMPLEMENTED, 1},
        {STATUS_INVALID_INFO_CLASS, 87},
        {STATUS_INFO_LENGTH_MISMATCH, 24},
        {STATUS_ACCESS_VIOLATION, 998},
        {STATUS_INVALID_HANDLE, 6},
        {STATUS_INVALID_PARAMETER, 87},
        {STATUS_NO_SUCH_DEVICE, 2},
        {STATUS_NO_SUCH_FILE, 2},
        {STATUS_INVALID_DEVICE_REQUEST, 1},
        {STATUS_END_OF_FILE, 38},
        {STATUS_NO_MEMORY, 8},
        {STATUS_CONFLICTING_ADDRESSES, 487},
        {STATUS_UNABLE_TO_FREE_VM, 87},
        {STATUS_ACCESS_DENIED, 5},
        {STATUS_BUFFER_TOO_SMALL, 122},
        {STATUS_OBJECT_TYPE_MISMATCH, 6},
        {STATUS_NOT_COMMITTED, 487},
        {STATUS_OBJECT_NAME_INVALID, 123},
        {STATUS_OBJECT_NAME_NOT_FOUND, 2},
        {STATUS_OBJECT_NAME_COLLISION, 183},
        {STATUS_OBJECT_PATH_NOT_FOUND, 3},
        {STATUS_SHARING_VIOLATION, 32},
        {STATUS_INVALID_PAGE_PROTECTION, 87},
        {STATUS_MUTANT_NOT_OWNED, 288},
        {STATUS_SEMAPHORE_LIMIT_EXCEEDED, 298},
        {STATUS_SUSPEND_COUNT_EXCEEDED, 156},
        {STATUS_DELETE_PENDING, 5},
        {STATUS_DISK_FULL, 112},
        {STATUS_INSUFFICIENT_RESOURCES, 1450},
        {STATUS_FREE_VM_NOT_AT_BASE, 487},
        {STATUS_MEMORY_NOT_ALLOCATED, 487},
        {STATUS_MEDIA_WRITE_PROTECTED, 19},
        {STATUS_FILE_IS_A_DIRECTORY, 5},
        {STATUS_NOT_SAME_DEVICE, 17},
        {STATUS_UNEXPECTED_IO_ERROR, 31},
        {STATUS_DIRECTORY_NOT_EMPTY, 145},
        {STATUS_NOT_A_DIRECTORY, 267},
        {STATUS_NAME_TOO_LONG, 206},
        {STATUS_TOO_MANY_OPENED_FILES, 4},
        {STATUS_CANCELLED, 995},
        {STATUS_CANNOT_DELETE, 5},
        {STATUS_FILE_CLOSED, 6},
        {STATUS_IO_DEVICE_ERROR, 1117},
    };
    constexpr u32 unknown = 317;
    // A plain search from the top. Several statuses share an error, so the way back is not unique;
    // a status outside the table gives 317.
    const auto known = std::find_if(std::begin(errors), std::end(errors), [=](auto& e) { return e.status == status; });
    return known != std::end(errors) ? known->error : unknown;
}
KERNEL_FUNCTION(301, RtlNtStatusToDosError)

}  // namespace kernel
