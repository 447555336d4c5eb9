// Puts learnt spells on spell buttons that are still empty when the collectibles screen closes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts the first learnt spell that is on no button on each empty spell button.
void spell_button_fill_empty();

}  // namespace title
