// Puts the level's named objects into the state that follows each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const u32> cutscene_closing_entries{0xD3D54};  // 14: code address of each case
inline constexpr Ptr<const u8> cutscene_closing_cases{0xD3D8C};     // 37: the entry for each cutscene from 7 on

/// Runs the closing actions of the current cutscene on the level's named objects and undoes scripted attachments.
void cutscene_closing_actions_run();

}  // namespace title
