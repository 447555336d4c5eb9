// Moves the companion that the quake creature carries and throws at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// The companion's way through the air.
struct QuakeThrow {
    f32 speed_factor;  // 1.5 before a throw
    Vec3 direction;
    b8 has_begun;  // cleared before a throw
    u8 unknown_17[3];
};
static_assert(sizeof(QuakeThrow) == 20);

/// Companion that the quake creature carries and throws.
struct QuakeSubRecord {
    /// The place of most states in the game's own order is not known, only those of flying and taken_up.
    enum State : u32 {
        lying = 0,
        striking = 1,  // has hit the hero
        dropped = 2,
        gone = 3,
        flying = 4,
        taken_up = 6,
        carried = 7,
    };

    Ptr<NamedObject> companion;
    Ptr<ActorRecord> carrier;
    QuakeThrow flight;
    State state;
    u32 carrier_node;  // node of the carrier's model that holds it
    u8 unknown_36[48];
    Ptr<u8> flag;  // companion_flag of the carrier's record
};
static_assert(sizeof(QuakeSubRecord) == 88);

/// Restarts the level's quake creature and its companion when the timed icon on the HUD is refilled.
void quake_creature_restart();

/// Makes a throw ready to begin.
void quake_companion_reset_throw(QuakeThrow& flight);

/// Makes this companion the one that the level frame moves in flight.
void quake_companion_publish(Ptr<QuakeSubRecord> companion);

/// Gives the companion to its carrier to be picked up.
void quake_companion_take_up(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion, u8& flag);

/// Keeps the companion at a node of its carrier's model.
inline constexpr Original<void(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion)> quake_companion_place_in_hand{
    0x000BD460};

/// Runs the companion's state: shown, taken up, carried, thrown at the hero or dropped.
inline constexpr Original<void(Ptr<ActorRecord> carrier, Ptr<QuakeSubRecord> companion, Ptr<u8> flag)>
    quake_companion_update{0x000BD5F0};

/// Moves the published companion while it flies.
void quake_companion_update_flight();

inline constexpr Ptr<Ptr<QuakeSubRecord>> carried_companion{0x33ED4C};  // moved by the level frame while it flies

/// Where the companion struck the hero last; a shock turns him towards it.
inline constexpr Ptr<Vec3> companion_hit_place{0x33ED54};

/// The one with a timed icon; seven characters at most.
inline constexpr Text quake_creature_name{0x207318, "quaker"};

inline constexpr Text carrying_quake_creature_name{0x207320, "quaker 2"};  // that of the second night

}  // namespace title
