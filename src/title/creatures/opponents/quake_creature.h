// Sets up the large creature whose stamping shakes the ground, with its models, helpers and level-13 arrangement.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/creatures/opponents/quake_companion.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Record of the large creature whose stamping shakes the ground.
struct QuakeCreatureRecord {
    /// What it does; most things begin with a state of their own.
    enum State : u32 {
        starting_watch = 0,  // of a hero who is high above
        watch_walking = 1,
        starting_to_stand = 2,
        standing = 3,
        starting_to_roam = 4,
        roaming = 5,
        idling = 7,
        noticing = 8,  // the hero
        chasing = 9,
        starting_strike = 10,
        striking = 11,
        reacting = 12,
        hurt = 13,
        recovering = 14,
        starting_to_listen = 15,  // to an object that the hero has thrown
        listening = 16,
        starting_search = 17,
        searching = 18,
        starting_to_station = 19,
        walking_to_station = 20,
        starting_to_take_up = 21,  // the companion
        taking_up = 22,
        starting_throw = 23,
        throwing = 24,
        ending_throw = 25,
        starting_stamp = 28,
        stamping = 29,
        ending_stamp = 30,
        starting_to_zone = 31,
        walking_to_zone = 32,
        quaking = 33,  // shakes the ground of its zone
        quake_pausing = 34,
        starting_to_leave = 35,
        leaving = 36,
        turning = 39,
        starting_to_lurk = 40,  // the hero is out of reach
        lurking = 41,
        starting_return = 42,  // to where it can walk
        returning = 43,
    };
    static constexpr u32 state_count = 45;

    enum Model {
        take_up = 0,    // the second night only
        hand_over = 1,  // the second night only
        stamp = 2,
        quake = 3,
        reaction = 4,
        hit_ground = 8,
        first_needed = 10,  // this and the next one must be loaded before it moves
    };

    static constexpr s32 calm = 5;  // its mode at the start

    u32 state_argument;  // copy of the actor's first argument of its behaviour state
    Ptr<NavGrid> grid;   // on which it walks
    State state;
    ActionRecord action;
    Ptr<NamedObject> chosen_place;  // one of places
    Ptr<NamedObject> places[4];     // the first is the actor's state_target, scripts add the others
    s32 mode;                       // 1 to 5; below 5 it also stamps while the hero is out of reach
    Vec3 stand_place;               // copy of the actor's argument
    Vec3 stand_facing;              // copy of the actor's argument, made level
    b8 quake_has_begun;             // in the running stamp animation
    f32 settle_time;                // cleared once it faces its target heading
    f32 unknown_756;                // quake_start_value_756
    u8 added_place_count;           // places that scripts have added
    b8 is_dismissed;                // a script has told it to leave
    b8 has_companion;               // the second night only; so are companion, companion_state and stations
    f32 away_time;                  // seconds since it last went to a station
    f32 away_limit;                 // seconds; after them it goes to the nearest station when the hero is far off
    f32 stamp_time;                 // seconds since its last stamp
    f32 stamp_wait;                 // seconds until the next stamp, 1 to 6
    Ptr<Vec3> chosen_station;       // one of stations
    Vec3 stations[5];               // where it started and four named objects
    Vec3 thrown_object_place;       // where an object thrown by the hero draws it
    f32 unknown_856[3];             // the second night only; nobody reads them
    b8 is_at_station;
    b8 is_going_to_station;
    u8 companion_flag;  // handed to the companion's update
    u8 unknown_871;
    b8 is_curious;  // about objects that the hero throws
    b8 ring_is_running;
    b8 ring_has_hit_hero;        // so that each ring hits him once
    Ptr<NamedObject> companion;  // also in companion_state
    Ptr<EffectObject> ring;      // a quake ring, spreads from a stamp
    QuakeSubRecord companion_state;
    u8 unknown_972[24];
    CharacterModelSlot models[12];  // by Model; the use of the others is not known
};
static_assert(sizeof(QuakeCreatureRecord) == 1092);

/// Gives the creature its speeds, in the world and of its animations.
void quake_creature_set_pace(QuakeCreatureRecord& record);

/// Releases the quake creature's body model, two attached models and walker and frees its record.
void quake_creature_release(Ptr<ActorRecord> creature);

/// Builds the creature's record when its behaviour state begins, with the special arrangement of the second night.
void quake_creature_create(Ptr<ActorRecord> creature);

inline constexpr Number quake_start_value_756{0x1FABE4, 0.2};

inline constexpr Ptr<b8> quake_is_on{0x33ED38};        // the hero is in the zone and the ground shakes
inline constexpr Ptr<f32> quake_pause_time{0x33ED3C};  // seconds since the last stamp
inline constexpr Ptr<f32> quake_pause{0x33ED40};       // seconds

/// Box in which the hero makes the creature stamp; null until it is found.
inline constexpr Ptr<Ptr<VolumeDef>> quake_zone{held<0x33ED48>};

inline constexpr Text quake_zone_name{0x207334, "quake zone"};  // volume of the root object's type

}  // namespace title
