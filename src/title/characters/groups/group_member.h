// Drives the group characters that roam together, hit the hero and react to him.
#pragma once

#include "guest/guest.h"
#include "title/navigation/curve_follower.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Record of a group member; it has no ActionRecord. More may follow.
struct GroupMember {
    enum State : u8 {
        beginning = 0,
        standing = 1,
        walking = 2,
        stopping = 3,
        has_turn = 4,
        beaten = 5,
        gone = 6,
        returning = 7,  // to the grid
        casting = 8,
        lunging = 9,
        striking = 10,
        dazzled = 11,
    };

    ListNode node;  // in group_member_list
    Ptr<MultiPartModel> stand_model;
    Ptr<MultiPartModel> walk_model;
    Ptr<MultiPartModel> cast_model;  // while it is casting
    Ptr<MultiPartModel> model_24;    // what it does with it is not known
    u8 unknown_28[8];
    Ptr<MultiPartModel> lunge_model;    // while it is lunging
    Ptr<MultiPartModel> strike_model;   // while it is striking
    Ptr<MultiPartModel> models_44[2];   // not known either
    Ptr<MultiPartModel> dazzled_model;  // played when the light of the hero's spell reaches it
    u8 unknown_56[4];
    Ptr<NavGrid> grid;
    s8 obstacle_index;  // its GridObstacle; -1: none
    Ptr<WalkerRecord> walker;
    Ptr<WalkerRecord> second_walker;
    u8 unknown_76[12];
    State state;
    Vec3 position;  // in the world
    f32 heading;    // radians
    u8 unknown_108[16];
    f32 state_time;         // seconds in the present state
    Ptr<f32> start_health;  // property
    u8 unknown_132[8];
    f32 health;  // 0: beaten
    u8 unknown_144[20];
    f32 time_since_stop;  // seconds since it last stopped
    b8 has_cast;          // while it is casting; the game may keep something else here
    u8 unknown_169[3];
    b8 moves_when_beaten;  // cleared by the light
    u8 unknown_173[15];
    f32 lunge_time;   // 0 when a lunge begins
    f32 lunge_speed;  // times 20 the rate of the lunge animation
    u8 unknown_196[12];
    CurveFollower curve;  // way back to the nearest free cell
    f32 contact_pause;    // seconds for which it touches neither the hero nor others
    b8 is_active;         // takes part in the encounter
    u8 unknown_357[7];
    f32 walk_rate;  // frames a second of the walk animation
    u8 unknown_368[4];
    b8 is_paused;       // while the hero receives a prize
    b8 waits_for_turn;  // only one member has the turn
    f32 dazzle_pause;   // seconds until the light can dazzle it again
    f32 stride;         // units that one frame of the walk animation covers
};

/// Runs one frame of a group member: hits the hero it touches, then its eleven-state behaviour and its placement.
inline constexpr Original<void(Ptr<ActorRecord> character)> group_member_update{0x00075A70};

inline constexpr Ptr<f32> group_damage{0x336108};        // taken off the hero's health when he touches a group member
inline constexpr Ptr<f32> group_lunge_damage{0x33611C};  // the same for a member that lunges

}  // namespace title
