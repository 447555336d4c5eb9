// Hero state 58, in which he throws an item from his hand.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// State of the throw that starts the follower slot; second argument of follower_throw_enter.
struct FollowerThrow {
    u8 unknown_0;
    bool is_released;  // the item has left his hand
    s32 hand_node;     // of his model
};
static_assert(sizeof(FollowerThrow) == 8);

/// Starts hero state 58: plays the use animation and marks the item as still in the hand.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<FollowerThrow> follower_throw)> follower_throw_enter{
    0x00097620};

/// Releases the item at the set point of the use animation; true when the animation has ended.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<FollowerThrow> follower_throw)> follower_throw_step{
    0x00097660};

}  // namespace title
