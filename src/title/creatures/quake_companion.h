// Moves the companion that the quake creature carries and throws at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Companion that the quake creature carries and throws.
struct QuakeSubRecord {
    Ptr<NamedObject> companion;
    Ptr<ActorRecord> carrier;
    f32 throw_factor;  // 1.5 before a throw
    u8 unknown_12[12];
    bool throw_has_begun;  // cleared before a throw
    u32 state;             // 0 to 7; 4: in flight, 6: taken up
    u32 carrier_node;      // node of the carrier's model that holds it
    u8 unknown_36[48];
    Ptr<u8> flag;  // companion_flag of the carrier's record
};
static_assert(sizeof(QuakeSubRecord) == 88);

inline constexpr Ptr<Ptr<QuakeSubRecord>> carried_companion{0x33ED4C};  // moved by the level frame while it flies

/// Where the companion struck the hero last; a shock turns him towards it.
inline constexpr Ptr<Vec3> companion_hit_place{0x33ED54};

/// The one with a timed icon; seven characters at most.
inline constexpr Ptr<char> quake_creature_name{0x207318};

inline constexpr Ptr<char> carrying_quake_creature_name{0x207320};  // that of level 13

/// Restarts the level's quake creature and its companion when the timed icon on the HUD is refilled.
inline constexpr Original<void()> quake_creature_restart{0x000BA5F0};

/// Sets the companion's throw block (record +8) to its starting values.
inline constexpr Original<void(Ptr<void> throw_block)> quake_companion_reset_throw{0x000BD400};

/// Makes this companion the one that the level frame moves in flight.
inline constexpr Original<void(Ptr<QuakeSubRecord> companion)> quake_companion_publish{0x000BD420};

/// Gives the companion to its carrier to be picked up.
inline constexpr Original<void(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion, Ptr<u8> flag)>
    quake_companion_take_up{0x000BD430};

/// Keeps the companion at a node of its carrier's model.
inline constexpr Original<void(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion)> quake_companion_place_in_hand{
    0x000BD460};

/// Runs the companion's state: shown, taken up, carried, thrown at the hero or dropped.
inline constexpr Original<void(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion, Ptr<u8> flag)>
    quake_companion_update{0x000BD5F0};

/// Moves the published companion while it flies.
inline constexpr Original<void()> quake_companion_update_flight{0x000BDC20};

}  // namespace title
