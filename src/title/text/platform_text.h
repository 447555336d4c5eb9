// Texts and file names that differ from platform to platform, because they have to do with the pad's buttons.
#pragma once

#include "guest/guest.h"

namespace title {

/// The platform's text of three, which stand in the order of their places in the game's own code; `cases` is the
/// image's table that says which platform has which. Null for an unknown platform.
Ptr<char> platform_text_choose(const Ptr<char> (&texts)[3], Ptr<const u32> cases);

}  // namespace title
