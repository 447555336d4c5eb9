// Lets a character strike the hero with a part of its body.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Hits the hero when the volume of that name, which moves with the character, touches him. Returns whether it does.
inline constexpr Original<bool(Ptr<ActorRecord> character, const Mat4& place, Ptr<char> name)> actor_strike_hero{
    0x00056E40};

}  // namespace title
