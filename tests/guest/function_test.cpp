// Calls between C++ and original code, in both directions and through every calling convention.
#include <gtest/gtest.h>

#include <bit>
#include <cmath>
#include <cstdio>
#include <map>
#include <string>
#include <thread>

#include "guest/guest.h"
#include "guest/processor.h"
#include "guest/substitute.h"
#include "guest/unhooked.h"
#include "support/guest_test.h"

namespace {

// Ties small C++ functions to addresses in the title's code range and calls them from C++ and from
// short pieces of machine code. Each GUEST_ line names an address and a calling convention, and
// the tests call that address through a Callback or Original declared to match. The g_ registers
// are the state that both sides share, so several tests also check that a call leaves them as they
// were. The later tests cover jumps across C++ frames, missing and replaced functions, threads and
// the reports that damaged code ends in.
struct Point {
    f32 x, y, z;
};

f64 point_length(const Point& point) {
    return std::sqrt(f64{point.x} * point.x + f64{point.y} * point.y + f64{point.z} * point.z);
}
GUEST_FUNCTION(sub_001EB800, point_length);

void point_scale(const Point& point, f32 factor, Point& out) {
    out = {point.x * factor, point.y * factor, point.z * factor};
}
GUEST_FUNCTION(sub_001EB810, point_scale);

// A 64-bit result shows whether both halves come back: low 1 and high 2 give 0x2'0000'0001. The
// high half is widened before the shift, because shifting a 32-bit value by 32 is undefined.
u64 join_halves(u32 low, u32 high) {
    return u64{high} << 32 | low;
}
GUEST_STDCALL(sub_001EB820, join_halves);

// The narrow signed amount must keep its sign on the way in: 5 less -3 is 8, while -3 read as
// 65533 would give -65528.
s32 subtract(s32 from, s16 amount) {
    return from - amount;
}
GUEST_REGISTERS(sub_001EB830, subtract, ESI);

f64 power_of(f64 base, f64 exponent) {
    return std::pow(base, exponent);
}
// The base is in ST1 and the exponent in ST0, so machine code has to load the base first and the
// exponent second.
GUEST_REGISTERS(sub_001EB840, power_of, ST1, ST0);

// Takes one plain pointer and one Ptr, since address 0 has to arrive as null in both forms and not
// as the host address at which guest memory starts.
bool is_absent(const Point* point, Ptr<Point> other) {
    return !point && !other;
}
GUEST_THISCALL(sub_001EB850, is_absent);

// Takes a variable number of words after the declared argument. Nothing but count says how many
// there are, so the caller must pass at least that many.
u32 sum_arguments(u32 count, Arguments further) {
    u32 sum = 0;
    for (u32 i = 0; i < count; ++i) {
        sum += further.words[i];
    }
    return sum;
}
GUEST_FUNCTION(sub_001EB860, sum_arguments);

// Adds 1 for each level on the way back and stops at depth 0 without calling next. When next leads
// back here with the depth it was given, the result is the depth itself.
u32 count_depth(u32 depth, Callback<u32(u32)> next) {
    return depth ? next(depth - 1) + 1 : 0;
}
GUEST_FUNCTION(sub_001EB870, count_depth);

u32 give_seven() {
    return 7;
}
GUEST_SUBSTITUTE(sub_001EB880, give_seven);

// Unhooked reaches what lies beneath this function at its own address. A plain call to that
// address would come back here and never end.
u32 give_twice_as_much() {
    return 2 * Unhooked<u32()>{0x001EB890}();
}
GUEST_FUNCTION(sub_001EB890, give_twice_as_much);

namespace without_hook {
// The same address also has give_twice_as_much bound to it, under the same sub_ name, so this use
// of the name has a namespace of its own. It serves as the original that is doubled when the image
// has none: 2 * 8 is 16.
u32 give_eight() {
    return 8;
}
GUEST_SUBSTITUTE(sub_001EB890, give_eight);
}  // namespace without_hook

class FunctionTest : public GuestTest {
  protected:
    /// Puts machine code into the title's code range and returns its address.
    u32 place_code(std::initializer_list<int> bytes) {
        // Pieces lie 64 bytes apart, so a longer one would be overwritten by the next. The lambda
        // test also relies on this distance for a relative call.
        const u32 address = next_code_;
        put_code(address, bytes);
        next_code_ += 64;
        return address;
    }

