// Formatting of the title's texts with the title's arguments.
#include "guest/format.h"

#include "support/guest_test.h"

namespace {

// Checks two formatters: format_text, which reads its arguments as 32-bit words like those on the
// title's stack, and format_message, which takes typed values. Each test creates guest memory and
// sets g_esp before it places texts there, and then compares the result with a table or a size
// limit. The helper here pads its words to 16 with zeros, so a conversion that takes more words
// than a test lists still reads inside the vector.
std::string format(const char* text, std::initializer_list<u32> words) {
    const GuestText guest_text(text);
    std::vector<u32> arguments(words);
    arguments.resize(16);
    return format_text(Ptr<char>(guest_text), {arguments.data()});
}

TEST(FormatText, PrintsEveryConversion) {
    guest::memory_create();
    g_esp = 0x3F0'0000;
    const GuestText narrow("narrow");
    GuestLocal<std::array<u16, 5>> wide({'w', 'i', 'd', 'e', 0});
    // The length, not a closing zero, ends such a text: length 3 over "narrow" makes %Z print
    // "nar".
    struct Counted {
        u16 length, capacity;
        u32 text;
    };
    const GuestLocal<Counted> counted({3, 6, Ptr<char>(narrow).address});
    const u32 n = Ptr<char>(narrow).address;
    const u32 w = wide.ptr().address;
    const u32 c = counted.ptr().address;

    // A 64-bit number or a double takes two words, the low one first: {0, 1} is 4294967296 and {0,
    // 0x3FF8'0000} is 1.5.
    const struct {
        const char* format;
        std::vector<u32> words;
        const char* expected;
    } cases[] = {
        {"level %d of %u, %i%%", {5, 0xFFFF'FFFF, 0xFFFF'FFFF}, "level 5 of 4294967295, -1%"},
        {"%05d|%-5d|%+d|% d|%.3d", {42, 42, 42, 42, 7}, "00042|42   |+42| 42|007"},
        {"%x %#X %o %08lx", {255, 255, 8, 0xABC}, "ff 0XFF 10 00000abc"},
        {"%hd %hu %hhd", {0x1'FFFF, 0x1'FFFF, 0x1FF}, "-1 65535 -1"},
        {"%I64d %I64x %lld %d", {0, 1, 0, 1, 0xFFFF'FFFF, 0xFFFF'FFFF, 3}, "4294967296 100000000 -1 3"},
        {"%f %.2f %6.1f %g",
         {0, 0x3FF8'0000, 0, 0x3FF8'0000, 0, 0x3FF8'0000, 0, 0x3FF8'0000},
         "1.500000 1.50    1.5 1.5"},
        {"%e|%12.1E|", {0, 0x3FF8'0000, 0, 0x3FF8'0000}, "1.500000e+000|    1.5E+000|"},
        {"%s %ws %ls %S %hs", {n, w, w, w, n}, "narrow wide wide wide narrow"},
        {"%.3s|%8s|%-8s|%*s|%.*s", {n, n, n, 7, n, 2, n}, "nar|  narrow|narrow  | narrow|na"},
        {"%Z", {c}, "nar"},
        {"%c%c %p", {'o', 'k', 0xBEEF}, "ok 0000BEEF"},
        {"%s %s %ws", {0, 0x5000'0000, 0x5000'0000}, "(null) (null) (null)"},
        {"%n%d", {0x5000'0000, 6}, "6"},
        {"100%", {}, "100"},
        {"%q", {}, "q"},
    };
    for (const auto& one : cases) {
        const GuestText text(one.format);
        std::vector<u32> words = one.words;
        // Even an empty list becomes 16 zeros, so data() points to real words for formats such as
        // "100%".
        words.resize(16);
        EXPECT_EQ(format_text(Ptr<char>(text), {words.data()}), one.expected) << one.format;
    }
}

TEST(FormatText, HostileFormatsStayBounded) {
    guest::memory_create();
    g_esp = 0x3F0'0000;
    EXPECT_EQ(format_text(Ptr<const char>{0x5000'0000u}, {nullptr}), "(null)");
    // Widths and precisions come both from the text and, through a star, from the arguments.
    // 0x8000'0000 is the negative width whose sign cannot be turned in 32 bits.
    for (const char* hostile : {"%999999999d", "%.999999999f", "%*s%*s", "%-*d", "%999999s%999999s%999999s"}) {
        EXPECT_LE(format(hostile, {0x7FFF'FFFF, 0x7FFF'FFFF, 0x8000'0000, 0x7FFF'FFFF}).size(), 65536u) << hostile;
    }
    // more conversions than memory behind the arguments
    std::string many;
    for (int i = 0; i < 100; ++i) {
        many += "%d";
    }
    const GuestText text(many);
    // Only the first two of the 100 conversions find their words inside guest memory. The other 98
    // must still print one character each, which makes 100.
    const Ptr<u32> last_words{guest::ram_size - 8};
    last_words[0] = last_words[1] = 0;
    EXPECT_EQ(format_text(Ptr<char>(text), {last_words.get()}).size(), 100u);
}

TEST(FormatText, MessagesKeepTheirOwnPercentSigns) {
    guest::memory_create();
    g_esp = 0x3F0'0000;
    const GuestText name("Ann");
    // A conversion without a fitting value stays as it is written. In "100% sure" the characters
    // "% s" would form a valid conversion, but the value is the number 7, so the text comes out
    // unchanged.
    const struct {
        const char* format;
        FormatValues values;
        const char* expected;
    } cases[] = {
        {"%s has %d%% of %.1f", {Ptr<char>(name), 50, 2.5f}, "Ann has 50% of 2.5"},
        {"100% sure, 50%", 7, "100% sure, 50%"},
        {"%s and %s", Ptr<char>(name), "Ann and %s"},
        {"%n%q%-5", 7, "%n%q%-5"},
        {"%*d", 7, "%*d"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(format_message(Ptr<char>(GuestText(one.format)), one.values), one.expected) << one.format;
    }
}

}  // namespace
