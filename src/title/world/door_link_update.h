// Swings the doors of the hero's room and tells when he stands at one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether the hero is at a door of his room, and if so fills the door offer; nearer doors win.
inline constexpr Original<bool(Ptr<DoorOffer> offer, Ptr<PortalLink> link, Ptr<SceneFrame> frame, Vec2& best_distance)>
    door_link_crossing_test{0x000D6C70};

/// Tests the doors of the current room against the hero, swings them and releases their finished sounds.
inline constexpr Original<void(Ptr<ActorRecord> hero)> door_link_update_all{0x000D8210};

}  // namespace title