  private:
    // Google Test makes a new fixture object for each test, so each test starts again at this
    // address and replaces the code of the one before.
    u32 next_code_ = 0x1EC000;
};

TEST_F(FunctionTest, CallbacksReachCppFunctionsThroughEveryConvention) {
    const Callback<f64(const Point&)> length = point_length;
    EXPECT_EQ(length(Point{3, 4, 12}), 13);

    Point out{};
    const Callback<void(const Point&, f32, Point&)> scale = point_scale;
    // The point and out live in C++ memory, not in the title's, so the result must find its way
    // back into out: z is 3 * 2.
    scale({1, 2, 3}, 2, out);
    EXPECT_EQ(out.z, 6);

    using Join = Callback<u64(u32, u32), Stdcall>;
    EXPECT_EQ(Join{0x1EB820u}(1, 2), 0x2'0000'0001u);
    EXPECT_EQ((Callback<s32(s32, s16), Registers<ESI>>{0x1EB830u}(5, -3)), 8);
    EXPECT_EQ((Callback<f64(f64, f64), Registers<ST1, ST0>>{0x1EB840u}(2, 10)), 1024);
    EXPECT_TRUE((Callback<bool(const Point*, Ptr<Point>), Thiscall>{0x1EB850u}(nullptr, nullptr)));
    // Only count is declared. The three values after it are passed on as further words and add up
    // to 60.
    EXPECT_EQ(Original<u32(u32 count)>{0x1EB860u}(3, 10, 20, 30), 60u);
}

TEST_F(FunctionTest, StackAndKeptRegistersAreAsBeforeACall) {
    const u32 stack = g_esp;
    g_esi = 77;
    // ESI carries the 5 during the call and must hold 77 again afterwards.
    Callback<s32(s32, s16), Registers<ESI>>{0x1EB830u}(5, 3);
    EXPECT_EQ(g_esp, stack);
    EXPECT_EQ(g_esi, 77u);

    // mov ecx,eax; mov edx,eax; ret: called by a C++ function, whose own caller keeps both registers
    const u32 change = place_code({0x89, 0xC1, 0x89, 0xC2, 0xC3});
    g_ecx = 3, g_edx = 4;
    const Callback<u32(u32, u32)> count{0x1EB870u};
    // Depth 1 makes count_depth call the piece exactly once, with 0. The piece overwrites both
    // registers, and the call as a whole has to undo that.
    count(1, change);
    EXPECT_EQ(g_ecx, 3u);
    EXPECT_EQ(g_edx, 4u);
}

TEST_F(FunctionTest, OriginalCodeReturnsIntegersAndFloats) {
    // mov eax,[esp+4]; sub eax,[esp+8]; ret
    const Original<s32(s32, s32)> difference{place_code({0x8B, 0x44, 0x24, 4, 0x2B, 0x44, 0x24, 8, 0xC3})};
    EXPECT_EQ(difference(3, 10), -7);
    // fld dword [esp+4]; fadd qword [esp+8]; ret
    const Original<f64(f32, f64)> sum{place_code({0xD9, 0x44, 0x24, 4, 0xDC, 0x44, 0x24, 8, 0xC3})};
    for (int i = 0; i < 20; ++i) {  // more often than the x87 stack is deep
        EXPECT_EQ(sum(0.5f, 0.25), 0.75);
    }
    // mov eax,[esp+4]; movss xmm0,[eax]; mulss xmm0,xmm0; movss [eax],xmm0; ret
    const Original<void(f32&)> square{place_code(
        {0x8B, 0x44, 0x24, 4, 0xF3, 0x0F, 0x10, 0x00, 0xF3, 0x0F, 0x59, 0xC0, 0xF3, 0x0F, 0x11, 0x00, 0xC3})};
    // fld1; ret: declared without a result, which stays on the x87 stack
    const Original<void()> leave_number{place_code({0xD9, 0xE8, 0xC3})};
    // The x87 stack has eight places. If the leftover numbers stayed there, the next load would
    // find it full and the sum after this loop would not be 0.75.
    for (int i = 0; i < 20; ++i) {
        leave_number();
    }
    EXPECT_EQ(sum(0.5f, 0.25), 0.75);
    // The variable is on the C++ stack, which a 32-bit address cannot name, so its value has to
    // travel to the original code and back: 1.5 * 1.5 is 2.25.
    f32 number = 1.5f;
    square(number);
    EXPECT_EQ(number, 2.25f);
    // mov eax,[esp+4]; mov ecx,[eax]; mov [eax+8],ecx; ret
    const Original<void(u32(&)[3])> copy_to_last{place_code({0x8B, 0x44, 0x24, 4, 0x8B, 0x08, 0x89, 0x48, 8, 0xC3})};
    // The reference covers the whole array, not just its first element: the code reads at offset 0
    // and writes at offset 8, which is numbers[2].
    u32 numbers[3] = {7, 0, 0};
    copy_to_last(numbers);
    EXPECT_EQ(numbers[2], 7u);
}

TEST_F(FunctionTest, OriginalCodeCallsCppWithFloatsInRegisters) {
    // fld dword [esp+4]; fld dword [esp+8]; mov eax,1EB840h; call eax; fadd dword [esp+4]; ret
    const Original<f64(f32, f32)> power_plus{place_code({0xD9, 0x44, 0x24, 4,    0xD9, 0x44, 0x24, 8,    0xB8, 0x40,
                                                         0xB8, 0x1E, 0x00, 0xFF, 0xD0, 0xD8, 0x44, 0x24, 4,    0xC3})};
    // 3 to the power of 4 is 81, and the piece then adds its first argument, 3. This works only if
    // the call took both numbers off the x87 stack, left its result there and put esp back.
    EXPECT_EQ(power_plus(3, 4), 84);
}

TEST_F(FunctionTest, CallsNestToAnyDepth) {
    // mov ecx,[esp+4]; call $+5; pop eax; sub eax,9; push eax; push ecx; mov eax,1EB870h; call eax; add esp,8; ret:
    // hands its own address to count_depth
    const Callback<u32(u32)> step{
        place_code({0x8B, 0x4C, 0x24, 4,    0xE8, 0,    0, 0,    0,    0x58, 0x83, 0xE8, 9,
                    0x50, 0x51, 0xB8, 0x70, 0xB8, 0x1E, 0, 0xFF, 0xD0, 0x83, 0xC4, 8,    0xC3})};
    // Each level goes through one original and one C++ function, so 1000 of each are open at once
    // before depth 0 ends the descent.
    EXPECT_EQ(step(1000), 1000u);
}

TEST_F(FunctionTest, JumpsLeaveTheCppFunctionsBetween) {
    // mov esp,[300000h]; mov eax,42; ret: returns from the function that has noted its stack there
    const u32 leave = place_code({0x8B, 0x25, 0, 0, 0x30, 0, 0xB8, 42, 0, 0, 0, 0xC3});
    // mov [300000h],esp; push leave; push 1; mov eax,1EB870h; call eax; add esp,8; ret: lets count_depth call it
    const u32 low = leave & 0xFF, high = leave >> 8 & 0xFF;
    const Original<u32()> calls{place_code({0x89,
                                            0x25,
                                            0,
                                            0,
                                            0x30,
                                            0,
                                            0x68,
                                            static_cast<int>(low),
                                            static_cast<int>(high),
                                            0x1E,
                                            0,
                                            0x6A,
                                            1,
                                            0xB8,
                                            0x70,
                                            0xB8,
                                            0x1E,
                                            0,
                                            0xFF,
                                            0xD0,
                                            0x83,
                                            0xC4,
                                            8,
                                            0xC3})};
    const u32 stack = g_esp;
    // Repeated so that anything left behind by the abandoned C++ call would show in a later round.
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(calls(), 42u);
        EXPECT_EQ(g_esp, stack);
    }
    // Here the jump happens beneath another count_depth, which must not be dropped with the inner
    // one: it receives 42 and adds its 1.
    EXPECT_EQ((Callback<u32(u32, Callback<u32(u32)>)>{count_depth}(1, Callback<u32(u32)>{calls.address})), 43u);
}

