// The sizes that the player may choose for the game's picture.
#pragma once

#include <vector>

#include "app/settings.h"
#include "platform/window.h"

namespace app {

/// The sizes of an aspect, the largest first: those of the display, and common ones that fit it.
std::vector<platform::WindowSize> window_sizes_of(AspectMode aspect);
std::vector<platform::WindowSize> window_sizes_of(AspectMode aspect, const platform::DisplaySizes& display);

/// Whether a size has the shape of an aspect, more or less.
bool fits_aspect(const platform::WindowSize& size, AspectMode aspect);

}  // namespace app
