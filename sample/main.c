// The sample title: what a game does on this platform, in small. Start reading here.
//
// It is 32-bit code for the console. What it calls besides itself is native code of the program: the kernel
// (kernel.h) and functions of the title (title_functions.h). Each .c file in this folder becomes part of the title,
// each file in disc/ a file of its disc.
#include "checks.h"

static s32 failures;

// Goes on beside the pictures.
static STDCALL void check_devices(void* unused) {
    (void)unused;
    check_sound();
    check_sound_chip();
    check_usb();
    PsTerminateSystemThread(0);
}

static STDCALL void run_title(void* argument) {
    (void)argument;
    DbgPrint("The sample title begins\n");
    check_files();
    check_threads();
    check_functions();
    check_models();
    check_pads();
    Handle devices;
    CHECK(PsCreateSystemThreadEx(&devices, 0, 64 << 10, 0, 0, check_devices, 0, 0, 0, 0) == 0);
    check_pictures();
    CHECK(NtWaitForSingleObject(devices, 0, 0) == 0);
    if (failures) {
        DbgPrint("The sample title ends: %d checks failed\n", failures);
        KeBugCheck(failures);
    }
    DbgPrint("The sample title ends: all is well\n");
    HalReturnToFirmware(FIRMWARE_HALT);
}

// The console begins here, on a small stack that is lent: a title makes its main thread and returns.
void title_entry(void) {
    Handle thread;
    PsCreateSystemThreadEx(&thread, 0, 64 << 10, 0, 0, run_title, 0, 0, 0, 0);
    NtClose(thread);
}

void check(int holds, const char* condition, const char* file, int line) {
    if (!holds) {
        InterlockedIncrement(&failures);
        DbgPrint("%s:%d: does not hold: %s\n", file, line, condition);
    }
}
