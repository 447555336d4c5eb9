// The console SDK's run-time library. Original code calls it; C++ code uses the standard library instead.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Formats a text into a buffer without a limit and returns its length. The values for its conversions follow.
inline constexpr Original<s32(Ptr<char> buffer, Ptr<char> format)> crt_sprintf{0x00186AB8};

/// Ends the title after a damaged stack cookie; native code does not need it.
inline constexpr Original<void()> crt_stack_guard_failed{0x00186B10};

/// Compares a function's stack cookie on return; native code does not need it.
inline constexpr Original<void(u32 cookie), Registers<ECX>> crt_stack_cookie_check{0x00186B40};

/// Touches the pages of a large stack frame; native code does not need it.
inline constexpr Original<void(u32 size), Registers<EAX>> crt_stack_probe{0x00186B50};

/// Cuts off the fraction of the number on the floating-point stack; callers use the low 32 bits.
inline constexpr Original<s64(f64 value), Registers<ST0>> crt_float_to_integer{0x00186B94};

/// Returns the first place of a text inside another, or 0.
inline constexpr Original<Ptr<char>(Ptr<char> text, Ptr<char> part)> crt_find_text{0x00186C10};

/// Formats a text from an argument list, without a bound.
inline constexpr Original<s32(Ptr<char> buffer, Ptr<char> format, Ptr<void> arguments)> crt_format_list{0x00186C96};

/// Reads a whole decimal number at the start of a text and returns it, or 0.
inline constexpr Original<s32(Ptr<char> text)> crt_atol{0x00186CED};

/// Copies bytes, also between overlapping ranges, and returns out.
inline constexpr Original<Ptr<void>(Ptr<void> out, Ptr<void> from, u32 count)> crt_memmove{0x00186D50};

/// Run-time library: reads a decimal number from text; 0.0 when there is none.
inline constexpr Original<f64(Ptr<char> text)> crt_atof{0x001870B2};

/// Run-time library: copies a text of at most size characters.
inline constexpr Original<Ptr<char>(Ptr<char> destination, Ptr<char> source, u32 size)> crt_strncpy{0x00187170};

/// Compares the first characters of two texts and returns 0 when they are equal.
inline constexpr Original<s32(Ptr<char> a, Ptr<char> b, u32 count)> crt_strncmp{0x00187294};

/// Compares two texts without regard to case; 0 when they are equal.
inline constexpr Original<s32(Ptr<char> a, Ptr<char> b)> crt_stricmp{0x001872E9};

/// Divides two unsigned 64-bit numbers; native code uses the operator.
inline constexpr Original<u64(u64 dividend, u64 divisor)> crt_u64_divide{0x00187660};

/// Returns the inverse cosine of the number on the x87 stack, unrounded.
inline constexpr Original<f64(f32 x), Registers<ST0>> crt_arccosine{0x00187804};

/// Returns 1 when a number is finite.
inline constexpr Original<s32(f64 value)> crt_is_finite{0x001878CF};

/// Raises the base to the exponent.
inline constexpr Original<f64(f64 base, f64 exponent), Registers<ST1, ST0>> crt_power{0x001879B4};

/// Returns the inverse sine of the number on the x87 stack, unrounded.
inline constexpr Original<f64(f32 x), Registers<ST0>> crt_arcsine{0x00187BDC};

/// Breaks a time value down into the run-time library's local calendar record.
inline constexpr Original<Ptr<void>(const u32& time)> crt_local_time{0x00187CFF};

/// Returns the time of the real-time clock.
inline constexpr Original<u32(Ptr<u32> time)> crt_time{0x00187E7F};

/// Returns the first place of a character in a text, or 0.
inline constexpr Original<Ptr<char>(Ptr<char> text, s32 character)> crt_find_character{0x00187ED0};

/// Returns a letter in upper case.
inline constexpr Original<s32(s32 character)> crt_upper_case{0x00187F8E};

}  // namespace hle
