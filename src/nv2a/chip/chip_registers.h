// The registers by which a title hands commands to the graphics chip, and the thread that carries them out.
#pragma once

#include "nv2a/chip/push_buffer_walker.h"

namespace nv2a {

/// Connects the registers and starts the chip's thread, which sleeps until the title hands it commands. Only when
/// RECOMP_PB_EXEC or RECOMP_PB_SCAN is there.
void graphics_chip_start();

/// Where a stream begins whose title has never said so: where a jump at the begin of the memory leads to, or else the
/// block of memory that the title has allocated for it.
u32 push_buffer_begin(u32 put);

}  // namespace nv2a
