// The kernel's texts, dates, digests and descriptions of the console.
#include "kernel/library.h"

#include "kernel/memory.h"
#include "kernel/system.h"
#include "support/kernel_test.h"

using namespace kernel;

namespace {

// Calls kernel exports by ordinal, as the title would, and checks what they return and what they
// leave in guest memory. The fixture keeps one Records block at a fixed guest address and clears
// it before each test; the tests fill its fields, pass their guest addresses through at() and read
// the results back from the same fields. Two tests restart the description of the console or
// change a setting, so the order of their steps matters, and the changed setting is put back at
// the end.
template <class T>
u32 at(T& object) {
    return guest::address_of(&object);
}

// Arguments and results lie in guest memory because the exports take 32-bit guest addresses, not
// host pointers. The fields are scratch space with several uses: state holds a hash context, then
// a digest, then a cipher's key state.
class LibraryTest : public KernelTest {
  protected:
    struct Records {
        AnsiString narrow, other;
        UnicodeString wide;
        char characters[32];
        u16 wide_characters[32];
        u32 number;
        TimeFields date;
        s64 time;
        u8 state[300];
        u8 data[64];
    };

    // Makes a counted string over the shared characters buffer. The length leaves out a
    // terminating zero and none is written; the capacity is the whole buffer, 32 bytes, which
    // leaves room for appending. The characters must fit in it, and a second call overwrites the
    // text of the first.
    AnsiString& text(AnsiString& string, std::string_view characters) {
        std::copy(characters.begin(), characters.end(), records_->characters);
        string = {static_cast<u16>(characters.size()), sizeof(records_->characters),
                  Ptr<char>::of(*records_->characters)};
        return string;
    }

    static std::string hexadecimal(const u8* bytes, u32 count) {
        std::string result;
        for (u32 i = 0; i < count; ++i) {
            // Two digits and the terminating zero.
            char digits[3];
            std::snprintf(digits, sizeof(digits), "%02x", bytes[i]);
            result += digits;
        }
        return result;
    }

    void SetUp() override {
        KernelTest::SetUp();
        *records_ = {};
    }

