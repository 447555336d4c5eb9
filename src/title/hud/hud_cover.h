// Tells when the displays of play give way to something else.
#pragma once

namespace title {

/// Whether a menu is open, or the view belongs to a scripted shot.
bool hud_is_covered();

}  // namespace title
