// Lets the hero take up an object when he stands right for it.
#pragma once

#include "guest/guest.h"
#include "title/hero/animations.h"
#include "title/records.h"

namespace title {

/// Scratch area of the state in which the hero takes up an object. More may follow.
struct LiftCarryState {
    enum Phase : u8 {
        reaching = 0,
        carrying = 1,
        let_go = 2,
    };

    Mat4 target;  // the hero's place at the object
    Mat4 start;   // the hero's place when he began
    Ptr<NamedObject> object;
    Phase phase;
    Ptr<NamedObject> hand;  // the hero's hand, which the object follows
    u8 variant;             // row of lift_variants
    u8 kind;                // 0 to 6: how the object lies in the hand and what becomes of it
    u8 unknown_142[2];
};
static_assert(offsetof(LiftCarryState, kind) == 141);

/// Object that the hero takes up and his place for it.
struct LiftRequest {
    Ptr<NamedObject> object;
    u8 unknown_4[12];
    Mat4 placement;  // of the hero at the object
};
static_assert(sizeof(LiftRequest) == 80);

/// Animation with which the hero takes an object up, and its frames.
struct LiftVariantRow {
    HeroModel model;
    u8 unknown_4[4];
    u8 grip_frame;  // of the animation: from here on he holds the object
    u8 release_frame;
    u8 free_frame;  // from here on the stick ends the state
    u8 unknown_11;
};
static_assert(sizeof(LiftVariantRow) == 12);

/// True when the hero stands near the object and right to take it up; fills the request.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<NamedObject> object, LiftRequest& request)>
    hero_object_lift_test{0x00099D60};

/// Starts HeroState::lifting: chooses variant and kind by the object's name, plays the animation and shows the notice.
void hero_object_lift_enter(Ptr<ActorRecord> hero, LiftCarryState& carry, LiftRequest& request);

/// Blends the hero to the object, carries it and hands it over; true when the state is over.
inline constexpr Original<bool(Ptr<ActorRecord> hero, LiftCarryState& carry)> hero_object_lift_step{0x0009A1F0};

inline constexpr Array<const LiftVariantRow, 4> lift_variants{0x217710};

}  // namespace title
