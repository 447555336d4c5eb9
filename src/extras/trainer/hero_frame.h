// What the trainer does in each frame of the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace extras {

/// Moves an object of the scene to a point, turned as it is.
void place(Ptr<title::SceneFrame> frame, const Vec3& position);

/// Gives the player this progress and takes him to a level; when the number is none, he stays.
void progress_restore(const title::SaveRecord& progress, u32 level);

}  // namespace extras
