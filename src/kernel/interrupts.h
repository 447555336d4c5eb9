// Interrupt levels (IRQL) and the title's interrupt routines.
//
// On the console a thread that raises its level keeps all other threads and routines out. Here a raised level is
// a lock: of all threads at dispatch level or above, one runs.
#pragma once

#include "guest/types.h"

namespace kernel {

enum Irql : u8 { PASSIVE_LEVEL = 0, APC_LEVEL = 1, DISPATCH_LEVEL = 2, SYNCH_LEVEL = 28, HIGH_LEVEL = 31 };

enum class InterruptLine : u8 { usb = 1, graphics = 3, sound = 5 };

/// Runs the routine that the title connected to a device. Returns whether the device's interrupt was its own.
bool run_interrupt(InterruptLine line);

enum class InterruptResult : u8 { unheard, declined, claimed };

/// The same for the thread of a device, which has no guest stack: it borrows one. When the interrupt is overdue, the
/// routine runs beside threads that have kept it out for too long.
InterruptResult interrupt_title(InterruptLine line, bool is_overdue);

/// The title's record of the interrupt with this number, 0 to 31; 0 when there is none. Its first word is the
/// routine, the second the routine's context.
u32 connected_interrupt(u32 line);

/// Sets the calling thread's level for the length of an interrupt routine; returns the previous one.
u8 irql_enter_interrupt(u8 level);
void irql_leave_interrupt(u8 previous);

u32 irql_raised_count();  // threads that hold a raised level
bool irql_blocks_interrupts();
void irql_log_holders();

}  // namespace kernel
