// Puts the level's named objects into the state that follows each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the closing actions of the current cutscene on the level's named objects and undoes scripted attachments.
inline constexpr Original<void()> cutscene_closing_actions_run{0x000D38D0};

}  // namespace title
