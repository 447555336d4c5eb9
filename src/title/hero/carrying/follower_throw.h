// Lets the hero throw the companion that comes back to him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// State of the throw that starts the follower slot; second argument of follower_throw_enter.
struct FollowerThrow {
    u8 unknown_0;
    b8 is_released;  // the item has left his hand
    s32 hand_node;   // of his model
};
static_assert(sizeof(FollowerThrow) == 8);

/// Starts HeroState::throwing_follower: plays the use animation and marks the item as still in the hand.
void follower_throw_enter(Ptr<ActorRecord>, FollowerThrow& follower_throw);

/// Releases the item at the set point of the use animation; true when the animation has ended.
bool follower_throw_step(Ptr<ActorRecord> hero, FollowerThrow& follower_throw);

}  // namespace title
