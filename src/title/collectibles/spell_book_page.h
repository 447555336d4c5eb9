// Draws the page of the shown spell with name, description and picture.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the spell book and, while it is open, the page of the shown spell.
inline constexpr Original<void()> spell_book_draw{0x00042E10};

}  // namespace title
