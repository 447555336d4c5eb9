// Keeps things of a level, such as its sky, always around the view.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Keeps a frame in the view's room and its pivot where the view is, also in pictures between two steps.
void backdrop_keep_around_view(Ptr<SceneFrame> backdrop);

/// The same for the following backdrop.
void following_backdrop_update();

/// Destroys the following backdrop at level end.
void following_backdrop_release();

inline constexpr Ptr<Ptr<SceneFrame>> following_backdrop{held<0x3402E0>};  // moves with the view

inline constexpr Text following_backdrop_name{0x209AEC, "sky"};  // room part that is taken out and moves with the view

}  // namespace title
