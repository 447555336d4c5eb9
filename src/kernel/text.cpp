// The kernel's functions for texts, characters and numbers in texts. Characters are those of Latin-1.
#include "guest/format.h"
#include "kernel/exports.h"
#include "kernel/library.h"
#include "kernel/memory.h"

namespace kernel {

namespace {

// Implements the kernel's text calls as thin exported functions over shared templates, which take
// the character type from the string record, so that one body serves characters of one and of two
// bytes. Lengths and capacities in the records count bytes, while the loops count characters, so
// the helpers convert between them by the character's size. Texts that convert allocates lie on
// the guest's heap and go back through free_text. Formatted texts come from format_text and go to
// the title's buffer through write_text, or line by line to the log through DbgPrint.
template <class String>
using CharacterOf = std::remove_reference_t<decltype(*String::text)>;

// In bytes: the largest even number that fits in 16 bits, so that it is a whole number of
// characters for both widths.
constexpr u32 longest_text = 0xFFFE;

// A null text counts as empty. The limit gives 65534 characters of one byte or 32767 of two; a
// longer text is cut there, because its length in bytes would not fit the record.
template <class Character>
u32 count_characters(Ptr<const Character> text) {
    u32 count = 0;
    while (text && count < longest_text / sizeof(Character) && text[count]) {
        ++count;
    }
    return count;
}

// In Latin-1 a capital lies 0x20 below its small letter, as A (0x41) below a (0x61). 0xF7 is the
// division sign and stays. So do 0xDF and 0xFF, whose capitals Latin-1 does not have.
constexpr u16 to_upper(u16 c) {
    const bool is_small = (c >= 'a' && c <= 'z') || (c >= 0xE0 && c <= 0xFE && c != 0xF7);
    return static_cast<u16>(is_small ? c - 0x20 : c);
}

// The reverse of to_upper; here 0xD7, the multiplication sign, lies among the letters and stays as
// it is.
constexpr u16 to_lower(u16 c) {
    const bool is_capital = (c >= 'A' && c <= 'Z') || (c >= 0xC0 && c <= 0xDE && c != 0xD7);
    return static_cast<u16>(is_capital ? c + 0x20 : c);
}

// The change that changes nothing, so that convert and convert_characters need no case of their
// own for plain copies.
constexpr u16 same(u16 c) {
    return c;
}

template <class Character>
constexpr u16 code_of(Character c) {
    // Goes through the unsigned type first. A char of 0xE9 may be negative, and widened directly
    // it would become 0xFFE9, which to_upper does not know as a letter.
    return static_cast<std::make_unsigned_t<Character>>(c);
}

/// A character for another width; what one byte cannot hold becomes a question mark.
template <class To>
constexpr To narrow(u16 c) {
    return static_cast<To>(sizeof(To) == 1 && c > 0xFF ? '?' : c);
}

/// Points a text to characters that end with 0.
template <class String>
void initialize(String& target, Ptr<const CharacterOf<String>> text) {
    using Character = CharacterOf<String>;
    // No characters are copied, so they must stay in place as long as the record is used. "abc" in
    // characters of two bytes gives length 6 and capacity 8; a null text gives 0 for both.
    const u32 bytes = count_characters(text) * static_cast<u32>(sizeof(Character));
    target.length = static_cast<u16>(bytes);
    target.capacity = static_cast<u16>(text ? bytes + sizeof(Character) : 0);
    target.text = Ptr<Character>{text.address};
}

template <class String>
u32 append(String& target, const void* text, u32 bytes) {
    // Capping the length at the capacity leaves a record whose length is too large with no room,
    // instead of a huge one from the unsigned difference. With capacity 8 and length 6, 2 bytes
    // still fit; 3 are refused and the target stays unchanged.
    if (bytes > u32{target.capacity} - std::min(target.length, target.capacity)) {
        return STATUS_BUFFER_TOO_SMALL;
    }
    u8* const end = target.text.template as<u8>().get() + target.length;
    // An empty text may come with a null pointer, as copy passes one, and that must not reach
    // memmove. The move itself allows a text that overlaps the target, as when a string is
    // appended to itself.
    if (bytes != 0) {
        std::memmove(end, text, bytes);
    }
    target.length = static_cast<u16>(target.length + bytes);
    // The 0 is written only where a whole character still fits. A text that fills the capacity
    // goes without one, which is no error.
    if (target.length + sizeof(CharacterOf<String>) <= target.capacity) {
        std::memset(end + bytes, 0, sizeof(CharacterOf<String>));
    }
    return STATUS_SUCCESS;
}

/// Copies as much as there is room for.
template <class String>
void copy(String& target, const String* source) {
    // Cutting to the capacity and setting the length to 0 means that append has room, so its
    // status can be ignored. A null source empties the target.
    const u32 bytes = source ? std::min(source->length, target.capacity) : u32{0};
    target.length = 0;
    append(target, bytes ? source->text.get() : nullptr, bytes);
}

/// Less than, equal to or greater than 0, as the first text comes before, is, or comes after the second.
template <class String>
s32 compare(const String& a, const String& b, bool ignore_case) {
    const u32 size = sizeof(CharacterOf<String>);
    // Only the part that both texts have is compared character by character; the first difference
    // in it decides.
    const u32 common = std::min(a.length, b.length) / size;
    for (u32 i = 0; i < common; ++i) {
        u16 left = code_of(a.text[i]);
        u16 right = code_of(b.text[i]);
        if (ignore_case) {
            left = to_upper(left);
            right = to_upper(right);
        }
        if (left != right) {
            return left - right;
        }
    }
    // Reached when one text begins with the other: "abc" against "ab" gives 1. The cast keeps the
    // division signed, since -2 divided by an unsigned 2 would come out as a large positive
    // number.
    return (a.length - b.length) / static_cast<s32>(size);
}

// Expects a block of the guest's heap, as convert gives when it allocates. Clearing the record
// keeps the old address from being used or freed again through it.
template <class String>
void free_text(String& string) {
    heap_free(string.text.address);
    string = {};
}

/// Writes a text converted character by character, into memory of its own when the caller wants that.
template <class Target, class Source>
u32 convert(Target& target, const Source& source, bool allocates, u16 (*change)(u16) = same) {
    using To = CharacterOf<Target>;
    const u32 count = source.length / static_cast<u32>(sizeof(CharacterOf<Source>));
    const u32 bytes = count * static_cast<u32>(sizeof(To));
    // The 0 at the end counts too, so that the capacity of a new text still fits in 16 bits.
    // Widening doubles the size: a text of 40000 bytes would need 80002 and is refused.
    if (bytes + sizeof(To) > longest_text) {
        return STATUS_INVALID_PARAMETER;
    }
    if (allocates) {
        // The block has room for count characters and the 0. It belongs to the caller, who returns
        // it through RtlFreeAnsiString or RtlFreeUnicodeString.
        target.text = Ptr<To>{heap_allocate(bytes + sizeof(To), 16)};
        target.capacity = static_cast<u16>(bytes + sizeof(To));
        if (!target.text) {
            return STATUS_NO_MEMORY;
        }
    } else if (bytes > target.capacity) {
        return STATUS_BUFFER_OVERFLOW;
    }
    for (u32 i = 0; i < count; ++i) {
        // The change sees the full code before it is narrowed. 0x20AC passes to_upper unchanged
        // and becomes a question mark in a text of one byte per character.
        target.text[i] = narrow<To>(change(code_of(source.text[i])));
    }
    // A target that was allocated here has this room. One of the caller's may be exactly full and
    // then has no 0 behind its text.
    if (bytes < target.capacity) {
        target.text[count] = 0;
    }
    target.length = static_cast<u16>(bytes);
    return STATUS_SUCCESS;
}

/// The same for characters without a length before them. Sizes are in bytes.
template <class To, class From>
u32 convert_characters(To* target, u32 capacity, u32* written, const From* source, u32 size,
                       u16 (*change)(u16) = same) {
    // The smaller side decides, and a text that is cut still counts as success; the caller learns
    // from written how much arrived. 8 characters for a target of 10 bytes with two per character
    // give 5 characters and written 10. No 0 is added.
    const u32 count = std::min(capacity / static_cast<u32>(sizeof(To)), size / static_cast<u32>(sizeof(From)));
    for (u32 i = 0; i < count; ++i) {
        target[i] = narrow<To>(change(code_of(source[i])));
    }
    if (written) {
        *written = count * static_cast<u32>(sizeof(To));
    }
    return STATUS_SUCCESS;
}

// 0 is no base here: whoever allows it has to replace it first, by 10 or by what the text says.
bool is_base(u32 base) {
    return base == 2 || base == 8 || base == 10 || base == 16;
}

/// Reads a number with its sign; base 0 means that the text says it (0x, 0o, 0b), or 10.
template <class Character>
u32 read_integer(const Character* text, u32 count, u32 base, u32& value) {
    const Character* const end = text + count;
    // Skips spaces and control characters, but not a 0, which lies below the space as well and
    // ends the text.
    while (text < end && code_of(*text) <= ' ' && *text) {
        ++text;
    }
    const bool is_negative = text < end && *text == '-';
    // Steps over one sign at most, by adding the condition as 0 or 1.
    text += text < end && (*text == '-' || *text == '+');
    if (base == 0) {
        base = 10;
        if (end - text >= 2 && text[0] == '0') {
            // Marks count only when the caller gives base 0, and only in small letters. With base
            // 16 given, "0x1F" is read up to the x and yields 0.
            const u32 marked = text[1] == 'x' ? 16 : text[1] == 'o' ? 8 : text[1] == 'b' ? 2 : 0;
            base = marked ? marked : base;
            text += marked ? 2 : 0;
        }
    }
    if (!is_base(base)) {
        return STATUS_INVALID_PARAMETER;
    }
    u32 result = 0;
    for (; text < end; ++text) {
        const u16 c = to_upper(code_of(*text));
        // 16 stands for a character that is no digit. It is not below any base allowed, so one
        // test ends the reading there and also at digits too large for the base, such as 8 in base
        // 8.
        const u32 digit = c >= '0' && c <= '9' ? c - '0' : c >= 'A' && c <= 'F' ? c - 'A' + 10 : 16;
        if (digit >= base) {
            break;
        }
        // "1A" in base 16 goes from 1 to 1 * 16 + 10 = 26. A number too large for 32 bits wraps
        // around without an error, and a text without digits gives 0.
        result = result * base + digit;
    }
    // The sign is applied modulo 2^32: "-5" gives 0xFFFFFFFB.
    value = is_negative ? 0 - result : result;
    return STATUS_SUCCESS;
}

// Digits come out lowest first, so each goes in front of the others: 26 in base 16 makes "A", then
// "1A". The loop tests at its end so that 0 still gets one digit.
std::string write_integer(u32 value, u32 base) {
    std::string digits;
    do {
        digits.insert(digits.begin(), "0123456789ABCDEF"[value % base]);
        value /= base;
    } while (value != 0);
    return digits;
}

}  // namespace

// Texts with their length before them

static void RtlInitAnsiString(AnsiString& target, Ptr<const char> text) {
    initialize(target, text);
}
KERNEL_FUNCTION(289, RtlInitAnsiString)

static void RtlInitUnicodeString(UnicodeString& target, Ptr<const u16> text) {
    initialize(target, text);
}
KERNEL_FUNCTION(290, RtlInitUnicodeString)

static u32 RtlAppendStringToString(AnsiString& target, const AnsiString& text) {
    return append(target, text.text.get(), text.length);
}
KERNEL_FUNCTION(261, RtlAppendStringToString)

static u32 RtlAppendUnicodeStringToString(UnicodeString& target, const UnicodeString& text) {
    return append(target, text.text.get(), text.length);
}
KERNEL_FUNCTION(262, RtlAppendUnicodeStringToString)

static u32 RtlAppendUnicodeToString(UnicodeString& target, Ptr<const u16> text) {
    // append wants bytes, hence twice the count. A null text counts 0 characters and adds nothing.
    return append(target, text.get(), count_characters(text) * 2);
}
KERNEL_FUNCTION(263, RtlAppendUnicodeToString)

static void RtlCopyString(AnsiString& target, const AnsiString* source) {
    copy(target, source);
}
KERNEL_FUNCTION(272, RtlCopyString)

static void RtlCopyUnicodeString(UnicodeString& target, const UnicodeString* source) {
    copy(target, source);
}
KERNEL_FUNCTION(273, RtlCopyUnicodeString)

static bool RtlCreateUnicodeString(UnicodeString& target, Ptr<const u16> text) {
    // This record only borrows the caller's characters; convert then copies them into memory that
    // the target keeps.
    UnicodeString source{};
    initialize(source, text);
    return succeeded(convert(target, source, true));
}
KERNEL_FUNCTION(274, RtlCreateUnicodeString)

static void RtlFreeAnsiString(AnsiString& string) {
    free_text(string);
}
KERNEL_FUNCTION(286, RtlFreeAnsiString)

static void RtlFreeUnicodeString(UnicodeString& string) {
    free_text(string);
}
KERNEL_FUNCTION(287, RtlFreeUnicodeString)

static s32 RtlCompareString(const AnsiString& a, const AnsiString& b, bool ignore_case) {
    return compare(a, b, ignore_case);
}
KERNEL_FUNCTION(270, RtlCompareString)

static s32 RtlCompareUnicodeString(const UnicodeString& a, const UnicodeString& b, bool ignore_case) {
    return compare(a, b, ignore_case);
}
KERNEL_FUNCTION(271, RtlCompareUnicodeString)

static bool RtlEqualString(const AnsiString& a, const AnsiString& b, bool ignore_case) {
    return a.length == b.length && compare(a, b, ignore_case) == 0;
}
KERNEL_FUNCTION(279, RtlEqualString)

static bool RtlEqualUnicodeString(const UnicodeString& a, const UnicodeString& b, bool ignore_case) {
    return a.length == b.length && compare(a, b, ignore_case) == 0;
}
KERNEL_FUNCTION(280, RtlEqualUnicodeString)

static u32 RtlAnsiStringToUnicodeString(UnicodeString& target, const AnsiString& source, bool allocates) {
    return convert(target, source, allocates);
}
KERNEL_FUNCTION(260, RtlAnsiStringToUnicodeString)

static u32 RtlUnicodeStringToAnsiString(AnsiString& target, const UnicodeString& source, bool allocates) {
    return convert(target, source, allocates);
}
KERNEL_FUNCTION(308, RtlUnicodeStringToAnsiString)

static u32 RtlUpcaseUnicodeString(UnicodeString& target, const UnicodeString& source, bool allocates) {
    return convert(target, source, allocates, to_upper);
}
KERNEL_FUNCTION(314, RtlUpcaseUnicodeString)

static u32 RtlDowncaseUnicodeString(UnicodeString& target, const UnicodeString& source, bool allocates) {
    return convert(target, source, allocates, to_lower);
}
KERNEL_FUNCTION(276, RtlDowncaseUnicodeString)

static void RtlUpperString(AnsiString& target, const AnsiString& source) {
    // Shortening a copy of the record makes convert cut the text where it would otherwise refuse
    // it, which this function has no status to report.
    AnsiString part = source;
    part.length = std::min(source.length, target.capacity);
    convert(target, part, false, to_upper);
}
KERNEL_FUNCTION(317, RtlUpperString)

// Characters

static u16 RtlUpcaseUnicodeChar(u16 c) {
    return to_upper(c);
}
KERNEL_FUNCTION(313, RtlUpcaseUnicodeChar)

static u16 RtlDowncaseUnicodeChar(u16 c) {
    return to_lower(c);
}
KERNEL_FUNCTION(275, RtlDowncaseUnicodeChar)

static u8 RtlUpperChar(u8 c) {
    return static_cast<u8>(to_upper(c));
}
KERNEL_FUNCTION(316, RtlUpperChar)

static u8 RtlLowerChar(u8 c) {
    return static_cast<u8>(to_lower(c));
}
KERNEL_FUNCTION(296, RtlLowerChar)

static u32 RtlMultiByteToUnicodeN(u16* target, u32 capacity, u32* written, const char* source, u32 size) {
    return convert_characters(target, capacity, written, source, size);
}
KERNEL_FUNCTION(299, RtlMultiByteToUnicodeN)

static u32 RtlMultiByteToUnicodeSize(u32& bytes, u32, u32 size) {
    // Each byte becomes one character of two bytes, so the size follows without looking at the
    // text.
    bytes = size * 2;
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(300, RtlMultiByteToUnicodeSize)

static u32 RtlUnicodeToMultiByteN(char* target, u32 capacity, u32* written, const u16* source, u32 size) {
    return convert_characters(target, capacity, written, source, size);
}
KERNEL_FUNCTION(310, RtlUnicodeToMultiByteN)

static u32 RtlUpcaseUnicodeToMultiByteN(char* target, u32 capacity, u32* written, const u16* source, u32 size) {
    return convert_characters(target, capacity, written, source, size, to_upper);
}
KERNEL_FUNCTION(315, RtlUpcaseUnicodeToMultiByteN)

static u32 RtlUnicodeToMultiByteSize(u32& bytes, u32, u32 size) {
    // Each character becomes exactly one byte, even where it turns into a question mark.
    bytes = size / 2;
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(311, RtlUnicodeToMultiByteSize)

// Numbers in texts

static u32 RtlCharToInteger(Ptr<const char> text, u32 base, u32& value) {
    return read_integer(text.get(), count_characters(text), base, value);
}
KERNEL_FUNCTION(267, RtlCharToInteger)

static u32 RtlUnicodeStringToInteger(const UnicodeString& text, u32 base, u32& value) {
    return read_integer(text.text.get(), text.length / 2, base, value);
}
KERNEL_FUNCTION(309, RtlUnicodeStringToInteger)

static u32 RtlIntegerToChar(u32 value, u32 base, u32 capacity, char* out) {
    base = base ? base : 10;
    if (!is_base(base)) {
        return STATUS_INVALID_PARAMETER;
    }
    const std::string digits = write_integer(value, base);
    // Digits that fill the buffer exactly are accepted without a 0. 255 in base 16 gives "FF":
    // capacity 1 is refused, 2 takes the two digits, and 3 takes the 0 as well.
    if (digits.size() > capacity) {
        return STATUS_BUFFER_OVERFLOW;
    }
    std::memcpy(out, digits.c_str(), std::min<std::size_t>(digits.size() + 1, capacity));
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(292, RtlIntegerToChar)

static u32 RtlIntegerToUnicodeString(u32 value, u32 base, UnicodeString& out) {
    base = base ? base : 10;
    if (!is_base(base)) {
        return STATUS_INVALID_PARAMETER;
    }
    // String records hold guest addresses, so the digits have to lie in guest memory before one
    // can point to them, and must stay there until convert has copied them.
    const GuestText digits(write_integer(value, base));
    AnsiString source{};
    initialize(source, Ptr<char>(digits).as<const char>());
    return convert(out, source, false);
}
KERNEL_FUNCTION(293, RtlIntegerToUnicodeString)

// Formatted texts

namespace {

/// Writes a text and the 0 behind it, cut off where the guest's memory ends.
s32 write_text(u32 buffer, const std::string& text) {
    // The caller gives no size, so the end of the region that holds the buffer is the only limit.
    // An address outside the regions has no room and nothing is written. The result is the full
    // length, even for a text that was cut.
    const guest::Region* region = guest::memory_region(buffer);
    const u32 room = region ? region->size - (buffer - region->address) : 0;
    std::memcpy(guest::host(buffer), text.c_str(), std::min<std::size_t>(text.size() + 1, room));
    return static_cast<s32>(text.size());
}

/// Writes at most `capacity` characters; -1 when the text is longer. Only a shorter one has a 0 behind it.
s32 write_text(u32 buffer, u32 capacity, const std::string& text) {
    // With capacity 5, "abcd" is written with its 0 and gives 4, "abcde" fills the five bytes and
    // gives 5, and "abcdef" leaves "abcde" there and gives -1.
    if (text.size() < capacity) {
        return write_text(buffer, text);
    }
    // A buffer that is not mapped as a whole gets nothing, while the result stays the same.
    if (capacity != 0 && guest::memory_is_mapped(buffer, capacity)) {
        std::memcpy(guest::host(buffer), text.data(), capacity);
    }
    return text.size() == capacity ? static_cast<s32>(capacity) : -1;
}

}  // namespace

static s32 RtlSprintf(u32 buffer, Ptr<const char> format, Arguments arguments) {
    return write_text(buffer, format_text(format, arguments));
}
KERNEL_CDECL(362, RtlSprintf)

static s32 RtlSnprintf(u32 buffer, u32 capacity, Ptr<const char> format, Arguments arguments) {
    return write_text(buffer, capacity, format_text(format, arguments));
}
KERNEL_CDECL(361, RtlSnprintf)

static s32 RtlVsprintf(u32 buffer, Ptr<const char> format, const u32* arguments) {
    return write_text(buffer, format_text(format, {arguments}));
}
KERNEL_CDECL(364, RtlVsprintf)

static s32 RtlVsnprintf(u32 buffer, u32 capacity, Ptr<const char> format, const u32* arguments) {
    return write_text(buffer, capacity, format_text(format, {arguments}));
}
KERNEL_CDECL(363, RtlVsnprintf)

/// Each line that the title prints becomes one in the log.
static u32 DbgPrint(Ptr<const char> format, Arguments arguments) {
    const std::string text = format_text(format, arguments);
    std::string_view rest = text;
    while (!rest.empty()) {
        // Without a line end, find gives npos and the line takes all the rest; the minimum below
        // then keeps the removal from going past the end. "a\n\nb" prints a and b, as empty lines
        // are dropped.
        std::string line(rest.substr(0, rest.find('\n')));
        rest.remove_prefix(std::min(rest.size(), line.size() + 1));
        std::replace_if(
            line.begin(), line.end(), [](char c) { return static_cast<u8>(c) < ' '; }, ' ');
        // Control characters have become spaces by now, so a carriage return at the end goes too.
        // In a blank line nothing is found, and npos + 1 is 0, which erases it whole.
        line.erase(line.find_last_not_of(' ') + 1);
        if (!line.empty()) {
            std::fprintf(stderr, "[TITLE] %s\n", line.c_str());
        }
    }
    return STATUS_SUCCESS;
}
KERNEL_CDECL(8, DbgPrint)

/// Reports an error that the title's libraries have found in how they are used.
static void RtlRip(Ptr<const char> function, Ptr<const char> expression, Ptr<const char> message) {
    // DbgPrint takes its format from guest memory, so the text is put there first. The arguments
    // are guest addresses, in the order of the format.
    const GuestText format("%s: %s %s\n");
    const u32 arguments[] = {function.address, expression.address, message.address};
    DbgPrint(Ptr<char>(format), {arguments});
}
KERNEL_FUNCTION(352, RtlRip)

static void RtlAssert(Ptr<const char> condition, Ptr<const char> file, u32 line, Ptr<const char> message) {
    const GuestText format("%s(%u): %s is false. %s\n");
    // The format names the place before the condition, so the order differs from that of the
    // parameters.
    const u32 arguments[] = {file.address, line, condition.address, message.address};
    DbgPrint(Ptr<char>(format), {arguments});
}
KERNEL_FUNCTION(264, RtlAssert)

}  // namespace kernel
