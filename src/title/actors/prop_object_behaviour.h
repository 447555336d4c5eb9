// Runs the props that characters and the hero handle, with up to three animated models at once.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> prop_companion_suffix{0x205770};  // part of the prop's owner that gets a sound
inline constexpr Ptr<char> prop_speed_property{0x20577C};    // number that its main motion reads
inline constexpr Ptr<char> prop_barrier_name{0x20578C};      // volumes that are switched off when the prop gets away
inline constexpr Ptr<char> prop_variant_2_name{0x2057AC};    // one of four models of which a prop picks at random
inline constexpr Ptr<char> prop_variant_1_name{0x2057B8};    // likewise
inline constexpr Ptr<char> prop_variant_4_name{0x2057D4};    // likewise
inline constexpr Ptr<char> prop_variant_3_name{0x2057E4};    // likewise

/// Runs the state machine of a prop. Which part of it belongs to which state, and how a prop flies, only the game's own
/// code knows.
inline constexpr Original<void(Ptr<ActorRecord> object)> prop_object_update{0x0007AE80};

}  // namespace title
