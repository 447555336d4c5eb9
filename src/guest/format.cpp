// Reads a printf format of the guest and lets the C library print each argument.
#include "guest/format.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "guest/memory.h"

namespace {

// Expands a guest's format by splitting it into plain runs and conversions: format_with copies the
// text out of guest memory and hands each percent sign to print_conversion or
// print_message_conversion. These parse with read_conversion and let print fetch the value and
// choose the printer. One ArgumentReader goes through all of it, so a star's value has to be taken
// before the value it shapes. Sizes are settled here by the guest's rules, with 32-bit words and
// 16-bit wide characters; for numbers the C library sees only long long and double.
constexpr std::size_t longest_text = 64 << 10;
// The buffer of print_number is twice this. A %f of 1e308 has 309 digits before the point, and
// 1024 behind it still fit into the 2048 bytes.
constexpr int longest_number = 1024;  // the widest field of a number

enum class Size : u8 { standard, character, small, wide, large };

struct Conversion {
    std::string flags;
    int width = 0;
    int precision = -1;  // none
    Size size = Size::standard;
    char type = 0;
};

/// Takes the arguments in order. Formats with more conversions than arguments read what lies behind them, unless their
/// end is known.
class ArgumentReader {
  public:
    // Without an end the position never meets null, so has_failed stays false.
    explicit ArgumentReader(const u32* begin, const u32* end = nullptr) : next_(begin), end_(end) {}

    /// Whether an argument was missing.
    bool has_failed() const { return has_failed_; }

    u32 word() {
        if (next_ == end_) {
            has_failed_ = true;
            return 0;
        }
        const u32* const place = next_++;
        // Guest memory that is not mapped reads as 0 and does not count as a missing argument; the
        // position still moves on.
        const bool readable = !guest::is_guest(place) || guest::memory_is_mapped(guest::address_of(place), 4);
        return readable ? *place : 0;
    }

    u64 long_word() {
        // The low word lies first. Taking it in a statement of its own fixes the order, which the
        // operands of | do not.
        const u64 low = word();
        return low | u64{word()} << 32;
    }

    f64 number() {
        const u64 bits = long_word();
        f64 value;
        std::memcpy(&value, &bits, sizeof(value));
        return value;
    }

