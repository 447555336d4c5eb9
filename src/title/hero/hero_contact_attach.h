// Hero state 4, in which he holds on to an object that he has touched and moves with it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 4 from the contact record and prepares its scratch area.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<void> attach, Ptr<void> contact)> hero_contact_attach_enter{
    0x00097800};

/// Catches hold of a touched object and moves with it; 0 goes on, 1 catch animation over, 2 hang on a ledge.
inline constexpr Original<u32(Ptr<ActorRecord> hero, Ptr<void> attach)> hero_contact_attach_step{0x00097B10};

/// Probes for a ledge between two nodes of the hero's model and fills the probe record; true when one was found.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<void> probe)> hero_node_pair_probe{0x000982F0};

}  // namespace title