    Ptr<Records> records_{0x3B'0000u};
};

// Nine bytes become 'a', then a zero at index 7 cuts the text to seven.
TEST_F(LibraryTest, MemoryIsFilledAndMoved) {
    char* const text = records_->characters;
    call_kernel(284, at(*text), 9, 'a');
    call_kernel(320, at(text[7]), 1);
    EXPECT_STREQ(text, "aaaaaaa");
    std::strcpy(text, "0123456789");
    // Source and destination overlap by five bytes. A plain forward copy would read bytes it had
    // already overwritten and give 0101010109.
    call_kernel(298, at(text[2]), at(text[0]), 7);
    EXPECT_STREQ(text, "0101234569") << "overlapping";
    // The same overlap in the other direction: the destination lies below the source, and the last
    // four characters stay as they were.
    call_kernel(298, at(text[0]), at(text[3]), 6);
    EXPECT_STREQ(text, "1234564569");
}

TEST_F(LibraryTest, TextsAreComparedConvertedAndAppended) {
    Records& r = *records_;
    const GuestText upper("HELLO");
    // The capacity counts the terminating zero and the length does not, hence 6 and 5 for HELLO.
    call_kernel(289, at(r.other), Ptr<char>(upper).address);
    EXPECT_EQ(r.other.length, 5);
    EXPECT_EQ(r.other.capacity, 6);
    text(r.narrow, "Hello");
    // The last argument selects whether case is ignored. The result is a boolean in the low byte,
    // so the rest of the register is masked off.
    EXPECT_EQ(call_kernel(279, at(r.narrow), at(r.other), 1u) & 0xFF, 1u);
    EXPECT_EQ(call_kernel(279, at(r.narrow), at(r.other), 0u) & 0xFF, 0u);
    // With case respected, 'e' (0x65) comes after 'E' (0x45), so the result is positive. Without
    // the signed cast a negative result would pass as well.
    EXPECT_GT(static_cast<s32>(call_kernel(270, at(r.narrow), at(r.other), 0u)), 0);

    // The last argument asks the kernel to allocate the destination. Five characters take 10
    // bytes, and the block needs at least 12 to hold the wide terminating zero too.
    EXPECT_EQ(call_kernel(260, at(r.wide), at(r.narrow), 1u), STATUS_SUCCESS);
    EXPECT_EQ(r.wide.length, 10);
    EXPECT_EQ(r.wide.text[4], 'o');
    EXPECT_GE(heap_block_size(r.wide.text.address), 12u);
    // Source and destination are the same string, so the conversion to capitals has to work in
    // place.
    EXPECT_EQ(call_kernel(314, at(r.wide), at(r.wide), 0u), STATUS_SUCCESS);
    EXPECT_EQ(r.wide.text[4], 'O');
    bool is_freed = false;
    for (int i = 0; i < 10 && !is_freed; ++i) {  // another thread may take the block at once
        const u32 allocated = r.wide.text.address;
        call_kernel(287, at(r.wide));
        is_freed = heap_block_size(allocated) == 0;
        // Allocates again, so that the next round has a block to free.
        call_kernel(260, at(r.wide), at(r.narrow), 1u);
    }
    EXPECT_TRUE(is_freed);

    EXPECT_EQ(call_kernel(261, at(r.narrow), at(r.other)), STATUS_SUCCESS);
    EXPECT_EQ(r.narrow.view(), "HelloHELLO");
    // The text already has 10 characters; five more make 15, which exceeds 12. The append is
    // refused as a whole and nothing is cut off or partly written.
    r.narrow.capacity = 12;
    EXPECT_EQ(call_kernel(261, at(r.narrow), at(r.other)), STATUS_BUFFER_TOO_SMALL);
    EXPECT_EQ(r.narrow.view(), "HelloHELLO");

    // Base 0 takes the base from the prefix: 0x means 16, none means 10. Leading spaces and a sign
    // are accepted, and reading stops at the first character that is no digit, so "  -12x" gives
    // -12, or 0xFFFFFFF4. In base 8, 777 is 7*64 + 7*8 + 7 = 511. An empty text is a valid 0,
    // while base 7 is refused.
    const struct {
        const char* text;
        u32 base, status, value;
    } numbers[] = {
        {"  -12x", 0, STATUS_SUCCESS, 0xFFFF'FFF4},
        {"0x1Fg", 0, STATUS_SUCCESS, 0x1F},
        {"777", 8, STATUS_SUCCESS, 511},
        {"", 10, STATUS_SUCCESS, 0},
        {"5", 7, STATUS_INVALID_PARAMETER, 0},
    };
    for (const auto& one : numbers) {
        const GuestText digits(one.text);
        r.number = 0;
        EXPECT_EQ(call_kernel(267, Ptr<char>(digits).address, one.base, at(r.number)), one.status) << one.text;
        EXPECT_EQ(r.number, one.value) << one.text;
    }
    // FF and its terminating zero fill the three bytes exactly; in base 2 the same number needs
    // eight digits and overflows them.
    EXPECT_EQ(call_kernel(292, 255u, 16u, 3u, at(r.characters)), STATUS_SUCCESS);
    EXPECT_STREQ(r.characters, "FF");
    EXPECT_EQ(call_kernel(292, 255u, 2u, 3u, at(r.characters)), STATUS_BUFFER_OVERFLOW);
}

TEST_F(LibraryTest, TextsOfTheTitleBecomeLinesOfTheLog) {
    const Original<u32(Ptr<char>, u32)> print{export_address(8)};
    testing::internal::CaptureStderr();
    // Each line gets its own prefix, even one that already looks like the kernel's. The carriage
    // return is dropped and the empty line at the end prints nothing.
    print(GuestText("level %d\r\n[KERNEL] x\n\n"), 5);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "[TITLE] level 5\n[TITLE] [KERNEL] x\n");

    const Original<s32(u32, u32, Ptr<char>, u32)> print_short{export_address(361)};
    Records& r = *records_;
    EXPECT_EQ(print_short(at(r.characters), 3, GuestText("%d"), 12), 2);
    EXPECT_STREQ(r.characters, "12");
    // A marker just behind the three bytes allowed. 12345 does not fit, so the result is -1 and
    // the buffer holds 123 without a terminating zero; the marker must survive, and the comparison
    // therefore goes by length.
    r.characters[3] = '#';
    EXPECT_EQ(print_short(at(r.characters), 3, GuestText("%d"), 12345), -1);
    EXPECT_EQ(std::string_view(r.characters, 4), "123#");
}

TEST_F(LibraryTest, DatesAndTimesMatch) {
    Records& r = *records_;
    // Times count units of 100 ns from the start of 1601. The last field is the day of the week,
    // with Sunday as 0. The third time is 10,000 units, or 1 ms, before the midnight that begins 1
    // March 2000, and so also covers the leap day.
    const struct {
        s64 time;
        TimeFields date;
    } cases[] = {
        {0, {1601, 1, 1, 0, 0, 0, 0, 1}},
        {116'444'736'000'000'000, {1970, 1, 1, 0, 0, 0, 0, 4}},
        {125'963'423'999'990'000, {2000, 2, 29, 23, 59, 59, 999, 2}},
    };
    for (const auto& one : cases) {
        r.time = one.time;
        call_kernel(305, at(r.time), at(r.date));
        EXPECT_EQ(std::memcmp(&r.date, &one.date, sizeof(TimeFields)), 0) << one.time;
        // Cleared, so that the way back must really write the time; otherwise the old value would
        // pass.
        r.time = 0;
        EXPECT_EQ(call_kernel(304, at(r.date), at(r.time)) & 0xFF, 1u);
        EXPECT_EQ(r.time, one.time);
    }
    // 2001 is no leap year, so this day does not exist and the conversion reports failure.
    r.date = {2001, 2, 29};
    EXPECT_EQ(call_kernel(304, at(r.date), at(r.time)) & 0xFF, 0u);
}

TEST_F(LibraryTest, DigestsAndCiphersHaveTheirKnownValues) {
    Records& r = *records_;
    const auto set_data = [&](std::string_view bytes) {
        std::copy(bytes.begin(), bytes.end(), r.data);
        return static_cast<u32>(bytes.size());
    };
    // The hash takes "a" and "bc" in separate calls, which shows that the state carries over
    // between them. The digest is written over the input in data, so the next step has to fill
    // data again.
    call_kernel(335, at(r.state));
    const u32 size = set_data("abc");
    call_kernel(336, at(r.state), at(r.data), 1u);
    call_kernel(336, at(r.state), at(r.data) + 1, size - 1);
    call_kernel(337, at(r.state), at(r.data));
    EXPECT_EQ(hexadecimal(r.data, 20), "a9993e364706816aba3e25717850c26c9cd0d89d");

    // The first 4 of the 32 bytes are the key. The remaining 28 are the message, handed over in
    // two pieces of 10 and 18 bytes that must count as one.
    const u32 question = set_data("Jefewhat do ya want for nothing?") - 4;
    call_kernel(340, at(r.data), 4u, at(r.data) + 4, 10u, at(r.data) + 14, question - 10, at(r.state));
    EXPECT_EQ(hexadecimal(r.state, 20), "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");

    // Three bytes of key, then nine of text that are encrypted in place. The key state replaces
    // the digest left in state.
    set_data("KeyPlaintext");
    call_kernel(338, at(r.state), 3u, at(r.data));
    call_kernel(339, at(r.state), 9u, at(r.data) + 3);
    EXPECT_EQ(hexadecimal(r.data + 3, 9), "bbf316e8d940af0ad3");
}

TEST_F(LibraryTest, TheConsoleIsDescribed) {
    setenv("RECOMP_CMDLINE", "-level 5", 1);
    system_start();
    const Ptr<Ptr<u32>> launch_data{export_address(164)};
    ASSERT_TRUE(*launch_data);
    EXPECT_EQ(**launch_data, 3u);
    EXPECT_STREQ(guest::host<char>(launch_data->address + 1024), "-level 5");
    unsetenv("RECOMP_CMDLINE");
    system_start();
    EXPECT_FALSE(*launch_data);
    EXPECT_EQ(
        Ptr<AnsiString> { export_address(326) } -> view(), "\\Device\\CdRom0\\default.xbe");

    Records& r = *records_;
    // The null address for the length shows that a caller may leave that result out.
    EXPECT_EQ(call_kernel(24, 7u, at(r.number), at(r.data), 4u, 0u), STATUS_SUCCESS);
    EXPECT_EQ(r.data[0], 1);
    r.data[0] = 3;
    EXPECT_EQ(call_kernel(29, 7u, 4u, at(r.data), 4u), STATUS_SUCCESS);
    EXPECT_EQ(system_setting(Setting::language), 3u);
    // The setting outlives this test, so the value found at the start is put back.
    r.data[0] = 1;
    call_kernel(29, 7u, 4u, at(r.data), 4u);
}

TEST_F(LibraryTest, SettingsHaveTheirLengths) {
    // The reported length is what the setting needs or has, not what the caller offered: 2 bytes
    // for setting 7 still report 4, and 16 bytes for 0x101 report 6. An unknown setting reports 0.
    const struct {
        u32 setting, size, status, length;
    } cases[] = {
        {7, 4, STATUS_SUCCESS, 4},
        {7, 2, STATUS_BUFFER_TOO_SMALL, 4},
        {0x100, 12, STATUS_SUCCESS, 12},
        {0x101, 16, STATUS_SUCCESS, 6},
        {0x100, 4, STATUS_BUFFER_TOO_SMALL, 12},
        {0xE, 64, STATUS_SUCCESS, 4},
        {0x105, 4, STATUS_OBJECT_NAME_NOT_FOUND, 0},
    };
    Records& r = *records_;
    const GuestLocal<u32> length;
    for (const auto& c : cases) {
        *length = 0;
        EXPECT_EQ(call_kernel(24, c.setting, at(r.number), at(r.data), c.size, length.ptr().address), c.status);
        EXPECT_EQ(*length, c.length) << c.setting;
    }
}

}  // namespace
