// Notices what the hero bumps into while moving and lets harmful objects hit him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<f32> particle_ball_damage{0x337FA8};  // damage that particle balls do to the hero

// Jump table: the groups of object classes, by class, and for each group the place of its code.
inline constexpr Ptr<const u8> contact_groups_of_classes{0x84037};  // from class 25 on
inline constexpr Ptr<const u32> contact_notice_entries{0x8403C};    // 5

/// Contact callback of the hero's moves: remembers what he touched, and lets harmful objects hit him. Returns whether
/// it is in his way.
inline constexpr Original<bool(Ptr<ContactNotice> notice)> hero_contact_notice_post{0x00083CE0};

}  // namespace title
