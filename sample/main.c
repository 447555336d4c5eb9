// The sample title: a small game of our own, played by the game's functions, and the checks of the platform. Start
// reading here.
//
// It is 32-bit code for the console. What it calls besides itself is native code of the program: the kernel
// (kernel.h) and functions of the title (title_functions.h). Each .c file in this folder becomes part of the title,
// each file in disc/ a file of its disc. The game's own files are made of what is in harbour/.
#include "checks.h"
#include "files.h"
#include "title_functions.h"

static STDCALL void run_title(void* unused) {
    (void)unused;
    Handle file;
    if (open_file(&file, DISC "checks.txt", FILE_READ, OPEN_EXISTING) == 0) {
        run_checks();
    }
    game_main();
}

// The console begins here, on a small stack that is lent: a title makes its main thread and returns.
void title_entry(void) {
    Handle thread;
    PsCreateSystemThreadEx(&thread, 0, 256 << 10, 0, 0, run_title, 0, 0, 0, 0);
    NtClose(thread);
}
