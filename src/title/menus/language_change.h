// Changes the language of the menus to the one that the player has picked.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the language picked on the language page current and loads its font, string table and picture; nothing when
/// none is pending.
void game_text_apply_language();

}  // namespace title
