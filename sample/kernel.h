// The console kernel, as far as the sample uses it. kernel_imports.S lists the functions.
//
// Each name is a place in the import list that holds the function's address; a call looks like any other.
#pragma once

#include "types.h"

#define STDCALL __attribute__((stdcall))    // the function removes its arguments from the stack
#define FASTCALL __attribute__((fastcall))  // the same, with the first two in registers

typedef s32 Status;  // below 0: a failure
typedef u32 Handle;

// Texts travel with their lengths.
typedef struct {
    u16 length, capacity;
    const char* text;
} String;

typedef struct {
    Status status;
    u32 count;  // bytes read or written
} IoResult;

typedef struct {
    Handle folder;  // that the name begins in, or 0
    const String* name;
    u32 flags;
} ObjectName;

enum { NAME_WITHOUT_CASE = 0x40 };

// Files
enum { FILE_READ = 0x80000000, FILE_WRITE = 0x40000000, FILE_WAIT = 0x00100000 };  // what for
enum { OPEN_EXISTING = 1, CREATE_OR_OPEN = 3, CREATE_OR_EMPTY = 5 };               // what when it exists
enum { IS_FOLDER = 0x01, FINISH_BEFORE_RETURN = 0x20, IS_FILE = 0x40 };            // options

extern Status (*const NtCreateFile)(Handle* file, u32 access, const ObjectName* name, IoResult* result, const u64* size,
                                    u32 attributes, u32 sharing, u32 disposition, u32 options) STDCALL;
extern Status (*const NtReadFile)(Handle file, Handle event, void* when_done, void* argument, IoResult* result,
                                  void* buffer, u32 size, const u64* position) STDCALL;
extern Status (*const NtWriteFile)(Handle file, Handle event, void* when_done, void* argument, IoResult* result,
                                   const void* buffer, u32 size, const u64* position) STDCALL;
extern Status (*const NtClose)(Handle object) STDCALL;

// Threads
typedef STDCALL void ThreadFunction(void* argument);

extern Status (*const PsCreateSystemThreadEx)(Handle* thread, u32 extra_size, u32 stack_size, u32 locals_size, u32* id,
                                              ThreadFunction* start, void* argument, u32 suspended, u32 for_debugger,
                                              void* start_with) STDCALL;
extern void (*const PsTerminateSystemThread)(Status result) STDCALL __attribute__((noreturn));
extern Status (*const NtWaitForSingleObject)(Handle object, u32 alertable, const s64* timeout) STDCALL;

typedef struct {
    u8 members[28];
} CriticalSection;
extern void (*const RtlInitializeCriticalSection)(CriticalSection* section) STDCALL;

// Times are in 100 nanoseconds, negative ones from now on.
extern Status (*const KeDelayExecutionThread)(u32 for_user, u32 alertable, const s64* time) STDCALL;
extern u64 (*const KeQueryPerformanceCounter)(void) STDCALL;  // counts up KeQueryPerformanceFrequency times a second
extern u64 (*const KeQueryPerformanceFrequency)(void) STDCALL;
extern s32 (*const InterlockedIncrement)(volatile s32* number) FASTCALL;

// Memory without gaps, for devices
extern void* (*const MmAllocateContiguousMemory)(u32 size)STDCALL;
extern void (*const MmFreeContiguousMemory)(void* memory) STDCALL;

// Interrupts of devices. The routine tells whether the interrupt was its own.
typedef struct {
    u8 unknown[112];
} Interrupt;
typedef STDCALL u32 InterruptFunction(Interrupt* interrupt, void* context);

extern u32 (*const HalGetInterruptVector)(u32 line, u8* level) STDCALL;
extern void (*const KeInitializeInterrupt)(Interrupt* interrupt, InterruptFunction* routine, void* context, u32 vector,
                                           u8 level, u32 mode, u32 is_shared) STDCALL;
extern u8 (*const KeConnectInterrupt)(Interrupt* interrupt) STDCALL;
extern u8 (*const KeDisconnectInterrupt)(Interrupt* interrupt) STDCALL;

// Messages, and the end of the title
enum { FIRMWARE_HALT = 0, FIRMWARE_REBOOT = 1 };

extern u32 (*const DbgPrint)(const char* format, ...) __attribute__((format(printf, 1, 2)));
extern void (*const HalReturnToFirmware)(u32 what_next) STDCALL __attribute__((noreturn));
extern void (*const KeBugCheck)(u32 reason) STDCALL __attribute__((noreturn));  // ends with a failure
