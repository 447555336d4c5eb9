// A second list of sparkles like the placed ones. The game runs and draws it, but leaves it empty.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void unused_sparkles_init();
void unused_sparkles_shutdown();

/// Turns each point on at random.
void unused_sparkles_update();
void unused_sparkles_draw();

}  // namespace title
