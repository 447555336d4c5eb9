// Switches between the registers and stacks of C++ and original code.
//
// While original code runs, the guest's registers are the processor's, and rsp points to the guest's stack. Of the
// registers that 32-bit code does not know, the translator uses these:
//   r8   the stack of C++                 r10, r11  free within an instruction
//   r12  where the guest's memory begins  r13       the guest's thread block, where FS begins
//   r14  the table of translations        r15       where the first translation begins
#include "guest/crossing.h"

constinit thread_local u32 g_eax = 0, g_ecx = 0, g_edx = 0, g_ebx = 0;
constinit thread_local u32 g_esi = 0, g_edi = 0, g_ebp = 0;
constinit thread_local u32 g_esp = 0;
constinit thread_local u32 g_fs_base = 0;

extern "C" {
alignas(16) constinit thread_local f32 guest_vectors[8][4] = {};
constinit thread_local const guest::Request* guest_request = nullptr;
alignas(16) constinit thread_local u8 guest_operand[16] = {};
constinit thread_local u64 guest_asking_stack = 0;  // of the code that makes a request
constinit thread_local const u8* guest_resume = nullptr;

static __attribute__((used)) void guest_serve(guest::WaitingRegisters& registers) {
    const guest::Request& request = *guest_request;
    request.serve(request, registers);
    guest_resume = request.resume;
}
}

asm(R"(
.intel_syntax noprefix
.text

.globl guest_enter
guest_enter:
    .irp saved, rbx, rbp, r12, r13, r14, r15
    push \saved
    .endr
    mov r8, rsp
    mov r11, rdi
    mov r12, rsi
    mov r14, rdx
    mov r15, rcx
    mov r13d, fs:g_fs_base@tpoff
    .irp number, 0, 1, 2, 3, 4, 5, 6, 7
    movaps xmm\number, fs:guest_vectors@tpoff + 16 * \number
    .endr
    mov r10d, fs:g_esp@tpoff
    lea rsp, [r10 + r12]
    .irp register, eax, ecx, edx, ebx, ebp, esi, edi
    mov \register, fs:g_\register@tpoff
    .endr
    jmp r11

.globl guest_leave
guest_leave:
    .irp register, eax, ecx, edx, ebx, esp, ebp, esi, edi
    mov fs:g_\register@tpoff, \register
    .endr
    mov rsp, r8
    .irp number, 0, 1, 2, 3, 4, 5, 6, 7
    movaps fs:guest_vectors@tpoff + 16 * \number, xmm\number
    .endr
    mov eax, r10d
    cld
    .irp saved, r15, r14, r13, r12, rbp, rbx
    pop \saved
    .endr
    ret

.globl guest_ask_from_original
guest_ask_from_original:
    mov fs:guest_asking_stack@tpoff, rsp
    mov rsp, r8
    jmp ask

.globl guest_ask_from_cpp
guest_ask_from_cpp:
    mov fs:guest_asking_stack@tpoff, rsp
    lea rsp, [rsp - 128]  # functions may use so much below their stack pointer
ask:
    pushfq
    .irp register, r15, r14, r13, r12, r11, r10, r9, r8, rdi, rsi, rbp
    push \register
    .endr
    push qword ptr fs:guest_asking_stack@tpoff
    .irp register, rbx, rdx, rcx, rax
    push \register
    .endr
    mov rdi, rsp
    mov rbp, rsp
    sub rsp, 528
    and rsp, -16
    fxsave64 [rsp]
    fninit
    mov dword ptr [rsp + 512], 0x1F80
    ldmxcsr [rsp + 512]
    cld
    call guest_serve
    fxrstor64 [rsp]
    mov rsp, rbp
    .irp register, rax, rcx, rdx, rbx
    pop \register
    .endr
    pop qword ptr fs:guest_asking_stack@tpoff
    .irp register, rbp, rsi, rdi, r8, r9, r10, r11, r12, r13, r14, r15
    pop \register
    .endr
    popfq
    mov rsp, fs:guest_asking_stack@tpoff
    jmp qword ptr fs:guest_resume@tpoff
.type guest_ask_from_original, @function
.size guest_ask_from_original, . - guest_ask_from_original  # tells valgrind how far the name reaches

.section .rodata
.globl guest_request_place, guest_operand_place
guest_request_place: .long guest_request@tpoff
guest_operand_place: .long guest_operand@tpoff
.text

.att_syntax prefix
)");
