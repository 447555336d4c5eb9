// What the trainer does in each frame of the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace extras {

/// Gives the player this progress and takes him to a level; when the number is none, he stays.
void progress_restore(const title::SaveRecord& progress, u32 level);

}  // namespace extras
