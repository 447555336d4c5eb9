// Builds the record in which every character keeps what it is doing, from its named properties, and lets level scripts
// set single fields.
#pragma once

#include "guest/guest.h"
#include "title/actors/character_model.h"
#include "title/navigation/curve_follower.h"
#include "title/records.h"

namespace title {

namespace ActionKinds {
/// What a character does all the time. Each kind has its own states.
enum ActionKind : u32 {
    stand_and_idle = 0,
    watch_and_react = 1,
    hero_follow = 2,
    hero_flee = 3,
    path_stroll = 4,
    path_guard = 5,
    begin_only = 6,
    group_flee = 7,
    wander_flee = 8,
    waypoint_follow = 9,
    timed_chase = 10,
    roam_chase = 11,
    nothing = 12,
    scripted_path_walk = 13,
    contact_patrol = 14,
    reach_patrol = 15,
    dash_patrol = 16,
    bobbing_chaser = 17,
    unexplained = 18,
    single_path_walk = 19,
};
}  // namespace ActionKinds
using ActionKinds::ActionKind;

namespace ActionStates {
/// States of the kinds of action; each kind has a range of its own.
enum ActionState : s32 {
    stand_start = 0,
    standing = 1,
    stand_idling = 2,
    watch_start = 3,
    watching = 4,
    watch_idling = 5,
    watch_notice_start = 6,
    watch_noticing = 7,
    watch_strike_start = 8,
    watch_striking = 9,
    watch_hit = 10,
    watch_defeat_start = 11,
    watch_defeated = 12,
    watch_over = 13,
    watch_vanishing = 14,
    stroll_start = 15,
    stroll_joining = 16,  // on the way to its path
    stroll_facing_hero = 17,
    strolling = 18,
    stroll_idling = 19,
    stroll_defeated = 20,
    stroll_vanishing = 21,
    stroll_hit = 22,
    stroll_over = 23,
    stroll_held = 24,  // by a moving part of the level
    stroll_at_end = 25,
    follow_start = 26,
    follow_waiting = 27,
    follow_idling = 28,
    follow_notice_start = 29,
    follow_noticing = 30,
    follow_chase_start = 31,
    follow_chasing = 32,
    follow_strike_start = 33,
    follow_striking = 34,
    follow_return_start = 35,
    follow_returning = 36,
    follow_hit = 37,
    follow_recovering = 38,
    follow_defeated = 39,
    follow_vanishing = 40,
    follow_over = 41,
    follow_lunge_start = 42,
    follow_lunging = 43,
    follow_rejoining = 44,
    flee_start = 45,
    flee_waiting = 46,
    flee_idling = 47,
    flee_run_start = 48,
    flee_running = 49,
    flee_return_start = 50,
    flee_returning = 51,
    flee_hit = 52,
    flee_recovering = 53,
    flee_defeated = 54,
    flee_vanishing = 55,
    flee_over = 56,
    flee_rejoining = 57,
    guard_start = 60,
    guard_walking = 61,
    guard_idling = 62,
    guard_noticing = 64,
    guard_chase_start = 65,
    guard_chasing = 66,
    guard_return_start = 67,
    guard_returning = 68,
    guard_strike_start = 69,
    guard_striking = 70,
    guard_hit = 71,
    guard_defeated = 73,
    guard_vanishing = 74,
    guard_over = 75,
    guard_lunge_start = 77,
    guard_lunging = 78,
    guard_rejoining = 79,
    begin_only = 93,
    group_start = 110,
    group_waiting = 111,
    group_idling = 112,
    group_flee_start = 113,
    group_fleeing = 114,
    group_hit = 115,
    group_recovering = 116,
    group_defeated = 117,
    group_vanishing = 118,
    group_over = 119,
    waypoint_start = 120,
    waypoint_walking = 121,
    waypoint_strike_start = 123,
    waypoint_striking = 124,
    waypoint_defeated = 125,
    waypoint_vanishing = 126,
    waypoint_over = 127,
    waypoint_hit = 128,
    waypoint_recovering = 129,
    chase_start = 130,
    chase_waiting = 131,
    chase_idling = 132,
    chase_notice_start = 133,
    chase_noticing = 134,
    chase_walk_start = 135,
    chase_walking = 136,
    chase_run_start = 137,
    chase_running = 138,
    chase_flee_start = 139,
    chase_fleeing = 140,
    chase_strike_start = 141,
    chase_striking = 142,
    chase_lunge_start = 143,
    chase_lunging = 144,
    chase_hit = 145,
    chase_defeated = 146,
    chase_vanishing = 147,
    chase_over = 148,
    chase_returning = 149,  // to the grid
    wander_start = 150,
    wander_waiting = 151,
    wander_idling = 152,
    wander_flee_start = 153,
    wander_fleeing = 154,
    wander_walk_start = 155,
    wander_walking = 156,
    wander_hit = 157,
    wander_defeated = 158,
    wander_vanishing = 159,
    wander_over = 160,
    walk_asleep = 163,  // until its object is switched on
    walk_ready = 164,   // until a script lets it go
    walk_start = 165,
    walk_watching = 166,
    walk_joining = 167,  // on the way to its path
    walking = 168,
    walk_resuming = 169,
    walk_turning = 170,  // to the hero
    walk_stopped = 171,
    walk_held = 172,  // by a moving part of the level
    walk_side_turn = 173,
    walk_other_side_turn = 174,
    walk_at_end = 175,
    contact_start = 176,
    contact_walking = 177,
    contact_idling = 178,
    contact_chase_start = 179,
    contact_chasing = 180,
    contact_return_start = 181,
    contact_returning = 182,
    contact_caught = 185,  // it has caught the hero
    contact_knocking_down = 186,
    contact_effect = 189,  // its effect flies to the hero
    contact_alerted = 190,
    contact_investigating = 191,
    contact_rejoining = 192,
    reach_start = 193,
    reach_walking = 194,
    reach_idling = 195,
    reach_chase_start = 196,
    reach_chasing = 197,
    reach_return_start = 198,
    reach_returning = 199,
    reach_caught = 202,  // it has caught the hero
    reach_knocking_down = 203,
    reach_alerted = 206,
    reach_investigating = 207,
    reach_rejoining = 208,
    reach_at_end = 209,
    roam_start = 210,
    roam_waiting = 211,
    roam_idling = 212,
    roam_notice_start = 213,
    roam_noticing = 214,
    roam_walk_start = 215,
    roam_walking = 216,
    roam_chase_start = 217,
    roam_chasing = 218,
    roam_strike_start = 219,
    roam_striking = 220,
    roam_deciding = 221,  // how to meet the hero
    roam_return_pause = 222,
    roam_return_start = 223,  // to the grid
    roam_returning = 224,
    roam_lunge_start = 225,
    roam_lunging = 226,
    roam_flee_start = 227,
    roam_fleeing = 228,
    roam_hit = 229,
    roam_defeated = 230,
    roam_vanishing = 231,
    roam_over = 232,
    roam_rejoining = 233,  // the grid
    dash_start = 236,
    dash_walking = 237,
    dash_return_start = 238,
    dash_returning = 239,
    dash_run_start = 240,
    dash_turning = 241,
    dash_running = 242,
    dash_hit = 243,
    dash_stun_start = 244,
    dash_stunned = 245,
    dash_defeated = 247,
    dash_vanishing = 248,
    dash_over = 249,
    dash_rejoining = 251,
    bobbing_facing_hero = 256,
    bobbing_start = 257,
    bobbing_roaming = 258,
    bobbing_chase_start = 259,
    bobbing_chasing = 260,
    bobbing_lunge_start = 263,
    bobbing_hurry_start = 269,
    bobbing_hurrying = 270,
    bobbing_returning = 271,  // to the grid
    unexplained_start = 272,
    unexplained_hit = 275,
    turning = 285,  // on the spot, in any kind
};
}  // namespace ActionStates
using ActionStates::ActionState;

/// Classes of characters that deal with hits themselves.
enum class HitClass : u32 {
    none = 0,
    guarding = 1,
    catching = 2,
    throwing = 3,
    vanishing = 4,  // they sink into the ground and rise again, and notice the hero at any height
    strolling = 5,
    pacing = 6,
};

/// What a character is doing, with the values that control it.
struct ActionRecord {
    ActionKind kind;
    Ptr<CharacterModelSet> models;  // shared by all ActionRecords of the character; null when the pool was full
    CharacterModelSlot idle_model;  // variant for idle animations, loaded only near the hero
    Ptr<f32> walk_speed;            // property of the character; may be null, as run_speed
    Ptr<f32> run_speed;             // property of the character
    /// Property: node of the model that watch_and_react turns to the hero; null: none.
    Ptr<Ptr<char>> watching_node_name;
    Ptr<Ptr<char>> strike_volume;      // property: name of the volume that hits the hero during an attack; null: none
    Ptr<AwarenessSettings> awareness;  // a volume of the character whose half sizes are ranges; may be null
    Ptr<CurvePath> path;               // given by the character's class
    /// Property; 1: it escapes to a place beyond itself, else and null: to the cell farthest from the threat.
    Ptr<f32> escape_mode;
    Ptr<NavGrid> grid;
    s32 window_size;           // of the walker, in cells
    Ptr<WalkerRecord> walker;  // null for characters without one
    /// Height above the ground; -1: follows the height of its waypoints. The constructor stores the first word of the
    /// property behind lift_object here.
    f32 lift;
    f32 turn_radius;  // twice the character's half size, or a property
    /// Property: the character only moves between these two frames of its animation; null: always.
    Ptr<u32> moving_frames;
    b8 tilts;             // leans with the ground
    f32 tilt_step;        // how far it may lean over in a frame; only set when it tilts
    f32 pause_spread;     // random seconds on top of shortest_pause
    f32 shortest_pause;   // seconds
    f32 second_pause[2];  // nothing is known to read them, nor the four fields behind them
    f32 third_pause[2];
    u8 unknown_100[4];
    Ptr<NamedObject> first_object;
    Ptr<NamedObject> second_object;
    Ptr<NamedObject> lift_object;  // named by the property whose first word is also stored in lift
    f32 lunge_range;               // within which it notices the hero in front for a lunge; 0: twice the front range
    /// Bits 0 and 1: the two ranges of walk_step_frames hold; bits 2 and 3: those of run_step_frames.
    u8 step_frame_flags;
    f32 walk_step_frames[4];  // first and last frame of two ranges: where the walk animation moves the character
    f32 run_step_frames[4];   // the same for the run animation
    ActionState state;
    f32 pause_time;   // seconds since the pause began, or a time of the game clock
    f32 pause_end;    // value of pause_time at which the pause ends
    f32 sight_time;   // seconds since a patrol last saw the hero; 0: he is out of sight
    f32 sight_limit;  // value of sight_time at which a patrol looks again
    Vec3 position;    // in the world, on the ground
    f32 heading;      // radians
    Vec3 up;
    b8 turn_radius_is_due;  // the next update takes turn_radius from a property
    f32 lunge_speed;        // units a second
    CurveFollower curve;    // way back to the nearest free cell
    u32 turning_node;       // node of the model that node_turn turns to the hero; 0: none
    f32 node_angle;         // radians by which turning_node is turned
    u8 unknown_364;
    b8 node_is_released;       // no node is turned
    b8 stands_on_ground;       // its height comes from the ground; else from its path
    b8 plays_idle_animations;  // at the end of a pause
    b8 is_running;
    HitClass hit_class;
    u8 unknown_376[4];
    f32 next_chase_time;                    // game clock; written when a chase is given up
    f32 chase_end;                          // game clock at which a chase is given up
    f32 rest_end;                           // game clock; set when a hero catcher has hit the hero or its way ends
    Ptr<MultiPartModel> model_before_hold;  // played again when a level mover lets the character go on
    ActionState state_before_hold;
    b8 restarts_walk;  // starts the walk animation of a scripted path walk again
    u8 unknown_401[3];
    s8 obstacle_index;  // its GridObstacle, through which others learn its position; -1: none
    u8 after_turn;      // what follows the turn on the spot, by kind
    f32 turn_heading;   // in which the turn on the spot ends, radians
    /// Of the running kind: WatchAndReactData, ContactPatrolData, ReachPatrolData, PathStrollData,
    /// ScriptedPathWalkData, WaypointFollowData, BeginOnlyData, DashPatrolData, BobbingChaserData, HeroFollowData,
    /// HeroFleeData, PathGuardData, TimedChaseData.
    u8 kind_data[276];

