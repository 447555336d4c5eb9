// Runs the checks of the platform, on a disc that has the file checks.txt.
#include "checks.h"

// Runs the checks one after another, counts those that fail and ends the title. The sound and USB
// checks have a thread of their own beside the pictures. Both threads may report through check,
// hence the interlocked count, and run_checks waits for the second thread before it reads the
// total.
static s32 failures;

// Goes on beside the pictures.
static STDCALL void check_devices(void* unused) {
    (void)unused;
    check_sound();
    check_sound_chip();
    check_usb();
    PsTerminateSystemThread(0);
}

void run_checks(void) {
    DbgPrint("The sample's checks begin\n");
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
        DbgPrint("The sample's checks end: %d failed\n", failures);
        // The number of failures becomes the stop code.
        KeBugCheck(failures);
    }
    DbgPrint("The sample's checks end: all is well\n");
    HalReturnToFirmware(FIRMWARE_HALT);
}

void check(int holds, const char* condition, const char* file, int line) {
    if (!holds) {
        InterlockedIncrement(&failures);
        DbgPrint("%s:%d: does not hold: %s\n", file, line, condition);
    }
}
