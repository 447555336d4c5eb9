// Moves the hero through the world with collision while he stands or acts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Moves the hero's body with collision; with 0 it gathers the colliders within 200 units itself.
void hero_placement_move(Ptr<GatherBuffer> colliders);

/// Moves the hero through the collision solver and publishes the object he stands on.
void hero_placement_step(Ptr<ActorRecord> hero, Ptr<HeroController> controller, bool place_frame = true);

/// Forgets on what the hero stood, at the begin of each frame.
void hero_support_forget();

/// Bit 0: the hero stands on something; bit 1: hero_support is set.
inline constexpr Ptr<u8> hero_support_flags{0x356538};

inline constexpr Ptr<Mat4> hero_support_world{0x35653C};                     // place of what he stands on
inline constexpr Ptr<Ptr<NamedObject>> hero_support_object{held<0x356584>};  // owner of what he stands on

}  // namespace title
