// Starts and stops the parts of SDL. SDL itself allows that on one thread only, the program needs it on several.
#pragma once

#include "guest/types.h"

namespace platform {

/// Starts a part (SDL_INIT_...), once more for each call; false when it is not to be had.
bool sdl_start(u32 part);

/// Sets an option of SDL, which keeps its list of them from two threads at a time no more than its parts.
void sdl_set_hint(const char* name, bool value);

/// Takes back one start.
void sdl_stop(u32 part);

/// Whether SDL 3 does the work, as behind the newest versions of SDL 2.
bool is_built_upon_sdl3();

}  // namespace platform
