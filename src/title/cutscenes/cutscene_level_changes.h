// Prepares the level for each cutscene, and leaves it as it has to be afterwards.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Jump tables: code addresses, and for each cutscene the entry that it takes.

inline constexpr Ptr<const u32> cutscene_opening_entries{0xD382C};  // 24
inline constexpr Ptr<const u8> cutscene_opening_cases{0xD388C};     // 43; for cutscenes 1 to 43
inline constexpr Ptr<const u32> cutscene_closing_entries{0xD3D54};  // 14
inline constexpr Ptr<const u8> cutscene_closing_cases{0xD3D8C};     // 37; for cutscenes 7 to 43

/// Runs the opening actions of the current cutscene on the level's named objects and counters.
inline constexpr Original<void()> cutscene_opening_actions_run{0x000D1CF0};

/// Runs the closing actions of the current cutscene on the level's named objects and undoes scripted attachments.
void cutscene_closing_actions_run();

}  // namespace title