  private:
    const u32* next_;
    const u32* end_;
    bool has_failed_ = false;
};

/// The characters of a text up to its end, a limit or the end of the memory it lies in.
template <class Character>
std::string read_text(u32 address, std::size_t limit) {
    const guest::Region* region = guest::memory_region(address);
    if (address == 0 || !region) {
        return "(null)";
    }
    // Counted in characters: with 10 bytes left in the region, a text of 16-bit characters is
    // searched for at most 5, so an unterminated one stops at the region's end.
    const std::size_t room = (region->size - (address - region->address)) / sizeof(Character);
    const Character* const text = guest::host<const Character>(address);
    const Character* const end = std::find(text, text + std::min(room, limit), Character{0});
    std::string result;
    std::transform(text, end, std::back_inserter(result),
                   [](Character c) { return c < 0x100 ? static_cast<char>(c) : '?'; });
    return result;
}

/// A text with its length before it: two lengths in bytes, then the address.
std::string read_counted_text(u32 address, bool wide, std::size_t limit) {
    if (address == 0 || !guest::memory_is_mapped(address, 8)) {
        return "(null)";
    }
    const std::size_t length = *guest::host<u16>(address);
    const u32 text = *guest::host<u32>(address + 4);
    // The length counts bytes, so 10 bytes of wide text are 5 characters; a zero character before
    // that ends the text too.
    return wide ? read_text<u16>(text, std::min(limit, length / 2)) : read_text<u8>(text, std::min(limit, length));
}

/// Reads digits, or the argument that a star stands for.
int read_count(const char*& position, ArgumentReader& arguments) {
    if (*position == '*') {
        ++position;
        return static_cast<s32>(arguments.word());
    }
    int count = 0;
    for (; *position >= '0' && *position <= '9'; ++position) {
        // Capped at every digit, the count cannot overflow, however many digits follow. No digits
        // at all give 0, so %.f has precision 0.
        count = std::min(count * 10 + (*position - '0'), static_cast<int>(longest_text));
    }
    return count;
}

Size read_size(const char*& position) {
    const auto accept = [&](const char* prefix) {
        const bool matches = std::strncmp(position, prefix, std::strlen(prefix)) == 0;
        position += matches ? std::strlen(prefix) : 0;
        return matches;
    };
    // Longer prefixes are tried before their beginnings: with l before ll, %lld would lose only
    // one l and take the other as its type.
    if (accept("I64") || accept("ll") || accept("j")) {
        return Size::large;
    }
    if (accept("hh")) {
        return Size::character;
    }
    if (accept("h")) {
        return Size::small;
    }
    if (accept("l") || accept("w")) {
        return Size::wide;
    }
    for (const char* prefix : {"I32", "I", "L", "z", "t"}) {
        if (accept(prefix)) {
            break;
        }
    }
    return Size::standard;
}

/// Reads what stands behind a percent sign.
Conversion read_conversion(const char*& position, ArgumentReader& arguments) {
    Conversion result;
    while (*position && std::strchr("-+ #0", *position)) {
        if (result.flags.find(*position) == std::string::npos) {
            result.flags += *position;
        }
        ++position;
    }
    result.width = read_count(position, arguments);
    if (result.width < 0) {
        result.flags += '-';
        // Limited before the sign is changed, because the lowest int has no positive counterpart.
        // A star with -5 becomes the flag - and width 5.
        result.width = -std::max(result.width, -static_cast<int>(longest_text));
    }
    result.width = std::min(result.width, static_cast<int>(longest_text));
    if (*position == '.') {
        ++position;
        result.precision = std::min(read_count(position, arguments), static_cast<int>(longest_text));
    }
    result.size = read_size(position);
    result.type = *position;
    // At the end of the format the position stays on the zero, so the caller's loop stops there.
    position += *position != 0;
    return result;
}

/// Lets the C library print a number.
template <class Number>
std::string print_number(const Conversion& conversion, const char* size, Number value) {
    const std::string format = "%" + conversion.flags + "*.*" + size + conversion.type;
    char buffer[2 * longest_number];
    const int length = std::snprintf(buffer, sizeof(buffer), format.c_str(), std::min(conversion.width, longest_number),
                                     std::min(conversion.precision, longest_number), value);
    // snprintf returns the length it wanted, which may exceed the buffer, or a negative value on
    // failure, which gives an empty text.
    return {buffer, std::min<std::size_t>(static_cast<std::size_t>(std::max(length, 0)), sizeof(buffer) - 1)};
}

std::string print_integer(const Conversion& conversion, ArgumentReader& arguments) {
    const bool is_signed = conversion.type == 'd' || conversion.type == 'i';
    if (conversion.size == Size::large) {
        return print_number(conversion, "ll", static_cast<long long>(arguments.long_word()));
    }
    const u32 word = arguments.word();
    // Widening by the sign rule lets one long long format serve all: 0xFFFFFFFF prints as -1 with
    // %d, 4294967295 with %u and 65535 with %hu.
    long long value = is_signed ? static_cast<s32>(word) : static_cast<long long>(word);
    if (conversion.size == Size::small) {
        value = is_signed ? static_cast<s16>(word) : static_cast<u16>(word);
    } else if (conversion.size == Size::character) {
        value = is_signed ? static_cast<s8>(word) : static_cast<u8>(word);
    }
    return print_number(conversion, "ll", value);
}

/// The console writes exponents with at least three digits.
std::string print_real(const Conversion& conversion, ArgumentReader& arguments) {
    std::string text = print_number(conversion, "", arguments.number());
    const std::size_t exponent = text.find_first_of("eE");
    const bool hexadecimal = conversion.type == 'a' || conversion.type == 'A';
    // What passes has exactly two exponent digits, followed by the end or by padding: 1.5e+05
    // becomes 1.5e+005.
    if (hexadecimal || exponent == std::string::npos || exponent + 4 > text.size() ||
        (exponent + 4 < text.size() && text[exponent + 4] != ' ')) {
        return text;
    }
    text.insert(exponent + 2, 1, '0');
    // The inserted digit may take the place of a padding space: %10.1e of 1.5 has three spaces
    // before it and keeps two, so the field stays 10 wide.
    const std::size_t padding = conversion.width < static_cast<int>(text.size()) ? text.find(' ') : std::string::npos;
    return padding == std::string::npos ? text : text.erase(padding, 1);
}

std::string pad(const Conversion& conversion, std::string text) {
    const auto width = static_cast<std::size_t>(conversion.width);
    if (text.size() < width) {
        const bool left = conversion.flags.find('-') != std::string::npos;
        text.insert(left ? text.size() : 0, width - text.size(), ' ');
    }
    return text;
}

std::string print(const Conversion& conversion, ArgumentReader& arguments) {
    const std::size_t limit = conversion.precision < 0 ? longest_text : static_cast<std::size_t>(conversion.precision);
    // The capital forms expect the other width of characters.
    const bool wide = (conversion.size == Size::wide) !=
                      ((conversion.type == 'S' || conversion.type == 'C') && conversion.size == Size::standard);
    switch (conversion.type) {
        case 'd':
        case 'i':
        case 'u':
        case 'o':
        case 'x':
        case 'X':
            return print_integer(conversion, arguments);
        case 'e':
        case 'E':
        case 'f':
        case 'F':
        case 'g':
        case 'G':
        case 'a':
        case 'A':
            return print_real(conversion, arguments);
        case 'p': {
            char digits[9];
            std::snprintf(digits, sizeof(digits), "%08X", arguments.word());
            return pad(conversion, digits);
        }
        case 'c':
        case 'C':
            return pad(conversion, std::string(1, static_cast<char>(arguments.word())));
        case 's':
        case 'S': {
            const u32 address = arguments.word();
            // %s and %hS read bytes, %S and %ls 16-bit characters.
            return pad(conversion, wide ? read_text<u16>(address, limit) : read_text<u8>(address, limit));
        }
        case 'Z':
            return pad(conversion, read_counted_text(arguments.word(), wide, limit));
        case 'n':
            // The argument is used up to keep the later ones in step, but nothing is written to
            // guest memory.
            arguments.word();
            return "";
        case 0:
            return "";
        default:  // a percent sign, or a character that is no conversion
            return std::string(1, conversion.type);
    }
}

/// Prints what begins with a percent sign and moves behind it.
using PrintConversion = std::string(const char*& position, ArgumentReader& arguments);

std::string format_with(Ptr<const char> format, ArgumentReader arguments, PrintConversion& print_next) {
    const std::string text = read_text<u8>(format.address, longest_text);
    std::string result;
    const char* position = text.c_str();
    // print_next has to move the position, or this loop would not end. The last piece may
    // overshoot the limit, which the resize below cuts off.
    while (*position && result.size() < longest_text) {
        if (*position == '%') {
            result += print_next(position, arguments);
            continue;
        }
        const std::size_t length = std::strcspn(position, "%");
        result.append(position, length);
        position += length;
    }
    result.resize(std::min(result.size(), longest_text));
    return result;
}

std::string print_conversion(const char*& position, ArgumentReader& arguments) {
    ++position;
    return print(read_conversion(position, arguments), arguments);
}

/// Prints the percent sign alone when it does not begin a conversion that has its values.
std::string print_message_conversion(const char*& position, ArgumentReader& arguments) {
    const char* end = position + 1;
    if (*end == '%') {
        position += 2;
        return "%";
    }
    // The work is done on a copy of the reader, so a conversion that fails uses up no values. With
    // no value left, %d yields the percent sign here and the d follows as plain text.
    ArgumentReader reader = arguments;
    const Conversion conversion = read_conversion(end, reader);
    // In "100% done" the space would be read as a flag and d as the type; a space among the flags
    // therefore marks ordinary text.
    const bool begins_word = conversion.flags.find(' ') != std::string::npos;
    // strchr also finds the closing zero of its list, so a type of 0 has to be ruled out first.
    if (!begins_word && conversion.type && std::strchr("diuoxXeEfFgGaApcCsSZ", conversion.type)) {
        const std::string text = print(conversion, reader);
        if (!reader.has_failed()) {
            arguments = reader;
            position = end;
            return text;
        }
    }
    ++position;
    return "%";
}

}  // namespace

std::string format_text(Ptr<const char> format, Arguments arguments) {
    return format_with(format, ArgumentReader(arguments.words), print_conversion);
}

std::string format_message(Ptr<const char> format, const FormatValues& values) {
    return format_with(format, ArgumentReader(values.begin(), values.end()), print_message_conversion);
}
