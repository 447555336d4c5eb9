// What original instructions do, beside what the same instructions of C++ do on the same processor.
#include "guest/translator.h"

#include <gtest/gtest.h>
#include <sys/mman.h>

#include <array>
#include <cstring>
#include <random>
#include <string>
#include <vector>

#include "guest/devices.h"
#include "support/guest_test.h"

// The assembler defines some of what is declared here, so it cannot be in a nameless namespace.
namespace translator_test {

// Both worlds see this memory at the same address. Instructions find an address in it in ebx.
constexpr u32 memory = 0x380'0000, memory_size = 0x1000, middle = memory + 0x800;

// The assembly of run_native reads and writes these fields by offset, from eax at 0 to flags at
// 48, so their order and 64-bit width must not change on one side alone. The values are 32 bits
// wide with zeros above. Comparing whole fields therefore also shows whether native code left
// anything in the upper halves.
struct Registers {
    u64 eax, ecx, edx, ebx, esi, edi, flags;
    bool operator==(const Registers&) const = default;
};

// One table entry, laid out as the five .quad values of the assemble macro: the text, the start
// and end of the 32-bit code, the native code and the expected eax. Entries made by same have a
// result of 0 that is not looked at, and entries made by other have a bare ret as their native
// code.
struct Instructions {
    const char* text;
    const u8 *original, *original_end;
    void (*native)();
    u64 result;
};

extern "C" {
// The labels stand before the first and after the last entry of their sections, so each pair
// bounds an array. A new entry belongs between them in the assembly text, or the loops will not
// reach it.
extern const Instructions same_begin[], same_end[], other_begin[], other_end[];
// Loads the registers and flags, calls the code and stores what it left. The two pointers move to
// r8 and r9, because rdi and rsi are loaded for the code, and 32-bit instructions cannot name r8
// and r9. rbx is saved, since the C++ caller expects it to be kept.
void run_native(void (*code)(), Registers& registers);
}

// Instructions are assembled twice, for original code with a way in and out for the flags.
asm(R"(
.intel_syntax noprefix

.macro assemble table, result, text
.pushsection .rodata.original, "a"
.code32
1:  push dword ptr [0x3800000]
    popfd
    \text
    pushfd
    pop dword ptr [0x3800000]
    ret
2:
.code64
.popsection
.pushsection .rodata.text, "a"
3:  .asciz "\text"
.popsection
.pushsection .data.rel.ro.\table, "aw"
    .quad 3b, 1b, 2b, 4f, \result
.popsection
.endm

.macro same text
    assemble same, 0, "\text"
.pushsection .text
4:  \text
    ret
.popsection
.endm

.macro other result, text
    assemble other, \result, "\text"
.pushsection .text
4:  ret
.popsection
.endm

.pushsection .data.rel.ro.same, "aw"
same_begin:
.popsection
.pushsection .data.rel.ro.other, "aw"
other_begin:
.popsection

same "add eax, ecx"
same "adc dword ptr [ebx], edx"
same "sbb cl, byte ptr [ebx + 3]"
same "cmp word ptr [ebx + 2], 0x7FFF"
same "lock xadd dword ptr [ebx - 4], eax"
same "lock cmpxchg dword ptr [ebx + 256], ecx"
same "lock cmpxchg8b qword ptr [ebx]"
same "and ecx, 31; xor dword ptr [ebx + ecx * 8 - 128], edx"
same "mov ah, byte ptr [ebx]; mov byte ptr [ebx + 1], dh"
same "mov eax, dword ptr [0x3800804]; mov dword ptr [0x3800808], ecx"
same "mov word ptr [ebx], 0x1234; movzx edx, word ptr [ebx + 1]; movsx ecx, byte ptr [ebx + 3]"
same "lea eax, [ebx + ecx * 4 + 12]"
same "inc eax; dec cx; inc dword ptr [ebx]; neg dl; not ecx"
same "mul ecx"
same "imul edx, dword ptr [ebx], -77"
same "xor edx, edx; or cl, 1; div ecx"
same "cdq; mov ecx, -7; idiv ecx"
same "rcl dword ptr [ebx], 3; shrd eax, edx, cl; sar cx, 2; rol dl, cl"
same "and ecx, 255; btc dword ptr [ebx], ecx; bsf eax, edx; bswap edx"
same "cmovl eax, dword ptr [ebx]; setnp dl; setc byte ptr [ebx + 9]"
same "lahf; cmc; xlatb"
same "xchg eax, dword ptr [ebx]; cwde; xchg ecx, eax"
same "mov esi, ebx; lea edi, [ebx + 100]; mov ecx, 9; cld; rep movsd"
same "mov esi, ebx; lea edi, [ebx + 2]; mov ecx, 9; std; rep movsw; cld"
same "mov edi, ebx; mov ecx, 40; cld; repne scasb"
same "mov esi, ebx; mov edi, ebx; mov ecx, 5; cld; repe cmpsd; lodsb; stosw"
same "fninit; fild dword ptr [ebx]; fld1; fadd st(1), st; fdivrp st(1), st; fstp qword ptr [ebx + 8]"
same "fninit; mov word ptr [ebx], 0x27F; fldcw word ptr [ebx]; fldpi; fmul st, st; fstp tbyte ptr [ebx + 8]; fninit"
same "fninit; mov word ptr [ebx], 0xC7F; fldcw word ptr [ebx]; fldl2e; fistp dword ptr [ebx + 4]; fninit"
same "fninit; fild qword ptr [ebx]; fldz; fcomip st, st(1); fcmovbe st, st(0); fstp dword ptr [ebx]; fnstsw ax"
same "fninit; fild word ptr [ebx]; fsincos; fpatan; fst qword ptr [ebx]; fxam; fnstsw ax; fninit"
same "movq mm0, qword ptr [ebx]; paddsw mm0, qword ptr [ebx + 8]; pshufw mm1, mm0, 0x1B; movq qword ptr [ebx], mm1; emms"
same "movd mm2, eax; punpcklbw mm2, mm2; psrlw mm2, 4; mov edi, ebx; maskmovq mm2, mm2; pmovmskb eax, mm2; emms"
same "cvtsi2ss xmm0, eax; sqrtss xmm0, xmm0; movss dword ptr [ebx], xmm0; cvttss2si ecx, xmm0"
same "movups xmm1, xmmword ptr [ebx + 4]; mulps xmm1, xmmword ptr [ebx + 16]; shufps xmm1, xmm1, 0x4E; movaps xmmword ptr [ebx], xmm1"
same "rcpps xmm3, xmmword ptr [ebx]; rsqrtss xmm3, xmm3; cmpltps xmm3, xmmword ptr [ebx]; movmskps eax, xmm3"
same "mov dword ptr [ebx], 0xFFC0; ldmxcsr dword ptr [ebx]; divss xmm4, xmm4; stmxcsr dword ptr [ebx + 4]; mov dword ptr [ebx], 0x1F80; ldmxcsr dword ptr [ebx]"

# What 64-bit code has not, with what it leaves in eax
other 0x114, "mov eax, 0x79; add al, 0x35; daa; setc ah"
other 0x188, "mov eax, 0x35; sub al, 0x47; das; setc ah"
other 0x105, "mov eax, 0x0F; add al, 0; aaa"
other 0xFF09, "mov eax, 0x0F; sub al, 0; aas"
other 0x0703, "mov eax, 73; aam"
other 73, "mov eax, 0x0703; aad"
other 0x12345677, "mov eax, 0x12345678; dec eax"
other 0x1235FFFF, "mov eax, 0x12350000; dec ax"
other 33, "mov eax, 11; mov ecx, 22; pushad; mov ecx, 5; add dword ptr [esp + 28], 22; popad"
other 5, "mov edx, esp; pushad; mov eax, dword ptr [esp + 12]; sub eax, edx; mov dword ptr [esp + 28], eax; popad; add eax, 5"
other 0x12345678, "push 0x12345678; pop ax; pop cx; push ax; push cx; pop eax; rol eax, 16"
other -2, "pushw -2; pop ax; cwde"
other 7, "mov eax, 3; int 0x2D; int3; add eax, 2; int 0x2D; add eax, 2"
other 12, "mov edx, esp; push esp; pop eax; sub edx, eax; lea eax, [edx + 12]"
other 24, "push ebp; mov edx, esp; enter 16, 1; mov eax, edx; sub eax, esp; leave; pop ebp"
other 0x55, "push 0x55; mov eax, esp; xchg eax, esp; pop eax"
other 7, "push 7; push 0x3800810; pop edx; pop dword ptr [edx]; push dword ptr [edx]; pop eax"
other 15, "xor eax, eax; mov ecx, 5; 9: add eax, ecx; loop 9b"
other 3, "mov eax, 3; xor ecx, ecx; jecxz 9f; inc eax; 9:"
other 5, "mov edx, esp; push 5; stc; jc 9f; push 6; 9: pop eax; mov esp, edx"
other 6, "mov edx, esp; mov ecx, 3; 9: push ecx; loop 9b; pop eax; pop ecx; add eax, ecx; pop ecx; add eax, ecx; mov esp, edx"
other 9, "push 4; call 8f; jmp 9f; 8: mov eax, dword ptr [esp + 4]; add eax, 5; ret 4; 9:"
other 6, "clc; call 8f; jmp 9f; 8: mov eax, 7; dec eax; adc eax, 0; ret; 9:"
other 0x100, "mov eax, 0x101; clc; call 8f; setc al; jmp 9f; 8: mov ecx, eax; ret; 9:"
other 0x100, "mov al, 0x7F; add al, 1; mov eax, 0; seto ah"
other 0x83, "mov eax, 0; sub eax, 1; pushfd; pop eax; and eax, 0x8C3"
other 0x8D5, "push 0x8D5; popfd; pushfd; pop eax; and eax, 0x8D5"
other 0x10, "mov eax, fs; and eax, 0xFFFF"
other 0x68A, "mov eax, 1; push ebx; cpuid; pop ebx"

.pushsection .data.rel.ro.same, "aw"
same_end:
.popsection
.pushsection .data.rel.ro.other, "aw"
other_end:
.popsection

.text
run_native:
    push rbx
    push rsi
    mov r8, rdi
    mov r9, rsi
    mov rax, [r9]
    mov rcx, [r9 + 8]
    mov rdx, [r9 + 16]
    mov rbx, [r9 + 24]
    mov rsi, [r9 + 32]
    mov rdi, [r9 + 40]
    push [r9 + 48]
    popfq
    call r8
    pushfq
    pop [r9 + 48]
    mov [r9], rax
    mov [r9 + 8], rcx
    mov [r9 + 16], rdx
    mov [r9 + 24], rbx
    mov [r9 + 32], rsi
    mov [r9 + 40], rdi
    pop rsi
    pop rbx
    ret
.att_syntax prefix
)");

// Runs the 32-bit form of an entry with the given registers and writes the outcome back into them.
// The flags travel through the first word of the test memory: the assembled code pops them from
// there at its start and stores them there before its ret.
static void run_original(const Instructions& instructions, Registers& registers) {
    constexpr u32 code = 0x1EC000;
    std::copy(instructions.original, instructions.original_end, guest::host(code));
    // Each entry overwrites the code of the one before at the same address, and this call
    // announces the change before the code runs.
    guest::code_loaded();
    // The two lists are matched by index, so the order of one must follow the other. The last
    // place is the word that holds the flags.
    u32* const places[] = {&g_eax, &g_ecx, &g_edx, &g_ebx, &g_esi, &g_edi, guest::host<u32>(memory)};
    u64* const values[] = {&registers.eax, &registers.ecx, &registers.edx,  &registers.ebx,
                           &registers.esi, &registers.edi, &registers.flags};
    for (std::size_t i = 0; i < std::size(places); ++i) {
        *places[i] = static_cast<u32>(*values[i]);
    }
    Original<void()>{code}();
    // The 32-bit values are widened with zeros, which is the form the native side is compared in.
    for (std::size_t i = 0; i < std::size(places); ++i) {
        *values[i] = *places[i];
    }
}

class TranslatorTest : public GuestTest {};

TEST_F(TranslatorTest, InstructionsDoWhatTheProcessorDoes) {
    // Native code uses the same numbers as addresses, both through ebx and directly as in
    // [0x3800804], so real memory is needed at that very place in this process.
    // MAP_FIXED_NOREPLACE makes the call fail instead of replacing something that is already
    // mapped there.
    u8* const native_memory =
        static_cast<u8*>(mmap(reinterpret_cast<void*>(memory), memory_size, PROT_READ | PROT_WRITE,
                              MAP_PRIVATE | MAP_ANONYMOUS | MAP_FIXED_NOREPLACE, -1, 0));
    // Catches a failed mapping, and also an older kernel that does not know the flag and treats
    // the address as a mere hint.
    ASSERT_EQ(native_memory, reinterpret_cast<void*>(memory));
    // 0x202 is the interrupt flag and the bit that is always set. 0x880 is sign, 0x80, and
    // overflow, 0x800.
    constexpr u32 flags = 0x202, carry = 1, sign_and_overflow = 0x880;
    for (const Instructions& instructions : std::span(same_begin, same_end)) {
        // The seeds are edge cases for integers: zero, one, the largest and the smallest signed
        // number, and all bits set. 0x3F80'1234 is a float slightly above 1.
        for (const u32 seed : {0u, 1u, 0x7FFF'FFFFu, 0x8000'0000u, 0x3F80'1234u, 0xFFFF'FFFFu}) {
            u32 number = seed;
            // Fills the memory with a sequence that depends on the seed alone. Seed 0 gives
            // nothing but zeros, and seed 1 gives 1, then 1,664,526, and so on.
            for (u32 i = 0; i < memory_size; i += 4, number = number * 1'664'525 + seed) {
                std::memcpy(native_memory + i, &number, 4);
            }
            std::memcpy(guest::host(memory), native_memory, memory_size);
            // ebx points to the middle of the memory, so that offsets to both sides, such as -4
            // and +256, stay inside. Odd seeds start with carry set and even ones with sign and
            // overflow, so instructions that read flags meet both kinds.
            Registers native{seed, seed ^ 0x55, ~seed, middle, 0, 0, flags | (seed & 1 ? carry : sign_and_overflow)};
            // Copied before the native run, which overwrites its registers with the results.
            Registers original = native;
            run_native(instructions.native, native);
            run_original(instructions, original);
            EXPECT_EQ(original, native) << instructions.text << "\nwith " << seed;
            // The first word is left out because only the guest side keeps its flags there. The
            // flags themselves are compared as part of the registers.
            EXPECT_EQ(std::memcmp(guest::host(memory + 4), native_memory + 4, memory_size - 4), 0)
                << instructions.text << "\nwith " << seed;
        }
    }
    // Left in place, the mapping would make a repeated run of this test fail at the assertion
    // above.
    munmap(native_memory, memory_size);
}

// A 64-bit processor mode cannot run these forms, so there is no native result to compare with.
// Each entry gives the value it must leave in eax instead.
TEST_F(TranslatorTest, InstructionsWithoutA64BitFormWork) {
    for (const Instructions& instructions : std::span(other_begin, other_end)) {
        Registers registers{0, 0, 0, middle, 0, 0, 0x202};
        run_original(instructions, registers);
        // The table holds 64-bit values, so -2 has to be cut to 0xFFFF'FFFE before it can equal a
        // 32-bit register.
        EXPECT_EQ(registers.eax, static_cast<u32>(instructions.result)) << instructions.text;
        // Catches entries that fail to restore ebx, for example through popad or around cpuid,
        // which overwrites it.
        EXPECT_EQ(registers.ebx, middle) << instructions.text;
    }
}

/// Instructions that move the stack pointer, name it or reach the stack.
std::vector<u8> random_stack_instruction(std::mt19937& random) {
    // Some forms are several instructions that must stay together. The value for popfd is masked
    // with 8D5h, so only the arithmetic flags change; the index in eax is cut to 0 to 3; ecx and
    // esp are exchanged twice so that esp returns. The form with the call clears the word below
    // esp afterwards, because the return address left there differs between the two versions of
    // the code.
    static const std::vector<u8> forms[] = {
        {0x50},
        {0x51},
        {0x53},
        {0x54},
        {0x56},
        {0x57},  // push eax, ecx, ebx, esp, esi, edi
        {0x58},
        {0x59},
        {0x5A},
        {0x5E},
        {0x5F},  // pop eax, ecx, edx, esi, edi
        {0x66, 0x50},
        {0x66, 0x59},
        {0x6A, 0xF7},  // push ax; pop cx; push -9
        {0x68, 1, 2, 3, 4},
        {0x60},
        {0x61},
        {0x9C},                                      // push 4030201h; pushad; popad; pushfd
        {0x58, 0x25, 0xD5, 0x08, 0, 0, 0x50, 0x9D},  // pop eax; and eax,8D5h; push eax; popfd
        {0x83, 0xEC, 12},
        {0x83, 0xC4, 8},
        {0x83, 0xEC, 0x80},  // sub esp,12; add esp,8; sub esp,-128
        {0x81, 0xEC, 0, 5, 0, 0},
        {0x81, 0xC4, 0, 5, 0, 0},  // sub esp,500h; add esp,500h
        {0x89, 0xE0},
        {0x8B, 0xF4},
        {0x89, 0xE4},
        {0x39, 0xE1},  // mov eax,esp; mov esi,esp; mov esp,esp; cmp ecx,esp
        {0x8D, 0x64, 0x24, 0xFC},
        {0x8D, 0x44, 0x24, 20},  // lea esp,[esp-4]; lea eax,[esp+20]
        {0x8B, 0x44, 0x24, 8},
        {0x89, 0x4C, 0x24, 4},  // mov eax,[esp+8]; mov [esp+4],ecx
        {0x01, 0x14, 0x24},
        {0x66, 0x83, 0x44, 0x24, 6, 7},  // add [esp],edx; add word [esp+6],7
        {0xFF, 0x74, 0x24, 4},
        {0x8F, 0x44, 0x24, 4},  // push dword [esp+4]; pop dword [esp+4]
        {0x83, 0xE4, 0xF0},
        {0x44, 0x4C},
        {0x87, 0xE1, 0x87, 0xE1},  // and esp,-16; inc esp, dec esp; xchg ecx,esp twice
        {0x8B, 0xEC, 0x50, 0x8B, 0xE5},
        {0x8B, 0xEC, 0x51, 0x52, 0xC9},  // mov ebp,esp; push eax; mov esp,ebp; and leave
        {0xC8, 8, 0, 1},
        {0x54, 0x5C},  // enter 8,1; push esp, pop esp
        {0x13, 0xC1},
        {0x0F, 0x42, 0xD1},
        {0x33, 0xF6},
        {0x40},                                // adc eax,ecx; cmovc edx,ecx; xor esi,esi; inc eax
        {0x83, 0xE0, 3, 0x8B, 0x54, 0x84, 4},  // and eax,3; mov edx,[esp+eax*4+4]
        {0x0F, 0xA2},
        {0x72, 1, 0x50},
        {0x27},                                // cpuid; jc over push eax; daa
        {0xB9, 3, 0, 0, 0, 0x51, 0xE2, 0xFD},  // mov ecx,3; again: push ecx; loop again
        // jc over the call of a function that returns at once; mov dword [esp-4],0
        {0xB8, 0xFF, 0xBF, 0x1E, 0, 0x72, 2, 0xFF, 0xD0, 0xC7, 0x44, 0x24, 0xFC, 0, 0, 0, 0},
        {0x8B, 0x0D, 0, 0, 0xDC, 0xFE, 0x2B, 0xCC},  // mov ecx,[0FEDC0000h], which tells esp; sub ecx,esp
    };
    // mt19937 gives the same numbers with every standard library, and the plain remainder keeps
    // the choice the same too, which a library distribution would not promise.
    return forms[random() % std::size(forms)];
}

// Runs each random program twice, once as it is and once with an empty jump after each
// instruction. Such a jump changes neither registers nor flags, so both runs must leave the same
// registers, flags and stack. A difference points to a mistake in how stack pointer changes are
// carried from one instruction to the next.
TEST_F(TranslatorTest, TheStackIsTheSameWithAndWithoutJumps) {
    // Reading this page returns g_esp at that moment. The random form that reads it subtracts esp
    // at once, so the stack pointer must be up to date in the middle of straight code as well. The
    // object is static and so outlives the test.
    static const guest::Device stack_pointer{"the stack pointer", 0xFEDC'0000, guest::page_size,
                                             [](u32, u32) { return g_esp; }, [](u32, u32, u32) {}};
    guest::connect_device(stack_pointer);
    // The byte just before the code becomes a lone ret at 1EBFFFh, which is the function that one
    // of the random forms calls.
    constexpr u32 code = 0x1EC000, stack_size = 0x10000;
    *guest::host(code - 1) = 0xC3;
    const u32 top = g_esp & ~15u, stack = top - stack_size;
    // The fixed seed makes each run of the test build the same 500 programs, so a failure can be
    // repeated.
    std::mt19937 random(1);
    for (u32 round = 0; round < 500; ++round) {
        // mov [3800000h],esp; mov esp,ebp; ... pushfd; mov [3800004h],esp; mov esp,[3800000h]; ret
        std::vector<u8> straight{0x89, 0x25, 0, 0, 0x80, 3, 0x89, 0xEC}, jumping = straight;
        // Collects the bytes in decimal, with a bar after each form, so that a failure shows the
        // program that caused it.
        std::string text;
        for (u32 i = 0; i < 12; ++i) {
            const std::vector<u8> instruction = random_stack_instruction(random);
            for (const u8 byte : instruction) {
                text += testing::PrintToString(u32{byte}) + " ";
            }
            text += "| ";
            straight.insert(straight.end(), instruction.begin(), instruction.end());
            jumping.insert(jumping.end(), instruction.begin(), instruction.end());
            jumping.insert(jumping.end(), {0xEB, 0});  // a jump to what follows
        }
        std::array<std::vector<u8>, 2> results;
        for (u32 i = 0; i < 2; ++i) {
            std::vector<u8>& bytes = i ? jumping : straight;
            // The program may leave esp almost anywhere, so the ending pushes the flags, notes esp
            // at 3800004h and loads the esp saved at the start. Without that the ret would not
            // find its return address.
            bytes.insert(bytes.end(), {0x9C, 0x89, 0x25, 4, 0, 0x80, 3, 0x8B, 0x25, 0, 0, 0x80, 3, 0xC3});
            std::ranges::copy(bytes, guest::host(code));
            guest::code_loaded();
            // Both runs need the same stack to begin with, or what the first one wrote would show
            // up in the second. The multiplier is odd, so each word gets a different value and a
            // read from the wrong place is noticed.
            for (u32 place = stack; place < top; place += 4) {
                *guest::host<u32>(place) = place * 2'654'435'761;
            }
            g_eax = 1, g_ecx = 0x8000'0002, g_edx = 3, g_esi = 4, g_edi = 5, g_ebx = 6;
            // The program takes its esp from here, in the middle of the 64 KB. The largest single
            // step is 500h, and twelve of them make 3C00h, well within the 8000h on either side.
            g_ebp = top - stack_size / 2;
            // The call itself uses the low end of the area, away from the stack that the random
            // program works on.
            g_esp = stack + 0x100;
            Original<void()>{code}();
            g_esp = top;
            // The word at memory + 4 is the esp that the program ended with. The flags need no
            // entry here, since pushfd left them on the stack that is compared below.
            for (const u32 number : {g_eax, g_ecx, g_edx, g_esi, g_edi, g_ebx, g_ebp, *guest::host<u32>(memory + 4)}) {
                results[i].insert(results[i].end(), {static_cast<u8>(number), static_cast<u8>(number >> 8),
                                                     static_cast<u8>(number >> 16), static_cast<u8>(number >> 24)});
            }
            // Starts above stack + 0x100, where the call put its own return address, so only what
            // the program did to its stack is compared.
            results[i].insert(results[i].end(), guest::host(stack + 0x200), guest::host(top));
        }
        // Stops at the first differing program instead of reporting every later round as well.
        ASSERT_EQ(results[0], results[1]) << text;
    }
}

TEST_F(TranslatorTest, CodeThatTheTitleWritesRunsAsItStands) {
    constexpr u32 caller = 0x1EC000, written = 0x1EC100;
    // The displacement FBh is 100h less the 5 bytes of the call, so it leads to the written code.
    put_code(caller, {0xE8, 0xFB, 0, 0, 0, 0x40, 0xC3});  // call written; inc eax; ret
    // The third round brings back the bytes of the first, so neither the newest nor the oldest
    // code may be reused without a look at what is in memory.
    for (const u8 number : {5, 6, 5}) {
        const u8 code[] = {0xB8, number, 0, 0, 0, 0xC3};  // mov eax,number; ret
        // Written with a plain copy and without code_loaded, unlike in run_original, because a
        // title that changes its own code gives no such notice.
        std::copy(std::begin(code), std::end(code), guest::host(written));
        EXPECT_EQ(Original<u32()>{caller}(), number + 1u);
    }
}

}  // namespace translator_test
