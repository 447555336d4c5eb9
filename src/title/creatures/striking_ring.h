// Sends a ring over the ground from under a creature and tells when it reaches the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets a ring grow from where it lies, to that many times its usual size.
void striking_ring_start(Ptr<EffectObject> ring, f32 scale, f32 rate);

/// Tells whether the ring runs and has grown beyond the hero.
bool striking_ring_reaches_hero(Ptr<EffectObject> ring);

}  // namespace title