TEST_F(FunctionTest, MissingFunctionsReturnZero) {
    // Increased before use, so a repeated run in the same process asks for a new address and gets
    // its message again.
    static u32 nowhere = 0x5000'0000;  // each is told once in a process
    testing::internal::CaptureStderr();
    // A stale value in eax, which must not be mistaken for the result of the missing function.
    g_eax = 5;
    EXPECT_EQ(Callback<u32(u32)>{0u}(1), 0u);
    EXPECT_EQ(Callback<u32(u32)>{++nowhere}(1), 0u);
    // xor eax,eax; call eax; add eax,7; ret
    const Original<u32()> calls_null{place_code({0x31, 0xC0, 0xFF, 0xD0, 0x83, 0xC0, 7, 0xC3})};
    // The original code goes on after the call to address 0: it gets 0 in eax and adds 7.
    EXPECT_EQ(calls_null(), 7u);
    char message[64];
    std::snprintf(message, sizeof(message), "[ICALL] target 0x%08X is not code", nowhere);
    EXPECT_NE(testing::internal::GetCapturedStderr().find(message), std::string::npos);
}

TEST_F(FunctionTest, LambdasStandInForFunctionsThatTheTitleLacks) {
    constexpr Original<f64(u32, const Vec3&)> measure{0x12340};
    *guest::host(measure.address) = guest::missing_function;
    EXPECT_EQ(measure(1, {}), 0);
    u32 calls = 0;
    // The captured counter lives on between calls. The first call gives 1 + 4 + 0.5 = 5.5 and the
    // second 2 + 3 + 0 = 5.
    stand_in(measure, [&](u32 number, const Vec3& v) { return ++calls + number + v.y; });
    EXPECT_EQ(measure(4, {0, 0.5, 0}), 5.5);
    EXPECT_EQ((Callback<f64(u32, const Vec3&)>{measure}(3, {})), 5);
    end_stand_ins();
    EXPECT_EQ(measure(1, {}), 0);

    const Original<u32()> original{place_code({0xB8, 5, 0, 0, 0, 0xC3})};
    // The displacement is -69: back over this 5-byte call and the 64 bytes between two pieces. It
    // holds only while this piece is placed directly after the original.
    const Original<u32()> caller{place_code({0xE8, 0xBB, 0xFF, 0xFF, 0xFF, 0xC3})};  // call original; ret
    EXPECT_EQ(caller(), 5u);
    stand_in(original, [] { return 6u; });
    EXPECT_EQ(caller(), 6u);
    end_stand_ins();
    EXPECT_EQ(caller(), 5u);
}

