// Runs the crab, which wanders, bites, shoots, jumps away when a spell hits it and can be thrown.
#pragma once

#include "guest/guest.h"
#include "title/actors/hero_awareness.h"
#include "title/records.h"

namespace title {

/// Where a crab that a spell hits in the middle of its tumble flies to. The game's own code may write more than is
/// known.
struct CrabThrowTarget {
    Vec3 place;
    u8 unknown_12[244];
};

/// State data of a crab that shoots at the hero.
struct CrabShotState {
    enum Step : u8 {
        beginning = 1,
        aiming = 2,
        waiting = 3,
        firing = 4,
    };

    Vec3 turn_axis;
    f32 turn_angle;   // radians
    Vec3 turn_start;  // direction in which the turn begins
    b8 has_fired;     // in the present shot
    u8 unknown_29[3];
};
static_assert(sizeof(CrabShotState) == 32);

/// State data of a crab that other code moves.
struct CrabSlideState {
    enum Step : u8 {
        sliding = 1,
        turning = 2,
    };

    Vec3 start;  // its x is the wanted heading when the crab only turns
    u8 unknown_12[4];
    Vec3 end;
    u8 unknown_28[4];
    f32 distance;  // covered so far
    f32 length;
};
static_assert(sizeof(CrabSlideState) == 40);

/// State data of a crab that a hit throws back.
struct CrabTumbleState {
    Vec3 start;
    Vec3 end;
    Vec3 direction;  // unit vector
    f32 length;
    f32 start_speed;   // units a second
    f32 acceleration;  // units a second, each second
    Vec3 turn_axis;    // of the turn to the hero
    f32 turn_angle;    // radians
    Vec3 turn_start;   // direction in which the turn begins
    u8 unknown_76[4];
};
static_assert(sizeof(CrabTumbleState) == 80);

/// Record of the crab. More may follow.
struct CreatureController {
    enum State : s32 {
        idle = 0,
        walking = 1,
        hit = 2,
        thrown_back = 3,
        tumbling = 4,
        turning_to_hero = 5,
        recovering = 6,
        chasing = 7,
        moved_by_others = 8,
        shooting = 9,
        following_curve = 10,
        flying = 11,
    };

    Ptr<NamedObject> shot_object;  // its frame is the effect of a shot
    Ptr<MultiPartModel> walk_model;
    Ptr<MultiPartModel> idle_model;
    Ptr<MultiPartModel> fidget_model;  // one-shot variant of standing
    Ptr<MultiPartModel> hit_model;
    Ptr<MultiPartModel> tumble_model;      // while a hit throws it back
    Ptr<MultiPartModel> second_hit_model;  // a further hit during the tumble; also the end of a throw
    Ptr<MultiPartModel> landing_model;     // after the tumble; it turns to the hero
    Ptr<MultiPartModel> spare_model;       // loaded, but never played
    Ptr<MultiPartModel> recover_model;
    Ptr<MultiPartModel> chase_model;
    u8 unknown_44[8];
    Ptr<MultiPartModel> aim_model;       // turns to the hero before a shot
    Ptr<MultiPartModel> aim_wait_model;  // between two shots
    Ptr<MultiPartModel> shoot_model;
    Ptr<NavGrid> grid;
    Ptr<VolumeDef> volume;  // a volume of the crab that its set-up looks up
    Ptr<WalkerRecord> walker;
    Vec3 position;
    u8 unknown_88[4];
    f32 heading;  // radians
    Vec3 up;
    s8 obstacle_index;  // its GridObstacle, through which others learn its position; -1: none
    State state;
    f32 state_time;               // seconds in this state
    AwarenessSettings awareness;  // its front_range is the goal radius of a chase
    u8 unknown_152[36];
    /// What the present state is at. Idle and walking: bit 0 while fidget_model plays; hit: 1 for a second hit.
    u8 step;
    f32 sight_test_time;  // seconds since it last looked for a free shot at the hero
    u8 unknown_196[4];
    /// Of the present state: CrabTumbleState from hit to turning_to_hero, CrabSlideState (moved_by_others),
    /// CrabShotState (shooting), CurveFollower (following_curve; it fills the fields below, too), ArcMotion (flying).
    u8 state_data[80];
    u8 throw_variant;  // while it is flying: 0 or 1
    u8 unknown_281[63];

    template <class Data>
    Data& data() {
        static_assert(sizeof(Data) <= sizeof(CreatureController) - offsetof(CreatureController, state_data));
        return reinterpret_cast<Data&>(state_data);
    }
};
static_assert(offsetof(CreatureController, throw_variant) == 280);

/// Gives a crab its controller, loads its fifteen animations and adds its walker.
inline constexpr Original<void(Ptr<ActorRecord> crab)> crab_create{0x00066240};

/// Removes the walker of a crab, releases two of its models and frees its controller.
void crab_release(Ptr<ActorRecord> crab);

/// Sets up the arc on which the crab is thrown through the air.
inline constexpr Original<void(Ptr<ActorRecord> crab, Ptr<CreatureController> controller, const CrabThrowTarget& target,
                               u32 variant)>
    crab_throw_start{0x00066670};

/// Runs the crab for one frame: hit message, sight of the hero, one of twelve states and its placement.
void crab_update(Ptr<ActorRecord> crab);
void crab_update_unhooked(Ptr<ActorRecord> crab);

inline constexpr Ptr<f32> crab_bite_damage{0x332608};  // value of damage_property of the last crab

}  // namespace title
