// Lets the hero have an empty item filled at an object.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::reward, in which an object fills an item for the hero.
struct HeroRewardState {
    Ptr<NamedObject> object;  // that fills the item
    u8 unknown_4[12];
    Mat4 start;
    Mat4 target;
    u8 phase;  // 1: the item is shown in his hand; 0 before, 2 afterwards
    u8 unknown_145[3];
};
static_assert(sizeof(HeroRewardState) == 148);

/// Starts HeroState::reward, in which an object fills an item for him, and fires the object's triggers.
void hero_reward_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Runs HeroState::reward: moves him to the object and exchanges the empty vessel for a full one at the end.
void hero_reward_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
