// Puts values where the title's functions read them: constants, texts and tables at fixed addresses of the image.
//
//   TITLE_DATA(0x1FAA0C, f32, 1.0f);
//   TITLE_DATA(0x20F8AC, char[], "mdl");
//   TITLE_DATA(0x210F90, const char*[], {"broom", "cup"});                 a table of texts that lie anywhere
//   TITLE_DATA(0x20F08C, void (*[])(void), {timed_icon_restart});          functions: see title_functions.h
//
// shared.c holds what several modules read. Each other file holds what one folder of src/title reads, in groups,
// in order of the addresses. Two values that overlap end the build.
#pragma once

#include "types.h"

#define TITLE_DATA(address, type, ...) \
    static __attribute__((section(".title." #address), used, aligned(1))) __typeof__(type) title_##address = __VA_ARGS__

// Lets a function of the sample stand at the address where the title calls one that no C++ body has.
#define TITLE_FUNCTION(address, function) \
    __asm__(".pushsection .title." #address ", \"ax\"; jmp " #function "; .popsection")
