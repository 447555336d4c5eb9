// Puts values where the title's functions read them: constants, tables and texts at fixed addresses of the image.
//
//   TITLE_DATA(0x1FAA0C, f32, 1.0f);
//   TITLE_DATA(0x20F8AC, char[], "model");
//   TITLE_DATA(0x20F08C, void*[], {stream_read, stream_close});    functions of the title, declared in C
//
// Each file here holds what the folder of src/title with the same name reads; shared.c what several of them read.
// Entries stand in order of their addresses. Two that overlap end the build.
#pragma once

#include "types.h"

#define TITLE_DATA(address, type, ...) \
    static __attribute__((section(".title." #address), used, aligned(1))) __typeof__(type) title_##address = __VA_ARGS__
