// Hero state 70, in which he takes up an object, and the test whether he stands right for it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when the hero stands near the object and right to take it up; fills the request.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<NamedObject> object, LiftRequest& request)>
    hero_object_lift_test{0x00099D60};

/// Starts hero state 70: chooses variant and kind by the object's name, plays the animation and shows the notice.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<LiftCarryState> carry, Ptr<LiftRequest> request)>
    hero_object_lift_enter{0x00099F70};

/// Blends the hero to the object, carries it and hands it over; true when the state is over.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<LiftCarryState> carry)> hero_object_lift_step{0x0009A1F0};

}  // namespace title