TEST_F(FunctionTest, SubstitutesServeImagesWithoutTheFunction) {
    constexpr Original<u32()> give{0x001EB880};
    // The first byte at the address decides. With missing_function there the substitute answers 7,
    // and with real code there the code itself runs and gives 1. The last step goes back, so the
    // choice cannot be made once for good.
    put_code(give.address, {guest::missing_function});
    EXPECT_EQ(give(), 7u);
    put_code(give.address, {0x31, 0xC0, 0x40, 0xC3});  // xor eax,eax; inc eax; ret
    EXPECT_EQ(give(), 1u);
    put_code(give.address, {guest::missing_function});
    EXPECT_EQ(give(), 7u);
}

TEST_F(FunctionTest, ChangedFunctionsReachTheirOriginals) {
    constexpr Original<u32()> give{0x001EB890};
    put_code(give.address, {guest::missing_function});
    // The image has no code here, so Unhooked falls to give_eight and the doubling gives 16.
    EXPECT_EQ(give(), 16u);
    put_code(give.address, {0xB8, 5, 0, 0, 0, 0xC3});                                               // mov eax,5; ret
    const Original<u32()> caller{place_code({0xB8, 0x90, 0xB8, 0x1E, 0, 0xFF, 0xD0, 0x40, 0xC3})};  // call it; inc eax
    for (int i = 0; i < 3; ++i) {
        // With real code in place Unhooked runs that instead of the substitute: 2 * 5. The machine
        // code caller gets the doubled value too and adds 1.
        EXPECT_EQ(give(), 10u);
        EXPECT_EQ(caller(), 11u);
    }

    // xor eax,eax; dec dword [0x3800000]; jz over (call give; inc eax); ret
    put_code(give.address,
             {0x31, 0xC0, 0xFF, 0x0D, 0, 0, 0x80, 0x03, 0x74, 6, 0xE8, 0xF1, 0xFF, 0xFF, 0xFF, 0x40, 0xC3});
    *guest::host<u32>(0x380'0000) = 3;
    // The counter goes from 3 to 0. The innermost original returns 0, doubled 0. The next returns
    // 0 + 1, doubled 2, and the outermost 2 + 1, doubled 6. Had the original called itself
    // directly, the result would be 4.
    EXPECT_EQ(give(), 6u) << "the original reaches the changed one when it calls itself";
}

TEST_F(FunctionTest, AFunctionThatTakesOtherArgumentsThanDeclaredIsNamedOnce) {
    // The first piece removes the one declared word with ret 4. The second removes two with ret 8,
    // so it alone is reported.
    const Original<void(u32), Stdcall> narrow{place_code({0xC2, 4, 0})}, wide{place_code({0x90, 0xC2, 8, 0})};
    testing::internal::CaptureStderr();
    const u32 stack = g_esp;
    for (int i = 0; i < 2; ++i) {
        narrow(1);
        wide(1);
    }
    // Each call of the second piece takes four bytes too many, yet the stack pointer has to end
    // where it began.
    EXPECT_EQ(g_esp, stack);
    static bool is_told = false;  // in this process
    char report[100];
    std::snprintf(report, sizeof(report), "[ICALL] 0x%08X takes 2 words from the stack, not the 1 of its declaration\n",
                  wide.address);
    // Two calls must give a single line. When the test is repeated in the same process, exchange
    // returns true and no line is expected.
    EXPECT_EQ(testing::internal::GetCapturedStderr(), std::exchange(is_told, true) ? "" : report);
}

TEST_F(FunctionTest, LockedInstructionsOfSeveralThreadsAreAtomic) {
    // mov ecx,[esp+4]; mov edx,[esp+8]; again: lock inc dword [edx]; dec ecx; jnz again; ret
    const u32 code = place_code({0x8B, 0x4C, 0x24, 4, 0x8B, 0x54, 0x24, 8, 0xF0, 0xFF, 0x02, 0x49, 0x75, 0xFA, 0xC3});
    const Ptr<u32> counter{0x300000u};
    *counter = 0;
    constexpr u32 rounds = 2'000'000;
    // Each thread sets its own g_esp, so this rests on the registers being separate for each
    // thread. The stacks grow down from 0x310000 and 0x320000 and need to stay clear of each other
    // and of the counter at 0x300000.
    const auto work = [&](u32 stack) {
        g_esp = stack;
        Original<void(u32, Ptr<u32>)>{code}(rounds, counter);
    };
    std::thread first(work, 0x310000), second(work, 0x320000);
    first.join();
    second.join();
    // An increment that is not atomic would lose counts when both threads read the same old value.
    // The sum must be exactly 4,000,000.
    EXPECT_EQ(*counter, 2 * rounds);
}

TEST_F(FunctionTest, DamagedCodeEndsInAReport) {
    // The offset is that of the failing instruction within the piece, so the report has to name
    // its exact address and not the start of the code. EXPECT_DEATH runs the call in a child
    // process, which lets the test go on afterwards.
    const auto expect_report = [&](std::initializer_list<int> bytes, u32 offset, const char* reason) {
        const u32 code = place_code(bytes);
        char report[100];
        std::snprintf(report, sizeof(report), "%s at 0x%08X", reason, code + offset);
        EXPECT_DEATH(Original<void()>{code}(), report);
    };
    expect_report({0x90, 0x0F, 0x0B}, 1, "Invalid instruction");
    expect_report({0x90, 0xA1, 0, 0, 0, 0x50, 0xC3}, 1, "Invalid memory read");   // mov eax,[50000000h]
    expect_report({0x90, 0xA3, 0, 0, 0, 0x50, 0xC3}, 1, "Invalid memory write");  // mov [50000000h],eax
    expect_report({0x31, 0xC9, 0xF7, 0xF1, 0xC3}, 2, "Invalid division");         // xor ecx,ecx; div ecx
    expect_report({0x90, 0xCC, 0xC3}, 1, "Breakpoint");
    // 0x64 is the prefix that selects FS. It follows a one-byte nop, so offset 1 is the start of
    // the whole instruction, prefix included.
    for (const int without_operand : {0xAC, 0xA5, 0xD7}) {  // lodsb, movsd, xlatb: nothing there can lead to FS
        expect_report({0x90, 0x64, without_operand, 0xC3}, 1, "Forbidden operation");
    }
}

TEST(TruthValues, AreTrueForAnyNumberButZero) {
    // bit_cast keeps the byte as it is. An ordinary conversion would turn 2 into 1 before the test
    // could see it.
    const auto of_title = [](u8 number) { return std::bit_cast<b8>(number); };
    EXPECT_TRUE(of_title(2));
    EXPECT_TRUE(of_title(201) == true);
    // Two different bytes that both mean true must compare equal, which a comparison of the raw
    // bytes would get wrong.
    EXPECT_TRUE(of_title(2) == of_title(1));
    EXPECT_FALSE(!of_title(2));
    EXPECT_FALSE(of_title(0));
}

TEST(Bindings, HaveOneFunctionForEachAddress) {
    std::map<u32, std::string> by_address;
    std::map<const void*, std::string> by_function;
    for (const guest::Binding& binding : guest::bindings()) {
        // emplace leaves an existing entry alone and returns it, so on a clash the message can
        // name the function that had the address first.
        const auto [other, is_first] = by_address.emplace(binding.address, binding.name);
        EXPECT_TRUE(is_first) << binding.name << " and " << other->second << " are bound to one address";
        EXPECT_TRUE(by_function.emplace(binding.function, binding.name).second)
            << binding.name << " is bound to two addresses";
    }
}

}  // namespace
