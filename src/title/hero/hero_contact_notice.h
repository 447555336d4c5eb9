// Notices what the hero bumps into while moving and lets harmful objects hit him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<f32> effect_b28_damage{0x337FA8};  // damage that effects of class B28 do to the hero

/// Contact callback of the hero's moves: remembers the surface, posts a hit by a harmful object to the hero and fires
/// triggers.
inline constexpr Original<bool(Ptr<ContactNotice> notice)> hero_contact_notice_post{0x00083CE0};

}  // namespace title