    template <class Data>
    Data& data() {
        static_assert(sizeof(Data) <= sizeof(kind_data));
        return reinterpret_cast<Data&>(kind_data);
    }
};
static_assert(sizeof(ActionRecord) == 688);

/// Registers the character's models and fills its action record from its named properties; the class sets the action
/// kind afterwards.
void action_record_construct(Ptr<ActorRecord> character, ActionRecord& action);

// What level scripts set. Characters without a record take no notice.

/// Sets the path parameter beyond which a script-driven walker may stop.
void action_record_set_stop_parameter(Ptr<ActorRecord> character, f32 parameter);

/// Gives a waiting script-driven walker the signal to set off.
void action_record_set_go(Ptr<ActorRecord> character);

/// Lets a stopped script-driven walker walk on as if the hero stood beside it.
void action_record_set_hero_near(Ptr<ActorRecord> character);

/// Holds a script-driven walker where it is, or lets it go again.
void action_record_set_held(Ptr<ActorRecord> character, bool held);

/// Allows idle animations at the end of a pause when the number, rounded down, is not 0.
void action_record_set_idling(Ptr<ActorRecord> character, f32 value);

/// Makes a stroller run when the number, rounded down, is not 0, and walk otherwise.
void action_record_set_running(Ptr<ActorRecord> character, f32 value);

inline constexpr Text run_step_property{0x2064C0,
                                        "run steps"};  // two frames: where the run animation moves a character
inline constexpr Text walk_step_2_property{0x2064CC,
                                           "walk more"};  // two further frames; only read with walk_step_property
inline constexpr Text run_step_2_property{0x206E8C,
                                          "run more"};    // two further frames; only read with run_step_property
inline constexpr Text pause_property{0x206EE0, "pause"};  // shortest and longest pause, else 10 seconds
inline constexpr Text turn_radius_property{0x206EEC, "turn radius"};
inline constexpr Text lift_property{0x206F0C, "lift"};                // height above the ground or name of an object
inline constexpr Text path_height_property{0x206F30, "path height"};  // 1: the character keeps the height of its path

/// First and last frame of an animation in which the character moves.
inline constexpr Text moving_frames_property{0x206F40, "moving frames"};

inline constexpr Text walk_speed_property{0x206F6C, "walk speed"};

}  // namespace title
