// Holds the texts and the picture of the quest-item notice and steps the notice each frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Clears the found flags and values of the 39 quest items.
inline constexpr Original<void()> quest_items_reset{0x000287D0};

/// Takes the notice picture and looks up the 39 quest-item texts at level set-up.
inline constexpr Original<void()> quest_item_texts_load{0x00028800};

/// Returns one text of the quest-item table.
inline constexpr Original<Ptr<char>(u32 index)> quest_item_get_text{0x00028CB0};

/// Releases the notice picture at level tear-down.
inline constexpr Original<void()> quest_item_texts_release{0x00028CC0};

/// Steps the quest-item notice each frame until the player dismisses it.
inline constexpr Original<void()> quest_item_notice_update{0x00028CF0};

}  // namespace title
