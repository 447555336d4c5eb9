// Device registers, as original code and C++ code reach them.
#include "guest/devices.h"

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <future>

#include "support/guest_test.h"

namespace {

constexpr u32 registers = 0xFED0'4000;

// One access as the device saw it, with the offset from `registers`. Reads are recorded with a
// value of 0.
struct Access {
    u32 offset, value, width;
    bool operator==(const Access&) const = default;
};
std::vector<Access> reads, writes;
// Returned whole for any width and offset; a narrower read sees its lowest bytes, so a byte at
// offset 12 is still 0x78 for 0x12345678.
u32 content;
// Runs in the middle of a read, before the device answers.
std::function<void()> on_read;

const guest::Device device{"test registers", registers, guest::page_size,
                           [](u32 offset, u32 width) {
                               reads.push_back({offset, 0, width});
                               if (on_read) {
                                   on_read();
                               }
                               return content;
                           },
                           [](u32 offset, u32 value, u32 width) {
                               writes.push_back({offset, value, width});
                           }};

class DevicesTest : public GuestTest {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        // Static, so that the device is connected once per process however many tests run.
        static const bool is_connected = [] {
            guest::connect_device(device);
            return true;
        }();
        ASSERT_TRUE(is_connected);
        // Only the records start afresh; `content` and `on_read` stay as the last test left them.
        reads.clear();
        writes.clear();
    }
};

