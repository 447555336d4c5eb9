// Sets up the large creature whose stamping shakes the ground, with its models, helpers and level-13 arrangement.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/creatures/quake_companion.h"
#include "title/records.h"

namespace title {

/// Record of the large creature whose stamping shakes the ground.
struct QuakeCreatureRecord {
    u32 state_argument;  // copy of the actor's first argument of its behaviour state
    Ptr<NavGrid> grid;   // on which it walks
    /// 0 to 44; 4 at the start, 15 to 18: goes to thrown_object_place, 19 to 25: goes to a station, 28 to 30: stamps,
    /// 31 to 34: shakes the ground in its zone, 40 and 41: hero out of reach.
    u32 state;
    ActionRecord action;
    Ptr<NamedObject> chosen_place;  // one of places
    Ptr<NamedObject> places[4];     // the first is the actor's state_target, scripts add the others
    s32 mode;                       // 1 to 5; 5 at the start, below 5 it also stamps while the hero is out of reach
    Vec3 stand_place;               // copy of the actor's argument
    Vec3 stand_facing;              // copy of the actor's argument, made level
    bool quake_has_begun;           // in the running stamp animation of states 31 to 34
    f32 settle_time;                // cleared once it faces its target heading
    u8 unknown_756[4];
    u8 added_place_count;      // places that scripts have added
    bool is_dismissed;         // a script has told it to leave
    bool has_companion;        // level 13 only; so are companion, companion_state and stations
    f32 away_time;             // seconds since it last went to a station
    f32 away_limit;            // seconds; after them it goes to the nearest station when the hero is far off
    f32 stamp_time;            // seconds since its last stamp
    f32 stamp_wait;            // seconds until the next stamp, 1 to 6
    Ptr<Vec3> chosen_station;  // one of stations
    Vec3 stations[5];          // where it started and four named objects
    Vec3 thrown_object_place;  // where an object thrown by the hero draws it
    u8 unknown_856[13];
    bool is_going_to_station;
    u8 companion_flag;  // handed to the companion's update
    u8 unknown_871[2];
    bool ring_is_running;
    bool ring_has_hit_hero;      // so that each ring hits him once
    Ptr<NamedObject> companion;  // also in companion_state
    Ptr<EffectObject> ring;      // of class B31, spreads from a stamp
    QuakeSubRecord companion_state;
    u8 unknown_972[24];
    /// 0 and 1: with the companion, level 13 only; 2: stamp; 3: quake pause; 4: reaction to the hero; 10 and 11 must be
    /// loaded before it moves.
    CharacterModelSlot models[12];
};
static_assert(sizeof(QuakeCreatureRecord) == 1092);

inline constexpr Ptr<bool> quake_is_on{0x33ED38};      // the hero is in the zone and the ground shakes
inline constexpr Ptr<f32> quake_pause_time{0x33ED3C};  // seconds since the last stamp
inline constexpr Ptr<f32> quake_pause{0x33ED40};       // seconds

/// Box in which the hero makes the creature stamp; null until it is found.
inline constexpr Ptr<Ptr<VolumeDef>> quake_zone{0x33ED48};

inline constexpr Ptr<const f32> quake_level_13_value_3{0x2073C8};  // copied into the record; nobody reads it there
inline constexpr Ptr<const f32> quake_level_13_value_1{0x2073CC};  // copied into the record; nobody reads it there

/// Releases the quake creature's body model, two attached models and walker and frees its record.
inline constexpr Original<void(Ptr<ActorRecord> creature)> quake_creature_release{0x000B9F20};

/// Builds the creature's record when its behaviour state begins, with the special arrangement of level 13.
inline constexpr Original<void(Ptr<ActorRecord> creature)> quake_creature_create{0x000BA890};

}  // namespace title
