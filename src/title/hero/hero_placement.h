// Moves the hero through the world with collision while he stands or acts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves the hero's body with collision; with 0 it gathers the colliders within 200 units itself.
inline constexpr Original<void(Ptr<GatherBuffer> colliders)> hero_placement_move{0x000914A0};

/// Moves the hero through the collision solver and publishes the object he stands on.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller, bool place_frame)>
    hero_placement_step{0x00091A40};

}  // namespace title
