// Prepares the hopping creature that gives an item when the hero catches it, and sends it hopping or running.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the hopper appear and sends it running along its path (state 4).
inline constexpr Original<void(Ptr<ActorRecord> hopper)> hopper_start_run{0x00059EE0};

/// Builds the hopper's block with its seven hop points and loads its two models when its behaviour state begins.
inline constexpr Original<void(Ptr<ActorRecord> hopper)> hopper_create{0x00059FE0};

/// Starts a hop to a random hop point other than the last one.
inline constexpr Original<void(Ptr<ActorRecord> hopper, Ptr<HopperBlock> block)> hopper_start_hop{0x0005A270};

/// Releases the hopper's two models and frees its block.
inline constexpr Original<void(Ptr<ActorRecord> hopper)> hopper_destroy{0x0005A9B0};

}  // namespace title
