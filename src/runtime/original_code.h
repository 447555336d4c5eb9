// A switch that finds the C++ function at fault: it leaves functions of src/title to the image's own code.
//
//   RECOMP_ORIGINAL=all,-hud/,health_hud_draw
//
// `all`, rooms or files (`hud/`, `hud/health_hud.cpp`) and names of functions; `-` stands before what stays C++. The
// last word that fits a function counts. C++ goes on calling C++; what src/extras and src/ap change stays changed.
#pragma once

#include <string_view>

#include "guest/types.h"

namespace runtime {

/// Leaves the functions that the words choose to the image, where it has code for them, and all others to C++. Returns
/// how many are left.
u32 leave_to_image(std::string_view words);

/// Does so with the words of RECOMP_ORIGINAL, if there are any, and tells the log.
void obey_original_switch();

}  // namespace runtime
