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

    /// What stands on it.
    enum Load : u32 {
        nothing = 0,
        heavy_object = 1,
        only_hero = 2,
    };

    static constexpr u32 weight_limit = 50;

    State state;
    Ptr<void> former_controller;  // controller of the object when the record was made
    u8 unknown_8[8];
    Ptr<ActorRecord> linked_mover;  // nudged at both ends; null: none
    s32 mode;                       // property; a lift does not read it
    Vec3 top;
    Vec3 bottom;
    b8 has_linked_mover;
    Ptr<NamedObject> weights[weight_limit];  // what can stand on the lift; the hero last
    u32 weight_count;
};
static_assert(sizeof(WeightedLiftRecord) == 256);

/// Tells what stands on the lift. A heavy object counts more than the hero.
WeightedLiftRecord::Load weighted_lift_find_weight(Ptr<ActorRecord> lift);

/// Lists the objects that can stand on the lift: the heavy ones of the level, then the hero.
void weighted_lift_list_weights(Ptr<ActorRecord> lift);

/// Moves the lift for one frame; at either end plays its sound, nudges the linked mover and posts an event.
void weighted_lift_update(Ptr<ActorRecord> lift);

/// Makes the record of a lift with its two ends, its linked mover and the list of what can stand on it.
void weighted_lift_create(Ptr<ActorRecord> lift);

/// Frees the record of a lift. Falling objects and linked movers have no release of their own and may share it.
void weighted_lift_release(Ptr<ActorRecord> lift);

inline constexpr Text lift_sound_suffix{0x20795C, "lift sound"};
inline constexpr Text lift_mover_property{0x207968, "linked mover"};  // name of the mover that a lift nudges
inline constexpr Text lift_mode_property{0x207978, "lift mode"};

}  // namespace title
