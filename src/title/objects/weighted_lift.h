// A lift that moves when the hero or something heavy stands on it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Record of a lift that sinks under a heavy object.
struct WeightedLiftRecord {
    enum State : s32 {
        up = 0,
        down = 1,
        rising = 2,
        sinking = 3,
        holds_hero = 4,  // only he stands on it
    };

    State state;
    Ptr<void> former_controller;  // controller of the object when the record was made
    u8 unknown_8[8];
    Ptr<ActorRecord> linked_mover;  // nudged at both ends; null: none
    s32 mode;                       // property; a lift does not read it
    Vec3 top;
    Vec3 bottom;
    bool has_linked_mover;
    Ptr<NamedObject> weights[50];  // what can stand on the lift; the hero last
    u32 weight_count;
};
static_assert(sizeof(WeightedLiftRecord) == 256);

inline constexpr Ptr<char> lift_sound_suffix{0x20795C};
inline constexpr Ptr<char> lift_mover_property{0x207968};  // name of the mover that a lift nudges
inline constexpr Ptr<char> lift_mode_property{0x207978};

/// Tells who stands on the lift: 0 nobody, 1 a heavy object, 2 only the hero.
inline constexpr Original<u32(Ptr<ActorRecord> lift), Registers<EAX>> weighted_lift_find_weight{0x000C49B0};

/// Lists the objects that can stand on the lift: all heavy ones of the level, then the hero.
inline constexpr Original<void(Ptr<ActorRecord> lift), Registers<EAX>> weighted_lift_list_weights{0x000C4AE0};

/// Moves the lift for one frame; at either end plays its sound, nudges the linked mover and posts an event.
inline constexpr Original<void(Ptr<ActorRecord> lift)> weighted_lift_update{0x000C4B50};

/// Makes the record of a lift with its two ends, its linked mover and the list of what can stand on it.
inline constexpr Original<void(Ptr<ActorRecord> lift)> weighted_lift_create{0x000C4D80};

/// Frees the record state_grid of a lift; falling objects and linked movers have no release of their own and may share
/// it.
inline constexpr Original<void(Ptr<ActorRecord> lift)> weighted_lift_release{0x000C5AA0};

}  // namespace title
