// The page of the collectibles screen that shows a notice about a tracked entry.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Goes back from the notice page to the fourth page when the player presses the button.
void notice_page_update();

/// Draws the notice picture with the text of the chosen tracked entry.
void notice_page_draw();

}  // namespace title
