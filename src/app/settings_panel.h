// The settings as pages of rows, on F10 and before the game begins.
#pragma once

#include "guest/types.h"

namespace app {

enum class PanelAnswer { stays, closes, travels };

/// Draws the panel in the current frame of the menus; `scale` is 1 for 720 lines. The start page only closes when the
/// player starts the game.
PanelAnswer draw_panel(bool is_start_page, f32 scale);

}  // namespace app