TEST_F(DevicesTest, OriginalCodeReachesThem) {
    // mov edx,0FED04004h; mov eax,[edx]; mov [edx+4],ax; or byte [edx+8],1; mov dword [0FED05000h],5; ret
    put_code(0x1EC000, {0xBA, 4, 0x40, 0xD0, 0xFE, 0x8B, 2,    0x66, 0x89, 0x42, 4, 0x80, 0x4A,
                        8,    1, 0xC7, 5,    0,    0x50, 0xD0, 0xFE, 5,    0,    0, 0,    0xC3});
    content = 0x1234'5678;
    EXPECT_EQ(Original<u32()>{0x1EC000}(), 0x1234'5678u);
    // The byte-wide `or` counts as a read and a write: 0x78 comes in and 0x79 goes out.
    EXPECT_EQ(reads, (std::vector<Access>{{4, 0, 4}, {12, 0, 1}}));
    EXPECT_EQ(writes, (std::vector<Access>{{8, 0x5678, 2}, {12, 0x79, 1}}));
    EXPECT_EQ(*guest::host<u32>(0xFED0'5000), 5u) << "what belongs to no device is memory";
}

TEST_F(DevicesTest, MayWaitForOthersWhoRunOriginalCode) {
    put_code(0x1EC000, {0xA1, 0, 0x40, 0xD0, 0xFE, 0xC3});  // mov eax,[0FED04000h]; ret
    put_code(0x1EC100, {0xB8, 5, 0, 0, 0, 0xC3});           // mov eax,5; ret
    std::future<u32> others;
    bool are_done = false;
    on_read = [&] {
        others = std::async(std::launch::async, [] {
            // A call returns through the guest stack, so this thread needs a place there before
            // its first one.
            g_esp = 0x3F0'0000;
            u32 sum = 0;
            for (u32 i = 0; i < 10; ++i) {
                sum += Original<u32()>{0x1EC100}();
            }
            return sum;
        });
        // The time limit turns a deadlock into a failed check: if a device read held up other
        // threads that run original code, they could not finish while this read waits for them.
        are_done = others.wait_for(std::chrono::seconds(20)) == std::future_status::ready;
    };
    Original<u32()>{0x1EC000}();
    // The function refers to locals of this test and must not outlive it.
    on_read = nullptr;
    EXPECT_TRUE(are_done);
    EXPECT_EQ(others.get(), 50u);
}

TEST_F(DevicesTest, SeeUnalignedAccessesOfOriginalCodeWhole) {
    // mov edx,0FED04000h; mov eax,[edx+1]; mov [edx+7],eax; mov [edx+11],ax; movq mm0,[edx+24]; movq [edx+28],mm0; emms
    // mov ecx,[edx]; mov [edx+8],al; ret
    put_code(0x1EC000, {0xBA, 0,    0x40, 0xD0, 0xFE, 0x8B, 0x42, 1,    0x89, 0x42, 7,    0x66, 0x89, 0x42, 11,  0x0F,
                        0x6F, 0x42, 24,   0x0F, 0x7F, 0x42, 28,   0x0F, 0x77, 0x8B, 0x0A, 0x88, 0x42, 8,    0xC3});
    content = 0x1234'5678;
    EXPECT_EQ(Original<u32()>{0x1EC000}(), content);
    // Four bytes at offset 1 arrive as one access, while the 8 bytes of movq are split into two of
    // 4.
    EXPECT_EQ(reads, (std::vector<Access>{{1, 0, 4}, {24, 0, 4}, {28, 0, 4}, {0, 0, 4}}));
    // The write at 7 crosses into the next word and is still one access. The last entry is the low
    // byte of EAX, which must have survived the accesses in between.
    EXPECT_EQ(writes, (std::vector<Access>{
                          {7, content, 4}, {11, 0x5678, 2}, {28, content, 4}, {32, content, 4}, {8, 0x78, 1}}));
}

TEST_F(DevicesTest, CppCodeReachesThem) {
    const Ptr<volatile u32> words{registers};
    const Ptr<volatile u8> bytes{registers};
    content = 0xFFFF'FFF0;
    EXPECT_EQ(words[1], 0xFFFF'FFF0u);
    words[2] = 7;
    bytes[3] = 8;
    // One read and one write: 0xFFFFFFF0 + 0x20 wraps round to 0x10.
    words[4] = words[4] + 0x20;
    EXPECT_TRUE(bytes[5] == 0xF0);
    EXPECT_EQ(reads, (std::vector<Access>{{4, 0, 4}, {16, 0, 4}, {5, 0, 1}}));
    EXPECT_EQ(writes, (std::vector<Access>{{8, 7, 4}, {3, 8, 1}, {16, 0x10, 4}}));

    reads.clear();
    writes.clear();
    const Ptr<volatile u32> odd{registers + 3};
    *odd = *odd | 1;
    *Ptr<volatile u16>{registers + 9} = 0x1234;
    EXPECT_EQ(reads, (std::vector<Access>{{3, 0, 4}}));
    // 0xFFFFFFF0 with its lowest bit set, written where it was read.
    EXPECT_EQ(writes, (std::vector<Access>{{3, 0xFFFF'FFF1, 4}, {9, 0x1234, 2}}))
        << "what is not aligned is seen whole";

    // flags and a stack operand
    u64 pushed = 0;
    bool carry = false;
    // `push` reads 8 bytes straight from the registers, so both halves of the result are
    // `content`. The add then gives 0xFFFFFFF0 + 0x10 = 2^32, which leaves 0 and sets the carry
    // flag; setc has to see it after the access was served.
    asm volatile("push %2; pop %0; addl $0x10, %2; setc %1"
                 : "=&r"(pushed), "=&q"(carry)
                 : "m"(words[6])
                 : "cc", "memory");
    EXPECT_EQ(pushed, 0xFFFF'FFF0'FFFF'FFF0u);
    EXPECT_TRUE(carry);
}

/// An instruction with the operand %0 in memory and a number in ECX, which are left in the record.
struct Form {
    // Names the instruction when a check fails.
    const char* text;
    void (*run)(volatile u32* memory, Form& form);
    // Goes into RCX before the instruction and holds what RCX is after it.
    u64 number = 0;
    // AH from lahf, with sign, zero, adjust, parity and carry, and AL from seto, because lahf
    // leaves out the overflow flag.
    u32 flags = 0;
};

// The lambda captures nothing, so it converts to the plain function pointer in Form. `flags`
// starts at 0 because lahf and seto fill only AH and AL, and the rest of RAX must compare equal.
#define FORM(text)                                                                                        \
    Form {                                                                                                \
        text, [](volatile u32* memory, Form& form) {                                                      \
            u64 flags = 0;                                                                                \
            asm volatile(text "; lahf; seto %%al" : "+m"(*memory), "+c"(form.number), "+a"(flags)::"cc"); \
            form.flags = static_cast<u32>(flags);                                                         \
        }                                                                                                 \
    }

TEST_F(DevicesTest, ServeEveryInstructionAsMemoryDoes) {
    const Form forms[] = {
        FORM("movb %%cl, %0"),       FORM("movb %%ch, %0"),       FORM("movw %%cx, %0"),
        FORM("movl %%ecx, %0"),      FORM("movb $0x81, %0"),      FORM("movl $0x81, %0"),
        FORM("movb %0, %%ch"),       FORM("movb %0, %%cl"),       FORM("movw %0, %%cx"),
        FORM("movl %0, %%ecx"),      FORM("movzbl %0, %%ecx"),    FORM("movzwl %0, %%ecx"),
        FORM("movsbl %0, %%ecx"),    FORM("testb %%ch, %0"),      FORM("testl %%ecx, %0"),
        FORM("testb $0x80, %0"),     FORM("cmpb %%cl, %0"),       FORM("cmpl %%ecx, %0"),
        FORM("cmpl %0, %%ecx"),      FORM("cmpw $0x7FFF, %0"),    FORM("orb %%cl, %0"),
        FORM("orl %%ecx, %0"),       FORM("andb %%ch, %0"),       FORM("andl %%ecx, %0"),
        FORM("addl %%ecx, %0"),      FORM("stc; adcl %%ecx, %0"), FORM("subl %0, %%ecx"),
        FORM("stc; sbbl %0, %%ecx"), FORM("xorl $-1, %0"),        FORM("incl %0"),
        FORM("xchgl %%ecx, %0"),     FORM("btsl $3, %0"),
    };
    // Chosen around the sign bits: 0x80 is negative as a byte, and 0x7FFFFFFF overflows when
    // incremented.
    for (const u32 value : {0u, 1u, 0x80u, 0x7FFF'FFFFu, 0x8000'0180u}) {
        // The last number has its upper half set and differs in CL (0x80) and CH (0x81). It shows
        // whether a 32-bit load clears the upper half of RCX, and whether a byte load leaves the
        // other bytes alone.
        for (const u64 number : {0ull, 2ull, 0x1122'3344'8000'8180ull}) {
            // A copy, so that `forms` stays unchanged for the next round.
            for (Form there : forms) {
                Form here = there;
                here.number = there.number = number;
                // Plain memory and the device start with the same value, so the processor's own
                // result in `memory` is the measure for the device.
                u32 memory = content = value;
                writes.clear();
                here.run(&memory, here);
                there.run(guest::host<u32>(registers), there);
                EXPECT_EQ(there.number, here.number) << there.text;
                EXPECT_EQ(there.flags, here.flags) << there.text;
                for (const Access& write : writes) {
                    // Width 1 gives 0xFF and width 2 gives 0xFFFF. Width 4 is treated apart
                    // because shifting 32 bits by 32 is undefined.
                    const u32 used = write.width == 4 ? ~0u : (1u << 8 * write.width) - 1;
                    // What reached the device must be what the instruction left in plain memory.
                    // Forms that only read give this loop nothing to check.
                    EXPECT_EQ(write.value, memory & used) << there.text;
                }
            }
        }
    }
}

}  // namespace
