// Lists the places that the player of a multiworld may travel to.
#pragma once

namespace app {

/// Draws the window in the current frame of the menus; false when the player has closed it.
bool draw_travel();

}  // namespace app
