// The guest registers of each thread, as far as C++ code and original code pass them to each other.
//
// While C++ runs they hold the guest's state; while original code runs the processor has them. SSE and
// MMX registers always stay in the processor, since no C++ function changes them.
#pragma once

#include "guest/types.h"

extern constinit thread_local u32 g_eax, g_ecx, g_edx, g_ebx;  // eax, ecx and edx are free for every function
extern constinit thread_local u32 g_esi, g_edi, g_ebp;         // kept by every function, like ebx
extern constinit thread_local u32 g_esp;                       // C++ pushes below it and leaves it as it was
extern constinit thread_local u32 g_fs_base;                   // the guest's block of the thread

// Floating-point results travel on the processor's x87 stack. What C++ has pushed waits here until
// somebody takes it: a C++ caller at once, original code when it goes on.
extern constinit thread_local f64 g_fp_stack[8];
extern constinit thread_local u32 g_fp_top;  // numbers that wait in g_fp_stack

namespace guest {

f64 processor_pop();   // takes the top of the processor's own x87 stack
f32 processor_xmm0();  // the lowest number of register XMM0
void processor_set_xmm0(f32 value);

inline void x87_push(f64 value) {
    g_fp_stack[g_fp_top++ & 7] = value;
}

inline f64 x87_pop() {
    return g_fp_top ? g_fp_stack[--g_fp_top & 7] : processor_pop();
}

}  // namespace guest
