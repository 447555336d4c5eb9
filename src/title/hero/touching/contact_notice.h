// Notices what the hero bumps into while moving and lets harmful objects hit him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Contact callback of the hero's moves: remembers what he touched, and lets harmful objects hit him. Returns whether
/// it is in his way.
inline constexpr Original<bool(Ptr<ContactNotice> notice)> hero_contact_notice_post{0x00083CE0};

}  // namespace title
