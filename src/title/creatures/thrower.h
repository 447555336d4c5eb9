// A creature that turns to the hero and throws things at him.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/creatures/projectile_pool.h"
#include "title/records.h"

namespace title {

/// Record of the throwing character.
struct PropThrower {
    /// The places of starting and of those behind back_at_start but one are not known from the game.
    enum State : u32 {
        starting = 0,
        hero_is_down = 2,
        standing = 3,
        cut = 4,  // by the cutting spell
        starting_throw = 5,
        throwing = 6,
        burnt = 7,
        back_at_start = 8,
        starting_ring = 9,
        sending_ring = 10,
        stunned = 13,  // by the cutting spell
        starting_defeat = 14,
        defeated = 15,
        over = 16,
    };

    State state;
    ActionRecord action;
    f32 range;  // within which it attacks the hero
    u8 unknown_696[4];
    f32 unknown_700;  // 1 to 6 seconds
    u8 unknown_704[4];
    f32 unknown_708;    // 0.2
    f32 reaction_time;  // seconds since it last reacted to the cutting spell
    f32 reaction_wait;  // seconds before it reacts to the cutting spell again
    f32 clock;          // seconds, stands while clock_is_halted
    f32 unknown_724;    // 3
    u8 unknown_728;
    b8 has_reacted_to_fire;  // hit by the fire spell; it is no target any more
    u8 unknown_730[2];
    b8 clock_is_halted;
    Vec3 hero_position;  // each frame
    Vec3 home;           // where it was created, at height 0
    Vec3 forward;        // third row of its start placement, turned with it
    u8 unknown_772[24];
    Vec3 to_hero;          // unit vector, each frame
    f32 hero_distance;     // each frame
    f32 hero_bearings[4];  // cosines and angles between to_hero and its own axes, each frame
    u8 unknown_828[12];
    Vec3 side;        // first row of its start placement, turned with it
    s32 count;        // hits that it still withstands; start_count when it is put back to its start
    f32 start_count;  // a property of the level object, else 1
    u8 unknown_860[4];
    s32 unknown_864;  // -1
    u8 unknown_868[8];
    s32 unknown_876;  // -1
    u32 tests_rings;  // not 0: its ring effects can hit the hero
    u8 unknown_884[12];
    u8 uses_timed_icon;          // not 0: the level shows the timed icon for it
    Ptr<EffectObject> rings[2];  // quake rings
    CharacterModelSlot models[7];
    Ptr<NamedObject> companion;    // loses its place as a target together with the thrower
    Ptr<NamedObject> hand_object;  // hangs on the thrower; its hand_node is in the pool
    ProjectilePool pool;
    Ptr<NamedObject> prop_object;                   // the prop as a level object, hidden
    Ptr<ThrowerHelperModels> active_helper_models;  // those of one of the two helpers, or null
    Ptr<NamedObject> first_helper;                  // named as the source of the rings' hits
    Ptr<ThrowerHelperModels> first_helper_models;
    Ptr<NamedObject> second_helper;  // its strike volumes can hit the hero
    Ptr<ThrowerHelperModels> second_helper_models;
};
static_assert(sizeof(PropThrower) == 1400);

/// Twelve animation models of one of the thrower's two helpers.
struct ThrowerHelperModels {
    enum Model {
        stand = 0,
        strike = 1,
        lunge = 2,
        lunge_2 = 3,
        recover = 6,
    };

    CharacterModelSlot models[12];
    u8 unknown_96[8];
    b8 is_busy;  // no animation is started on them
    u8 unknown_105[3];
};
static_assert(sizeof(ThrowerHelperModels) == 108);

/// Returns the first of the two ring effects that is not running, or 0.
Ptr<EffectObject> thrower_find_idle_ring(Ptr<PropThrower> controller);

/// Builds the thrower's record when its behaviour state begins.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_create{0x000CABC0};

/// Decides from the hero's direction whether the thrower turns in this frame.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_turn_to_hero{0x000CB0B0};

/// Runs the thrower's behaviour, its hits on the hero and its throws for one frame.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_update{0x000CB350};

inline constexpr Ptr<Mat4> thrower_start{0x33F870};       // where it is put back after the hero was knocked down
inline constexpr Ptr<b8> thrower_ring_has_hit{0x33F8B4};  // so that each ring hits the hero once

inline constexpr Number thrower_right_cosine{0x2047AC, 0.3};  // side from which it turns

inline constexpr Text thrower_ring_2_suffix{0x2045D4, "_ring2"};
inline constexpr Text thrower_ring_1_suffix{0x2045E4, "_ring1"};  // behind the thrower's name
inline constexpr Text thrower_helper_2_suffix{0x204710, "_h2"};
inline constexpr Text thrower_companion_suffix{0x20472C, "_companion"};
inline constexpr Text thrower_count_property{0x204768, "count"};
inline constexpr Text thrower_helper_1_suffix{0x207D2C, "_h1"};

}  // namespace title
