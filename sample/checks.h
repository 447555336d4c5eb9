// The sample tests the platform while it shows it: what does not hold is printed, and makes the run fail.
#pragma once

#include "kernel.h"

#define CHECK(condition) check(condition, #condition, __FILE_NAME__, __LINE__)

void check(int holds, const char* condition, const char* file, int line);

// Runs all of them, shows the scene, and ends the title.
void run_checks(void) __attribute__((noreturn));

void check_files(void);
void check_threads(void);
void check_functions(void);
void check_graphics_chip(void);
void check_models(void);
void check_pads(void);
void check_pictures(void);
void check_sound(void);
void check_sound_chip(void);
void check_usb(void);
