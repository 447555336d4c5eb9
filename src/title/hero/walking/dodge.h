// Carries the hero through a quick move to one side.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::dodging, in which the hero dodges.
struct HeroDodgeState {
    s8 entry;  // as in the DodgeOffer
    u8 unknown_1[15];
    Mat4 start;
    Mat4 delta;  // from the start, moved by the animation, to the target; element by element
    Mat4 target;
    u8 unknown_208[4];
};
static_assert(sizeof(HeroDodgeState) == 212);

/// Quick move to one side and its end.
struct DodgeOffer {
    s8 entry;  // 0 to 3: one of the four moves; -1: no room to move
    u8 unknown_1[15];
    Mat4 target;
};
static_assert(sizeof(DodgeOffer) == 80);

/// True when one of the four dodges leads to free ground over a free way; fills the record with the target.
bool hero_dodge_test(Ptr<ActorRecord> hero, Ptr<HeroController> controller, DodgeOffer& move, s8 entry);

/// Starts the stored dodge; without one the hero only plays an animation.
void hero_dodge_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Carries him from start to target along the animation, after which he aims again.
void hero_dodge_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
